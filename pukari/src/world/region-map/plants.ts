/** Everything that grows in a region, and its rocks. */
import type { GraphicsProfile } from '../../core/profiles.ts'
import type { Rng } from '../../core/rng.ts'
import type { Palette } from '../../data/land-colours.ts'
import { times } from '../../engine/colour.ts'
import type { Pace } from '../../engine/pace.ts'
import { beyondGate } from '../../engine/terrain.ts'
import {
  flowerGeometry,
  type InstanceDefinition,
  InstanceField,
  MATERIALS,
  rockCover,
  rockGeometry,
  tallGrassGeometry,
  tuftGeometry,
  vegetationGeometry,
} from '../../engine/vegetation.ts'
import {
  type Bush,
  grassAt,
  HALF,
  heightAt,
  type Layout,
  type Rock,
  type Tree,
  type TreeType,
} from '../../logic/layout.ts'
import { cliffRocks, dressCliffs } from './cliffs.ts'
import { isOpen, isSteep } from './open-ground.ts'
import { layRock, shadeOf } from './rocks.ts'

type Draw = Rng['next']

const FLOWERS = [0xffd75a, 0xf47a8a, 0xffffff, 0xc58af0, 0xff9a5a, 0x7ab8ff]

/**
 * Plants the trees, and marks those that it leaves out. The same profile always gives the same plants: every place and
 * colour is drawn from one generator, so neither order nor number of the draws may change.
 */
export function plantTrees(L: Layout, profile: GraphicsProfile, draw: Draw): InstanceField {
  const { lodDistance, drawDistance, vegetation } = profile
  const field = new InstanceField({ chunk: 16, lodDistance, drawDistance })
  for (const tree of L.trees) {
    tree.hidden = draw() > vegetation && tree.type !== 'giant'
    if (tree.hidden) continue
    const hue = draw() - 0.5
    grow(field, L, tree, 0.1, shadeOf(0.14 * (draw() - 0.5), hue))
  }
  return field
}

/** Plants everything else, and has the field drawn. */
export async function plantUndergrowth(
  field: InstanceField,
  L: Layout,
  palette: Palette,
  { vegetation, tufts, shadows }: GraphicsProfile,
  draw: Draw,
  pace: Pace,
): Promise<void> {
  plantBushes(field, L, vegetation, draw)
  layRocks(field, L, draw)
  dressCliffs(field, L)
  await pace()
  await plantTallGrass(field, L, vegetation, draw, pace)
  await plantTufts(field, L, tufts, draw, pace)
  await plantFlowers(field, L, tufts, draw, pace)
  await pace()
  await field.build(await defineTypes(L, palette, shadows > 0, pace), pace)
}

function plantBushes(field: InstanceField, L: Layout, share: number, draw: Draw): void {
  for (const bush of L.bushes) {
    if (draw() > share) continue
    grow(field, L, bush, 0.05, shadeOf(0.15 * (draw() - 0.5)))
  }
}

/** Plants it `deep` metres into the ground, and its twin behind the gate. */
function grow(field: InstanceField, L: Layout, plant: Tree | Bush, deep: number, colour: number): void {
  const { type, x, z, s, ry } = plant
  field.add(type, x, heightAt(L, x, z) - deep, z, s, ry, colour)
  const twin = beyondGate(L, plant)
  if (twin) field.add(type, twin.x, twin.y - deep, twin.z, s, ry + 2, colour)
}

function layRocks(field: InstanceField, L: Layout, draw: Draw): void {
  for (const rock of L.rocks) layRock(field, L, rock, shadeOf(0.15 * (draw() - 0.5)))
}

/** Stands exactly where wild creatures hide. */
async function plantTallGrass(
  field: InstanceField,
  L: Layout,
  share: number,
  draw: Draw,
  pace: Pace,
): Promise<void> {
  const density = 0.62 * Math.max(0.45, share)
  for (const meadow of L.grass) {
    await pace()
    const count = Math.round(Math.PI * meadow.rx * meadow.rz * density * 1.25)
    for (let i = 0; i < count; i++) {
      const x = meadow.x + (draw() - 0.5) * meadow.w * 1.12
      const z = meadow.z + (draw() - 0.5) * meadow.d * 1.12
      const s = 0.8 + 0.45 * draw()
      const ry = 6 * draw()
      const colour = shadeOf(0.12 * (draw() - 0.5))
      if (grassAt(L, x, z) === meadow && !isSteep(L, x, z))
        field.add('tallgrass', x, heightAt(L, x, z) - 0.05, z, s, ry, colour)
    }
  }
}

async function plantTufts(
  field: InstanceField,
  L: Layout,
  share: number,
  draw: Draw,
  pace: Pace,
): Promise<void> {
  const target = Math.round(3600 * share * (L.cfg.ground === 'snow' ? 0.2 : 1))
  for (let tries = 0, planted = 0; tries < 3 * target && planted < target; tries++) {
    if (tries % 200 === 0) await pace()
    const x = (draw() - 0.5) * 2 * (HALF - 4)
    const z = (draw() - 0.5) * 2 * (HALF - 4)
    if (!isOpen(L, x, z)) continue
    const s = 0.8 + 0.8 * draw()
    const ry = 6 * draw()
    field.add('tuft', x, heightAt(L, x, z), z, s, ry, shadeOf(0.2 * (draw() - 0.5)))
    planted++
  }
}

async function plantFlowers(
  field: InstanceField,
  L: Layout,
  share: number,
  draw: Draw,
  pace: Pace,
): Promise<void> {
  const target = Math.round(950 * share * L.cfg.flowers)
  for (let clusters = 0, planted = 0; clusters < 3 * target && planted < target; clusters++) {
    if (clusters % 50 === 0) await pace()
    const centreX = (draw() - 0.5) * 2 * (HALF - 8)
    const centreZ = (draw() - 0.5) * 2 * (HALF - 8)
    const colour = FLOWERS[Math.floor(6 * draw())]!
    for (let i = 0; i < 6; i++) {
      const x = centreX + (draw() - 0.5) * 3
      const z = centreZ + (draw() - 0.5) * 3
      if (!isOpen(L, x, z)) continue
      const s = 0.8 + 0.5 * draw()
      field.add('flower', x, heightAt(L, x, z), z, s, 6 * draw(), colour)
      planted++
    }
  }
}

async function defineTypes(
  L: Layout,
  palette: Palette,
  castShadow: boolean,
  pace: Pace,
): Promise<Record<string, InstanceDefinition>> {
  const isSnowy = L.biome === 'snow'
  const { grass, grass2, rock, accent } = palette
  const leafy = { ...palette, leaf: times(grass, isSnowy ? 0.6 : 0.78) }
  const types: Record<string, InstanceDefinition> = {
    tallgrass: { ...tallGrassGeometry(times(grass, 0.72)), material: MATERIALS.grass(), far: 0.6 },
    tuft: { high: tuftGeometry(times(grass2, 0.85)), material: MATERIALS.grass(), far: 0.35 },
    flower: { high: flowerGeometry(), material: MATERIALS.flower(), far: 0.4 },
  }
  const trees = new Set<TreeType | 'bush'>(L.trees.map(tree => tree.type))
  if (L.bushes.length) trees.add('bush')
  for (const type of trees) {
    await pace()
    const material = type === 'crystal' ? MATERIALS.crystal() : MATERIALS.foliage()
    const extent = type === 'giant' ? 10 : 0
    types[type] = { ...vegetationGeometry(type, leafy), material, castShadow, extent }
  }
  const rocks = new Set<Rock['kind']>([...L.rocks.map(one => one.kind), ...cliffRocks(L)])
  for (const kind of rocks) {
    const isCrystal = kind === 'crystal'
    const model = isCrystal
      ? rockGeometry(kind, accent)
      : rockGeometry(kind, rock, rockCover(L.cfg.ground, grass))
    const material = isCrystal ? MATERIALS.crystal() : MATERIALS.rock()
    types[`rock_${kind}`] = { ...model, material, castShadow, receiveShadow: true }
  }
  return types
}
