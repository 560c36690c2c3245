/*
 * Runs the Audio class on a fake audio context and fake timers, so that notes, fades and
 * connections are read from recorded nodes instead of being heard. Every test gets a fresh
 * context, fresh settings and a fresh Audio that is still locked; tests that need sound call
 * unlock() themselves or in their group's beforeEach. There are two clocks, the page's timers and
 * the context's time: pass() moves both, and tests of delays move just one. Settings live in
 * `values`, and a change during play is announced through `changes`.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { FakeContext, type FakeNode } from './audio/fake-context.ts'
import { Audio, composeMelody, type EffectName, mtof, TRACKS, type Track } from './audio.ts'
import { Emitter } from './emitter.ts'

let ctx: FakeContext
let values: { muted: boolean; musicVolume: number; sfxVolume: number; ambienceVolume: number }
let audio: Audio

const changes = new Emitter<{ change: [] }>()

beforeEach(() => {
  vi.useFakeTimers()
  ctx = new FakeContext()
  vi.stubGlobal(
    'AudioContext',
    class {
      /**
       * When a constructor returns an object, `new` yields that object, so Audio works on the very
       * `ctx` that the tests inspect.
       */
      constructor() {
        // biome-ignore lint/correctness/noConstructorReturn: the test keeps hold of the context
        return ctx
      }
    },
  )
  values = { muted: false, musicVolume: 0.6, sfxVolume: 0.8, ambienceVolume: 0.5 }
  audio = new Audio({
    // The return type depends on the key; `never` fits each of them.
    get: key => values[key] as never,
    on: (event, listener) => changes.on(event, listener),
  })
})

// Also takes back the `document` that one test replaces.
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

/** Both clocks go on: the page's timers and the sound's own time. */
function pass(seconds: number): void {
  // Small steps let timers and sound interleave as on a page: pass(3) makes 150 steps of 20 ms.
  // The sound's clock moves first, so a timer that fires already sees the new time.
  for (let ms = 0; ms < seconds * 1000; ms += 20) {
    ctx.pass(0.02)
    vi.advanceTimersByTime(20)
  }
}

/** Starting times of the notes of one wave, for instance of a bass or a lead. */
const starts = (wave: string, since = 0) =>
  ctx.sources.filter(node => node.type === wave && node.started! > since).map(node => node.started!)

const gainOf = (track: typeof audio.track) => track!.gain as unknown as FakeNode

describe('before the first gesture', () => {
  test('the last track and ambience that were asked for start with it; effects are dropped', () => {
    audio.play('title')
    audio.play('lab')
    // The expected track is "lab", so this last request must not push aside the one that is
    // waiting.
    audio.play('town')
    audio.setAmbience('birds')
    audio.sfx('confirm')
    expect([audio.track, audio.ctx]).toEqual([null, null])

    audio.unlock()
    expect(audio.track?.id).toBe('lab')
    // The single looping source stands for the ambience that was asked for.
    expect(ctx.sources.filter(node => node.loop)).toHaveLength(1)
  })

  test('music that was stopped again does not start with it', () => {
    audio.play('title')
    audio.stopMusic()
    audio.unlock()
    expect(audio.track).toBeNull()
  })

  test('a platform without sound stays silent and fails at nothing', () => {
    vi.stubGlobal('AudioContext', undefined)
    audio.unlock()
    audio.play('title')
    audio.sfx('hit', { type: 'feuer' })
    audio.setAmbience('sea')
    audio.applyVolumes()
    expect(audio.master).toBeNull()
  })

  test('a later press wakes a sleeping context instead of building another', () => {
    audio.unlock()
    const { master } = audio
    ctx.state = 'suspended'
    audio.unlock()
    expect(ctx.resumed).toBe(1)
    expect(audio.master).toBe(master)
  })

  test('effects during a phone call are dropped, not played after it', () => {
    audio.unlock()
    // Looping sources are left out, so that just the effect's own nodes count.
    const heard = () => ctx.sources.filter(node => !node.loop).length
    ctx.state = 'interrupted'
    audio.sfx('confirm')
    expect(heard()).toBe(0)
    // the tap that wakes the sound is heard itself
    ctx.resume = async () => {}
    // This resume() resolves without changing the state, which is still "interrupted" when the
    // next effect is asked for. The press alone has to be enough for it to be heard.
    audio.unlock()
    audio.sfx('confirm')
    expect(heard()).toBeGreaterThan(0)
  })
})

describe('music', () => {
  beforeEach(() => audio.unlock())

  test('fades from one track into the next and lets go of the old one', () => {
    audio.play('route')
    pass(3)
    const old = gainOf(audio.track)
    audio.play('battle')
    expect(old.gain.events.at(-1)).toMatchObject({ kind: 'target', value: 0, constant: 0.25 })
    expect(gainOf(audio.track).gain.events.at(-1)).toMatchObject({ kind: 'target', value: 1, constant: 0.3 })
    // The old track must still be connected after 1 s and gone after 1.6 s. With a time constant
    // of 0.25 s, the fade is down to about 2 % after the first second, so cutting it off later
    // isn't heard.
    pass(1)
    expect(old.reaches(ctx.destination)).toBe(true)
    pass(0.6)
    expect(old.reaches(ctx.destination)).toBe(false)
  })

  test('a track that is replaced at once never fades in', () => {
    audio.play('title')
    const first = gainOf(audio.track)
    audio.play('lab')
    // No time passes between the two calls, so the first track must not have planned any rise in
    // volume.
    expect(first.gain.events.filter(event => event.value > 0)).toEqual([])
  })

  test('the playing track goes on when it is asked for again, and starts anew only on demand', () => {
    audio.play('moss')
    pass(4)
    const playing = audio.track
    audio.play('moss')
    // Every plain object inherits a property of this name. It must count as an unknown track and
    // leave the music alone.
    audio.play('constructor')
    expect(audio.track).toBe(playing)
    audio.play('moss', { restart: true })
    expect(audio.track).not.toBe(playing)
    expect(audio.track?.bar).toBe(0)
  })

  test('bars follow each other without a gap while the timers are late', () => {
    audio.play('spark')
    pass(0.1)
    // Each round gives the sound 0.4 s but the timers only 40 ms, so the planning runs ten times
    // too slowly: 16 s of sound against 1.6 s of timers.
    for (let i = 0; i < 40; i++) {
      ctx.pass(0.4)
      vi.advanceTimersByTime(40)
    }
    // "spark" has a bass note at the start of every bar
    const bar = (4 * 60) / TRACKS.spark.bpm
    const bass = starts('triangle')
    // There are four bass notes to a bar, so every fourth one opens a bar. The first bar starts at
    // 0.12 s.
    for (let i = 0; i < 7; i++) expect(bass[i * 4]).toBeCloseTo(0.12 + i * bar)
  })

  test('after a stall the music goes on with the next bar and makes up for none', () => {
    audio.play('spark')
    pass(1)
    // Only the sound's clock jumps. The planner then gets 40 ms and must plan a single bar,
    // beginning 0.06 s after the present, not all those missed in 20 s.
    ctx.pass(20)
    const stalled = ctx.currentTime
    const before = audio.track!.bar
    vi.advanceTimersByTime(40)
    expect(audio.track!.bar).toBe(before + 1)
    expect(Math.min(...starts('triangle', stalled))).toBeCloseTo(stalled + 0.06)
  })

  test('a hidden page plans no music', () => {
    audio.play('spark')
    pass(1)
    vi.stubGlobal('document', { hidden: true })
    const planned = ctx.sources.length
    pass(5)
    expect(ctx.sources).toHaveLength(planned)
  })

  test('the fanfare plays its four bars once', () => {
    audio.play('victory')
    pass(6)
    // After 6 s all four bars are planned; 3 s later the track must have ended by itself and
    // released its nodes.
    expect(audio.track?.bar).toBe(4)
    pass(3)
    expect(audio.track).toBeNull()
    expect(ctx.connected).toEqual([])
  })

  test('a minute of battle leaves no voices behind', () => {
    audio.play('finale')
    // Ten samples, 6 s apart. If finished notes stayed connected, the count would grow from sample
    // to sample and pass the limit.
    const counts = Array.from({ length: 10 }, () => {
      pass(6)
      return ctx.connected.length
    })
    expect(Math.max(...counts)).toBeLessThan(100)
    audio.stopMusic()
    pass(3)
    expect(ctx.connected).toEqual([])
  })

  test('swing delays the off-beats of the melody, not the bass', () => {
    const beat = 60 / TRACKS.guild.bpm
    audio.play('guild')
    pass(0.04)
    // Turns starting times into eighths since the first bar: a note one beat after 0.12 s becomes
    // 2.
    const eighths = (times: number[]) => times.map(time => ((time - 0.12) / beat) * 2)
    const leads = eighths(starts('square'))
    expect(leads.some(at => at % 1 > 0.2)).toBe(true)
    // A lead note lies on its eighth or 0.22 of an eighth behind it. The 0.01 catches rounding:
    // 2.9999 counts as 3 with an offset near 0, not as 2 with one near 1.
    for (const at of leads) expect([0, 0.22]).toContainEqual(expect.closeTo(at - Math.floor(at + 0.01), 5))
    for (const at of eighths(starts('triangle'))) expect(at).toBeCloseTo(Math.round(at))
  })
})

describe('melodies', () => {
  const tracks = Object.entries(TRACKS) as [string, Track][]

  test.each(tracks)('%s: statement, statement, answer, falling close', (id, track) => {
    const melody = composeMelody(id, track)
    expect(melody).toEqual(composeMelody(id, track))
    expect(melody).toHaveLength(track.progression.length)
    // Subtracts each bar's own root, so that bars over different chords can be compared as bare
    // motifs.
    const [first, second, answer, close] = melody.map((bar, i) =>
      bar.map(degree => (degree === null ? null : degree - track.progression[i]!)),
    )
    expect(second).toEqual(first)
    // The close repeats the statement, but its notes from step 6 on lie one degree lower; rests
    // stay rests.
    expect(close).toEqual(first!.map((degree, i) => (degree !== null && i >= 6 ? degree - 1 : degree)))
    for (const motif of [first!, answer!]) {
      // Steps 0 and 4 are the strong ones. They may rest or use degrees 0, 2 and 4, or the same
      // three seven degrees higher.
      for (const strong of [motif[0], motif[4]]) expect([null, 0, 2, 4, 7, 9, 11]).toContain(strong)
    }
  })

  test('no two tracks share a motif', () => {
    const motifs = tracks.flatMap(([id, track]) => {
      // With all roots at 0, bar 0 is the bare statement and bar 2 the bare answer.
      const melody = composeMelody(id, { ...track, progression: [0, 0, 0] })
      return [JSON.stringify(melody[0]), JSON.stringify(melody[2])]
    })
    // Two motifs for each of 30 tracks, all different. Adding a track raises this number by two.
    expect(new Set(motifs).size).toBe(60)
  })

  test('the fanfare ends on its root', () => {
    expect(
      composeMelody('victory', TRACKS.victory)
        .at(-1)!
        .findLast(degree => degree !== null),
    ).toBe(0)
  })
})

describe('volumes', () => {
  // The last planned event tells where a volume is heading, whatever came before it.
  const target = (node: unknown) => (node as FakeNode).gain.events.at(-1)

  test('follow the settings', () => {
    audio.unlock()
    values.sfxVolume = 0.5
    values.muted = true
    changes.emit('change')
    // A setting of 0.5 becomes 0.45 on the effects' bus, a factor of 0.9. Muting acts on the
    // master, so the bus keeps its own level meanwhile.
    expect(target(audio.sfxBus)).toMatchObject({ value: 0.45, constant: 0.05 })
    expect(target(audio.master)).toMatchObject({ value: 0, constant: 0.05 })
  })

  test('a muted game is silent from its first moment', () => {
    values.muted = true
    audio.unlock()
    // Reads the value itself, not a planned fade: a fade down to 0 would let the first moment
    // through.
    expect(audio.master?.gain.value).toBe(0)
  })

  test('no setting brings the music back while the radio plays', () => {
    audio.unlock()
    audio.play('title')
    const bus = [...gainOf(audio.track).outputs][0]
    audio.radioActive = true
    audio.applyVolumes()
    // The new volume arrives while the radio plays. It must have no effect yet, but it is the one
    // that holds afterwards, as 0.55.
    values.musicVolume = 1
    changes.emit('change')
    expect(target(bus)).toMatchObject({ value: 0 })
    audio.radioActive = false
    audio.applyVolumes()
    expect(target(bus)).toMatchObject({ value: 0.55, constant: 0.3 })
  })
})

describe('effects', () => {
  beforeEach(() => audio.unlock())

  test('a very effective fire attack burns and rings', () => {
    audio.sfx('hit', { type: 'feuer', eff: 2 })
    // Relies on the order in which the nodes are made: the noise first, then the ring. `more`
    // proves that there is no third.
    const [fire, ring, ...more] = ctx.sources
    expect(more).toEqual([])
    expect([fire!.kind, fire!.started]).toEqual(['noise', 0.01])
    expect([ring!.frequency.value, ring!.started]).toEqual([mtof(88), expect.closeTo(0.09)])
  })

  test('noise is silent until its own volume holds, or it clicks', () => {
    audio.sfx('door')
    const noise = ctx.sources.find(node => node.kind === 'noise')!
    const [filter] = noise.outputs
    const [gain] = (filter as FakeNode).outputs
    // A gain node begins at 1 unless told otherwise, so the noise would be at full volume until
    // its first planned value.
    expect((gain as FakeNode).gain.value).toBe(0)
  })

  test('a species cries with its own voice, later when asked to', () => {
    audio.sfx('cry', { id: 'glutzahn', sp: { name: 'Glutzahn', type: 'wasser' }, when: 0.55 })
    // The cry's first sound lies 0.02 s after the requested 0.55 s.
    expect(Math.min(...ctx.sources.map(node => node.started!))).toBeCloseTo(0.57)
  })

  test('every effect leaves the speakers when it is over; an unknown one is silent', () => {
    // The trailing space matters: the next part begins with "run", which would otherwise merge
    // with "faint".
    const names =
      'move confirm back error text door step item chest heal levelup catch shake throw ballOpen faint '
    for (const name of `${names}run puzzle solve push thunder evolve encounter hit cry`.split(' ')) {
      const before = ctx.sources.length
      audio.sfx(name as EffectName)
      expect(ctx.sources.length, name).toBeGreaterThan(before)
    }
    const all = ctx.sources.length
    // An inherited name again: looking it up must not find the method that all objects have.
    audio.sfx('toString' as EffectName)
    expect(ctx.sources).toHaveLength(all)
    pass(3)
    expect(ctx.connected).toEqual([])
  })
})

describe('ambience', () => {
  beforeEach(() => audio.unlock())

  test('the bed goes on under its events, then gives way to the next and frees everything', () => {
    audio.setAmbience('night')
    const bed = ctx.connected[0]!
    pass(10)
    expect(ctx.sources.length).toBeGreaterThan(20)
    audio.setAmbience('night')
    // An infinite stopping time means that no stop has been planned, so asking for the same
    // ambience again left its bed running.
    expect(bed.stopped).toBe(Number.POSITIVE_INFINITY)

    audio.setAmbience('')
    const heard = ctx.sources.length
    // Within these 2.1 s no further event may start, and the old bed has to fade, stop and be
    // disconnected.
    pass(2.1)
    expect(ctx.sources).toHaveLength(heard)
    expect(ctx.connected).toEqual([])
    expect(ctx.sources.filter(node => node.stopped === Number.POSITIVE_INFINITY)).toEqual([])
  })

  test('no sounds are planned while the audio context is suspended', () => {
    audio.setAmbience('night')
    ctx.state = 'suspended'
    const before = ctx.sources.length
    // Only the timers go on, as the clock of a suspended context stands still. A planner that
    // ignored the state would pile up a minute of sounds.
    vi.advanceTimersByTime(60_000)
    expect(ctx.sources).toHaveLength(before)
  })

  test('an unknown ambience ends the old one and plays nothing', () => {
    audio.setAmbience('sea')
    // The old ambience has to end even though nothing takes its place.
    audio.setAmbience('constructor')
    pass(2.1)
    expect(ctx.connected).toEqual([])
  })
})
