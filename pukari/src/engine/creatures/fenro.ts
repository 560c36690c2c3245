/** The fox hero as a creature: it runs, fights and falls like every other, and looks like the person it is. */
import type { Species } from '../../data/species.ts'
import { buildFenroRig } from '../characters/fenro.ts'
import { Skin } from '../characters/skin.ts'
import { modernToon } from '../materials.ts'
import { THREE } from '../three.ts'
import { AnimatedCreature } from './animator.ts'
import type { Creature } from './creature.ts'

const SCALE = 0.62

export function createFenroCreature({ behavior, look }: Species, outline: boolean): Creature {
  const root = new THREE.Group()
  root.name = 'creature:fenro'
  const body = new THREE.Group()
  root.add(body)

  const pieces: [THREE.BufferGeometry, THREE.Object3D][] = []
  const { fig, bones } = buildFenroRig((part, joint) => pieces.push([part.build(), joint]), { scale: SCALE })
  body.add(fig)
  const skin = new Skin(root)
  for (const [piece, joint] of pieces) skin.add(joint, piece, null)
  const mat = modernToon(new THREE.MeshToonMaterial({ vertexColors: true }), { rim: 0.28, sheen: 0 })
  skin.wear({ material: mat, outline })

  // the tail wags around the way it is carried at rest
  const { hips, tail, armL, armR, elbowL, elbowR } = bones
  const carried = new THREE.Group()
  carried.position.copy(tail.position)
  carried.rotation.x = tail.rotation.x
  hips.add(carried)
  carried.add(tail)
  tail.position.set(0, 0, 0)
  tail.rotation.set(0, 0, 0)
  // ready to fight
  armL.rotation.z = -0.15
  armR.rotation.z = 0.15
  elbowL.rotation.x = elbowR.rotation.x = -0.4

  const { head, eyes, earL, earR, thighL, thighR } = bones
  return new AnimatedCreature({
    root,
    parts: { root, body, head, eyes, tail, earL, earR, armL: elbowL, armR: elbowR },
    plan: 'biped',
    legs: [thighL, thighR],
    flyer: false,
    bodyTop: 1.2,
    isLong: false,
    lying: 0.2,
    behavior,
    size: look.size,
    mat,
  })
}
