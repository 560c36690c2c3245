import '../../../lib/three.ts'
import { expect, test } from 'vitest'
import { Covers, inPicture } from './covers.ts'
import { THREE } from './three.ts'

const camera = new THREE.PerspectiveCamera()

/** Somebody at the origin, seen from 10 m to the south. */
function look(covers: Covers, r = 1, seconds = 1): void {
  camera.position.set(0, 4, 10)
  camera.lookAt(0, 1, 0)
  camera.updateMatrixWorld()
  inPicture.from.set(0, 0.5, 0)
  inPicture.to.set(0, 1.5, 0)
  Object.assign(inPicture, { r, floor: 0 })
  covers.update(camera, seconds)
}

/** Boxes of a metre, merged into one mesh. */
function boxes(...places: readonly (readonly [x: number, y: number, z: number])[]): THREE.Mesh {
  const points: number[] = []
  for (const [x, y, z] of places) {
    points.push(...new THREE.BoxGeometry().toNonIndexed().translate(x, y, z).getAttribute('position').array)
  }
  const geometry = new THREE.BufferGeometry()
  geometry.setAttribute('position', new THREE.Float32BufferAttribute(points, 3))
  return new THREE.Mesh(geometry, new THREE.MeshLambertMaterial())
}

test.each<[string, THREE.Mesh, boolean]>([
  ['a box before somebody', boxes([0, 2, 5]), true],
  ['a box behind them', boxes([0, 1, -4]), false],
  ['a box beside the line of sight', boxes([6, 2, 5]), false],
  ['a quarter of a town with a square between its houses', boxes([-12, 1, 0], [12, 1, 8]), false],
])('%s wears the shader that dissolves: %s', (_, mesh, hides) => {
  const covers = new Covers(new THREE.Group(), [])
  const plain = mesh.material
  covers.add(mesh, true)
  look(covers)
  expect(mesh.material !== plain).toBe(hides)
  look(covers, 0)
  expect(mesh.material).toBe(plain)
})

test('a tree dissolves when its crown hides the player, and grass never does', () => {
  const plant = (x: number, size: number) => {
    const mesh = new THREE.InstancedMesh(
      new THREE.ConeGeometry(2, 4).translate(0, 2, 0).scale(size, size, size),
      new THREE.MeshLambertMaterial(),
      1,
    )
    mesh.setMatrixAt(0, new THREE.Matrix4().setPosition(x, 0, 5))
    return mesh
  }
  const plants = [plant(1.8, 1), plant(7, 1), plant(0, 0.2)]
  const covers = new Covers(new THREE.Group(), [])
  const plain = plants.map(({ material }) => material)
  for (const mesh of plants) covers.addPlants(mesh)
  look(covers)
  expect(plants.map(({ material }, i) => material !== plain[i])).toEqual([true, false, false])
})

test('a house that hides the player dissolves with its signs, and returns afterwards', () => {
  const [wall, sign, tower] = [boxes([0, 2, 5]), boxes([5, 1, 5]), boxes([9, 1, -9])]
  const box = (x: number) => new THREE.Box3(new THREE.Vector3(-x, 0, 4), new THREE.Vector3(x, 5, 6))
  const covers = new Covers(new THREE.Group(), [{ core: box(1), whole: box(6) }])
  const plain = [wall, sign, tower].map(mesh => mesh.material)
  for (const mesh of [wall, sign, tower]) covers.add(mesh, true)
  const dissolving = () => [wall, sign, tower].map((mesh, i) => mesh.material !== plain[i])
  look(covers, 1, 0.05)
  expect(dissolving()).toEqual([true, true, false])
  look(covers, 0)
  look(covers, 0)
  expect(dissolving()).toEqual([false, false, false])
})

test('a light that is lit or put out while its lamp dissolves stays so afterwards', () => {
  const covers = new Covers(new THREE.Group(), [])
  const lamp = boxes([0, 2, 5])
  const kept = lamp.material as THREE.MeshLambertMaterial
  const worn = () => lamp.material as THREE.MeshLambertMaterial
  covers.add(lamp, false)
  look(covers)
  worn().emissiveIntensity = 0.3
  kept.color.set(0xff0000)
  expect(worn()).not.toBe(kept)
  expect(worn().color.getHex()).toBe(0xff0000)
  look(covers, 0)
  expect(worn().emissiveIntensity).toBe(0.3)
})

test('a puzzle that is taken away no longer counts, and leaves nothing behind', () => {
  const place = new THREE.Group()
  const covers = new Covers(place, [])
  const puzzle = new THREE.Group()
  const hedge = boxes([0, 2, 5])
  const plain = hedge.material
  puzzle.add(hedge)
  covers.addTree(puzzle)
  look(covers)
  expect(hedge.material).not.toBe(plain)
  covers.removeTree(puzzle)
  look(covers)
  expect(hedge.material).toBe(plain)
  const left: THREE.Object3D[] = []
  place.traverse(part => part instanceof THREE.Mesh && left.push(part))
  expect(left).toEqual([])
})

test.each([
  ['a lamp right before the camera', true, 'piece', 0.1, 2.4, 8],
  ['a lamp further away', false, 'piece', 0.1, 2.4, 3],
  ['a bench of which a part would go', true, 'piece', 1, 2, 3],
  ['the corner of a wall', false, undefined, 1, 4, 8],
] as const)('%s, beside the line of sight, goes: %s', (_, goes, kind, r, x, z) => {
  const whole = new THREE.Box3(new THREE.Vector3(x - 1.2, 0, z - 0.2), new THREE.Vector3(x + 0.2, 4, z + 0.2))
  const mesh = boxes([x, 1, z])
  const covers = new Covers(new THREE.Group(), [{ core: whole, whole, ...(kind && { kind }) }])
  const plain = mesh.material
  covers.add(mesh, true)
  look(covers, r)
  expect(mesh.material !== plain).toBe(goes)
})
