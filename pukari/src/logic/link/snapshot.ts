/** The host's battle as the guest takes it over after each turn. */
import { own } from '../../core/lookup.ts'
import { ITEMS, type ItemId } from '../../data/items.ts'
import { STATUS, type StatusId } from '../../data/moves.ts'
import { MAX_STAGE } from '../battle/effects.ts'
import type { BattleState, Outcome, Side, SideIndex, Stages } from '../battle.ts'
import { BATTLE_WEATHER } from '../battle-weather.ts'
import { type Monster, maxHp, maxPP } from '../monster.ts'
import { isRecord, listOf, recordOf, wholeOf } from '../save/read.ts'
import { MANY } from '../save.ts'

const MAX_SLEEP = 3

type Pair<T> = [host: T, guest: T]

export interface BattleSnapshot {
  /** By uid. */
  mons: Record<string, CreatureState>
  active: Pair<(number | null)[]>
  vol: Record<string, Stages>
  star: Pair<string | null>
  phase: BattleState['phase']
  /** Slots that must be refilled. */
  need: Pair<number[]>
  result: { outcome: Outcome } | null
  turnNo: number
  weather: string | null
}

interface CreatureState {
  hp: number
  status: StatusId | null
  statusTurns: number
  /** Uses left, by the moves' places. */
  pp: number[]
  held: ItemId | null
}

export function snapshot(battle: BattleState): BattleSnapshot {
  const [host, guest] = battle.sides
  const { vol, star, phase, needReplace, foeReplace, result, turnNo, weather } = battle
  return {
    mons: Object.fromEntries([...host.team, ...guest.team].map(m => [m.uid, stateOf(m)])),
    active: [[...host.active], [...guest.active]],
    vol: structuredClone(vol),
    star: [...star],
    phase,
    need: [[...needReplace], [...foeReplace]],
    result: result && { outcome: result.outcome },
    turnNo,
    weather,
  }
}

function stateOf({ hp, status, statusTurns = 0, moves, held }: Monster): CreatureState {
  return { hp, status, statusTurns, pp: moves.map(({ pp }) => pp), held: held ?? null }
}

/** With `flip` each side is the other one's. Whatever the host can't have meant is left as it was. */
export function applySnapshot(battle: BattleState, snap: unknown, flip: boolean): void {
  if (!isRecord(snap)) return
  const source = (side: SideIndex) => (flip ? 1 - side : side)
  const [stars, needs, actives] = [listOf(snap.star), listOf(snap.need), listOf(snap.active)]
  for (const side of [0, 1] as const) {
    const { team } = battle.sides[side]
    for (const m of team) {
      readCreature(m, own(recordOf(snap.mons), m.uid))
      readStages(battle, m, own(recordOf(snap.vol), m.uid))
    }
    readActive(battle.sides[side], actives[source(side)])
    const star = stars[source(side)]
    battle.star[side] = team.find(({ uid }) => uid === star)?.uid ?? null
  }
  const slots = (list: unknown) =>
    [...Array(battle.format).keys()].filter(slot => listOf(list).includes(slot))
  battle.needReplace = slots(needs[source(0)])
  battle.foeReplace = slots(needs[source(1)])
  battle.phase = PHASES.find(phase => phase === snap.phase) ?? battle.phase
  battle.turnNo = wholeOf(snap.turnNo, 0, MANY, battle.turnNo)
  battle.weather = own(BATTLE_WEATHER, snap.weather) ? String(snap.weather) : null
  const outcome = readOutcome(recordOf(snap.result).outcome, flip)
  battle.result = outcome && { outcome }
}

const PHASES = ['choose', 'replace', 'end'] as const

function readCreature(m: Monster, state: unknown): void {
  if (!isRecord(state)) return
  m.hp = wholeOf(state.hp, 0, maxHp(m), m.hp)
  m.status = own(STATUS, state.status) ? (state.status as StatusId) : null
  m.statusTurns = wholeOf(state.statusTurns, 0, MAX_SLEEP, 0)
  const uses = listOf(state.pp)
  m.moves.forEach((move, place) => {
    move.pp = wholeOf(uses[place], 0, maxPP(move.id), move.pp)
  })
  if (own(ITEMS, state.held)?.category === 'held') m.held = state.held as ItemId
  else delete m.held
}

function readStages(battle: BattleState, m: Monster, value: unknown): void {
  if (!isRecord(value)) return
  const stage = (change: unknown) => wholeOf(change, -MAX_STAGE, MAX_STAGE, 0)
  const { atk, def, speed, turnsIn } = value
  battle.vol[m.uid] = {
    atk: stage(atk),
    def: stage(def),
    speed: stage(speed),
    turnsIn: wholeOf(turnsIn, 0, MANY, 0),
  }
}

/** Nobody stands in two places. */
function readActive(side: Side, value: unknown): void {
  const places = listOf(value)
  if (places.length !== side.active.length) return
  const sound = places.every(
    (place, slot) =>
      place === null ||
      (Number.isInteger(place) && side.team[place as number] && places.indexOf(place) === slot),
  )
  if (sound) side.active = places as (number | null)[]
}

const MIRRORED: Readonly<Partial<Record<string, 'win' | 'lose' | 'run'>>> = {
  win: 'lose',
  lose: 'win',
  run: 'run',
}

/** Online nobody is caught. */
export function readOutcome(value: unknown, flip: boolean): 'win' | 'lose' | 'run' | null {
  const mirrored = own(MIRRORED, value)
  return (flip ? mirrored : mirrored && MIRRORED[mirrored]) ?? null
}
