/** What makes the cloud-save script look after the saves without being asked. */
import type { EngineFiles } from './engine-files.ts'
import type { Sync } from './sync.ts'

/** All in milliseconds. */
const pollEvery = 45_000
const filesEvery = 20_000
/** Until a line that the browser has just reported carries anything. */
const lineSettles = 2_000

export function watchPage(sync: Sync): void {
  setInterval(sync.poll, pollEvery)
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState !== 'hidden') return sync.resume()
    sync.sync(true)
    // once more for what the game writes when it hears of it, which may be after this script
    setTimeout(() => sync.sync(true))
  })
  // who begins to listen only now hears of it last, and so sends what the game writes when it hears of it
  const last = () => addEventListener('pagehide', () => sync.sync(true), { once: true })
  addEventListener('pagehide', last, { capture: true })
  addEventListener('online', () => setTimeout(sync.resume, lineSettles))
}

/** The engine writes past the storage hook. */
export function watchFiles(files: EngineFiles, sync: Sync): void {
  let last: string | null = null
  setInterval(async () => {
    if (document.visibilityState === 'hidden') return
    const now = await files.signature()
    if (now !== null && last !== null && now !== last) sync.queue()
    last = now ?? last
  }, filesEvery)
}
