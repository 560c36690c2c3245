/** Dense short grass around the camera, coloured by the ground that it grows on. */
import type { GraphicsProfile } from '../../core/profiles.ts'
import type { Rng } from '../../core/rng.ts'
import type { Pace } from '../../engine/pace.ts'
import { carpetGeometry, InstanceField, MATERIALS } from '../../engine/vegetation.ts'
import { HALF, heightAt, type Layout, SIZE } from '../../logic/layout.ts'
import { insideBuilding, waterNear } from './open-ground.ts'

/** Nothing green grows on these. */
const BARE: readonly Layout['cfg']['ground'][] = ['snow', 'summit', 'ash']

/** Draws on with the generator that the plants came from. `ground` is the painted ground, seen from above. */
export async function layCarpet(
  L: Layout,
  { carpet: spacing, carpetDistance = 30 }: GraphicsProfile,
  ground: HTMLCanvasElement,
  draw: Rng['next'],
  pace: Pace,
): Promise<InstanceField | undefined> {
  if (spacing <= 0 || BARE.includes(L.cfg.ground)) return
  const field = new InstanceField({ chunk: 8, lodDistance: carpetDistance / 3, drawDistance: carpetDistance })
  const { width } = ground
  const pixels = ground.getContext('2d')!.getImageData(0, 0, width, width).data
  const pixelAt = (metres: number) =>
    Math.min(width - 1, Math.max(0, Math.floor(((metres + HALF) / SIZE) * width)))

  for (let row = 2 - HALF; row < HALF - 2; row += spacing) {
    await pace()
    for (let column = 2 - HALF; column < HALF - 2; column += spacing) {
      const x = column + (draw() - 0.5) * spacing * 0.9
      const z = row + (draw() - 0.5) * spacing * 0.9
      const at = (pixelAt(z) * width + pixelAt(x)) * 4
      const [r, g, b] = [pixels[at]!, pixels[at + 1]!, pixels[at + 2]!]
      const isGrass = g > 1.06 * r && g > 1.12 * b && g > 60
      if (!isGrass || insideBuilding(L, x, z) || waterNear(L, x, z)) continue
      // thin and short where the ground is hardly green, as beside paths and shores
      const s = (0.75 + 0.6 * draw()) * Math.min(1, 0.35 + 4 * (g / Math.max(r, b) - 1.06))
      field.add('carpet', x, heightAt(L, x, z) - 0.02, z, s, 6.28 * draw(), brighter(r, g, b))
    }
  }
  if (field.empty) return
  await pace()
  // the common reach is meant for trees
  const carpet = { ...carpetGeometry(), material: MATERIALS.grass(), receiveShadow: true, extent: -6 }
  await field.build({ carpet }, pace)
  return field
}

function brighter(...channels: [r: number, g: number, b: number]): number {
  return channels.reduce((colour, value) => (colour << 8) | Math.min(255, Math.round(1.02 * value)), 0)
}
