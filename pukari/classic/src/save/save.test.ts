import { describe, expect, test } from 'vitest'
import { keys, PREFIX } from '../../../src/logic/save/keys.ts'
import { make } from '../rules/creature.ts'
import { readControls } from './controls.ts'
import { readFile, writeFile } from './file.ts'
import { blankSave, clean, type LegacySave } from './record.ts'
import { openSlots } from './slots.ts'

function storageOf(entries: Record<string, string> = {}) {
  const stored = new Map(Object.entries(entries))
  const writes: string[] = []
  return {
    writes,
    full: false,
    getItem: (key: string) => stored.get(key) ?? null,
    setItem(key: string, text: string) {
      if (this.full) throw new Error('QuotaExceededError')
      writes.push(key)
      stored.set(key, text)
    },
  }
}

const started = (): LegacySave => ({ ...blankSave(), team: [make('glutzahn', 5)] })

describe('a record from outside', () => {
  test('is repaired in place, and keeps the order and the fields of others', () => {
    const text = '{"later":{"a":1},"team":[],"x":70,"coins":5000000,"badges":4.9,"league":"<img onerror=x>"}'
    const save = clean(JSON.parse(text))
    expect(save).toMatchObject({
      later: { a: 1 },
      x: 58,
      z: 6,
      coins: 999_999,
      badges: 4,
      league: 0,
      box: [],
    })
    expect(Object.keys(save!).slice(0, 6)).toEqual(['later', 'team', 'x', 'coins', 'badges', 'league'])
    expect(clean({ box: [] })).toBeNull()
    expect(clean({ team: [] })?.coins).toBe(120)
    expect(clean({ team: [], coins: 'viel', visited: ['x'], quests: 'x' })).not.toHaveProperty('quests')
  })

  test('brings only creatures that exist, whatever they are called', () => {
    const save = clean({
      team: [
        { id: 'constructor', lv: 5, hp: 5 },
        { id: 'felsling', lv: '5', hp: 5 },
        { id: 'tiefenlied', lv: 51, hp: 9999, pp: { spuk: 'x' } },
        ...Array.from({ length: 8 }, () => ({ id: 'schnurrik', lv: 5, hp: 5 })),
      ],
      box: Array.from({ length: 150 }, () => ({ id: 'form_3_4', lv: '5' })),
    })!
    expect(save.team.map(({ id }) => id)).toEqual(['tiefenlied', ...Array(5).fill('schnurrik')])
    expect(save.team[0]).toEqual({ id: 'tiefenlied', lv: 51, hp: 183, pp: {}, xp: 0 })
    expect(save.box).toHaveLength(100)
    expect(save.box[0]!.lv).toBe(5)
  })
})

describe('slots', () => {
  test('opening a page writes nothing, and neither does a game without a creature', () => {
    const text = JSON.stringify({ ...started(), badges: 9 })
    for (const storage of [
      storageOf(),
      storageOf({ [PREFIX]: text }),
      storageOf({ [keys.legacy(1)]: text }),
    ]) {
      const { slots, save } = openSlots(storage)
      expect(slots.persist(save)).toBe(true)
      if (save.team.length === 0) expect(slots.persist({ ...save, x: 5, metProfessor: true })).toBe(true)
      expect(storage.writes).toEqual([])
      slots.persist({ ...started(), ...save, coins: 1 })
      expect(storage.writes).toEqual(save.team.length > 0 ? [keys.legacy(1)] : [])
      slots.persist(started())
      expect(storage.writes).toContain(keys.legacy(1))
    }
  })

  test.each([
    ['2', 2],
    ['0', 1],
    ['4', 1],
    ['', 1],
    ['zwei', 1],
  ])('the selection "%s" opens slot %i', (selected, slot) => {
    expect(openSlots(storageOf({ [keys.selected]: selected })).slots.current).toBe(slot)
  })

  test('a restarted game does not come back from before there were slots', () => {
    const storage = storageOf({ [PREFIX]: JSON.stringify(started()) })
    expect(openSlots(storage).save.team).toHaveLength(1)
    openSlots(storage).slots.restart()
    expect(openSlots(storage).save.team).toEqual([])
    expect(JSON.parse(storage.getItem(PREFIX)!).team).toHaveLength(1)
  })

  test.each([
    ['a game without a creature', blankSave(), []],
    ['a game with 2 seals', { ...started(), badges: 2 }, [keys.legacyBeside(1)]],
  ])('%s leaves the 9 seals alone that have just arrived', (_, played, written) => {
    const storage = storageOf()
    const { slots } = openSlots(storage)
    slots.persist(played)
    const arrived = JSON.stringify({ ...started(), badges: 9 })
    storage.setItem(keys.legacy(1), arrived)
    storage.writes.length = 0

    const later = { ...played, x: 5 }
    expect(slots.persist(later)).toBe(false)
    expect(slots.other?.badges).toBe(9)
    expect(storage.writes).toEqual(written)
    expect(storage.getItem(keys.legacy(1))).toBe(arrived)

    expect(slots.insist(later)).toBe(true)
    expect([slots.other, slots.persist(later)]).toEqual([null, true])
    expect(storage.getItem(keys.legacyBeside(1))).toBe(arrived)
  })

  test('on a full device there is nothing to choose, and both games stay', () => {
    const storage = storageOf()
    const { slots } = openSlots(storage)
    const arrived = JSON.stringify({ ...started(), badges: 9 })
    storage.setItem(keys.legacy(1), arrived)
    storage.full = true
    expect([slots.persist(started()), slots.other]).toEqual([false, null])
    expect(storage.getItem(keys.legacy(1))).toBe(arrived)
  })

  test('a refused write is told, and tried again', () => {
    const storage = storageOf()
    const { slots } = openSlots(storage)
    storage.full = true
    expect(slots.persist(started())).toBe(false)
    storage.full = false
    expect(slots.persist(started())).toBe(true)
    expect(slots.open(2).team).toEqual([])
    expect(slots.open(1).team[0]!.id).toBe('glutzahn')
  })
})

test('a file brings back what it was made of, and says why it can’t', () => {
  const save = started()
  const text = writeFile(save)
  expect(text).toMatch(
    /^\{\n {2}"format": "pukari-save",\n {2}"version": 1,\n {2}"created": "[^"]+Z",\n {2}"state"/,
  )
  expect(readFile(text)).toEqual(save)
  const none = 'Kein passender Pukari-Spielstand.'
  expect(() => readFile(JSON.stringify(save))).toThrow(none)
  expect(() => readFile(JSON.stringify({ format: 'pukari-save', version: 2, state: save }))).toThrow(none)
  expect(() => readFile('{"format":"pukari-save","version":1,"state":{}}')).toThrow(
    'Ungültige Speicherdaten.',
  )
})

test('stored controls lie over the usual ones, as far as they make sense', () => {
  const stored = '{"up":"arrowup","speed":"fast","hand":"both","deadzone":9,"later":1}'
  expect(readControls(stored)).toEqual({ ...readControls(null), up: 'arrowup', later: 1 })
  expect(readControls('[')).toMatchObject({ up: 'w', joystickSize: 126 })
})
