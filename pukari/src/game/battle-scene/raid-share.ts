/** Two friends fight the same giant, each on a device of their own. */
import { SPECIES } from '../../data/species.ts'
import type { BattleState } from '../../logic/battle.ts'
import { type Monster, maxHp } from '../../logic/monster.ts'
import type { BattleScene } from './base.ts'
import { bookResult } from './finish.ts'

/** Tells the friend what this side dealt in the turn, and takes from the giant what the friend did. */
export async function raidShare(scene: BattleScene, b: BattleState, before: number): Promise<void> {
  const { raidShare: share, allyName = 'Dein Freund' } = scene.opts
  const boss = b.sides[1].team[0]
  if (!share || !boss) return
  const dealt = boss.hp > 0 ? Math.max(0, before - boss.hp) : everything(boss)
  const damage = await share(dealt, boss)
  if (!Number.isFinite(damage) || damage <= 0 || boss.hp <= 0) return

  const { hp } = boss
  const lost = Math.min(hp, damage)
  boss.hp -= lost
  if (boss.hp === 0) {
    await share(everything(boss), boss)
    b.result = { outcome: 'win' }
    b.phase = 'end'
    bookResult(scene)
  }
  void scene.tweenHp(boss, hp, boss.hp)
  await scene.log(`${allyName} trifft den Riesen: −${lost} KP!`, 900)
  if (boss.hp > 0) return
  scene.models.get(boss.uid)?.c.play('faint', 1)
  await scene.log(`${SPECIES[boss.id].name} ist besiegt!`, 900)
  await scene.playEvents([{ t: 'end', outcome: 'win', text: '' }])
}

/**
 * Said of a giant that has fallen: the friend's may have healed itself more often, and falls with it. Twice its health,
 * since no two giants have quite the same.
 */
const everything = (boss: Monster): number => 2 * maxHp(boss)
