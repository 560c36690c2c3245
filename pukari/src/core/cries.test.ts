/*
 * Checks cries first as plain data from cryFor, then as sound that playCry plans on a fake audio
 * context. What cryFor returns mixes the traits of a creature with steps drawn from the hash of
 * its id, so two helpers hold the hash's share still or divide it out, and the expected numbers
 * can be worked out by hand. The playing tests read the nodes and times that the fake context has
 * recorded. The cases with real species depend on the species data, so a change there can fail
 * them without any change to the cries.
 */
import { expect, test } from 'vitest'
import { SPECIES } from '../data/species.ts'
import { FakeContext } from './audio/fake-context.ts'
import { type Crier, type CryOutput, cryFor, playCry } from './cries.ts'
import { hashString } from './rng.ts'

/** An id whose hash gives the wanted number of semitones, −4 to 4. */
function idWith(semitones: number): string {
  // Repeats the hash % 9 − 4 step of cryFor and must change along with it. The loop has no bound:
  // a wanted number above 4, or a fraction, would never be found.
  for (let i = 0; ; i++) if ((hashString(`c${i}`) % 9) - 4 === semitones) return `c${i}`
}

/** Frequency of the first syllable without its own step. */
function base(id: string, species: Crier): number {
  // Undoes the hash % 7 − 3 step: a remainder of 6 raises the syllable by 3 semitones, a factor of
  // about 1.19. The first syllable is free of the closing step, since a cry has at least two. The
  // hash % 9 share stays in the result.
  return cryFor(id, species).syllables[0]!.f / 2 ** (((hashString(id) % 7) - 3) / 12)
}

test('the vowels of the name are its syllables, two to four of them', () => {
  // Size 1.2 makes the throat factor 1.2 / 1.2 = 1, and without a type the normal timbre adds
  // none, so the formants come out just as they stand in the table.
  const formants = (name: string) => cryFor('x', { name, look: { size: 1.2 } }).syllables.map(s => s.formant)
  // Without a vowel the cry falls back to a, and the minimum of two syllables repeats it.
  expect(formants('Brrr')).toEqual([850, 850])
  expect(formants('Glutzahn')).toEqual([360, 850])
  expect(formants('Öliäu')).toEqual([500, 330, 620, 360])
  // The vowels are a, e, e, u, e, i; the last two fall to the limit of four.
  expect(formants('Abenteuerin')).toEqual([850, 560, 560, 360])
})

test('size sets the pitch, speed the pace', () => {
  expect(base(idWith(0), { type: 'normal' })).toBeCloseTo(560)
  // 560 / 10 ** 0.9 is about 71 Hz, which the lower limit lifts to 90.
  expect(base(idWith(0), { look: { size: 10 } })).toBeCloseTo(90)
  // Size alone gives about 1045 Hz, still under the upper limit; the 4 semitones take it to about
  // 1317, which is cut to 1100.
  expect(base(idWith(4), { size: 0.5 })).toBeCloseTo(1100)
  const length = (speed: number) => cryFor('x', { speed }).syllables[0]!.dur
  // 1.25 − 110 / 200 = 0.7 and 1.25 − 20 / 200 = 1.15, the two ends of the pace. The length drawn
  // from the hash cancels out, as both cries have the same id.
  expect(length(110) / length(20)).toBeCloseTo(0.7 / 1.15)
  expect([length(300), length(1)]).toEqual([length(110), length(20)])
})

test('every species has a cry of its own and keeps it', () => {
  // Cries are compared as JSON because a Set tells objects apart by identity: two equal cries
  // would count as different.
  const cries = Object.values(SPECIES).map(species => {
    const cry = JSON.stringify(cryFor(species.id, species))
    expect(JSON.stringify(cryFor(species.id, species))).toBe(cry)
    return cry
  })
  expect(new Set(cries).size).toBe(cries.length)
})

test('a fainting creature cries lower, slower and without its burst of noise', () => {
  const cry = (faint: boolean) => {
    const ctx = new FakeContext()
    const sfxBus = ctx.createGain()
    sfxBus.connect(ctx.destination)
    // 200 samples at 100 Hz are two seconds, as long as the noise of the real mixer.
    const audio = { ctx, sfxBus, noiseBuf: ctx.createBuffer(1, 200, 100) } as unknown as CryOutput
    playCry(audio, 'glutzahn', SPECIES.glutzahn, { faint })
    // Has to be read before time passes, because ended sources take their chains off the output.
    // The vibrato's sine is an oscillator too, but it feeds a frequency parameter, and the ratio
    // checked at the end holds for throats alone.
    const throats = ctx.connected.filter(node => node.kind === 'oscillator')
    const pitches = throats.map(node => node.frequency.events.map(event => event.value))
    const end = Math.max(...ctx.sources.map(node => node.stopped))
    ctx.pass(3)
    // Each chain must have left the output by now, which is the work of endAt.
    expect(ctx.connected).toEqual([])
    return { noises: ctx.sources.filter(node => node.kind === 'noise').length, pitches, end }
  }
  const well = cry(false)
  const faint = cry(true)
  // Needs a species whose type has noise in its timbre; with any other the first count would be 0.
  expect([well.noises, faint.noises]).toEqual([1, 0])
  // The 0.04 s are the 0.02 before the first syllable and the 0.02 by which a source outlasts the
  // last one. Fainting stretches neither, only syllables and the gaps between them.
  expect((faint.end - 0.04) / (well.end - 0.04)).toBeCloseTo(1.6)
  // The faint contour runs from 1 to 0.6 whatever the syllable's own shape. The general lowering
  // to 0.72 is in both values and cancels out.
  for (const pitches of faint.pitches) expect(pitches.at(-1)! / pitches[0]!).toBeCloseTo(0.6)
})

test('without a started sound engine nothing plays', () => {
  // playCry returns before it composes anything if the context or the bus is null, so callers need
  // not ask whether sound has started.
  expect(() => playCry({ ctx: null, sfxBus: null, noiseBuf: null }, 'glutzahn')).not.toThrow()
})
