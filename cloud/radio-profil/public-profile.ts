/** A profile as everybody sees it, with a way to report it. */

import { installation } from '#installation'
import { counted } from '../shared/counted.ts'
import { type Html, html } from '../shared/html.ts'
import { type Catalog, loadCatalog } from './collect.ts'
import { card, draw, dur, FAILED, inside, loading, say, type View } from './frame.ts'
import { call } from './portal.ts'
import { type PublicProfile, SECTIONS, SOCIAL } from './records.ts'

/** Whole addresses only, with nothing in them that could end an attribute. */
const SAFE = /^https:\/\/[^\s"'<>]+$/

function links(social: PublicProfile['social']): Html[] {
  return Object.entries(social ?? {}).flatMap(([network, address]) => {
    if (!Object.hasOwn(SOCIAL, network) || !SAFE.test(String(address))) return []
    const [label] = SOCIAL[network as keyof typeof SOCIAL]
    return [html`<a href="${address}" target="_blank" rel="noopener noreferrer nofollow ugc">${label} ↗</a>`]
  })
}

const gameLink = (id: string, catalog: Catalog | null): string =>
  installation.publicBase + (catalog?.get(id)?.path ?? '')

const bar = (done: unknown, total: unknown): Html => {
  const share = Math.round((100 * Number(done)) / Number(total))
  return html`<div class="sdp-bar"><i style="width:${Math.min(100, Math.max(0, share || 0))}%"></i></div>`
}

/** The numbers come from the owner's browser, so a list may be something else. */
const rowsOf = <Row>(list: readonly Row[] | undefined): readonly Row[] | undefined =>
  list && (Array.isArray(list) ? list.filter(Boolean) : [])

/** Content by part; what the owner hides is missing. */
function parts(profile: PublicProfile, catalog: Catalog | null): Html[] {
  const { gach, top, sec, rach } = profile
  const [games, stations, songs] = [rowsOf(profile.games), rowsOf(profile.stations), rowsOf(profile.songs)]
  const part = (title: string, content: Html, wide = false) =>
    html`<section class="sdp-card${wide ? ' wide' : ''}"><h2>${title}</h2>${content}</section>`
  const list = (entries: readonly Html[], none: string) =>
    entries.length > 0 ? html`<ol>${entries}</ol>` : html`<p class="mut">${none}</p>`
  return [
    games &&
      part(
        `🎮 ${SECTIONS.games}`,
        list(
          games.map(
            ({ id, t }) =>
              html`<li><a class="l" href="${gameLink(id, catalog)}" target="_blank" rel="noopener">${t}</a></li>`,
          ),
          'Noch keine Favoriten.',
        ),
      ),
    gach &&
      part(
        `🏅 ${SECTIONS.gach}`,
        Number(gach.t)
          ? html`<b>${gach.d} von ${gach.t}</b>${bar(gach.d, gach.t)}`
          : html`<p class="mut">Noch nichts freigegeben.</p>`,
      ),
    stations &&
      part(
        `📻 ${SECTIONS.stations}`,
        list(
          stations.map(({ n }) => html`<li>${n}</li>`),
          'Noch keine Favoriten.',
        ),
      ),
    top !== undefined &&
      part(`🎧 ${SECTIONS.top}`, top ? html`<b>${top.n}</b>` : html`<p class="mut">Noch keine Hörzeit.</p>`),
    sec !== undefined &&
      part(`⏱ ${SECTIONS.time}`, html`<b>${dur(sec)}</b><small>auf allen Geräten zusammen</small>`),
    rach &&
      part(
        `🦊 ${SECTIONS.rach}`,
        rach.rank
          ? html`<b>${rach.rank}</b> · Level ${rach.level}<small>${counted(Number(rach.points), 'Punkt', 'Punkte')} · ${rach.done} von ${rach.total} Stufen</small>${Number(rach.total) ? bar(rach.done, rach.total) : html``}`
          : html`<p class="mut">Noch nichts freigegeben.</p>`,
      ),
    songs &&
      part(
        `🎵 ${SECTIONS.songs}`,
        songs.length > 0
          ? html`<ul>${songs.map(({ a, t }) => html`<li><b>${t}</b> <span class="mut">– ${a}</span></li>`)}</ul>`
          : html`<p class="mut">Noch keine Songs gemerkt.</p>`,
        true,
      ),
  ].filter(made => Boolean(made)) as Html[]
}

export function profileHtml(profile: PublicProfile, catalog: Catalog | null): Html {
  const { nick, avatar, bio, social, support } = profile
  const badge = support
    ? html`<span class="sdp-pill" title="Hat Sandorix Radio ${support} mit einer Spende unterstützt">♥ Unterstützer ${support}</span>`
    : html``
  return html`<div class="sdp-hero"><span class="sdp-av" aria-hidden="true">${avatar || '🙂'}</span><div>
      <b class="name">${nick}</b> ${badge}
      ${bio ? html`<p>${bio}</p>` : html``}
      <div class="sdp-soc">${links(social)}</div>
    </div></div>
    <div class="sdp-grid">${parts(profile, catalog)}</div>
    <p class="mut">Alle Angaben sind freiwillig und stammen von der Person selbst.</p>`
}

const TO_LIST = html`<button type="button" class="sdp-btn" data-sdp-go="list">← Nutzerliste</button>`

export async function showProfile(view: View): Promise<void> {
  const { options, signedIn } = view
  const slug = options.slug ?? ''
  loading(view, 'Lade Profil …')
  const answers = await Promise.all([
    call('pubprofile_view', { qs: `n=${encodeURIComponent(slug)}` }),
    loadCatalog(options.catalogUrl),
  ]).catch(() => null)
  if (!view.current()) return
  if (!answers) return draw(view, 'Profil', card('Das Profil konnte gerade nicht geladen werden.'))
  const [answer, catalog] = answers
  if (answer.status !== 'ok') {
    const reason = answer.message || 'Dieses Profil gibt es nicht.'
    return draw(view, 'Profil', html`<div class="sdp-card"><p>${reason}</p>${TO_LIST}</div>`)
  }
  const mine = signedIn
    ? html`<button type="button" class="sdp-btn" data-sdp-go="me">Mein Profil</button>`
    : html``
  draw(
    view,
    'Profil',
    html`${profileHtml(answer['profile'] as PublicProfile, catalog)}
    <div class="sdp-row">${TO_LIST}${mine}<button type="button" class="sdp-btn" id="sdp-rep">🚩 Profil melden</button></div>
    <div class="sdp-card" id="sdp-repbox" hidden>
      <label>Was ist nicht in Ordnung?<textarea id="sdp-reason" rows="2" maxlength="200" placeholder="z. B. Beleidigung, Spam, unpassender Link"></textarea></label>
      <button type="button" class="sdp-btn pri" id="sdp-repgo">Meldung senden</button>
      <p class="sdp-msg" id="sdp-repmsg" role="status"></p>
    </div>`,
  )
  const box = inside(view, 'sdp-repbox')
  const send = inside<HTMLButtonElement>(view, 'sdp-repgo')
  const message = inside(view, 'sdp-repmsg')
  inside(view, 'sdp-rep').addEventListener('click', () => {
    box.hidden = !box.hidden
  })
  send.addEventListener('click', async () => {
    send.disabled = true
    say(message, 'Sende …')
    const reason = inside<HTMLTextAreaElement>(view, 'sdp-reason').value
    // without a token: nobody has to say who they are
    const reply = await call('pubprofile_report', { body: { n: slug, reason } }).catch(() => null)
    const sent = reply?.status === 'ok'
    if (sent) say(message, reply.message || 'Danke, wir schauen uns das an.', 'ok')
    else say(message, reply ? reply.message || FAILED : 'Keine Verbindung.', 'err')
    send.disabled = sent
  })
}
