/** The game's emblem and logo, and the painted pictures of its loading screens. */
export { emblemSVG } from './brand/emblem.ts'
export { LOAD_TIPS } from './brand/load-tips.ts'
export { logo } from './brand/logo.ts'
export { sparks } from './brand/sparks.ts'
export { townArt } from './brand/town-art.ts'
export { townCard } from './brand/town-card.ts'
