/** What follows a battle, until nothing of it is left. */

import { disposeTree } from '../../engine/dispose.ts'
import { globalUniforms } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import type { BattleResult } from '../../logic/battle.ts'
import type { BattleScene } from './base.ts'
import { lookAtTrainer } from './shots.ts'

/** To be called whenever the battle may have been decided. */
export function bookResult(scene: BattleScene): void {
  const { b, opts, booked } = scene
  if (!b.result || booked) return
  scene.booked = true
  opts.book?.(b.result)
}

export async function finish(scene: BattleScene, { outcome }: BattleResult): Promise<void> {
  const { game, b } = scene
  const { team } = game.save
  // copies, as the tower and online battles use, are not in it
  const owned = (uid: string) => team.find(m => m.uid === uid)
  if (outcome === 'win') await celebrate(scene)
  for (const { uid, move } of b.learnRequests) {
    const m = owned(uid)
    if (m) await game.offerMove(m, move)
  }
  if (outcome !== 'lose') {
    for (const { uid, to } of b.pendingEvolutions) {
      const m = owned(uid)
      if (m) await scene.evolutionSequence(m, to)
    }
  }
  scene.cleanup()
}

async function celebrate(scene: BattleScene): Promise<void> {
  const { reward, defeatText } = scene.opts
  const screen = scene.skipScreen()
  if (reward) await scene.log(`Du erhältst ★${reward} Sternmünzen.`, 1100)
  if (defeatText) {
    lookAtTrainer(scene)
    scene.foeCh?.setTalking(true)
    await scene.log(`„${defeatText}“`, 2200)
    scene.foeCh?.setTalking(false)
  }
  scene.ui.pop(screen)
}

/** Works at every moment of a battle, also of one that failed. */
export function cleanup(scene: BattleScene): void {
  scene.active = false
  scene.clock.stop()
  scene.hudEl?.remove()
  scene.hudEl = scene.menuEl = scene.logEl = scene.actEl = null
  scene.huds.clear()
  scene.partyEls = []
  for (const uid of [...scene.models.keys()]) scene.removeModel(uid)
  scene.fx.clear()
  scene.root.removeFromParent()
  disposeTree(scene.root)
  scene.root = new THREE.Group()
  for (const object of scene.hidden) object.visible = true
  scene.hidden = []
  globalUniforms.uTrodden.value.z = 0
  globalUniforms.uLimelight.value = 0
  scene.inWorld = false
  scene.mounted = false
  scene.trainers = []
}
