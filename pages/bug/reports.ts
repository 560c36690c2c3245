/** The operator's list: bug reports, and messages of the chat that players have reported. */
import { element } from '../../cloud/shared/elements.ts'
import { baseOf } from '../../cloud/shared/firestore.ts'
import type { ReportRow } from '../../cloud/velmora-bug.ts'
import { button, chips } from '../kit/page.ts'
import { api, post } from '../kit/requests.ts'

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
    const { id, t, x } = row
    const close = button('✓ erledigt', async () => {
      const address = `${baseOf(FS)}/${collection}/${id}`
      const answer = await api(address, { method: 'DELETE' }).catch(() => null)
      if (!answer?.ok) return
      made.remove()
      sayWhenEmpty()
    })
    const about = collection === 'bugs' ? `${row.g || 'allgemein'} · ${row.c}` : `Raum ${row.room}`
    const time = t ? new Date(t).toLocaleString('de-DE') : ''
    const head = element('header', {}, element('b', {}, about), element('time', {}, time), close)
    const made = element('article', {}, head, element('p', {}, x), ...details(row, collection))
    return made
  }

  open(shown)
}

function details({ i, p, u, m }: ReportRow, collection: Collection): HTMLElement[] {
  const text =
    collection === 'bugs' ? i && `${p ? `Seite: ${p}\n` : ''}${i}` : `Autor: ${u} · Nachricht: ${m}`
  if (!text) return []
  return [element('details', {}, element('summary', {}, 'Details'), element('pre', {}, text))]
}
