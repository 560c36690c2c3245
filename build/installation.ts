/** The installation that the site is built for. A value that is wrong here would show only as a broken page. */
import { resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import type { Installation } from '../installation/installation.ts'
import { installation as local } from '../installation/local.ts'

type Settings = Readonly<Record<string, unknown>>

/** Their settings are all needed, too; what else the example holds are lists and tables of any length. */
const GROUPS = ['appHosts', 'cloud', 'radio', 'operator']
/** Addresses of one page, which may end as they like. */
const PAGES = ['statsUrl', 'issueTracker']

export async function readInstallation(file = process.env.INSTALLATION): Promise<Installation> {
  if (!file) return local
  const { installation } = (await import(pathToFileURL(resolve(file)).href)) as {
    installation?: Installation
  }
  if (!installation) throw new Error(`${file} exports no "installation"`)
  const faults = faultsOf({ iceServers: [], ...installation }, { ...local })
  if (faults.length > 0) throw new Error(`${file} is unlike installation/local.ts:\n  ${faults.join('\n  ')}`)
  return installation
}

/** What a module lacks, or has too much, compared with one that works. */
export function faultsOf(given: Settings, example: Settings, group = ''): string[] {
  const unknown = Object.keys(given).filter(name => !Object.hasOwn(example, name))
  return [
    ...unknown.map(name => `${group}${name} is no setting`),
    ...Object.entries(example).flatMap(([name, value]) => {
      const own = given[name]
      if (typeof own !== typeof value || Array.isArray(own) !== Array.isArray(value)) {
        return `${group}${name} is ${own === undefined ? 'missing' : 'of another kind'}`
      }
      if (GROUPS.includes(name)) return faultsOf(own as Settings, value as Settings, `${name}.`)
      const [address] = [value].flat()
      if (!isAddress(address) || PAGES.includes(name)) return []
      const isFolder = address.endsWith('/')
      const wrong = [own].flat().some(one => isAddress(one) && one.endsWith('/') !== isFolder)
      return wrong ? `${group}${name} must ${isFolder ? '' : 'not '}end in "/"` : []
    }),
  ]
}

const isAddress = (value: unknown): value is string => typeof value === 'string' && /^https?:/.test(value)
