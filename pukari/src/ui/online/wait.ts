/** Waiting for others, but not for ever. */

/** Null when it takes longer than `ms`. */
export function within<T>(ms: number, promise: Promise<T>): Promise<T | null> {
  let timer: ReturnType<typeof setTimeout>
  const limit = new Promise<null>(resolve => {
    timer = setTimeout(resolve, ms, null)
  })
  return Promise.race([promise, limit]).finally(() => clearTimeout(timer))
}
