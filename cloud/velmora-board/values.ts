/** The values of a game's boards, from what the device has saved. */
import type { BoardValue, SavedPair } from '../shared/board.ts'
import { type Detected, detect } from './detect.ts'
import { readValue } from './read-value.ts'
import { boardsFor, isAuto } from './registry.ts'

let last: { pairs: readonly SavedPair[]; found: Detected } | undefined

/** Games ask every few seconds, and mostly nothing has changed. */
function detectAgain(pairs: readonly SavedPair[]): Detected {
  const known = last?.pairs
  const same =
    known?.length === pairs.length && pairs.every(([k, v], i) => known[i]![0] === k && known[i]![1] === v)
  if (!last || !same) last = { pairs, found: detect(pairs) }
  return last.found
}

export function values(game: string, pairs: readonly SavedPair[]): BoardValue[] {
  const found: Partial<Record<string, number>> = isAuto(game) ? detectAgain(pairs) : {}
  return boardsFor(game).flatMap(({ id, order, key, path, agg }) => {
    const v = isAuto(game) ? found[id] : readValue(pairs.find(([name]) => name === key)?.[1], path, agg)
    return v === undefined || v === null ? [] : [{ id, order, v }]
  })
}
