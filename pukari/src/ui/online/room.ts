/** Opening a room for others, and joining one. */
import type { Link } from '../../core/net.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { button, mainButton } from '../menus/parts.ts'
import { panel } from '../panel.ts'
import { h } from '../ui.ts'
import { joinUrl } from './address.ts'
import { drawQr } from './qr.ts'

/** Settles with the link once somebody has joined; null when it came to nothing, or the link was closed meanwhile. */
export async function openRoom(game: Game, link: Link): Promise<Link | null> {
  const { ui } = game
  ui.toast('Raum wird eröffnet …', '📡')
  let joined = () => {}
  // The function given to a promise runs at once, so `joined` is the real one before the room is
  // opened. A guest who comes before the screen is there isn't missed either: the promise
  // remembers it.
  const guest = new Promise<void>(resolve => {
    joined = resolve
  })
  let code: string
  try {
    code = await link.host(() => joined())
  } catch {
    // Closed on this side while the room was being opened: that is no failure to report.
    if (link.closed) return null
    link.end('broker')
    ui.toast('Online gerade nicht erreichbar. Prüfe die Internetverbindung.', '⚠')
    return null
  }
  const address = joinUrl(code)
  // Made once, outside the drawing function, so that the finished code is still there when the
  // screen is drawn again.
  const qr = h('div.qr', { role: 'img', 'aria-label': 'QR-Code des Links' })
  const screen = openLive(
    ui,
    () =>
      panel(
        game,
        `📡 Raum ${code}`,
        [
          h(
            'p',
            null,
            'Mitspieler können von überall beitreten: Link öffnen, QR-Code scannen oder im Online-Menü den Code eingeben.',
          ),
          h('div.room-code', null, code),
          qr,
          h('p.muted.address', null, address),
          h('div.buttons', null, [
            mainButton('📋 Link teilen', () => share(game, code, address), { 'data-autofocus': '' }),
            button('Raum schließen', () => screen.close()),
          ]),
          h('p.muted.waiting', null, '⏳ Warte auf Mitspieler …'),
        ],
        { small: true, hints: [['back', 'Raum schließen']] },
      ),
    { onBack: () => screen.close() },
  )
  // Not waited for: the room can be used while the code is loading, and if that fails the box
  // removes itself.
  drawQr(qr, address)
  guest.then(() => screen.close())
  await screen.closed
  // The screen closes for a guest as well as for a player who gives up; only the link tells which
  // it was.
  if (link.open) return link
  // Otherwise somebody could still join a room that nobody is waiting in.
  link.close()
  return null
}

const PHONE = /Android|iPhone|iPad/

async function share({ ui }: Game, code: string, url: string): Promise<void> {
  try {
    // Phones get the system's own share dialog, everything else the clipboard.
    if (PHONE.test(navigator.userAgent) && 'share' in navigator) {
      await navigator.share({
        title: 'PUKARI',
        text: `Tausch und kämpf mit mir in PUKARI! Code ${code}`,
        url,
      })
    } else {
      await navigator.clipboard.writeText(url)
      ui.toast('Link kopiert!', '📋')
    }
  } catch {
    // Also reached when the share dialog is dismissed or the clipboard is refused; the address can
    // then at least be read.
    ui.toast(`Link: ${url}`, '📋')
  }
}

/** Settles with the link; null when it came to nothing, or the link was closed meanwhile. */
export async function joinRoom({ ui }: Game, code: string, link: Link): Promise<Link | null> {
  ui.toast(`Verbinde mit Raum ${code} …`, '🔑')
  try {
    await link.join(code)
    return link
  } catch (error) {
    // The player has given up meanwhile and needs no message.
    if (link.closed) return null
    link.end('failed')
    // An unknown code is told apart from a failed connection by the text of the error alone.
    const missing = error instanceof Error && error.message === 'nocode'
    ui.toast(
      missing ? `Raum ${code} gibt es nicht (mehr).` : 'Verbindung fehlgeschlagen. Prüfe Code und Internet.',
      '⚠',
    )
    return null
  }
}
