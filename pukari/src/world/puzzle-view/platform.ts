/** The stone platform under every puzzle, with a golden ball on each corner and a seal in front. */
import { times } from '../../engine/colour.ts'
import { Builder, matrix } from '../../engine/geometry.ts'
import { glowMaterial } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import { blockCircle, FLOOR, type Site } from './site.ts'

const GOLD = 0xf5cd77
const POST = 0xd8d0c0
/** How far the platform's edge slopes, in metres. */
const SLOPE = 0.25
/** Metres from a puzzle's middle to the stairs of the arena that it seals. */
const STAIRS = 10.5

export function addPlatform(site: Site, size: number, stone: number): void {
  const { fixed } = site
  const top = size + 0.6 - 2 * SLOPE
  // a square cylinder's radius reaches its corners
  const slab = new THREE.CylinderGeometry(top / Math.SQRT2, (size + 0.6) / Math.SQRT2, 2 * FLOOR, 4).rotateY(
    Math.PI / 4,
  )
  fixed.add(slab, stone)
  for (const side of [-1, 1]) {
    fixed.box(top - 0.2, 0.02, 0.14, times(stone, 0.82), 0, FLOOR, side * (top / 2 - 0.24))
    fixed.box(0.14, 0.02, top - 0.2, times(stone, 0.82), side * (top / 2 - 0.24), FLOOR, 0)
  }
}

/** At the corners of a square whose sides are `2 * at` long. */
export function addPosts(site: Site, at: number): void {
  const { fixed } = site
  for (const x of [-at, at]) {
    for (const z of [-at, at]) {
      fixed.cyl(0.35, 0.4, 2.2, POST, x, 1.1, z, 16, { shade: 0.2 })
      for (const [y, r] of [
        [0.3, 0.5],
        [2.08, 0.45],
      ] as const)
        fixed.cyl(r, r, 0.16, times(POST, 1.08), x, y, z, 16)
      fixed.sphere(0.32, GOLD, x, 2.42, z, 1, 1, 1, 16)
      blockCircle(site, x, z, 0.3)
    }
  }
}

/** Grows bright when the puzzle is solved. It lies to the north of the platform. */
export function addSeal(
  { group }: Site,
  size: number,
): THREE.Mesh<THREE.BufferGeometry, THREE.MeshBasicMaterial> {
  const b = new Builder().add(new THREE.TorusGeometry(1.2, 0.12, 8, 48))
  // its gems and rays show that it turns
  for (let i = 0; i < 8; i++) {
    const turn = matrix(0, 0, 0, 0, 0, (i * Math.PI) / 4)
    b.add(
      new THREE.OctahedronGeometry(i % 2 ? 0.13 : 0.22).translate(0, i % 2 ? 0.8 : 1.2, 0),
      0xffffff,
      turn,
    )
    b.add(new THREE.ConeGeometry(0.09, 0.5, 4).translate(0, 0.42, 0), 0xffffff, turn)
  }
  const seal = new THREE.Mesh(b.build(), glowMaterial(0xffd35a, 0.25))
  // light that is only added would not show on snow or on an arena's marble stairs
  seal.material.blending = THREE.NormalBlending
  // between the platform's edge and those stairs
  const north = THREE.MathUtils.clamp(STAIRS - 1.4, size / 2, size / 2 + 1.4)
  seal.position.set(0, 0.3, -north)
  seal.rotation.x = -Math.PI / 2
  group.add(seal)
  return seal
}

/** Tells the height of the platform's surface at a point relative to its middle. */
export function platformHeight(size: number, x: number, z: number): number {
  const inside = (size + 0.6) / 2 - Math.max(Math.abs(x), Math.abs(z))
  return inside < 0 ? Number.NEGATIVE_INFINITY : FLOOR * Math.min(1, (2 * inside) / SLOPE - 1)
}

/** Light and dark slabs, so that one sees where a push leads. */
export function addTiles(
  { fixed }: Site,
  w: number,
  h: number,
  cell: number,
  colour: number,
  contrast = 0.07,
): void {
  for (let i = 0; i < w; i++) {
    for (let j = 0; j < h; j++) {
      const tone = times(colour, (i + j) % 2 ? 1 + contrast : 1 - contrast)
      fixed.box(
        cell - 0.08,
        0.03,
        cell - 0.08,
        tone,
        (i - (w - 1) / 2) * cell,
        FLOOR + 0.005,
        (j - (h - 1) / 2) * cell,
      )
    }
  }
}
