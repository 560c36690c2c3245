/** Players whom this device's player doesn't want to hear of. */
import { isObject, parsed, store, stored } from '../../cloud/shared/local-store.ts'

const HIDDEN = 'velmora-chat-block'

export function hiddenPlayers(): Set<string> {
  const known = parsed(stored(HIDDEN))
  return new Set(isObject(known) ? Object.keys(known) : [])
}

export const keepHidden = (players: ReadonlySet<string>): void =>
  store(HIDDEN, JSON.stringify(Object.fromEntries(Array.from(players, uid => [uid, 1]))))
