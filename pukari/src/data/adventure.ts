/** What happens beside the main story: the guild on every path, the regions' first sights, the agent. */
export { AMBUSHES, type AmbushScene } from './adventure/ambushes.ts'
export { ARRIVALS } from './adventure/arrivals.ts'
export { type Agent, JUNA } from './adventure/juna.ts'
export { PUZZLE_TIPS } from './adventure/puzzle-tips.ts'
