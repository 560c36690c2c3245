/** What a move is and does. */
import { MOVES, type MoveId } from '../../data/moves.ts'
import { h, typeBadge } from '../ui.ts'

export function moveLine(id: MoveId): HTMLElement {
  const { name, type, power, acc, desc } = MOVES[id]
  const strength = power > 0 ? `Stärke ${power}` : 'Status'
  return h('div.about', null, [
    h('div.move', null, [typeBadge(type), h('b', null, name)]),
    h('div.muted', null, `${strength} · Genauigkeit ${Math.round(acc * 100)}%${desc ? ` · ${desc}` : ''}`),
  ])
}
