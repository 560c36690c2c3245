/** The rules of whatever a fighter does in place of a move: items, capsules, switching, fleeing. */
import { a } from '../../core/german.ts'
import { ITEMS } from '../../data/items.ts'
import { opponentDoes } from '../../data/trainers.ts'
import { applyItem, count, remove } from '../items.ts'
import { maxHp } from '../monster.ts'
import { throwCapsule } from './catching.ts'
import type { ItemAction } from './choice.ts'
import { changeStage } from './effects.ts'
import { endBattle } from './end.ts'
import type { BattleEvent } from './event.ts'
import { activeList, type BattleState, battleSpeed, type Fighter, FOE, PLAYER } from './state.ts'

/** Faster creatures get away more easily, and every further attempt is more likely to work. */
function escapeChance(battle: BattleState, runner: Fighter): number {
  // The first active foe alone sets the pace, also when two of them stand on the field.
  const hunter = activeList(battle, FOE)[0]
  // A speed ratio, so 1 means equally fast. The divisor is kept at 1 or more, and with no foe on
  // the field the runner counts as twice as fast.
  const lead = hunter ? battleSpeed(battle, runner.m) / Math.max(1, battleSpeed(battle, hunter.m)) : 2
  // Equal speeds give 0.45 at the first attempt and 0.6 at the second. At half the foe's speed the
  // first attempt comes to 0.275, which the lower bound lifts to 0.35.
  const chance = 0.45 + 0.35 * (lead - 1) + 0.15 * (battle.runAttempts - 1)
  return Math.min(1, Math.max(0.35, chance))
}

export function tryEscape(battle: BattleState, runner: Fighter, events: BattleEvent[]): void {
  if (!battle.canRun) {
    events.push({ t: 'text', text: 'Aus diesem Kampf kannst du nicht fliehen!' })
    return
  }
  // Raised before the chance is worked out, since escapeChance subtracts 1: the first attempt gets
  // no bonus. A refused escape above doesn't count as an attempt.
  battle.runAttempts += 1
  const ok = battle.rng.next() < escapeChance(battle, runner)
  events.push({ t: 'run', ok, text: ok ? 'Du bist entkommen!' : 'Flucht misslungen!' })
  if (ok) endBattle(battle, { outcome: 'run' }, events)
}

export function useItem(battle: BattleState, user: Fighter, action: ItemAction, events: BattleEvent[]): void {
  const { side } = user
  const own = battle.sides[side]
  // The player's items are in the battle's bag, those of the other side in its own record.
  const supply = side === PLAYER ? battle.bag : own.items
  const item = ITEMS[action.item]
  if (!item || count(supply, action.item) === 0) {
    events.push({ t: 'text', text: 'Der Gegenstand ist nicht mehr da.' })
    return
  }
  if (item.category === 'ball') {
    throwCapsule(battle, action.item, item, events)
    return
  }
  // A uid that isn't in the team ends the action without an event, and the item stays in the
  // supply.
  const m = action.target === undefined ? user.m : own.team.find(({ uid }) => uid === action.target)
  if (!m) return

  // Kept as a function because the moment differs: a battle item is spent at once, a healing one
  // after applyItem has accepted it.
  const use = () => {
    remove(supply, action.item)
    const who = side === PLAYER ? 'Du setzt' : opponentDoes(own.name, 'setzt', 'setzen')
    const text = `${who} ${a(item, 'accusative')} ein.`
    events.push({ t: 'item', side, item: action.item, text })
  }
  if (item.category === 'battle') {
    use()
    changeStage(battle, m, item.stat, item.stages, events)
    return
  }
  // Changes the creature straight away, so the health read for the heal event below is already the
  // new one.
  const { ok, text } = applyItem(action.item, m, { inBattle: true })
  if (!ok) {
    events.push({ t: 'text', text })
    return
  }
  use()
  if (item.category === 'status') events.push({ t: 'cure', uid: m.uid, text })
  else events.push({ t: 'heal', uid: m.uid, hp: m.hp, max: maxHp(m), text })
}
