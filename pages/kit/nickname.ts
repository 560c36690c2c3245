/** A name that a player wants to be known by. */

/** The name as the filter leaves it; fails with what the player should know. */
export function checkedName(typed: string): string {
  const name = typed
    // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is taken out
    .replace(/[\u0000-\u001f<>&"']/g, '')
    .replace(/\s+/g, ' ')
    .trim()
  if (name.length < 2 || name.length > 20) throw new Error('Bitte 2 bis 20 Zeichen.')
  const { ok, reason, text } = globalThis.VelmoraChatFilter!.check(name, 20)
  if (!ok) throw new Error(refusal(reason))
  return text
}

/** Others would read stars in place of such a name. How long it may be is for its user to say. */
export function checkFriendly(name: string): void {
  const { ok, reason } = globalThis.VelmoraChatFilter!.check(name)
  if (!ok && reason !== 'empty') throw new Error(refusal(reason))
}

export function refusal(reason: string): string {
  const { REASON } = globalThis.VelmoraChatFilter!
  return Object.hasOwn(REASON, reason) ? REASON[reason as keyof typeof REASON] : REASON.bad
}
