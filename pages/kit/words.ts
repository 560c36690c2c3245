/** The operator's additions to the word filter. */
import { ask } from '../../cloud/shared/ask.ts'
import { simple } from '../../cloud/shared/firestore.ts'
import { isObject, isRecent, parsed, store, stored } from '../../cloud/shared/local-store.ts'

const KEPT = 'ludovista-words'
const FRESH = 600_000

/** What is known holds until something newer has arrived. */
export async function loadWords(): Promise<void> {
  const filter = globalThis.VelmoraChatFilter!
  const known = parsed(stored(KEPT))
  const { t, o } = isObject(known) ? known : {}
  if (o) filter.setExtra(o)
  if (isRecent(Number(t), FRESH)) return
  const answer = await ask(`${globalThis.VelmoraCloud!.FS}config/words`)
  if (!answer.ok && answer.status !== 404) return
  const { fields } = answer.ok ? await answer.json() : {}
  const extra = parsed(String(simple(fields)['d'] ?? '')) ?? {}
  store(KEPT, JSON.stringify({ t: Date.now(), o: extra }))
  filter.setExtra(extra)
}
