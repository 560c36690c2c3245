/** Players whom this device's player doesn't want to hear of. */
import { isObject, parsed, store, stored } from '../../cloud/shared/local-store.ts'

const HIDDEN = 'velmora-chat-block'

/** Their names; empty for whoever was hidden before names were kept. */
export function hiddenPlayers(): Map<string, string> {
  const known = parsed(stored(HIDDEN))
  const entries = isObject(known) ? Object.entries(known) : []
  return new Map(entries.map(([uid, name]) => [uid, typeof name === 'string' ? name : '']))
}

export const keepHidden = (players: ReadonlyMap<string, string>): void =>
  store(HIDDEN, JSON.stringify(Object.fromEntries(players)))
