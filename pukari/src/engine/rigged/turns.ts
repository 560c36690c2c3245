/** Puts figures together one after the other, so that a town full of people doesn't stop the page. */
import { nextFrame } from '../pace.ts'

/** Milliseconds of a frame that may go into it. */
const SHARE = 10

let last: Promise<unknown> = Promise.resolve()
let spent = 0

/** Builds as soon as it is this one's turn: at once when nobody else waits. */
export function inTurn(build: () => void): Promise<void> {
  const turn = last.then(async () => {
    if (spent >= SHARE) await nextFrame()
    const began = performance.now()
    if (spent === 0) {
      nextFrame().then(() => {
        spent = 0
      })
    }
    build()
    spent += Math.max(0.01, performance.now() - began)
  })
  last = turn.catch(() => {})
  return turn
}
