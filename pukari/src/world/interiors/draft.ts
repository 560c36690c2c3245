/** An interior while it is being furnished. */
import type { Region } from '../../data/regions.ts'
import { Covers, type House } from '../../engine/covers.ts'
import { markShared } from '../../engine/dispose.ts'
import { envMaterial, foliageMaterial } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import type { InteriorKind } from '../../logic/layout.ts'
import type { Save } from '../../logic/save.ts'
import type { Interior } from '../types.ts'
import { gameLightOf } from './game-light.ts'
import { rectGrid } from './grid.ts'
import { bakeLight, type Exposure, shadeFloor } from './light.ts'
import { newParts, type Parts, type Prop } from './parts.ts'

/** Who comes in, and where. */
export interface Visit {
  /** 0 to 16. */
  id: number
  /** The summit borrows the last region's. */
  region: Region
  save?: Save | undefined
}

export interface Draft extends Parts {
  place: Interior
  /** Takes the furniture's shade. */
  floor?: THREE.Mesh
  walls?: THREE.Mesh
  /** Fits the colours to the lamps that the game hangs into every interior. */
  exposure: Pick<Exposure, 'base' | 'full'>
  material: THREE.Material
}

/** The door is in the middle of the wall at +z. */
export function draft(kind: InteriorKind, region: number, w: number, d: number, h = 4.2): Draft {
  const group = new THREE.Group()
  return {
    ...newParts(),
    exposure: { base: 0.97, full: 1.16 },
    material: envMaterial({ scale: 1, strength: 0.25 }),
    place: {
      kind,
      region,
      group,
      covers: new Covers(group, wallsOf(w, d, h)),
      w,
      d,
      h,
      grid: rectGrid(w, d),
      spawn: { x: 0, z: d / 2 - 1.6, ry: Math.PI },
      exit: { x: 0, z: d / 2 - 0.5 },
      npcs: [],
      interact: [],
      light: 0xfff2dc,
      ambience: 'indoor',
      music: 'lab',
      animators: [],
      dynamic: [],
      height: () => 0,
    },
  }
}

/** How far doors and shelves reach into a room, and the camera out of it, in metres. */
const WALL = { inside: 0.5, outside: 6 }

/** Walls show one side only, so that the camera can stand behind them. What hangs on them then has to go as well. */
function wallsOf(w: number, d: number, h: number): House[] {
  const { inside, outside } = WALL
  const wall = (x0: number, x1: number, z0: number, z1: number): House => {
    const whole = new THREE.Box3(new THREE.Vector3(x0, 0, z0), new THREE.Vector3(x1, h, z1))
    return { core: whole, whole }
  }
  const [x, z] = [w / 2, d / 2]
  return [-1, 1].flatMap(side => {
    const [nearX, farX] = [x - inside, x + outside].map(away => side * away).sort((a, b) => a - b)
    const [nearZ, farZ] = [z - inside, z + outside].map(away => side * away).sort((a, b) => a - b)
    return [wall(nearX!, farX!, -z - outside, z + outside), wall(-x - outside, x + outside, nearZ!, farZ!)]
  })
}

/** Metres: stands and stages are parts of the building. */
const WIDEST = 2.5
/** Metres above the floor that even the thickest rug doesn't reach. */
const RUG = 0.08

/** What goes as a whole when somebody stands behind it: beams, and furniture with all that stands on it. */
function furnitureOf(pieces: readonly THREE.Box3[]): House[] {
  const things = pieces.filter(
    ({ min, max }) => max.y > RUG && Math.min(max.x - min.x, max.z - min.z) < WIDEST,
  )
  const carried = new Set<THREE.Box3>()
  for (const thing of things) {
    const carrier = things.find(other => other !== thing && !carried.has(other) && carries(other, thing))
    if (!carrier) continue
    carried.add(thing)
    carrier.max.y = Math.max(carrier.max.y, thing.max.y)
  }
  return things.filter(thing => !carried.has(thing)).map(whole => ({ core: whole, whole, kind: 'piece' }))
}

function carries({ min, max }: THREE.Box3, thing: THREE.Box3): boolean {
  const isOver = min.x <= thing.min.x && max.x >= thing.max.x && min.z <= thing.min.z && max.z >= thing.max.z
  return isOver && min.y <= thing.min.y && thing.min.y < max.y + RUG
}

const brightMaterial = markShared(new THREE.MeshBasicMaterial({ vertexColors: true }))
const hazeMaterial = markShared(
  new THREE.MeshBasicMaterial({
    vertexColors: true,
    transparent: true,
    depthWrite: false,
    blending: THREE.AdditiveBlending,
    side: THREE.DoubleSide,
    forceSinglePass: true,
  }),
)

const exposureIn = (place: Interior, exposure: Draft['exposure']): Exposure => ({
  ...exposure,
  game: gameLightOf(place),
})

/** A thing that moves, and so can't be merged with the furniture. It is lit as if no lamp were near. */
export function moving({ place, exposure, material }: Draft, prop: Prop): THREE.Group {
  const { solid, bright, haze } = newParts(prop)
  const group = new THREE.Group()
  if (!solid.empty) {
    const body = new THREE.Mesh(solid.build(), material)
    bakeLight(body.geometry, [], exposureIn(place, exposure))
    group.add(body)
  }
  if (!bright.empty) group.add(new THREE.Mesh(bright.build(), brightMaterial))
  if (!haze.empty) group.add(new THREE.Mesh(haze.build(), hazeMaterial))
  place.group.add(group)
  return group
}

/** Merges all furniture, lights it and hands the interior over. */
export function finish({
  place,
  solid,
  leafy,
  bright,
  haze,
  lamps,
  exposure,
  floor,
  walls,
  material,
  pieces,
}: Draft): Interior {
  const things: THREE.Mesh[] = []
  const furniture = new THREE.Mesh(solid.build(), material)
  furniture.castShadow = true
  furniture.receiveShadow = true
  if (floor) shadeFloor(floor.geometry, furniture.geometry, place.w, place.d)
  let plants: THREE.Mesh | undefined
  if (!leafy.empty) {
    plants = new THREE.Mesh(leafy.build(), foliageMaterial({ sway: 0 }))
    plants.castShadow = true
  }
  for (const mesh of [furniture, plants, floor, walls]) {
    if (!mesh) continue
    bakeLight(mesh.geometry, lamps, exposureIn(place, exposure))
    place.group.add(mesh)
  }
  if (!bright.empty) place.group.add(new THREE.Mesh(bright.build(), brightMaterial))
  if (!haze.empty) place.group.add(new THREE.Mesh(haze.build(), hazeMaterial))
  place.group.traverse(thing => {
    if (thing instanceof THREE.Mesh && thing !== floor && thing !== walls) things.push(thing)
  })
  for (const thing of things) place.covers.add(thing, thing === furniture)
  place.covers.addHouses(furnitureOf(pieces))
  return place
}
