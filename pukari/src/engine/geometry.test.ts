/*
 * Checks the geometry helpers by reading the finished vertex buffers and parameters, without
 * drawing anything. Colours are looked up by height, surfaces are matched corner by corner at
 * rounded places, and sizes are read from bounding boxes. The bare import publishes the library
 * and has to run before the modules that use it.
 */
import '../../../lib/three.ts'
import { expect, test } from 'vitest'
import { Builder, fineThree, hewn, lathe, lumpy, matrix, roofGeometry } from './geometry.ts'
import { THREE } from './three.ts'

/** The colours of all corners at a height, without repeats. */
function coloursAt(geometry: THREE.BufferGeometry, y: number): number[][] {
  const position = geometry.getAttribute('position')
  const colour = geometry.getAttribute('color')
  const found = new Map<string, number[]>()
  for (let i = 0; i < position.count; i++) {
    // Positions are 32-bit floats, so heights are compared with a tolerance.
    if (Math.abs(position.getY(i) - y) > 1e-5) continue
    const rgb = [colour.getX(i), colour.getY(i), colour.getZ(i)].map(value => Math.round(value * 255))
    found.set(rgb.join(), rgb)
  }
  return [...found.values()]
}

test('a builder merges parts in their order, each painted, placed and darker towards its foot', () => {
  // The box spans y from 0 to 2, so shade 0.5 leaves its top as painted and halves its foot: 255
  // becomes 127.5, rounded to 128. The cylinder has no shade and reaches 10 + 0.5.
  const built = new Builder()
    .box(1, 2, 1, 0xff8040, 0, 1, 0, 0, { shade: 0.5 })
    .cyl(0.5, 0.5, 1, 0x0000ff, 5, 10, 0)
    .build()

  expect(coloursAt(built, 2)).toEqual([[255, 128, 64]])
  expect(coloursAt(built, 0)).toEqual([[128, 64, 32]])
  expect(coloursAt(built, 10.5)).toEqual([[0, 0, 255]])
  expect(built.index).toBeNull()
  expect(built.boundingBox!.max.toArray()).toEqual([5.5, 10.5, 0.5])
})

test('a built part keeps its colours in another builder unless it is given one', () => {
  const part = new Builder().box(1, 1, 1, 0x123456, 0, 0, 0, 0, { jitter: 0.4 }).build()
  // Null leaves the colours alone only because the part already has some; a plain geometry would
  // turn white here.
  const copy = new Builder().add(part, null, matrix(3, 0, 0)).build()
  expect([...copy.getAttribute('color').array]).toEqual([...part.getAttribute('color').array])

  const white = new Builder().add(part, 0xffffff).build()
  expect(new Set(white.getAttribute('color').array)).toEqual(new Set([1]))
  // Two triangles on each of six sides make 36 corners. They are still there because add works on
  // a copy, and build frees only the copies.
  expect(part.getAttribute('position').count).toBe(36)
})

test('a transform scales, turns about z, y and x, then moves', () => {
  const half = Math.PI / 2
  // The order shows in the result: turning about x first would leave the point on its axis, and
  // the turn about z would then end at [10, 22, 30].
  const moved = new THREE.Vector3(1, 0, 0).applyMatrix4(matrix(10, 20, 30, half, 0, half, 2))
  // stretched to 2 along x, turned up to y, then forward to z
  expect(moved.toArray().map(value => Math.round(value * 1e6) / 1e6)).toEqual([10, 20, 32])
})

test.each([
  ['lumpy', () => lumpy(new THREE.SphereGeometry(1, 12, 8), 0.4, 3)],
  ['hewn', () => hewn(new THREE.IcosahedronGeometry(1, 3), 1, 0.3, 7)],
])('a %s body stays closed and is shaded smoothly', (_, shape) => {
  const rock = shape()
  const position = rock.getAttribute('position')
  const normal = rock.getAttribute('normal')
  const edges = new Map<string, number>()
  const normals = new Map<string, string>()
  const place = (i: number) =>
    [position.getX(i), position.getY(i), position.getZ(i)].map(value => Math.round(value * 1000) + 0).join()
  for (let i = 0; i < position.count; i++) {
    const direction = [normal.getX(i), normal.getY(i), normal.getZ(i)].map(value => value.toFixed(4)).join()
    // The first corner at a place is compared with itself and sets the normal that later ones must
    // repeat.
    expect(normals.get(place(i)) ?? direction).toBe(direction)
    normals.set(place(i), direction)
    // Corners come in threes without an index, so the third one closes its triangle: 5 leads back
    // to 3.
    const ends = [place(i), place(i % 3 === 2 ? i - 2 : i + 1)]
    if (ends[0] === ends[1]) continue
    // Neighbouring triangles run along their common edge in opposite directions; sorting gives
    // both the same key.
    const edge = ends.sort().join(' ')
    edges.set(edge, (edges.get(edge) ?? 0) + 1)
  }
  // every edge belongs to two triangles, or the surface would have a hole
  expect(new Set(edges.values())).toEqual(new Set([2]))
})

test('a roof covers the walls on all sides, its ridge along z', () => {
  // Half of each side plus the overhang: 6 / 2 + 0.5 = 3.5 across and 8 / 2 + 0.5 = 4.5 along the
  // ridge.
  const roof = roofGeometry(6, 8, 2, 0.5)
  roof.computeBoundingBox()
  expect(roof.boundingBox!.min.toArray()).toEqual([-3.5, 0, -4.5])
  expect(roof.boundingBox!.max.toArray()).toEqual([3.5, 2, 4.5])
})

test('a pointed lathe has no triangle without an area at its axis', () => {
  const tip = lathe([
    [0, 0],
    [1, 1],
  ])
  expect([...tip.getAttribute('normal').array].every(Number.isFinite)).toBe(true)
  expect(Math.hypot(tip.getAttribute('position').getX(0), tip.getAttribute('position').getZ(0))).toBeCloseTo(
    0.001,
  )
})

test('figures get rounder primitives, but their spikes stay sharp', () => {
  const fine = fineThree(THREE)
  const segments = (geometry: THREE.BufferGeometry) =>
    (geometry as THREE.ConeGeometry).parameters.radialSegments
  expect(segments(new fine.ConeGeometry(1, 1, 4))).toBe(4)
  // Rounding 1.6 * 5 gives 8, but doubling up to the minimum of 12 gives 10, and the larger wins.
  // Below 5 a count is kept.
  expect(segments(new fine.ConeGeometry(1, 1, 5))).toBe(10)
  expect(segments(new fine.CylinderGeometry(1, 1, 1, 6))).toBe(12)
  // Already above the cap of 20, which limits the raise but never lowers a count.
  expect(segments(new fine.CylinderGeometry(1, 1, 1, 24))).toBe(24)
  expect(new fine.SphereGeometry(1, 8, 6).parameters).toMatchObject({ widthSegments: 16, heightSegments: 12 })
  expect(fine.BoxGeometry).toBe(THREE.BoxGeometry)
})
