/** Finds out how much room a creature takes, so that the camera shows all of it and little else. */
import type { Creature } from '../creatures.ts'
import { THREE } from '../three.ts'

/** Of a picture's height or width, on each side. */
const MARGIN = 0.05
/** Radians by which the camera looks down. */
const PITCH = 0.1

/** What circles a creature may leave the picture. */
const UNSEEN = new Set(['orbit'])

const DIRECTIONS = [-1, 0, 1]
  .flatMap(x => [-1, 0, 1].flatMap(y => [-1, 0, 1].map(z => new THREE.Vector3(x, y, z))))
  .filter(way => way.lengthSq() > 0)

/** The vertices that stick out farthest from each bone, by skin. */
const outermost = new WeakMap<THREE.BufferGeometry, readonly number[]>()

function outermostOf({ geometry, skeleton }: THREE.SkinnedMesh): readonly number[] {
  const known = outermost.get(geometry)
  if (known) return known
  const { position, skinIndex, skinWeight } = geometry.attributes
  const bones = skeleton.bones.map(({ name }) => ({
    isSeen: !UNSEEN.has(name),
    farthest: new Map<THREE.Vector3, [number, number]>(),
  }))
  for (let i = 0; i < position!.count; i++) {
    let main = 0
    for (let k = 1; k < 4; k++)
      if (skinWeight!.getComponent(i, k) > skinWeight!.getComponent(i, main)) main = k
    const { isSeen, farthest } = bones[skinIndex!.getComponent(i, main)]!
    if (!isSeen) continue
    const [x, y, z] = [position!.getX(i), position!.getY(i), position!.getZ(i)]
    for (const way of DIRECTIONS) {
      const far = x * way.x + y * way.y + z * way.z
      const best = farthest.get(way)
      if (!best) farthest.set(way, [far, i])
      else if (far > best[0]) [best[0], best[1]] = [far, i]
    }
  }
  const found = [...new Set(bones.flatMap(({ farthest }) => [...farthest.values()].map(([, i]) => i)))]
  outermost.set(geometry, found)
  return found
}

/** The outline of a figure as it stands now, in the space around its root. Empty as long as its model is loading. */
export function outlineOf({ root }: Pick<Creature, 'root'>): THREE.Vector3[] {
  const points: THREE.Vector3[] = []
  root.updateMatrixWorld(true)
  root.traverse(object => {
    if (!(object instanceof THREE.SkinnedMesh)) return
    for (const i of outermostOf(object)) {
      points.push(object.getVertexPosition(i, new THREE.Vector3()).applyMatrix4(object.matrixWorld))
    }
  })
  return points
}

/**
 * How far points reach towards the left, right, lower and upper edge of a picture, by which the camera knows where to
 * stand. The room for several poses has the greatest of each.
 */
export type Room = readonly [left: number, right: number, bottom: number, top: number]

export const NO_ROOM: Room = [-Infinity, -Infinity, -Infinity, -Infinity]

export const roomForBoth = (one: Room, other: Room): Room =>
  one.map((reach, i) => Math.max(reach, other[i]!)) as unknown as Room

/** Half of what the lens sees at a distance of 1, without the margin. */
function lensOf({ fov, aspect }: THREE.PerspectiveCamera): [wide: number, high: number] {
  const high = Math.tan((fov * Math.PI) / 360) * (1 - 2 * MARGIN)
  return [high * aspect, high]
}

/** `turn` is how far the figure will have turned to its left since the points were taken. */
export function roomFor(camera: THREE.PerspectiveCamera, points: readonly THREE.Vector3[], turn = 0): Room {
  const [wide, high] = lensOf(camera)
  let [left, right, bottom, top] = NO_ROOM
  for (const point of points) {
    const x = point.x * Math.cos(turn) + point.z * Math.sin(turn)
    const z = point.z * Math.cos(turn) - point.x * Math.sin(turn)
    const up = point.y * Math.cos(PITCH) - z * Math.sin(PITCH)
    const near = point.y * Math.sin(PITCH) + z * Math.cos(PITCH)
    left = Math.max(left, near * wide - x)
    right = Math.max(right, near * wide + x)
    bottom = Math.max(bottom, near * high - up)
    top = Math.max(top, near * high + up)
  }
  return [left, right, bottom, top]
}

/** Brings the camera as near as it still sees all. */
export function standBack(camera: THREE.PerspectiveCamera, [left, right, bottom, top]: Room): void {
  const [wide, high] = lensOf(camera)
  const away = Math.max((left + right) / (2 * wide), (bottom + top) / (2 * high))
  camera.rotation.set(-PITCH, 0, 0)
  camera.position.set((right - left) / 2, (top - bottom) / 2, away).applyEuler(new THREE.Euler(-PITCH, 0, 0))
}
