/** The device's storage, which may be missing or full. */
export function stored(key: string): string | null {
  try {
    return localStorage.getItem(key)
  } catch {
    return null
  }
}

export function store(key: string, value: string | null): void {
  try {
    if (value === null) localStorage.removeItem(key)
    else localStorage.setItem(key, value)
  } catch {
    // then it holds as long as the page does
  }
}

export function storedKeys(): string[] {
  try {
    return Object.keys(localStorage)
  } catch {
    return []
  }
}

/** When a player emptied the device: a game that is still open somewhere holds its save, and would put it back. */
export const EMPTIED = 'velmora-emptied'

/** Whether a noted time (ms) lies less than `ms` away. One that a clock has set far ahead must not hold for years. */
export const isRecent = (time: string | number | null, ms: number): boolean =>
  Math.abs(Date.now() - (Number(time) || 0)) < ms

/** Undefined when the text is missing or no JSON. */
export function parsed(text: string | null | undefined): unknown {
  try {
    return JSON.parse(text ?? '')
  } catch {
    return undefined
  }
}

export const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
