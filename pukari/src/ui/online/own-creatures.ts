/** The player's creatures as cards, from which one is chosen for a trade. */
import type { Monster } from '../../logic/monster.ts'
import type { Save } from '../../logic/save.ts'
import { type Children, h } from '../ui.ts'

/** Creatures of the box that are shown. */
const BOX_SHOWN = 60

/** `card` also gets the place in the team, 1 for all in the box. */
export const ownCreatures = (
  { team, box }: Pick<Save, 'team' | 'box'>,
  card: (m: Monster, index: number) => HTMLElement,
): Children => [
  h('h3', null, 'Team'),
  h('div.grid', null, team.map(card)),
  box.length > 0 && [
    h('h3', null, 'Lager'),
    h(
      'div.grid.box',
      null,
      box.slice(0, BOX_SHOWN).map(m => card(m, 1)),
    ),
  ],
]
