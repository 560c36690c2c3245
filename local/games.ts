/**
 * Two small games that stand in for the operator's other ones: they show what the shared scripts do for a game, and
 * how little it has to know of them. They are served beside the site, and never become part of it.
 */
import { existsSync, readFileSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { CatalogEntry } from '../cloud/shared/catalog.ts'
import { serveFile } from '../pukari/tools/serve.ts'
import { HttpError, type Request, sendJson } from './http.ts'

const folder = fileURLToPath(new URL('games', import.meta.url))

/** Read anew for every page, so that a new game is there at once. */
export const readGames = (): CatalogEntry[] => JSON.parse(readFileSync(join(folder, 'catalog.json'), 'utf8'))

/** Whether a path leads to one of the games. */
export function isGame(path: string): boolean {
  const name = /^\/([\w-]+)\//.exec(path)?.[1]
  return name !== undefined && existsSync(join(folder, name))
}

export const sendGame = (_: Request, response: ServerResponse, incoming: IncomingMessage): Promise<void> =>
  serveFile(folder, incoming, response)

/** The site's own catalog with these games behind its own. */
export async function sendCatalog(site: string, response: ServerResponse): Promise<void> {
  const text = await readFile(join(site, 'sync', 'catalog.json'), 'utf8').catch(() => null)
  if (text === null) throw new HttpError(404, 'Die Seite hat keine Spieleliste.')
  const own = JSON.parse(text) as { games: CatalogEntry[] }
  sendJson(response, 200, { ...own, games: [...own.games, ...readGames()] })
}
