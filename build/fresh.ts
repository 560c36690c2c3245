/** Tells whether a built site still shows what the sources say. */
import { createHash } from 'node:crypto'
import { readdir, readFile } from 'node:fs/promises'
import { join } from 'node:path'

const root = join(import.meta.dirname, '..')

/** What the build reads. Tests, benchmarks and notes lie among it and change no site. */
const SOURCES = ['build', 'cloud', 'installation', 'lib', 'pages', 'pukari', 'runtime', 'sync']
const OTHER = /^(build\/bench|pukari\/dist)\/|\.test\.ts$|\.md$/

/** The build leaves the digest of its sources under this name in the site. */
export const DIGEST_FILE = '.sources'

export async function digestSources(): Promise<string> {
  const folders = SOURCES.map(async folder => {
    const entries = await readdir(join(root, folder), { recursive: true, withFileTypes: true })
    return entries
      .filter(entry => entry.isFile())
      .map(entry => join(entry.parentPath, entry.name).slice(root.length + 1))
  })
  const names = (await Promise.all(folders)).flat().filter(name => !OTHER.test(name))
  names.push('package-lock.json')
  names.sort()
  const texts = await Promise.all(names.map(name => readFile(join(root, name))))
  const hash = createHash('sha256')
  for (const [at, name] of names.entries()) hash.update(`${name}\0`).update(texts[at]!)
  return hash.digest('hex')
}

export async function isFresh(site: string): Promise<boolean> {
  const built = await readFile(join(site, DIGEST_FILE), 'utf8').catch(() => '')
  return built === (await digestSources())
}
