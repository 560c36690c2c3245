/** A procedural person: joints, body, clothes and face from a resolved look. */

import { THREE } from '../three.ts'
import { Character } from './character.ts'
import { face } from './face.ts'
import { faceGear } from './face-gear.ts'
import { gear } from './gear.ts'
import { hair } from './hair.ts'
import { hat } from './hats.ts'
import { type PersonJoints, personJoints } from './joints.ts'
import { arms, legs } from './limbs.ts'
import type { ClassicLook } from './look.ts'
import { resolveLook } from './look-classic.ts'
import { measure } from './measures.ts'
import { shadowDisc } from './shadow-disc.ts'
import type { Sitter } from './sitter.ts'
import { Skin } from './skin.ts'
import { clothes } from './tops.ts'

export function createPerson(classic: ClassicLook, outline: boolean): Character<PersonJoints> {
  const look = resolveLook(classic)
  const size = measure(look.body)
  const root = new THREE.Group()
  root.name = 'character'
  const joints = personJoints(root, size)
  // Needs the joints in place: the constructor works out their matrices at rest, which each later
  // `add` uses.
  const skin = new Skin(root)
  // Parts are drawn for 1.72 m; a child of 1.15 m gets s = 0.669 and shrinks them all alike.
  const bodyScale = new THREE.Matrix4().makeScale(size.s, size.s, size.s)
  const sitter: Sitter = {
    look,
    size,
    joints,
    add: (joint, part, colour, options) =>
      skin.add(joints[joint], part, colour, { ...options, transform: bodyScale }),
    addToHead: (part, colour, { joint, ...options } = {}) => {
      const transform = new THREE.Matrix4().makeScale(size.skull, size.skull, size.skull)
      // The part is placed as seen from the head. Undoing the joint's own offset here cancels the
      // one that `skin.add` applies, so it stays put yet follows the eyes or mouth.
      if (joint) transform.premultiply(joints[joint].matrix.clone().invert())
      skin.add(joints[joint ?? 'head'], part, colour, { ...options, transform })
    },
  }
  clothes(sitter)
  gear(sitter)
  arms(sitter)
  legs(sitter)
  face(sitter)
  hair(sitter)
  faceGear(sitter)
  hat(sitter)
  // Comes after all the builders, since the mesh is made from what has been gathered by now and
  // later parts would be missing from it.
  skin.wear({ outline })
  root.add(shadowDisc(0.32 * size.s))
  return new Character(root, joints, size)
}
