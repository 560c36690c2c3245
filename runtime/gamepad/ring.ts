/** The ring that jumps between the buttons of a page, and presses them. */
export { firstIn, nearest, pick } from './ring/choice.ts'
export { clearRing, drawRing } from './ring/draw.ts'
export { navigate, placeRing } from './ring/move.ts'
export { activate, firstInWin } from './ring/press.ts'
export { baseOf, below, candidates, fillsScreen, SEL, side, type Target, usable } from './ring/targets.ts'
export { backBtn, backWin, middleElement, winBox, windowAround } from './ring/win.ts'
