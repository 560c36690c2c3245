/** A whole battle, from the first look at the stage to its end. */
import type { BattleResult, BattleState } from '../../logic/battle.ts'
import type { BattleScene } from './base.ts'
import { bookResult } from './finish.ts'
import { introduce } from './intro.ts'
import { onlineLoop } from './online.ts'
import { prepare } from './prepare.ts'
import type { BattleRequest } from './request.ts'
import { playTurns } from './turns.ts'

/** Fails only before the battle is decided; the scene is clean again either way. */
export async function run(
  scene: BattleScene,
  request: BattleRequest,
  onReady: () => void = () => {},
): Promise<BattleResult> {
  const { ui } = scene
  const screens = ui.stack.length
  let b: BattleState | undefined
  try {
    b = await prepare(scene, request)
    await introduce(scene, onReady)
    if (request.online) await onlineLoop(scene, b, request.online)
    else await playTurns(scene, b)
    bookResult(scene)
    const result = b.result ?? { outcome: 'run' }
    await scene.finish(result)
    return result
  } catch (error) {
    while (ui.stack.length > screens) ui.pop()
    scene.cancelChoice = null
    scene.cleanup()
    if (!b?.result) throw error
    // what was won or caught must not be lost with the show
    bookResult(scene)
    console.error('PUKARI battle scene failed', error)
    return b.result
  }
}
