/** Two creatures of the team can stay here, learn while their trainer walks, and now and then lay an egg. */
import type { Rng } from '../core/rng.ts'
import { calledName } from './called.ts'
import { layEgg } from './daycare/egg.ts'
import {
  evolutionChain,
  gainXp,
  isFainted,
  knows,
  MAX_MOVES,
  type Monster,
  makeMonster,
  maxHp,
  species,
  TEAM_SIZE,
  teachMove,
} from './monster.ts'
import { type Refusal, type RuleResult, refuse } from './rule.ts'
import { DAYCARE_SLOTS, type DaycareEntry, type DaycareState, type Egg, MAX_EGGS, type Save } from './save.ts'

export { hatchSteps } from './daycare/egg.ts'
export { DAYCARE_SLOTS, MAX_EGGS } from './save.ts'

/** Steps from one chance of an egg to the next. */
export const EGG_CHECK_STEPS = 128
/** Coins for every stay, and for each level gained. */
export const FEE_BASE = 100
export const FEE_PER_LEVEL = 25

export function ensureDaycare(save: Save): DaycareState {
  save.daycare ??= { mons: [], steps: 0, egg: false }
  save.eggs ??= []
  return save.daycare
}

/** The chance of an egg each time the two are asked. */
export function compatibility(a: Monster | undefined, b: Monster | undefined): 0 | 0.4 | 0.7 {
  if (!a || !b) return 0
  const kindA = species(a)
  const kindB = species(b)
  if (kindA.ancient || kindB.ancient) return 0
  if (evolutionChain(a.id)[0] === evolutionChain(b.id)[0]) return 0.7
  const types = [kindB.type, kindB.type2]
  return types.includes(kindA.type) || (kindA.type2 && types.includes(kindA.type2)) ? 0.4 : 0
}

export function compatText(chance: number): string {
  if (chance >= 0.7) return 'Die beiden verstehen sich prächtig!'
  if (chance > 0) return 'Die beiden kommen gut miteinander aus.'
  return 'Die beiden spielen lieber jeder für sich.'
}

export function deposit(save: Save, team: Monster[], index: number): RuleResult {
  const { mons } = ensureDaycare(save)
  const m = team[index]
  if (mons.length >= DAYCARE_SLOTS) return refuse('Die Pension ist voll.')
  if (!m) return refuse('Da ist niemand.')
  if (!isFainted(m) && team.filter(other => !isFainted(other)).length <= 1) {
    return refuse('Dein letztes kampffähiges Pukari bleibt besser bei dir.')
  }
  if (team.length <= 1) return refuse('Dein letztes Pukari bleibt bei dir.')
  team.splice(index, 1)
  mons.push({ m, steps: 0, startLv: m.lv })
  return { ok: true, text: `${calledName(m)} zieht in die Pension.` }
}

export function fee({ m, startLv }: DaycareEntry): number {
  return FEE_BASE + FEE_PER_LEVEL * Math.max(0, m.lv - startLv)
}

export function withdraw(save: Save, index: number): Refusal | (RuleResult & { ok: true; cost: number }) {
  const daycare = ensureDaycare(save)
  const entry = daycare.mons[index]
  if (!entry) return refuse('Da ist niemand.')
  if (save.team.length >= TEAM_SIZE) return refuse('Dein Team ist voll.')
  const cost = fee(entry)
  if (save.coins < cost) return refuse(`Das kostet ★${cost}. Dafür reichen deine Sternmünzen nicht.`)

  const { m, startLv } = entry
  save.coins -= cost
  daycare.mons.splice(index, 1)
  if (daycare.mons.length < 2) daycare.steps = 0
  m.hp = maxHp(m)
  save.team.push(m)
  const text = `${calledName(m)} ist wieder bei dir (Lv ${startLv} → ${m.lv}, ★${cost}).`
  return { ok: true, text, cost }
}

/** `hatched` names an egg with every walk until the caller hatches it. */
export function walk(save: Save, steps: number, rng: Rng): { egg: boolean; hatched: Egg[] } {
  const daycare = ensureDaycare(save)
  const walked = Math.floor(Math.max(0, steps))
  if (!walked) return { egg: false, hatched: [] }
  for (const entry of daycare.mons) {
    entry.steps += walked
    learn(entry.m, walked)
  }
  for (const egg of save.eggs) egg.left = Math.max(0, egg.left - walked)
  return { egg: tryForEgg(daycare, walked, rng), hatched: save.eggs.filter(egg => egg.left === 0) }
}

/** Nobody is asked here: a new move takes the oldest one's place, and evolving has to wait. */
function learn(m: Monster, xp: number): void {
  for (const event of gainXp(m, xp)) {
    if (event.type === 'learnFull') learnForOldest(m, event.move)
  }
}

function learnForOldest(m: Monster, move: string): void {
  if (knows(m, move)) return
  if (m.moves.length >= MAX_MOVES) m.moves.shift()
  teachMove(m, move)
}

function tryForEgg(daycare: DaycareState, walked: number, rng: Rng): boolean {
  const [a, b] = daycare.mons
  if (!a || !b || daycare.egg) return false
  const chance = compatibility(a.m, b.m)
  daycare.steps += walked
  while (daycare.steps >= EGG_CHECK_STEPS && !daycare.egg) {
    daycare.steps -= EGG_CHECK_STEPS
    daycare.egg = chance > 0 && rng.next() < chance
  }
  return daycare.egg
}

/** The egg comes from the two that are there now. */
export function collectEgg(save: Save, rng: Rng): Refusal | (RuleResult & { ok: true; egg: Egg }) {
  const daycare = ensureDaycare(save)
  const [a, b] = daycare.mons
  if (!daycare.egg || !a || !b) return refuse('Noch kein Ei da.')
  if (save.eggs.length >= MAX_EGGS) return refuse(`Du kannst nur ${MAX_EGGS} Eier gleichzeitig tragen.`)
  const egg = layEgg(a.m, b.m, rng)
  daycare.egg = false
  save.eggs.push(egg)
  return { ok: true, egg, text: 'Du bekommst ein Ei! Trag es mit dir herum, bis es schlüpft.' }
}

/** Null when the egg is not carried. */
export function hatch(save: Save, egg: Egg, rng: Rng): Monster | null {
  const place = save.eggs.indexOf(egg)
  if (place < 0) return null
  save.eggs.splice(place, 1)
  const { id, iv, nature, shiny, eggMoves } = egg
  const m = makeMonster(id, 1, rng, { iv, nature, friendship: 120, ...(shiny && { shiny }) })
  for (const move of eggMoves) learnForOldest(m, move)
  const home = save.team.length < TEAM_SIZE ? save.team : save.box
  home.push(m)
  save.dex[id] = 2
  save.stats.hatched = (save.stats.hatched ?? 0) + 1
  return m
}

export function eggHint({ left, total }: Egg): string {
  const share = left / total
  if (share > 0.66) return 'Es scheint noch eine ganze Weile zu dauern.'
  if (share > 0.33) return 'Ab und zu wackelt es ein bisschen.'
  if (share > 0.1) return 'Man hört Geräusche von innen!'
  return 'Es schlüpft bald!'
}
