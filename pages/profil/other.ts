/** The profile of the player whose link was opened. */
import type { CloudAccount } from '../../cloud/shared/account.ts'
import { part } from '../kit/page.ts'
import { post } from '../kit/requests.ts'
import { failure } from '../kit/texts.ts'
import { toast } from '../kit/toast.ts'
import type { Invite } from './friends.ts'
import { type Games, gameChoice, getOther, type Profile, summaryOf } from './profiles.ts'

const target = (new URLSearchParams(location.search).get('u') ?? '').replace(/[^A-Za-z\d]/g, '').slice(0, 128)

export async function showOther(
  { uid }: CloudAccount,
  games: Games,
  invite: Invite,
  befriended: () => unknown,
  current: () => boolean,
): Promise<void> {
  if (!target || target === uid) return
  const buttons = [part<HTMLButtonElement>('befriend'), part<HTMLButtonElement>('invite')] as const
  for (const button of buttons) button.hidden = true
  part('otherChoice').replaceChildren()
  part('otherErr').textContent = ''
  part('other').hidden = false

  let profile: Profile | null
  try {
    profile = await getOther(target)
  } catch {
    if (current()) part('otherName').textContent = 'Profil gerade nicht abrufbar'
    return
  }
  if (!current()) return
  part('otherAvatar').textContent = profile?.e || '🙂'
  part('otherName').textContent = profile?.n ?? 'Profil nicht gefunden'
  part('otherSummary').textContent = profile
    ? summaryOf(profile)
    : 'Dieser Spieler hat (noch) kein Profil veröffentlicht.'
  const favourites = profile ? games.favourites(profile) : ''
  part('otherGames').textContent = favourites && `Lieblingsspiele: ${favourites}`
  if (!profile) return

  const { n: name } = profile
  const [befriend, ask] = buttons
  for (const button of buttons) button.hidden = false
  befriend.onclick = async () => {
    const engage = globalThis.VelmoraEngage!
    const { FS } = globalThis.VelmoraCloud!
    try {
      const answer = await post(engage.commitUrl(FS), engage.friendBody(FS, uid, target, name))
      if (!answer.ok) throw new Error('Hinzufügen nicht möglich')
      toast(`➕ ${name} ist jetzt in deiner Freundesliste.`)
      befriended()
    } catch (error) {
      part('otherErr').textContent = failure(error)
    }
  }
  const choice = gameChoice(games)
  ask.onclick = () => {
    // the first press asks for the game
    if (choice.isConnected) invite(target, name, choice.value)
    else part('otherChoice').append(choice)
  }
}
