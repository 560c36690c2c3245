/** The sparks that circle evolved and legendary creatures, and the glow around some of them. */
import { mix } from '../colour.ts'
import { markShared } from '../dispose.ts'
import { particleTexture } from '../textures/particles.ts'
import { THREE } from '../three.ts'
import type { Frame } from './frame.ts'
import type { Sculpture } from './sculpture.ts'
import { crystal } from './solids.ts'
import type { Traits } from './traits.ts'

/** Sparks that circle the body. */
export function addSparks(
  body: Sculpture,
  { stage, isLegendary, typeColour }: Traits,
  { bodyTop }: Frame,
): void {
  if (stage < 2 && !isLegendary) return
  const isGreat = stage >= 3 || isLegendary
  const count = isGreat ? 4 : 2
  body.pivot('orbit', 'body', [0, 0.55 * bodyTop, 0])
  const colour = mix(typeColour, 0xffffff, 0.35)
  for (let i = 0; i < count; i++) {
    const angle = (i / count) * 2 * Math.PI
    const size = isGreat ? 0.055 : 0.045
    body.hard(
      'orbit',
      crystal(
        [0.95 * Math.cos(angle), 0.12 * Math.sin(2 * angle), 0.95 * Math.sin(angle)],
        [size, 1.7 * size],
      ),
      colour,
      { isLit: true, hasNoEdge: true },
    )
  }
}

/** A soft light around the whole figure, which the animator lets breathe. */
export function makeAura({ features, main }: Traits, { bodyTop, headRadius }: Frame): THREE.Sprite | null {
  if (!features.aura) return null
  const material = new THREE.SpriteMaterial({
    map: particleTexture(),
    color: mix(main, 0xffffff, 0.4),
    transparent: true,
    depthWrite: false,
    blending: THREE.AdditiveBlending,
  })
  const aura = new THREE.Sprite(material)
  // the library gives all sprites one geometry
  markShared(aura.geometry)
  aura.userData['strength'] = 0.2
  const height = bodyTop + headRadius
  // it ends at the ground, which would cut it off
  aura.position.y = 0.62 * height
  aura.scale.setScalar(1.24 * height)
  return aura
}
