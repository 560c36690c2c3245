import '../../../lib/three.ts'
import { expect, test } from 'vitest'
import { paletteFor } from '../data/land-colours.ts'
import { buildLayout, CELLS, HALF, heightAt, type Layout, SIZE } from '../logic/layout.ts'
import { colourSoil, SOIL_SIZE } from './terrain/soil.ts'
import { buildTerrainGeometry } from './terrain.ts'
import { THREE } from './three.ts'

test('things that are set on the ground stand on the ground that is drawn', () => {
  const L = buildLayout(5)
  const geometry = buildTerrainGeometry(L)
  const index = geometry.getIndex()!
  const position = geometry.getAttribute('position')
  const triangle = new THREE.Triangle()
  const middle = new THREE.Vector3()
  const normal = new THREE.Vector3()
  expect(index.count).toBe(CELLS * CELLS * 6)
  for (let i = 0; i < index.count; i += 3 * 97) {
    triangle.setFromAttributeAndIndices(position, index.getX(i), index.getX(i + 1), index.getX(i + 2))
    triangle.getMidpoint(middle)
    expect(middle.y).toBeCloseTo(heightAt(L, middle.x, middle.z), 3)
    expect(triangle.getNormal(normal).y).toBeGreaterThan(0)
  }
})

/** Red, green and blue of the unbuilt ground at a place. */
async function groundAt(L: Layout, x: number, z: number): Promise<number[]> {
  const pixels = await colourSoil(L, paletteFor(L.region))
  const [column, row] = [x, z].map(metres => Math.floor(((metres + HALF) / SIZE) * SOIL_SIZE)) as [
    number,
    number,
  ]
  return [...pixels.subarray((row * SOIL_SIZE + column) * 4).subarray(0, 3)]
}

test('meadows are green, shores sandy, and islands in the sky have no beach', async () => {
  const coast = buildLayout(1)
  const sea = coast.water.find(body => body.kind === 'sea')!
  const inland = (metres: number) => sea.side * (sea.line + sea.wobble * Math.sin(0.06 * 20) - metres)
  const [beachRed, , beachBlue] = await groundAt(coast, inland(2), 20)
  expect(beachRed).toBeGreaterThan(1.2 * beachBlue!)
  const [red, green, blue] = await groundAt(coast, inland(25), 20)
  expect(green).toBeGreaterThan(1.06 * Math.max(red!, blue!))

  const island = buildLayout(15)
  const edge = island.water.find(body => body.kind === 'clouds')!.radius - 2
  const [edgeRed, , edgeBlue] = await groundAt(island, edge, 0)
  expect(edgeRed).toBeLessThan(1.2 * edgeBlue!)
})
