/** Who has the controller: the game, or a window of the layer. */

/** Whose window steers by the controller just now; the page sees nothing pressed meanwhile. */
export type Owner = 'remap' | 'keyboard' | 'takeover'
