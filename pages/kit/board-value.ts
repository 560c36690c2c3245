/** A leaderboard's values and entries as players read them. */
import type { BoardDef } from '../../cloud/shared/board.ts'
import { element } from '../../cloud/shared/elements.ts'

export function boardValue({ fmt, unit }: BoardDef, value: number): string {
  const text = globalThis.VelmoraBoard!.fmt(fmt ?? 'int', value)
  return !fmt && unit ? `${text} ${unit}` : text
}

/** Where both don't fit beside each other, the value stands below the name. Names may have passed by our pages. */
export function boardRow(board: BoardDef, name: string, value: number, own: boolean): HTMLElement {
  const entry = element(
    'div',
    { className: 'entry' },
    element('span', { className: 'name' }, globalThis.VelmoraChatFilter!.mask(name)),
    element('span', { className: 'end' }, boardValue(board, value)),
  )
  return element('li', { className: own ? 'own' : '' }, entry)
}
