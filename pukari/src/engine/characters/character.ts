/** Brings a rig of joints to life: blends its poses, walks, talks, blinks and wags. */
import {
  BONES,
  type BoneName,
  breathe,
  CLIP_NAMES,
  CLIPS,
  type ClipName,
  type Moment,
  Pose,
} from './clips.ts'
import type { Figure, TalkMood } from './figure.ts'

export type Rig = Readonly<Record<BoneName | 'eyes' | 'mouth', THREE.Object3D>> & {
  /** Empty, for things to hold. */
  readonly handL?: THREE.Object3D
  readonly handR?: THREE.Object3D
  readonly tail?: THREE.Object3D
}

/** In metres, but for the angle `stoop`. */
export interface Dims {
  /** Body scale; a person of 1.72 m has 1. */
  readonly s: number
  /** Height of the hips. */
  readonly legLen: number
  /** How far the back leans forward at rest, in radians. */
  readonly stoop: number
  readonly headR: number
}

interface Once {
  clip: string
  elapsed: number
  seconds: number
  onDone: (() => void) | undefined
}

/** Metres per second. */
const WALKS_FROM = 0.25
const RUNS_FROM = 4.2

/** How fast one pose gives way to the next: the part of the way that is left, each second. */
const BLEND = 9
/** The soles are thicker than the rig knows. */
const SOLE = 0.015
const BLINK_SECONDS = 0.12

export class Character<R extends Rig = Rig> implements Figure {
  readonly root: THREE.Object3D
  readonly bones: R
  readonly dims: Dims
  target = 'idle'
  speed = 0
  readonly #weights = Object.fromEntries(CLIP_NAMES.map(name => [name, 0])) as Record<ClipName, number>
  readonly #pose = new Pose()
  readonly #moment: Moment
  #once: Once | null = null
  #talking = false
  #mood: TalkMood = 'talk'
  #blinkIn = 2 + 3 * Math.random()

  constructor(root: THREE.Object3D, bones: R, dims: Dims) {
    this.root = root
    this.bones = bones
    this.dims = dims
    this.#weights.idle = 1
    // a crowd doesn't breathe in step
    this.#moment = { t: 10 * Math.random(), phase: 0, progress: 1, stoop: dims.stoop }
  }

  get stride(): number {
    // at a quarter of a turn the left leg is in front
    return (this.#moment.phase / (2 * Math.PI) + 0.25) % 1
  }

  setLocomotion(speed: number): void {
    this.speed = speed
    if (this.#once) return
    if (speed > RUNS_FROM) this.target = 'run'
    else if (speed > WALKS_FROM) this.target = 'walk'
    else this.target = this.#standing
  }

  setTalking(on: boolean, mood: TalkMood = 'talk'): void {
    this.#talking = on
    this.#mood = mood
    if (this.#once || this.speed >= WALKS_FROM) return
    this.target = this.#standing
  }

  get #standing(): ClipName {
    if (!this.#talking) return 'idle'
    return this.#mood === 'sad' ? 'sad' : 'talk'
  }

  play(clip: string, seconds = 1.2, onDone?: () => void): void {
    this.#once = { clip, elapsed: 0, seconds: Math.max(seconds, 0.001), onDone }
  }

  hold(clip: string): void {
    this.target = clip
    this.#once = null
  }

  attachToHand(object: THREE.Object3D, side: 'L' | 'R' = 'R'): void {
    this.bones[`hand${side}`]?.add(object)
  }

  update(dt: number): void {
    const moment = this.#moment
    moment.t += dt
    this.#blend(Math.min(1, BLEND * dt))
    this.#advanceOnce(dt)
    moment.progress = this.#once ? this.#once.elapsed / this.#once.seconds : 1
    const stride = this.speed > RUNS_FROM ? 1.75 : 1.25
    moment.phase += dt * Math.max(this.speed, 0) * stride * 1.15
    this.#takePose()
    this.#wag()
    this.#moveFace(dt)
  }

  #blend(part: number): void {
    const shown = this.#once?.clip ?? this.target
    for (const name of CLIP_NAMES) {
      this.#weights[name] += ((name === shown ? 1 : 0) - this.#weights[name]) * part
    }
  }

  #advanceOnce(dt: number): void {
    const once = this.#once
    if (!once) return
    once.elapsed += dt
    if (once.elapsed < once.seconds) return
    // gone before anybody hears of it, since the answer may be the next clip
    this.#once = null
    once.onDone?.()
  }

  #takePose(): void {
    const pose = this.#pose
    const weights = this.#weights
    pose.clear()
    pose.weight = weights.idle + 0.5 * (weights.talk + weights.look)
    if (pose.weight > 0.001) breathe(pose, this.#moment)
    for (const name of CLIP_NAMES) {
      pose.weight = weights[name]
      if (pose.weight > 0.001) CLIPS[name](pose, this.#moment)
    }
    for (const name of BONES) {
      const { x, y, z } = pose.turns[name]
      this.bones[name].rotation.set(x, y, z)
    }
    this.bones.hips.position.y = this.dims.legLen + pose.lift + SOLE
  }

  #wag(): void {
    const { tail } = this.bones
    if (!tail) return
    const { t } = this.#moment
    const swing = this.speed > WALKS_FROM ? 0.4 * Math.sin(7 * t) : 0.22 * Math.sin(2.4 * t)
    tail.rotation.set(0.55 + 0.06 * Math.sin(1.3 * t), swing, 0)
  }

  #moveFace(dt: number): void {
    const { eyes, mouth } = this.bones
    this.#blinkIn -= dt
    eyes.scale.y = this.#blinkIn < BLINK_SECONDS ? 0.1 : 1
    if (this.#blinkIn < 0) this.#blinkIn = 2 + 3.5 * Math.random()
    if (this.#talking) mouth.scale.y = 0.25 + 0.6 * Math.abs(Math.sin(13 * this.#moment.t))
    else mouth.scale.y = this.#mood === 'happy' ? 0.5 : 0.3
  }
}
