/** Sounds and says how a rule has decided. */
import type { RuleResult } from '../logic/rule.ts'
import type { Game } from './game.ts'

export function tellOutcome(
  { ui }: Pick<Game, 'ui'>,
  { ok, text }: RuleResult,
  success: 'item' | 'heal' | 'confirm' = 'item',
  icon = '',
): void {
  ui.audio.sfx(ok ? success : 'error')
  if (text) ui.toast(text, icon)
}
