/** Turns clips into key frames for every joint: feet hold the figure on the ground, loose things swing after. */
import type { SkinnedMesh } from './body.ts'
import { pointAt } from './mesh.ts'
import { type Clip, fullGesture, type Pose } from './pose.ts'
import { fromTurn, inverse, multiply, type Quat, still, swing, type Turn } from './rotation.ts'
import type { Joint, Skeleton } from './skeleton.ts'
import type { Sketch, Skin } from './sketch.ts'
import type { Influence } from './skin.ts'
import { apply, atPlace, chain, compose, type Transform } from './transform.ts'
import { add, mirrored, radians, scale, subtract, type Vec } from './vector.ts'

/** A joint that follows its parent's moves late, like an ear or a tail. */
export interface Loose {
  joint: number
  /** Where its weight hangs, in the figure's space. */
  tip: Vec
  /** 0 is stiff, 1 dangles. */
  slack: number
}

export interface Rig {
  joints: readonly Joint[]
  loose: readonly Loose[]
  /** Points that carry the figure; none for one that hovers. */
  soles: readonly Standing[]
  /** Points of the whole body, for poses that lie down. */
  hull: readonly Standing[]
  /** By how much the model was scaled to its final size; moves in poses are scaled with it. */
  size: number
}
export interface Standing {
  at: Vec
  influence: Influence
}

export interface Track {
  joint: number
  path: 'rotation' | 'translation' | 'scale'
  values: number[]
}
export interface BakedClip {
  name: string
  times: number[]
  tracks: Track[]
}

interface Frame {
  turns: Quat[]
  moves: Vec[]
  sizes: Vec[]
}

function weightOf(piece: Skin['pieces'][number]): Vec[] {
  if (piece.kind === 'solid') {
    const { positions } = piece.mesh
    return Array.from({ length: positions.length / 3 }, (_, i) => pointAt(positions, i))
  }
  return piece.kind === 'drawn' ? [] : [piece.shape.centre]
}

/** The weight of a loose bone hangs in the middle of its volumes. */
export function looseOf(sketch: Sketch, { jointOf }: Skeleton): Loose[] {
  const pieces = sketch.skins.flatMap(skin => skin.pieces)
  return sketch.bones.flatMap(bone => {
    if (bone.slack === 0) return []
    const held = pieces.flatMap(piece => (piece.bone === bone ? weightOf(piece) : []))
    if (held.length === 0) throw new Error(`${bone.name} has no weight that could swing.`)
    const tip = scale(held.reduce(add), 1 / held.length)
    const left = { joint: jointOf(bone, 1), tip, slack: bone.slack }
    return bone.paired ? [left, { ...left, joint: jointOf(bone, -1), tip: mirrored(tip) }] : [left]
  })
}

export function standingPoints(meshes: readonly SkinnedMesh[], below: number): Standing[] {
  return meshes.flatMap(mesh =>
    mesh.influences.flatMap((influence, i) => {
      const at = pointAt(mesh.positions, i)
      return at[1] < below ? [{ at, influence }] : []
    }),
  )
}

const framesPerSecond = { loop: 12, action: 18, calm: 7 }

export function bake(name: string, clip: Clip, rig: Rig): BakedClip {
  const usual = clip.isLoop ? (clip.seconds > 1.5 ? 'calm' : 'loop') : 'action'
  const rate = clip.rate ?? framesPerSecond[usual]
  const steps = Math.max(6, Math.round(clip.seconds * rate))
  const frames = Array.from({ length: steps + 1 }, (_, i) => frameOf(clip.at(i / steps), rig))
  swingLoose(frames, clip, rig)
  const carrying = clip.isPlaced ? [] : clip.isLimp ? rig.hull : rig.soles
  for (const frame of frames) stand(frame, carrying, rig.joints)
  return {
    name,
    times: frames.map((_, i) => (i / steps) * clip.seconds),
    tracks: rig.joints.flatMap((_, joint): Track[] => [
      { joint, path: 'rotation', values: continuous(frames.map(frame => frame.turns[joint]!)) },
      { joint, path: 'translation', values: frames.flatMap(frame => frame.moves[joint]!) },
      { joint, path: 'scale', values: frames.flatMap(frame => frame.sizes[joint]!) },
    ]),
  }
}

/** The gesture for a joint: its own, or that of its pair, mirrored on the right. */
function gestureFor(pose: Pose, name: string) {
  const own = fullGesture(pose[name])
  const pair = /[LR]$/.test(name) ? pose[name.slice(0, -1)] : undefined
  if (!pair) return own
  const { turn, move, size } = fullGesture(pair)
  const flip = name.endsWith('R') ? -1 : 1
  return {
    turn: add(own.turn, [turn[0], turn[1] * flip, turn[2] * flip]) as Turn,
    move: add(own.move, [move[0] * flip, move[1], move[2]]),
    size: [own.size[0] * size[0], own.size[1] * size[1], own.size[2] * size[2]] as Vec,
  }
}

/** Where a joint rests, seen from its parent; turned joints carry things and have no children. */
export const offsetOf = (joints: readonly Joint[], { at, parent }: Joint): Vec =>
  parent < 0 ? at : subtract(at, joints[parent]!.at)

export const restTurn = ({ turn }: Joint): Quat => (turn ? fromTurn(turn) : still)

function frameOf(pose: Pose, { joints, size: height }: Rig): Frame {
  const gestures = joints.map(joint => gestureFor(pose, joint.name))
  return {
    turns: gestures.map(({ turn }, i) => multiply(fromTurn(turn), restTurn(joints[i]!))),
    moves: gestures.map(({ move }, i) => add(offsetOf(joints, joints[i]!), scale(move, height))),
    sizes: gestures.map(({ size }) => size),
  }
}

function worldOf({ turns, moves, sizes }: Frame, joints: readonly Joint[]): Transform[] {
  const world: Transform[] = []
  for (const [i, { parent }] of joints.entries()) {
    const local = compose(moves[i]!, turns[i]!, sizes[i]!)
    world.push(parent < 0 ? local : chain(world[parent]!, local))
  }
  return world
}

/** Sets the lowest point on the ground; what the pose says about the root's height is a leap on top of it. */
function stand(frame: Frame, points: readonly Standing[], joints: readonly Joint[]): void {
  if (points.length === 0) return
  const world = worldOf(frame, joints)
  const leap = frame.moves[0]![1]
  const skin = world.map((transform, i) => chain(transform, atPlace(scale(joints[i]!.at, -1))))
  let lowest = Infinity
  for (const { at, influence } of points) {
    let height = 0
    for (const [joint, weight] of influence) height += weight * apply(skin[joint]!, at)[1]
    lowest = Math.min(lowest, height)
  }
  const [x, y, z] = frame.moves[0]!
  frame.moves[0] = [x, y + leap - lowest, z]
}

/** Lets loose joints lag behind and overshoot like weights on springs. */
function swingLoose(frames: Frame[], clip: Clip, { joints, loose }: Rig): void {
  const steps = frames.length - 1
  const substeps = 6
  const dt = clip.seconds / steps / substeps
  for (const { joint, tip, slack } of loose) {
    const pull = (2 * Math.PI * (4.5 - 3 * slack)) ** 2
    const drag = 2 * (0.55 - 0.25 * slack) * Math.sqrt(pull)
    const aims = frames.map(frame => {
      const world = worldOf(frame, joints)
      const back = atPlace(scale(joints[joint]!.at, -1))
      return {
        parent: parentTurn(frame, joints, joint),
        hinge: apply(world[joint]!, [0, 0, 0]),
        tip: apply(chain(world[joint]!, back), tip),
      }
    })
    let weight = aims[0]!.tip
    let speed: Vec = [0, 0, 0]
    const rounds = clip.isLoop ? 4 : 1
    const bends: Quat[] = []
    for (let round = 0; round < rounds; round++) {
      for (let i = 0; i <= steps; i++) {
        const aim = aims[i]!
        const bend = limited(swing(subtract(aim.tip, aim.hinge), subtract(weight, aim.hinge)), 8 + 50 * slack)
        bends[i] = multiply(multiply(inverse(aim.parent), bend), aim.parent)
        if (i === steps) break
        const next = aims[i + 1]!
        for (let step = 1; step <= substeps; step++) {
          const target = add(scale(aim.tip, 1 - step / substeps), scale(next.tip, step / substeps))
          speed = add(scale(speed, 1 - drag * dt), scale(subtract(target, weight), pull * dt))
          weight = add(weight, scale(speed, dt))
        }
      }
    }
    const start = inverse(bends[0]!)
    for (const [i, frame] of frames.entries()) {
      // loops begin at rest; actions come to rest by their end
      const fade = clip.isLoop || clip.isLimp ? 1 : Math.min(1, (1 - i / steps) * 4)
      const bend = soften(clip.isLoop ? multiply(start, bends[i]!) : bends[i]!, fade)
      frame.turns[joint] = multiply(bend, frame.turns[joint]!)
    }
  }
}

function parentTurn({ turns }: Frame, joints: readonly Joint[], joint: number): Quat {
  let turn: Quat = still
  for (let i = joints[joint]!.parent; i >= 0; i = joints[i]!.parent) turn = multiply(turns[i]!, turn)
  return turn
}

/** Bends ever less towards the limit, in degrees. */
function limited([x, y, z, w]: Quat, most: number): Quat {
  const size = Math.hypot(x, y, z)
  if (size < 1e-6) return still
  const limit = radians(most)
  const half = (limit * Math.tanh((2 * Math.atan2(size, w)) / limit)) / 2
  const by = Math.sin(half) / size
  return [x * by, y * by, z * by, Math.cos(half)]
}

function soften([x, y, z, w]: Quat, by: number): Quat {
  const size = Math.hypot(x * by, y * by, z * by, w) || 1
  return [(x * by) / size, (y * by) / size, (z * by) / size, w / size]
}

/** q and −q are the same turn; neighbours must not jump between them. */
function continuous(turns: readonly Quat[]): number[] {
  let last: Quat = [0, 0, 0, 1]
  return turns.flatMap(turn => {
    const sign = turn[0] * last[0] + turn[1] * last[1] + turn[2] * last[2] + turn[3] * last[3] < 0 ? -1 : 1
    last = [turn[0] * sign, turn[1] * sign, turn[2] * sign, turn[3] * sign]
    return last
  })
}
