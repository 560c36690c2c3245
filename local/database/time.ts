/**
 * Server times. Each is a text of the same length with microseconds, in UTC, so that the order of the
 * texts is the order of the times.
 */
const form = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(?:\.(\d{1,9}))?(?:Z|[+-]\d\d:\d\d)$/

/** A client's timestamp in the form above; undefined for anything else. */
export function readTime(input: unknown): string | undefined {
  const match = typeof input === 'string' ? form.exec(input) : null
  if (!match) return undefined
  const date = new Date(match.input)
  if (Number.isNaN(date.getTime()) || date.getUTCFullYear() > 9999 || date.getUTCFullYear() < 0)
    return undefined
  const fraction = (match[1] ?? '').padEnd(6, '0').slice(0, 6)
  return `${date.toISOString().slice(0, 19)}.${fraction}Z`
}

export const microsecondsOf = (time: string): bigint =>
  BigInt(Date.parse(`${time.slice(0, 23)}Z`)) * 1000n + BigInt(time.slice(23, 26))

/** Gives a later time at every call, even when the clock (in milliseconds) stands still or is set back. */
export function risingTimes(clock: () => number, last: string | undefined): () => string {
  let microseconds = last === undefined ? 0 : Number(microsecondsOf(last))
  return () => {
    microseconds = Math.max(Math.floor(clock() * 1000), microseconds + 1)
    const milliseconds = new Date(Math.floor(microseconds / 1000)).toISOString().slice(0, 23)
    return `${milliseconds}${String(microseconds % 1000).padStart(3, '0')}Z`
  }
}
