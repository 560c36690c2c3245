/** Moves a creature that was built in code: it breathes, walks, blinks and acts by turning its pivots. */
import type { Behavior } from '../../data/species.ts'
import { disposeTree } from '../dispose.ts'
import { ACTIONS, type Build, isHeld, type Pose, rest } from './actions.ts'
import type { Creature, CreatureAction } from './creature.ts'

export interface Body extends Build {
  plan: string
  root: THREE.Object3D
  /** Named pivots; `body` is always there. */
  parts: Readonly<Record<string, THREE.Object3D | undefined>>
  /** In the order of their gait. */
  legs: readonly THREE.Object3D[]
  /** Hovers and beats its wings. */
  flyer: boolean
  behavior: Behavior
  size: number
  /** Its emissive colour carries flashes and tints. */
  mat: THREE.MeshToonMaterial
  isPortrait?: boolean
}

const HOVER = 0.35
const WALKS_FROM = 0.2
const FLASH_FADE = 3.5
/** Seconds into its life when a creature has its wings raised and looks ahead. */
const BEST_MOMENT = 0.8

export class AnimatedCreature implements Creature {
  readonly root: THREE.Object3D
  readonly bodyTop: number
  readonly behavior: Behavior
  readonly size: number
  action: CreatureAction | null = null

  readonly #body: Body
  readonly #pose = {} as Pose
  /** How the arms are held at rest. */
  readonly #armPitch: number
  /** Seconds; starts anywhere, so that no two figures move in step. */
  #time: number
  #actionTime = 0
  #actionDuration = 0.6
  #onDone: (() => void) | undefined
  #speed = 0
  #stride = 0
  #blink = 2
  #flash = 0

  constructor(body: Body) {
    this.#body = body
    this.#time = body.isPortrait ? BEST_MOMENT : Math.random() * 10
    this.#armPitch = body.parts['armL']?.rotation.x ?? 0
    this.root = body.root
    this.bodyTop = body.bodyTop
    this.behavior = body.behavior
    this.size = body.size
  }

  get stride(): number {
    return this.#stride
  }

  play(action: CreatureAction, seconds = 0.6, onDone?: () => void): void {
    this.action = action
    this.#actionTime = 0
    this.#actionDuration = seconds
    this.#onDone = onDone
  }

  hitFlash(): void {
    this.#flash = 1
  }

  setMoving(speed: number): void {
    this.#speed = speed
  }

  setTint(r: number, g: number, b: number): void {
    this.#body.mat.emissive.setRGB(r, g, b)
  }

  update(dt: number): void {
    this.#time += dt
    const { plan, parts, flyer, mat } = this.#body
    const t = this.#time
    const isMoving = this.#speed > WALKS_FROM
    const step = isMoving ? t * (9 + this.#speed) : t * 2

    if (this.#body.legs.length > 0) this.#stride = (step / (2 * Math.PI) + 0.25) % 1

    const hover = flyer && plan !== 'insect' ? HOVER : 0
    const isUpright = plan === 'biped' || plan === 'sprout'
    const bounce = isMoving ? Math.abs(Math.sin(step)) * (isUpright ? 0.12 : 0.05) : 0
    const winds = plan === 'serpent' || plan === 'fish'
    rest(this.#pose, flyer ? 0.08 * Math.sin(2.6 * t) + hover : bounce, winds ? 0.06 * Math.sin(2 * t) : 0)
    this.#act(dt)

    const pose = this.#pose
    const body = parts['body']!
    body.position.set(pose.aside, pose.bob, pose.lunge)
    body.rotation.set(pose.lean, pose.yaw, pose.roll)
    body.scale
      .set(1 + 0.015 * Math.sin(2.1 * t), 1 + 0.025 * Math.sin(2.1 * t + 1), 1)
      .multiplyScalar(Math.max(pose.scale, 1e-3))
    this.#moveLimbs(t, step, isMoving)
    this.#blinkEyes(dt)

    if (this.#flash > 0) {
      this.#flash = Math.max(0, this.#flash - FLASH_FADE * dt)
      // fades fast at first, so that the blow itself can be seen
      const glow = this.#flash ** 3
      mat.emissive.setRGB(0.9 * glow, 0.25 * glow, 0.2 * glow)
    }
  }

  #act(dt: number): void {
    const { action } = this
    if (!action) return
    this.#actionTime += dt
    const u = Math.min(1, this.#actionTime / this.#actionDuration)
    ACTIONS[action](this.#pose, u, this.#body)
    if (u < 1) return
    const done = this.#onDone
    this.#onDone = undefined
    if (!isHeld(action)) this.action = null
    // it may start the next action
    done?.()
  }

  #moveLimbs(t: number, step: number, isMoving: boolean): void {
    const { plan, parts, legs } = this.#body
    const { reach, spread, nod } = this.#pose
    const isAwake = this.action !== 'faint'
    for (let i = 0; i < legs.length; i++) {
      // neighbours alternate, so that diagonal pairs step together
      const phase = Math.PI * ((i + Math.floor(i / 2)) % 2)
      legs[i]!.rotation.x = isMoving && isAwake ? 0.6 * Math.sin(step + phase) : 0
    }

    const { armL, armR, wingL, wingR, tail, earL, earR, head, aura, orbit, halo } = parts
    const swing = 0.08 * Math.sin(2 * t) + (isMoving ? 0.3 * Math.sin(step) : 0)
    armL?.rotation.set(this.#armPitch - reach, 0, swing + spread)
    armR?.rotation.set(this.#armPitch - reach, 0, -swing - spread)

    const beat = Math.sin(t * (isMoving ? 14 : 7)) * (plan === 'fish' ? 0.35 : 0.55) * (isAwake ? 1 : 0.1)
    if (wingL) wingL.rotation.z = -beat
    if (wingR) wingR.rotation.z = beat

    tail?.rotation.set(
      this.#pose.tail + 0.08 * Math.sin(1.3 * t),
      0.35 * Math.sin(t * (isMoving ? 7 : 2.4)),
      0,
    )
    if (earL) earL.rotation.z = 2.4 * Math.max(0, Math.sin(0.9 * t) - 0.92)
    if (earR) earR.rotation.z = -2.4 * Math.max(0, Math.sin(0.9 * t + 2) - 0.92)
    // a fish has no neck
    if (plan !== 'fish') head?.rotation.set(nod ?? 0.04 * Math.sin(1.1 * t), 0.18 * Math.sin(0.6 * t), 0)

    for (let i = 1; i < 5; i++) {
      const coil = parts[COILS[i]!]
      if (coil)
        coil.rotation.y = (isMoving ? 0.3 : 0.09) * Math.sin((isMoving ? step * 0.6 : t * 1.6) - 1.1 * i)
    }

    if (halo) halo.rotation.y = t
    if (orbit) orbit.rotation.y = 1.6 * t
    if (aura) {
      const light = (aura as THREE.Mesh<THREE.BufferGeometry, THREE.Material>).material
      const strength = aura.userData['strength'] as number
      light.opacity = strength * (1 + 0.4 * Math.sin(3 * t))
    }
  }

  #blinkEyes(dt: number): void {
    this.#blink -= dt
    const open = this.#blink < 0.1 ? 0.12 : this.#pose.eyes
    if (this.#blink < 0) this.#blink = 1.8 + 3.5 * Math.random()
    // closed eyes come a little forward, or the round of the head would hide them
    const out = 1 + 0.06 * (1 - open)
    this.#body.parts['eyes']?.scale.set(out, open, out)
  }

  dispose(): void {
    this.#body.mat.dispose()
    disposeTree(this.root)
  }
}

const COILS = ['coil0', 'coil1', 'coil2', 'coil3', 'coil4']
