import { describe, expect, test } from 'vitest'
import { type Monster, maxHp, xpToNext } from './monster.ts'
import { classicSave, playedSave } from './save/fixtures.ts'
import {
  cleanMonster,
  createStore,
  deserialize,
  exportJSON,
  importJSON,
  keys,
  newSave,
  PREFIX,
  type Save,
  type SaveStorage,
  serialize,
  validate,
} from './save.ts'

function storageOf(entries: Record<string, string> = {}): SaveStorage & { entries: Map<string, string> } {
  const map = new Map(Object.entries(entries))
  return {
    entries: map,
    getItem: key => map.get(key) ?? null,
    setItem: (key, text) => void map.set(key, text),
    removeItem: key => void map.delete(key),
  }
}

/** As if another program had written it. */
const load = (members: Record<string, unknown>): Save => {
  const save = validate(JSON.parse(JSON.stringify({ format: 'pukari-save', version: 2, ...members })))
  if (!save) throw new Error('refused')
  return save
}

describe('the stored text', () => {
  test('brings back everything, also what only other modules know', () => {
    const save = { ...playedSave(), postcards: [{ from: 'Ulme' }] }
    const { save: read } = deserialize(serialize(save))
    expect(read).toEqual({ ...save, updated: expect.stringMatching(/^\d{4}-.*Z$/) })
    expect(save.updated).toBeNull()
  })

  test('ends with a checksum over all that stands before it', () => {
    const text = serialize(playedSave())
    expect(text).toMatch(/,"sum":\d+\}$/)
    const changed = text.replace('"coins":4120', '"coins":4121')
    expect(deserialize(changed)).toEqual({ save: null, error: 'checksum' })
    expect(deserialize(changed.replace(/,"sum":\d+/, '')).save?.coins).toBe(4121)
  })

  test.each([
    ['', 'empty'],
    [null, 'empty'],
    ['{"format":"pukari-save","vers', 'json'],
    ['[]', 'format'],
    ['null', 'format'],
    ['{"format":"pukari-save","version":1,"state":{"team":[]}}', 'format'],
    ['{"format":"pukari-save","version":3,"team":[]}', 'format'],
  ])('%j is reported as "%s"', (text, error) => {
    expect(deserialize(text)).toEqual({ save: null, error })
  })
})

describe('creatures', () => {
  const ids = (creatures: readonly Monster[]) => creatures.map(({ id }) => id)

  test('none is lost when team or daycare hold too many', () => {
    const many = Array.from({ length: 700 }, () => ({ id: 'quappi' }))
    const team = [
      'blitzi',
      'fenro',
      'nobody',
      'funkli',
      'knister',
      'quappi',
      'schlummi',
      'felsling',
      'kaeferli',
    ]
    const save = load({
      team: team.map(id => ({ id })),
      box: many,
      daycare: { mons: ['blitzi', 'funkli', 'knister'].map(id => ({ m: { id } })) },
    })
    expect(ids(save.team)).toEqual(['blitzi', 'fenro', 'funkli', 'knister', 'quappi', 'schlummi'])
    expect(ids(save.box.slice(700))).toEqual(['felsling', 'kaeferli', 'knister'])
    expect(save.daycare.mons.map(({ m, startLv }) => [m.id, startLv])).toEqual([
      ['blitzi', 5],
      ['funkli', 5],
    ])
    expect(save.dex.quappi).toBe(2)
  })

  test('creatures of unknown species are kept for a newer edition', () => {
    const stranger = { id: 'nebelwal', lv: 30, fins: 4 }
    const save = load({ team: [stranger, { id: 'blitzi' }] })
    expect(ids(save.team)).toEqual(['blitzi'])
    expect(deserialize(serialize(save)).save?.strangers).toEqual([stranger])
    const known = load({ team: [{ id: 'blitzi' }], strangers: [{ ...stranger, id: 'quappi' }] })
    expect(known.box).toMatchObject([{ id: 'quappi', lv: 30 }])
    expect(known).not.toHaveProperty('strangers')
  })

  test('the second creature with the same uid gets a new one, and an empty team is filled from the box', () => {
    const twin = { uid: 'a', id: 'blitzi' }
    const save = load({ team: [twin], box: [twin, { ...twin, uid: 'b' }] })
    expect(save.team[0]?.uid).toBe('a')
    expect(new Set([...save.team, ...save.box].map(m => m.uid)).size).toBe(3)
    expect(ids(load({ team: ['?'], box: [twin] }).team)).toEqual(['blitzi'])
  })

  test.each<[string, Record<string, unknown>, Partial<Monster>]>([
    [
      'bounds',
      { lv: 99, friendship: -3, iv: { hp: 99, atk: '7' } },
      { lv: 70, friendship: 0, iv: { hp: 15, atk: 7, def: 8, speed: 8 } },
    ],
    ['experience of a full level', { lv: 10, xp: 9999 }, { xp: xpToNext(10) - 1 }],
    [
      'known moves only',
      { moves: [{ id: 'constructor' }, { id: 'hieb', pp: 999 }, null] },
      { moves: [{ id: 'hieb', pp: 20 }] },
    ],
    [
      'names',
      { nick: '  Sehr langer Spitzname ', ot: '<b>Jonas</b>' },
      { nick: 'Sehr langer Sp', ot: 'bJonas/b' },
    ],
    [
      'keepsakes',
      { nature: 0, shiny: true, g: 'w', ball: 'heilball', held: 'heilbeere', caughtIn: 16 },
      { nature: 0, shiny: true, g: 'w', ball: 'heilball', held: 'heilbeere', caughtIn: 16 },
    ],
  ])('are repaired: %s', (_, stored, sound) => {
    expect(cleanMonster({ id: 'blitzi', lv: 20, ...stored })).toMatchObject(sound)
  })

  test('what makes no sense on a creature is dropped', () => {
    const m = cleanMonster({
      id: 'blitzi',
      nature: 12,
      shiny: 1,
      nick: ' ',
      g: 'x',
      ball: 'x',
      held: 'trank',
      boss: 5,
      status: 'toString',
    })
    expect(Object.keys(m ?? {})).toEqual([
      'uid',
      'id',
      'lv',
      'xp',
      'hp',
      'iv',
      'moves',
      'status',
      'friendship',
    ])
    expect(m).toMatchObject({ hp: maxHp(m!), status: null })
    expect([null, [], {}, { id: 'constructor' }, { id: ['blitzi'] }].map(cleanMonster)).toEqual([
      null,
      null,
      null,
      null,
      null,
    ])
  })
})

test.each<[Record<string, unknown>, Partial<Save>]>([
  [
    { bag: { trank: 1200, pukariball: -1, heilkraut: 0, toString: 4, angel: '2' } },
    { bag: { trank: 999, angel: 2 } },
  ],
  [
    { coins: 1e12, badges: 17, league: '3', worldTime: 1440 },
    { coins: 9_999_999, badges: 16, league: 3, worldTime: 1439 },
  ],
  [{ location: { map: 'region:17', x: 'a', z: 5 } }, { location: { map: 'region:0', x: 0, z: 5, ry: 0 } }],
  [{ lastHeal: { map: 'isle:99:3' } }, { lastHeal: { map: 'region:0', x: 0, z: 34 } }],
  [
    { location: { map: 'region:16', spawn: 'heal', ry: 2 } },
    { location: { map: 'region:16', x: 0, z: 34, ry: 2, spawn: 'heal' } },
  ],
  [
    { story: { chapter: 3, page: 2 }, dex: { blitzi: 1, nobody: 2, quappi: 3 } },
    { story: { chapter: 3 }, dex: { blitzi: 1 } },
  ],
  [
    { champions: [], quests: { a: null, b: { done: true, step: 99 } }, stats: { wins: 'x', steps: 5 } },
    { champions: {}, quests: { b: { done: true, step: 99 } }, stats: { steps: 5 } },
  ],
  [
    { eggs: [{ id: 'x' }, { id: 'blitzi', left: -5, eggMoves: ['x', 'hieb'] }] },
    {
      eggs: [
        {
          id: 'blitzi',
          iv: { hp: 8, atk: 8, def: 8, speed: 8 },
          nature: 6,
          eggMoves: ['hieb'],
          shiny: false,
          total: 1000,
          left: 0,
        },
      ],
    },
  ],
  [
    { player: { name: 'Ein sehr langer Name', gender: 'x' } },
    { player: { name: 'Ein sehr lange', preset: 'rio', look: {} } },
  ],
])('spoiled members are made sound: %j', (stored, sound) => {
  expect(load(stored)).toMatchObject(sound)
  for (const [member, value] of Object.entries(sound))
    expect(load(stored)[member as keyof Save]).toEqual(value)
})

describe('slots', () => {
  const good = serialize({ ...newSave(), coins: 5 })
  const older = serialize({ ...newSave(), coins: 4 })
  const classic = JSON.stringify(classicSave())
  const spoiled = good.replace('"coins":5', '"coins":6')
  const fromBackup = (kind: string) => [
    `Der Spielstand war beschädigt (${kind}). Die letzte Sicherung wurde geladen.`,
  ]
  const fromClassic = ['Dein Spielstand aus Version 1 wurde übernommen.']

  test.each<[string, number, Record<string, string>, string, number | undefined, string[]]>([
    ['the current save', 1, { [keys.v2(1)]: good, [keys.backup(1)]: older }, 'v2', 5, []],
    [
      'a spoiled one',
      1,
      { [keys.v2(1)]: spoiled, [keys.backup(1)]: older },
      'backup',
      4,
      fromBackup('checksum'),
    ],
    [
      'a cut one',
      2,
      { [keys.v2(2)]: good.slice(0, 99), [keys.backup(2)]: older },
      'backup',
      4,
      fromBackup('json'),
    ],
    ['only a backup', 3, { [keys.backup(3)]: older }, 'backup', 4, []],
    ['a classic save', 2, { [keys.legacy(2)]: classic }, 'legacy', 960, fromClassic],
    ['the oldest save', 1, { [PREFIX]: classic }, 'legacy', 960, fromClassic],
    ['the oldest save, which is slot 1', 2, { [PREFIX]: classic }, 'none', undefined, []],
    ['a classic game that nobody began', 2, { [keys.legacy(2)]: '{"team":[],"z":9}' }, 'none', undefined, []],
    ['an emptied classic slot', 1, { [keys.legacy(1)]: '', [PREFIX]: classic }, 'none', undefined, []],
    ['nothing readable', 1, { [keys.v2(1)]: '{' }, 'none', undefined, []],
  ])('%s', (_, slot, entries, source, coins, warnings) => {
    const storage = storageOf(entries)
    const loaded = createStore(storage).load(slot)
    expect([loaded.source, loaded.save?.coins, loaded.warnings]).toEqual([source, coins, warnings])
    expect(Object.fromEntries(storage.entries)).toEqual(entries)
  })

  test('are written, summed up, chosen and removed', () => {
    const storage = storageOf({ [keys.legacy(2)]: classic })
    const store = createStore(storage)
    const save = playedSave()
    expect([store.write(2, save), store.backup(2, save)]).toEqual([true, true])
    expect(store.summary(2)).toMatchObject({
      slot: 2,
      source: 'v2',
      name: 'Mia',
      badges: 5,
      dex: 9,
      region: 5,
    })
    store.remove(2)
    expect(store.summary(2)).toMatchObject({ source: 'legacy', team: ['plaetscher', 'felsling'] })
    expect(store.summary(3)).toEqual({ slot: 3, empty: true })
    store.select(3)
    expect([storage.getItem(`${PREFIX}.selected`), store.selected()]).toEqual(['3', 3])
    storage.setItem(keys.selected, '4')
    expect(store.selected()).toBe(1)
  })

  test('two games change places also where there is no room for a third', () => {
    const storage = storageOf()
    const store = createStore(storage)
    const long = { ...playedSave(), coins: 1 }
    const short = { ...newSave({ name: 'Mia' }), coins: 2 }
    const coins = () => [keys.v2(1), keys.backup(1)].map(key => deserialize(storage.getItem(key)).save?.coins)
    const fill = () => [...storage.entries.values()].join('').length
    for (const [here, there] of [
      [long, short],
      [short, long],
    ] as const) {
      store.write(1, there)
      store.backup(1, here)
      // their checksums may be a digit longer
      const room = fill() + 9
      const { setItem } = storage
      storage.setItem = (key, text) => {
        if (fill() - (storage.getItem(key)?.length ?? 0) + text.length > room) throw new Error('full')
        setItem(key, text)
      }
      expect(store.displace(1, { ...here, coins: here.coins + 5 })).toBe(true)
      expect(coins()).toEqual([here.coins + 5, there.coins])

      const larger = { ...long, coins: 3, box: [...long.box, ...long.box] }
      expect(store.displace(1, larger)).toBe(false)
      expect(coins()).toEqual([here.coins + 5, there.coins])
      storage.setItem = setItem
    }
  })

  test.each([
    [true, [2, 1]],
    [false, [1, 2]],
  ])('a game waits for the decision where a milestone had room (it goes on: %s)', (goesOn, expected) => {
    const storage = storageOf()
    const store = createStore(storage)
    const [there, here] = [1, 2].map(coins => ({ ...playedSave(), coins })) as [Save, Save]
    store.write(1, there)
    store.backup(1, here)
    // a checksum may be a digit longer
    const room = [...storage.entries.values()].join('').length + 9
    const { setItem } = storage
    storage.setItem = (key, text) => {
      const others = [...storage.entries].filter(([other]) => other !== key).map(([, other]) => other)
      if ([...others, text].join('').length > room) throw new Error('full')
      setItem(key, text)
    }
    expect([store.keepUndecided(1, here), store.decide(1, here, goesOn)]).toEqual([true, true])
    const coins = [keys.v2(1), keys.backup(1)].map(key => deserialize(storage.getItem(key)).save?.coins)
    expect([coins, store.undecided(1)]).toEqual([expected, null])
  })

  test('a storage that refuses everything stops nothing', () => {
    const refuse = () => {
      throw new DOMException('no', 'QuotaExceededError')
    }
    const store = createStore({ getItem: refuse, setItem: refuse, removeItem: refuse })
    store.select(2)
    store.remove(2)
    expect([store.write(1, newSave()), store.selected(), store.load(1).save]).toEqual([false, 1, null])
  })
})

describe('files', () => {
  test('an exported game can be imported, and so can a stored text', () => {
    const save = playedSave()
    const file = exportJSON(save)
    expect(file.split('\n').slice(0, 3)).toEqual(['{', '  "format": "pukari-save",', '  "version": 2,'])
    expect(importJSON(file)).toEqual(save)
    expect(importJSON(serialize(save))).toEqual({ ...save, updated: expect.any(String) })
    expect(importJSON(serialize(save))).not.toHaveProperty('sum')
    const large = { ...save, box: Array.from({ length: 8000 }, () => save.box[0]!) }
    expect(importJSON(exportJSON(large)).box).toHaveLength(8000)
  })

  test('the classic edition’s files are taken too', () => {
    const file = {
      format: 'pukari-save',
      version: 1,
      created: '2024-01-01T00:00:00.000Z',
      state: classicSave(),
    }
    expect(importJSON(JSON.stringify(file)).coins).toBe(960)
    expect(importJSON(JSON.stringify(classicSave())).coins).toBe(960)
  })

  test.each([
    ['a'.repeat(4_000_001), 'Datei zu groß oder leer.'],
    [undefined, 'Datei zu groß oder leer.'],
    ['', 'Die Datei ist kein gültiges JSON.'],
    ['{"format":"pukari-save","version":1,"state":{}}', 'Version-1-Spielstand konnte nicht gelesen werden.'],
    ['{"format":"pukari-save","version":2,"state":null}', 'Ungültige Speicherdaten.'],
    ['{"format":"pukari-save","version":2,"state":[]}', 'Ungültige Speicherdaten.'],
    ['{"format":"pukari-save","version":2}', 'Ungültige Speicherdaten.'],
    ['{"format":"chess","version":2}', 'Kein passender Pukari-Spielstand.'],
    ['7', 'Kein passender Pukari-Spielstand.'],
    // could be read, but a game that carried it could never be written again
    [
      `{"format":"pukari-save","version":2,"team":[],"x":${'['.repeat(9999)}${']'.repeat(9999)}}`,
      'Die Datei ist kein gültiges JSON.',
    ],
  ])('other files are refused (%#)', (text, message) => {
    expect(() => importJSON(text)).toThrow(message)
  })

  test('a file with 200,000 creatures can be imported', () => {
    const box = `${'{"id":"blitzi"},'.repeat(200_000)}{"id":"blitzi"}`
    expect(importJSON(`{"format":"pukari-save","version":2,"team":[],"box":[${box}]}`).box).toHaveLength(
      200_000,
    )
  })
})

test('a new game starts with the name and the look of the creator', () => {
  const look = { top: 'hoodie' }
  const save = newSave({ name: 'Mia', look, gender: 'w' })
  expect(save.player).toEqual({ name: 'Mia', preset: 'rio', look, gender: 'w' })
  expect(save.player.look).not.toBe(look)
  expect(newSave().player).toEqual({ name: 'Rio', preset: 'rio', look: {} })
})
