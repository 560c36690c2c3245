/** A process that makes the files of one module after the other, as `build.ts` tells it. */
import { mkdir, rename, rm, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import type { Job } from './build.ts'
import type { Figure } from './core/figure.ts'

async function make({ module, folder }: Job): Promise<void> {
  const figures: Record<string, Figure> = await import(`./figures/${module}.ts`)
  const draft = `${folder}.${process.pid}`
  for (const figure of Object.values(figures)) {
    const file = join(draft, figure.path)
    await mkdir(dirname(file), { recursive: true })
    await writeFile(file, await figure.make())
  }
  // somebody else may have been faster
  await rename(draft, folder).catch(() => rm(draft, { recursive: true, force: true }))
}

process.on('message', (job: Job) => {
  make(job).then(
    () => process.send!(null),
    error => process.send!(error instanceof Error ? (error.stack ?? error.message) : String(error)),
  )
})
