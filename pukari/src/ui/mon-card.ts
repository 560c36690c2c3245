/** How creatures are shown in lists. */
import { own } from '../core/lookup.ts'
import { STATUS } from '../data/moves.ts'
import { calledName } from '../logic/called.ts'
import { isFainted, type Monster, maxHp, species } from '../logic/monster.ts'
import type { Game } from './game.ts'
import { portrait } from './portrait.ts'
import { type Attributes, type Children, h, hpBar, typeBadge } from './ui.ts'

/** `index` 0 marks the leader; `attributes` go to the card, `data-learn` also shows in its corner. */
export function monCard(
  game: Pick<Game, 'preview' | 'save'>,
  m: Monster,
  index: number,
  onclick: () => unknown,
  attributes: Attributes = {},
): HTMLElement {
  const { type, type2 } = species(m)
  const max = maxHp(m)
  const marks = [m.shiny && ' ✨', game.save.companion === m.uid && ' 🐾', m.held && ' 🎒']
  return h(
    'button.card.mon.focusable',
    {
      type: 'button',
      class: [index === 0 && 'lead', isFainted(m) && 'fainted'].filter(Boolean).join(' '),
      onclick,
      ...attributes,
    },
    [
      portrait(game, m.id),
      h('div.about', null, [
        h('div.name', null, [calledName(m), marks, h('span.muted', null, `  Lv ${m.lv}`)]),
        h('div.badges', null, [typeBadge(type), typeBadge(type2), statusBadge(m)]),
        hpBar(m.hp, max),
        h('div.hp', null, `${m.hp} / ${max} KP`),
      ]),
    ],
  )
}

export function statusBadge({ status }: Pick<Monster, 'status'>): Children {
  const condition = own(STATUS, status)
  return condition && h('span.status', { style: { '--status': condition.color } }, condition.short)
}
