/** The battle tower: three level-50 copies against ever stronger strangers, and what the points buy. */
import { createRng, type Rng } from '../core/rng.ts'
import type { ItemId } from '../data/items.ts'
import { SPECIES, SPECIES_IDS, type SpeciesId } from '../data/species.ts'
import { baseForm, fitSpecies, type TeamEntry, type Title, titleOf } from '../data/trainers.ts'
import { add } from './items.ts'
import { healMonster, type Monster, makeMonster, NEW_FRIENDSHIP } from './monster.ts'
import { type Refusal, refuse } from './rule.ts'
import type { Bag, Save, TowerRun, TowerState } from './save.ts'

export const TOWER_LEVEL = 50
export const TOWER_TEAM = 3
export const FLOOR_SIZE = 7
export const TOWER_BADGES = 8

/** Titles of the opponents, three battles each; the last one stays. */
const CLASSES: readonly Title[] = [
  ['Turmläufer', 'Turmläuferin'],
  ['Turmläufer', 'Turmläuferin'],
  ['Stratege', 'Strategin'],
  ['Taktiker', 'Taktikerin'],
  ['Ass-Trainer', 'Ass-Trainerin'],
  ['Ass-Trainer', 'Ass-Trainerin'],
  ['Turmwächter', 'Turmwächterin'],
  ['Turmmeister', 'Turmmeisterin'],
]

// biome-ignore format: a list of names
const NAMES = ['Mira', 'Jonas', 'Ella', 'Finn', 'Lea', 'Noah', 'Ida', 'Ben', 'Mila', 'Paul', 'Zoe', 'Theo', 'Nele', 'Emil', 'Romy', 'Kai']

const HELD = ['heilbeere', 'klarbeere', 'kraftband', 'fokusband', 'lernband'] as const satisfies ItemId[]

export interface TowerWare {
  item: ItemId
  /** Price in tower points. */
  tp: number
}

export const TOWER_SHOP: readonly TowerWare[] = [
  { item: 'levelbonbon', tp: 3 },
  { item: 'vitaltrank', tp: 2 },
  { item: 'fokusband', tp: 6 },
  { item: 'kraftband', tp: 5 },
  { item: 'heilbeere', tp: 1 },
  { item: 'klarbeere', tp: 1 },
  { item: 'sternsplitter', tp: 4 },
  { item: 'sternball', tp: 2 },
  { item: 'disk_gigastoss', tp: 12 },
]

export function towerOpen(save: Save): boolean {
  return save.badges >= TOWER_BADGES
}

export function ensureTower(save: Save): TowerState {
  const { best = 0, tp = 0, run = null } = save.tower
  return Object.assign(save.tower, { best, tp, run })
}

/** Level 50 for everyone, healthy, and whatever happens to it leaves the creature itself alone. */
export function towerCopy(m: Monster): Monster {
  const { uid, id, iv, moves, friendship = NEW_FRIENDSHIP, nature, nick, shiny, held } = m
  return healMonster({
    uid: `tw_${uid}`,
    id,
    lv: TOWER_LEVEL,
    xp: 0,
    hp: 0,
    iv: { ...iv },
    moves: moves.map(move => ({ ...move })),
    status: null,
    friendship,
    ...(nature !== undefined && { nature }),
    ...(nick && { nick }),
    ...(shiny && { shiny }),
    ...(held && { held }),
  })
}

/** A run that was left behind ends. The time decides which opponents come. */
export function startRun(save: Save, picked: readonly Monster[], now = Date.now()): { ok: true } | Refusal {
  if (picked.length !== TOWER_TEAM) return refuse('Wähle genau drei Pukaris.')
  ensureTower(save).run = { uids: picked.map(({ uid }) => uid), streak: 0, seed: now % 1_000_000_000 }
  return { ok: true }
}

export interface TowerOpponent {
  id: string
  kind: 'tower'
  /** Title before the name. */
  cls: string
  name: string
  team: TeamEntry[]
  /** What each of the team holds. */
  held: (ItemId | null)[]
  ai: number
  /** Guards the way to the next floor. */
  boss: boolean
  items: Bag
  intro: string
  defeat: string
}

const CANDIDATES = SPECIES_IDS.filter(id => !SPECIES[id].ancient && !SPECIES[id].story && baseForm(id) === id)

const guardsFloor = (battle: number) => (battle + 1) % FLOOR_SIZE === 0

export function floorOf(battle: number): number {
  return Math.floor(battle / FLOOR_SIZE) + 1
}

/** Always the same one for a run and its streak. */
export function opponent({ seed, streak }: TowerRun): TowerOpponent {
  const rng = createRng(`tower:${seed}:${streak}`)
  const chosen = new Set<SpeciesId>()
  while (chosen.size < TOWER_TEAM) chosen.add(rng.pick(CANDIDATES))
  const lv = streak < FLOOR_SIZE ? 47 : streak < 2 * FLOOR_SIZE ? 49 : TOWER_LEVEL
  const boss = guardsFloor(streak)
  const name = rng.pick(NAMES)
  return {
    id: `tower_${streak}`,
    kind: 'tower',
    cls: boss ? 'Etagenboss' : titleOf(CLASSES[Math.min(CLASSES.length - 1, Math.floor(streak / 3))]!, name),
    name,
    team: [...chosen].map(id => ({ id: fitSpecies(id, TOWER_LEVEL), lv })),
    held: drawHeld(rng, streak, boss),
    ai: streak < 3 ? 2 : 3,
    boss,
    items: streak < 2 * FLOOR_SIZE ? {} : { supertrank: 1 },
    intro: boss
      ? 'Du hast es bis zu mir geschafft. Zeig mir, was dein Team kann!'
      : `Etage ${floorOf(streak)}, Kampf ${(streak % FLOOR_SIZE) + 1}. Los geht’s!`,
    defeat: boss ? 'Beeindruckend. Die nächste Etage wartet.' : 'Stark gekämpft!',
  }
}

/** The last creature of a well-prepared opponent always holds something. */
function drawHeld(rng: Rng, streak: number, boss: boolean): (ItemId | null)[] {
  const prepared = boss || streak >= FLOOR_SIZE
  const chance = Math.min(0.8, streak / 20)
  return Array.from({ length: TOWER_TEAM }, (_, place) => {
    const holds = prepared && (place === TOWER_TEAM - 1 || rng.next() < chance)
    return holds ? rng.pick(HELD) : null
  })
}

export function buildFoe({ team, held }: TowerOpponent, rng: Rng): Monster[] {
  return team.map(({ id, lv }, place) => {
    const item = held[place]
    return makeMonster(id, lv, rng, item ? { held: item } : {})
  })
}

/** Returns the points that the victory earns. */
export function recordWin(save: Save): number {
  const tower = ensureTower(save)
  const { run } = tower
  if (!run) return 0
  const boss = guardsFloor(run.streak)
  run.streak += 1
  const points = 1 + (boss ? 3 : 0) + (run.streak >= 3 * FLOOR_SIZE ? 1 : 0)
  tower.tp += points
  tower.best = Math.max(tower.best, run.streak)
  return points
}

/** Returns how many battles were won in a row. */
export function endRun(save: Save): number {
  const tower = ensureTower(save)
  const streak = tower.run?.streak ?? 0
  tower.run = null
  return streak
}

export function buy(save: Save, { item, tp }: TowerWare): { ok: true } | Refusal {
  const tower = ensureTower(save)
  if (tower.tp < tp) return refuse(`Dafür brauchst du ${tp} TP.`)
  tower.tp -= tp
  add(save.bag, item)
  return { ok: true }
}
