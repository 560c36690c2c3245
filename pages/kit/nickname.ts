/** A name that a player wants to be known by. */
import { cleanName } from '../../cloud/velmora-board/format.ts'

/** The name as the filter leaves it; fails with what the player should know. */
export function checkedName(typed: string): string {
  const name = cleanName(typed)
  if (!name) throw new Error('Bitte 2 bis 20 Zeichen.')
  const { ok, reason, text } = globalThis.VelmoraChatFilter!.check(name, 20)
  if (!ok) throw new Error(refusal(reason))
  return text
}

/** Others would read stars in place of such a name. How long it may be is for its user to say. */
export function checkFriendly(name: string): void {
  const { ok, reason } = globalThis.VelmoraChatFilter!.check(cleanName(name))
  if (!ok && reason !== 'empty') throw new Error(refusal(reason))
}

export function refusal(reason: string): string {
  const { REASON } = globalThis.VelmoraChatFilter!
  return Object.hasOwn(REASON, reason) ? REASON[reason as keyof typeof REASON] : REASON.bad
}
