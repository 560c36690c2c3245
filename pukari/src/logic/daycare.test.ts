import { expect, test } from 'vitest'
import { createRng, type Rng } from '../core/rng.ts'
import {
  collectEgg,
  compatibility,
  compatText,
  deposit,
  eggHint,
  fee,
  hatch,
  hatchSteps,
  walk,
  withdraw,
} from './daycare.ts'
import { type Monster, makeMonster, maxHp } from './monster.ts'
import { type Egg, newSave, type Save } from './save.ts'

const creature = (id: string, lv = 10, members: Partial<Monster> = {}): Monster =>
  Object.assign(makeMonster(id, lv, createRng(1)), members)

/** Draws what the test wants, then halves. */
function drawing(...draws: number[]): Rng {
  const next = () => draws.shift() ?? 0.5
  return { ...createRng(1), next, int: (lo, hi) => lo + Math.floor(next() * (hi - lo + 1)) }
}

function withGuests(...guests: Monster[]): Save {
  const save = newSave()
  save.team = [creature('blitzi')]
  save.daycare.mons = guests.map(m => ({ m, steps: 0, startLv: m.lv }))
  return save
}

test.each([
  ['glutzahn', 'magmadrach', 0.7, 'Die beiden verstehen sich prächtig!'],
  ['glutzahn', 'funkli', 0.4, 'Die beiden kommen gut miteinander aus.'],
  ['magmadrach', 'flatterling', 0.4, 'Die beiden kommen gut miteinander aus.'],
  ['glutzahn', 'quappi', 0, 'Die beiden spielen lieber jeder für sich.'],
  ['fenro', 'fenro', 0, 'Die beiden spielen lieber jeder für sich.'],
])('%s and %s lay an egg with chance %d', (a, b, chance, text) => {
  expect(compatibility(creature(a), creature(b))).toBe(chance)
  expect(compatText(chance)).toBe(text)
})

test("the daycare refuses the team's last creature that can fight, and its last creature", () => {
  const save = newSave()
  save.team = [
    creature('blitzi'),
    creature('quappi', 9, { hp: 0 }),
    creature('funkli', 9, { hp: 0, nick: 'Glimm' }),
  ]
  expect(deposit(save, save.team, 0).text).toBe('Dein letztes kampffähiges Pukari bleibt besser bei dir.')
  expect(deposit(save, save.team, 2)).toEqual({ ok: true, text: 'Glimm zieht in die Pension.' })
  deposit(save, save.team, 1)
  expect([save.team.length, save.daycare.mons.map(({ startLv }) => startLv)]).toEqual([1, [9, 9]])
  expect(deposit(save, save.team, 0).text).toBe('Die Pension ist voll.')
  save.daycare.mons = []
  save.team[0]!.hp = 0
  expect(deposit(save, save.team, 0).text).toBe('Dein letztes Pukari bleibt bei dir.')
  expect(deposit(save, save.team, 7).text).toBe('Da ist niemand.')
})

test('a stay costs by the levels gained; who can’t pay keeps everything as it is', () => {
  const save = withGuests(creature('quappi', 14, { hp: 1, status: 'gift' }), creature('funkli'))
  const [entry] = save.daycare.mons
  entry!.startLv = 10
  save.daycare.steps = 90
  save.coins = 199
  expect([fee(entry!), withdraw(save, 0).text]).toEqual([
    200,
    'Das kostet ★200. Dafür reichen deine Sternmünzen nicht.',
  ])
  save.coins = 250
  expect(withdraw(save, 0)).toEqual({
    ok: true,
    text: 'Kaulchen ist wieder bei dir (Lv 10 → 14, ★200).',
    cost: 200,
  })
  expect([save.coins, save.daycare.steps, save.team[1]]).toMatchObject([
    50,
    0,
    { hp: maxHp(entry!.m), status: 'gift' },
  ])
  save.team.push(...Array.from({ length: 4 }, () => creature('blitzi')))
  expect([withdraw(save, 0).text, withdraw(save, 1).text]).toEqual(['Dein Team ist voll.', 'Da ist niemand.'])
})

test('guests learn with every step, forget their oldest move for a new one and don’t evolve', () => {
  const known = (['stoss', 'glut', 'hieb', 'kratzer'] as const).map(id => ({ id, pp: 1 }))
  const save = withGuests(creature('glutzahn', 15, { moves: known }))
  walk(save, 2000.9, createRng(1))
  const [{ m, steps }] = save.daycare.mons as [Save['daycare']['mons'][0]]
  expect([steps, m.id, m.lv > 16, m.moves.length]).toEqual([2000, 'glutzahn', true, 4])
  expect(m.moves.at(-1)).toEqual({ id: 'flammenrad', pp: 20 })
  expect(m.moves[0]?.id).not.toBe('stoss')
})

test('a pair is asked every 128 steps until an egg lies there', () => {
  const save = withGuests(creature('glutzahn'), creature('glutdrach'))
  expect([walk(save, 300, drawing(0.7, 0.9)).egg, save.daycare.steps]).toEqual([false, 44])
  expect([walk(save, 84, drawing(0.69)).egg, save.daycare.steps]).toEqual([true, 0])
  expect([walk(save, 500, drawing()).egg, save.daycare.steps, save.daycare.egg]).toEqual([false, 0, true])
  const strangers = withGuests(creature('glutzahn'), creature('quappi'))
  expect([walk(strangers, 5000, drawing(0, 0)).egg, strangers.daycare.steps]).toEqual([false, 5000 % 128])
})

test('an egg takes after both parents', () => {
  const iv = (value: number) => ({ hp: value, atk: value, def: value, speed: value })
  const moves = (['flammenbiss', 'gischtwelle', 'hieb', 'glut'] as const).map(id => ({ id, pp: 1 }))
  const save = withGuests(
    creature('magmadrach', 40, { iv: iv(1), nature: 3, moves }),
    creature('funkli', 9, { iv: iv(2) }),
  )
  expect(collectEgg(save, createRng(1)).text).toBe('Noch kein Ei da.')
  save.daycare.egg = true
  // inherited: hp, hp again, def, speed; then hp from a, atk 15, def from b, speed from a; the nature from a
  const rng = drawing(0, 0, 0.5, 0.9, 0.1, 0.99, 0.9, 0.1, 0.1, 0.1, 0.5)
  const result = collectEgg(save, rng)
  const steps = hatchSteps('glutzahn')
  expect(result).toEqual({
    ok: true,
    egg: {
      id: 'glutzahn',
      iv: { hp: 1, atk: 15, def: 2, speed: 1 },
      nature: 3,
      eggMoves: ['flammenbiss', 'hieb'],
      shiny: false,
      total: steps,
      left: steps,
    },
    text: 'Du bekommst ein Ei! Trag es mit dir herum, bis es schlüpft.',
  })
  expect([save.eggs.length, save.daycare.egg]).toEqual([1, false])
  save.daycare.egg = true
  save.eggs = Array.from({ length: 6 }, () => ({ ...save.eggs[0]! }))
  expect(collectEgg(save, rng).text).toBe('Du kannst nur 6 Eier gleichzeitig tragen.')
  expect(save.daycare.egg).toBe(true)
})

test('a carried egg is reported until it is hatched', () => {
  const save = newSave()
  const iv = { hp: 9, atk: 9, def: 9, speed: 9 }
  const egg: Egg = {
    id: 'glutzahn',
    iv,
    nature: 2,
    eggMoves: ['flammenbiss'],
    shiny: true,
    total: 700,
    left: 10,
  }
  save.eggs = [egg]
  save.team = Array.from({ length: 6 }, () => creature('blitzi'))
  expect(walk(save, 9, createRng(1)).hatched).toEqual([])
  expect([walk(save, 25, createRng(1)).hatched, walk(save, 1, createRng(1)).hatched]).toEqual([[egg], [egg]])
  const young = hatch(save, egg, createRng(1))!
  expect(young).toMatchObject({
    id: 'glutzahn',
    lv: 1,
    iv,
    nature: 2,
    shiny: true,
    friendship: 120,
    hp: maxHp(young),
  })
  expect(young.moves.at(-1)?.id).toBe('flammenbiss')
  expect([save.box, save.eggs, save.dex, save.stats.hatched]).toEqual([[young], [], { glutzahn: 2 }, 1])
  expect(hatch(save, egg, createRng(1))).toBeNull()
})

test('strong kinds take longer, and an egg tells how long still', () => {
  expect([hatchSteps('glutzahn'), hatchSteps('kaeferli'), hatchSteps('fenro')]).toEqual([700, 700, 1500])
  expect([67, 66, 33, 10].map(left => eggHint({ left, total: 100 } as Egg))).toEqual([
    'Es scheint noch eine ganze Weile zu dauern.',
    'Ab und zu wackelt es ein bisschen.',
    'Man hört Geräusche von innen!',
    'Es schlüpft bald!',
  ])
})
