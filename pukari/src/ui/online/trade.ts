/** Trading one creature for another: both see both offers, and both confirm them. */
import type { Link, LinkMessage } from '../../core/net.ts'
import { applyTrade, canOffer, nameOf, type PeerInfo } from '../../logic/link.ts'
import { type Monster, species } from '../../logic/monster.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { button, mainButton } from '../menus/parts.ts'
import { monCard } from '../mon-card.ts'
import { panel } from '../panel.ts'
import { portrait } from '../portrait.ts'
import { h, typeBadge } from '../ui.ts'
import {
  agreed,
  type Deal,
  newDeal,
  offer,
  promise,
  promised,
  receiveOffer,
  receivePromise,
  theyPromised,
} from './deal.ts'
import { ownCreatures } from './own-creatures.ts'
import { tradeScene } from './scene.ts'

/** Trades that were left though this side had promised: the other side may have accepted already. */
const left = new WeakMap<Link, () => void>()

/** Settles when the trade is done or called off. */
export async function tradeFlow(game: Game, link: Link, peer: PeerInfo): Promise<void> {
  left.get(link)?.()
  const { ui, audio, save } = game
  const { name } = peer
  const deal = newDeal(link.role === 'host' ? 'host' : 'guest')
  const screen = openLive(
    ui,
    () => drawTrade(game, deal, name, { pick, confirm, leave: () => screen.close() }),
    {
      onBack: () => screen.close(),
    },
  )
  let ended = false
  const stopListening = link.on(receive)
  await screen.closed
  if (agreed(deal)) {
    stopListening()
    await complete(game, deal, name)
    return
  }
  if (!ended) link.send({ t: 'tradeEnd' })
  if (deal.promises.size === 0 || link.closed) stopListening()
  else left.set(link, stopListening)

  function pick(m: Monster): void {
    const allowed = canOffer(save, m)
    if (!allowed.ok) {
      audio.sfx('error')
      ui.toast(allowed.text, '🔁')
      return
    }
    link.send(offer(deal, m, save.player.name))
    audio.sfx('confirm')
    screen.redraw(m.uid)
  }

  function confirm(): void {
    if (promised(deal)) return
    const message = promise(deal)
    if (!message) {
      ui.toast('Beide müssen ein Pukari anbieten.', '🔁')
      return
    }
    link.send(message)
    audio.sfx('confirm')
    screen.redraw('confirm')
    if (agreed(deal)) screen.close()
  }

  function receive(message: LinkMessage): boolean {
    switch (message.t) {
      case 'offer':
        receiveOffer(deal, message, name)
        audio.sfx('confirm')
        break
      case 'tradeOk':
        receivePromise(deal, message)
        if (agreed(deal)) finish()
        break
      case 'tradeEnd':
      case 'closed':
        if (ui.stack.includes(screen)) {
          const lost = message.t === 'closed'
          ui.toast(
            lost ? 'Verbindung getrennt – nichts wurde getauscht.' : `${name} hat den Tausch beendet.`,
            '🔁',
          )
          ended = true
          screen.close()
        }
        return message.t === 'tradeEnd'
      default:
        return false
    }
    screen.redraw(focusedKey(screen.el))
    return true
  }

  function finish(): void {
    if (ui.stack.includes(screen)) {
      screen.close()
      return
    }
    // called off too late: the other side has its new creature already
    stopListening()
    complete(game, deal, name).catch(error => console.error('PUKARI', error))
  }
}

const focusedKey = (el: HTMLElement): string | undefined =>
  el.querySelector<HTMLElement>('.focus[data-key]')?.dataset['key']

async function complete(game: Game, deal: Deal, name: string): Promise<void> {
  const { ui, audio, save, world } = game
  const { mine, theirs } = agreed(deal)!
  const result = applyTrade(save, mine, theirs)
  if (!result.ok) {
    ui.toast(result.text, '⚠')
    return
  }
  const saved = game.saveNow(true)
  audio.sfx('evolve')
  world.refreshFollower()
  game.dexRewards()
  await tradeScene(game, mine, theirs, { name })
  await ui.say([
    `Tausch geglückt! ${result.text}${saved ? '' : ' Achtung: Der Spielstand konnte nicht gesichert werden.'}`,
  ])
}

interface TradeActions {
  pick(m: Monster): void
  confirm(): void
  leave(): void
}

function drawTrade(
  game: Game,
  deal: Deal,
  name: string,
  { pick, confirm, leave }: TradeActions,
): HTMLElement {
  const ready = deal.mine && deal.theirs && !promised(deal)
  const offered = deal.mine?.m
  const card = (m: Monster, index: number) =>
    monCard(game, m, index, () => pick(m), {
      dataset: { key: m.uid, ...(m === offered && { learn: 'Angebot' }) },
      ...((offered ? m === offered : index === 0) && { 'data-autofocus': '' }),
    })
  return panel(
    game,
    `🔁 Tauschen mit ${name}`,
    [
      h('div.offers', null, [
        offerCard(game, 'Dein Angebot', offered),
        h('span.swap', { 'aria-hidden': 'true' }, '⇄'),
        offerCard(game, `Angebot von ${name}`, deal.theirs?.m),
      ]),
      h('div.buttons', null, [
        mainButton(promised(deal) ? '✔ Bestätigt' : '✔ Tausch bestätigen', confirm, {
          class: !ready && 'disabled',
          'aria-disabled': String(!ready),
          dataset: { key: 'confirm' },
        }),
        button('Abbrechen', leave, { dataset: { key: 'leave' } }),
      ]),
      h('p.muted.waiting', null, statusOf(deal, name)),
      ownCreatures(game.save, card),
    ],
    {
      hints: [
        ['confirm', 'Wählen'],
        ['back', 'Abbrechen'],
      ],
    },
  )
}

function statusOf(deal: Deal, name: string): string {
  if (theyPromised(deal)) return `✔ ${name} hat bestätigt.`
  if (promised(deal)) return `⏳ Warte, bis ${name} bestätigt …`
  return 'Wähle unten dein Angebot. Ändert jemand sein Angebot, muss neu bestätigt werden.'
}

function offerCard(game: Game, title: string, m: Monster | undefined): HTMLElement {
  if (!m) return h('div.offer.empty', null, `${title}: noch nichts gewählt`)
  const { type, type2 } = species(m)
  return h('div.offer', null, [
    portrait(game, m.id),
    h('div.about', null, [
      h('div.name', null, `${nameOf(m)}${m.shiny ? ' ✨' : ''}`),
      h('div', null, `Lv ${m.lv}`),
      h('div.badges', null, [typeBadge(type), typeBadge(type2)]),
      h('div.muted', null, `${title}${m.held ? ' · trägt ein Item' : ''}`),
    ]),
  ])
}
