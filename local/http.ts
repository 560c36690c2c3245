/** What every local service needs to read a request and to answer it. */
import type { IncomingMessage, ServerResponse } from 'node:http'

export interface Request {
  method: string
  /** Decoded, without the query. */
  path: string
  query: URLSearchParams
  /** The bearer token, or empty. */
  token: string
  /** The body as text; JSON and forms are read from it by whoever expects them. */
  body: string
}

/** Thrown by a service, and sent as the answer. */
export class HttpError extends Error {
  constructor(
    readonly status: number,
    message: string,
    readonly code = '',
  ) {
    super(message)
  }
}

const largestBody = 8 * 1024 * 1024

export async function readRequest(incoming: IncomingMessage): Promise<Request> {
  // joined by hand: as a relative address, "//name" would be a host
  const url = new URL(`http://local${incoming.url}`)
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of incoming as AsyncIterable<Buffer>) {
    size += chunk.length
    if (size <= largestBody) chunks.push(chunk)
  }
  // read to its end first: a sender that is cut off never hears why
  if (size > largestBody) throw new HttpError(413, 'too large')
  return {
    method: incoming.method ?? 'GET',
    path: decodeURIComponent(url.pathname),
    query: url.searchParams,
    token: /^Bearer (\S+)$/i.exec(incoming.headers.authorization ?? '')?.[1] ?? '',
    body: Buffer.concat(chunks).toString('utf8'),
  }
}

/** The body as a JSON object; anything else is refused. */
export function jsonBody(request: Request): Record<string, unknown> {
  let value: unknown
  try {
    value = JSON.parse(request.body || '{}')
  } catch {
    throw new HttpError(400, 'Invalid JSON payload received.', 'INVALID_ARGUMENT')
  }
  if (typeof value !== 'object' || value === null || Array.isArray(value)) {
    throw new HttpError(400, 'The body must be an object.', 'INVALID_ARGUMENT')
  }
  return value as Record<string, unknown>
}

/** The form in which the cloud provider's interfaces tell of a failure. */
export const cloudError = ({ status, message, code }: HttpError) => ({
  error: { code: status, message, status: code || 'UNKNOWN' },
})

export const crossOrigin = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, POST, PATCH, DELETE',
  'Access-Control-Allow-Headers': 'Authorization, Content-Type',
}

export function sendJson(response: ServerResponse, status: number, value: unknown): void {
  response.writeHead(status, {
    ...crossOrigin,
    'Content-Type': 'application/json',
    'Cache-Control': 'no-store',
  })
  response.end(JSON.stringify(value))
}
