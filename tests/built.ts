/** The built site that the browser tests visit. They say so when the sources have changed since it was built. */
import { existsSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { isFresh } from '../build/fresh.ts'

export const folder = resolve(process.env.SITE_DIR || join(import.meta.dirname, '..', 'dist'))

/** Runs once before the browser tests. */
export default async function warnOfOldSite(): Promise<void> {
  if (!existsSync(folder) || (await isFresh(folder))) return
  console.warn(`\nThese tests see an older site: the sources have changed since ${folder} was built.`)
}
