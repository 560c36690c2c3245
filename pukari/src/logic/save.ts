/** The player's progress: what it holds and how it is kept, repaired, brought over and passed on. */
export * from './save/record.ts'
