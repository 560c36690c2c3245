/** Speech is an extra: where a browser refuses a part of it, the page goes on without. */
export function attempt<T>(action: () => T): T | undefined {
  try {
    return action()
  } catch {
    return undefined
  }
}
