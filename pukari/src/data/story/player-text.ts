/**
 * The story is written in the generic masculine; these turn the player's titles into feminine ones, in this
 * order. Only whole words count, so that "Sternenmeisterin Lyra" keeps her title.
 */
const FEMININE: readonly (readonly [RegExp, string])[] = [
  [/\bder neue Sternenmeister(?!\p{L})/gu, 'die neue Sternenmeisterin'],
  [/\bDer Sternenmeister(?!\p{L})/gu, 'Die Sternenmeisterin'],
  [/\b([Ee])in würdiger Sternenmeister(?!\p{L})/gu, '$1ine würdige Sternenmeisterin'],
  [/\b([Ee])in Sternenmeister(?!\p{L})/gu, '$1ine Sternenmeisterin'],
  [/\bSternenmeister(?!\p{L})/gu, 'Sternenmeisterin'],
  [/\bfür den Sieger(?!\p{L})/gu, 'für die Siegerin'],
  [/\bPartner(?=[.!,])/gu, 'Partnerin'],
]

/** A text of the story as it reads for a player of this gender: "w", "m" or "d". */
export function playerText(text: string, gender: unknown): string
export function playerText<T>(text: T, gender: unknown): T
export function playerText(text: unknown, gender: unknown): unknown {
  if (gender !== 'w' || typeof text !== 'string') return text
  return FEMININE.reduce((rewritten, [title, feminine]) => rewritten.replace(title, feminine), text)
}
