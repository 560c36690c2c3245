/** All public profiles, to look through and to search. */
import { type Html, html } from '../shared/html.ts'
import { card, draw, dur, type View } from './frame.ts'
import { call } from './portal.ts'
import type { RadioProfileListItem } from './records.ts'

const TITLE = 'Nutzerliste 👥'
const TYPING = 350

export async function showList(view: View): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined
  let latest = 0
  await open('', 1)

  async function open(search: string, page: number): Promise<void> {
    const asked = ++latest
    const qs = `q=${encodeURIComponent(search)}&page=${page}`
    const answer = await call('pubprofiles_list', { qs }).catch(() => null)
    if (asked !== latest || !view.current()) return
    if (answer?.http !== 200)
      return draw(view, TITLE, card('Die Liste konnte gerade nicht geladen werden.'), 'list')

    // what was typed while the answer was on its way stays
    const before = view.host.querySelector<HTMLInputElement>('#sdp-q')
    const typing = before !== null && before === document.activeElement
    const typed = before?.value ?? search
    const items = Array.isArray(answer['items']) ? (answer['items'] as RadioProfileListItem[]) : []
    const none = `Noch keine öffentlichen Profile${search ? ' zu dieser Suche' : ''}.`
    const found = items.length > 0 ? html`<div class="sdp-grid">${items.map(entry)}</div>` : card(none)
    draw(
      view,
      TITLE,
      html`<div class="sdp-card"><input id="sdp-q" type="search" placeholder="Spitzname suchen …" aria-label="Suche" value="${typed}" autocomplete="off"></div>
      ${found}${pages(page, Number(answer['page']), Number(answer['pages']))}`,
      'list',
    )
    listen(search, typing)
  }

  function listen(search: string, typing: boolean): void {
    const field = view.host.querySelector<HTMLInputElement>('#sdp-q')!
    if (typing) {
      field.focus()
      field.setSelectionRange(field.value.length, field.value.length)
    }
    field.addEventListener('input', () => {
      clearTimeout(timer)
      timer = setTimeout(() => open(field.value, 1), TYPING)
    })
    for (const button of view.host.querySelectorAll<HTMLElement>('[data-sdp-page]')) {
      button.addEventListener('click', () => open(search, Number(button.dataset['sdpPage'])))
    }
  }
}

function entry({ slug, nick, avatar, bio, rach, sec, top }: RadioProfileListItem): Html {
  const facts = [
    rach?.rank && `🦊 ${rach.rank}`,
    sec !== undefined && `⏱ ${dur(sec)}`,
    top && `🎧 ${top.n}`,
  ].filter(Boolean)
  const lines = [facts.join(' · '), bio].filter(Boolean).map(line => html`<small>${line}</small>`)
  return html`<button type="button" class="sdp-item" data-sdp-open="${slug}"><span class="sdp-av" aria-hidden="true">${avatar || '🙂'}</span><span><b>${nick}</b>${lines}</span></button>`
}

function pages(asked: number, page: number, count: number): Html {
  if (!(count > 1)) return html``
  const button = (to: number, label: string, off: boolean) =>
    html`<button type="button" class="sdp-btn" data-sdp-page="${to}"${off ? html` disabled` : html``}>${label}</button>`
  return html`<div class="sdp-row">${button(asked - 1, '← Zurück', asked <= 1)} Seite ${page} von ${count} ${button(asked + 1, 'Weiter →', asked >= count)}</div>`
}
