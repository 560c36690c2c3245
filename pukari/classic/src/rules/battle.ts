/** How a battle goes: who waits behind the opponent, what a hit does, and what a win brings. */
import { advantage, MOVES, type MoveId } from '../data/moves.ts'
import { REGIONS } from '../data/regions.ts'
import { speciesOf, WILD } from '../data/species.ts'
import { LEAGUE } from '../data/story.ts'
import { type LegacySave, MAX_SEALS, mark } from '../save/record.ts'
import { type LegacyMonster, MAX_LEVEL, make, maxHp } from './creature.ts'

export type Random = () => number

/** What is at stake. */
export type Challenge =
  | { kind: 'wild' }
  | { kind: 'arena'; region: number }
  | { kind: 'trainer'; id: number }
  | { kind: 'guild'; site: number }
  | { kind: 'league'; trial: number }
  | { kind: 'champion'; region: number }

export interface Combat {
  enemy: LegacyMonster
  /** Who still waits behind it. */
  queue: LegacyMonster[]
  challenge: Challenge
  /** Milliseconds of the page's clock at which the battle began, and the opponent was last hit. */
  began: number
  hit: number
}

export function startCombat(enemy: LegacyMonster, challenge: Challenge): Combat {
  const queue = reserves(enemy.lv, challenge)
  return { enemy, queue, challenge, began: performance.now(), hit: Number.NEGATIVE_INFINITY }
}

function reserves(level: number, challenge: Challenge): LegacyMonster[] {
  if (challenge.kind === 'league') return [make(LEAGUE[challenge.trial]!.second, level - 2)]
  if (challenge.kind !== 'arena') return []
  const arena = challenge.region + 1
  const count = arena < 5 ? 1 : arena <= 10 ? 2 : 3
  return Array.from({ length: count }, (_, k) =>
    make(WILD[(3 * arena + k) % WILD.length]!, Math.max(3, level - 2 + k)),
  )
}

export function damage(
  attacker: LegacyMonster,
  defender: LegacyMonster,
  move: MoveId,
  random: Random = Math.random,
): number {
  const { type, power } = MOVES[move]
  const effect = advantage(type, speciesOf(defender).type)
  if (effect === 0) return 0
  const strength = speciesOf(attacker).atk + attacker.lv / 2
  const resistance = speciesOf(defender).def + defender.lv / 2
  const base = ((((2 * attacker.lv) / 5 + 2) * power * strength) / resistance / 50 + 2) * effect
  const own = type === speciesOf(attacker).type ? 1.4 : 1
  return Math.max(1, Math.floor(base * own * (0.85 + 0.15 * random())))
}

/** The weaker, the easier. */
export function catchChance(m: LegacyMonster): number {
  return Math.min(0.94, speciesOf(m).catch * (0.65 + 1.5 * (1 - m.hp / maxHp(m))))
}

/** The experience for beating an opponent of a level, and what the creature makes of it. */
export function grow(save: LegacySave, m: LegacyMonster, level: number): { xp: number; note: string } {
  const xp = 35 + 24 * level
  let note = ` +${xp} EP.`
  m.xp += xp
  while (m.lv < MAX_LEVEL && m.xp >= 0.9 * m.lv ** 2 + 12) {
    const before = maxHp(m)
    m.xp -= Math.floor(0.9 * m.lv ** 2 + 12)
    m.lv++
    m.hp += maxHp(m) - before
    note += ` Level ${m.lv}!`
    const { evo } = speciesOf(m)
    if (!evo || m.lv < evo.level) continue
    m.id = evo.into
    // some grow into a frailer shape
    m.hp = Math.min(m.hp, maxHp(m))
    save.dex[m.id] = 2
    note += ` Entwicklung zu ${speciesOf(m).name}!`
  }
  return { xp, note }
}

/** Books what a battle was fought for, once its last opponent is beaten, and tells of it. */
export function reward(save: LegacySave, challenge: Challenge, level: number): string {
  save.wins++
  switch (challenge.kind) {
    case 'wild':
      return ''
    case 'champion':
      mark(save, 'champions', challenge.region)
      save.coins += 200
      return ` Champion der Region ${REGIONS[challenge.region]!.name} besiegt! ★200`
    case 'league': {
      save.league = Math.max(save.league ?? 0, challenge.trial + 1)
      save.coins += 250
      const master = save.league === LEAGUE.length ? ' Du bist Sternenmeister der Pukari-Region!' : ''
      return ` Sternenliga-Prüfung ${save.league}/5 gewonnen!${master}`
    }
    case 'trainer':
      save.trainers = { ...save.trainers, [challenge.id]: 1 }
      save.coins += 70
      return ' Trainerduell gewonnen! ★70'
    case 'guild':
      save.trainers = { ...save.trainers, [200 + challenge.site]: 1 }
      mark(save, 'guild', challenge.site)
      save.balls += 6
      save.coins += 150
      return ' Die gefangenen Pukaris sind befreit! Du erhältst 6 Bälle und ★150.'
    case 'arena':
      return winSeal(save, challenge.region + 1, level)
  }
}

function winSeal(save: LegacySave, seal: number, level: number): string {
  for (const m of save.team) m.hp = Math.max(m.hp, Math.round(0.7 * maxHp(m)))
  save.badges = Math.max(save.badges, seal)
  save.balls += 3
  save.potions++
  save.coins += 65 + 3 * level
  const all = ' Alle 16 Siegel errungen! Die Sternenliga ist nun im Menü verfügbar.'
  const chapter = ' Ein neues Storykapitel wurde freigeschaltet!'
  return ` Licht-Siegel ${save.badges}/16 verdient!${save.badges === MAX_SEALS ? all : ''}${save.badges % 4 === 0 ? chapter : ''}`
}
