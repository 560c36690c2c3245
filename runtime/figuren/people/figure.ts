/** One person: the game places its root, starts clips by name and lets it move on in every frame. */
import type {
  AnimationAction,
  AnimationClip,
  AnimationMixer,
  Bone,
  ColorRepresentation,
  Group,
  Material,
  Mesh,
  MeshStandardMaterial,
  Object3D,
  Quaternion,
  Skeleton,
  SkinnedMesh,
  Vector3,
} from 'three'
import { headdress } from './hair.ts'
import { dressed, type FigureLook } from './look.ts'
import { isBody, type Measures } from './measure.ts'
import { type BodySkin, bodySkin } from './skin.ts'
import type { Three } from './three.ts'
import type { Workshop } from './workshop.ts'

export interface PlayOptions {
  /** Seconds of the passage from the clip before. */
  fade?: number
  speed?: number
  /** Plays it a single time and keeps its end. */
  once?: boolean
  /** Begins anew although it is playing. */
  restart?: boolean
}

export type Side = 'l' | 'r'

export class Figure {
  readonly root: Group
  readonly scene: Object3D
  readonly bones: Record<string, Bone> = {}
  /** Hair and hat. */
  readonly extra: Mesh[]
  readonly mats: MeshStandardMaterial[] = []
  look: FigureLook
  /** Before scaling. */
  readonly height: number
  readonly tail: Mesh | null
  readonly mixer: AnimationMixer
  cur: AnimationAction | null = null
  curName = ''
  /** How far the arms are lifted, and how far they shall be. */
  reachW = 0
  reachT = 0
  readonly #three: Three
  readonly #skin: BodySkin
  readonly #actions = new Map<string, AnimationAction>()
  readonly #tailRest: Quaternion | undefined

  constructor(
    workshop: Workshop,
    body: Object3D,
    measures: Measures,
    clips: AnimationClip[],
    look: FigureLook,
  ) {
    const { three, colour } = workshop
    this.#three = three
    this.look = look
    this.height = measures.H
    this.scene = cloneRig(three, body, this.bones)
    this.root = new three.Group()
    this.root.add(this.scene)

    let skin: BodySkin | undefined
    for (const mesh of skinnedMeshes(this.scene)) {
      mesh.castShadow = true
      mesh.frustumCulled = false
      if (isBody(mesh)) {
        skin ??= bodySkin(mesh.material, measures, colour)
        mesh.material = skin.material
      } else {
        const own = (mesh.material as MeshStandardMaterial).clone()
        if (/hair/i.test(own.name) && look.hair) own.color.copy(colour(look.hair.color)).multiplyScalar(1.6)
        mesh.material = own
      }
      this.mats.push(mesh.material as MeshStandardMaterial)
    }
    this.#skin = skin!
    this.#skin.wear(look)

    const head = this.bones['head'] ?? this.bones['Head']
    const { meshes, tail } = head ? headdress(workshop, measures, look) : { meshes: [], tail: null }
    for (const mesh of meshes) head!.add(mesh)
    this.extra = meshes
    this.tail = tail
    this.#tailRest = tail?.quaternion.clone()

    const size = look.size ?? 1
    const bulk = three.MathUtils.clamp(look.bulk ?? look.build ?? 1, 0.85, 1.35)
    this.root.scale.set(size * bulk, size, size * Math.sqrt(bulk))

    this.mixer = new three.AnimationMixer(this.scene)
    for (const clip of clips) this.#actions.set(clip.name, this.mixer.clipAction(clip))
    this.play('idle', { fade: 0 })
  }

  play(name: string, { fade = 0.18, speed = 1, once = false, restart = false }: PlayOptions = {}): void {
    const action = this.#actions.get(name)
    if (!action) return
    const last = this.cur
    const isNew = action !== last
    if (isNew || restart) {
      action.reset()
      action.setLoop(
        once ? this.#three.LoopOnce : this.#three.LoopRepeat,
        once ? 1 : Number.POSITIVE_INFINITY,
      )
      action.clampWhenFinished = once
      action.setEffectiveWeight(1)
      // a clip that begins anew has nothing to pass over from: fading it would show the bare rest pose
      if (last && isNew && fade > 0) action.crossFadeFrom(last, fade, false)
      else if (isNew) last?.stop()
      action.play()
      this.cur = action
      this.curName = name
    }
    action.setEffectiveTimeScale(speed)
  }

  speed(factor: number): void {
    this.cur?.setEffectiveTimeScale(factor)
  }

  /** Lifts both arms, to hang from something or to grab it: 0 to 1. */
  reach(weight: number): void {
    this.reachT = weight
  }

  update(seconds: number): void {
    this.mixer.update(seconds)
    this.reachW += (this.reachT - this.reachW) * Math.min(1, seconds * 12)
    if (this.reachW > 0.01) {
      up ??= new this.#three.Vector3(0, 1, 0)
      this.aimArm('l', up, this.reachW)
      this.aimArm('r', up, this.reachW)
    }
    if (!this.tail || !this.#tailRest) return
    swing ??= new this.#three.Quaternion()
    const angle = Math.sin(this.mixer.time * 9) * 0.08
    swing.set(Math.sin(angle / 2), 0, 0, Math.cos(angle / 2))
    this.tail.quaternion.copy(this.#tailRest).multiply(swing)
  }

  /** Points an arm somewhere, given as a unit vector in the world. Call it after `update`, which moves the arm back. */
  aimArm(side: Side, direction: Vector3, weight = 1): void {
    const letter = side === 'l' ? 'l' : 'r'
    const [upper, lower, hand] = ['upperarm_', 'lowerarm_', 'hand_'].map(name => this.bones[name + letter])
    this.root.updateWorldMatrix(true, true)
    aim(this.#three, upper, lower, direction, weight)
    aim(this.#three, lower, hand, direction, weight)
  }

  /** Makes the whole figure see-through. */
  ghost(opacity: number, colour?: ColorRepresentation): void {
    for (const material of this.#materials()) {
      material.transparent = true
      material.opacity = opacity
      material.depthWrite = false
      if (colour !== undefined && 'emissive' in material)
        (material as MeshStandardMaterial).emissive.set(colour)
      // a program that was made for a solid figure can't draw it
      material.needsUpdate = true
    }
    this.root.traverse(node => {
      node.castShadow = false
    })
  }

  /** Changes skin and clothes; hair and hat stay as they were made. */
  recolor(look: FigureLook): void {
    this.look = dressed(this.look, look)
    this.#skin.wear(this.look)
  }

  dispose(): void {
    this.mixer.stopAllAction()
    this.mixer.uncacheRoot(this.scene)
    this.root.removeFromParent()
    for (const material of this.#materials()) material.dispose()
    for (const { geometry } of this.extra) if (!geometry.userData['shared']) geometry.dispose()
    // several meshes may share one
    const skeletons = new Set<Skeleton>(skinnedMeshes(this.scene).map(mesh => mesh.skeleton))
    for (const skeleton of skeletons) skeleton.dispose()
  }

  #materials(): Set<Material> {
    return new Set([...this.mats, ...this.extra.flatMap(({ material }) => material)])
  }
}

function skinnedMeshes(scene: Object3D): SkinnedMesh[] {
  const meshes: SkinnedMesh[] = []
  scene.traverse(node => {
    if ((node as SkinnedMesh).isSkinnedMesh) meshes.push(node as SkinnedMesh)
  })
  return meshes
}

/** A copy whose meshes follow its own bones. */
function cloneRig(three: Three, body: Object3D, bones: Record<string, Bone>): Object3D {
  const scene = body.clone(true)
  scene.traverse(node => {
    if ((node as Bone).isBone) bones[node.name] = node as Bone
  })
  const skeletons = new Map<Skeleton, Skeleton>()
  for (const mesh of skinnedMeshes(scene)) {
    const own = mesh.skeleton
    let copy = skeletons.get(own)
    if (!copy) {
      const inverses = own.boneInverses.map(inverse => inverse.clone())
      copy = new three.Skeleton(
        own.bones.map(({ name }) => bones[name]!),
        inverses,
      )
      skeletons.set(own, copy)
    }
    mesh.bind(copy, mesh.bindMatrix.clone())
  }
  return scene
}

let up: Vector3 | undefined
let swing: Quaternion | undefined
let kept: Record<'from' | 'to', Vector3> & Record<'turn' | 'world' | 'parent', Quaternion>

/** Turns a bone, as far as the weight says, so that its child lies in the given direction. */
function aim(
  three: Three,
  bone: Bone | undefined,
  child: Bone | undefined,
  direction: Vector3,
  weight: number,
): void {
  if (!bone || !child || weight <= 0) return
  kept ??= {
    from: new three.Vector3(),
    to: new three.Vector3(),
    turn: new three.Quaternion(),
    world: new three.Quaternion(),
    parent: new three.Quaternion(),
  }
  const { from, to, turn, world, parent } = kept
  bone.getWorldPosition(from)
  child.getWorldPosition(to).sub(from).normalize()
  bone.getWorldQuaternion(world)
  turn.setFromUnitVectors(to, direction).multiply(world)
  world.slerp(turn, Math.min(1, weight))
  bone.parent!.getWorldQuaternion(parent)
  bone.quaternion.copy(parent.invert().multiply(world))
  bone.updateWorldMatrix(false, true)
}
