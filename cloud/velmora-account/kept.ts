/** The browser's storage; where it is refused or full, a value is kept for as long as the page lives. */
const here = new Map<string, string>()

export function read(key: string): string {
  try {
    return here.get(key) ?? localStorage.getItem(key) ?? ''
  } catch {
    return ''
  }
}

export function write(key: string, value: string): void {
  here.delete(key)
  try {
    localStorage.setItem(key, value)
  } catch {
    here.set(key, value)
  }
}

export function remove(...keys: string[]): void {
  for (const key of keys) {
    here.delete(key)
    try {
      localStorage.removeItem(key)
    } catch {
      // refused, so nothing was stored
    }
  }
}

/** True the first time it is asked in this browser tab. */
export function firstInTab(key: string): boolean {
  try {
    if (sessionStorage.getItem(key)) return false
    sessionStorage.setItem(key, '1')
  } catch {
    // without the note it is the first time on every page
  }
  return true
}

export function forgetInTab(key: string): void {
  try {
    sessionStorage.removeItem(key)
  } catch {
    // refused, so nothing was stored
  }
}
