/**
 * Saves a picture of one of the game's pages:
 * `node shot.js <page path> <output file> [width] [height] [extra wait in ms]`.
 */
import { createRequire } from 'node:module'
import { delimiter } from 'node:path'
import type { Browser, chromium } from 'playwright-core'
import { findBrowser, softwareWebGl } from './browser.js'
import { startServer } from './serve.ts'

const [page = '', output, width = '1280', height = '720', wait = '2500'] = process.argv.slice(2)
if (!output) {
  console.error('Usage: shot <page path> <output file> [width] [height] [extra wait in ms]')
  process.exit(2)
}

/** Where to look beside the normal module lookup, as on machines that install tools for all projects. */
const installFolders = (process.env.AUTOMATION_FOLDERS ?? '/usr/lib/node_modules:/usr/local/lib/node_modules')
  .split(delimiter)
  .filter(Boolean)

function loadAutomation(): { chromium: typeof chromium } {
  const require = createRequire(import.meta.url)
  for (const place of ['', ...installFolders.map(folder => `${folder}/`)]) {
    try {
      return require(`${place}playwright-core`)
    } catch {
      // the next place may have it
    }
  }
  throw new Error('The browser-automation library (playwright-core) was not found.')
}

/** The page's own signs of being ready: the viewer, a failure, or the game on its title screen. */
function isReady(): boolean {
  const hooks = globalThis as { __ready?: boolean; __error?: unknown; __pukari?: { state?: string } }
  return hooks.__ready === true || Boolean(hooks.__error) || hooks.__pukari?.state === 'title'
}

const automation = loadAutomation()
const port = 8190 + Math.floor(Math.random() * 400)
const server = await startServer(port)
const log: string[] = []
let browser: Browser | undefined
try {
  const executablePath = findBrowser()
  browser = await automation.chromium.launch({
    args: softwareWebGl,
    ...(executablePath && { executablePath }),
  })
  const view = await browser.newPage({ viewport: { width: Number(width), height: Number(height) } })
  view.on('console', message => log.push(`${message.type()}: ${message.text()}`))
  view.on('pageerror', error => log.push(`pageerror: ${error.message}`))
  await view.goto(`http://localhost:${port}/pukari/${page}`)
  await view.waitForFunction(isReady, undefined, { timeout: 90_000 }).catch(error => {
    log.push(`timeout ${error.message}`)
  })
  await view.waitForTimeout(Number(wait))
  await view.screenshot({ path: output })
  for (const line of log.filter(text => !text.includes('GPU stall')).slice(0, 30)) console.log(line)
} finally {
  await browser?.close()
  server.closeAllConnections()
  server.close()
}
