/** What was played last gets a moment to reach the cloud before its player is signed out. */
import type { CloudScript } from './cloud-script.ts'

/** Milliseconds. What doesn't get through stays on the device until its player signs in there again. */
const patience = 2000

export async function lastSave({ sync }: Pick<CloudScript, 'sync'>): Promise<void> {
  const waited = new Promise(done => {
    setTimeout(done, patience)
    // a page that goes now would leave its player signed in
    document.addEventListener('visibilitychange', done, { once: true })
  })
  await Promise.race([sync(true), waited])
}
