/** What the player hears after a lost fight. */
import { listed } from '../core/german.ts'
import { ITEMS } from '../data/items.ts'
import { SPECIES } from '../data/species.ts'
import type { Trainer } from '../data/trainers.ts'
import { effectiveness, TYPE_IDS, TYPES } from '../data/types.ts'
import { count } from '../logic/items.ts'
import { TEAM_SIZE } from '../logic/monster.ts'
import type { Save } from '../logic/save.ts'

/** For one hard fight. */
const ENOUGH_MEDICINE = 5

/** What helps against a team that has just won. */
export function tipsAgainst({ kind, team }: Trainer, save: Save): string[] {
  const { id, lv } = team.at(-1)!
  const ace = SPECIES[id]
  const strong = TYPE_IDS.filter(type => effectiveness(type, ace) > 1).map(type => TYPES[type].name)
  // there is none at the summit
  const shop = kind === 'league' ? 'Im Laden von Himmelskrone' : 'Im Laden'
  const supplied = medicineIn(save) >= ENOUGH_MEDICINE
  return [
    `Tipp: ${ace.name} ist auf Level ${lv} und verträgt ${listed(strong)} schlecht. ${missing(team, save)}`,
    `${supplied ? 'In deiner Tasche ist' : `${shop} gibt es`} etwas zum Heilen. Das hilft auch mitten im Kampf!`,
  ]
}

function missing(team: Trainer['team'], save: Save): string {
  if (save.team.length < TEAM_SIZE) return 'Sechs Pukaris dürfen mit. Im hohen Gras findest du Freunde!'
  return meanLevel(save.team) < meanLevel(team)
    ? 'Noch ein paar Level, dann schaffst du das!'
    : 'Stark genug seid ihr, jetzt kommt es auf die Typen an!'
}

const meanLevel = (team: readonly { lv: number }[]): number =>
  team.reduce((sum, { lv }) => sum + lv, 0) / team.length

function medicineIn({ bag }: Save): number {
  const medicine = Object.keys(bag).filter(id => ITEMS[id]?.category === 'heal')
  return medicine.reduce((sum, id) => sum + count(bag, id), 0)
}
