/** The joints of a procedural person, standing upright with hanging arms. */
import { THREE } from '../three.ts'
import type { Rig } from './character.ts'
import { EYE_HEIGHT, MOUTH_HEIGHT } from './head.ts'
import { LENGTHS, type Measures } from './measures.ts'

/** A joint at a place in its parent's frame. */
export function joint(parent: THREE.Object3D, name: string, x = 0, y = 0, z = 0): THREE.Bone {
  const bone = new THREE.Bone()
  bone.name = name
  bone.position.set(x, y, z)
  parent.add(bone)
  return bone
}

/** The arms hang a little away from the trunk: how far the elbow and the wrist lie further out. */
export const ELBOW_OUT = 0.075
export const WRIST_OUT = 0.02

export function personJoints(root: THREE.Object3D, { s, w, hipW, legLen, skull }: Measures) {
  const hips = joint(root, 'hips', 0, legLen)
  const torso = joint(hips, 'torso')
  const neck = joint(torso, 'neck', 0, LENGTHS.torso * s)
  const head = joint(neck, 'head', 0, 0.02 * s)
  const shoulder = [0.165 * s * w, LENGTHS.shoulder * s] as const
  const armL = joint(torso, 'armL', ...shoulder)
  const armR = joint(torso, 'armR', -shoulder[0], shoulder[1])
  const elbowL = joint(armL, 'elbowL', ELBOW_OUT * s, -LENGTHS.upperArm * s)
  const elbowR = joint(armR, 'elbowR', -ELBOW_OUT * s, -LENGTHS.upperArm * s)
  const hand = -(LENGTHS.foreArm + 0.06) * s
  // its height is the head's depth: flattened to blink, the eyes sink into the head, whose shut lids show
  const eyes = joint(head, 'eyes', 0, EYE_HEIGHT * skull, 0.6 * skull)
  eyes.rotation.x = Math.PI / 2
  const thighL = joint(hips, 'thighL', 0.09 * s * hipW)
  const thighR = joint(hips, 'thighR', -0.09 * s * hipW)
  return {
    hips,
    torso,
    neck,
    head,
    armL,
    armR,
    elbowL,
    elbowR,
    handL: joint(elbowL, 'handL', WRIST_OUT * s, hand, 0.03 * s),
    handR: joint(elbowR, 'handR', -WRIST_OUT * s, hand, 0.03 * s),
    thighL,
    thighR,
    kneeL: joint(thighL, 'kneeL', 0, -LENGTHS.thigh * s),
    kneeR: joint(thighR, 'kneeR', 0, -LENGTHS.thigh * s),
    eyes,
    mouth: joint(head, 'mouth', 0, MOUTH_HEIGHT * skull, 0.92 * skull),
  } satisfies Rig
}

export type PersonJoints = ReturnType<typeof personJoints>
