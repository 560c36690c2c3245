/** Thrown when a service of the cloud refuses a request. */
export class CloudError extends Error {
  constructor(
    message: string,
    readonly status: number,
  ) {
    super(message)
  }
}

/** Milliseconds in which an answer has to be here, its body included. */
const timeLimit = 9000

/** The answer's JSON. */
export async function request<Answer>(url: string, options: RequestInit): Promise<Answer> {
  // signals that end by themselves are unknown to older iPhones
  const giveUp = new AbortController()
  const timer = setTimeout(() => giveUp.abort(), timeLimit)
  try {
    const response = await fetch(url, { ...options, signal: giveUp.signal })
    const answer = parse(await response.text())
    // a network's filter answers with a page of its own, and nothing has been written
    if (response.ok && answer === undefined) throw new Error('No answer')
    if (response.ok) return answer as Answer
    const { message, status } = (answer as { error?: { message?: string; status?: string } })?.error ?? {}
    throw new CloudError(message || status || `HTTP ${response.status}`, response.status)
  } finally {
    clearTimeout(timer)
  }
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text || '{}')
  } catch {
    return undefined
  }
}

/** The failed request's status; undefined when no answer came. */
export const statusOf = (error: unknown): number | undefined =>
  error instanceof CloudError ? error.status : undefined

const mostTries = 6
/** Milliseconds. */
const retryPause = 1000

/** Tries again while no answer comes, since the line may break for some seconds. A failure after `limit` ms is the last one. */
export async function persist<Answer>(work: () => Promise<Answer>, limit = Infinity): Promise<Answer> {
  const began = Date.now()
  for (let tries = 1; ; tries++) {
    try {
      return await work()
    } catch (error) {
      const isLast = tries === mostTries || Date.now() - began >= limit
      if (statusOf(error) !== undefined || isLast) throw error
      await new Promise(resolve => setTimeout(resolve, retryPause))
    }
  }
}
