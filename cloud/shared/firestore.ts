/** The cloud database's REST forms: typed values, documents, commits and queries. */

export type TypedValue = Record<string, unknown>
export type TypedFields = Record<string, TypedValue>

export const text = (value: unknown): TypedValue => ({ stringValue: String(value ?? '') })
export const whole = (value: number): TypedValue => ({ integerValue: String(Math.round(value)) })
export const decimal = (value: number): TypedValue => ({ doubleValue: value })
export const flag = (value: boolean): TypedValue => ({ booleanValue: value })

export interface Write {
  update: { name: string; fields: TypedFields }
  updateTransforms?: { fieldPath: string; setToServerValue: 'REQUEST_TIME' }[]
  currentDocument?: { exists: boolean }
}

export interface Commit {
  writes: Write[]
}

/** The documents' base address without the slash at its end. */
export const baseOf = (fs: string): string => fs.replace(/\/$/, '')
export const projectOf = (fs: string): string => /\/projects\/([^/]+)/.exec(fs)?.[1] ?? ''
export const docName = (fs: string, path: string): string =>
  `projects/${projectOf(fs)}/databases/(default)/documents/${path}`
export const commitUrl = (fs: string): string => `${baseOf(fs)}:commit`
export const rootQueryUrl = (fs: string): string => `${baseOf(fs)}:runQuery`

/** Replaces the document; `stamp` names the field that gets the server's time. */
export function write(
  fs: string,
  path: string,
  fields: TypedFields,
  { stamp, exists }: { stamp?: string; exists?: boolean } = {},
): Write {
  return {
    update: { name: docName(fs, path), fields },
    ...(stamp && { updateTransforms: [{ fieldPath: stamp, setToServerValue: 'REQUEST_TIME' as const }] }),
    ...(exists !== undefined && { currentDocument: { exists } }),
  }
}

/**
 * A new document, together with its author's guard for that kind. The guard names the document, so that each commit
 * brings one, and keeps the next one waiting.
 */
export const guarded = (fs: string, path: string, fields: TypedFields, guard: string): Commit => ({
  writes: [
    write(fs, path, fields, { stamp: 't', exists: false }),
    write(fs, guard, { d: text(path) }, { stamp: 't' }),
  ],
})

/** Texts, numbers and truth values; whatever else there is becomes an empty text. */
export function simple(fields: TypedFields | null | undefined): Record<string, string | number | boolean> {
  return Object.fromEntries(Object.entries(fields ?? {}).map(([name, value]) => [name, plain(value)]))
}

function plain(value: TypedValue): string | number | boolean {
  const { stringValue, integerValue, doubleValue, timestampValue, booleanValue } = value ?? {}
  if (typeof stringValue === 'string') return stringValue
  if (integerValue !== undefined) return Number(integerValue)
  if (doubleValue !== undefined) return Number(doubleValue)
  if (typeof timestampValue === 'string') return timestampValue
  return typeof booleanValue === 'boolean' ? booleanValue : ''
}

export interface Found {
  id: string
  f: Record<string, string | number | boolean>
}

/** The documents that a query has found. */
export function parseDocs(rows: unknown): Found[] {
  if (!Array.isArray(rows)) return []
  return rows.flatMap(row => {
    const { document } = (row ?? {}) as { document?: { name?: string; fields?: TypedFields } }
    if (!document?.fields || typeof document.name !== 'string') return []
    return [{ id: document.name.slice(document.name.lastIndexOf('/') + 1), f: simple(document.fields) }]
  })
}

const LETTERS = 'abcdefghijklmnopqrstuvwxyz0123456789'

/** A new document's id. */
export function rid(): string {
  const bytes = new Uint8Array(20)
  try {
    crypto.getRandomValues(bytes)
  } catch {
    bytes.forEach((_, i) => {
      bytes[i] = Math.floor(256 * Math.random())
    })
  }
  return Array.from(bytes, byte => LETTERS[byte % LETTERS.length]).join('')
}
