/** The state of a page's controller layer. There is one record a page, and every topic's functions take it. */

import type { Direction } from './names.ts'
import type { PadNormal } from './normal.ts'
import type { Config } from './options.ts'
import type { Candidate, Keyboard, Owner, RemapWindow, Takeover } from './owner.ts'
import { newPress, type Press } from './pointer.ts'
import type { Snapshot } from './snapshot.ts'
import { createSteering, type Steering } from './steering.ts'

export interface Layer extends Config {
  /** Missing where the browser doesn't let its pads be replaced. */
  readonly normal: PadNormal | undefined
  enabled: boolean
  running: boolean
  /** Whether the page is being played by controller. */
  padMode: boolean
  /** A mouse or a finger has taken over, until the controller is used again. */
  yielded: boolean

  /** Of the frame that runs, in milliseconds. */
  time: number
  /** Seconds since the frame before. */
  step: number
  /** How many pads there were in the last frame. */
  pads: number
  /** All pads as one, now and a frame ago; equal as long as only what is down gets noted. */
  now: Snapshot
  before: Snapshot
  /** The next frame only notes what is down. */
  fresh: boolean
  /** The direction that windows of the layer step in, and when it is due again. */
  readonly repeat: { direction: Direction | null; at: number }

  /** See `hold.ts`: only `handOver` writes it. */
  owner: Owner | null
  keyboard: Keyboard | null
  remap: RemapWindow | null
  takeover: Takeover | null
  candidate: Candidate | null
  /** When the windows on the page are looked at next. */
  nextCheck: number

  /** What the ring lies around. */
  ring: Element | null
  /** The window that the ring doesn't leave. */
  scope: Element | null
  /** Where it came from into the windows that are open. */
  origins: Origin[]

  /** How many controller inputs hold down a key of the page. */
  readonly keys: Map<string, number>
  /** What A presses with at the cursor and in the ring. */
  readonly pointer: Press
  /** Presses of buttons on the screen, by the controller buttons that hold them. */
  readonly screenPresses: Map<number, ScreenPress>
  readonly cursor: Cursor
  readonly steering: Steering
  /** When the last new direction was pressed, on the cross or the left stick. */
  lastDirection: number
  /** When any other button was pressed last. */
  lastPress: number
}

export interface Cursor {
  /** It starts in the middle of the page. */
  x: number | null
  y: number
  /** Milliseconds; 0 while it is hidden. */
  until: number
  /** What took the press that is under way. */
  target: Element | null
}

/** Where the ring was before it went into a window, so that it can go back there. */
export interface Origin {
  readonly from: Element
  readonly win: Element
}

/** A button on the screen that a controller button holds. */
export interface ScreenPress {
  readonly press: Press
  readonly element: Element | null
}

const NOTHING: Snapshot = {
  buttons: [],
  stick: [false, false, false, false],
  left: { x: 0, y: 0 },
  right: { x: 0, y: 0 },
}

export const createLayer = (config: Config, normal?: PadNormal): Layer => ({
  ...config,
  normal,
  enabled: true,
  running: false,
  padMode: false,
  yielded: false,
  time: 0,
  step: 0,
  pads: 0,
  now: NOTHING,
  before: NOTHING,
  fresh: true,
  repeat: { direction: null, at: 0 },
  owner: null,
  keyboard: null,
  remap: null,
  takeover: null,
  candidate: null,
  nextCheck: 0,
  ring: null,
  scope: null,
  origins: [],
  keys: new Map(),
  pointer: newPress(1),
  screenPresses: new Map(),
  steering: createSteering(),
  cursor: { x: null, y: 0, until: 0, target: null },
  lastDirection: Number.NEGATIVE_INFINITY,
  lastPress: Number.NEGATIVE_INFINITY,
})
