/** The light seal of a region's arena, as it lies in the trainer card's case. */
import { REGIONS } from '../data/regions.ts'
import { TYPES } from '../data/types.ts'
import { h } from './element.ts'

export function seal(region: number, won: boolean): HTMLElement {
  const { name, types } = REGIONS[region]!
  const { color, icon } = TYPES[types[0]]
  return h(
    'span.badge',
    { class: won && 'won', title: name, style: { '--badge': color } },
    h('span', null, icon),
  )
}
