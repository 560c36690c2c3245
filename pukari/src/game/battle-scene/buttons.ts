/** The buttons of the battle's menus. */
import { SPECIES } from '../../data/species.ts'
import { TYPES } from '../../data/types.ts'
import { activeList, type BattleState, catchChance } from '../../logic/battle.ts'
import { type Monster, maxHp } from '../../logic/monster.ts'
import { type Attributes, type Children, h, hpBar } from '../../ui/ui.ts'
import { nameOf } from '../common.ts'

/** `kind` may be several class words; the tint colours the icon's field and the edge. */
export function cmd(
  kind: string,
  icon: string,
  label: Children,
  subline: string,
  attributes: Attributes,
  tint?: string,
): HTMLElement {
  return h(
    'button.bact.focusable',
    { type: 'button', class: kind, style: tint ? { '--tint': tint } : null, ...attributes },
    [
      h('span.icon', { 'aria-hidden': 'true' }, icon),
      h('span.label', null, [label, subline && h('small', null, subline)]),
    ],
  )
}

export function back(action: () => void): HTMLElement {
  return cmd('backbtn', '↩', 'Zurück', '', { onclick: action })
}

/** As many as there are, of which a small screen shows a part. What comes after them stays in view. */
export function list(buttons: readonly HTMLElement[]): HTMLElement {
  return h('div.blist.scroll', null, buttons)
}

export function monCmd(m: Monster, extra: string, attributes: Attributes): HTMLElement {
  const { icon } = TYPES[SPECIES[m.id].type]
  const max = maxHp(m)
  const health = `${m.hp}/${max} KP`
  return cmd(
    m.hp > 0 ? 'team' : 'team out',
    icon,
    [h('b', null, `${nameOf(m)}\u00a0 Lv.\u00a0${m.lv}`), hpBar(m.hp, max)],
    extra ? `${health} · ${extra}` : health,
    attributes,
  )
}

/** How likely the capsule holds, in a word; empty when there is nobody to catch. */
export function catchHint(b: BattleState, capsule: string): string {
  const foe = activeList(b, 1)[0]?.m
  if (!foe) return ''
  // it is thrown in the turn that begins now
  const chance = catchChance({ ...b, turnNo: b.turnNo + 1 }, foe, capsule)
  if (chance >= 1) return 'sicher'
  if (chance > 0.55) return 'sehr hoch'
  if (chance > 0.3) return 'hoch'
  return chance > 0.15 ? 'mittel' : 'gering'
}
