/** The text in which a cloud save travels: JSON, from a certain length on packed. */
import type { AccountDocument, SaveEntry } from '../shared/account.ts'
import { fromBase64, toBase64 } from './base64.ts'

/** In UTF-16 units, as are all lengths here. */
const packedFrom = 20_000
const longest = 900_000
const packedMark = 'z:'

export async function pack(document: AccountDocument): Promise<string> {
  const json = JSON.stringify(document)
  const text =
    json.length >= packedFrom && typeof CompressionStream === 'function'
      ? packedMark +
        toBase64(await throughStream(new TextEncoder().encode(json), new CompressionStream('gzip')))
      : json
  if (text.length > longest) throw new Error('Spielstand zu groß für die Cloud')
  return text
}

/** An unreadable text counts as an empty document. */
export const unpack = async (text: string): Promise<AccountDocument> => readDocument(await unpackText(text))

export async function unpackText(text: string): Promise<string> {
  if (!text.startsWith(packedMark)) return text
  const bytes = fromBase64(text.slice(packedMark.length))
  return new TextDecoder().decode(await throughStream(bytes, new DecompressionStream('gzip')))
}

function readDocument(json: string): AccountDocument {
  let value: unknown
  try {
    value = JSON.parse(json)
  } catch {
    return {}
  }
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return {}
  return Object.fromEntries(Object.entries(value).filter(([, entry]) => isEntry(entry)))
}

export function isEntry(value: unknown): value is SaveEntry {
  if (typeof value !== 'object' || value === null) return false
  const { v, t } = value as Partial<SaveEntry>
  return (typeof v === 'string' || v === null) && Number.isFinite(t)
}

/**
 * Written and read by hand, since every step of it is then a promise that settles without the page's event
 * loop: a page that is being left still gets its save packed.
 */
async function throughStream(
  bytes: Uint8Array<ArrayBuffer>,
  { writable, readable }: CompressionStream | DecompressionStream,
): Promise<Uint8Array> {
  const writer = writable.getWriter()
  // a failure shows at the reading end
  writer.write(bytes).catch(() => {})
  writer.close().catch(() => {})
  const chunks: Uint8Array[] = []
  const reader = readable.getReader()
  for (let part = await reader.read(); !part.done; part = await reader.read()) chunks.push(part.value)
  return joined(chunks)
}

function joined(chunks: Uint8Array[]): Uint8Array {
  const whole = new Uint8Array(chunks.reduce((length, chunk) => length + chunk.length, 0))
  let at = 0
  for (const chunk of chunks) {
    whole.set(chunk, at)
    at += chunk.length
  }
  return whole
}
