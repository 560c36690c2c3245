/** Requests to services that the player's network may keep away: a school's filter often neither passes nor refuses them. */

/** It is here whole. */
export interface Answer {
  ok: boolean
  status: number
  /** Fails when the answer is no JSON. */
  // biome-ignore lint/suspicious/noExplicitAny: whoever asks knows the form
  json(): Promise<any>
}

/** Nothing has come, or the network's own page in place of an answer. Browsers call a lost line a TypeError, too. */
export class NoConnection extends TypeError {
  constructor(message = 'Keine Verbindung') {
    super(message)
  }
}

/** Milliseconds until an answer begins. Without an end, one lost answer would stop all saving. */
const patience = 15_000
/** Milliseconds for the rest of it: a weak line brings a large save slowly. */
const wholeWithin = 60_000
/** Bytes that such a line takes in a millisecond, since nothing tells how much of a save has been sent. */
const weakLine = 20

/** The request leaves at once, as a page that closes needs it. */
export async function ask(address: string, options: RequestInit = {}): Promise<Answer> {
  // signals that end by themselves are unknown to older iPhones
  const giveUp = new AbortController()
  const endAfter = (time: number) => setTimeout(() => giveUp.abort(), time)
  let end = endAfter(patience + String(options.body ?? '').length / weakLine)
  try {
    const response = await fetch(address, { ...options, signal: giveUp.signal })
    clearTimeout(end)
    end = endAfter(wholeWithin)
    const text = await response.text()
    // no service answers with markup, but a school's or a hotel's network does, for everybody
    if (response.ok && /^\s*</.test(text)) throw new NoConnection()
    return { ok: response.ok, status: response.status, json: async () => JSON.parse(text) }
  } catch {
    throw new NoConnection()
  } finally {
    clearTimeout(end)
  }
}
