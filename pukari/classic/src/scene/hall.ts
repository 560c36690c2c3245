/** The hall inside the caves. Its crystals glow in the colour of the cave that was entered. */
import { CAVE_HALL } from '../data/places.ts'
import { Sketch } from './sketch.ts'
import { THREE } from './three.ts'

const WALL = 0x5b7590
const WALLS = [
  [0, -26, 64, 0],
  [0, 26, 64, Math.PI],
  [-31, 0, 54, Math.PI / 2],
  [31, 0, 54, -Math.PI / 2],
] as const
const PILLARS = [
  [-18, -13],
  [-10, -5],
  [11, -14],
  [20, 5],
  [-21, 12],
  [3, 13],
] as const

export interface Hall {
  root: THREE.Group
  crystals: THREE.MeshStandardMaterial
}

export function caveHall(): Hall {
  const { middle, crystals: places } = CAVE_HALL
  const s = new Sketch()
  s.floor(0, 0.02, 0, 65, 55, 0x8494a5)
  // seen from inside only: the camera looks in over the southern wall
  for (const [x, z, width, turn] of WALLS) {
    s.shape(new THREE.PlaneGeometry(width, 8), x, 4, z, WALL, { turn: [0, turn, 0] })
  }
  for (const [i, [x, z]] of PILLARS.entries()) {
    s.shape(new THREE.DodecahedronGeometry(3.3), x, 3, z, WALL, { turn: [0, i, 0], scale: [1, 1.5, 1] })
  }
  // rubble along the far walls, which would look like a box otherwise
  for (let i = 0; i < 44; i++) {
    const a = (2 * Math.PI * i) / 44
    const x = Math.min(30.5, Math.max(-30.5, 44 * Math.sin(a)))
    const z = Math.min(25.5, Math.max(-25.5, 44 * Math.cos(a)))
    const isNear = x + z > 5
    const rock = new THREE.DodecahedronGeometry(isNear ? 0.7 : 1.5 + 0.5 * (i % 4))
    s.shape(rock, x, isNear ? 0.3 : 0.8 + (i % 3), z, i % 2 === 0 ? 0x5a7189 : 0x48607a, {
      turn: [i, 2 * i, 0],
    })
  }
  // daylight falls in through the way out
  s.floor(0, 0.04, 23, 5, 4, 0xc9ffe0)
  for (const side of [-1, 1]) s.cylinder(side * 2.8, 1.6, 24.6, [0.45, 0.6, 3.2, 6], 0x9ed7b7)
  s.box(0, 3.4, 24.6, 6.8, 0.6, 0.8, 0x9ed7b7)
  for (const { x, z } of places) s.cylinder(x - middle.x, 0.45, z - middle.z, [1.3, 1.6, 0.9], WALL)

  const crystals = new THREE.MeshStandardMaterial({ roughness: 0.25, emissiveIntensity: 0.35 })
  const root = s.group()
  for (const [i, { x, z }] of places.entries()) {
    const crystal = new THREE.Mesh(new THREE.OctahedronGeometry(1.5 + 0.2 * i), crystals)
    crystal.position.set(x - middle.x, 2.1, z - middle.z)
    crystal.rotation.z = 0.14
    root.add(crystal)
  }
  const lamp = new THREE.PointLight(0x87d9ff, 48, 58, 1)
  lamp.position.set(0, 9, 0)
  root.add(lamp)
  root.position.set(middle.x, 0, middle.z)
  return { root, crystals }
}
