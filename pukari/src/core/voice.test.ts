import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CAST, profileFor, sortVoices, Voice } from './voice.ts'

test.each([
  ['Ulme', 'Professor Ulme', { sex: 'm', age: 'old', tone: 'warm' }],
  ['Brix', 'Brix (ehem. Schattengilde)', { sex: 'm', tone: 'gruff' }],
  ['Varga', 'Kommandantin Varga', { sex: 'f', tone: 'cool' }],
  ['Erzähler', '', { sex: 'n', tone: 'narrator' }],
])('%s is the same person as "%s"', (name, speaker, part) => {
  expect(profileFor(speaker)).toEqual(profileFor(name))
  expect(profileFor(speaker)).toMatchObject(part)
})

test.each([
  ['Archivarin Noemi', { sex: 'f' }],
  ['Oma Hedda', { sex: 'f', age: 'old' }],
  ['Kräuterfrau', { sex: 'f' }],
  ['Bergmann Kurt', { sex: 'm' }],
  ['Kleiner Junge', { sex: 'm', age: 'kid' }],
  ['Edelsteinhändler Rubin', { sex: 'm' }],
  ['Recke Hrolf', { sex: 'm' }],
  ['Kalle', { sex: 'm', age: 'kid' }],
  ['Nele', { sex: 'f', age: 'kid' }],
  ['Fischerin Nele', { sex: 'f', age: 'adult' }],
  ['Bergführerin Pia', { sex: 'f', age: 'teen' }],
  ['Professorin Lunas Gehilfe Theo', { sex: 'm' }],
  ['constructor', { key: 'constructor' }],
])('%s is heard to be who the name says', (speaker, part) => {
  expect(profileFor(speaker)).toMatchObject(part)
})

test('every character has a voice profile of their own within what speech engines allow', () => {
  const profiles = Object.keys(CAST).map(name => profileFor(name))
  expect(new Set(profiles.map(({ pitch, rate, hz }) => `${pitch} ${rate} ${hz}`)).size).toBe(profiles.length)
  for (const { pitch, rate, hz } of profiles) {
    expect(pitch).toBeGreaterThanOrEqual(0.5)
    expect(pitch).toBeLessThanOrEqual(1.8)
    expect(rate).toBeGreaterThanOrEqual(0.8)
    expect(rate).toBeLessThanOrEqual(1.2)
    expect(hz).toBeGreaterThanOrEqual(70)
    expect(hz).toBeLessThanOrEqual(420)
  }
})

const voice = (name: string, lang = 'de-DE') => ({ name, lang }) as SpeechSynthesisVoice
const anna = voice('Anna')
const stefan = voice('Microsoft Stefan', 'de_DE')
const katja = voice('Katja Online (Natural)')
const google = voice('Google Deutsch')
const samantha = voice('Samantha', 'en-US')

test('German voices are told apart by their names, the best first', () => {
  const female = voice('Deutsch female')
  expect(sortVoices([samantha, female, anna, google, stefan, katja])).toEqual({
    all: [katja, google, female, anna, stefan],
    f: [katja, female, anna],
    m: [stefan],
  })
})

/** Speech and sound that write down what they are told. */
function fakeDevice(voices: SpeechSynthesisVoice[] | null, settings: object = {}) {
  const spoken: {
    text: string
    voice?: SpeechSynthesisVoice
    pitch: number
    rate: number
    volume: number
  }[] = []
  const synthesis = {
    speaking: false,
    pending: false,
    getVoices: () => voices ?? [],
    cancel: vi.fn(),
    speak: (utterance: never) => spoken.push(utterance),
  }
  const syllables: number[] = []
  const param = { value: 0, setValueAtTime() {}, exponentialRampToValueAtTime() {} }
  const node = () => ({ connect: (next: object) => next, start() {}, stop() {} })
  const ctx = {
    currentTime: 0,
    createGain: () => ({ ...node(), gain: { ...param } }),
    createBiquadFilter: () => ({ ...node(), frequency: { ...param }, Q: { ...param } }),
    createOscillator: () => ({
      ...node(),
      frequency: { ...param, setValueAtTime: (hz: number) => syllables.push(hz) },
    }),
  }
  const stored: Record<string, unknown> = {
    voice: true,
    muted: false,
    voiceRate: 1,
    voiceVolume: 0.9,
    ...settings,
  }
  const audio = { ctx, master: node() }
  const speaker = new Voice(
    { get: key => stored[key] },
    audio as never,
    voices ? (synthesis as never) : undefined,
  )
  return { speaker, synthesis, spoken, syllables, ctx, audio, stored }
}

test.each([
  ['a device that speaks German', [anna], 1],
  ['a device that babbles', [samantha], 0],
])('the first tap makes %s say nothing aloud', (_, voices, count) => {
  const { speaker, spoken } = fakeDevice(voices)
  speaker.unlock()
  expect(spoken.map(({ volume }) => volume)).toEqual(Array(count).fill(0))
})

test('whoever began in silence is spoken to after a later tap', () => {
  const { speaker, spoken, stored } = fakeDevice([anna], { muted: true })
  speaker.unlock()
  expect(spoken).toEqual([])
  stored['muted'] = false
  for (let taps = 0; taps < 3; taps++) speaker.unlock()
  expect(spoken.map(({ volume }) => volume)).toEqual([0])
})

test('no star and no arrow is read aloud', () => {
  const { speaker, spoken } = fakeDevice([anna])
  speaker.speak('Ein Riese! ★★☆ (Lv 5 → 7)')
  speaker.speak('→ Muschel-Arena')
  expect(spoken.map(({ text }) => text)).toEqual(['Ein Riese! (Lv 5 bis 7)', 'Muschel-Arena'])
})

/** Reveals a text as the dialogue box does; true when every character was taken care of. */
function reveal({ speaker, ctx }: ReturnType<typeof fakeDevice>, text: string, who: string): boolean {
  const answers = [...text].map(character => {
    ctx.currentTime += 0.1
    return speaker.tick(character, who)
  })
  return answers.every(Boolean)
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal(
    'SpeechSynthesisUtterance',
    class {
      constructor(readonly text: string) {}
    },
  )
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test.each([
  ['German voices speak', [anna], {}, 'speech', true],
  ['a list that still loads may hold one', [], {}, 'speech', true],
  ['a device that knows only English babbles', [samantha], {}, 'speech', false],
  ['so does one without speech', null, {}, 'speech', false],
  ['the player may prefer the babble', [anna], { voice: 'babble' }, 'babble', false],
  ['or silence', [anna], { voice: false }, 'off', false],
  ['muted is silent too', [anna], { muted: true }, 'off', false],
])('%s', (_, voices, settings, mode, speaking) => {
  const device = fakeDevice(voices, settings)
  expect(device.speaker.mode).toBe(mode)
  expect(device.speaker.speaking).toBe(speaking)
  device.speaker.speak('Hallo', 'Pia')
  expect(device.spoken.length).toBe(speaking ? 1 : 0)
  expect(reveal(device, 'Hallo', 'Pia')).toBe(mode !== 'off' && !speaking)
})

test('a line is spoken as its speaker would, without what nobody can pronounce', () => {
  const { speaker, spoken, synthesis } = fakeDevice([anna, stefan], { voiceRate: 1.15, voiceVolume: 0.5 })
  synthesis.speaking = true
  speaker.speak(' „Na  so was“ ★ 👩🏽‍🔬 ', 'Pia', 'surprised')
  speaker.speak('★', 'Pia')
  expect(synthesis.cancel).toHaveBeenCalledTimes(1)
  expect(spoken).toEqual([
    expect.objectContaining({ text: 'Na so was', voice: anna, lang: 'de-DE', volume: 0.5 }),
  ])
  const { pitch, rate } = profileFor('Pia')
  expect(spoken[0]!.pitch).toBeCloseTo(Math.min(1.8, pitch + 0.12))
  expect(spoken[0]!.rate).toBeCloseTo((rate + 0.05) * 1.15)
})

test('speakers without a voice of their own gender get one with a changed pitch', () => {
  const { speaker, spoken } = fakeDevice([stefan])
  speaker.speak('Hallo', 'Astra')
  speaker.speak('Hallo', 'Volt')
  expect(spoken[0]!.pitch).toBeCloseTo(profileFor('Astra').pitch + 0.12)
  expect(spoken[1]!.pitch).toBeCloseTo(profileFor('Volt').pitch)
})

test('the player speaks as the player chose to be', () => {
  const { speaker, spoken } = fakeDevice([anna, stefan])
  for (const gender of ['w', 'm', 'd']) {
    speaker.getPlayer = () => ({ name: 'Robin', gender })
    speaker.speak('Los geht’s!', 'Robin')
  }
  const pitches = ['f', 'm', 'n'].map(sex => profileFor('Robin', { sex: sex as 'f' }).pitch)
  expect(spoken.map(({ pitch }) => pitch)).toEqual(pitches)
})

test('babbling plays a syllable for each vowel, but not for vowels in quick succession', () => {
  const device = fakeDevice(null)
  expect(reveal(device, 'Hallo, Krx!', 'Pia')).toBe(true)
  expect(device.syllables.length).toBe(2)
  for (const character of 'aaa') device.speaker.tick(character, 'Pia')
  expect(device.syllables.length).toBe(3)
})

test('before the first gesture there is no sound to babble with', () => {
  const device = fakeDevice(null)
  device.audio.ctx = null as never
  expect(device.speaker.tick('a', 'Pia')).toBe(false)
})

test('a babbled sample ends when something else is said', () => {
  const device = fakeDevice(null)
  const tick = vi.spyOn(device.speaker, 'tick')
  expect(device.speaker.sample(9)).toBe('Kommandantin Varga')
  vi.advanceTimersByTime(28 * 4)
  expect(tick).toHaveBeenCalledTimes(5)
  expect(device.speaker.sample(5)).toBe('Pia')
  vi.runAllTimers()
  expect(tick).toHaveBeenCalledTimes(5 + 'Guck mal, da hinten im Gras hat was geraschelt!'.length)
})
