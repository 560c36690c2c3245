/** The clearing on which battles are fought, and the two who fight. */
import { STAGE } from '../data/places.ts'
import type { Combat } from '../rules/battle.ts'
import type { LegacyMonster } from '../rules/creature.ts'
import { creature } from './creature.ts'
import { tree } from './nature.ts'
import { discard, Sketch } from './sketch.ts'
import { roundShadow } from './textures.ts'
import { THREE } from './three.ts'

/**
 * Both are in milliseconds, measured against performance.now(), so the times in the combat must
 * come from that clock.
 */
const ENTRANCE = 600
const STAGGER = 230

/** A place for one creature; whoever stands there is replaced only by somebody else. */
class Spot {
  /**
   * The stage moves and scales this group in each frame of a combat; the figure inside keeps its
   * own turn.
   */
  readonly root = new THREE.Group()
  private figure: THREE.Group | null = null
  private shown: string | null = null

  constructor(x: number, z: number, turn: number, size: number) {
    this.root.position.set(x, 0, z)
    this.turn = turn
    this.size = size
  }

  private readonly turn: number
  private readonly size: number

  show(m: LegacyMonster | undefined): void {
    const id = m?.id ?? null
    // Called in every frame, so an unchanged id must not build the figure again. Two creatures
    // with the same id in a row share one figure.
    if (id === this.shown) return
    // Removing the figure alone would leave its geometry on the graphics card.
    if (this.figure) discard(this.figure)
    this.shown = id
    this.figure = id ? creature(id, this.size) : null
    if (!this.figure) return
    this.figure.rotation.y = this.turn
    this.root.add(this.figure)
  }
}

export class Stage {
  readonly root = new THREE.Group()
  private readonly own = new Spot(-3, 1.3, 2.35, 1.55)
  private readonly enemy = new Spot(3, -2, -0.55, 1.5)

  constructor() {
    const s = new Sketch()
    s.cylinder(0, -0.25, 0, [70, 70, 0.5, 48], 0x6fae74)
    s.cylinder(0, -0.24, 0, [11, 11, 0.52, 32], 0x8cc98f)
    // Both discs must stay under the places of the two spots above. Their tops are at 0.1, the
    // lowest height of a fighter.
    s.cylinder(-3, 0.04, 1.3, [2.7, 2.7, 0.12, 32], 0xd3ead5)
    s.cylinder(3, 0.04, -2, [2.7, 2.7, 0.12, 32], 0xd3ead5)
    // woods behind the fighters, as seen from the camera
    for (let i = 0; i < 26; i++) {
      // From 2.1 to 5.4 radians, an arc whose middle lies roughly opposite the camera.
      const angle = 2.1 + (i / 25) * 3.3
      // At least 13 metres out, beyond the lighter clearing with its radius of 11.
      const far = 15 + 5 * (i % 3) + 2 * Math.sin(i)
      const x = Math.sin(angle) * far
      const z = Math.cos(angle) * far
      // The number of the tree stands in for a position, so the three kinds take turns.
      tree(s.at(x, 0, z, i, 0.85 + 0.15 * (i % 4)), i, 0)
    }
    this.root.add(...s.meshes(), this.own.root, this.enemy.root)
    // The shadows belong to the stage and not to the spots, so they neither bob nor grow with the
    // fighters. At 0.12 they lie just above the discs.
    for (const { root } of [this.own, this.enemy]) {
      const shadow = roundShadow(2)
      shadow.position.set(root.position.x, 0.12, root.position.z)
      this.root.add(shadow)
    }
    this.root.position.set(STAGE.x, 0, STAGE.z)
    this.root.visible = false
  }

  /** `time` in seconds. Without a combat the stage is empty. */
  update(combat: Combat | null, own: LegacyMonster | undefined, time: number): void {
    this.root.visible = !!combat
    // Without a combat both spots are asked to show nobody, which also frees the figures of the
    // last one.
    this.own.show(combat ? own : undefined)
    this.enemy.show(combat?.enemy)
    if (!combat) return
    const now = performance.now()
    // Grows from 0.04 to 1: after 300 milliseconds the size is 0.5. The lower bound avoids a scale
    // of zero, which cannot be inverted.
    const size = Math.min(1, Math.max(0.04, (now - combat.began) / ENTRANCE))
    this.own.root.position.y = 0.1 + 0.07 * (1 + Math.sin(2 * time))
    // Another pace and phase than its opponent's, so the two don't bob in step.
    this.enemy.root.position.y = 0.1 + 0.06 * (1 + Math.sin(2.2 * time + 1))
    this.own.root.scale.setScalar(size)
    this.enemy.root.scale.setScalar(size)
    this.enemy.root.rotation.z = now - combat.hit < STAGGER ? -0.13 : 0
  }
}
