/** Builds all model files, each module of figures only when its own source or the core's has changed. */
import { fork } from 'node:child_process'
import { createHash } from 'node:crypto'
import { cp, mkdir, readdir, readFile, rm, stat } from 'node:fs/promises'
import { availableParallelism } from 'node:os'
import { basename, dirname, join, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'

const here = dirname(fileURLToPath(import.meta.url))
const root = resolve(here, '../..')
const figureFolder = join(here, 'figures')
const cacheFolder = join(root, '.cache', 'models')

/** Packages whose output lands in the files. */
const makers = ['@gltf-transform/core', '@gltf-transform/extensions', 'meshoptimizer', 'three']

export interface BuildOptions {
  /** Only these modules of the `figures` folder. */
  modules?: readonly string[]
  /** How many processes work side by side. */
  processes?: number
}

export const figureModules = async (): Promise<string[]> =>
  (await readdir(figureFolder))
    .filter(name => name.endsWith('.ts') && !name.endsWith('.test.ts'))
    .map(name => basename(name, '.ts'))
    .sort()

/** Writes the files into `out`, laid out as below the game's assets: `models/…` and `nimbrel/…`. */
export async function buildModels(out: string, options: BuildOptions = {}): Promise<void> {
  const modules = options.modules ?? (await figureModules())
  const makerVersions = await Promise.all(
    makers.map(name => readFile(join(root, 'node_modules', name, 'package.json'), 'utf8').then(versionIn)),
  )
  const sources = new Map<string, Promise<Source>>()
  const jobs = await Promise.all(
    modules.map(async module => {
      const hash = createHash('sha256').update(makerVersions.join())
      for (const text of await sourcesOf(join(figureFolder, `${module}.ts`), sources)) hash.update(text)
      return { module, folder: join(cacheFolder, `${module}-${hash.digest('hex').slice(0, 16)}`) }
    }),
  )
  const missing: Job[] = []
  for (const job of jobs) if (!(await exists(job.folder))) missing.push(job)
  await makeAll(missing, options.processes ?? availableParallelism())
  await mkdir(out, { recursive: true })
  for (const { folder } of jobs) await cp(folder, out, { recursive: true })
}

const versionIn = (manifest: string): string => (JSON.parse(manifest) as { version: string }).version

const exists = (path: string): Promise<boolean> =>
  stat(path).then(
    () => true,
    () => false,
  )

interface Source {
  text: string
  imports: string[]
}

/** The texts of a module and of all that it imports from this repository. */
async function sourcesOf(entry: string, known: Map<string, Promise<Source>>): Promise<string[]> {
  const seen = new Set([entry])
  const texts: string[] = []
  for (const file of seen) {
    let source = known.get(file)
    if (!source) {
      source = readFile(file, 'utf8').then(text => ({
        text,
        imports: [...text.matchAll(/from '(\.[^']+)'/g)].map(([, path]) => resolve(dirname(file), path!)),
      }))
      known.set(file, source)
    }
    const { text, imports } = await source
    texts.push(text)
    for (const path of imports) seen.add(path)
  }
  return texts
}

export interface Job {
  module: string
  /** Where the files are kept; it appears only when it is complete. */
  folder: string
}

async function makeAll(jobs: Job[], processes: number): Promise<void> {
  const waiting = [...jobs]
  await Promise.all(
    Array.from({ length: Math.min(processes, jobs.length) }, async () => {
      const worker = fork(join(here, 'worker.ts'), [], { execArgv: ['--import', import.meta.resolve('tsx')] })
      try {
        for (let job = waiting.shift(); job; job = waiting.shift()) {
          const { module } = job
          const answer = await new Promise<string | null>((done, fail) => {
            worker.once('message', done)
            worker.once('exit', () => fail(new Error(`The process that made ${module} ended early.`)))
            worker.send(job!)
          })
          worker.removeAllListeners()
          if (answer !== null) throw new Error(`${module}: ${answer}`)
          await forgetOlder(job)
        }
      } catch (error) {
        waiting.length = 0
        throw error
      } finally {
        worker.removeAllListeners()
        worker.kill()
      }
    }),
  )
}

/** Somebody who builds beside us may still be copying from a folder that was just replaced. */
const grace = 3_600_000

async function forgetOlder({ module, folder }: Job): Promise<void> {
  for (const name of await readdir(cacheFolder)) {
    const isOlder = /^(.+)-[0-9a-f]{16}(\.\d+)?$/.exec(name)?.[1] === module && name !== basename(folder)
    if (!isOlder) continue
    const path = join(cacheFolder, name)
    const changed = await stat(path).then(
      ({ mtimeMs }) => mtimeMs,
      () => Infinity,
    )
    if (Date.now() - changed > grace) await rm(path, { recursive: true, force: true })
  }
}
