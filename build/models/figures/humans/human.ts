/** Makes the file of a body: one welded skin, eyes, and brows that take the colour of the hair. */
import { MeshoptSimplifier } from 'meshoptimizer'
import { drop, type Point, patch, sheetAt, withNormals } from '../../core/draw.ts'
import { type Field, fieldOf, normalAt, snap, volumesNear } from '../../core/field.ts'
import type { Figure } from '../../core/figure.ts'
import { type Mesh, mirrorMesh, pointAt } from '../../core/mesh.ts'
import { relax } from '../../core/relax.ts'
import { type Influence, skinning } from '../../core/skin.ts'
import { surfaceOf } from '../../core/surface.ts'
import { add, between, clamp, curve, scale, type Vec } from '../../core/vector.ts'
import { documentOf, type NamedMesh, toBinary } from '../../core/write.ts'
import { Body, eye, holds, lipsOf, opening, type Sex, underwearOf } from './body.ts'
import { browPicture, eyePicture, placeInChart, skinPicture } from './pictures.ts'
import { jointNamed, joints, namedForFile } from './skeleton.ts'

// Builds a person as a binary model file from a field of distances. The volumes of the body become
// a surface mesh, which is split into head and body, refined at the head, thinned and packed
// again. Each remaining point then gets a place in the skin chart and joint weights, while eyes,
// lashes and brows are modelled on one side, mirrored and hung on the head joint. The order
// matters: places and weights are worked out per point, so they must follow the thinning, which
// renumbers the points. The simplifier is a WebAssembly module, so loading waits here until it can
// be called.
await MeshoptSimplifier.ready

/** Metres; nothing thinner than this survives. */
const cell = 0.006

/** The head takes half of all triangles: hair is cut from them, and faces are looked at. */
const budgets = { head: 6000, body: 5200 }
/** Where the two meet. */
const collar = 1.485

export const human = (name: string, sex: Sex): Figure => ({
  name,
  path: `figuren/${name}.glb`,
  async make() {
    const { volumes } = new Body(sex)
    const field = fieldOf(volumes)
    // A second field from the volumes near the head, used wherever points are laid onto the face:
    // the refined skin, the lashes and the brows. Shade is still measured in the full field.
    const near = fieldOf(volumesNear(volumes, [0, 1.66, 0.02], 0.2))
    const skin = thinned(surfaceOf(volumes, cell), near)
    const lips = lipsOf(1)
    const cloth = underwearOf(sex)

    const count = skin.positions.length / 3
    // One pair of chart places per point, in the order of skin.positions, flattened to u, v, u, v.
    // The lip distance is that to the nearest lip shape less 1.6 mm, so the painted lips reach a
    // little past their shapes.
    const coordinates = Array.from({ length: count }, (_, i) => {
      const at = pointAt(skin.positions, i)
      const out = pointAt(skin.normals, i)
      return placeInChart({
        // faces would look tired
        shade: shadeAt(field, at, out) * (at[1] > 1.57 ? 0.45 : 1),
        toLips: Math.min(...lips.map(lip => lip.distance(...at))) - 0.0016,
        toCloth: cloth.distance(...at),
      })
    }).flat()

    const head: Influence = [[jointNamed('head'), 1]]
    const onHead = (mesh: Mesh) => ({
      influences: Array.from({ length: mesh.positions.length / 3 }, () => head),
    })
    // Lashes are merged into the eyeball before mirroring, so both share one mesh and one
    // material; seenFromAhead has to tell them apart again by their distance from the eye's
    // centre.
    const eyes = both(merged(eyeball(), lashes(near, sex)))
    const brows = both(brow(near, sex))
    // The material names here must match those in the list given to documentOf, and the roughness
    // table below uses them again.
    const meshes: NamedMesh[] = [
      { name: 'body', material: 'Superhero', ...skin, coordinates, influences: influencesOf(skin) },
      { name: 'eyes', material: 'Eyes', ...eyes, ...onHead(eyes), coordinates: seenFromAhead(eyes) },
      { name: 'brows', material: 'Hair', ...brows, ...onHead(brows), coordinates: alongX(brows) },
    ]
    const doc = documentOf({
      materials: [
        { name: 'Superhero', colour: 0xffffff, picture: await skinPicture() },
        { name: 'Eyes', colour: 0xffffff, picture: await eyePicture() },
        { name: 'Hair', colour: 0xffffff, picture: await browPicture() },
      ],
      meshes,
      joints: namedForFile(joints),
      clips: [],
      shift: [0, 0, 0],
    })
    for (const material of doc.getRoot().listMaterials()) {
      // Hair is not in the table, so it falls back to 0.9, the dullest of the three; the eyes at
      // 0.2 are the glossiest.
      material.setRoughnessFactor({ Superhero: 0.62, Eyes: 0.2 }[material.getName()] ?? 0.9)
    }
    return toBinary(doc)
  },
})

/** Head and body are thinned apart; the points where they meet stay, and so does the seam closed. */
function thinned(mesh: Mesh, face: Field): Mesh {
  const parts: Record<'head' | 'body', number[]> = { head: [], body: [] }
  for (let i = 0; i < mesh.indices.length; i += 3) {
    const corners = mesh.indices.slice(i, i + 3)
    // A triangle belongs to the head if all three corners lie above the collar and within 10 cm of
    // the middle plane. One that straddles either limit goes to the body, so no triangle is lost
    // or used twice.
    const isHead = corners.every(
      at => mesh.positions[at * 3 + 1]! > collar && Math.abs(mesh.positions[at * 3]!) < 0.1,
    )
    parts[isHead ? 'head' : 'body'].push(...corners)
  }
  // Must run before the typed arrays are made: refined appends its new points to this mesh, and
  // its indices would otherwise point past the end of the copies.
  parts.head = refined(mesh, parts.head, face)
  const positions = new Float32Array(mesh.positions)
  const normals = new Float32Array(mesh.normals)
  const kept = (['head', 'body'] as const).flatMap(part => {
    // The budget counts triangles and the simplifier counts indices, hence times three: 18000 for
    // the head and 15600 for the body. An error limit of 2 cm can stop it earlier, with more left
    // than the budget. LockBorder holds the rim of each part, so both keep the same points along
    // the seam.
    const [indices] = MeshoptSimplifier.simplifyWithAttributes(
      new Uint32Array(parts[part]),
      positions,
      3,
      normals,
      3,
      [0.02, 0.02, 0.02],
      null,
      budgets[part] * 3,
      0.02,
      ['ErrorAbsolute', 'LockBorder', 'RegularizeLight'],
    )
    return [...indices]
  })
  // Both parts still index the same list of points, so a point on the seam gets one new number and
  // the skin stays welded.
  return compact(mesh, kept)
}

/** Halves all edges inside a part of the mesh and draws the new points onto the surface: lids and lips are thin. */
function refined(mesh: Mesh, indices: readonly number[], field: Field): number[] {
  const edges = new Map<string, number>()
  // The smaller number comes first, so that two triangles running along an edge in opposite
  // directions find the same key.
  const keyOf = (a: number, b: number) => (a < b ? `${a} ${b}` : `${b} ${a}`)
  const sides = (i: number): [string, string, string] => {
    const [a, b, c] = [indices[i]!, indices[i + 1]!, indices[i + 2]!]
    return [keyOf(a, b), keyOf(b, c), keyOf(c, a)]
  }
  for (let i = 0; i < indices.length; i += 3) {
    for (const key of sides(i)) edges.set(key, (edges.get(key) ?? 0) + 1)
  }
  const middles = new Map<string, number>()
  for (const [key, uses] of edges) {
    // An edge used once is the rim of the part. Its other side belongs to a triangle that is not
    // refined, and a point added there would open a crack.
    if (uses < 2) continue
    const [a, b] = key.split(' ').map(Number) as [number, number]
    const at = snap(field, between(pointAt(mesh.positions, a), pointAt(mesh.positions, b), 0.5), 3)
    // The number is taken before the push, while the length still gives the index of the point
    // about to be added.
    middles.set(key, mesh.positions.length / 3)
    mesh.positions.push(...at)
    mesh.normals.push(...normalAt(field, at, 0.001))
  }
  const out: number[] = []
  for (let i = 0; i < indices.length; i += 3) {
    const corners = indices.slice(i, i + 3)
    const halves = sides(i).map(key => middles.get(key))
    if (halves.every(half => half !== undefined)) {
      const [[a, b, c], [ab, bc, ca]] = [corners, halves] as [number[], number[]]
      // Three corner triangles and one in the middle, each running round the same way as the
      // original, so that none faces inwards.
      out.push(a!, ab!, ca!, ab!, b!, bc!, ca!, bc!, c!, ab!, bc!, ca!)
      continue
    }
    // a fan along the part's rim, whose edges stay whole
    const ring = corners.flatMap((corner, at) =>
      halves[at] === undefined ? [corner] : [corner, halves[at]!],
    )
    // The fan starts at a midpoint where there is one. With only ab halved the ring is a, ab, b,
    // c, which gives (ab, b, c) and (ab, c, a); starting at a would give the sliver (a, ab, b).
    // Without any midpoint findIndex returns -1, and max makes it 0.
    const first = Math.max(
      0,
      ring.findIndex(point => !corners.includes(point)),
    )
    for (let at = 1; at < ring.length - 1; at++) {
      out.push(ring[first]!, ring[(first + at) % ring.length]!, ring[(first + at + 1) % ring.length]!)
    }
  }
  return out
}

/** Drops the points that no triangle uses. */
function compact({ positions, normals }: Mesh, indices: readonly number[]): Mesh {
  const moved = new Map<number, number>()
  const out: Mesh = { positions: [], normals: [], indices: [] }
  for (const index of indices) {
    let point = moved.get(index)
    if (point === undefined) {
      // New numbers are handed out in order of first use, so the map's size is the next free one.
      point = moved.size
      moved.set(index, point)
      out.positions.push(...pointAt(positions, index))
      out.normals.push(...pointAt(normals, index))
    }
    out.indices.push(point)
  }
  // The copy made by the spread shares its arrays with out, so changes that relax makes inside
  // them are part of the mesh returned.
  relax({ ...out, paints: Array.from({ length: moved.size }, () => '') })
  return out
}

/** How little of the sky a point sees: what lies close above it takes the light. */
function shadeAt(field: Field, at: Vec, out: Vec): number {
  let shade = 0
  // Probes 6, 18 and 40 mm out along the normal. Over open, flat skin the free distance equals the
  // step and adds nothing; if a probe 18 mm out finds 9 mm free, it adds 0.5 / 3, about 0.17.
  for (const way of [0.006, 0.018, 0.04]) {
    const free = field.distance(...add(at, scale(out, way)))
    shade += clamp(1 - free / way) / 3
  }
  return shade
}

/** Weights that change softly from point to point, or shoulders and hips would crease. */
function influencesOf(mesh: Mesh): Influence[] {
  const influenceAt = skinning(joints, holds(), 0.07)
  const count = mesh.positions.length / 3
  const neighbours = Array.from({ length: count }, () => new Set<number>())
  for (let i = 0; i < mesh.indices.length; i++) {
    // Pairs each corner with the next one of its triangle; the third corner steps back two places
    // to the first. Sets keep an edge shared by two triangles from counting twice.
    const [a, b] = [mesh.indices[i]!, mesh.indices[i % 3 === 2 ? i - 2 : i + 1]!]
    neighbours[a]!.add(b)
    neighbours[b]!.add(a)
  }
  let weights = Array.from({ length: count }, (_, i) => {
    const row = new Float64Array(joints.length)
    for (const [joint, weight] of influenceAt(pointAt(mesh.positions, i))) row[joint] = weight
    return row
  })
  for (let round = 0; round < 5; round++) {
    // Each round averages a point's own weights with the mean of its neighbours'. The whole new
    // list is built from the old one before it replaces it, so the order of the points has no
    // influence. Points without neighbours do not occur, since compact keeps just those that a
    // triangle uses.
    weights = weights.map((own, i) => {
      const row = own.slice()
      const near = neighbours[i]!
      for (const other of near)
        for (let j = 0; j < row.length; j++) row[j]! += weights[other]![j]! / near.size
      return row.map(weight => weight / 2)
    })
  }
  return weights.map(row => {
    // Drops traces of 0.01 or less and keeps the four heaviest, as one glTF set of joints holds
    // four. The rest is scaled back to a sum of 1: 0.5, 0.3, 0.1 and 0.05 add up to 0.95, so the
    // first becomes about 0.526.
    const shares = [...row.entries()].filter(([, weight]) => weight > 0.01).sort((a, b) => b[1] - a[1])
    const most = shares.slice(0, 4)
    const sum = most.reduce((total, [, weight]) => total + weight, 0)
    return most.map(([joint, weight]) => [joint, weight / sum] as const)
  })
}

const merged = (one: Mesh, two: Mesh): Mesh => ({
  positions: [...one.positions, ...two.positions],
  normals: [...one.normals, ...two.normals],
  indices: [...one.indices, ...two.indices.map(index => index + one.positions.length / 3)],
})

const both = (mesh: Mesh): Mesh => merged(mesh, mirrorMesh(mesh))

/** The front half of a ball. */
function eyeball(): Mesh {
  const mesh: Mesh = { positions: [...add(eye.at, [0, 0, eye.radius])], normals: [0, 0, 1], indices: [] }
  const [rings, spokes] = [6, 16]
  for (let ring = 1; ring <= rings; ring++) {
    // The last ring lies 1.45 radians from the front, about 83 degrees, just short of a full half
    // ball.
    const down = (ring / rings) * 1.45
    for (let spoke = 0; spoke < spokes; spoke++) {
      const round = (spoke / spokes) * 2 * Math.PI
      const out: Vec = [Math.sin(down) * Math.cos(round), Math.sin(down) * Math.sin(round), Math.cos(down)]
      mesh.positions.push(...add(eye.at, scale(out, eye.radius)))
      mesh.normals.push(...out)
      // Point 0 is the front pole, so ring 1 starts at 1 and ring 2 at 17. The remainder joins the
      // last spoke to the first. Ring 1 fans out from the pole; later rings make two triangles
      // with the ring before.
      const [a, b] = [1 + (ring - 1) * spokes + spoke, 1 + (ring - 1) * spokes + ((spoke + 1) % spokes)]
      if (ring === 1) mesh.indices.push(0, a, b)
      else mesh.indices.push(a - spokes, a, b, a - spokes, b, b - spokes)
    }
  }
  return mesh
}

/** A dark line along the upper lid, thickest towards its outer end. */
function lashes(field: Field, sex: Sex): Mesh {
  const sheet = sheetAt(field, [eye.at[0], eye.at[1] + 0.012], 0.8)
  const line = curve<Point>(opening.slice(0, 5), 3)
  const positions: number[] = []
  const indices: number[] = []
  for (const [i, [x, y]] of line.entries()) {
    const t = i / (line.length - 1)
    // The sine stays above zero along the whole line. For a woman the upper edge rises 0.6 mm at
    // the start, 2 mm a little past the middle and 0.9 mm at the end.
    const thick = (sex === 'man' ? 0.0012 : 0.002) * Math.sin(Math.PI * (0.1 + 0.75 * t))
    for (const out of [-0.0006, thick]) {
      // The sheet is centred 12 mm above the eye, while the lid's points count from the eye
      // itself, hence the subtraction. Just the upper edge is drawn sideways, by up to 1.2 mm at
      // the end of the line.
      const place: Point = [x + (out > 0 ? 0.0012 * t ** 3 : 0), y - 0.012 + out]
      positions.push(...drop(field, sheet, place, 0.03, 0.0009))
    }
    const at = i * 2
    if (i > 0) indices.push(at - 2, at, at + 1, at - 2, at + 1, at - 1)
  }
  return withNormals(positions, indices)
}

/** Places in the picture of an eye; what lies outside of the ball is as dark as the pupil. */
function seenFromAhead({ positions }: Mesh): number[] {
  const places: number[] = []
  for (let i = 0; i < positions.length; i += 3) {
    const [x, y, z] = pointAt(positions, i / 3)
    const side = Math.sign(x)
    const [across, up] = [(x - side * eye.at[0]) / eye.radius, (y - eye.at[1]) / eye.radius]
    // Points of the ball lie exactly one radius from its centre; the extra hundredth absorbs
    // rounding.
    const isLash = Math.hypot(across, up, (z - eye.at[2]) / eye.radius) > 1.01
    if (isLash) places.push(0.5, 0.5)
    else places.push(clamp(0.5 + across / 2), clamp(0.5 - up / 2))
  }
  return places
}

/**
 * Both brows get the same strands, since the sign of x is dropped. The picture does not change
 * from top to bottom, so 0.5 serves for every point.
 */
const alongX = ({ positions }: Mesh): number[] =>
  positions.flatMap((x, i) => (i % 3 === 0 ? [clamp(Math.abs(x) * 14), 0.5] : []))

function brow(field: Field, sex: Sex): Mesh {
  // Scales the height of the brow and leaves its length: at x = -0.006 the edges are 6.2 mm apart
  // for a man and about 3.8 mm for a woman.
  const heavy = sex === 'man' ? 1 : 0.62
  const outline: Point[] = [
    [-0.0205, -0.0035 * heavy],
    [-0.006, 0.001],
    [0.009, 0.0035],
    [0.0235, -0.003],
    [0.01, 0.0035 + 0.0046 * heavy],
    [-0.006, 0.001 + 0.0062 * heavy],
    [-0.0195, 0.0035 * heavy],
  ]
  return patch(field, sheetAt(field, [0.0345, 1.7095], 0.5), curve(outline, 2, true), 2, () => 0.0012)
}
