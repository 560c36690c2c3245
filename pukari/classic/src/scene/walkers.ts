/** The player, and the creature that follows. */
import type { LegacyMonster } from '../rules/creature.ts'
import { heightAt } from '../rules/walk.ts'
import type { Player } from '../state.ts'
import { creature } from './creature.ts'
import { PLAYER } from './people.ts'
import { discard, Sketch } from './sketch.ts'
import { roundShadow } from './textures.ts'
import { THREE } from './three.ts'

export class Hero {
  readonly root = new THREE.Group()
  private readonly head = part(PLAYER.head)
  private readonly torso = part(PLAYER.torso)
  private readonly arms = [part(PLAYER.arm), part(PLAYER.arm)] as const
  private readonly legs = [part(PLAYER.leg), part(PLAYER.leg)] as const

  constructor() {
    this.torso.position.y = 0.84
    for (const [i, side] of [-1, 1].entries()) {
      this.arms[i]!.position.set(side * 0.44, 1.16, 0)
      this.legs[i]!.position.set(side * 0.21, 0.45, 0)
    }
    this.root.add(this.head, this.torso, ...this.arms, ...this.legs, roundShadow(0.8))
  }

  update(player: Player): void {
    const { x, z, turn, moving, phase } = player
    const swing = moving ? Math.sin(phase) : 0
    this.root.position.set(x, heightAt(player), z)
    this.root.rotation.y = turn
    this.torso.rotation.z = 0.06 * swing
    this.head.position.y = 1.35 + 0.055 * Math.abs(swing)
    for (const [i, side] of [1, -1].entries()) {
      this.legs[i]!.rotation.x = 0.5 * side * swing
      this.arms[i]!.rotation.x = -0.45 * side * swing
    }
  }
}

function part(draw: (s: Sketch) => void): THREE.Group {
  const s = Sketch.fine()
  draw(s)
  return s.group()
}

export class Follower {
  readonly root = new THREE.Group()
  private figure: THREE.Group | null = null
  private shown: string | null = null

  constructor() {
    this.root.add(roundShadow(0.75))
  }

  update(leader: LegacyMonster | undefined, player: Player, time: number, dt: number): void {
    this.show(leader?.id ?? null)
    const { position } = this.root
    // after a journey it is there at once
    const isFar = Math.hypot(player.x - position.x, player.z - position.z) > 7
    const share = isFar ? 1 : Math.min(1, 5 * dt)
    position.x += (player.x - 1.3 - position.x) * share
    position.z += (player.z + 1.5 - position.z) * share
    position.y = heightAt(position)
    this.root.rotation.y = player.turn
    if (this.figure) this.figure.position.y = 0.12 + 0.12 * Math.sin(3 * time)
  }

  private show(id: string | null): void {
    this.root.visible = !!id
    if (id === this.shown) return
    if (this.figure) discard(this.figure)
    this.shown = id
    this.figure = id ? creature(id, 0.6) : null
    if (this.figure) this.root.add(this.figure)
  }
}
