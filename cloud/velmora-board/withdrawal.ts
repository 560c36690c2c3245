/** Ends the consent, and with it every entry that bears the player's name. */
import type { CatalogEntry } from '../shared/catalog.ts'
import { dayNum } from '../velmora-engage/days.ts'
import { saveProfile } from './consent.ts'
import { dayPath, deleteLeft, entryPath, forgetSent, leftOf, noteLeft } from './left.ts'
import { cloud, signedIn } from './player.ts'
import { boardId, isAuto, REG, SLOTS } from './registry.ts'

/** Entered in the daily challenge on a device that has not told the others yet. */
const RECENT_DAYS = 31
/** By the player's clock it may be tomorrow already; the database takes entries for so many days to come. */
const DAYS_AHEAD = 2

/** Fails when entries are left; the next visit goes on with them. `told` hears which share of them is gone. */
export async function removeAll(
  games: readonly CatalogEntry[],
  told?: (share: number) => void,
): Promise<void> {
  const account = await signedIn()
  const { uid } = account
  noteLeft(uid, [...new Set([...leftOf(uid), ...publicPlaces(games, uid)])])
  // from here on the cloud takes nothing more, whichever device sends it
  await saveProfile(false, '')
  await deleteLeft(account, told)
  forgetSent()
}

/** Wherever a player's name may stand beside a value. */
export const publicPlaces = (games: readonly CatalogEntry[], uid: string): string[] => [
  ...boardsOf(games).map(board => entryPath(board, uid)),
  ...recentDays().map(day => dayPath(day, uid)),
]

function boardsOf(games: readonly CatalogEntry[]): string[] {
  const curated = Object.entries(REG).flatMap(([game, boards]) => boards.map(board => boardId(game, board)))
  const automatic = [...games.map(game => game.cloud?.game), cloud()?.game]
    .filter(game => game && isAuto(game))
    .flatMap(game => SLOTS.map(board => boardId(game!, board)))
  return [...curated, ...automatic]
}

function recentDays(): number[] {
  const today = new Date()
  const [year, month, date] = [today.getFullYear(), today.getMonth(), today.getDate()]
  return Array.from({ length: DAYS_AHEAD + RECENT_DAYS }, (_, ago) =>
    dayNum(new Date(year, month, date + DAYS_AHEAD - ago)),
  )
}
