import '../world/fixtures/page.ts'
import { expect, test, vi } from 'vitest'
import { createRng } from '../core/rng.ts'
import { makeMonster } from '../logic/monster.ts'
import { createStore, deserialize, exportJSON, keys, newSave, type Save, serialize } from '../logic/save.ts'
import type { Game } from './game.ts'
import { newLedger } from './ledger.ts'
import { autosave, importSave, noteStored, saveNew, saveNow, settleOther, settleUndecided } from './saving.ts'
import { continueGame } from './title.ts'
import { newWorld, openField } from './world/fixtures.ts'

const SLOT = 1

function adventureOf(name: string, coins = 0): Save {
  const save = newSave({ name })
  save.team = [makeMonster('glutzahn', 5, createRng(name))]
  save.coins = coins
  return save
}

/** Mara's game, as it was just loaded from its slot on a device whose storage may be full. */
function play() {
  const entries = new Map<string, string>()
  const device = { full: false, room: Number.POSITIVE_INFINITY }
  const store = createStore({
    getItem: key => entries.get(key) ?? null,
    removeItem(key) {
      // the cloud script notes when that was
      if (entries.delete(key)) entries.set(`${key} removed`, String(Date.now()))
    },
    setItem(key, text) {
      const others = [...entries].filter(([other]) => other !== key)
      const size = others.reduce((sum, [, { length }]) => sum + length, text.length)
      if (device.full || size > device.room) throw new DOMException('no', 'QuotaExceededError')
      entries.set(key, text)
    },
  })
  const both = newWorld()
  openField(both, ['~~', '  '])
  both.world.placePlayer(12.3456, 15, 0)
  const ui = { toast: vi.fn(), ask: vi.fn(async () => 0), say: vi.fn(), fade: vi.fn(), clear: vi.fn() }
  const game: Game = Object.assign(both.game, {
    world: both.world,
    save: adventureOf('Mara', 100),
    store,
    slot: SLOT,
    state: 'world',
    ledger: newLedger(),
    ui,
    setState: vi.fn(),
    enterLocation: vi.fn(),
    saveNow: () => saveNow(game),
  }) as unknown as Game
  store.write(SLOT, game.save)
  noteStored(game)

  const read = (key: string) => {
    const { save } = deserialize(entries.get(key) ?? null)
    return save && `${save.player.name} ${save.coins}`
  }
  return {
    game,
    device,
    ui,
    /** Something happens that is worth keeping. */
    earn(coins: number) {
      game.save.coins = coins
      game.save.playTime += 60
      game.ledger.touched = true
    },
    /** Another device's progress arrives in the slot. */
    sync: (save: Save) => void entries.set(keys.v2(SLOT), serialize(save)),
    /** Characters that the device holds. */
    used: () => [...entries.values()].reduce((sum, { length }) => sum + length, 0),
    /** The slot's game first. */
    kept: () => [keys.v2, keys.undecided, keys.backup].map(key => read(key(SLOT))).filter(Boolean),
  }
}

test('a save made on the water or indoors leads back to the shore or the door', () => {
  const { game } = play()
  const { world, save } = game
  saveNow(game)
  expect(save.location).toEqual({ map: 'region:0', x: 12.35, z: 15, ry: 0 })

  world.setMount('surf', save.team[0], { x: 12, z: 11, ry: 0 })
  world.player!.root.position.set(8, 0, 3)
  saveNow(game)
  expect(save.location).toMatchObject({ x: 12, z: 11 })

  const returnTo = { region: 3, x: 4, z: 5, ry: 1 }
  world.current = { type: 'interior', region: 3, returnTo } as typeof world.current
  saveNow(game)
  expect(save.location).toEqual({ map: 'region:3', x: 4, z: 5, ry: 1 })
})

test('whoever closed the page during the intro plays on, and can save before the first creature', async () => {
  const { game, ui, kept } = play()
  game.save = newSave({ name: 'Timo' })
  saveNew(game)
  Object.assign(document, { getElementById: () => null })
  await continueGame(game)
  game.save.coins = 300
  expect([saveNow(game), kept()[0], ui.toast.mock.calls.length]).toEqual([true, 'Timo 300', 1])
})

test('an adventure that a new one replaces moves to a free slot, as long as there is one', () => {
  const { game, ui } = play()
  // the first attempt catches nothing
  for (const save of [newSave({ name: 'Lena' }), ...['Timo', 'Ole'].map(name => adventureOf(name))]) {
    game.save = save
    saveNew(game)
  }
  const names = [1, 2, 3].map(slot => game.store.load(slot).save?.player.name)
  expect(names).toEqual(['Ole', 'Timo', 'Mara'])
  expect(ui.toast.mock.calls).toEqual([
    [expect.stringContaining('Platz 3')],
    [expect.stringContaining('Platz 2')],
  ])
})

test('where no slot is free, weeks of play take the place of an adventure without a creature', () => {
  const { game } = play()
  game.store.write(2, newSave({ name: 'Lena' }))
  game.store.write(3, newSave({ name: 'Ben' }))
  // of Ben there is more, and he has yet to choose
  game.store.keepUndecided(3, adventureOf('Ben'))
  game.save = adventureOf('Timo')
  saveNew(game)
  const names = [1, 2, 3].map(slot => game.store.load(slot).save?.player.name)
  expect([names, game.store.undecided(3)?.team.length]).toEqual([['Timo', 'Mara', 'Ben'], 1])
})

test('an adventure that makes way on a device that is full to the last character is not lost', () => {
  const { game, device, used } = play()
  // a small milestone makes less room than the notes on the move may take
  game.save.box = [1, 2, 3].map(seed => makeMonster('glutzahn', 5, createRng(seed)))
  saveNow(game)
  game.store.backup(SLOT, game.save)
  device.room = used()
  game.save = newSave({ name: 'Timo' })
  saveNew(game)
  expect([1, 3].map(slot => game.store.load(slot).save?.player.name)).toEqual(['Timo', 'Mara'])
})

test('an adventure that makes way takes its open question along, and needs no room for a copy', async () => {
  const { game, device, ui, earn, sync } = play()
  sync(adventureOf('Mara', 500))
  earn(120)
  saveNow(game)
  noteStored(game)
  device.room = 3.5 * serialize(game.save).length
  game.save = adventureOf('Timo')
  saveNew(game)
  game.slot = 3
  await settleUndecided(game)
  expect(ui.ask).toHaveBeenCalledOnce()
  expect(game.store.load(1).save?.player.name).toBe('Timo')
})

test('whoever still plays an adventure in another tab follows it to its new slot', () => {
  const { game, earn } = play()
  const elsewhere = { ...game, save: adventureOf('Timo'), ledger: newLedger() } as Game
  noteStored(elsewhere)
  saveNew(elsewhere)
  earn(120)
  expect([saveNow(game), game.slot, game.store.selected()]).toEqual([true, 3, 3])
  expect([1, 3].map(slot => game.store.load(slot).save?.coins)).toEqual([0, 120])
})

test('a game that nobody plays leaves the slot alone', () => {
  const { game, earn, kept } = play()
  game.save.coins = 101
  autosave(game)
  expect(kept()).toEqual(['Mara 100'])
  earn(102)
  autosave(game)
  expect(kept()).toEqual(['Mara 102'])
})

test.each([
  ['the other game is loaded', 0, ['Mara 500', 'Mara 120'], 500],
  ['this one goes on', 1, ['Mara 120', 'Mara 500'], 120],
])('progress from elsewhere waits for a decision: %s', async (_, answer, slot, coins) => {
  const { game, ui, earn, sync, kept } = play()
  sync(adventureOf('Mara', 500))
  earn(120)
  expect(saveNow(game)).toBe(false)
  expect(kept()).toEqual(['Mara 500', 'Mara 120'])

  ui.ask.mockResolvedValue(answer)
  await settleOther(game)
  expect(kept()).toEqual(slot)
  expect(game.save.coins).toBe(coins)
  expect(game.ledger.other).toBe(false)
})

test('whoever comes back to an open game goes on unasked with what they have played elsewhere', async () => {
  const { game, ui, sync } = play()
  sync({ ...game.save, coins: 500, playTime: 3600 })
  game.save.playTime += 5
  game.ledger.touched = true
  saveNow(game)
  await settleOther(game)
  expect([ui.ask.mock.calls, game.save.coins]).toEqual([[], 500])
})

test('the cloud hears that a milestone from elsewhere is known before the game that gives way takes its place', async () => {
  const { game, sync, kept } = play()
  const elsewhere = { ...game.save, coins: 500, playTime: 3600 }
  sync(elsewhere)
  game.store.backup(SLOT, elsewhere)
  const taken: unknown[] = []
  vi.stubGlobal('VelmoraCloud', {
    taken: (key: string) => key === keys.backup(SLOT) && taken.push(kept().at(-1)),
  })
  await settleOther(game)
  globalThis.VelmoraCloud = undefined
  expect([taken[0], kept()]).toEqual(['Mara 500', ['Mara 500', 'Mara 100']])
})

test.each<[string, (save: Save) => unknown]>([
  ['a fight', ({ trainers }) => Object.assign(trainers, { trn_1: true })],
  ['a riddle', ({ puzzles }) => Object.assign(puzzles, { 'gym:3': true })],
  ['a chest', ({ chests }) => Object.assign(chests, { c_1: true })],
  ['a creature', ({ box }) => box.push(makeMonster('glutzahn', 5, createRng('caught')))],
  ['a level', ({ team }) => team[0]!.lv++],
])('what was won without a line before an hour elsewhere is not given up unasked: %s', async (_, win) => {
  const { game, ui, sync } = play()
  const elsewhere = { ...structuredClone(game.save), playTime: 3600 }
  win(game.save)
  saveNow(game)
  sync(elsewhere)
  saveNow(game)
  await settleOther(game)
  expect(ui.ask).toHaveBeenCalledOnce()
})

test.each([
  ['Anderen Spielstand laden', ['Mara 500', 'Mara 120']],
  ['Hier weiterspielen', ['Mara 120', 'Mara 500']],
])('a question that was open when the page went is asked again: %s', async (answer, expected) => {
  const { game, ui, earn, sync, kept } = play()
  sync({ ...adventureOf('Mara', 500), badges: 2 })
  earn(120)
  game.save.badges = 3
  saveNow(game, true)

  const words: string[] = []
  ui.ask.mockImplementation(async (...[lines, choices]: unknown[]) => {
    words.push(...(lines as string[]))
    return (choices as string[]).indexOf(answer)
  })
  await settleUndecided(game)
  await settleUndecided(game)
  expect(words).toEqual([expect.any(String), expect.stringMatching(/Dort: Mara, 2 .+ Hier: Mara, 3 /)])
  expect(kept()).toEqual(expected)
})

test('a question that was left open waits while somebody else has an adventure in its place', async () => {
  const { game, ui, earn, sync, kept } = play()
  const there = adventureOf('Mara', 500)
  sync(there)
  earn(120)
  saveNow(game)
  sync({ ...adventureOf('Jonas'), created: 'another day' })
  await settleUndecided(game)
  expect(ui.ask).not.toHaveBeenCalled()
  sync({ ...there, coins: 510 })
  await settleUndecided(game)
  expect(kept()).toEqual(['Mara 510', 'Mara 120'])
})

test("who has taken over the cloud's game is not asked once more after the page has reloaded", async () => {
  const { game, ui, earn, sync, kept } = play()
  sync(adventureOf('Mara', 500))
  earn(120)
  saveNow(game)
  globalThis.VelmoraCloud = { leaving: true } as typeof VelmoraCloud
  autosave(game)
  globalThis.VelmoraCloud = undefined
  await settleUndecided(game)
  expect(ui.ask).not.toHaveBeenCalled()
  expect(kept()[0]).toBe('Mara 500')
})

test('a game that arrives on the way to the other one is not written over', async () => {
  const { game, earn, sync, kept } = play()
  sync(adventureOf('Mara', 500))
  earn(120)
  saveNow(game)
  vi.mocked(game.enterLocation).mockImplementationOnce(async () => sync(adventureOf('Mara', 600)))
  await settleOther(game)
  earn(510)
  expect(saveNow(game)).toBe(false)
  expect(kept()).toEqual(['Mara 600', 'Mara 510', 'Mara 120'])
})

test('a new adventure ends the question between the games that it replaces', async () => {
  const { game, ui, earn, sync, kept } = play()
  sync(adventureOf('Mara', 500))
  earn(120)
  saveNow(game)
  noteStored(game)
  game.save = adventureOf('Timo')
  saveNew(game)
  await settleUndecided(game)
  expect(ui.ask).not.toHaveBeenCalled()
  expect(kept()[0]).toBe('Timo 0')
})

test.each(['a slot whose adventure was given up', 'an empty slot'])(
  'a game that arrives in %s while a new one is begun stays, and the player chooses later',
  slot => {
    const { game, sync, kept } = play()
    if (slot === 'an empty slot') game.store.remove(SLOT)
    noteStored(game)
    game.save = adventureOf('Timo', 120)
    sync(adventureOf('Mara', 500))
    saveNew(game)
    expect(kept()).toEqual(['Mara 500'])
    saveNow(game)
    expect(game.ledger.other).toBe(true)
    expect(kept()).toEqual(['Mara 500', 'Timo 120'])
  },
)

test('on a full device the player is told once, not asked to choose, and both games stay', () => {
  const { game, device, ui, earn, sync, kept } = play()
  sync(adventureOf('Mara', 500))
  earn(120)
  device.full = true
  saveNow(game)
  saveNow(game)
  expect(ui.toast).toHaveBeenCalledTimes(1)
  expect(game.ledger.other).toBe(false)
  expect(kept()).toEqual(['Mara 500'])

  device.full = false
  autosave(game)
  expect(game.ledger.other).toBe(true)
})

test('a full device is told of once, until a save succeeds again', () => {
  const { game, device, ui, earn } = play()
  device.full = true
  earn(130)
  expect([saveNow(game), saveNow(game)]).toEqual([false, false])
  expect(ui.toast).toHaveBeenCalledTimes(1)
  device.full = false
  expect(saveNow(game)).toBe(true)
})

test('the last room of a full device is for the game, not for its older milestone', () => {
  const { game, device, earn, kept } = play()
  saveNow(game, true)
  expect(kept()).toEqual(['Mara 100', 'Mara 100'])
  device.room = 1.5 * serialize(game.save).length
  earn(130)
  expect(saveNow(game)).toBe(true)
  expect(kept()).toEqual(['Mara 130'])
})

test.each([
  ['takes the place of the game, which becomes the backup', false, ['Timo 7', 'Mara 120'], 'Timo'],
  ['changes nothing where the game has no room as a backup', true, ['Mara 100'], 'Mara'],
])('an import %s', async (_, full, slot, player) => {
  const { game, device, ui, earn, kept } = play()
  earn(120)
  device.full = full
  const file = new File([exportJSON(adventureOf('Timo', 7))], 'pukari-spielstand-Timo.json')
  const picker = Object.assign(new EventTarget(), {
    files: [file],
    click: () => picker.dispatchEvent(new Event('change')),
  })
  vi.spyOn(document, 'createElement').mockReturnValueOnce(picker as unknown as HTMLElement)
  await importSave(game)
  expect(kept()).toEqual(slot)
  expect(game.save.player.name).toBe(player)
  expect(ui.say).toHaveBeenCalledTimes(full ? 1 : 0)
})
