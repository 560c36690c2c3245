/** How much an attack hurts. */
import type { Move } from '../../data/moves.ts'
import { effectiveness } from '../../data/types.ts'
import { BATTLE_WEATHER } from '../battle-weather.ts'
import { heldEffect } from '../items.ts'
import { type Monster, maxHp, species, statOf } from '../monster.ts'
import { abilityOf } from '../traits.ts'
import { type BattleState, stageFactor, stageOf } from './state.ts'

/** Part of the formula that the computer's estimates share. */
export function baseDamage(level: number, power: number, attack: number, defence: number): number {
  return (((2 * level) / 5 + 2) * power * attack) / defence / 50 + 2
}

/** `eff` is what the types make of the move: 0 for no effect, above 1 for a very effective hit. */
export function calcDamage(
  battle: BattleState,
  user: Monster,
  target: Monster,
  move: Move,
  crit: boolean,
  roll = 1,
): { dmg: number; eff: number } {
  const attacker = species(user)
  // the last resort reaches everyone, or two who can't touch each other would fight for ever
  const eff = effectiveness(move.type, species(target)) || (move.id === 'verzweiflung' ? 1 : 0)
  if (eff === 0) return { dmg: 0, eff }

  const talent = abilityOf(user.id).kind
  const shelter = abilityOf(target.id).kind
  let attackStage = stageOf(battle, user, 'atk')
  let defenceStage = stageOf(battle, target, 'def')
  if (crit) {
    attackStage = Math.max(0, attackStage)
    defenceStage = Math.min(0, defenceStage)
  }
  const attack = statOf(user, 'atk') * stageFactor(attackStage)
  const defence = statOf(target, 'def') * stageFactor(defenceStage)

  let x = baseDamage(user.lv, move.power, attack, defence)
  if (move.type === attacker.type || move.type === attacker.type2) x *= 1.5
  x *= eff
  if (crit && shelter !== 'thick') x *= 1.5
  if (talent === 'core' && move.type === attacker.type && user.hp * 3 <= maxHp(user)) x *= 1.3
  if (talent === 'tail' && statOf(user, 'speed') > statOf(target, 'speed')) x *= 1.1
  if (shelter === 'rock') x *= 0.9
  if (shelter === 'veil' && eff > 1) x *= 0.85
  if (battle.star.includes(user.uid)) x *= 1.2
  if (battle.weather) x *= BATTLE_WEATHER[battle.weather]?.factors[move.type] ?? 1
  if (user.status === 'brand') x *= 0.5
  x *= heldEffect(user)?.power ?? 1
  return { dmg: Math.max(1, Math.floor(x * roll)), eff }
}
