import { describe, expect, test, vi } from 'vitest'
import { DEFAULT_KEYS, DEFAULT_PAD, PAD_LAYOUTS } from './input.ts'
import { DEFAULTS, Settings } from './settings.ts'

const KEY = 'pukari.settings.v3'
const CLASSIC_KEY = 'pukari.input.v2'

function storageOf(records: Record<string, unknown> = {}) {
  const texts = new Map(Object.entries(records).map(([key, record]) => [key, JSON.stringify(record)]))
  return {
    getItem: (key: string) => texts.get(key) ?? null,
    setItem: (key: string, text: string) => void texts.set(key, text),
    stored: () => JSON.parse(texts.get(KEY) ?? 'null'),
  }
}

const withStored = (record: unknown) => new Settings(storageOf({ [KEY]: record }))
const withClassic = (record: unknown) => new Settings(storageOf({ [CLASSIC_KEY]: record }))

test('a fresh device starts with the defaults and writes nothing before the first change', () => {
  const storage = storageOf()
  const settings = new Settings(storage)
  for (const [key, value] of Object.entries({ ...DEFAULTS, graphics: 'medium' })) {
    expect(settings.get(key as keyof typeof DEFAULTS), key).toEqual(value)
  }
  expect(storage.stored()).toBeNull()

  settings.set('musicVolume', 0.3)
  // what suits this device is no setting of the player's others
  expect(storage.stored()).toEqual({ ...DEFAULTS, graphics: null, musicVolume: 0.3 })
  expect(new Settings(storage).get('musicVolume')).toBe(0.3)
})

test('listeners hear of each change once it is stored, and once of a reset', () => {
  const storage = storageOf()
  const settings = new Settings(storage)
  const heard = vi.fn((key: string) => [key, storage.stored().padLayout])
  settings.on('change', heard)
  settings.set('padLayout', 'xbox')
  settings.set('padLayout', 'xbox')
  settings.set('keys', { ...DEFAULT_KEYS, map: ['k'] })
  settings.set('pad', PAD_LAYOUTS.xbox)
  settings.reset(['keys', 'pad', 'padLayout'])
  expect(heard.mock.calls.map(([key]) => key)).toEqual(['padLayout', 'padLayout', 'keys', 'pad', '*'])
  expect(heard.mock.results[0]!.value).toEqual(['padLayout', 'xbox'])
  expect(settings.get('keys')).toEqual(DEFAULT_KEYS)
  expect(settings.get('pad')).toEqual(DEFAULT_PAD)
  expect(storage.stored().padLayout).toBe('switch')
})

test('storage that refuses leaves settings that work', () => {
  const refuse = () => {
    throw new Error('forbidden')
  }
  const settings = new Settings({ getItem: refuse, setItem: refuse })
  settings.set('muted', true)
  expect(settings.get('muted')).toBe(true)
})

describe('a stored record', () => {
  test.each(['{"musicVolume":', '[]', 'null', '7', '{}'])('that reads %s counts as none', text => {
    const texts: Record<string, string> = { [KEY]: text, [CLASSIC_KEY]: '{"joystickSize":250}' }
    const settings = new Settings({ getItem: key => texts[key] ?? null, setItem: () => {} })
    expect(settings.get('joySize')).toBe(200)
  })

  test('gives what it can: values of the wrong kind fall back', () => {
    const settings = withStored({
      graphics: 'ultra',
      musicVolume: '0.9',
      sfxVolume: 40,
      voiceVolume: -1,
      muted: 1,
      voice: 'loud',
      voiceRate: 1.05,
      radio: null,
      pad: 'xbox',
      padLayout: 'custom',
      keys: { up: 'w', map: [7], team: [], menu: ['o'] },
    })
    expect(settings.get('graphics')).toBe('medium')
    expect(settings.get('musicVolume')).toBe(0.6)
    expect([settings.get('sfxVolume'), settings.get('voiceVolume')]).toEqual([1, 0])
    expect(settings.get('muted')).toBe(false)
    expect(settings.get('voice')).toBe(true)
    expect(settings.get('voiceRate')).toBe(1.05)
    expect(settings.get('radio')).toBe('')
    expect(settings.get('pad')).toEqual(DEFAULT_PAD)
    expect(settings.get('keys')).toEqual({ ...DEFAULT_KEYS, team: [], menu: ['o'] })
  })

  test('keeps what only another edition knows', () => {
    const storage = storageOf({ [KEY]: { subtitles: 'big', keys: { dance: ['x'] } } })
    new Settings(storage).set('muted', true)
    expect(storage.stored()).toMatchObject({ subtitles: 'big', keys: { dance: ['x'], up: ['w', 'arrowup'] } })
  })

  test.each([
    ['never changed', { confirm: 0, menu: 9 }, 'switch', DEFAULT_PAD],
    ['changed', { confirm: 0, menu: [8, 9] }, 'custom', { ...DEFAULT_PAD, confirm: 0, menu: [8, 9] }],
  ])('from before the layouts had names, with buttons %s', (_, pad, layout, expected) => {
    const settings = withStored({ pad })
    expect(settings.get('padLayout')).toBe(layout)
    expect(settings.get('pad')).toEqual(expected)
  })
})

describe("the classic edition's controls", () => {
  test('are taken over into their new ranges', () => {
    const settings = withClassic({
      action: 'space',
      run: 'space',
      up: 'i',
      menu: 5,
      hand: 'right',
      joystickSize: 250,
      joystickOpacity: 0,
      deadzone: 0.5,
      speed: '2',
      camera: 'classic',
      graphics: 'quality',
    })
    expect(settings.get('keys')).toEqual({
      ...DEFAULT_KEYS,
      confirm: [' ', 'e', 'enter'],
      run: [' ', 'shift'],
      up: ['i', 'w', 'arrowup'],
    })
    const taken = [
      'hand',
      'joySize',
      'joyOpacity',
      'deadzone',
      'walkSpeed',
      'camDistance',
      'graphics',
    ] as const
    expect(taken.map(key => settings.get(key))).toEqual(['right', 200, 80, 0.35, 1, 1.35, 'high'])
  })

  test('count only while there are no settings of this edition', () => {
    const storage = storageOf({ [KEY]: { muted: true }, [CLASSIC_KEY]: { hand: 'right' } })
    expect(new Settings(storage).get('hand')).toBe('left')
  })
})
