/** What all figures of a kit share. */

import type { Texture } from 'three'
import type { ReadColour } from './look.ts'
import type { Three } from './three.ts'

/** What all figures of a kit share. */
export interface Workshop {
  three: Three
  colour: ReadColour
  /** Made when the first hair needs it; null without a drawing canvas. */
  strands(): Texture | null
}
