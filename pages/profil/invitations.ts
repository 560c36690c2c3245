/** Who wants to play with the player. */
import type { CloudAccount } from '../../cloud/shared/account.ts'
import { element } from '../../cloud/shared/elements.ts'
import { confirmed } from '../kit/dialog.ts'
import { hiddenPlayers } from '../kit/hidden.ts'
import { button, part } from '../kit/page.ts'
import { api, post } from '../kit/requests.ts'
import { failure } from '../kit/texts.ts'
import { toast } from '../kit/toast.ts'
import { addressOf, type Games } from './profiles.ts'

export async function showInvitations(
  host: HTMLElement,
  { uid }: CloudAccount,
  games: Games,
  current: () => boolean,
): Promise<void> {
  const engage = globalThis.VelmoraEngage!
  const { FS } = globalThis.VelmoraCloud!
  const answer = await post(engage.invitesUrl(FS, uid), engage.invitesQuery()).catch(() => null)
  const hidden = hiddenPlayers()
  const found = answer?.ok ? engage.parseDocs(await answer.json()) : []
  const rows = found.filter(({ f }) => !hidden.has(String(f['f'])))
  if (!answer || !current()) return
  host.replaceChildren(...rows.map(({ id, f }) => entry(id, f['n'], String(f['g'] ?? ''))))
  count()

  function count(): void {
    const left = host.querySelectorAll('li:not(.empty)').length
    const badge = part('count')
    badge.textContent = String(left)
    badge.hidden = left === 0
    if (host.childElementCount === 0) host.append(element('li', { className: 'empty' }, 'Keine Einladungen.'))
  }

  function entry(id: string, name: unknown, game: string): HTMLElement {
    // whoever calls themselves something that needs hiding is nobody
    const { ok, text } = globalThis.VelmoraChatFilter!.check(globalThis.VelmoraBoard!.cleanName(name), 20)
    const from = ok ? text : 'Jemand'
    const known = games.find(game)
    const made: HTMLElement = element(
      'li',
      { className: 'tall' },
      element('span', { className: 'icon' }, '📨'),
      element(
        'span',
        { className: 'grow' },
        `${from} lädt dich zu ${known ? games.label(known) : 'einem Spiel'} ein`,
      ),
      element(
        'div',
        { className: 'line' },
        ...(known ? [element('a', { className: 'button main', href: known.path || './' }, '▶ Spielen')] : []),
        button('Verwerfen', () => dismiss(id, from, made), 'quiet'),
      ),
    )
    return made
  }

  async function dismiss(id: string, from: string, row: HTMLElement): Promise<void> {
    if (!(await confirmed(`Die Einladung von „${from}“ verwerfen?`, 'Verwerfen'))) return
    try {
      const answer = await api(addressOf(`invites/${uid}/i/${id}`), { method: 'DELETE' })
      if (!answer.ok) throw new Error('Verwerfen nicht möglich')
      row.remove()
      count()
    } catch (error) {
      toast(`⚠ ${failure(error)}`)
    }
  }
}
