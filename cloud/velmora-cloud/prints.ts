/** Short stand-ins for saves: enough to know one again, and to tell how long it was. */

/** Its length and 32 bits of FNV-1a. A removed save is as long as an empty one. */
export function printOf(text: string | null): string {
  let hash = 0x811c9dc5
  const length = text?.length ?? 0
  for (let at = 0; at < length; at++) hash = Math.imul(hash ^ text!.charCodeAt(at), 0x01000193)
  return `${length} ${text === null ? '' : hash >>> 0}`
}

export const lengthIn = (print: string): number => Number.parseInt(print, 10)
