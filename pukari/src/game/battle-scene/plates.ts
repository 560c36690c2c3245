/** The plates of the creatures that fight, and both teams at a glance. */
import type { SideIndex } from '../../logic/battle.ts'
import type { Monster } from '../../logic/monster.ts'
import type { BattleScene } from '../battle-scene.ts'
import { notBuilt } from './not-built.ts'

/** In place of an earlier one. */
export function buildHUD(_scene: BattleScene): void {
  notBuilt('buildHUD')
}

export function renderHUD(_scene: BattleScene): void {
  notBuilt('renderHUD')
}

export function fillHud(
  _scene: BattleScene,
  _plate: HTMLElement,
  m: Monster,
  _side: SideIndex,
  _hp = m.hp,
  _xp = m.xp,
): void {
  notBuilt('fillHud')
}

/** Lets the plate's health run from one value to the other. */
export async function tweenHp(_scene: BattleScene, _m: Monster, _from: number, _to: number): Promise<void> {
  notBuilt('tweenHp')
}
