/** Days on the player's own calendar. */

/** 20270131 */
export function dayNum(date = new Date()): number {
  return date.getFullYear() * 10_000 + (date.getMonth() + 1) * 100 + date.getDate()
}

/** Days since 1970, for counting from one to the next. */
export function dayIndex(day: number): number {
  return Date.UTC(Math.floor(day / 10_000), (Math.floor(day / 100) % 100) - 1, day % 100) / 86_400_000
}
