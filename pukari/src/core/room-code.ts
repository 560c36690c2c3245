/** Codes by which two players find each other. */

export const LINK_VERSION = 1
/** Start of every peer id of the game. */
export const LINK_PREFIX = 'pukari-'
/** Without I, O, 0 and 1, which look alike. */
export const CODE_CHARS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789'
const CODE_LENGTH = 5

/** What the player meant to type. */
export function normCode(text: unknown): string {
  return String(text ?? '')
    .toUpperCase()
    .replace(/[^A-Z0-9]/g, '')
    .slice(0, CODE_LENGTH)
}

export function isCode(text: string): boolean {
  return text.length === CODE_LENGTH && [...text].every(char => CODE_CHARS.includes(char))
}

export function newCode(random = Math.random): string {
  const char = () => CODE_CHARS[Math.floor(random() * CODE_CHARS.length)]
  return Array.from({ length: CODE_LENGTH }, char).join('')
}
