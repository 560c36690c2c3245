/** The way into online play: a room of one's own, somebody else's, or a surprise. */
import { canLink, Link } from '../../core/net.ts'
import { cleanHello, hello, isCode, normCode, type PeerInfo } from '../../logic/link.ts'
import type { Game } from '../game.ts'
import { isOpen, openLive } from '../live-screen.ts'
import { row } from '../menus/parts.ts'
import { panel } from '../panel.ts'
import { h } from '../ui.ts'
import { openWonderTrade } from '../wonder.ts'
import { forgetJoinCode } from './address.ts'
import { lobbyLoop } from './lobby.ts'
import { joinRoom, openRoom } from './room.ts'
import { within } from './wait.ts'

/** Milliseconds for the other side's greeting. */
const GREETING = 15_000

/** Settles when online play is over. */
export async function openOnline(game: Game, { join }: { join?: string | null } = {}): Promise<void> {
  // Both are declared outside so that `finally` can see how far things got, also after an error.
  let link: Link | null = null
  let handedOver = false
  try {
    if (!canLink()) return await sayUnable(game)
    // With a code the start screen is skipped and the room entered directly.
    link = join ? await enterRoom(game, join, new Link()) : await startScreen(game)
    // No link means no greeting: null passes through and online play ends.
    const peer = link && (await standStill(game, greet(game, link)))
    if (link && peer) handedOver = await lobbyLoop(game, link, peer)
  } finally {
    // Covers a greeting that failed or was cancelled, an error, and a lobby that was left. A link
    // handed over to exploring together is still in use and has to stay open.
    if (link && !link.closed && !handedOver) link.close()
    forgetJoinCode()
  }
}

async function sayUnable({ ui }: Game): Promise<void> {
  await ui.say([
    'Dieser Browser kann sich nicht mit anderen Geräten verbinden. Öffne Pukari in einem anderen Browser, um online zu tauschen und zu kämpfen.',
  ])
}

/**
 * Gives back the link it was given, or null after closing it; a closed link is not used for
 * another try.
 */
async function enterRoom(game: Game, code: string, link: Link): Promise<Link | null> {
  const joined = await standStill(game, joinRoom(game, code, link))
  // a guest who comes after all would take the place of the next try
  if (!joined) link.close()
  return joined
}

/** Nobody walks into a battle while the other side is being reached. Null also when the player won't wait. */
async function standStill<T>(game: Game, reaching: Promise<T | null>): Promise<T | null> {
  const text = h('p.waiting', null, '⏳ Verbindung wird aufgebaut …')
  const screen = openLive(
    game.ui,
    () => panel(game, '🌐 Online', text, { small: true, hints: [['back', 'Abbrechen']] }),
    { onBack: () => screen.close() },
  )
  // Whichever comes first counts. Cancelling gives null but doesn't stop `reaching` itself, so the
  // callers close the link when they get null.
  const reached = await Promise.race([reaching, screen.closed.then(() => null)])
  screen.close()
  return reached
}

async function greet({ ui, audio, save }: Game, link: Link): Promise<PeerInfo | null> {
  // Both sides send their greeting before they wait for one; if each waited first, neither would
  // ever hear anything.
  link.send(hello(save))
  // The greeting comes from the other device and only counts once cleanHello has made a PeerInfo
  // of it.
  const peer = cleanHello(await within(GREETING, link.recv('hello')))
  if (!peer) {
    const text = link.reason === 'full' ? 'Der Raum ist schon voll.' : 'Keine Antwort vom Mitspieler.'
    // Whoever has closed the link here needs no explanation.
    if (link.reason !== 'bye-self') ui.toast(text, '🌐')
    return null
  }
  audio.sfx('item')
  ui.toast(`Verbunden mit ${peer.name}!`, '🌐')
  return peer
}

/**
 * Settles when the screen has closed: with the link of the attempt that succeeded, or null if the
 * player went back or chose the random trade.
 */
async function startScreen(game: Game): Promise<Link | null> {
  const { ui } = game
  let link: Link | null = null
  // Only one attempt at a time; while it runs, the other rows do nothing either.
  let busy = false
  // Makes a click handler of a way to connect, so that opening a room and entering a code share
  // the same rules.
  const attempt = (connect: (link: Link) => Promise<Link | null>) => async () => {
    if (busy) return
    busy = true
    // Each attempt gets a link of its own, as a failed one leaves its link closed or ended.
    const trying = new Link()
    // When the start screen goes without a result, whatever is still being tried goes with it.
    // After a success `link` is already set and the connection is spared.
    screen.closed.then(() => {
      if (!link) trying.close()
    })
    // Also after an error, or the rows would stay dead.
    const reached = await connect(trying).finally(() => {
      busy = false
    })
    // The player may have left the start screen meanwhile; the link then no longer has anybody to
    // take it.
    if (!reached || !isOpen(ui, screen)) return
    // Has to come before the screen closes, since both the result and the clean-up above depend on
    // it.
    link = reached
    screen.close()
  }
  const screen = openLive(
    ui,
    () =>
      panel(
        game,
        '🌐 Online: Tauschen & Kämpfen',
        [
          h(
            'p',
            null,
            'Tausche Pukaris mit Freunden oder tritt im Online-Kampf gegen sie an. Mitspieler treten per Link, QR-Code oder Code von überall bei – im Browser, in der App, am Handy oder am Fernseher.',
          ),
          h('div.list', null, [
            row({
              title: '📡 Raum eröffnen',
              text: 'Du bekommst einen Code und einen Link zum Teilen.',
              onclick: attempt(link => openRoom(game, link)),
            }),
            row({
              title: '🔑 Mit Code beitreten',
              text: 'Den Code zeigt das Gerät, das den Raum eröffnet hat.',
              onclick: attempt(link => askForCode(game, link)),
            }),
            row({
              title: '🎲 Zufallstausch',
              text: 'Ein Pukari mit einem zufälligen Spieler irgendwo auf der Welt tauschen.',
              onclick: () => {
                if (busy) return
                // `link` stays null here, so openOnline comes to its end while the random trade
                // goes its own way.
                screen.close()
                // goes on by itself when online play has ended
                openWonderTrade(game).catch(error => console.error('PUKARI', error))
              },
            }),
          ]),
          h(
            'p.muted',
            null,
            'Getauscht und gekämpft wird direkt von Gerät zu Gerät. Im Online-Kampf kämpfen je drei Pukaris auf Level 50, ohne Gegenstände aus der Tasche.',
          ),
        ],
        { small: true },
      ),
    { onBack: () => screen.close() },
  )
  await screen.closed
  return link
}

async function askForCode(game: Game, link: Link): Promise<Link | null> {
  const { ui } = game
  // some write codes with dashes or spaces between the signs
  const options = { title: 'Raumcode (5 Zeichen)', max: 9, placeholder: 'ABCDE', digits: true }
  // Nine signs may be typed because five with four separators make nine, as in "A-B-C-D-E";
  // normCode brings that into the form which isCode checks.
  const code = normCode(await ui.textEntry(options))
  // Nothing was entered, which needs no message, unlike a code of the wrong form below.
  if (!code) return null
  if (isCode(code)) return enterRoom(game, code, link)
  ui.toast('Der Code hat 5 Zeichen (Buchstaben und Ziffern).', '🌐')
  return null
}
