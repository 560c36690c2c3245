/*
 * Checks which instances a field draws for a given camera, and that they keep their place, scale
 * and colour. Each test adds plants, awaits `build` and only then updates the field, since meshes
 * exist only after building. Most counts are read through `drawn`, which also plays the renderer's
 * part for shadows. Nothing is rendered.
 */
import '../../../lib/three.ts'
import { expect, test } from 'vitest'
import { THREE } from './three.ts'
import { InstanceField } from './vegetation.ts'

const tree = {
  high: new THREE.BoxGeometry(),
  low: new THREE.BoxGeometry(),
  material: new THREE.MeshBasicMaterial(),
  castShadow: true,
}

/** Looks north from the origin. */
const lookNorth = () => new THREE.PerspectiveCamera(50, 16 / 9, 0.1, 500)

/** How many trees each mesh draws. */
function drawn(field: InstanceField): Record<string, number> {
  const camera = lookNorth()
  field.update(camera, camera.position)
  const meshes = field.root.children as THREE.InstancedMesh[]
  return Object.fromEntries(
    meshes.map(mesh => {
      // no camera sees what is there for its shadow only
      if (mesh.castShadow) {
        expect(mesh.count).toBe(0)
        // The renderer would call this just before the shadow pass, and here it has to fill in the
        // count. It gets no arguments, so the handler must do without them.
        mesh.onBeforeShadow(...([] as unknown as Parameters<typeof mesh.onBeforeShadow>))
      }
      return [mesh.name, mesh.visible ? mesh.count : 0]
    }),
  )
}

test.each([
  ['close by', -15, { high: 1, low: 0, shadow: 1 }],
  ['far away', -90, { high: 0, low: 1, shadow: 0 }],
  ['beyond the fog', -200, { high: 0, low: 0, shadow: 0 }],
  ['behind the camera, whose shadow may still be seen', 20, { high: 0, low: 0, shadow: 1 }],
])('a tree %s', async (_, z, { high, low, shadow }) => {
  // With these limits -15 lies within the near level, -90 between 40 and 120, and -200 beyond
  // both.
  const field = new InstanceField({ lodDistance: 40, drawDistance: 120 })
  field.add('oak', 0, 0, z)
  await field.build({ oak: tree })
  expect(drawn(field)).toEqual({ 'oak high': high, 'oak low': low, 'oak shadow': shadow })
})

test('a camera that has just turned sees what stands before it now', async () => {
  const field = new InstanceField()
  field.add('oak', 0, 0, -40)
  await field.build({ oak: tree })
  const camera = lookNorth()
  expect(field.update(camera, camera.position)).toBe(1)
  // No frame is drawn in between, so `update` itself has to refresh the camera's matrices, or the
  // old view would still count one chunk.
  camera.rotation.y = Math.PI
  expect(field.update(camera, camera.position)).toBe(0)
})

test('thousands of plants stand where they were set, each in its colour', async () => {
  const field = new InstanceField({ chunk: 10, drawDistance: 100 })
  const spots = Array.from({ length: 2000 }, (_, i) => ({ x: (i % 50) / 5 - 5, z: -20 - i / 200 }))
  // The index serves as the colour, so each instance can be traced to its spot in whatever order
  // the chunks are copied.
  for (const [i, { x, z }] of spots.entries()) field.add('tuft', x, 1, z, 2, 0, i)
  field.add('nobody knows it', 0, 0, -20)
  await field.build({ tuft: { high: tree.high, material: tree.material } })
  expect(drawn(field)).toEqual({ 'tuft high': spots.length })

  const mesh = field.root.children[0] as THREE.InstancedMesh
  const transform = new THREE.Matrix4()
  const colour = new THREE.Color()
  const found = new Set<number>()
  for (let i = 0; i < mesh.count; i++) {
    mesh.getMatrixAt(i, transform)
    mesh.getColorAt(i, colour)
    const { x, z } = spots[colour.getHex()]!
    found.add(colour.getHex())
    // Matrices are stored by columns: element 5 is the scale along y, and 12 to 15 hold the
    // position and a 1.
    const [, , , , , scale, , , , , , , ...place] = transform.elements
    expect(scale).toBe(2)
    expect(place).toEqual([Math.fround(x), 1, Math.fround(z), 1])
  }
  // The count alone would miss a plant drawn twice in place of another.
  expect(found.size).toBe(spots.length)
})
