/** Runs something after all that a page does in a frame, whichever of its callbacks comes last. */

type Callback = (time: number) => void

/** Numbers of requests begin here, so that they never meet those given out before this script. */
const FIRST = 1_000_000_000

export function afterEachFrame(
  pass: Callback,
  page: Pick<Window, 'requestAnimationFrame' | 'cancelAnimationFrame'> = window,
): void {
  const request = page.requestAnimationFrame.bind(page)
  const cancel = page.cancelAnimationFrame.bind(page)
  let waiting = new Map<number, Callback>()
  let running = new Map<number, Callback>()
  let next = FIRST
  /** The browser's frame stays on its way when the page takes back all that waits for it. */
  let coming = false

  page.requestAnimationFrame = callback => {
    if (!coming) request(runFrame)
    coming = true
    waiting.set(++next, callback)
    return next
  }
  page.cancelAnimationFrame = id => {
    if (!waiting.delete(id) && !running.delete(id)) cancel(id)
  }

  function runFrame(time: number): void {
    coming = false
    running = waiting
    waiting = new Map()
    let drawn = false
    for (const [id, callback] of running) {
      // a map leaves out what an earlier callback has cancelled
      running.delete(id)
      drawn = true
      try {
        callback(time)
      } catch (error) {
        reportError(error)
      }
    }
    if (drawn) pass(time)
  }
}
