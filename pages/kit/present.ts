/** Who is in the chat now, by the database's clock: the device's own may be days off. */
import type { Presence } from '../../cloud/velmora-chat.ts'
import { post } from './requests.ts'

/** Milliseconds since somebody's last sign of life. */
const PRESENT_FOR = 150_000
/** Nobody has been there since then, so the answer holds nothing but its own time. */
const FUTURE = Date.UTC(2100)

/** Milliseconds by which the device's clock is behind. Unknown at first, and when the last question was refused. */
let behind: number | undefined

export async function presentPlayers(): Promise<readonly Presence[]> {
  if (behind === undefined) await ask(FUTURE)
  return globalThis.VelmoraChat!.parseOnline(await ask(Date.now() + (behind ?? 0) - PRESENT_FOR))
}

async function ask(from: number): Promise<{ readTime?: string }[]> {
  const { onlineQuery, rootQueryUrl } = globalThis.VelmoraChat!
  const answer = await post(rootQueryUrl(globalThis.VelmoraCloud!.FS), onlineQuery(from))
  const rows = answer.ok ? await answer.json() : []
  // each time anew, since the clock may be set right while the page is open
  const time = rows[0]?.readTime
  behind = time && Date.parse(time) - Date.now()
  return rows
}
