/** Those whom the player follows, and who of them is in the chat. */

import type { CloudAccount } from '../../cloud/shared/account.ts'
import { counted } from '../../cloud/shared/counted.ts'
import { element } from '../../cloud/shared/elements.ts'
import { confirmed } from '../kit/dialog.ts'
import { button } from '../kit/page.ts'
import { presentPlayers } from '../kit/present.ts'
import { api, post } from '../kit/requests.ts'
import { failure } from '../kit/texts.ts'
import { toast } from '../kit/toast.ts'
import { addressOf, type Games, gameChoice, getOther } from './profiles.ts'

const NONE =
  'Noch keine Freunde – öffne den Profil-Link eines Freundes und tippe auf „Als Freund hinzufügen“.'

export type Invite = (uid: string, name: string, game: string) => Promise<void>

/** `current` tells whether the answer is still wanted. */
export async function showFriends(
  host: HTMLElement,
  { uid }: CloudAccount,
  games: Games,
  invite: Invite,
  current: () => boolean,
): Promise<void> {
  const engage = globalThis.VelmoraEngage!
  const { FS } = globalThis.VelmoraCloud!
  try {
    const [answer, present] = await Promise.all([
      post(engage.friendsUrl(FS, uid), engage.friendsQuery()),
      presentPlayers().catch(() => []),
    ])
    const inChat = new Set(present.map(({ u }) => u))
    const rows = answer.ok ? engage.parseDocs(await answer.json()) : []
    if (!current()) return
    const { mask } = globalThis.VelmoraChatFilter!
    const entries = rows.map(({ id, f }) => entry(id, mask(f['n']), inChat.has(id)))
    host.replaceChildren(...(entries.length > 0 ? entries : [element('li', { className: 'empty' }, NONE)]))
  } catch (error) {
    if (current()) toast(`⚠ ${failure(error)}`)
  }

  function entry(friend: string, stored: string, present: boolean): HTMLElement {
    const icon = element('span', { className: 'icon' }, '🙂')
    const name = element('b', {}, stored || 'Spieler')
    const about = element('small')
    const state = element('span', { className: present ? 'good' : 'soft' }, present ? '● im Chat' : '○')
    const choice = gameChoice(games)
    const made: HTMLElement = element(
      'li',
      { className: 'tall' },
      icon,
      element('div', { className: 'grow' }, name, ' ', state, element('br'), about),
      element(
        'div',
        { className: 'line' },
        choice,
        button('📨 Einladen', () => invite(friend, stored || 'Freund', choice.value)),
        button('Entfernen', () => remove(friend, name.textContent!, made), 'quiet'),
      ),
    )
    getOther(friend).then(
      profile => {
        if (!profile) return
        icon.textContent = profile.e || '🙂'
        name.textContent = profile.n || stored || 'Spieler'
        const parts = [profile.r, counted(profile.p, 'Punkt', 'Punkte'), games.favourites(profile)]
        about.textContent = parts.filter(Boolean).join(' · ')
      },
      // the stored name will do
      () => {},
    )
    return made
  }

  async function remove(friend: string, name: string, row: HTMLElement): Promise<void> {
    if (!(await confirmed(`„${name}“ aus deiner Freundesliste entfernen?`, 'Entfernen'))) return
    try {
      const answer = await api(addressOf(`friends/${uid}/f/${friend}`), { method: 'DELETE' })
      if (!answer.ok) throw new Error('Entfernen nicht möglich')
      row.remove()
      if (host.childElementCount === 0) host.append(element('li', { className: 'empty' }, NONE))
    } catch (error) {
      toast(`⚠ ${failure(error)}`)
    }
  }
}
