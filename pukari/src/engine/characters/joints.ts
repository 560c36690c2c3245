/** The joints of a procedural person, standing upright with hanging arms. */
import { THREE } from '../three.ts'
import type { Rig } from './character.ts'
import type { Measures } from './measures.ts'

/** A joint at a place in its parent's frame. */
export function joint(parent: THREE.Object3D, name: string, x = 0, y = 0, z = 0): THREE.Bone {
  const bone = new THREE.Bone()
  bone.name = name
  bone.position.set(x, y, z)
  parent.add(bone)
  return bone
}

export function personJoints(root: THREE.Object3D, size: Measures) {
  const { s, w, hipW, skull } = size
  const hips = joint(root, 'hips', 0, size.legLen)
  const torso = joint(hips, 'torso')
  const neck = joint(torso, 'neck', 0, size.torso)
  const head = joint(neck, 'head', 0, 0.06 * s)
  const shoulder = size.torso - 0.07 * s
  const armL = joint(torso, 'armL', 0.2 * s * w, shoulder)
  const armR = joint(torso, 'armR', -0.2 * s * w, shoulder)
  const elbowL = joint(armL, 'elbowL', 0, -size.upperArm)
  const elbowR = joint(armR, 'elbowR', 0, -size.upperArm)
  const hand = [0, -size.foreArm - 0.04 * s, 0.03 * s] as const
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
    handL: joint(elbowL, 'handL', ...hand),
    handR: joint(elbowR, 'handR', ...hand),
    thighL,
    thighR,
    kneeL: joint(thighL, 'kneeL', 0, -size.thigh),
    kneeR: joint(thighR, 'kneeR', 0, -size.thigh),
    eyes: joint(head, 'eyes', 0, 1.06 * skull, 0.86 * skull),
    mouth: joint(head, 'mouth', 0, 0.6 * skull, 0.92 * skull),
  } satisfies Rig
}

export type PersonJoints = ReturnType<typeof personJoints>
