/** Two friends fight the same giant, each on a device of their own. */
import { SPECIES } from '../../data/species.ts'
import type { BattleState } from '../../logic/battle.ts'
import type { BattleScene } from './base.ts'

/** Tells the friend what this side dealt in the turn, and takes from the giant what the friend did. */
export async function raidShare(scene: BattleScene, b: BattleState, before: number): Promise<void> {
  const { raidShare: share, allyName = 'Dein Freund' } = scene.opts
  const boss = b.sides[1].team[0]
  if (!share || !boss) return
  const damage = await share(Math.max(0, before - boss.hp), boss)
  if (!Number.isFinite(damage) || damage <= 0 || boss.hp <= 0) return

  const { hp } = boss
  boss.hp = Math.max(0, hp - damage)
  void scene.tweenHp(boss, hp, boss.hp)
  await scene.log(`${allyName} trifft den Riesen: −${damage} KP!`, 900)
  if (boss.hp > 0) return
  scene.models.get(boss.uid)?.c.play('faint', 1)
  await scene.log(`${SPECIES[boss.id].name} ist besiegt!`, 900)
  b.result = { outcome: 'win' }
  b.phase = 'end'
  await scene.playEvents([{ t: 'end', outcome: 'win', text: '' }])
}
