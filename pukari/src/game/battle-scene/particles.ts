/** What flies about on the stage: sparks and smoke, stones and spikes. It is all there before the battle can be seen. */
import { globalUniforms } from '../../engine/materials.ts'
import type { Grain } from '../../engine/particles.ts'
import type { ParticleKind } from '../../engine/textures.ts'
import { THREE } from '../../engine/three.ts'
import type { BattleScene } from './base.ts'
import { starlight } from './starlight.ts'
import { trailKeeper } from './trail.ts'

const POINT = 0.45
/** Of all who are on the stage, at midnight. */
const LIMELIGHT = 0.38
/** Metres per second² by which drops and everything else fall. */
const HEAVY = -6
const LIGHT = -2

/** `life` in seconds; `up` is how much of the spread goes upwards, or downwards when it is negative. */
export function burst(
  { fx }: BattleScene,
  position: THREE.Vector3,
  color: number,
  n = 24,
  spread = 1.2,
  kind: ParticleKind = 'soft',
  life = 0.7,
  up = 1,
): void {
  const grain: Grain = {
    shape: kind,
    colour: [color, color],
    size: [POINT, POINT * 0.5],
    life,
    // all in one point, they would be nothing but white
    around: spread * 0.45,
    out: spread * 1.6,
    gravity: kind === 'drop' ? HEAVY : LIGHT,
    drag: 0.8,
    spin: kind === 'soft' ? 0 : 2,
  }
  fx.emit(grain, position, n, { aim: new THREE.Vector3(0, spread * up * 1.5, 0) })
}

/** Once the stage stands, before its shaders are built. */
export function readyEffects({ root, fx, solids, clock, game }: BattleScene, indoor: boolean): void {
  clock.start()
  fx.clear()
  const night = indoor ? 0 : game.sky.night
  fx.light = 1 - 0.45 * night
  globalUniforms.uLimelight.value = LIMELIGHT * night
  solids.clear()
  root.add(fx.mesh, solids.root, trailKeeper(), starlight(false))
  // the first frames, which nobody sees, load the pictures and shapes
  fx.emit(UNSEEN, BELOW)
  solids.raise(BELOW, 0.01, 0, [0, 0], 1)
  solids.fling(BELOW, { speed: BELOW, size: 0.01, colour: 0, floor: BELOW.y, life: 1 })
}

const BELOW = new THREE.Vector3(0, -3, 0)
const UNSEEN: Grain = { shape: 'soft', colour: [0, 0], size: [0, 0], life: 0.5 }
