/** Brings files over the line: what is needed now comes first, few come at once, and what fails is tried again. */
import { Refusal } from './fetch-file.ts'

/** Somebody looks at it now, or will soon; or it comes whenever the line is free. */
export type Urgency = 'now' | 'soon' | 'ahead'

export interface Download<T> {
  /** Settles when it is here, however often it has to be tried. */
  readonly arrival: Promise<T>
  /** Asks for it, also again. Fails when this try does; another one follows by itself. */
  ask(urgency: Urgency): Promise<T>
}

const URGENCIES: readonly Urgency[] = ['now', 'soon', 'ahead']
/** One waits while so many as urgent or more urgent ones are on their way: on a slow line, all at once come late. */
const AT_ONCE: Readonly<Record<Urgency, number>> = { now: 3, soon: 2, ahead: 1 }
/** Milliseconds until a file that failed is tried again, doubled with each further failure. */
const REST = { first: 2000, longest: 30_000 }

interface Job {
  readonly load: () => Promise<void>
  urgency: Urgency
  state: 'new' | 'waiting' | 'loading' | 'resting' | 'here'
  /** When it was last asked for: what is asked for in one go has the same number. */
  wish: number
  /** How the present try ends, or how the last one did. */
  attempt: Promise<void>
  begin: () => void
  failures: number
  /** By the server, which is spared: whatever happens here, the file rests for its time. */
  refused: boolean
  /** In the page's time. */
  failed: number
  timer: ReturnType<typeof setTimeout> | undefined
}

export class Downloads {
  /** Those that somebody has asked for and that aren't here. */
  readonly #jobs = new Set<Job>()
  #wish = 0
  #planned = false

  add<T>(load: () => Promise<T>): Download<T> {
    let arrive!: (result: T) => void
    const arrival = new Promise<T>(resolve => {
      arrive = resolve
    })
    const job: Job = {
      load: async () => arrive(await load()),
      urgency: 'ahead',
      state: 'new',
      wish: 0,
      attempt: Promise.resolve(),
      begin: () => {},
      failures: 0,
      refused: false,
      failed: 0,
      timer: undefined,
    }
    return {
      arrival,
      ask: async urgency => {
        if (job.state !== 'here') this.#ask(job, urgency)
        await job.attempt
        return arrival
      },
    }
  }

  /** The line is back, so nothing rests any longer. */
  tryAgain(): void {
    for (const job of [...this.#jobs]) {
      if (job.state !== 'resting' || job.refused) continue
      job.failures = 0
      this.#queue(job)
    }
  }

  #ask(job: Job, urgency: Urgency): void {
    job.wish = this.#wish
    if (URGENCIES.indexOf(urgency) < URGENCIES.indexOf(job.urgency)) job.urgency = urgency
    if (job.state === 'new' || (urgency === 'now' && hasRested(job))) this.#queue(job)
    else this.#plan()
  }

  #queue(job: Job): void {
    clearTimeout(job.timer)
    job.state = 'waiting'
    job.attempt = new Promise<void>(begin => {
      job.begin = begin
    }).then(job.load)
    job.attempt.then(
      () => {
        job.state = 'here'
        this.#jobs.delete(job)
        // where one file comes, others may
        for (const other of [...this.#jobs]) if (hasRested(other)) this.#queue(other)
        this.#plan()
      },
      (error: unknown) => {
        job.state = 'resting'
        job.refused = error instanceof Refusal
        job.failed = performance.now()
        const rest = Math.min(REST.longest, REST.first * 2 ** job.failures++)
        job.timer = setTimeout(() => this.#queue(job), rest)
        this.#plan()
      },
    )
    this.#jobs.add(job)
    this.#plan()
  }

  /** Begins once all is known that somebody asks for in one go. */
  #plan(): void {
    if (this.#planned) return
    this.#planned = true
    queueMicrotask(() => {
      this.#planned = false
      this.#wish++
      this.#beginNext()
    })
  }

  #beginNext(): void {
    const jobs = [...this.#jobs]
    let busy = 0
    for (const urgency of URGENCIES) {
      const alike = jobs.filter(job => job.urgency === urgency)
      busy += alike.filter(({ state }) => state === 'loading').length
      const waiting = alike.filter(({ state }) => state === 'waiting')
      // the player looks at what was asked for last; all else comes in turn
      if (urgency === 'now') waiting.sort((a, b) => b.wish - a.wish)
      for (const job of waiting.slice(0, Math.max(0, AT_ONCE[urgency] - busy))) {
        job.state = 'loading'
        job.begin()
        busy++
      }
    }
  }
}

const hasRested = ({ state, refused, failed }: Job): boolean =>
  state === 'resting' && !refused && performance.now() - failed >= REST.first

/** Of the whole page. */
export const downloads = new Downloads()
globalThis.addEventListener?.('online', () => downloads.tryAgain())
