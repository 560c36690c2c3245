/** What the controller is holding down on a page that the layer steers. */
import type { Ways } from './options.ts'

export interface Steering {
  /** When the page last handled an arrow key: then it has a selection of its own. */
  arrowHandled: number
  /** The keys that went down, by the buttons that hold them. */
  keys: Map<number, readonly string[]>
  /** When the held directions of the cross move the ring again. */
  repeats: Ways<number>
  /** When the button was pressed that reaches the buttons on the screen. */
  hudSince: number | null
}

const { POSITIVE_INFINITY: NEVER } = Number

export const createSteering = (): Steering => ({
  arrowHandled: Number.NEGATIVE_INFINITY,
  keys: new Map(),
  repeats: [NEVER, NEVER, NEVER, NEVER],
  hudSince: null,
})
