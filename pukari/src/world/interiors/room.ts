/** Floor, walls and beams. */
import { times } from '../../engine/colour.ts'
import { floorTexture, wallTexture } from '../../engine/textures.ts'
import { THREE } from '../../engine/three.ts'
import type { Draft } from './draft.ts'
import { block, newParts, type Prop, place } from './parts.ts'

/**
 * Without a floorKind the floor is tiled; each kind mixes its own texture from the one floor
 * colour.
 */
interface RoomColours {
  wall: number
  floor: number
  trim: number
  floorKind?: 'tile' | 'wood' | 'stone'
}

/** Metres that one repeat of a texture covers. */
const FLOOR_REPEAT = 4
const WALL_REPEAT = 0.8
/** Metres by which the floor goes on behind the walls, where the camera may stand. */
const BEHIND = 4

/**
 * Takes the size from the draft and sets its floor and walls as meshes of their own, while
 * skirting and beams go into the draft's solid parts to be merged. The origin lies in the middle
 * of the floor, so the walls stand at half of w and d.
 */
export function room(draft: Draft, { wall, floor, trim, floorKind = 'tile' }: RoomColours): void {
  const { w, d, h } = draft.place
  const floorMap =
    floorKind === 'stone'
      ? wallTexture(floor, 'stone')
      : floorKind === 'wood'
        ? floorTexture(times(floor, 0.9), floor, 6)
        : floorTexture(floor, times(floor, 0.92), 10)
  draft.floor = surface(ground(w, d), floorMap)
  // Each panel faces +z, is moved back by half the room and then turned about the middle, so that
  // all four face inwards. The order matters: turned first, they would all slide the same way. By
  // default a material draws only front faces, so a camera behind a wall looks through it.
  const sides = [
    panel(w, h, 0.5, WALL_REPEAT).translate(0, 0, -d / 2),
    panel(w, h, 0.5, WALL_REPEAT)
      .translate(0, 0, -d / 2)
      .rotateY(Math.PI),
    panel(d, h, 0.5, WALL_REPEAT)
      .translate(0, 0, -w / 2)
      .rotateY(Math.PI / 2),
    panel(d, h, 0.5, WALL_REPEAT)
      .translate(0, 0, -w / 2)
      .rotateY(-Math.PI / 2),
  ]
  // The panels are centred on height 0 until here, and half the height brings their lower edge to
  // the floor.
  draft.walls = surface(join(sides).translate(0, h / 2, 0), wallTexture(wall, 'plaster'))

  const { solid } = draft
  block(solid, w, 0.3, 0.2, trim, 0, 0.15, -d / 2)
  for (const side of [-1, 1]) block(solid, 0.2, 0.3, d, trim, (side * w) / 2, 0.15, 0)
  block(solid, w, 0.3, 0.2, trim, 0, h - 0.15, -d / 2)
  const beam: Prop = parts => block(parts.solid, w, 0.25, 0.35, times(trim, 0.9), 0, 0, 0)
  // Five beams lie a fifth of the depth apart: with d = 11 at -4.4, -2.2, 0, 2.2 and 4.4. A beam
  // is 0.25 high, so 0.125 below h its top is level with the top of the walls.
  for (let k = -2; k <= 2; k++) place(draft, beam, 0, (k * d) / 5, 0, h - 0.125)
}

/** Panels of wood along the back and the sides, up to `h` metres. */
export function panelling({ solid, place: { w, d } }: Draft, colour: number, h = 1.1): void {
  const rail = times(colour, 0.88)
  const row = (length: number, x: number, z: number, ry: number) => {
    // Only `solid` is the draft's own. The other lists are fresh and dropped afterwards, so the
    // panelling is drawn but not recorded among the draft's pieces.
    place(
      { ...newParts(), solid },
      parts => {
        // Rounding gives whole fields that fill the row exactly: 11 m give 10 fields of 1.1 m
        // each.
        const count = Math.round(length / 1.05)
        const width = length / count
        block(parts.solid, length, h, 0.06, colour, 0, h / 2, 0, 0, 0.01)
        for (let i = 0; i < count; i++) {
          block(
            parts.solid,
            width - 0.2,
            h - 0.55,
            0.06,
            times(colour, 1.06),
            (i + 0.5) * width - length / 2,
            h / 2 + 0.1,
            0.03,
            0,
            0.03,
          )
        }
        block(parts.solid, length, 0.09, 0.14, rail, 0, h, 0.03, 0, 0.03)
      },
      x,
      z,
      ry,
    )
  }
  row(w, 0, -d / 2, 0)
  // The left row is turned by a quarter and the right one by minus a quarter, so that both face
  // the middle.
  for (const side of [-1, 1]) row(d, (side * w) / 2, 0, (-side * Math.PI) / 2)
}

/** Fine enough to carry the light of lamps in its corners. */
function panel(w: number, h: number, cell: number, repeat: number): THREE.BufferGeometry {
  const plane = new THREE.PlaneGeometry(w, h, Math.ceil(w / cell), Math.ceil(h / cell))
  const uv = plane.getAttribute('uv')
  // Turns the plane's 0 to 1 into repeats, which keeps the pattern's size on any wall: 14 m at 0.8
  // give 17.5 repeats.
  for (let i = 0; i < uv.count; i++) uv.setXY(i, (uv.getX(i) * w) / repeat, (uv.getY(i) * h) / repeat)
  return plane
}

/** Fine inside, where it carries light and shade, and coarse around it. */
function ground(w: number, d: number): THREE.BufferGeometry {
  // The planes still stand upright here. Laying them down later turns y into -z, hence the minus.
  const strip = (width: number, depth: number, x: number, z: number) =>
    panel(width, depth, 1, FLOOR_REPEAT).translate(x, -z, 0)
  // The front and back strips are wider by BEHIND on both sides and so fill the corners; the side
  // strips need only the depth of the room.
  const around = [-1, 1].flatMap(side => [
    strip(w + 2 * BEHIND, BEHIND, 0, (side * (d + BEHIND)) / 2),
    strip(BEHIND, d, (side * (w + BEHIND)) / 2, 0),
  ])
  const joined = join([panel(w, d, 0.25, FLOOR_REPEAT), ...around])
  const { position, uv } = joined.attributes
  for (let i = 0; i < uv!.count; i++) {
    // Replaces each panel's own coordinates by ones taken from the place in the room, so that the
    // pattern runs on across the seams. It reads x and y and must therefore come before the
    // rotation.
    uv!.setXY(i, (position!.getX(i) + w / 2) / FLOOR_REPEAT, (position!.getY(i) + d / 2) / FLOOR_REPEAT)
  }
  return joined.rotateX(-Math.PI / 2)
}

/** Merges planes with all their attributes. */
function join(planes: THREE.BufferGeometry[]): THREE.BufferGeometry {
  const joined = new THREE.BufferGeometry()
  for (const name of ['position', 'normal', 'uv']) {
    const attributes = planes.map(plane => plane.getAttribute(name))
    const length = attributes.reduce((sum, { array }) => sum + array.length, 0)
    const values = new Float32Array(length)
    let at = 0
    for (const { array } of attributes) {
      values.set(array, at)
      at += array.length
    }
    joined.setAttribute(name, new THREE.BufferAttribute(values, attributes[0]!.itemSize))
  }
  let corners = 0
  // Corner numbers start again at 0 in each plane, so they are raised by the corners before them:
  // after a plane of 4, corner 0 becomes 4. The planes must come in the same order as in the
  // attributes above.
  const index = planes.flatMap(plane => {
    const first = corners
    corners += plane.getAttribute('position').count
    return Array.from(plane.index!.array, corner => corner + first)
  })
  return joined.setIndex(index)
}

/** Something to stand on or look at, whose colours take the lamps' light. */
export function surface(geometry: THREE.BufferGeometry, map: THREE.Texture): THREE.Mesh {
  // Vertex colours multiply the texture, so white leaves it as it is until light is painted on.
  const white = new Float32Array(geometry.getAttribute('position').count * 3).fill(1)
  geometry.setAttribute('color', new THREE.BufferAttribute(white, 3))
  const mesh = new THREE.Mesh(geometry, new THREE.MeshLambertMaterial({ map, vertexColors: true }))
  mesh.receiveShadow = true
  return mesh
}
