/** The development server: serves the whole collection, so that the game reaches its sibling folders. */
import { existsSync, realpathSync } from 'node:fs'
import { readFile, stat } from 'node:fs/promises'
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http'
import { dirname, extname, join, resolve, sep } from 'node:path'
import { fileURLToPath } from 'node:url'

const types: Readonly<Record<string, string>> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
  '.webmanifest': 'application/manifest+json',
  '.txt': 'text/plain; charset=utf-8',
  '.md': 'text/markdown; charset=utf-8',
}

const self = fileURLToPath(import.meta.url)
const started = process.argv[1] ?? ''
// a module knows itself by its real path, whichever links it was started through
const runDirectly = existsSync(started) && realpathSync(started) === self
const [portArgument, rootArgument] = runDirectly ? process.argv.slice(2) : []

export const defaultPort = Number(portArgument || process.env.PORT || 8080)
export const defaultRoot = resolve(rootArgument ?? join(dirname(self), '..', '..'))

/** Answers before any file does; false leaves the request to the files. */
export type Handler = (request: IncomingMessage, response: ServerResponse) => Promise<boolean>

/** Resolves once the server listens, on all network interfaces; port 0 takes any free one. */
export function startServer(port = defaultPort, root = defaultRoot, first?: Handler): Promise<Server> {
  const server = createServer((request, response) => {
    answer(request, response).catch(error => {
      if (response.headersSent) response.destroy()
      else send(response, 500, String(error))
    })
  })

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    if (first && (await first(request, response))) return
    await serveFile(root, request, response)
  }

  return new Promise((done, fail) => {
    server.once('error', fail)
    server.listen(port, '0.0.0.0', () => {
      server.off('error', fail)
      done(server)
    })
  })
}

export async function serveFile(
  root: string,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  // split by hand: the URL parser would read "//name" as a host
  const target = (request.url ?? '/').replace(/^https?:\/\/[^/]*/i, '').split(/[?#]/, 1)[0]!
  const path = decodeURIComponent(target).replace(/^[/\\]+/, '')
  const base = resolve(root)
  let file = resolve(base, path)
  if (file !== base && !file.startsWith(base.endsWith(sep) ? base : base + sep)) {
    return send(response, 403, 'forbidden')
  }
  if ((await stat(file).catch(() => undefined))?.isDirectory()) {
    // a page finds its own files only below its folder's whole address
    if (path && !path.endsWith('/')) return redirect(response, request.url!)
    file = join(file, 'index.html')
  }
  if (!(await stat(file).catch(() => undefined))) return send(response, 404, 'not found')
  const body = await readFile(file)
  response.writeHead(200, {
    'Content-Type': types[extname(file).toLowerCase()] ?? 'application/octet-stream',
    'Cache-Control': 'no-cache',
  })
  response.end(body)
}

/** Adds the slash at a folder's end; a single one at the beginning, or the browser would leave for another site. */
function redirect(response: ServerResponse, url: string): void {
  const [, path, query] = /^(?:https?:\/\/[^/]*)?[/\\]*([^?#]*)([^#]*)/i.exec(url)!
  response.writeHead(301, { Location: `/${path}/${query}`, 'Cache-Control': 'no-cache' })
  response.end()
}

function send(response: ServerResponse, status: number, text: string): void {
  response.writeHead(status, { 'Content-Type': 'text/plain; charset=utf-8' })
  response.end(text)
}

if (runDirectly) {
  await startServer()
  console.log(`PUKARI dev server: http://localhost:${defaultPort}/pukari/`)
}
