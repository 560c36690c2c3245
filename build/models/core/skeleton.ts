/** The bones of a finished figure: pairs are two joints here, parents stand before their children. */
import type { Turn } from './rotation.ts'
import type { BoneRecord, Sketch } from './sketch.ts'
import { mirrored, type Vec } from './vector.ts'

export interface Joint {
  name: string
  /** In the figure's space, rest pose. */
  at: Vec
  /** Index of the parent; −1 for the first. */
  parent: number
  turn?: Turn
}

export interface Skeleton {
  joints: Joint[]
  /** The joint of a bone on one side; a single bone has the same on both. */
  jointOf(bone: BoneRecord, side: 1 | -1): number
}

/** The game looks for the slots that it hangs things into by small letters. */
function sideLetter({ turn }: BoneRecord, side: 1 | -1): string {
  if (turn) return side === 1 ? 'l' : 'r'
  return side === 1 ? 'L' : 'R'
}

export function skeletonOf(sketch: Sketch): Skeleton {
  const joints: Joint[] = [{ name: 'root', at: [0, 0, 0], parent: -1 }]
  const indexOf = new Map<BoneRecord, Record<1 | -1, number>>()
  const place = (bone: BoneRecord, side: 1 | -1): number => {
    const parent = bone.parent ? indexOf.get(bone.parent)![side] : 0
    const name = bone.paired ? `${bone.name}${sideLetter(bone, side)}` : bone.name
    if (!/^\w+$/.test(name) || joints.some(joint => joint.name === name)) {
      throw new Error(`Bone names are unique and of letters, digits and underscores: ${name}`)
    }
    const turn: Turn | undefined =
      bone.turn && side === -1 ? [bone.turn[0], -bone.turn[1], -bone.turn[2]] : bone.turn
    joints.push({ name, at: side === 1 ? bone.at : mirrored(bone.at), parent, ...(turn && { turn }) })
    return joints.length - 1
  }
  for (const bone of sketch.bones) {
    const left = place(bone, 1)
    indexOf.set(bone, { 1: left, [-1]: bone.paired ? place(bone, -1) : left } as Record<1 | -1, number>)
  }
  return { joints, jointOf: (bone, side) => indexOf.get(bone)![side] }
}
