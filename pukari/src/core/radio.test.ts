import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Emitter } from './emitter.ts'
import { DUCK, MAX_GAIN, parseLautTime, Radio, STATIONS, songText, stationBy } from './radio.ts'

/** The browser's audio element, as far as it matters here; `refusal` is what the next play runs into. */
class Player extends EventTarget {
  src = ''
  paused = true
  muted = false
  volume = 1
  preload = ''
  refusal: string | undefined
  /** The addresses that it began to load. */
  loads: string[] = []
  async play() {
    if (this.loads.at(-1) !== this.src) this.loads.push(this.src)
    if (this.refusal) throw Object.assign(new Error(), { name: this.refusal })
    this.paused = false
  }
  pause() {
    this.paused = true
  }
  removeAttribute() {
    this.src = ''
  }
  load() {
    this.loads.push('')
    this.dispatchEvent(new Event('error'))
  }
}

function setUp({ player = new Player() as Player | null, ...stored }: Record<string, unknown> = {}) {
  const events = new Emitter<{ change: [key: string] }>()
  const settings: Record<string, unknown> = {
    radio: '',
    radioVolume: 1,
    radioDuck: true,
    muted: false,
    ...stored,
  }
  const audio = { radioActive: false, applyVolumes: vi.fn() }
  const page = { talks: false }
  const radio = new Radio(
    {
      get: key => settings[key],
      set(key, value) {
        settings[key] = value
        events.emit('change', key)
      },
      on: (name, listener) => events.on(name, listener),
    },
    audio,
    { makePlayer: () => player as never, talking: () => page.talks },
  )
  const shown = () => [radio.live, radio.status, audio.radioActive]
  const happens = (name: string) => (player as Player).dispatchEvent(new Event(name))
  return { radio, settings, audio, page, player: player as Player, shown, happens }
}

const [first, second] = STATIONS as [(typeof STATIONS)[0], (typeof STATIONS)[0]]
const failure = 'Sender gerade nicht erreichbar – wähl einen anderen.'

beforeEach(() => {
  vi.useFakeTimers({ now: Date.parse('2026-11-12T18:00:00+01:00') })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('thirteen stations, each found by its slug alone', () => {
  expect(STATIONS.length).toBe(13)
  expect(new Set(STATIONS.map(({ slug }) => slug)).size).toBe(13)
  expect(first.url).toMatch(new RegExp(`/${first.slug}$`))
  expect([stationBy(second.slug), stationBy('constructor'), stationBy('')]).toEqual([second, null, null])
})

test('a station plays in place of the music until it is stopped', () => {
  const { radio, player, shown, happens } = setUp()
  radio.play(first.slug)
  expect(shown()).toEqual([false, 'Verbinde …', true])
  happens('playing')
  expect(shown()).toEqual([true, '', true])
  happens('waiting')
  expect(shown()).toEqual([false, 'Verbinde …', true])
  radio.play(second.slug)
  expect(shown()).toEqual([false, 'Verbinde …', true])
  happens('playing')
  radio.stop()
  expect(shown()).toEqual([false, '', false])
  radio.play(second.slug)
  expect(player.loads).toEqual([first.url, second.url, '', second.url])
  radio.play('no such station')
  expect([radio.on, player.paused]).toEqual([false, true])
})

test('the station of the last visit starts with the first gesture', () => {
  const { radio, player } = setUp({ radio: first.slug })
  expect(player.loads).toEqual([])
  radio.resume()
  radio.resume()
  expect(player.loads).toEqual([first.url])
})

test.each([
  ['NotAllowedError', 'Tippe einmal ins Spiel, um das Radio zu starten.'],
  ['AbortError', 'Verbinde …'],
])('when a start ends in %s the player reads "%s"', async (refusal, status) => {
  const { radio, player } = setUp()
  player.refusal = refusal
  radio.play(first.slug)
  await vi.advanceTimersByTimeAsync(0)
  expect(radio.status).toBe(status)
  player.refusal = undefined
  radio.resume()
  expect(player.paused).toBe(false)
})

test.each(['error', 'ended'])(
  'a stream that breaks off (%s) gives the music back and is tried again',
  event => {
    const { radio, player, shown, happens } = setUp()
    radio.play(first.slug)
    happens('playing')
    happens(event)
    expect(shown()).toEqual([false, failure, false])

    radio.resume()
    expect(player.loads.length).toBe(1)
    vi.advanceTimersByTime(10_000)
    player.src = ''
    radio.resume()
    expect(player.src).toBe(first.url)
    expect(shown()).toEqual([false, 'Verbinde …', false])
    happens('playing')
    expect(shown()).toEqual([true, '', true])

    happens(event)
    radio.play(second.slug)
    expect(shown()).toEqual([false, 'Verbinde …', true])
  },
)

test.each([
  ['never begins', false],
  ['falls silent', true],
])('a station that %s gives the music back, and waits for the next try', (_, heard) => {
  const { radio, player, shown, happens } = setUp()
  radio.play(first.slug)
  if (heard) for (const name of ['playing', 'waiting']) happens(name)
  vi.advanceTimersByTime(10_000)
  expect(shown()).toEqual([false, 'Verbinde …', true])
  vi.advanceTimersByTime(15_000)
  expect(shown()).toEqual([false, failure, false])
  expect([player.src, player.paused]).toEqual(['', true])
  vi.advanceTimersByTime(10_000)
  radio.resume()
  expect(player.src).toBe(first.url)
})

test('a browser without live streams says so and keeps the music', () => {
  const { radio, shown } = setUp({ player: null })
  radio.play(first.slug)
  expect(shown()).toEqual([false, 'Dieser Browser kann kein Live-Radio abspielen.', false])
})

test('the radio gets quieter while somebody talks', () => {
  const { radio, player, page, settings } = setUp({ radio: first.slug })
  radio.resume()
  const settled = () => {
    for (let frame = 0; frame < 300; frame++) radio.update(1 / 60)
    return player.volume
  }
  radio.update(1 / 60)
  expect(player.volume).toBeLessThan(0.1)
  expect(settled()).toBeCloseTo(MAX_GAIN, 1)
  page.talks = true
  expect(settled()).toBeCloseTo(MAX_GAIN * DUCK, 1)
  settings.radioDuck = false
  expect(settled()).toBeCloseTo(MAX_GAIN, 1)
  settings.muted = true
  expect(settled()).toBeLessThan(0.01)
  expect([player.paused, player.muted]).toEqual([false, true])
})

test.each([
  ['its end is known', '2026-11-12 18:00:30 +0100', 32.5],
  ['it should be over', '2026-11-12 17:59:00 +0100', 4],
  ['it lasts long', '2026-11-12 18:09:00 +0100', 60],
  ['nobody knows', undefined, 20],
  ['the answer makes no sense', 'soon', 20],
])('the next song is asked for in time: %s', async (_, ends_at, seconds) => {
  const ask = vi.fn(async () =>
    Response.json({ artist: { name: 'Die Nachtbusse' }, title: 'Bernstein', ends_at }),
  )
  vi.stubGlobal('fetch', ask)
  const { radio, happens } = setUp({ radio: first.slug })
  radio.resume()
  radio.update(0.02)
  expect(ask).not.toHaveBeenCalled()
  happens('playing')
  radio.update(0.02)
  await vi.advanceTimersByTimeAsync(0)
  expect(radio.song).toBe('Die Nachtbusse – Bernstein')

  await vi.advanceTimersByTimeAsync(seconds * 1000 - 1)
  radio.update(0.02)
  expect(ask).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(1)
  radio.update(0.02)
  expect(ask).toHaveBeenCalledTimes(2)
})

test('a song that arrives after its station was left is not shown', async () => {
  let answer = (_: Response) => {}
  vi.stubGlobal('fetch', () => new Promise(done => (answer = done)))
  const { radio, happens } = setUp()
  radio.play(first.slug)
  happens('playing')
  radio.update(0.02)
  radio.play(second.slug)
  answer(Response.json({ title: 'Zu spät' }))
  await vi.advanceTimersByTimeAsync(0)
  expect(radio.song).toBe('')
})

test.each([
  [{ artist: 'A', title: 'B' }, 'A – B'],
  [{ artist: { name: 'A' }, title: 'B' }, 'A – B'],
  [{ artist: null, title: 'B' }, 'B'],
  [{}, ''],
  [null, ''],
])('the song of %j reads "%s"', (answer, text) => {
  expect(songText(answer)).toBe(text)
})

test.each([
  ['2026-11-12 18:03:21 +0100', '2026-11-12T17:03:21Z'],
  ['2026-11-12T18:03:21-02:30', '2026-11-12T20:33:21Z'],
  ['2026-11-12T18:03:21Z', '2026-11-12T18:03:21Z'],
  ['soon', ''],
  [undefined, ''],
])('%s is %s', (text, moment) => {
  expect(parseLautTime(text)).toBe(Date.parse(moment))
})

test.each([
  ['keeps it', true],
  ['takes it back a moment later', false],
])('the radio can be turned up and down where the device %s', async (_, keeps) => {
  vi.stubGlobal(
    'Audio',
    class {
      #volume = 1
      get volume() {
        return this.#volume
      }
      set volume(volume: number) {
        this.#volume = volume
        if (!keeps) setTimeout(() => (this.#volume = 1))
      }
    },
  )
  const settings = { get: () => '', set() {}, on() {} }
  const radio = new Radio(settings, { radioActive: false, applyVolumes() {} })
  await vi.advanceTimersByTimeAsync(1000)
  expect(radio.turnable).toBe(keeps)
})
