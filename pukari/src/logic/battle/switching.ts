/** Creatures coming and going, by choice or because one fainted. */
import { chooseReplacement } from '../ai.ts'
import { nameOf } from './effects.ts'
import type { BattleEvent } from './event.ts'
import {
  activeMon,
  type BattleState,
  bench,
  enterField,
  FOE,
  markParticipants,
  PLAYER,
  type SideIndex,
} from './state.ts'

/** False, and nothing happens, when that creature can't come in. */
export function doSwitch(
  b: BattleState,
  side: SideIndex,
  slot: number,
  to: number,
  events: BattleEvent[],
): boolean {
  const { active, team, name } = b.sides[side]
  const coming = team[to]
  if (!coming || coming.hp <= 0 || active.includes(to)) return false
  const going = activeMon(b, side, slot)
  if (going && going.hp > 0) {
    events.push({ t: 'switchOut', side, slot, uid: going.uid, text: farewell(side, name, nameOf(going)) })
  }
  active[slot] = to
  enterField(b, coming)
  events.push({ t: 'switchIn', side, slot, uid: coming.uid, text: welcome(side, name, nameOf(coming)) })
  markParticipants(b)
  return true
}

function farewell(side: SideIndex, trainer: string, who: string): string {
  if (side === PLAYER) return `${who}, komm zurück!`
  return trainer ? `${trainer} ruft ${who} zurück.` : `${who} zieht sich zurück.`
}

function welcome(side: SideIndex, trainer: string, who: string): string {
  if (side === PLAYER) return `Los, ${who}!`
  return trainer ? `${trainer} schickt ${who} in den Kampf!` : `Ein wildes ${who} erscheint!`
}

/** Fills the places of fainted creatures, or waits for the players to do it. */
export function replaceFainted(b: BattleState, events: BattleEvent[]): void {
  if (b.pvp) b.foeReplace = pendingSlots(b, FOE)
  else sendNextFoes(b, events)
  b.needReplace = pendingSlots(b, PLAYER)
  if (b.needReplace.length + b.foeReplace.length === 0) return
  b.phase = 'replace'
  events.push({ t: 'needReplace', slots: [...b.needReplace], foe: [...b.foeReplace] })
}

function faintedSlots(b: BattleState, side: SideIndex): number[] {
  const { active } = b.sides[side]
  return [...active.keys()].filter(slot => activeMon(b, side, slot)?.hp === 0)
}

/** A slot that nobody on the bench can fill stays empty. */
function pendingSlots(b: BattleState, side: SideIndex): number[] {
  const slots = faintedSlots(b, side)
  const pending = slots.slice(0, bench(b.sides[side]).length)
  for (const slot of slots.slice(pending.length)) b.sides[side].active[slot] = null
  return pending
}

function sendNextFoes(b: BattleState, events: BattleEvent[]): void {
  for (const slot of faintedSlots(b, FOE)) {
    const next = chooseReplacement(b, FOE, b.rng)
    if (next === null) b.sides[FOE].active[slot] = null
    else doSwitch(b, FOE, slot, next, events)
  }
}

interface Replacement {
  ok: boolean
  ev: BattleEvent[]
}

/** The player's pick for a slot that waits. */
export function replace(b: BattleState, slot: number, teamIndex: number): Replacement {
  if (b.phase !== 'replace') throw new Error('No replacement pending')
  return fill(b, PLAYER, b.needReplace, slot, teamIndex)
}

/** The other player's pick online. */
export function replaceFoe(b: BattleState, slot: number, teamIndex: number): Replacement {
  if (b.phase !== 'replace' || !b.foeReplace.includes(slot)) throw new Error('No foe replacement pending')
  return fill(b, FOE, b.foeReplace, slot, teamIndex)
}

function fill(
  b: BattleState,
  side: SideIndex,
  pending: number[],
  slot: number,
  teamIndex: number,
): Replacement {
  const ev: BattleEvent[] = []
  if (!pending.includes(slot) || !doSwitch(b, side, slot, teamIndex, ev)) return { ok: false, ev: [] }
  pending.splice(pending.indexOf(slot), 1)
  if (b.needReplace.length + b.foeReplace.length === 0) b.phase = 'choose'
  return { ok: true, ev }
}
