/**
 * Where documents lie. A document's name is `projects/<id>/databases/(default)/documents/<path>`, its
 * path an even number of segments: collection, document, collection, document …
 */
import { invalid } from './input.ts'

const form = /^(projects\/[^/]+\/databases\/\(default\)\/documents)(?:\/(.+))?$/s

export interface Place {
  /** The name up to and including "documents". */
  root: string
  segments: readonly string[]
}

export function readPlace(name: unknown): Place {
  const [, root, path] = (typeof name === 'string' && form.exec(name)) || []
  if (root === undefined) throw invalid(`Invalid resource name: ${JSON.stringify(name)}`)
  const segments = path?.split('/') ?? []
  for (const segment of segments) checkId(segment)
  return { root, segments }
}

export const isDocument = ({ segments }: Place): boolean => segments.length > 0 && segments.length % 2 === 0

export function readDocumentPlace(name: unknown): Place {
  const place = readPlace(name)
  if (!isDocument(place)) throw invalid(`"${name}" names no document.`)
  return place
}

export const nameOf = ({ root, segments }: Place): string => [root, ...segments].join('/')

/** A collection below a document, or below the root. */
export function collectionIn({ root, segments }: Place, id: unknown): Place {
  if (segments.length % 2 === 1) throw invalid('A collection lies below a document or the root.')
  return { root, segments: [...segments, checkId(id)] }
}

function checkId(id: unknown): string {
  if (typeof id !== 'string' || /^(\.{0,2}|__.*__)$|\//s.test(id) || Buffer.byteLength(id) > 1500) {
    throw invalid(`Invalid or reserved id: ${JSON.stringify(id)}`)
  }
  return id
}
