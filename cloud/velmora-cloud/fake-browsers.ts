/**
 * Browsers with their pages, the network and the time, all in one process: the whole cloud-save script runs
 * in them, and hours pass in a moment. Each page has page globals, a clock and a store of its own; which page
 * a piece of code belongs to is carried along from call to call.
 */
import { AsyncLocalStorage } from 'node:async_hooks'

/** What becomes of one request. All times in milliseconds. */
export interface Fate {
  /** Until the request arrives. */
  out: number
  /** Until the answer arrives. */
  back: number
  /** On the way there or back, with an error or without any word. */
  lost?: 'request' | 'answer' | 'request, silently' | 'answer, silently'
  /** The service refuses with this status. */
  refused?: number
  /** It arrives although its page is gone and asked for nothing of that kind. */
  outlives?: boolean
}

export interface Call {
  url: URL
  method: string
  token: string
  body: string
}

export interface Answer {
  status: number
  body: object
}

/** What the pages have to do with. */
export interface Outside {
  serve(call: Call): Answer
  fateOf(call: Call): Fate
  /** A page wrote or removed an item that was there before. */
  replaced(page: Page, key: string, before: string): void
}

interface Task {
  at: number
  page: Page | null
  work(): void
}

type Scope = Record<string, unknown>

const running = new AsyncLocalStorage<{ scope: Scope; now(): number }>()

export class World {
  now = Date.UTC(2026, 0, 1)
  readonly devices: Device[] = []
  readonly #tasks: Task[] = []

  constructor(readonly outside: Outside) {}

  /** Runs something later, unless its page is gone by then. */
  later(delay: number, work: () => void, page: Page | null = null): Task {
    const task = { at: this.now + Math.max(0, delay), page, work }
    const next = this.#tasks.findIndex(({ at }) => at > task.at)
    this.#tasks.splice(next < 0 ? this.#tasks.length : next, 0, task)
    return task
  }

  drop(task: Task): void {
    const at = this.#tasks.indexOf(task)
    if (at >= 0) this.#tasks.splice(at, 1)
  }

  async pass(time: number): Promise<void> {
    const end = this.now + time
    await settled()
    while (this.#tasks[0] && this.#tasks[0].at <= end) {
      const { at, page, work } = this.#tasks.shift()!
      if (page && !page.open) continue
      this.now = at
      if (page) page.run(work)
      else work()
      await settled()
    }
    this.now = end
  }
}

/** All that can happen without time passing has happened. */
const settled = () => new Promise(setImmediate)

export class Device {
  /** How far its clock is off, in milliseconds. */
  clock = 0
  online = true
  readonly items = new Map<string, string>()
  readonly pages: Page[] = []

  constructor(
    readonly world: World,
    readonly name: string,
  ) {
    world.devices.push(this)
  }

  /** `start` runs as the page's scripts do; each later start of the page begins with it, too. */
  openPage(start: (page: Page) => void): Page {
    const page = new Page(this, start)
    this.pages.push(page)
    page.run(() => start(page))
    return page
  }
}

export class Page {
  open = true
  readonly #events = new EventTarget()
  /** Node knows no phases: what is added while these listen would miss the event that they hear. */
  readonly #captured = new EventTarget()
  readonly #document: EventTarget & { visibilityState: string }
  readonly scope: Scope

  constructor(
    readonly device: Device,
    readonly start: (page: Page) => void,
  ) {
    const { world } = device
    const events = this.#events
    this.#document = Object.assign(new EventTarget(), {
      visibilityState: 'visible',
      body: {},
      head: { append() {} },
      createElement: () => Object.assign(new EventTarget(), { append() {}, dataset: {} }),
    })
    const window = { top: null as unknown }
    window.top = window
    this.scope = {
      window,
      document: this.#document,
      location: { hash: '', reload: () => world.later(20, () => this.reload(), this) },
      localStorage: this.#openStore(),
      addEventListener: (type: string, hear: () => void, options?: AddEventListenerOptions) =>
        (options?.capture ? this.#captured : events).addEventListener(type, hear, options),
      dispatchEvent: events.dispatchEvent.bind(events),
      BeforeUnloadEvent: class {},
      fetch: (address: string, options?: RequestInit) => this.#fetch(address, options),
      setTimeout: (work: () => void, delay = 0) => world.later(delay, work, this),
      clearTimeout: (task?: Task) => task && world.drop(task),
      setInterval: (work: () => void, every: number) => {
        const again = () => {
          world.later(every, again, this)
          work()
        }
        world.later(every, again, this)
      },
      VelmoraCloud: undefined,
      VelmoraAccount: undefined,
    }
  }

  get visible(): boolean {
    return this.#document.visibilityState === 'visible'
  }

  /** Finer than a real clock: here, much more happens within one millisecond. */
  now = (): number => this.device.world.now + this.device.clock

  run<T>(work: () => T): T {
    return running.run(this, work)
  }

  show(visible: boolean): void {
    this.#document.visibilityState = visible ? 'visible' : 'hidden'
    this.run(() => this.#document.dispatchEvent(new Event('visibilitychange')))
  }

  /** Killed, a page hears nothing of its end. */
  async close(killed = false): Promise<void> {
    for (const listeners of killed ? [] : [this.#captured, this.#events]) {
      this.run(() => listeners.dispatchEvent(new Event('pagehide')))
    }
    await settled()
    this.open = false
    this.device.pages.splice(this.device.pages.indexOf(this), 1)
  }

  async reload(): Promise<void> {
    await this.close()
    this.device.openPage(this.start)
  }

  /** The hook of the cloud-save script sits on the prototype, so every page has one of its own. */
  #openStore(): object {
    const { items, pages, world } = this.device
    const changed = (key: string, before?: string) => {
      if (before !== undefined) world.outside.replaced(this, key, before)
      for (const other of pages.filter(other => other !== this)) {
        const event = Object.assign(new Event('storage'), { key, storageArea: other.scope['localStorage'] })
        world.later(1, () => other.#events.dispatchEvent(event), other)
      }
    }
    class PageStorage {
      get length() {
        return items.size
      }
      key(at: number) {
        return [...items.keys()][at] ?? null
      }
      getItem(key: string) {
        return items.get(key) ?? null
      }
      setItem(key: string, value: string) {
        const before = items.get(key)
        if (before === value) return
        items.set(key, value)
        changed(key, before)
      }
      removeItem(key: string) {
        const before = items.get(key)
        if (items.delete(key)) changed(key, before)
      }
    }
    return new PageStorage()
  }

  #fetch(
    address: string,
    options: RequestInit = {},
  ): Promise<Pick<Response, 'ok' | 'status' | 'json' | 'text'>> {
    const { device } = this
    const { world } = device
    const headers = options.headers as Record<string, string>
    const call: Call = {
      url: new URL(address),
      method: options.method ?? 'GET',
      token: headers['Authorization']?.slice('Bearer '.length) ?? '',
      body: String(options.body ?? ''),
    }
    return new Promise((resolve, reject) => {
      const fail = () => reject(new TypeError('Failed to fetch'))
      options.signal?.addEventListener('abort', fail)
      if (!device.online) {
        world.later(5, fail, this)
        return
      }
      const { out, back, lost, refused, outlives } = world.outside.fateOf(call)
      world.later(out, () => {
        if (!this.open && !options.keepalive && !outlives) return
        if (lost === 'request') world.later(back, fail, this)
        if (lost?.startsWith('request')) return
        const { status, body } = refused ? { status: refused, body: {} } : world.outside.serve(call)
        if (lost === 'answer') world.later(back, fail, this)
        if (lost) return
        const text = JSON.stringify(body)
        const answer = {
          ok: status < 300,
          status,
          json: async () => JSON.parse(text),
          text: async () => text,
        }
        world.later(back, () => resolve(answer), this)
      })
    })
  }
}

/** The page whose code runs just now. */
export const thisPage = () => running.getStore() as Page

/** Runs a service, which would write its data to the disk from time to time; nobody reads that here. */
export const asService = <T>(work: () => T): T => running.run(service, work)

const service = { scope: { setTimeout() {} }, now: () => 0 }

/** From now on, page globals are those of the page whose code asks for them. */
export function installPages(): void {
  const outside = globalThis as unknown as Scope
  for (const name of pageGlobals) {
    const own = outside[name]
    const scope = () => running.getStore()?.scope ?? {}
    Object.defineProperty(globalThis, name, {
      configurable: true,
      get: () => (name in scope() ? scope()[name] : own),
      set(value) {
        scope()[name] = value
      },
    })
  }
  const { now } = Date
  Date.now = () => running.getStore()?.now() ?? now()
}

const pageGlobals = [
  'BeforeUnloadEvent',
  'VelmoraAccount',
  'VelmoraCloud',
  'addEventListener',
  'clearTimeout',
  'dispatchEvent',
  'document',
  'fetch',
  'localStorage',
  'location',
  'setInterval',
  'setTimeout',
  'window',
]
