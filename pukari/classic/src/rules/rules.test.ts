import { describe, expect, test } from 'vitest'
import { BUILDINGS, CAVES, HOME, TRAINERS, VILLAGES } from '../data/places.ts'
import { REGIONS } from '../data/regions.ts'
import { SPECIES } from '../data/species.ts'
import { blankSave } from '../save/record.ts'
import { catchChance, damage, grow, reward, startCombat } from './battle.ts'
import { make, maxHp } from './creature.ts'
import { meetWild, regionAt } from './encounter.ts'
import { growForest } from './forest.ts'
import { nearest, OUTSIDE } from './nearby.ts'
import { directionToNext, isOpen, questStatus } from './progress.ts'
import { collidersOf, stepOutside } from './walk.ts'

describe('battle', () => {
  test('damage follows from the types, and is 0 for a type that has no effect', () => {
    const hit = (random: number) => damage(make('glutzahn', 5), make('samenling', 5), 'glut', () => random)
    expect([hit(0), hit(0.999)]).toEqual([14, 16])
    expect(damage(make('schlummi', 60), make('geisterchen', 3), 'stoss')).toBe(0)
    expect(damage(make('quappi', 3), make('glutdrach', 60), 'ranke')).toBe(1)
  })

  test('leaders and the league bring reserves, nobody else does', () => {
    const waiting = (region: number) =>
      startCombat(make(REGIONS[region]!.species, REGIONS[region]!.level), { kind: 'arena', region }).queue
    expect([0, 3, 4, 9, 10].map(region => waiting(region).length)).toEqual([1, 1, 2, 2, 3])
    expect(waiting(0)[0]).toMatchObject({ id: 'quappi', lv: 6 })
    const trial = startCombat(make('panzerlon', 49), { kind: 'league', trial: 1 })
    expect(trial.queue).toMatchObject([{ id: 'geisterchen', lv: 47 }])
    expect(startCombat(make('quappi', 9), { kind: 'trainer', id: 1 }).queue).toEqual([])
  })

  test('weaker creatures are easier to catch, up to a limit', () => {
    const m = make('flatterling', 10)
    expect(catchChance(m)).toBeCloseTo(0.455)
    m.hp = maxHp(m) / 2
    expect(catchChance(m)).toBe(0.94)
  })

  test('a win gives experience, levels and evolutions, and never more than full hit points', () => {
    const save = blankSave()
    const starter = make('glutzahn', 5)
    expect(grow(save, starter, 5)).toEqual({ xp: 155, note: ' +155 EP. Level 6! Level 7! Level 8!' })
    expect(starter).toMatchObject({ lv: 8, xp: 21, hp: maxHp(starter) })

    const sleeper = Object.entries(SPECIES).find(([, { hp, evo }]) => evo && SPECIES[evo.into]!.hp < hp - 20)!
    const m = make(sleeper[0], sleeper[1].evo!.level - 1)
    grow(save, m, 59)
    expect(m.id).toBe(sleeper[1].evo!.into)
    expect(m.hp).toBeLessThanOrEqual(maxHp(m))
    expect(save.dex[m.id]).toBe(2)

    const old = make('glutdrach', 60)
    grow(save, old, 60)
    expect(old.lv).toBe(60)
  })

  test('a seal heals fainted creatures, and every fourth seal opens a chapter of the story', () => {
    const save = { ...blankSave(), team: [make('glutzahn', 20)], badges: 3 }
    save.team[0]!.hp = 0
    expect(reward(save, { kind: 'arena', region: 3 }, 18)).toContain(
      'Siegel 4/16 verdient! Ein neues Storykapitel',
    )
    expect(save).toMatchObject({ badges: 4, balls: 11, potions: 4, coins: 239, wins: 1 })
    expect(save.team[0]!.hp).toBe(Math.round(0.7 * maxHp(save.team[0]!)))
  })
})

describe('the land', () => {
  test('wild creatures belong to their region, or now and then to the habitat', () => {
    expect([regionAt({ x: 300, z: -5 }).id, regionAt({ x: 300, z: 0 }).id]).toEqual([7, 11])
    const draws =
      (...values: number[]) =>
      () =>
        values.shift()!
    const type = (m: { id: string }) => SPECIES[m.id]!.type
    expect(type(meetWild(REGIONS[0]!, 'wasser', draws(0.1, 0, 0)))).toBe('wasser')
    expect(type(meetWild(REGIONS[0]!, 'wasser', draws(0.3, 0.8, 0, 0)))).toBe('normal')
    expect(meetWild(REGIONS[15]!, null, draws(0, 0.99, 0.99)).lv).toBe(44)
  })

  test('every building can be used from its wall, on every side that can be reached', () => {
    const colliders = collidersOf(growForest())
    for (const building of BUILDINGS) {
      for (let angle = 0; angle < 2 * Math.PI; angle += Math.PI / 8) {
        const spot = { x: building.x + 4.8 * Math.cos(angle), z: building.z + 4.8 * Math.sin(angle) }
        expect(nearest(spot, false)).toMatchObject({ building: { label: building.label } })
        const away = stepOutside(spot, Math.cos(angle) / 9, Math.sin(angle) / 9, colliders)
        expect(away).not.toEqual(spot)
      }
    }
  })

  test('a tree stops whoever walks into it, and lets out whoever stands in it', () => {
    const tree = [{ x: 20, z: 20, r: 0.85 }]
    expect(stepOutside({ x: 18.6, z: 20 }, 0.2, 0, tree)).toEqual({ x: 18.6, z: 20 })
    expect(stepOutside({ x: 19.8, z: 20 }, -0.2, 0, tree).x).toBeCloseTo(19.6)
    expect(stepOutside({ x: 59.9, z: 0 }, 0.5, 0, tree).x).toBe(60)
  })
})

test('regions open with seals, and with the champion before them', () => {
  const save = blankSave()
  expect(directionToNext(save, HOME)).toBe('Ziel: Fels-Fiete · 76 m NW')
  const open = () => REGIONS.filter(({ id }) => isOpen(save, id)).length
  expect(open()).toBe(1)
  save.badges = 3
  expect(open()).toBe(3)
  save.champions = { 2: true }
  expect(open()).toBe(4)
  expect(questStatus({ ...save, badges: 16, league: 5 })).toEqual([false, false, true, false, true])
})

test('the journal ticks off the journey once every village and every cave was seen', () => {
  const isDone = (places: readonly { name: string }[]) =>
    questStatus({ ...blankSave(), visited: Object.fromEntries(places.map(({ name }) => [name, true])) })[3]
  expect(isDone([...VILLAGES, ...TRAINERS])).toBe(false)
  expect(isDone([...VILLAGES, ...CAVES])).toBe(true)
})

test('nothing outdoors stands inside something else, and each thing can be used from somewhere', () => {
  const colliders = collidersOf([])
  const isFree = ({ x, z }: { x: number; z: number }) =>
    colliders.every(collider => Math.hypot(collider.x - x, collider.z - z) >= collider.r + 0.45)
  const isInside = ({ x, z }: { x: number; z: number }) => Math.max(Math.abs(x), Math.abs(z)) <= 60
  for (const thing of OUTSIDE) {
    const isSolid = colliders.some(({ x, z }) => x === thing.x && z === thing.z)
    expect([thing, isSolid || isFree(thing)]).toEqual([thing, true])
    const spots = Array.from({ length: 400 }, (_, i) => ({
      x: thing.x + (i / 50) * Math.cos(i),
      z: thing.z + (i / 50) * Math.sin(i),
    }))
    expect([
      thing,
      spots.some(spot => isInside(spot) && isFree(spot) && nearest(spot, false) === thing),
    ]).toEqual([thing, true])
  }
})
