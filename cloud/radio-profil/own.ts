/** The player's own profile: what it says, what it shows, and its end. */
import { counted } from '../shared/counted.ts'
import { type Html, html } from '../shared/html.ts'
import { type Collected, gather } from './collect.ts'
import { card, draw, dur, FAILED, inside, loading, NO_CONNECTION, say, type View } from './frame.ts'
import { call, type PortalReply } from './portal.ts'
import { AVATARS, type RadioProfile, SECTIONS, SNAPSHOT_FIELDS, SOCIAL } from './records.ts'

const TITLE = 'Mein Profil 🙂'
const WORD = 'LÖSCHEN'
const keysOf = <Key extends string>(record: Readonly<Record<Key, unknown>>) => Object.keys(record) as Key[]

const BLANK: RadioProfile = { nick: '', public: false, avatar: AVATARS[0]!, bio: '' }

export async function showOwn(view: View): Promise<void> {
  if (!view.signedIn) {
    return draw(
      view,
      TITLE,
      html`<div class="sdp-card"><p>Melde dich mit Google an, um ein eigenes öffentliches Profil anzulegen.</p><button type="button" class="sdp-btn pri" data-sdp-login>Mit Google anmelden</button></div>`,
      'me',
    )
  }
  loading(view, 'Lade …')
  const token = await tokenOf(view)
  const [answer, collected] = await Promise.all([
    call('pubprofile_get', { token }).catch(() => null),
    gather(token, view.options.catalogUrl).catch(() => null),
  ])
  if (!view.current()) return
  // an empty form in place of a profile that couldn't be read would wipe it at the next press
  if (answer?.http !== 200)
    return draw(view, TITLE, card('Das Profil konnte gerade nicht geladen werden.'), 'me')
  const profile = (answer['profile'] as RadioProfile | null) ?? BLANK
  draw(view, TITLE, form(profile, collected), 'me')
  listen(view, profile, collected)
}

const tokenOf = async ({ options }: View): Promise<string> => (await options.token?.()) ?? ''

const check = (id: string, on: boolean, label: Html): Html =>
  html`<label class="chk"><input type="checkbox" id="${id}"${on ? html` checked` : html``}><span>${label}</span></label>`

function form(
  { nick, avatar, bio, sections, social, support, slug, ...profile }: RadioProfile,
  collected: Collected | null,
): Html {
  const chosen = AVATARS.includes(avatar) ? avatar : AVATARS[0]
  const options = AVATARS.map(
    sign => html`<option${sign === chosen ? html` selected` : html``}>${sign}</option>`,
  )
  const parts = keysOf(SECTIONS).map(key =>
    check(`sdp-s-${key}`, sections?.[key] !== false, html`${SECTIONS[key]}`),
  )
  const badge = html`♥ Unterstützer-Abzeichen${support ? ` (${support})` : ''}`
  const networks = keysOf(SOCIAL).map(key => {
    const [label, hint] = SOCIAL[key]
    return html`<label>${label}<input id="sdp-so-${key}" maxlength="200" placeholder="${hint}" value="${social?.[key]}"></label>`
  })
  return html`<form id="sdp-f" autocomplete="off">
    <div class="sdp-card">
      ${check('sdp-pub', profile.public, html`<b>Profil öffentlich anzeigen</b> (sichtbar für alle, auch ohne Anmeldung, und in der Nutzerliste)`)}
      <small class="mut">Bist du unter 16? Dann frag bitte zuerst deine Eltern, ob du mitmachen darfst.</small>
      <div class="sdp-two">
        <label>Spitzname<input id="sdp-nick" maxlength="24" placeholder="3–24 Zeichen" value="${nick}"></label>
        <label>Symbol<select id="sdp-av">${options}</select></label>
      </div>
      <label>Über mich (max. 140 Zeichen)<textarea id="sdp-bio" rows="2" maxlength="140">${bio}</textarea></label>
    </div>
    <div class="sdp-card">
      <h2>Das zeige ich öffentlich</h2>
      <div class="sdp-two">${parts}${check('sdp-s-support', sections?.['support'] === true, badge)}</div>
      <small class="mut">♥ Unterstützer-Abzeichen: erscheint nur, wenn du dieses Jahr mit der E-Mail-Adresse deines Kontos über Buy Me a Coffee oder PayPal gespendet hast – das prüft der Server beim Speichern.</small>
      <small class="mut">Top-3-Spiele: deine ersten 3 Favoriten ♥ in der Spieleliste · Top-3-Sender: deine ersten 3 Favoriten im Radio · Zahlen werden beim Speichern aus deinem Konto übernommen.</small>
      <small class="mut">${numbers(collected)}</small>
    </div>
    <div class="sdp-card">
      <h2>Social Media (optional, anklickbar)</h2>
      <div class="sdp-two">${networks}</div>
    </div>
    <p class="sdp-msg" id="sdp-msg" role="status"></p>
    <div class="sdp-row">
      <button type="submit" class="sdp-btn pri">Speichern</button>
      ${slug ? html`<button type="button" class="sdp-btn" data-sdp-open="${slug}">Profil ansehen</button>` : html``}
      <button type="button" class="sdp-btn danger" id="sdp-del">Profil löschen …</button>
    </div>
    <div class="sdp-card bad" id="sdp-delbox" hidden>
      <h2>⚠ Profil und Spielstände löschen?</h2>
      <p>Das löscht <b>dauerhaft</b>: dein öffentliches Profil <b>und alle deine Spielstände und Cloud-Daten</b> (Spielfortschritt, Erfolge, Favoriten, gemerkte Songs, Mein-Radio-Daten im Konto). Das kann nicht rückgängig gemacht werden. Daten, die noch auf deinen Geräten liegen, bleiben dort; sie werden beim nächsten Abgleich wieder ins Konto geladen, wenn du dich anmeldest.</p>
      <label>Zum Bestätigen tippe <b>${WORD}</b><input id="sdp-delword" placeholder="${WORD}" autocomplete="off"></label>
      <div class="sdp-row">
        <button type="button" class="sdp-btn danger" id="sdp-delgo" disabled>Endgültig löschen</button>
        <button type="button" class="sdp-btn" id="sdp-delno">Abbrechen</button>
      </div>
    </div>
  </form>`
}

function numbers(collected: Collected | null): string {
  if (!collected)
    return 'Deine Zahlen konnten gerade nicht geladen werden – gespeichert werden dann nur die Angaben unten.'
  const { games, stations, songs, sec, rach } = collected.snapshot
  return `Aktuell: ${counted(games.length, 'Spiel', 'Spiele')}, ${stations.length} Sender, ${counted(songs.length, 'Song', 'Songs')}, ${dur(sec)} Hörzeit, Rang ${rach.rank}.`
}

function listen(view: View, profile: RadioProfile, loaded: Collected | null): void {
  const message = inside(view, 'sdp-msg')
  inside(view, 'sdp-f').addEventListener('submit', event => {
    event.preventDefault()
    save()
  })
  listenToDeletion(view, message)

  function entered(): RadioProfile & { sections: Record<string, boolean> } {
    const text = (id: string) => inside<HTMLInputElement>(view, id).value
    const checked = (id: string) => inside<HTMLInputElement>(view, id).checked
    return {
      nick: text('sdp-nick'),
      public: checked('sdp-pub'),
      avatar: text('sdp-av'),
      bio: text('sdp-bio'),
      sections: Object.fromEntries(
        [...keysOf(SECTIONS), 'support'].map(key => [key, checked(`sdp-s-${key}`)]),
      ),
      social: Object.fromEntries(keysOf(SOCIAL).map(key => [key, text(`sdp-so-${key}`)])),
    }
  }

  /** The account's numbers; where they can't be had, those that are published already. */
  function snapshot(collected: Collected | null): Partial<RadioProfile> {
    const fresh: Partial<RadioProfile> = { ...collected?.snapshot }
    if (!collected?.gamesKnown) delete fresh.games
    const fields = SNAPSHOT_FIELDS.map(name => [name, name in fresh ? fresh[name] : profile[name]] as const)
    return Object.fromEntries(fields.filter(([, value]) => value !== undefined))
  }

  async function save(): Promise<void> {
    say(message, 'Speichere …', 'ok')
    const body = entered()
    const collected = await gather(await tokenOf(view), view.options.catalogUrl).catch(() => loaded)
    const answer = await tokenOf(view)
      .then(token => call('pubprofile_save', { token, body: { ...body, ...snapshot(collected) } }))
      .catch(() => null)
    if (!view.current()) return
    if (answer?.status !== 'ok') return say(message, answer ? answer.message || FAILED : NO_CONNECTION, 'err')
    await showOwn(view)
    const now = view.host.querySelector<HTMLElement>('#sdp-msg')
    if (now) say(now, saved(body, answer), 'ok')
  }
}

function saved({ public: shown, sections }: RadioProfile, answer: PortalReply): string {
  const text = shown ? 'Gespeichert – dein Profil ist öffentlich.' : 'Gespeichert (noch nicht öffentlich).'
  const { support } = (answer['profile'] ?? {}) as Partial<RadioProfile>
  if (!sections?.['support'] || support) return text
  return `${text} Das Unterstützer-Abzeichen erscheint, sobald dieses Jahr eine Spende mit der E-Mail-Adresse deines Kontos eingegangen ist.`
}

function listenToDeletion(view: View, message: HTMLElement): void {
  const box = inside(view, 'sdp-delbox')
  const word = inside<HTMLInputElement>(view, 'sdp-delword')
  const go = inside<HTMLButtonElement>(view, 'sdp-delgo')
  inside(view, 'sdp-del').addEventListener('click', () => {
    box.hidden = false
    word.value = ''
    go.disabled = true
    word.focus()
  })
  inside(view, 'sdp-delno').addEventListener('click', () => {
    box.hidden = true
  })
  word.addEventListener('input', () => {
    go.disabled = word.value.trim().toUpperCase() !== WORD
  })
  // Enter must not send the form while a word is typed
  word.addEventListener('keydown', event => {
    if (event.key === 'Enter') event.preventDefault()
  })
  go.addEventListener('click', async () => {
    go.disabled = true
    say(message, 'Lösche …', 'ok')
    const body = { confirm: word.value }
    const answer = await tokenOf(view)
      .then(token => call('pubprofile_delete', { token, body }))
      .catch(() => null)
    if (answer?.status !== 'ok') {
      say(message, answer ? answer.message || FAILED : NO_CONNECTION, 'err')
      go.disabled = false
      return
    }
    if (view.current())
      draw(view, TITLE, card('Dein Profil und deine Spielstände im Konto wurden gelöscht.'), 'me')
    dispatchEvent(new Event('sdx-profile-deleted'))
  })
}
