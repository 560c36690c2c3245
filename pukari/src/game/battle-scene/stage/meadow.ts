/** A stage in the open, with the ground, plants and rocks of its region. */
import { createNoise } from '../../../core/noise.ts'
import { mix, times } from '../../../engine/colour.ts'
import { groundMaterial, waterMaterial } from '../../../engine/materials.ts'
import type { Pace } from '../../../engine/pace.ts'
import { groundColors } from '../../../engine/terrain/soil.ts'
import { THREE } from '../../../engine/three.ts'
import {
  carpetGeometry,
  flowerGeometry,
  MATERIALS,
  rockCover,
  rockGeometry,
  tuftGeometry,
  vegetationGeometry,
} from '../../../engine/vegetation.ts'
import { BIOMES, type TreeType } from '../../../logic/layout.ts'
import { disc, FIELD, fieldLines, lying } from './field.ts'
import type { StageSet } from './set.ts'

/** Radii of the rings of corners that the land is made of. */
const RINGS = [9, 12, 15, 18, 22, 27, 33, 40, 48, 58, 70, 84, 100]
const AROUND = 72
/** The land is level up to here. */
const LEVEL = 13
const SEA = { level: -0.35, depth: 2.4 }

/** Greyer ground would look paved. */
const SUMMIT_GROUND = { a: 0xb0a8e4, b: 0x9c96d4, sand: 0xb0a8e4 }

type Height = (x: number, z: number) => number

export async function buildMeadow(set: StageSet, pace: Pace): Promise<void> {
  const { root, palette, night } = set
  const height = landscape(set)
  root.add(land(set, height))
  const field = mix(palette.dirt, palette.grass, 0.3)
  root.add(disc(FIELD, 0.01, groundMaterial(field)), fieldLines(1 - 0.45 * night))
  if (hasSea(set)) root.add(sea(palette.water))
  await pace()
  await plantTrees(set, height, pace)
  layRocks(set, height)
  await pace()
  growGrass(set, height)
}

const config = ({ biome }: StageSet) => BIOMES[biome ?? 'valley']

const hasSea = (set: StageSet) => ['sea', 'bay', 'seaLow'].includes(config(set).water)

/** How far a point lies out in the sea, which is seen behind the opponent on the left. */
const offshore = (x: number, z: number) => -0.35 * x - z - 13 - 1.5 * Math.sin(0.13 * x)

const smooth = (from: number, to: number, value: number) => THREE.MathUtils.smoothstep(value, from, to)

/** Level where the battle is, with hills behind. */
function landscape(set: StageSet): Height {
  const noise = createNoise(`stage:${set.region}`)
  const { hill } = config(set)
  const wet = hasSea(set)
  return (x, z) => {
    const d = Math.hypot(x, z)
    const rolling = noise.fbm(0.035 * x + 40, 0.035 * z + 40, 3)
    const y =
      smooth(LEVEL, 75, d) * (3 + 1.1 * hill) * (0.35 + 1.5 * rolling) - 0.3 * smooth(LEVEL, 24, d) * rolling
    if (!wet) return y
    const out = smooth(-2, 7, offshore(x, z))
    return y * (1 - out) - SEA.depth * out
  }
}

function land(set: StageSet, height: Height): THREE.Mesh {
  const { palette } = set
  const ground = set.biome ? groundColors(config(set).ground, palette) : SUMMIT_GROUND
  const noise = createNoise(`soil:${set.region}`)
  const places: number[] = [0, 0, 0]
  for (const r of RINGS) {
    for (let i = 0; i < AROUND; i++) {
      const angle = (2 * Math.PI * i) / AROUND
      const [x, z] = [r * Math.cos(angle), r * Math.sin(angle)]
      places.push(x, height(x, z), z)
    }
  }
  const corner = (ring: number, i: number) => 1 + ring * AROUND + (i % AROUND)
  const triangles: number[] = []
  for (let i = 0; i < AROUND; i++) {
    triangles.push(0, corner(0, i + 1), corner(0, i))
    for (let ring = 0; ring < RINGS.length - 1; ring++) {
      const [a, b] = [corner(ring, i), corner(ring, i + 1)]
      const [c, d] = [corner(ring + 1, i), corner(ring + 1, i + 1)]
      triangles.push(a, b, c, b, d, c)
    }
  }
  const colours: number[] = []
  const colour = new THREE.Color()
  for (let i = 0; i < places.length; i += 3) {
    const [x, y, z] = [places[i]!, places[i + 1]!, places[i + 2]!]
    const patches = smooth(0.35, 0.75, noise.fbm(0.06 * x, 0.06 * z, 3))
    colour.set(mix(ground.a, ground.b, patches))
    if (y < 0.1 && hasSea(set)) colour.lerp(new THREE.Color(ground.sand), smooth(-6, -2, offshore(x, z)))
    colours.push(colour.r, colour.g, colour.b)
  }
  const geometry = new THREE.BufferGeometry()
  geometry.setAttribute('position', new THREE.Float32BufferAttribute(places, 3))
  geometry.setAttribute('color', new THREE.Float32BufferAttribute(colours, 3))
  geometry.setIndex(triangles)
  geometry.computeVertexNormals()
  const material = groundMaterial(0xffffff)
  material.vertexColors = true
  const mesh = new THREE.Mesh(geometry, material)
  mesh.receiveShadow = true
  return mesh
}

function sea(colour: number): THREE.Mesh {
  const water = new THREE.Mesh(lying(new THREE.PlaneGeometry(240, 120, 24, 12)), waterMaterial(colour))
  water.position.set(-20, SEA.level, -68)
  return water
}

interface Plant {
  x: number
  z: number
  s: number
  ry: number
  colour?: number
}

/** All of a kind in one draw call. */
function plant(
  { root }: StageSet,
  geometry: THREE.BufferGeometry,
  material: THREE.Material,
  plants: readonly Plant[],
  height: Height,
): void {
  if (plants.length === 0) return
  const mesh = new THREE.InstancedMesh(geometry, material, plants.length)
  const place = new THREE.Object3D()
  const tint = new THREE.Color()
  for (const [i, { x, z, s, ry, colour = 0xffffff }] of plants.entries()) {
    place.position.set(x, height(x, z) - 0.04 * s, z)
    place.rotation.y = ry
    place.scale.setScalar(s)
    place.updateMatrix()
    mesh.setMatrixAt(i, place.matrix)
    mesh.setColorAt(i, tint.set(colour))
  }
  mesh.receiveShadow = true
  root.add(mesh)
}

/** The battle is first seen from between these angles, counted from +x to +z, and later from behind the player. */
const isBefore = (angle: number, from: number, to: number) => angle > from && angle < to
const BEHIND_PLAYER = [1.4, 2.75] as const

async function plantTrees(set: StageSet, height: Height, pace: Pace): Promise<void> {
  const { palette, draw } = set
  const kinds = Object.keys(set.biome ? config(set).trees : { oak: 1 }) as (TreeType | 'bush')[]
  const trees = new Map<TreeType | 'bush', Plant[]>(kinds.map(kind => [kind, []]))
  for (let i = 0; i < 26; i++) {
    const kind = kinds[i % kinds.length]!
    const angle = 2 * Math.PI * draw()
    const d = 14 + 16 * draw()
    if (isBefore(angle, 0.5, 1.4) || kind === 'giant') continue
    const [x, z] = [Math.cos(angle) * d, Math.sin(angle) * d]
    const tree = { x, z, s: 0.9 + 0.7 * draw(), ry: 6 * draw() }
    if (isBefore(angle, ...BEHIND_PLAYER) || (hasSea(set) && offshore(x, z) > -3)) continue
    trees.get(kind)!.push(tree)
  }
  const leafy = { ...palette, leaf: times(palette.grass, set.biome === 'snow' ? 0.6 : 0.78) }
  for (const [kind, plants] of trees) {
    if (plants.length === 0) continue
    const { high, low } = vegetationGeometry(kind, leafy)
    low.dispose()
    plant(set, high, kind === 'crystal' ? MATERIALS.crystal() : MATERIALS.foliage(), plants, height)
    await pace()
  }
}

function layRocks(set: StageSet, height: Height): void {
  const { palette, draw } = set
  const rocks: Plant[] = []
  for (let i = 0; i < 10; i++) {
    const angle = 2 * Math.PI * draw()
    const d = 10 + 6 * draw()
    if (isBefore(angle, 0.4, 1.5)) continue
    const rock = { x: Math.cos(angle) * d, z: Math.sin(angle) * d, s: 0.7 + draw(), ry: 2.4 * i }
    if (!isBefore(angle, ...BEHIND_PLAYER)) rocks.push(rock)
  }
  const { high, low } = rockGeometry('round', palette.rock, rockCover(config(set).ground, palette.grass))
  low.dispose()
  plant(set, high, MATERIALS.rock(), rocks, height)
}

/** Nothing green grows on these. */
const BARE = ['snow', 'summit', 'ash']
const FLOWERS = [0xfff4f0, 0xffd95a, 0xf48ab0, 0xa78af0]

/** Around the field, thinner towards the hills. */
function growGrass(set: StageSet, height: Height): void {
  const { palette, quality, draw } = set
  const { ground, flowers } = config(set)
  if (BARE.includes(ground) || !set.biome) return
  const colour = groundColors(ground, palette).a
  const scatter = (count: number, from: number, to: number, s: number, tint: () => number) =>
    Array.from({ length: Math.round(count) }, (): Plant => {
      const angle = 2 * Math.PI * draw()
      const d = from + (to - from) * draw() ** 1.4
      return {
        x: Math.cos(angle) * d,
        z: Math.sin(angle) * d,
        s: s * (0.7 + 0.6 * draw()),
        ry: 6 * draw(),
        colour: tint(),
      }
    }).filter(({ x, z }) => !hasSea(set) || offshore(x, z) < -4)
  const grass = MATERIALS.grass()
  if (quality.carpet > 0) {
    const { high, low } = carpetGeometry()
    low.dispose()
    plant(
      set,
      high,
      grass,
      scatter(1500, FIELD + 0.1, 21, 1.1, () => times(colour, 0.92 + 0.16 * draw())),
      height,
    )
  }
  const tufts = scatter(420 * quality.tufts, FIELD + 0.2, 26, 1.1, () => 0xffffff)
  plant(set, tuftGeometry(times(palette.grass2, 0.85)), grass, tufts, height)
  const blossoms = scatter(160 * flowers * quality.tufts, FIELD + 0.4, 22, 1.2, () => {
    return FLOWERS[Math.floor(FLOWERS.length * draw())]!
  })
  plant(set, flowerGeometry(), MATERIALS.flower(), blossoms, height)
}
