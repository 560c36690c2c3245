/**
 * Battles of two players. The host's device computes every turn and tells the guest; the guest sends what its
 * player wants and computes nothing.
 */
import {
  activeList,
  type BattleChoice,
  type BattleEvent,
  type BattleState,
  bench,
  type Outcome,
  replace,
  replaceFoe,
  runTurn,
} from '../../logic/battle.ts'
import { applySnapshot, cleanChoices, mirrorEvents, snapshot } from '../../logic/link.ts'
import { isRecord } from '../../logic/save/read.ts'
import type { BattleScene } from './base.ts'
import { showLine } from './log.ts'
import type { Opponent } from './request.ts'
import { MOST_PASSES, pickChoices } from './turns.ts'

/** Milliseconds after which somebody who waits is offered to leave. */
const PATIENCE = 1500

interface Exchange extends Opponent {
  scene: BattleScene
  b: BattleState
}

type Message = { t: string; [member: string]: unknown }

/** What ends a battle before it is decided. */
type Ending = 'lost link' | 'partner gave up' | 'gave up'

export async function onlineLoop(scene: BattleScene, b: BattleState, opponent: Opponent): Promise<void> {
  const off = opponent.link.on(({ t }) => {
    if (t === 'forfeit' || t === 'closed') scene.cancelChoice?.()
  })
  try {
    await onlineTurns({ scene, b, ...opponent })
  } finally {
    off()
    scene.cancelChoice = null
  }
}

async function onlineTurns(exchange: Exchange): Promise<void> {
  const { b, host, link } = exchange
  const pass = host ? hostPass : guestPass
  // both count the same turns, so they also stop at the same one
  for (let passes = 0; passes < MOST_PASSES && !b.result; passes++) {
    // nothing would close a menu that opens after the link has ended
    const ending = link.closed ? 'lost link' : await pass(exchange)
    if (ending) return breakOff(exchange, ending)
  }
  if (!b.result) await onlineEnd(exchange, 'run', 'Der Kampf endet ohne Sieger.')
}

function breakOff(exchange: Exchange, ending: Ending): Promise<void> {
  const { link, name } = exchange
  if (ending === 'lost link') {
    const text = `Die Verbindung zu ${name} ist abgerissen. Der Kampf endet ohne Sieger.`
    return onlineEnd(exchange, 'run', text)
  }
  if (ending === 'partner gave up') {
    link.drop('forfeit')
    return onlineEnd(exchange, 'win', `${name} gibt auf. Du gewinnst!`)
  }
  link.send({ t: 'forfeit' })
  return onlineEnd(exchange, 'lose', 'Du gibst auf.')
}

async function onlineEnd({ scene, b }: Exchange, outcome: Exclude<Outcome, 'caught'>, text: string) {
  b.result = { outcome }
  b.phase = 'end'
  await scene.playOnline([{ t: 'end', outcome, text }])
}

export async function playOnline(scene: BattleScene, events: readonly BattleEvent[]): Promise<void> {
  const screen = scene.skipScreen()
  await scene.playEvents(events)
  scene.ui.pop(screen)
}

// the host

async function hostPass(exchange: Exchange): Promise<Ending | null> {
  const { scene, b } = exchange
  const events = b.phase === 'replace' ? await replaceBoth(exchange) : await computeTurn(exchange)
  if (typeof events === 'string') return events
  sendTurn(exchange, events)
  await scene.playOnline(events)
  return null
}

function sendTurn({ link, b }: Exchange, ev: readonly BattleEvent[]): void {
  link.send({ t: 'turn', ev, snap: snapshot(b) })
}

async function computeTurn(exchange: Exchange): Promise<BattleEvent[] | Ending> {
  const { b } = exchange
  const own = await chooseActions(exchange)
  if (typeof own === 'string') return own
  const answer = await waitFor(exchange, 'choices')
  return typeof answer === 'string' ? answer : runTurn(b, own, cleanChoices(b, 1, answer['list']))
}

async function replaceBoth(exchange: Exchange): Promise<BattleEvent[] | Ending> {
  const { scene, b } = exchange
  const events: BattleEvent[] = []
  for (const slot of [...b.needReplace]) {
    const next = await scene.chooseSwitch()
    if (next < 0) return interruption(exchange)
    events.push(...replace(b, slot, next).ev)
  }
  if (b.foeReplace.length === 0) return events

  const answer = await waitFor(exchange, 'rep')
  if (answer === 'partner gave up') sendTurn(exchange, [])
  if (typeof answer === 'string') return answer
  for (const slot of [...b.foeReplace]) {
    const waiting = bench(b.sides[1])
    const wanted = pickFor(answer['picks'], slot)
    const next = waiting.find(({ i }) => i === wanted) ?? waiting[0]
    if (next) events.push(...replaceFoe(b, slot, next.i).ev)
  }
  return events
}

function pickFor(picks: unknown, slot: number): unknown {
  if (!Array.isArray(picks)) return undefined
  return picks.filter(isRecord).find(pick => pick['slot'] === slot)?.['idx']
}

// the guest

async function guestPass(exchange: Exchange): Promise<Ending | null> {
  const { scene, b, link, name } = exchange
  const ending = b.phase === 'replace' ? await sendPicks(exchange) : await sendChoices(exchange)
  if (ending) return ending
  const turn = await waitFor(exchange, 'turn')
  if (typeof turn === 'string') return turn
  const replaced = b.phase === 'replace'
  const events = mirrorEvents(turn['ev'], b, { hostName: name })
  applySnapshot(b, turn['snap'], true)
  if (!Array.isArray(turn['ev']) || !isRecord(turn['snap']) || !hasSay(b, replaced)) {
    // the host must not wait for a guest who can't follow
    link.close()
    return 'lost link'
  }
  if (b.result && !events.some(({ t }) => t === 'end')) {
    events.push({ t: 'end', outcome: b.result.outcome, text: '' })
  }
  await scene.playOnline(events)
  return null
}

/** Turns in which the guest chooses nothing only follow on one in which they did, or nobody could leave. */
function hasSay(b: BattleState, replaced: boolean): boolean {
  if (b.result) return true
  return b.phase === 'replace' ? !replaced : activeList(b, 0).length > 0
}

async function sendChoices(exchange: Exchange): Promise<Ending | null> {
  const list = await chooseActions(exchange)
  if (typeof list === 'string') return list
  exchange.link.send({ t: 'choices', list })
  return null
}

async function sendPicks(exchange: Exchange): Promise<Ending | null> {
  const { scene, b, link } = exchange
  const own = b.sides[0]
  const picks: { slot: number; idx: number }[] = []
  for (const slot of b.needReplace) {
    if (bench(own).length === 0) break
    const idx = await scene.chooseSwitch()
    if (idx < 0) return interruption(exchange)
    // so that the next menu leaves it out
    own.active[slot] = idx
    picks.push({ slot, idx })
  }
  if (picks.length > 0) link.send({ t: 'rep', picks })
  return null
}

// both

async function chooseActions(exchange: Exchange): Promise<BattleChoice[] | Ending> {
  const { scene, b, link } = exchange
  const choices = await pickChoices(scene, b)
  if (link.closed || !choices) return interruption(exchange)
  const actions = choices.filter(choice => choice.type !== 'forfeit')
  return actions.length < choices.length ? 'gave up' : actions
}

/** Why a menu closed by itself. */
const interruption = ({ link }: Exchange): Ending => (link.closed ? 'lost link' : 'partner gave up')

async function waitFor({ scene, link, name }: Exchange, kind: string): Promise<Message | Ending> {
  const line = `Warte auf ${name} …`
  showLine(scene, line)
  // takes the place of what never comes; known by itself, since the partner may send one like it
  const resignation = { t: 'forfeit' }
  const offer = setTimeout(async () => {
    if (await scene.offerRetreat(line)) link.deliver(resignation)
  }, PATIENCE)
  const message = await link.recv(kind, 'forfeit')
  clearTimeout(offer)
  scene.cancelChoice?.()
  if (!message) return 'lost link'
  if (message === resignation) return 'gave up'
  return message.t === 'forfeit' ? 'partner gave up' : message
}
