/** Answers as the portal, the sign-in, the cloud database and the radio would, from data in one folder. */
import { appendFileSync, mkdirSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { join } from 'node:path'
import { installation } from '#installation'
import { accessRules } from '../build/rules.ts'
import type { Handler } from '../pukari/tools/serve.ts'
import { createAccounts } from './accounts.ts'
import { createDatabase } from './database.ts'
import { isGame, sendCatalog, sendGame } from './games.ts'
import { cloudError, crossOrigin, HttpError, jsonBody, type Request, readRequest, sendJson } from './http.ts'
import { createIdentity } from './identity.ts'
import { homePage } from './pages/home.ts'
import { signInPage } from './pages/sign-in.ts'
import { createPortal } from './portal.ts'
import { radioAnswer, radioStream } from './radio.ts'

export interface ServicesOptions {
  /** Where accounts, saves and documents are kept. */
  folder: string
  /** The built site, to whose pages the start page leads. */
  site: string
  /** False refuses anonymous sign-up, as a cloud project can that has it switched off. */
  anonymousSignUp?: boolean
}

export type Services = ReturnType<typeof createServices>

type Service = (request: Request, response: ServerResponse, incoming: IncomingMessage) => unknown

export function createServices({ folder, site, anonymousSignUp = true }: ServicesOptions) {
  const accounts = createAccounts(folder)
  const portal = createPortal(folder, accounts)
  const identity = createIdentity(accounts, { anonymousSignUp })
  const database = createDatabase({ folder, rules: accessRules(installation), verify: accounts.verify })

  const services: readonly [{ test(path: string): boolean }, Service][] = [
    [/^\/cms\/api\.php$/, json(portal.answer)],
    [/^\/(securetoken|identitytoolkit)\.googleapis\.com\//, json(identity)],
    [/^\/v1\/projects\//, json(database.handle)],
    [/^\/firebasejs\/[\d.]+\/firebase-(app|auth)\.js$/, webClientModule],
    [/^\/radio\/api\//, json(radioAnswer)],
    [/^\/radio\/stream\//, radioStream],
    [/^\/cron\.php$/, json(request => keepUsage(folder, request))],
    [
      /^\/(anmelden|konto-waehlen)\.html$/,
      (request, response, incoming) => {
        const { status, markup } = signInPage(request, trustedOrigins(incoming), accounts)
        sendPage(response, status, markup)
      },
    ],
    [{ test: isGame }, sendGame],
    [/^\/sync\/catalog\.json$/, (_, response) => sendCatalog(site, response)],
    [/^\/(index\.html)?$/, (_, response) => sendPage(response, 200, homePage(site))],
  ]

  const handler: Handler = async (incoming, response) => {
    const path = (incoming.url ?? '').split('?', 1)[0]!
    const service = services.find(([pattern]) => pattern.test(path))?.[1]
    if (!service) return false
    if (incoming.method === 'OPTIONS') {
      response.writeHead(204, crossOrigin).end()
      return true
    }
    try {
      await service(await readRequest(incoming), response, incoming)
    } catch (error) {
      if (!(error instanceof HttpError)) throw error
      const form = cloudPath.test(path) ? cloudError : portalError
      sendJson(response, error.status, form(error))
    }
    return true
  }

  return {
    handler,
    accounts,
    /** Writes what is still waiting to the folder. */
    close(): void {
      accounts.close()
      portal.close()
      database.close()
    },
  }
}

const json =
  (answer: (request: Request) => object): Service =>
  (request, response) =>
    sendJson(response, 200, answer(request))

/** The provider's interfaces tell of a failure in one form, the portal in another. */
const cloudPath = /^\/(v1\/projects|[a-z]+\.googleapis\.com)\//

const portalError = ({ message }: HttpError) => ({ status: 'error', message })

function sendPage(response: ServerResponse, status: number, markup: string): void {
  response.writeHead(status, { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-store' })
  response.end(markup)
}

async function webClientModule({ path }: Request, response: ServerResponse): Promise<void> {
  const name = path.slice(path.lastIndexOf('/') + 1)
  const module = await readFile(new URL(`web-client/${name}`, import.meta.url))
  response.writeHead(200, { ...crossOrigin, 'Content-Type': 'text/javascript; charset=utf-8' })
  response.end(module)
}

/** Our pages under the address that was asked for, and under both names of this machine. */
function trustedOrigins({ headers: { host = '' } }: IncomingMessage): string[] {
  const port = /:\d+$/.exec(host)?.[0] ?? ''
  return [host, `localhost${port}`, `127.0.0.1${port}`].map(name => `http://${name}`)
}

/** One line for each visit that a page reports. */
function keepUsage(folder: string, request: Request): object {
  if (request.query.get('action') !== 'lx_stat') throw new HttpError(404, 'Diese Aktion gibt es nicht.')
  mkdirSync(folder, { recursive: true })
  appendFileSync(join(folder, 'usage.jsonl'), `${JSON.stringify(jsonBody(request))}\n`)
  return { status: 'ok' }
}
