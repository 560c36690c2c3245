/** The whole land, in a few large pieces of which only those in view are drawn. */
import {
  BUILDINGS,
  CAVES,
  DOME,
  HABITATS,
  MARKERS,
  PONDS,
  type Point,
  PROFESSOR,
  RESIDENTS,
  ROAD,
  SIGNPOSTS,
  TRAINERS,
  VILLAGES,
} from '../data/places.ts'
import { GUILD_SITES, REGIONS } from '../data/regions.ts'
import { isFree, type Tree } from '../rules/forest.ts'
import * as build from './buildings.ts'
import { grounds, landmark } from './districts.ts'
import * as nature from './nature.ts'
import { citizen, professorUlme, resident, trainer } from './people.ts'
import { Sketch } from './sketch.ts'
import { tileTexture, townLabel } from './textures.ts'
import { THREE } from './three.ts'

/** Metres along the side of a piece. */
const PIECE = 34

export interface Land {
  root: THREE.Group
  plates: THREE.Group
}

/**
 * Everything is first drawn into sketches, and the meshes are made at the end. A mesh copies what
 * its sketch holds at that moment, so anything new must be drawn before the loop over the pieces.
 */
export function land(forest: readonly Tree[]): Land {
  const pieces = new Map<string, Sketch>()
  // Finds or starts the piece that holds the point: x 40 and z -10 give the key 1:-1. A thing goes
  // whole into the piece of its centre, even where it reaches over the border. Shapes keep the
  // coordinates of the land, so the pieces themselves stay at the origin.
  const at = ({ x, z }: Point, angle = 0, scale = 1): Sketch => {
    const key = `${Math.floor(x / PIECE)}:${Math.floor(z / PIECE)}`
    const piece = pieces.get(key) ?? new Sketch()
    pieces.set(key, piece)
    return piece.at(x, 0, z, angle, scale)
  }

  for (const grown of forest) nature.tree(at(grown, 0, grown.size), grown.x, grown.z)
  for (const building of BUILDINGS) build.house(at(building), building)
  for (const region of REGIONS) {
    build.arena(at(region), region.id)
    landmark(at(region), region.types[0])
  }
  for (const post of SIGNPOSTS) build.signpost(at(post))
  for (const rocks of rockPlaces()) nature.rockFormation(at(rocks, 0, rocks.size))
  for (const pond of PONDS) nature.shore(at(pond), pond)
  for (const [x, z, color] of FLOWER_BEDS) nature.flowerBed(at({ x, z }), color)
  for (const z of [15, -18, -39]) {
    const x = z === -39 ? 6 : 7
    for (const side of [-x, x]) build.streetLamp(at({ x: side, z }))
  }
  for (const someone of RESIDENTS) resident(at(someone), someone.region, someone.place)
  for (const site of GUILD_SITES) build.balloon(at(site))
  for (const marker of MARKERS) build.marker(at(marker), marker)
  for (const someone of TRAINERS) trainer(at(someone), someone.id)
  for (const place of VILLAGES) {
    build.village(at(place), place)
    citizen(at({ x: place.x + 3.1, z: place.z - 4 }), place.color)
  }
  for (const place of CAVES) build.cave(at(place, 0, 0.8))
  for (const habitat of HABITATS) nature.tallGrass(at(habitat), habitat)
  build.pedestals(at(DOME))
  professorUlme(at(PROFESSOR))

  const still = new THREE.Group()
  for (const piece of pieces.values()) still.add(...piece.meshes())
  still.add(ground(), road())
  // This has to run before the root is put together: hills, water, flowers, dome and plates are
  // not in this group and are left out of the shadow settings here.
  still.traverse(object => {
    object.castShadow = true
    object.receiveShadow = true
  })
  const far = new Sketch()
  nature.hills(far)
  const glass = build.dome()
  glass.position.set(DOME.x, 0.55, DOME.z)
  const plates = new THREE.Group()
  for (const [title, { x, z }, height] of PLATES) {
    // Without a label the place simply gets no plate.
    const plate = townLabel(title, x, z, height)
    if (plate) plates.add(plate)
  }
  const root = new THREE.Group().add(
    still,
    ...far.meshes(),
    grounds(),
    nature.water(),
    nature.flowers(),
    glass,
    plates,
  )
  return { root, plates }
}

const FLOWER_BEDS = [
  [-14, 16, 0xf39ab2],
  [8, 17, 0xeeb864],
  [18, -24, 0xc2a2fa],
  [-29, -23, 0xb6cde9],
  [-5, 35, 0xf9a87b],
] as const

/**
 * Titles count from 1 where ids count from 0, so the region with id 0 reads "1. Siegel".
 */
const PLATES: readonly (readonly [title: string, place: Point, height: number])[] = [
  ...REGIONS.map(region => [`${region.id + 1}. Siegel`, region, 8.3] as const),
  ...[...VILLAGES, ...CAVES].map(place => [place.name, place, 7] as const),
  ...GUILD_SITES.map(site => ['Schattengilde', site, 14] as const),
]

/** On a spiral out from home. */
function rockPlaces(): (Point & { size: number })[] {
  // 2.399 radians is about the golden angle, which spreads the rocks without forming rays. From
  // the first to the last, the reach along x grows from 20 to 47.9 metres.
  const places = Array.from({ length: 32 }, (_, i) => ({
    x: Math.sin(2.399 * i) * (20 + 0.9 * i),
    z: Math.cos(2.399 * i) * (18 + 0.84 * i),
    size: 0.45 + 0.13 * (i % 5),
  }))
  // Keeps rocks 9 metres from the middle of both main roads, x 0 and z -18. The first rock, at x 0
  // and z 18, is dropped for that reason.
  return places.filter(place => Math.abs(place.x) >= 9 && Math.abs(place.z + 18) >= 9 && isFree(place))
}

/** The meadow, which goes on under the hills, with the two main roads on it. */
function ground(): THREE.Group {
  const flat = (kind: 'grass' | 'path', width: number, depth: number, y: number, z = 0) => {
    const map = tileTexture(kind)
    // The repeat belongs to the texture and not to the plane, so planes of different size need a
    // texture each.
    if (kind === 'path') map?.repeat.set(width / 7, depth / 7)
    else map?.repeat.set(width / 4.1, depth / 4.1)
    const material = new THREE.MeshStandardMaterial({ map, roughness: 1 })
    const plane = new THREE.Mesh(new THREE.PlaneGeometry(width, depth).rotateX(-Math.PI / 2), material)
    plane.position.set(0, y, z)
    return plane
  }
  // The small steps in height keep the planes from flickering through each other; where the roads
  // cross, the one from west to east lies on top.
  return new THREE.Group().add(
    flat('grass', 240, 240, 0),
    flat('path', 9, 124, 0.012),
    flat('path', 117, 8, 0.014, -18),
  )
}

/** From home to one arena after the other. */
function road(): THREE.Group {
  const s = new Sketch()
  for (const [i, to] of ROAD.entries()) {
    const from = ROAD[i - 1]
    if (!from) continue
    const length = Math.hypot(to.x - from.x, to.z - from.z)
    // A turn by this angle swings +z towards the next stop, so the depth of the strip runs along
    // the way: a stop due east gives a quarter turn.
    const angle = Math.atan2(to.x - from.x, to.z - from.z)
    const part = s.at((from.x + to.x) / 2, 0, (from.z + to.z) / 2, angle)
    // The strip is 0.7 metres narrower than the one below, which leaves a green edge of 0.35
    // metres on either side.
    part.floor(0, 0.025, 0, 4.2, length, 0xd8b98f)
    // below all roads, so that no edge runs across another one
    part.floor(0, 0.01, 0, 4.9, length, 0x8fb48a)
  }
  return s.group()
}
