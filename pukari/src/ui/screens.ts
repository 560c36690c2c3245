/** The screens before an adventure begins, and the wardrobe. */
export type { CreatorResult } from './game.ts'
export { type CreatorOptions, creatorScreen } from './screens/creator.ts'
export { introSlides } from './screens/intro.ts'
export { slotScreen } from './screens/slots.ts'
export { starterPreview } from './screens/starter.ts'
export { type TitleActions, titleScreen } from './screens/title.ts'
