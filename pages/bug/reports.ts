/** The operator's list: bug reports, and messages of the chat that players have reported. */
import { element } from '../../cloud/shared/elements.ts'
import { baseOf } from '../../cloud/shared/firestore.ts'
import type { ReportRow } from '../../cloud/velmora-bug.ts'
import { confirmed } from '../kit/dialog.ts'
import { button, chips } from '../kit/page.ts'
import { api, post } from '../kit/requests.ts'
import { details } from './details.ts'
import { showMessage } from './reported-message.ts'

const LISTS = [
  ['bugs', '🐞 Fehler'],
  ['chat_reports', '💬 Chat-Meldungen'],
] as const

type Collection = (typeof LISTS)[number][0]

export function showReports(tabs: HTMLElement, list: HTMLElement): void {
  const bug = globalThis.VelmoraBug!
  const { FS } = globalThis.VelmoraCloud!
  let shown: Collection = 'bugs'

  async function open(collection: Collection): Promise<void> {
    shown = collection
    chips(tabs, LISTS, shown, open)
    const answer = await post(bug.rootQueryUrl(FS), bug.listQuery(collection)).catch(() => null)
    if (!answer || shown !== collection) return
    const rows = answer.ok ? bug.parse(await answer.json()) : []
    if (shown !== collection) return
    list.replaceChildren(...rows.map(row => entry(row, collection)))
    sayWhenEmpty()
  }

  function sayWhenEmpty(): void {
    if (list.childElementCount === 0) list.append(element('p', { className: 'soft' }, 'Keine Meldungen. 🎉'))
  }

  function entry(row: ReportRow, collection: Collection): HTMLElement {
    const { id, t } = row
    const close = button('✓ erledigt', async () => {
      if (!(await confirmed('Ist diese Meldung erledigt? Dann wird sie gelöscht.', 'Erledigt'))) return
      const address = `${baseOf(FS)}/${collection}/${id}`
      const answer = await api(address, { method: 'DELETE' }).catch(() => null)
      if (!answer?.ok) return
      made.remove()
      // there may be more than fit into one list
      if (list.childElementCount === 0) open(collection)
    })
    const isBug = collection === 'bugs'
    const about = isBug ? `${row.g || 'allgemein'} · ${row.c}` : `Raum ${row.room}`
    const time = t ? new Date(t).toLocaleString('de-DE') : ''
    const head = element('header', {}, element('b', {}, about), element('time', {}, time), close)
    const made = element('article', {}, head, element('p', {}, row.x), ...(isBug ? technical(row) : []))
    if (!isBug) showMessage(made, row)
    return made
  }

  open(shown)
}

const technical = ({ i, p }: ReportRow): HTMLElement[] =>
  i ? [details(`${p ? `Seite: ${p}\n` : ''}${i}`)] : []
