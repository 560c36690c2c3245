/** The player's own figure in a menu. */
import type { Look } from '../engine/characters/look.ts'
import type { Preview } from './game.ts'

/** Metres: what the view has to hold, and the height that it looks at. */
const WHOLE = { height: 1.14, middle: 1.08 }

/** Waves, with room above the hair for whatever sprouts from it. */
export function showPlayer(preview: Preview, look: Look): void {
  preview.showCharacter(look).hold('wave')
  preview.frame(WHOLE.height, WHOLE.middle)
}
