/** What was played last gets a moment to reach the cloud before its player is signed out. */
import type { CloudScript } from './cloud-script.ts'

/** Milliseconds. What doesn't get through stays on the device until its player signs in there again. */
const patience = 2000

export async function lastSave({ sync }: Pick<CloudScript, 'sync'>): Promise<void> {
  await Promise.race([sync(true), new Promise(done => setTimeout(done, patience))])
}
