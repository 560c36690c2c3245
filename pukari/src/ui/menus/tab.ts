/** A page of the pause menu. */
import type { Game } from '../game.ts'
import type { Children } from '../ui.ts'

/** `redraw` puts the tab anew; the key names who gets the focus, see `LiveScreen`. */
export type TabView = (game: Game, redraw: (key?: string) => void) => Children
