/** How creatures are written and drawn in dialogs. */
import { TYPES } from '../data/moves.ts'
import { speciesOf } from '../data/species.ts'
import { type LegacyMonster, maxHp } from '../rules/creature.ts'
import { bold, element } from '../shell.ts'

export const nameOf = (m: { id: string }): string => speciesOf(m).name

/** The species' name behind the sign of its type. */
export const titleOf = (m: { id: string }): string => `${TYPES[speciesOf(m).type]} ${nameOf(m)}`

export const healthOf = (m: LegacyMonster): string => `${m.hp}/${maxHp(m)} KP`

export function summary(m: LegacyMonster, prefix = ''): HTMLElement {
  return element('div', '', prefix, bold(titleOf(m)), ` · Lv ${m.lv} · ${healthOf(m)}`, hpBar(m))
}

function hpBar(m: LegacyMonster): HTMLElement {
  const percent = Math.min(100, Math.max(0, (100 * m.hp) / maxHp(m)))
  const fill = element('span', percent > 50 ? 'fill' : percent > 20 ? 'fill half' : 'fill low')
  fill.style.width = `${percent}%`
  return element('div', 'hp', fill)
}
