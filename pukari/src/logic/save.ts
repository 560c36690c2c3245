/** The player's progress: what it holds and how it is kept, repaired, brought over and passed on. */
export { cleanMonster } from './save/creature.ts'
export { isLegacy, migrateV1 } from './save/legacy.ts'
export { everyone, fillTeam } from './save/owned.ts'
export * from './save/record.ts'
export * from './save/store.ts'
export { deserialize, exportJSON, importJSON, type Reading, serialize } from './save/text.ts'
export { validate } from './save/validate.ts'
