/** Refusals of malformed requests, worded for whoever wrote the client. */
import { HttpError } from '../http.ts'

export const invalid = (message: string): HttpError => new HttpError(400, message, 'INVALID_ARGUMENT')

export function recordOf(input: unknown, what: string): Record<string, unknown> {
  if (typeof input !== 'object' || input === null || Array.isArray(input)) {
    throw invalid(`Invalid ${what}: an object is expected.`)
  }
  return input as Record<string, unknown>
}

export function listOf(input: unknown, what: string): unknown[] {
  if (input === undefined) return []
  if (!Array.isArray(input)) throw invalid(`Invalid ${what}: a list is expected.`)
  return input
}

/** Refuses what this database doesn't do, rather than answering as if it had been done. */
export function onlyMembers(input: Record<string, unknown>, known: readonly string[], what: string): void {
  const other = Object.keys(input).find(name => !known.includes(name))
  if (other !== undefined) throw invalid(`Unknown or unsupported member "${other}" of ${what}.`)
}
