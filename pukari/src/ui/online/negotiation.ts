/**
 * How two devices come to a trade, once both have sent an "offer":
 *
 *     tradeOk   →                one player confirms
 *               ←  tradeOk       so does the other one
 *     tradeOk   →                the first page is still there
 *               ←  tradeKept     its creature is stored on the other device
 *     tradeKept →                and the other one's here: both let their own go
 *
 * A page may have been closed or locked long before the other one notices. Without the third message whoever confirms
 * last would often store a creature that nobody gives away.
 */
import type { Link, LinkMessage } from '../../core/net.ts'
import type { Trade } from '../../logic/link.ts'
import type { Monster } from '../../logic/monster.ts'
import { type Refusal, refuse } from '../../logic/rule.ts'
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
import { handOver, type Trader } from './handover.ts'

export interface Negotiation {
  readonly deal: Deal
  /** When the creatures are on their way, nobody can leave any more. */
  readonly state: 'talking' | 'handing over' | 'over'
  /** Settles when the trade is done or called off; without a text when this side has left. */
  readonly result: Promise<Trade | Refusal>
  /** False once both have promised: then only leaving calls it off. */
  offer(m: Monster): boolean
  /** Nothing happens unless both have offered something. */
  promise(): void
  leave(): void
}

/** `heard` is called after every message that has changed something. */
export function negotiate(
  game: Trader,
  link: Link,
  name: string,
  heard: (message: LinkMessage) => void,
): Negotiation {
  const trainer = game.save.player.name
  const deal = newDeal(link.role === 'host' ? 'host' : 'guest')
  let state: Negotiation['state'] = 'talking'
  let settle = (_: Trade | Refusal) => {}
  const result = new Promise<Trade | Refusal>(resolve => {
    settle = resolve
  })
  // left over from an earlier trade
  link.drop('tradeKept', 'tradeEnd')
  const stopListening = link.on(receive)

  return {
    deal,
    get state() {
      return state
    },
    result,

    offer(m) {
      if (state !== 'talking' || agreed(deal)) return false
      link.send(offer(deal, m, trainer))
      return true
    },

    promise() {
      if (state !== 'talking' || promised(deal) || !deal.mine || !deal.theirs) return
      if (deal.theyTell) {
        link.send(promise(deal))
        return
      }
      // a page of the version before trades when it hears the second promise, wherever this one is then: so it has to
      // promise last, and once more if it has promised already
      if (theyPromised(deal)) link.send(offer(deal, deal.mine.m, trainer))
      promise(deal)
    },

    leave() {
      if (state !== 'talking') return
      link.send({ t: 'tradeEnd' })
      end(refuse(''))
    },
  }

  function receive(message: LinkMessage): boolean {
    switch (message.t) {
      case 'offer':
        receiveOffer(deal, message, name)
        break
      case 'tradeOk': {
        const isAnswer = theyPromised(deal)
        receivePromise(deal, message)
        if (!agreed(deal)) break
        // a page of the version before trades when it hears this promise, and says nothing any more
        if (!deal.theyTell) begin(promise(deal), [])
        else if (isAnswer) begin({ t: 'tradeKept' })
        else link.send(promise(deal))
        break
      }
      case 'tradeKept':
        if (!agreed(deal)) return true
        begin({ t: 'tradeKept' })
        // who hands over waits for it
        return false
      case 'tradeEnd':
        end(refuse(`${name} hat den Tausch beendet.`))
        return true
      case 'closed':
        end(refuse('Verbindung getrennt – nichts wurde getauscht.'))
        return false
      default:
        return false
    }
    heard(message)
    return true
  }

  function begin(word: { t: string }, answers?: readonly string[]): void {
    state = 'handing over'
    stopListening()
    const pair = { mine: deal.mine!.m, theirs: deal.theirs!.m }
    handOver(game, link, pair, word, answers).then(settle)
  }

  function end(refusal: Refusal): void {
    state = 'over'
    stopListening()
    settle(refusal)
  }
}
