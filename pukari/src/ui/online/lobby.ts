/** Two connected players agree on what to do next. */

import { counted } from '../../core/german.ts'
import { own } from '../../core/lookup.ts'
import type { Link, LinkMessage } from '../../core/net.ts'
import type { PeerInfo } from '../../logic/link.ts'
import type { Coop, Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { row } from '../menus/parts.ts'
import { panel } from '../panel.ts'
import { h } from '../ui.ts'
import { battleFlow } from './battle.ts'
import { tradeFlow } from './trade.ts'

/**
 * The same words travel in the messages "ask" and "answer" as `what`, so both devices have to know
 * them.
 */
type Activity = 'trade' | 'battle' | 'coop'
/**
 * Besides an activity both have agreed on: `leave` when this side goes, `closed` when the line is
 * gone. Both end lobbyLoop.
 */
type Result = Activity | 'leave' | 'closed'

/**
 * Its keys are also the list of what the other device may propose: receive looks up every incoming
 * `what` here.
 */
const QUESTIONS: Readonly<Record<Activity, string>> = {
  trade: 'Lust auf einen Tausch?',
  battle: 'Ich fordere dich zum Online-Kampf heraus! (3 gegen 3, Level 50)',
  coop: 'Wollen wir zusammen die Welt erkunden? Wir sehen uns dann in derselben Region und können gemeinsam Raids bestreiten.',
}

const ACTIVITIES: readonly { id: Activity; title: string; text: string }[] = [
  {
    id: 'trade',
    title: '🔁 Pukari tauschen',
    text: 'Jeder bietet ein Pukari aus Team oder Lager an. Getauscht wird, wenn beide bestätigen.',
  },
  {
    id: 'battle',
    title: '⚔ Online-Kampf',
    text: 'Je drei Pukaris, alle auf Level 50, ohne Items aus der Tasche. Keine EP, kein Risiko.',
  },
  {
    id: 'coop',
    title: '🤝 Zusammen erkunden',
    text: 'Ihr bleibt verbunden, seht euch in derselben Region und kämpft gemeinsam gegen Sternennest-Riesen.',
  },
]

/** Whether the link was handed over to exploring together. */
export async function lobbyLoop(game: Game, link: Link, peer: PeerInfo): Promise<boolean> {
  // A trade or a battle leads back to the lobby over the same link, so that the two can go on with
  // something else.
  while (!link.closed) {
    const result = await lobby(game, link, peer)
    if (result === 'trade') await tradeFlow(game, link, peer)
    else if (result === 'battle') await battleFlow(game, link, peer)
    else if (result === 'coop') {
      // Players who explore together already have this link in `game.coop`, and it must not be
      // started a second time.
      if (game.coop?.link !== link) game.startCoop(link, peer)
      return true
    } else break
  }
  // Whoever has cut the line here knows it; the message is only for an end that came from
  // elsewhere.
  if (link.closed && link.reason !== 'bye-self') {
    game.ui.toast(`${peer.name} hat die Verbindung beendet.`, '🌐')
  }
  // openOnline closes the link on false if it is still open, whereas coopLobby ignores the result.
  return false
}

/** Over the connection of players who explore together, which stays. */
export async function coopLobby(game: Game, { link, peer }: Coop): Promise<void> {
  await lobbyLoop(game, link, peer)
}

/** What calls off an activity that the other side has begun. */
const CALL_OFF: Readonly<Record<string, string>> = { trade: 'tradeEnd', battle: 'battleEnd' }

/** Links over which this side proposed something and then left: whoever still accepts must not begin alone. */
const withdrawn = new WeakMap<Link, () => void>()

/**
 * Takes every answer, but only speaks up when it accepts a trade or a battle: the other side has
 * then begun and hears "tradeEnd" or "battleEnd". Accepting coop has no such message and is merely
 * swallowed.
 */
function callOffLate(link: Link, { t, what, ok }: LinkMessage): boolean {
  if (t !== 'answer') return false
  const message = own(CALL_OFF, what)
  if (ok === true && message) link.send({ t: message })
  return true
}

async function lobby(game: Game, link: Link, peer: PeerInfo): Promise<Result> {
  // Ends the listener that the last lobby over this link may have left, which could otherwise call
  // off what is accepted now.
  withdrawn.get(link)?.()
  const { ui, audio } = game
  const together = game.coop?.link === link
  // What this side has proposed and has no answer to yet.
  let waiting: Activity | null = null
  // Whether a proposal of the other side lies open here as a question.
  let asking = false
  // Stays like this when the screen closes without take().
  let result: Result = 'leave'

  const screen = openLive(ui, draw, { onBack: leave })
  const stopListening = link.on(receive)
  // what was proposed while this side was still busy elsewhere; only the last proposal still waits
  const proposal = link.queue.findLast(({ t }) => t === 'ask')
  // Only after the proposal has been read from the queue, which is emptied here. Old answers
  // belong to proposals of an earlier lobby.
  link.drop('ask', 'answer')
  if (proposal) receive(proposal)
  await screen.closed
  stopListening()
  // An acceptance may still be under way. Without coop, leave has closed the link, so this matters
  // for those who explore together.
  if (waiting && result === 'leave' && link.open) {
    withdrawn.set(
      link,
      link.on(message => callOffLate(link, message)),
    )
  }
  return result

  function draw(): HTMLElement {
    const rows = ACTIVITIES.filter(({ id }) => id !== 'coop' || !together).map(({ id, title, text }) =>
      row({ title, text, key: id, onclick: () => propose(id) }),
    )
    return panel(
      game,
      `🌐 Verbunden mit ${peer.name}`,
      [
        h('div.pills', null, [
          h('span.pill', null, `🏅 ${peer.badges}/16 Siegel`),
          h('span.pill', null, `◉ ${counted(peer.caught, 'Pukari', 'Pukaris')} gefangen`),
          h('span.pill', null, `Raum ${link.code}`),
        ]),
        waiting
          ? h('p.waiting', null, `⏳ Warte auf Antwort von ${peer.name} …`)
          : h('p.muted', null, 'Was wollt ihr machen? Die andere Seite muss zustimmen.'),
        h('div.list', null, [
          rows,
          row({ title: together ? '↩ Zurück zum Erkunden' : '✕ Verbindung trennen', onclick: leave }),
        ]),
      ],
      {
        small: true,
        hints: [
          ['confirm', 'Wählen'],
          ['back', together ? 'Zurück' : 'Trennen'],
        ],
      },
    )
  }

  // The result is set before the screens go, because lobby reads it once this one has closed.
  function take(what: Result): void {
    result = what
    // a question that lies above has lost its meaning
    while (ui.stack.includes(screen)) ui.pop()
  }

  function leave(): void {
    if (!together) link.close()
    take('leave')
  }

  // The rows can still be chosen while waiting, but a second proposal must not replace the first,
  // whose answer would no longer match.
  function propose(what: Activity): void {
    if (waiting) return
    waiting = what
    link.send({ t: 'ask', what })
    screen.redraw(what)
  }

  // False leaves the message to others, as with "closed", which concerns more than this screen.
  function receive(message: LinkMessage): boolean {
    if (message.t === 'closed') {
      take('closed')
      return false
    }
    if (message.t !== 'ask' && message.t !== 'answer') return false
    // Comes from the other device: an unknown word becomes null, and such a proposal gets no
    // answer.
    const what = own(QUESTIONS, message['what']) ? (message['what'] as Activity) : null
    if (what && message.t === 'ask') answer(what)
    // While "battle" waits, say, an acceptance of "trade" arrives: it is answered with "tradeEnd",
    // and the battle goes on waiting.
    if (message.t === 'answer' && what !== waiting) callOffLate(link, message)
    else if (what && message.t === 'answer') {
      // Cleared before take(), and after a refusal so that something else can be proposed.
      waiting = null
      if (message['ok'] === true) take(what)
      else {
        ui.toast(`${peer.name} möchte gerade nicht.`, '🌐')
        screen.redraw(what)
      }
    }
    return true
  }

  async function answer(what: Activity): Promise<void> {
    const reply = (ok: boolean) => link.send({ t: 'answer', what, ok })
    // Both have proposed the same at once: that counts as consent, without a question on either
    // side.
    if (waiting === what) {
      reply(true)
      take(what)
      return
    }
    // If one proposes a trade and the other a battle at the same time, both get a refusal and can
    // choose anew. A second proposal during an open question is refused as well.
    if (waiting || asking) {
      reply(false)
      return
    }
    asking = true
    audio.sfx('confirm')
    const question = { who: peer.name, text: QUESTIONS[what] }
    // Only the first choice accepts; cancelling counts as the second.
    const accepted = (await ui.ask([question], ['Annehmen', 'Ablehnen'], { cancelIndex: 1 })) === 0
    asking = false
    // also when the lobby was left instead, or the other side would wait for ever
    reply(accepted)
    if (accepted) take(what)
  }
}
