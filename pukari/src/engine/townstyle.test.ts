/*
 * Checks the town pieces by their geometry: rays probe floors and obstacles, parts are found by
 * the colour of their vertices, and moving pieces are posed through the `animate` function in
 * their user data. This import has to come first, since `three.ts` looks for a global THREE while
 * it loads and throws if there is none.
 */
import '../../../lib/three.ts'
import { beforeAll, describe, expect, test, vi } from 'vitest'
import { paletteFor } from '../data/land-colours.ts'
import { TOWNS, VENUE_SOLIDS, type VenueKind } from '../data/towns.ts'
import { Builder } from './geometry.ts'
import { THREE } from './three.ts'
import { bunting, centrepiece, townDecor, townLamp, venue, venueFloor } from './townstyle.ts'

/** Leaves are painted on a canvas. */
beforeAll(() => {
  // Reading any property gives the pen again, and so does calling it, so chains of canvas calls
  // run through. `set` returns true because a refused assignment throws in a module.
  const pen: unknown = new Proxy(() => pen, { get: () => pen, set: () => true })
  vi.stubGlobal('document', { createElement: () => ({ getContext: () => pen }) })
})

const palette = paletteFor(0)
const VENUES = Object.keys(VENUE_SOLIDS) as VenueKind[]
const fountain = () => new THREE.Group()

/** Everything that an animation may change. */
function pose(group: THREE.Object3D): unknown[] {
  const found: unknown[] = []
  // A changed rotation or scale reaches the world matrices only through this update. Objects
  // without a material, such as groups, add undefined for its two values.
  group.updateMatrixWorld(true)
  group.traverse(object => {
    const { material } = object as THREE.Mesh
    const { opacity, emissiveIntensity } = (material ?? {}) as THREE.MeshLambertMaterial
    found.push(object.matrixWorld.toArray(), object.visible, opacity, emissiveIntensity)
  })
  return found
}

/** Centres of the parts of that colour. */
function placesOf(geometry: THREE.BufferGeometry, colour: number): THREE.Vector3[] {
  // Gives one point for each matching vertex, so callers divide by a part's vertex count or take
  // the middle.
  const { r, g, b } = new THREE.Color(colour)
  const position = geometry.getAttribute('position')
  const colours = geometry.getAttribute('color')
  const close = (a: number, b: number) => Math.abs(a - b) < 1e-5
  const found: THREE.Vector3[] = []
  for (let i = 0; i < position.count; i++) {
    if (!close(colours.getX(i), r) || !close(colours.getY(i), g) || !close(colours.getZ(i), b)) continue
    found.push(new THREE.Vector3().fromBufferAttribute(position, i))
  }
  return found
}

/**
 * No points give NaN, so a missing part fails the comparison.
 */
const middle = (points: THREE.Vector3[]) =>
  points.reduce((sum, point) => sum.add(point), new THREE.Vector3()).divideScalar(points.length)

test.each(VENUES)('%s carries whoever walks up to its champion, and nothing bars the way', kind => {
  const place = venue(kind, palette, 0x4d9ef0)
  place.updateMatrixWorld(true)
  const below = (x: number, z: number) => {
    // The nearest hit counts: whatever juts into the way below a height of 2 m passes for raised
    // ground and fails the test. Where nothing is hit, the ground is 0.
    const down = new THREE.Raycaster(new THREE.Vector3(x, 2, z), new THREE.Vector3(0, -1, 0))
    return down.intersectObject(place)[0]?.point.y ?? 0
  }
  for (let z = -2; z <= 4; z += 0.5) {
    for (const x of [-1, -0.4, 0.1, 1]) {
      // a foot is longer than the gaps between planks
      const ground = Math.max(below(x, z), below(x, z + 0.1))
      expect(Math.abs(ground - venueFloor(kind, x, z)), `${x}, ${z}`).toBeLessThan(0.1)
    }
  }
  expect(venueFloor(kind, 0, 8.8)).toBe(0)
})

test.each(VENUES)('%s shows what bars the way', kind => {
  const place = venue(kind, palette, 0x4d9ef0)
  place.updateMatrixWorld(true)
  const east = new THREE.Vector3(1, 0, 0)
  const south = new THREE.Vector3(0, 0, 1)
  for (const [x, z, r] of VENUE_SOLIDS[kind]) {
    const knee = new THREE.Vector3(x, venueFloor(kind, x, z) + 0.6, z)
    // some parts are broader than what they bar
    const reach = r + 1
    // Two crossing rays through the solid's centre, of which one has to hit. For a radius of 0.5
    // they start 1.5 m before it and are 3 m long.
    const hits = [east, south].flatMap(way => {
      const from = knee.clone().addScaledVector(way, -reach)
      return new THREE.Raycaster(from, way, 0, 2 * reach).intersectObject(place)
    })
    expect(hits.length, `${x}, ${z}`).toBeGreaterThan(0)
  }
})

test('what moves in a town depends on the time alone', () => {
  const pieces = TOWNS.flatMap(({ venue: { kind }, centre }) => [
    venue(kind, palette, 0xffffff),
    centrepiece(centre, palette, fountain),
  ])
  const moving = pieces.filter(piece => piece.userData['animate'])
  expect(moving).toHaveLength(11 + 9)
  for (const piece of moving) {
    const poseAt = (t: number) => {
      piece.userData['animate'](t)
      return pose(piece)
    }
    // Back at 4 after 9.3, the pose must be the same again; a step that adds to its previous state
    // would fail here.
    const before = poseAt(4)
    expect(poseAt(9.3)).not.toEqual(before)
    expect(poseAt(4)).toEqual(before)
  }
})

test('a town without a style of its own gets the common pieces', () => {
  const iron = { geo: new THREE.BufferGeometry(), glow: new THREE.BufferGeometry() }
  const well = new THREE.Group()
  // Plain objects inherit `constructor`, so a lookup that isn't limited to own keys would take it
  // for a style.
  for (const kind of ['fountain', 'constructor', undefined]) {
    expect(centrepiece(kind, palette, () => well)).toBe(well)
    expect(townLamp(kind, () => iron)).toBe(iron)
    expect(venue(kind, palette, 0).userData).toEqual({})
    const bed = new Builder()
    townDecor(kind, 1, bed, new Builder(), 0, 0, 0, 0)
    expect(placesOf(bed.build(), 0xc58af0)).not.toHaveLength(0)
  }
})

test('a snowman looks at the plaza from wherever his bed lies', () => {
  for (const angle of [0, 0.6, 2, 4]) {
    const bed = new Builder()
    const [x, z] = [15 * Math.cos(angle), 15 * Math.sin(angle)]
    townDecor('snow', 1, bed, new Builder(), x, 2, z, angle)
    // The bed lies 15 m from the middle at a height of 2, so the nose has to be 1.6 m above it and
    // more than 0.2 m nearer to the middle.
    const nose = middle(placesOf(bed.build(), 0xff8a3a))
    expect(nose.y).toBeCloseTo(3.6, 1)
    expect(Math.hypot(nose.x, nose.z)).toBeLessThan(14.8)
  }
})

describe('a line of pennants', () => {
  const colours = [0xff0000, 0x00ff00, 0x0000ff]
  const hang = (length: number, sag?: number, up = 0) => {
    const b = new Builder()
    bunting(b, colours, 0, 3, 0, length, 3 + up, 0, sag)
    return b.build()
  }
  /** Corners of one pennant. */
  const corners = new THREE.ConeGeometry(1, 1, 3).toNonIndexed().getAttribute('position').count

  test('has one every 70 cm, each in the next colour', () => {
    const line = hang(12.2)
    const counts = colours.map(colour => placesOf(line, colour).length / corners)
    // 12.2 m make 17 pieces with pennants at the 16 inner joints, counted from 1: colour 1 gets
    // joints 1, 4, 7, 10, 13 and 16, the others five each. A single metre is raised to three
    // pieces, hence two pennants.
    expect(counts).toEqual([5, 6, 5])
    const first = colours.map(colour => Math.min(...placesOf(line, colour).map(point => point.x)))
    expect(first.indexOf(Math.min(...first))).toBe(1)
    const short = hang(1)
    expect(colours.map(colour => placesOf(short, colour).length / corners)).toEqual([0, 1, 1])
  })

  test('hangs between its ends', () => {
    const cord = placesOf(hang(7, 0.9, 1), 0x3a3228)
    // 7 m make ten pieces, so joints of the cord lie at 0, 3.5 and 7, with vertices within 2 cm of
    // them.
    const at = (x: number) => middle(cord.filter(point => Math.abs(point.x - x) < 0.02)).y
    expect(at(0)).toBeCloseTo(3, 1)
    expect(at(3.5)).toBeCloseTo(3.5 - 0.9, 1)
    expect(at(7)).toBeCloseTo(4, 1)
  })
})
