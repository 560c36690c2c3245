/**
 * What a browser test needs: a fresh site with its local services, and devices that visit it.
 *
 *     const site = await startSite()
 *     const device = await site.newDevice()
 *     await device.signIn('Mara')
 *     const page = await device.open('/konto.html')
 *
 * A device ends by itself with its test, or with the last one when it was there before the first; so does the site.
 */
import { existsSync } from 'node:fs'
import { mkdtemp, rm } from 'node:fs/promises'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import {
  type Browser,
  type BrowserContext,
  type BrowserContextOptions,
  chromium,
  type Page,
} from 'playwright-core'
import { afterAll, afterEach, beforeEach } from 'vitest'
import type { Session } from '../local/accounts.ts'
import { signInAnswer } from '../local/portal.ts'
import { playerNamed } from '../local/samples.ts'
import { createServices, type Services, type ServicesOptions } from '../local/services.ts'
import { findBrowser, softwareWebGl } from '../pukari/tools/browser.js'
import { startServer } from '../pukari/tools/serve.ts'
import { folder } from './built.ts'

export { folder }

export interface Site {
  /** Without a slash at its end. */
  readonly url: string
  readonly services: Services
  /** A device of its own storage. */
  newDevice(options?: DeviceOptions): Promise<Device>
  /** Signs a player in without any page, for requests that a test sends itself. */
  player(name: string): Player
  /** Closes the site and opens it again at the same address with the same data. */
  restart(): Promise<void>
  stop(): Promise<void>
}

/** The browser's, such as a phone's `viewport` and `hasTouch`. */
export interface DeviceOptions extends BrowserContextOptions {
  /**
   * Scenes live on but are not drawn, and frames don't wait for the screen. Without a graphics card both take longer
   * than all else, so whoever doesn't look at the picture leaves it out.
   */
  blind?: boolean
}

export interface Player {
  uid: string
  idToken: string
  refreshToken: string
  portalToken: string
}

export interface Device {
  readonly context: BrowserContext
  /** The first page; `context.newPage()` opens more. */
  readonly page: Page
  /** Whatever went wrong on any of its pages: uncaught errors, logged errors, missing files. */
  readonly errors: string[]
  /** Opens a path of the site in the first page. */
  open(path: string): Promise<Page>
  /**
   * Signs the device in without a click; pages opened from then on find it so. "portal" leaves out the
   * cloud provider's sign-in, as on a page that may not open its window.
   */
  signIn(name: string, way?: 'cloud' | 'portal'): Promise<Player>
}

/** What is pressed shows after the next frame; slow machines make few. */
export function frames(page: Page): Promise<void> {
  return page.evaluate(async () => {
    for (let i = 0; i < 2; i++) await new Promise(requestAnimationFrame)
  })
}

const running = new Set<Site>()
let browser: Promise<Browser> | undefined

/** Of the test that runs. A page that stays open lives on, and slows the next one down. */
const devices = new Set<BrowserContext>()
beforeEach(() => devices.clear())
afterEach(() => {
  // nobody waits for it: a request that is to outlive its page holds it up
  for (const device of devices) device.close().catch(() => {})
})

afterAll(async () => {
  await (await browser)?.close()
  for (const site of running) await site.stop()
})

/** The headless browser that all devices of a test file share. */
export function sharedBrowser(): Promise<Browser> {
  const executablePath = findBrowser()
  browser ??= chromium.launch({ args: softwareWebGl, ...(executablePath && { executablePath }) })
  return browser
}

export async function startSite(options: Partial<ServicesOptions> = {}): Promise<Site> {
  if (!existsSync(join(folder, 'pukari', 'index.html'))) {
    throw new Error(`${folder} holds no built site. Build it first: npm run build`)
  }
  const data = await mkdtemp(join(tmpdir(), 'ludovista-'))
  let { server, services } = await open(0)
  const { port } = server.address() as AddressInfo

  async function open(at: number) {
    const services = createServices({ folder: data, site: folder, ...options })
    return { services, server: await startServer(at, folder, services.handler) }
  }

  async function close() {
    const closed = new Promise(done => server.close(done))
    server.closeAllConnections()
    await closed
    services.close()
  }

  const site: Site = {
    url: `http://localhost:${port}`,
    get services() {
      return services
    },
    newDevice: contextOptions => newDevice(site, contextOptions),
    player: name => signedIn(services, name).player,
    async restart() {
      await close()
      // requests of the test itself must first notice that their kept connections are gone
      await new Promise(done => setTimeout(done, 50))
      ;({ server, services } = await open(port))
    },
    async stop() {
      if (!running.delete(site)) return
      await close()
      await rm(data, { recursive: true, force: true })
    },
  }
  running.add(site)
  return site
}

/** For a page before it loads. */
function closeEyes(): void {
  const nothing = () => {}
  Object.assign(WebGL2RenderingContext.prototype, {
    drawElements: nothing,
    drawArrays: nothing,
    drawElementsInstanced: nothing,
    drawArraysInstanced: nothing,
    clear: nothing,
    blitFramebuffer: nothing,
  })

  let steps = new Map<number, FrameRequestCallback>()
  let last = 0
  const frame = () => {
    const due = steps
    steps = new Map()
    for (const step of due.values()) step(performance.now())
  }
  window.requestAnimationFrame = step => {
    if (steps.size === 0) setTimeout(frame, 1000 / 30)
    steps.set(++last, step)
    return last
  }
  window.cancelAnimationFrame = id => steps.delete(id)
}

async function newDevice(site: Site, { blind, ...options }: DeviceOptions = {}): Promise<Device> {
  const context = await (await sharedBrowser()).newContext({
    baseURL: site.url,
    locale: 'de-DE',
    timezoneId: 'Europe/Berlin',
    ...options,
  })
  devices.add(context)
  // a page that loads slowly is no failure; one that never does ends with its test
  context.setDefaultNavigationTimeout(0)
  if (blind) await context.addInitScript(closeEyes)
  const errors: string[] = []
  context.on('weberror', error => errors.push(error.error().stack ?? String(error.error())))
  context.on('console', message => {
    const { url } = message.location()
    // the services answer many a question with a failing status, and the browser logs each
    const expected = message.text().startsWith('Failed to load resource') && mayFail.test(url)
    if (message.type() === 'error' && !expected) errors.push(`${message.text()} ${url}`)
  })
  const page = await context.newPage()

  return {
    context,
    page,
    errors,
    async open(path) {
      await page.goto(path)
      return page
    },
    async signIn(name, way = 'cloud') {
      const { player, storage } = signedIn(site.services, name, way)
      const door = await context.newPage()
      await door.goto('/anmelden.html')
      await door.evaluate(entries => {
        for (const [key, value] of entries) localStorage.setItem(key, value)
      }, Object.entries(storage))
      await door.close()
      return player
    },
  }
}

const mayFail = /\/(cms\/api\.php|v1\/projects\/|[a-z]+\.googleapis\.com\/|favicon\.ico$)/

/** A player with a fresh sign-in, and what a browser stores of it. */
function signedIn({ accounts }: Services, name: string, way = 'cloud') {
  const profile = playerNamed(name)
  if (!profile) throw new Error(`Nobody can be called "${name}".`)
  const session = accounts.signIn(profile)
  const { token, user } = signInAnswer(accounts, session.account)
  const { idToken, refreshToken, account } = session
  return {
    player: { uid: account.uid, idToken, refreshToken, portalToken: token },
    storage: {
      'velmora-cloud-on': '1',
      'velmora-rating-user': JSON.stringify(user),
      'velmora-rating-token': token,
      ...(way === 'cloud' && cloudStorage(session)),
    } as Record<string, string>,
  }
}

const cloudStorage = ({ account: { uid, name, email, picture }, refreshToken }: Session) => ({
  'velmora-cloud-rt': refreshToken,
  'firebase:authUser:local:[DEFAULT]': JSON.stringify({
    uid,
    refreshToken,
    displayName: name,
    email,
    photoURL: picture || null,
  }),
})
