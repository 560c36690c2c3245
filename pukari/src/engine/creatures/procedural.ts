/** The figure of a species that has no model: a skin on bones of its own. */
import { SPECIES, type SpeciesId } from '../../data/species.ts'
import { patchMaterial } from '../materials/patch.ts'
import { SkinMesh } from '../rigged/figure.ts'
import { skinMaterial } from '../rigged/material.ts'
import { THREE } from '../three.ts'
import { AnimatedCreature } from './animator.ts'
import { modelOf } from './build.ts'
import type { Creature, CreatureOptions } from './creature.ts'
import { makeAura } from './radiance.ts'

/**
 * Turns the mould of a species into a figure that can move. `buildCreature` makes one bone for
 * each pivot, binds the skin to them and hands everything to the animator. `parts` finds bones by
 * pivot name and serves the legs, the sparks and the aura alike.
 */
const FLYERS = new Set(['bird', 'wisp', 'fish'])
const LONG = new Set(['quad', 'fish', 'serpent'])

const EDGE_WIDTH = 0.006
/** Share of its own colours that a glowing species gives off. */
const GLOW = 0.12

/** As all skins, but what is lit shines in its own colour by day and night. */
export function figureMaterial(glow: number): THREE.MeshToonMaterial {
  // The sculpture gives lit vertices an alpha of 96 / 255, about 0.38, which falls between these
  // limits. Their colour replaces the shaded one, so the two files must agree.
  return patchMaterial(skinMaterial({ edge: EDGE_WIDTH, rim: 0.28, sheen: 0.16, glow }), {
    name: 'lit',
    uniforms: () => ({}),
    fragment: {
      output: 'if (vColor.a > 0.25 && vColor.a < 0.45) gl_FragColor.rgb = vColor.rgb * 1.08 + emissive;',
    },
  })
}

export function buildCreature(
  id: string,
  { outline = true, shiny = false, portrait = false }: CreatureOptions,
): Creature {
  const { behavior, look } = SPECIES[id as SpeciesId]
  const { pivots, skin, frame, traits } = modelOf(id, shiny)
  const isInsect = traits.plan === 'insect'
  const root = new THREE.Group()
  root.name = `creature:${id}`

  const parts: Record<string, THREE.Object3D> = { root }
  // Pivots are stored in the figure's space, bones relative to their parent, hence the
  // subtraction. A parent is listed before its children, so it is already in `parts`.
  const bones = pivots.map(({ name, parent, at }) => {
    const bone = new THREE.Bone()
    bone.name = name
    const holder = parent ? parts[parent]! : root
    const from = pivots.find(pivot => pivot.name === parent)?.at
    bone.position.copy(at)
    if (from) bone.position.sub(from)
    holder.add(bone)
    parts[name] = bone
    return bone
  })
  const material = figureMaterial(traits.features.glow ? GLOW : 0)
  const mesh = new SkinMesh(skin, material, outline)
  // At rest no bone is turned, so the inverse is just the negative place. The order must stay that
  // of the pivots, whose index the skin stores for each vertex.
  const inverses = pivots.map(({ at: { x, y, z } }) => new THREE.Matrix4().makeTranslation(-x, -y, -z))
  mesh.bind(new THREE.Skeleton(bones, inverses), new THREE.Matrix4())
  // wide enough for every leap and fall
  mesh.boundingSphere = new THREE.Sphere(new THREE.Vector3(0, 1, 0), 2.5)
  root.add(mesh)

  // Portraits hide the sparks, which are part of the skin, by shrinking their bone to nothing.
  // Many creatures have no such bone.
  if (portrait) parts['orbit']?.scale.setScalar(0)
  const aura = portrait ? null : makeAura(traits, frame)
  if (aura) {
    parts['aura'] = aura
    parts['body']!.add(aura)
  }

  // An insect ends up on its back, so its height takes the place of the frame's `lying`.
  return new AnimatedCreature({
    root,
    parts,
    plan: traits.plan,
    legs: frame.legs.map(name => parts[name]!),
    flyer: FLYERS.has(traits.plan) || traits.features.wings !== undefined,
    bodyTop: frame.bodyTop,
    isLong: LONG.has(traits.plan),
    rollsOver: isInsect,
    lying: isInsect ? frame.bodyTop : frame.lying,
    behavior,
    size: look.size,
    mat: material,
    isPortrait: portrait,
  })
}
