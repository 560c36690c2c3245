/** Lets long builds run without stopping the page: a few milliseconds of work in each frame. */

/** To be awaited between two short pieces of work. It waits only when the frame has been worked on for long enough. */
export type Pace = () => Promise<void>

/** Milliseconds of work after which a frame is let go. */
const SHARE = 14

/** For builds that nobody watches: it never waits. */
export const atOnce: Pace = async () => {}

/** Milliseconds. */
const LONGEST_FRAME = 40

/** No work waits for graphics that fall behind, nor in a tab that nobody looks at. */
export const nextFrame = () =>
  new Promise<void>(resolve => {
    requestAnimationFrame(() => resolve())
    setTimeout(resolve, LONGEST_FRAME)
  })

export function paced(frame = nextFrame, now = () => performance.now()): Pace {
  let began = now()
  return async () => {
    if (now() - began < SHARE) return
    await frame()
    began = now()
  }
}
