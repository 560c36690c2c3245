/** Opens the site in a headless browser for a benchmark, built anew when its sources have changed. */
import type { AddressInfo } from 'node:net'
import { resolve } from 'node:path'
import { type Browser, chromium } from 'playwright-core'
import { findBrowser, softwareWebGl } from '../pukari/tools/browser.js'
import { startServer } from '../pukari/tools/serve.ts'
import { isFresh } from './fresh.ts'

export interface OpenSite {
  /** Without a slash at its end. */
  url: string
  browser: Browser
  close(): Promise<void>
}

export async function openSite(folder = 'dist'): Promise<OpenSite> {
  const site = resolve(folder)
  if (!(await isFresh(site))) {
    console.log('Building the site first …')
    const { buildSite } = await import('./site.ts')
    await buildSite(site)
  }
  const server = await startServer(0, site)
  const { port } = server.address() as AddressInfo
  const executablePath = findBrowser()
  const browser = await chromium.launch({ args: softwareWebGl, ...(executablePath && { executablePath }) })
  return {
    url: `http://localhost:${port}`,
    browser,
    async close() {
      await browser.close()
      server.closeAllConnections()
      server.close()
    },
  }
}
