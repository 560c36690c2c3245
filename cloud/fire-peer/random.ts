/** Without the letters that are easily taken for digits. */
const characters = 'abcdefghijkmnpqrstuvwxyz23456789'

export const randomText = (length: number): string =>
  Array.from({ length }, () => characters[Math.floor(Math.random() * characters.length)]).join('')
