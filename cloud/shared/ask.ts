/** Requests to services that the player's network may keep away: a school's filter often neither passes nor refuses them. */

/** Milliseconds until an answer has to be here whole. */
const patience = 20_000

/** Fails as on a lost line when nothing comes, or the network's own page in place of an answer. */
export async function ask(address: string, options: RequestInit = {}): Promise<Response> {
  const lost = new TypeError('No answer')
  const giveUp = new AbortController()
  setTimeout(() => giveUp.abort(lost), patience)
  const answer = await fetch(address, { ...options, signal: giveUp.signal }).catch(() => {
    throw lost
  })
  if (answer.ok && answer.headers?.get('Content-Type')?.startsWith('text/html')) throw lost
  return answer
}
