/** What most rules answer. The German text is shown as it is; a refusal has changed nothing. */
export interface RuleResult {
  ok: boolean
  text: string
}

export interface Refusal extends RuleResult {
  ok: false
}

export function refuse(text: string): Refusal {
  return { ok: false, text }
}
