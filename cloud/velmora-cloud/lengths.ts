/** How much there is in a game, told by the length of its saves: enough to tell weeks of play from ten minutes. */
import type { SaveEntry } from '../shared/account.ts'

const muchLonger = 2

/** Characters. A level or a score is no longer after weeks, and what lies beside it must not come from another game. */
export const telling = 100

export const outweighs = (length: number, other: number): boolean => length > muchLonger * other

/** A removed save is as long as an empty one, or none. */
export const lengthOf = (save: SaveEntry | undefined): number => save?.v?.length ?? 0

export const lengthOfAll = (saves: ReadonlyMap<string, SaveEntry>): number =>
  [...saves.values()].reduce((length, save) => length + lengthOf(save), 0)
