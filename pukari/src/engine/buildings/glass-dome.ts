/** The glass dome where the first creature is chosen. */
import { Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import { solid } from './finish.ts'

const FRAME = 0xf2f5f0
const STONE = 0xc9c4ba
const SQUASH = 0.85
/** Height of the wall that carries the glass, in metres. */
export const DOME_WALL = 0.25
/** Half the angle that the entrance takes, seen from the middle. */
const ENTRANCE = 0.42

/** The greenhouse over the first three creatures; one enters from the front. */
export function glassDome(r = 6.5): THREE.Group {
  const b = new Builder()
  const rest = 2 * Math.PI - 2 * ENTRANCE
  b.cyl(r, r, 0.2, 0xb0a58c, 0, -0.1, 0, 32)
  const wall = [
    [r - 0.2, 0],
    [r + 0.5, 0],
    [r + 0.3, DOME_WALL],
    [r - 0.2, DOME_WALL],
  ].map(([x, y]) => new THREE.Vector2(x, y))
  b.add(new THREE.LatheGeometry(wall, 28, ENTRANCE, rest).toNonIndexed(), STONE)

  for (let i = 1; i < 12; i++) addRib(b, r, (i * Math.PI) / 6)
  for (const side of [-1, 1]) addRib(b, r, side * ENTRANCE)
  for (const share of [0.35, 0.7]) {
    const t = (share * Math.PI) / 2
    const ring = new THREE.TorusGeometry(r * Math.cos(t), 0.05, 4, 40)
    b.add(ring, FRAME, matrix(0, SQUASH * r * Math.sin(t), 0, Math.PI / 2))
  }
  // slender, since whoever chooses a capsule is seen through the arch
  for (const side of [-1, 1]) {
    b.box(0.18, 3, 0.18, FRAME, side * 1.6, 1.5, r - 0.3)
    b.box(0.4, DOME_WALL, 0.4, STONE, side * 1.6, DOME_WALL / 2, r - 0.3)
  }
  b.box(3.4, 0.1, 0.18, FRAME, 0, 3.05, r - 0.3)
  addPlanters(b, r)

  const shell = new THREE.SphereGeometry(r, 32, 12, Math.PI / 2 + ENTRANCE, rest, 0, Math.PI / 2)
  const glass = new THREE.Mesh(
    shell.scale(1, SQUASH, 1),
    new THREE.MeshPhongMaterial({
      color: 0xbfeaff,
      opacity: 0.22,
      transparent: true,
      shininess: 120,
      specular: 0x141618,
      // only the far panes: those in front would lay a veil over the creatures that wait inside
      side: THREE.BackSide,
      depthWrite: false,
    }),
  )
  return new THREE.Group().add(solid(b), glass)
}

/** Straight rods that climb from the ground to the top. */
function addRib(b: Builder, r: number, angle: number): void {
  const point = (k: number) => {
    const t = (k * Math.PI) / 16
    const out = r * Math.cos(t)
    return new THREE.Vector3(out * Math.sin(angle), SQUASH * r * Math.sin(t), out * Math.cos(angle))
  }
  for (let k = 0; k < 8; k++) {
    const from = point(k)
    const along = point(k + 1).sub(from)
    const rod = new THREE.CylinderGeometry(0.06, 0.06, along.length(), 5, 1, true)
    const turn = new THREE.Quaternion().setFromUnitVectors(
      THREE.Object3D.DEFAULT_UP,
      along.clone().normalize(),
    )
    const middle = from.addScaledVector(along, 0.5)
    b.add(rod, FRAME, new THREE.Matrix4().makeRotationFromQuaternion(turn).setPosition(middle))
  }
}

function addPlanters(b: Builder, r: number): void {
  const plants = [0x4f9a5a, 0x6fb35a, 0xf5a9c6] as const
  for (let i = 0; i < 6; i++) {
    const angle = Math.PI + (i - 2.5) * 0.45
    const x = Math.sin(angle) * (r - 1.3)
    const z = Math.cos(angle) * (r - 1.3)
    b.box(1.2, 0.5, 0.8, 0x8a6a4a, x, 0.5, z, angle)
    b.sphere(0.55, plants[i % 3]!, x, 1, z, 1, 0.8, 1, 8, { shade: 0.25 })
  }
}

/** The pedestal for the capsules of the first three creatures. */
export function podium(): THREE.Group {
  const b = new Builder()
    .cyl(1.5, 1.7, 0.6, 0x7f9fb2, 0, 0.3, 0, 20)
    .cyl(1.3, 1.4, 0.2, 0xf5cd77, 0, 0.7, 0, 20)
  for (const x of [-0.8, 0, 0.8]) b.cyl(0.25, 0.3, 0.3, 0xe6e2d8, x, 0.95, 0, 10)
  return new THREE.Group().add(solid(b))
}
