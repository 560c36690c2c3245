/** Short stand-ins for saves: enough to know one again, and to tell how long it was. */

/** 32 bits of FNV-1a. */
export function hashOf(text: string): string {
  let hash = 0x811c9dc5
  for (let at = 0; at < text.length; at++) hash = Math.imul(hash ^ text.charCodeAt(at), 0x01000193)
  return (hash >>> 0).toString(36)
}

/** A removed save is as long as an empty one. */
export const printOf = (text: string | null): string =>
  text === null ? '0' : `${text.length} ${hashOf(text)}`

export const lengthIn = (print: string): number => Number.parseInt(print, 10)
