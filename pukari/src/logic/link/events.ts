/** The host's turn as the guest sees it: checked, and with the sides swapped. */
import { mask } from '../../../../cloud/velmora-chatfilter/rules.ts'
import { own } from '../../core/lookup.ts'
import { ITEMS } from '../../data/items.ts'
import { MOVES, type MoveId, STATUS } from '../../data/moves.ts'
import type { BattleEvent, BattleState } from '../battle.ts'
import { type Monster, maxHp } from '../monster.ts'
import { isRecord, listOf, type Unchecked } from '../save/read.ts'
import { nameOf } from './creature.ts'
import { readOutcome } from './snapshot.ts'
import { peerText } from './text.ts'

const MAX_LINE = 200
/**
 * Events for each creature on the field. The rules allow eight: it wakes up, attacks and hits, its target holds on, the
 * attack has one more effect, a berry, a burn, the fall; and three in all for two star stages and what comes next.
 */
const MOST_EACH = 12

const PLACE = ['side', 'slot', 'uid']

/** The kinds that an online battle knows, and what each can't do without. */
const NEEDS: Readonly<Record<string, readonly string[]>> = {
  move: [...PLACE, 'move'],
  damage: [...PLACE, 'amount', 'hp', 'eff'],
  heal: ['uid', 'hp'],
  miss: ['uid'],
  immune: ['uid'],
  status: ['uid', 'status'],
  statusBlock: ['uid', 'status'],
  cure: ['uid'],
  stat: ['uid', 'stat', 'stages'],
  star: ['uid', 'side'],
  faint: PLACE,
  switchOut: PLACE,
  switchIn: PLACE,
  item: ['side', 'item'],
  needReplace: ['slots', 'foe'],
  text: [],
  end: ['outcome'],
}

type Check = (value: unknown, battle: BattleState) => boolean

const isWhole = (value: unknown): value is number => Number.isInteger(value)
const isSide: Check = value => value === 0 || value === 1
const isSlot: Check = (value, battle) => isWhole(value) && value >= 0 && value < battle.format
const isCreature: Check = (value, battle) => creatureOf(battle, value) !== undefined
const isSlotList: Check = (value, battle) => Array.isArray(value) && value.every(slot => isSlot(slot, battle))
const isTruth: Check = value => typeof value === 'boolean'
const isPoints: Check = value => isWhole(value) && value >= 0

/** A field means the same in every kind. */
const FITS: Readonly<Record<string, Check>> = {
  side: isSide,
  slot: isSlot,
  uid: isCreature,
  targetSide: isSide,
  targetSlot: isSlot,
  targetUid: isCreature,
  move: value => own(MOVES, value) !== undefined,
  status: value => own(STATUS, value) !== undefined,
  item: value => own(ITEMS, value) !== undefined,
  stat: value => value === 'atk' || value === 'def' || value === 'speed',
  stages: isWhole,
  amount: isPoints,
  hp: isPoints,
  eff: value => typeof value === 'number' && value >= 0,
  crit: isTruth,
  recoil: isTruth,
  dot: value => value === 'brand' || value === 'gift',
  slots: isSlotList,
  foe: isSlotList,
  outcome: value => readOutcome(value, false) !== null,
}

function creatureOf(battle: BattleState, uid: unknown): Monster | undefined {
  return battle.sides.flatMap(({ team }) => team).find(m => m.uid === uid)
}

/** Null for what no battle could have told. */
function readEvent(value: unknown, battle: BattleState): BattleEvent | null {
  if (!isRecord(value)) return null
  const needs = own(NEEDS, value.t)
  const given = Object.keys(FITS).filter(field => value[field] !== undefined)
  if (!needs?.every(field => given.includes(field))) return null
  if (!given.every(field => FITS[field]?.(value[field], battle))) return null
  const event: Unchecked = Object.fromEntries(given.map(field => [field, value[field]]))
  const m = creatureOf(battle, value.uid)
  if (m && 'hp' in event) {
    event.max = maxHp(m)
    event.hp = Math.min(Number(event.hp), maxHp(m))
  }
  if (value.t === 'move') {
    const { fx, type } = MOVES[value.move as MoveId]
    Object.assign(event, { fx, mtype: type })
  }
  const text = mask(peerText(value.text, MAX_LINE))
  // every field was checked against what its kind needs
  return { t: value.t, ...event, ...(value.t !== 'needReplace' && { text }) } as unknown as BattleEvent
}

/** `hostName` is how the guest calls the other player. What no turn can hold is left out, or it would never end. */
export function mirrorEvents(
  events: unknown,
  battle: BattleState,
  { hostName }: { hostName: string },
): BattleEvent[] {
  const most = MOST_EACH * 2 * battle.format
  return listOf(events)
    .slice(0, most)
    .flatMap(value => {
      const event = readEvent(value, battle)
      return event ? [mirror(event, battle, hostName)] : []
    })
}

function mirror(event: BattleEvent, battle: BattleState, hostName: string): BattleEvent {
  if (event.t === 'needReplace') return { t: 'needReplace', slots: event.foe, foe: event.slots }
  if (event.t === 'end') {
    const outcome = readOutcome(event.outcome, true) ?? 'run'
    return { t: 'end', outcome, text: farewell(outcome, hostName) }
  }
  const seen = { ...event }
  if ('side' in seen) seen.side = seen.side === 0 ? 1 : 0
  if ('targetSide' in seen && seen.targetSide !== undefined) seen.targetSide = seen.targetSide === 0 ? 1 : 0
  const m = 'uid' in seen ? creatureOf(battle, seen.uid) : undefined
  const name = m ? nameOf(m) : ''
  if (seen.t === 'switchIn') {
    seen.text = seen.side === 0 ? `Los, ${name}!` : `${hostName} schickt ${name} in den Kampf!`
  }
  if (seen.t === 'switchOut') {
    seen.text = seen.side === 0 ? `${name}, komm zurück!` : `${hostName} ruft ${name} zurück.`
  }
  if (seen.t === 'star') {
    const who = seen.side === 0 ? name : `Das gegnerische ${name}`
    seen.text = `${who} erreicht die Sternstufe! Alle Werte steigen!`
  }
  return seen
}

function farewell(outcome: 'win' | 'lose' | 'run', hostName: string): string {
  if (outcome === 'win') return `Du hast ${hostName} besiegt!`
  return outcome === 'lose' ? 'Du hast keine kampffähigen Pukaris mehr …' : ''
}
