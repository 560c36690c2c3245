/** The games whose saves the account holds. */
import { ask } from '../../cloud/shared/ask.ts'

export interface SavedGame {
  /** The game's cloud name. */
  id: string
  /** Milliseconds; 0 for an unknown time. */
  t: number
}

/** Summaries of other pages lie beside the saves. */
const NO_GAMES = ['home', 'sandorix-portal']

/** The newest first. Fails when nobody can look, which doesn't mean that there are none. */
export async function savedGames(): Promise<SavedGame[]> {
  const cloud = globalThis.VelmoraCloud!
  const token = await cloud.serverToken()
  if (!token) throw new Error('login')
  const answer = await ask(`${cloud.API}?action=saves_list`, {
    headers: { Authorization: `Bearer ${token}` },
  })
  if (!answer.ok) throw new Error(String(answer.status))
  const { items } = await answer.json()
  return (Array.isArray(items) ? items : [])
    .map(item => ({ id: String(item?.game ?? ''), t: Number(item?.t) || 0 }))
    .filter(({ id }) => id && !id.startsWith('__') && !id.endsWith('__alt') && !NO_GAMES.includes(id))
    .sort((a, b) => b.t - a.t)
}
