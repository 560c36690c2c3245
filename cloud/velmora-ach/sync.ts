/** Where a player's achievements are kept: on the device, and in a document that all devices share. */
import type {
  AchievementEvaluation,
  AchievementState,
  GameAchScript,
  GameFacts,
  OwnCount,
  RunOptions,
} from '../shared/ach.ts'
import type { BoardScript } from '../shared/board.ts'
import { type CatalogEntry, prefixesOf } from '../shared/catalog.ts'
import { isRecent, parsed, store, stored } from '../shared/local-store.ts'
import { dayNum } from '../velmora-engage/days.ts'
import { evaluate } from './evaluate.ts'
import { merge, sameState } from './state.ts'

const STATE = 'velmora-ach'
const PUSHED = 'velmora-ach-pushed'
const SUMMARY = 'lx-ach'
/** Milliseconds between two pushes from inside games. */
const PUSH_EVERY = 900_000

/** With what the games' pages and the live streams have noted since. */
export function loadState(): AchievementState {
  const traces = { ...(parsed(stored('velmora-seen')) as object | undefined), t: undefined }
  return merge(merge(parsed(stored(STATE)), traces), parsed(stored('velmora-tiktok')))
}

const save = (state: AchievementState): void => store(STATE, JSON.stringify(state))

export function collect(games: readonly CatalogEntry[], board: BoardScript): GameFacts[] {
  return games.flatMap(game => {
    if (!game.cloud?.game) return []
    const prefixes = prefixesOf(game)
    const pairs = prefixes.length > 0 ? board.localPairs(prefixes) : []
    const id = game.cloud.game
    return [{ id, multi: game.multiplayer === true, played: pairs.length > 0, vals: board.values(id, pairs) }]
  })
}

/** What this device's saves add to the state. */
function extrasOf(
  games: readonly GameFacts[],
  own: Readonly<Record<string, Pick<OwnCount, 'unlocked'>>>,
  now: number,
): Pick<AchievementState, 'v' | 'gu'> {
  return {
    v: Object.fromEntries(
      games.map(({ id, vals }) => [id, Object.fromEntries(vals.map(({ id: board, v }) => [board, v]))]),
    ),
    gu: Object.fromEntries(
      Object.entries(own).flatMap(([game, { unlocked }]) =>
        Object.entries(unlocked).map(([id, time]) => [`${game}:${id}`, time > 1 ? time : now]),
      ),
    ),
  }
}

export function run(
  games: readonly CatalogEntry[],
  board: BoardScript,
  { own = {}, cloud = false, board: shared = false }: RunOptions = {},
): AchievementEvaluation {
  const now = Date.now()
  const facts = collect(games, board)
  const state = merge(loadState(), extrasOf(facts, own, now))
  const result = evaluate({ games: facts, state, own, cloud, board: shared, today: dayNum() }, now)
  save(result.state)
  const summary = JSON.stringify({ d: result.done, t: result.total })
  store(SUMMARY, summary)
  globalThis.VelmoraAccount?.pushSummary?.(SUMMARY, summary)
  return result
}

async function share(
  board: BoardScript,
  local: AchievementState,
): Promise<{ state: AchievementState; saved: boolean }> {
  let document: unknown
  try {
    document = await board.getUserDoc('ach')
  } catch {
    // written unread, it would wipe what other devices know
    return { state: local, saved: false }
  }
  // games may have gone on meanwhile
  const state = merge(merge(loadState(), local), document)
  save(state)
  if (document && sameState(document, state)) return { state, saved: true }
  try {
    await board.putUserDoc('ach', state)
    return { state, saved: true }
  } catch {
    return { state, saved: false }
  }
}

export const sync = (board: BoardScript) => share(board, loadState())

export async function pushGame(game: string, board: BoardScript, gameAch?: GameAchScript): Promise<void> {
  if (isRecent(stored(PUSHED), PUSH_EVERY)) return
  const pairs = board.localPairs()
  const own = gameAch?.collectOne(game)
  const facts = [{ id: game, multi: false, played: true, vals: board.values(game, pairs) }]
  const local = merge(loadState(), extrasOf(facts, own ? { [game]: own } : {}, Date.now()))
  save(local)
  await share(board, local)
  store(PUSHED, String(Date.now()))
}

export function markChallenge(day: number): number {
  const state = merge(loadState(), { h: [day] })
  save(state)
  return state.h.length
}
