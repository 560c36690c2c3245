/** Growth outside of battles: levels, moves, evolution, and what a growing collection earns. */
import { counted } from '../core/german.ts'
import { ITEMS } from '../data/items.ts'
import { MOVES, type MoveId } from '../data/moves.ts'
import { SPECIES, type SpeciesId } from '../data/species.ts'
import { TYPES } from '../data/types.ts'
import { gainsText } from '../logic/battle.ts'
import { evolve, type GrowthEvent, knows, type Monster, replaceMove, teachMove } from '../logic/monster.ts'
import { caughtCount, grantReward } from '../logic/progress.ts'
import type { Game } from './base.ts'
import { nameOf } from './common.ts'

/** By number of species caught. */
const DEX_REWARDS: readonly (readonly [species: number, items: Readonly<Record<string, number>>])[] = [
  [10, { superball: 5 }],
  [25, { supertrank: 5, sternball: 2 }],
  [50, { levelbonbon: 3, sternball: 3 }],
  [100, { levelbonbon: 5, vitaltrank: 5 }],
  [150, { sternball: 10 }],
  [200, { levelbonbon: 10 }],
  [260, { sternball: 20, levelbonbon: 20 }],
]

const strength = (move: MoveId): string => String(MOVES[move].power || 'Status')

export async function offerMove({ ui }: Game, m: Monster, move: MoveId): Promise<boolean> {
  if (knows(m, move)) return false
  const name = nameOf(m)
  const { name: title, type, power } = MOVES[move]
  if (teachMove(m, move)) {
    ui.toast(`${name} hat ${title} gelernt!`, '✦')
    return true
  }
  const kind = `${TYPES[type].name}, ${power ? `Stärke ${power}` : 'Status'}`
  const text = `${name} möchte ${title} (${kind}) lernen, kennt aber schon vier Attacken. Welche soll es vergessen?`
  const known = m.moves.map(({ id }) => id)
  const slot = await ui.ask(
    [{ who: SPECIES[m.id].name, text }],
    [...known.map(id => `Vergessen: ${MOVES[id].name} (${strength(id)})`), `${title} nicht lernen`],
    { cancelIndex: known.length, focus: known.length },
  )
  const forgotten = known[slot]
  if (!forgotten || !replaceMove(m, slot, move)) {
    ui.toast(`${name} hat ${title} nicht gelernt.`)
    return false
  }
  ui.toast(`1, 2 und … schwupp! ${MOVES[forgotten].name} vergessen – ${title} gelernt!`, '✦')
  return true
}

export async function processGrowth(game: Game, m: Monster, events: readonly GrowthEvent[]): Promise<void> {
  const { ui } = game
  for (const event of events) {
    if (event.type === 'levelup') {
      ui.toast(`${nameOf(m)} erreicht Level ${event.level}! ${gainsText(event.gains)}`, '▲')
    } else if (event.type === 'learn') {
      ui.toast(`${nameOf(m)} hat ${MOVES[event.move].name} gelernt!`, '✦')
    } else if (event.type === 'learnFull') {
      await offerMove(game, m, event.move)
    }
  }
  const change = events.find(event => event.type === 'evolve')
  if (!change) return
  const question = `Nanu? ${nameOf(m)} entwickelt sich!`
  const answers = ['Entwicklung zulassen', 'Abbrechen']
  if ((await ui.ask([question], answers, { cancelIndex: 1 })) !== 0) {
    await ui.say([`${nameOf(m)} hat sich nicht entwickelt.`])
    return
  }
  const from = m.id
  const { offers } = evolve(m, change.to)
  await evolveInWorld(game, m, { from, to: change.to })
  for (const move of offers) await offerMove(game, m, move)
}

export async function evolveInWorld(
  game: Game,
  _m: Monster,
  { from, to }: { from: SpeciesId; to: SpeciesId },
): Promise<void> {
  game.audio.sfx('evolve')
  game.save.dex[to] = 2
  game.dexRewards()
  game.world.refreshFollower()
  await game.ui.say([`Was? ${SPECIES[from].name} entwickelt sich … zu ${SPECIES[to].name}!`])
}

export function dexRewards({ save, ui }: Game): void {
  const caught = caughtCount(save)
  for (const [species, items] of DEX_REWARDS) {
    if (caught < species || Number(save.flags['dexReward'] ?? 0) >= species) continue
    save.flags['dexReward'] = species
    grantReward(save, { items })
    const gained = Object.entries(items).map(([id, n]) => `${n}× ${ITEMS[id]!.name}`)
    ui.toast(
      `Pukaribuch: ${counted(species, 'Art', 'Arten')} gefangen! Belohnung: ${gained.join(', ')}`,
      '📕',
    )
  }
}
