/** The buttons of the battle's menus. */
import type { Monster } from '../../logic/monster.ts'
import type { Attributes } from '../../ui/ui.ts'
import { notBuilt } from './not-built.ts'

export function monCmd(_m: Monster, _extra: string, _attributes: Attributes): HTMLElement {
  return notBuilt('monCmd')
}
