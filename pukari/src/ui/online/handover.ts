/**
 * Hands one creature over for another. Each device first puts the newcomer into its save and says so, and lets its
 * own creature go when it hears the same from the other one. No page can be closed so that a creature is in no save;
 * at worst it is in both.
 */
import type { Link } from '../../core/net.ts'
import { applyTrade, nameOf, type Trade } from '../../logic/link.ts'
import type { Monster } from '../../logic/monster.ts'
import { type Refusal, refuse } from '../../logic/rule.ts'
import type { Game } from '../game.ts'

/** Milliseconds for the other device's answer; before they are over it is noticed when its page has gone. */
const PATIENCE = 20_000
const SILENCE = 'silence'

export type Trader = Pick<Game, 'save' | 'saveNow'>

/**
 * `word` tells the other device that its creature is safe here, and one of the kinds in `answers` comes back. Without
 * any, all is well when the line holds.
 */
export async function handOver(
  game: Trader,
  link: Pick<Link, 'send' | 'recv' | 'deliver'>,
  { mine, theirs }: { mine: Monster; theirs: Monster },
  word: { t: string },
  answers: readonly string[] = [word.t, 'tradeEnd'],
): Promise<Trade | Refusal> {
  const { save } = game
  save.box.push(theirs)
  const takeOut = () => save.box.splice(save.box.indexOf(theirs), 1)
  const callOff = (text: string) => {
    takeOut()
    // what another tab keeps from being saved is stored beside its game, and would bring the newcomer back
    game.saveNow()
    return refuse(text)
  }
  if (!game.saveNow()) {
    link.send({ t: 'tradeEnd' })
    return callOff('Dein Spielstand lässt sich gerade nicht sichern – nichts wurde getauscht.')
  }
  link.send(word)
  const limit = setTimeout(() => link.deliver({ t: SILENCE }), PATIENCE)
  const answer = await link.recv(...answers, SILENCE)
  clearTimeout(limit)

  if (answer?.t === 'tradeEnd') {
    return callOff('Der Tausch ist abgebrochen – dein Pukari bleibt bei dir.')
  }
  if (answer?.t !== (answers.length > 0 ? word.t : SILENCE)) {
    save.dex[theirs.id] = 2
    return refuse(
      `Das andere Gerät antwortet nicht mehr. ${nameOf(theirs)} ist trotzdem da und wartet im Lager.`,
    )
  }
  takeOut()
  const trade = applyTrade(save, mine, theirs)
  game.saveNow(true)
  return trade
}
