/** Creatures coming and going, by choice or because one fainted. */
import { opponentDoes } from '../../data/trainers.ts'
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
  battle: BattleState,
  side: SideIndex,
  slot: number,
  to: number,
  events: BattleEvent[],
): boolean {
  const { active, team, name } = battle.sides[side]
  const coming = team[to]
  // All reasons to refuse are checked before anything changes. The last one covers every slot of
  // the side, so a creature can't take its partner's place or replace itself.
  if (!coming || coming.hp <= 0 || active.includes(to)) return false
  const going = activeMon(battle, side, slot)
  // A fainted creature leaves without a switchOut event; its faint was reported already.
  if (going && going.hp > 0) {
    events.push({ t: 'switchOut', side, slot, uid: going.uid, text: farewell(side, name, nameOf(going)) })
  }
  active[slot] = to
  // Gives the newcomer a new record, so stages from an earlier stay are gone.
  enterField(battle, coming)
  events.push({ t: 'switchIn', side, slot, uid: coming.uid, text: welcome(side, name, nameOf(coming)) })
  // Must follow the change of the slot, since it reads who stands on the field now.
  markParticipants(battle)
  return true
}

function farewell(side: SideIndex, trainer: string, who: string): string {
  if (side === PLAYER) return `${who}, komm zurück!`
  if (!trainer) return `${who} zieht sich zurück.`
  return `${opponentDoes(trainer, 'ruft', 'rufen')} ${who} zurück.`
}

function welcome(side: SideIndex, trainer: string, who: string): string {
  if (side === PLAYER) return `Los, ${who}!`
  if (!trainer) return `Ein wildes ${who} erscheint!`
  return `${opponentDoes(trainer, 'schickt', 'schicken')} ${who} in den Kampf!`
}

/** Fills the places of fainted creatures, or waits for the players to do it. */
export function replaceFainted(battle: BattleState, events: BattleEvent[]): void {
  // Online, the foe's empty places wait for the other player. Otherwise the computer fills them at
  // once, so the player picks with the new foes already in place.
  if (battle.pvp) battle.foeReplace = pendingSlots(battle, FOE)
  else sendNextFoes(battle, events)
  battle.needReplace = pendingSlots(battle, PLAYER)
  if (battle.needReplace.length + battle.foeReplace.length === 0) return
  battle.phase = 'replace'
  // The lists are copied because fill removes slots from the battle's own lists, which would alter
  // an event already handed out.
  events.push({ t: 'needReplace', slots: [...battle.needReplace], foe: [...battle.foeReplace] })
}

function faintedSlots(battle: BattleState, side: SideIndex): number[] {
  const { active } = battle.sides[side]
  // Slots that are already empty have no creature and so don't count as fainted.
  return [...active.keys()].filter(slot => activeMon(battle, side, slot)?.hp === 0)
}

/** A slot that nobody on the bench can fill stays empty. */
function pendingSlots(battle: BattleState, side: SideIndex): number[] {
  const slots = faintedSlots(battle, side)
  // With two fainted slots and one creature on the bench, the first slot waits and the second
  // becomes null.
  const pending = slots.slice(0, bench(battle.sides[side]).length)
  for (const slot of slots.slice(pending.length)) battle.sides[side].active[slot] = null
  return pending
}

function sendNextFoes(battle: BattleState, events: BattleEvent[]): void {
  // One slot at a time: the creature sent in is active before the next one is chosen.
  for (const slot of faintedSlots(battle, FOE)) {
    const next = chooseReplacement(battle, FOE, battle.rng)
    if (next === null) battle.sides[FOE].active[slot] = null
    else doSwitch(battle, FOE, slot, next, events)
  }
}

interface Replacement {
  ok: boolean
  ev: BattleEvent[]
}

/** The player's pick for a slot that waits. */
export function replace(battle: BattleState, slot: number, teamIndex: number): Replacement {
  // A wrong phase throws, while a slot that isn't waiting or a creature that can't come in only
  // gives ok: false.
  if (battle.phase !== 'replace') throw new Error('No replacement pending')
  return fill(battle, PLAYER, battle.needReplace, slot, teamIndex)
}

/** The other player's pick online. */
export function replaceFoe(battle: BattleState, slot: number, teamIndex: number): Replacement {
  // Stricter than replace: here a slot that isn't waiting throws as well.
  if (battle.phase !== 'replace' || !battle.foeReplace.includes(slot))
    throw new Error('No foe replacement pending')
  return fill(battle, FOE, battle.foeReplace, slot, teamIndex)
}

function fill(
  battle: BattleState,
  side: SideIndex,
  pending: number[],
  slot: number,
  teamIndex: number,
): Replacement {
  const ev: BattleEvent[] = []
  // The slot is checked first, so doSwitch never touches a place that isn't waiting. After a
  // refusal the slot goes on waiting and can be tried again.
  if (!pending.includes(slot) || !doSwitch(battle, side, slot, teamIndex, ev)) return { ok: false, ev: [] }
  pending.splice(pending.indexOf(slot), 1)
  // The next turn can start only when both sides have filled their places.
  if (battle.needReplace.length + battle.foeReplace.length === 0) battle.phase = 'choose'
  return { ok: true, ev }
}
