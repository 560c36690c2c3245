/** The screens of online play, with a partner who never answers. */
import { Link } from '../../core/net.ts'
import type { PeerInfo } from '../../logic/link.ts'
import type { StandIn } from './stand-in.ts'

/**
 * Opens one part of online play, picked by `part`, against a fixed partner. The link it hands over
 * has a connection that drops whatever is sent and never calls a listener, so a screen that waits
 * for the partner keeps waiting.
 */
const PEER: PeerInfo = { v: 1, name: 'Mara', look: null, badges: 7, caught: 83 }

function lonelyLink(): Link {
  const link = new Link()
  const silent = { on: () => {}, send: () => {}, close: () => {} }
  return Object.assign(link, { conn: silent, role: 'host' as const, code: 'K7P2Q' })
}

export async function showOnline(game: StandIn, query: URLSearchParams): Promise<void> {
  const online = await import('../../ui/online.ts')
  const link = lonelyLink()
  const shown = {
    start: () => online.openOnline(game),
    lobby: async () => (await import('../../ui/online/lobby.ts')).lobbyLoop(game, link, PEER),
    trade: () => online.tradeFlow(game, link, PEER),
    team: () => online.battleFlow(game, link, PEER),
    scene: () => online.tradeScene(game, game.save.team[0]!, game.save.team[1]!, PEER),
    room: async () => (await import('../../ui/online/room.ts')).openRoom(game, new Link()),
    wonder: async () => (await import('../../ui/wonder.ts')).openWonderTrade(game),
  }
  const name = query.get('part') ?? 'start'
  // Not awaited, because a flow may wait for its partner without end and would hold up the page.
  // An unknown `part` shows nothing.
  if (Object.hasOwn(shown, name)) shown[name as keyof typeof shown]().catch(console.error)
}
