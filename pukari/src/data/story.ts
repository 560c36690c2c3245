/**
 * The story's words. What every scene hangs on: the sixteen lights shine where people and creatures trust
 * each other. Varga, who once sat in the dark as a child, sees them fade and locks creatures up to save the
 * light; each cage dims it further. Professor Ulme never answered her letter. Brix wanted to build a
 * bedside lamp. Rian's Laternchen shows the truth long before anybody says it.
 */
export { CHAPTERS, INTRO_SLIDES } from './story/chapters.ts'
export type * from './story/dialogue.ts'
export { CREDITS, LEAGUE_FINALE, SUBTITLE } from './story/finale.ts'
export { GUILD_SCENES } from './story/guild-scenes.ts'
export { playerText } from './story/player-text.ts'
export { type Journey, professorLines } from './story/professor-lines.ts'
export { PROFESSORS } from './story/professors.ts'
export { RIVAL, type Rival, type RivalMeeting } from './story/rival.ts'
export { ULME } from './story/ulme.ts'
