/** The hall inside the caves. Its crystals glow in the colour of the cave that was entered. */
import { CAVE_HALL } from '../data/places.ts'
import { Sketch } from './sketch.ts'
import { THREE } from './three.ts'

const WALL = 0x394d60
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
  for (const side of [-1, 1]) {
    s.box(0, 4, side * 27, 65, 8, 2, WALL)
    s.box(side * 32, 4, 0, 2, 8, 55, WALL)
  }
  for (const [i, [x, z]] of PILLARS.entries()) {
    s.shape(new THREE.DodecahedronGeometry(3.3), x, 3, z, WALL, { turn: [0, i, 0], scale: [1, 1.5, 1] })
  }
  // rubble along the walls, which would look like a box otherwise
  for (let i = 0; i < 44; i++) {
    const a = (2 * Math.PI * i) / 44
    const x = Math.min(30.5, Math.max(-30.5, 44 * Math.sin(a)))
    const z = Math.min(25.5, Math.max(-25.5, 44 * Math.cos(a)))
    if (Math.abs(x) < 5 && z > 0) continue
    const rock = new THREE.DodecahedronGeometry(1.5 + 0.5 * (i % 4))
    s.shape(rock, x, 0.8 + (i % 3), z, i % 2 === 0 ? 0x43586c : 0x35485a, { turn: [i, 2 * i, 0] })
  }
  s.box(0, 2.5, 23, 5, 5, 0.2, 0x9ed7b7)

  for (const { x, z } of places) s.cylinder(x - middle.x, 0.45, z - middle.z, [1.3, 1.6, 0.9], WALL)

  const crystals = new THREE.MeshStandardMaterial({ roughness: 0.25, emissiveIntensity: 0.35 })
  const root = s.group()
  for (const [i, { x, z }] of places.entries()) {
    const crystal = new THREE.Mesh(new THREE.OctahedronGeometry(1.5 + 0.2 * i), crystals)
    crystal.position.set(x - middle.x, 2.1, z - middle.z)
    crystal.rotation.z = 0.14
    root.add(crystal)
  }
  const lamp = new THREE.PointLight(0x87d9ff, 650, 58)
  lamp.position.set(0, 9, 0)
  root.add(lamp)
  root.position.set(middle.x, 0, middle.z)
  return { root, crystals }
}
