/**
 * Hair and hats. Most are shells cut from the head's own surface above a hairline and pushed outward, so that they fit
 * every head.
 */
import type { BufferGeometry, Material, Mesh, MeshStandardMaterial, Texture } from 'three'
import type { FigureLook } from './look.ts'
import { isDebugging, type Measures } from './measure.ts'
import type { Three } from './three.ts'
import type { Workshop } from './workshop.ts'

/**
 * The three heights are the hairline at the front, over the sides and at the back, counted in
 * halves of the head's height from its middle. A value below −1, as bob and long have at the back,
 * lies under the head's box and so cuts nothing away there.
 */
interface Cut {
  /** How low it reaches, from −1 at the chin to 1 at the crown. */
  front: number
  side: number
  back: number
  /** Metres. */
  thick: number
  /**
   * How uneven the thickness is: 0 keeps it even, 1 swells it to twice the value in places, so
   * curly varies between 3 and 6 cm before the crown adds its part.
   */
  fluff: number
}

const cut = (front: number, side: number, back: number, thick: number, fluff = 0): Cut => ({
  front,
  side,
  back,
  thick,
  fluff,
})

/**
 * Names with an underscore are asked for by the hats in headdress. Hair stays beneath a hat, so a
 * hat's shell has to be thicker: _cap has 0.03 against 0.013 for short.
 */
const cuts: Readonly<Record<string, Cut>> = {
  short: cut(0.5, -0.02, -0.6, 0.013),
  buzz: cut(0.55, 0.05, -0.55, 0.005),
  fringe: cut(0.2, -0.05, -0.6, 0.016),
  bowl: cut(0.15, -0.05, -0.55, 0.02),
  spiky: cut(0.5, -0.02, -0.6, 0.02, 0.6),
  curly: cut(0.42, -0.15, -0.7, 0.03, 1),
  bob: cut(0.5, -0.62, -1.05, 0.018),
  long: cut(0.5, -0.62, -1.3, 0.018),
  pony: cut(0.52, -0.05, -0.75, 0.009),
  bun: cut(0.52, -0.05, -0.75, 0.009),
  mohawk: cut(0.6, 0.35, -0.5, 0.04, 0.3),
  _cap: cut(0.42, 0.18, -0.25, 0.03),
  _helmet: cut(0.3, -0.25, -0.55, 0.05),
  _beanie: cut(0.45, 0.1, -0.35, 0.035),
}

/** Metres between the head and the rim of what lies on it. */
const RIM = 0.002

/** A curtain of grey strands; null where nothing can be drawn. */
export function strandTexture(three: Three): Texture | null {
  // Without a page, as under Node, the hair gets no picture and shows its plain colour.
  if (typeof document === 'undefined') return null
  const canvas = document.createElement('canvas')
  canvas.width = 64
  canvas.height = 128
  const context = canvas.getContext('2d')
  if (!context) return null
  context.fillStyle = '#9a9a9a'
  context.fillRect(0, 0, 64, 128)
  for (let i = 0; i < 260; i++) {
    const x = Math.random() * 64
    // Greys from 110 to 229. The picture is multiplied with the material's colour, so one texture
    // serves hair of every colour.
    const grey = 110 + Math.floor(Math.random() * 120)
    context.strokeStyle = `rgb(${grey},${grey},${grey})`
    context.lineWidth = 0.6 + Math.random()
    context.beginPath()
    context.moveTo(x, 0)
    context.lineTo(x + (Math.random() - 0.5) * 6, 128)
    context.stroke()
  }
  const texture = new three.CanvasTexture(canvas)
  texture.wrapS = three.RepeatWrapping
  texture.wrapT = three.RepeatWrapping
  texture.repeat.set(3, 1)
  return texture
}

/** The head's middle and half its size. */
function frameOf(three: Three, { head }: Measures) {
  const middle = head.getCenter(new three.Vector3())
  const half = head.getSize(new three.Vector3()).multiplyScalar(0.5)
  return { middle, rx: half.x, ry: half.y, rz: half.z }
}

/**
 * Cuts a style once per head and keeps it in the measures, so that figures with the same head
 * share the geometry. An unknown name becomes short before the lookup; a plain lookup would find
 * inherited things under a name such as constructor. Whoever gets the shell must not change or
 * dispose of it.
 */
function shellOf(three: Three, measures: Measures, wanted: string): BufferGeometry {
  const style = Object.hasOwn(cuts, wanted) ? wanted : 'short'
  let shell = measures.shells.get(style)
  if (!shell) {
    shell = cutShell(three, measures, style)
    measures.shells.set(style, shell)
  }
  return shell
}

/**
 * Works in the space of the rest pose and moves the finished shell to the head bone last, because
 * middle, rx, ry and rz hold only before that. The order counts: weld, find the rim, smooth, turn
 * the faces outward, then push along the normals.
 */
function cutShell(three: Three, measures: Measures, style: string): BufferGeometry {
  const { places, headTriangles, toHeadBone } = measures
  const { front, side, back, thick, fluff } = cuts[style]!
  const { middle, rx, ry, rz } = frameOf(three, measures)

  const stays = (at: number): boolean => {
    const X = (places[at * 3]! - middle.x) / rx
    const Y = (places[at * 3 + 1]! - middle.y) / ry
    const Z = (places[at * 3 + 2]! - middle.z) / rz
    // Blends from the side height to the front or back one and reaches it before the head's end,
    // at Z = 0.71 or −0.77. For short at Z = 0.5 the line is −0.02 + 0.52 × 0.7 = 0.344.
    const line =
      Z > 0 ? side + (front - side) * Math.min(1, Z * 1.4) : side + (back - side) * Math.min(1, -Z * 1.3)
    return Y > line && !(style === 'mohawk' && Math.abs(X) > 0.28)
  }

  // the body has several points in one place where its picture has a seam
  const welded = new Map<string, number>()
  const positions: number[] = []
  const pointOf = (at: number): number => {
    const place = places.subarray(at * 3, at * 3 + 3)
    // Rounds to half a millimetre, so 0.1234 m becomes 247 and the doubles along a seam get one
    // key. Left apart, they would make the seam look like a rim to edgesOf and pin it to the head.
    const key = Array.from(place, value => Math.round(value * 2000)).join()
    let point = welded.get(key)
    if (point === undefined) {
      point = welded.size
      welded.set(key, point)
      positions.push(...place)
    }
    return point
  }
  const indices: number[] = []
  for (let i = 0; i < headTriangles.length; i += 3) {
    const corners = headTriangles.slice(i, i + 3)
    // One corner below the line drops the whole triangle. Points get their index only here, so
    // each belongs to a triangle and has neighbours.
    if (corners.every(stays)) indices.push(...corners.map(pointOf))
  }
  if (isDebugging()) {
    const [kept, all] = [indices.length / 3, headTriangles.length / 3]
    console.log(
      'hair',
      style,
      kept,
      all,
      JSON.stringify(middle),
      ...[rx, ry, rz].map(half => half.toFixed(3)),
    )
  }

  // The rim serves twice: even leaves it in place, so the hairline doesn't shrink, and the push
  // below lifts it by RIM alone.
  const { rim, neighbours } = edgesOf(indices)
  // ears leave no bumps in the hair
  for (let round = 0; round < 8; round++) even(positions, neighbours, rim)

  const shell = new three.BufferGeometry()
  // Figure.dispose spares a geometry with this mark, since other figures may still wear it.
  shell.userData['shared'] = true
  shell.setAttribute('position', new three.Float32BufferAttribute(positions, 3))
  shell.setIndex(indices)
  shell.computeVertexNormals()
  const place = shell.getAttribute('position')
  const [point, normal] = [new three.Vector3(), new three.Vector3()]
  let outward = 0
  for (let i = 0; i < place.count; i++) {
    normal.fromBufferAttribute(shell.getAttribute('normal'), i)
    outward += point.fromBufferAttribute(place, i).sub(middle).dot(normal)
  }
  if (outward < 0) {
    // A negative sum means that the normals point into the head, and the push would sink the hair.
    // Swapping two corners turns a triangle over, 4 5 6 into 4 6 5. The index is set again because
    // the geometry holds a copy of the array.
    for (let i = 0; i < indices.length; i += 3)
      indices.splice(i, 3, indices[i]!, indices[i + 2]!, indices[i + 1]!)
    shell.setIndex(indices)
    shell.computeVertexNormals()
  }

  const coordinates: number[] = []
  for (let i = 0; i < place.count; i++) {
    const { x, y, z } = point.fromBufferAttribute(place, i)
    // Taken before the point is pushed. The front of the head gets 0.5 across, and 0 and 1 meet at
    // the back; upward it runs from 0 at the bottom of the head to 1 at its top.
    coordinates.push(
      Math.atan2(x - middle.x, z - middle.z) / (2 * Math.PI) + 0.5,
      ((y - middle.y) / ry) * 0.5 + 0.5,
    )
    const curl = 1 + fluff * (0.5 + 0.5 * Math.sin(x * 160) * Math.sin(y * 140 + z * 90))
    // Nothing below 0.35, then up to 0.4 of the thickness: short grows from 13 to 18 mm at the
    // crown.
    const crown = 0.4 * three.MathUtils.smoothstep((y - middle.y) / ry, 0.35, 0.85)
    // its rim lies on the head, or one could look under it
    const away = rim.has(i) ? RIM : thick * (curl + crown)
    point.addScaledVector(normal.fromBufferAttribute(shell.getAttribute('normal'), i), away)
    place.setXYZ(i, point.x, point.y, point.z)
  }
  shell.setAttribute('uv', new three.Float32BufferAttribute(coordinates, 2))
  shell.computeVertexNormals()
  return shell.applyMatrix4(toHeadBone)
}

/** Points on the border of a mesh, and for each point those next to it. */
function edgesOf(indices: readonly number[]) {
  const neighbours = new Map<number, Set<number>>()
  const uses = new Map<string, number>()
  for (let i = 0; i < indices.length; i++) {
    const [a, b] = [indices[i]!, indices[i % 3 === 2 ? i - 2 : i + 1]!]
    // The lower index comes first, so that two triangles count a common edge under one key. With
    // triangles 0 1 2 and 2 1 3, edge 1 2 counts twice and lies inside; the other four count once
    // and form the rim.
    const key = a < b ? `${a} ${b}` : `${b} ${a}`
    uses.set(key, (uses.get(key) ?? 0) + 1)
    for (const [from, to] of [
      [a, b],
      [b, a],
    ] as const) {
      const near = neighbours.get(from)
      if (near) near.add(to)
      else neighbours.set(from, new Set([to]))
    }
  }
  const rim = new Set([...uses].flatMap(([key, count]) => (count === 1 ? key.split(' ').map(Number) : [])))
  return { rim, neighbours }
}

/** Moves every point halfway to the middle of its neighbours. */
function even(positions: number[], neighbours: Map<number, Set<number>>, fixed: Set<number>): void {
  // Reading from a copy keeps the result independent of the order of points. A point at 0.10 whose
  // neighbours average 0.06 moves to 0.08.
  const before = positions.slice()
  for (const [point, near] of neighbours) {
    if (fixed.has(point)) continue
    for (const axis of [0, 1, 2]) {
      let sum = 0
      for (const other of near) sum += before[other * 3 + axis]!
      positions[point * 3 + axis] = (before[point * 3 + axis]! + sum / near.size) / 2
    }
  }
}

export interface Headdress {
  /** All of them hang on the head bone. */
  meshes: Mesh[]
  /**
   * Also one of the meshes; null unless the hair is pony. Figure turns it about its own origin in
   * every frame.
   */
  tail: Mesh | null
}

/** What a figure has on its head. */
export function headdress(workshop: Workshop, measures: Measures, { hair, hat }: FigureLook): Headdress {
  const { three, colour } = workshop
  const { middle, rx, ry, rz } = frameOf(three, measures)
  const meshes: Mesh[] = []
  let tail: Mesh | null = null

  /** Placed in the rest pose, seen from the head's middle. */
  const piece = (
    geometry: BufferGeometry,
    material: Material,
    place: readonly number[],
    turn: readonly number[] = [],
  ) => {
    const mesh = new three.Mesh(geometry, material)
    mesh.position.set(place[0]!, place[1]!, place[2]!).add(middle)
    mesh.rotation.set(turn[0] ?? 0, turn[1] ?? 0, turn[2] ?? 0)
    mesh.castShadow = true
    meshes.push(mesh)
    return mesh
  }
  // Kept apart from meshes, because their geometry already lies in the head bone's space and the
  // loop at the end would move it a second time.
  const shells: Mesh[] = []
  const shell = (style: string, material: Material) => {
    const mesh = new three.Mesh(shellOf(three, measures, style), material)
    mesh.castShadow = true
    shells.push(mesh)
  }

  if (hair && hair.style !== 'bald') {
    const strands = workshop.strands()
    // Each figure gets its own material, so colours can differ while the geometry and the strands
    // are shared.
    const material = new three.MeshStandardMaterial({
      roughness: 0.75,
      metalness: 0,
      map: strands,
      bumpMap: strands,
    })
    material.color.copy(colour(hair.color))
    material.bumpScale = 0.015
    const style = hair.style ?? 'short'
    shell(style, material)
    if (style === 'spiky') addSpikes()
    if (style === 'pony') tail = addTail()
    if (style === 'bun') piece(new three.SphereGeometry(0.06, 14, 10), material, [0, 0.95 * ry, -0.75 * rz])
    if (style === 'long') addCurtain()

    function addSpikes() {
      for (let i = 0; i < 9; i++) {
        const a = (i / 9) * 2 * Math.PI
        const [c, s] = [Math.cos(a), Math.sin(a)]
        const place = [c * 0.5 * rx, 1.05 * ry, s * 0.5 * rz - 0.1 * rz]
        // Each spike leans outward by up to half a radian: the first stands at +x and tips toward
        // +x.
        piece(new three.ConeGeometry(0.022, 0.07, 5), material, place, [s * 0.5, 0, -c * 0.5])
      }
    }
    /** Turns about its upper end, where it is tied. */
    function addTail(): Mesh {
      const [half, lean] = [0.16, 0.35]
      const geometry = new three.CylinderGeometry(0.045, 0.012, 2 * half, 10).translate(0, -half, 0)
      // Sets the tied end so that the tail's middle stays at 0.15 ry − 0.16 and −1.15 rz whatever
      // the lean. At 0.35 the tied end lies 5.5 cm further forward than that middle, and the free
      // end as much further back.
      const tied = [0, 0.15 * ry - half + half * Math.cos(lean), -1.15 * rz + half * Math.sin(lean)]
      return piece(geometry, material, tied, [lean])
    }
    function addCurtain() {
      const twoSided = material.clone()
      twoSided.side = three.DoubleSide
      // its upper end hides in the hair above
      const profile = [
        [1.3, -0.3],
        [1.2, -0.13],
        [1.12, 0],
        [0.85, 0.07],
      ].map(([radius, y]) => new three.Vector2(radius! * rx, y))
      // The sweep of 0.9 π is centred on π, the back of the head, which leaves the face free.
      const geometry = new three.LatheGeometry(profile, 22, 0.55 * Math.PI, 0.9 * Math.PI)
      // The lathe turns circles sized by rx, so the depth is scaled to the head's own, with 5 % to
      // spare.
      piece(geometry, twoSided, [0, -0.55 * ry, -0.12 * rz]).scale.z = (rz / rx) * 1.05
    }
  }

  if (hat?.type) {
    const isMetal = hat.type === 'crown' || hat.type === 'helmet'
    const material = new three.MeshStandardMaterial({ roughness: 0.55, metalness: isMetal ? 0.6 : 0 })
    material.color.copy(colour(hat.color, '#222'))
    const hats: Record<string, () => void> = {
      band() {
        const geometry = new three.TorusGeometry(1.04 * rx, 0.016, 8, 28)
        // The turn lays the ring nearly flat, so its own y runs along the head's depth and takes
        // the scale.
        piece(geometry, material, [0, 0.35 * ry, 0], [Math.PI / 2 - 0.15]).scale.y = rz / rx
      },
      cap() {
        shell('_cap', material)
        piece(new three.BoxGeometry(1.7 * rx, 0.012, 0.95 * rz), material, [0, 0.5 * ry, 1.12 * rz], [-0.18])
      },
      helmet: () => shell('_helmet', material),
      beanie: () => shell('_beanie', material),
      tophat() {
        piece(new three.CylinderGeometry(0.85 * rx, 0.85 * rx, 0.2, 18), material, [0, 1.25 * ry, 0])
        piece(new three.CylinderGeometry(1.35 * rx, 1.35 * rx, 0.015, 22), material, [0, 0.82 * ry, 0])
      },
      crown() {
        // The band is an open tube, so its inside can be seen.
        material.side = three.DoubleSide
        piece(new three.CylinderGeometry(0.8 * rx, 0.8 * rx, 0.06, 10, 1, true), material, [0, ry, 0])
        for (let i = 0; i < 6; i++) {
          const a = (i / 6) * 2 * Math.PI
          const place = [Math.cos(a) * 0.8 * rx, ry + 0.05, Math.sin(a) * 0.8 * rx]
          piece(new three.ConeGeometry(0.018, 0.05, 4), material, place)
        }
      },
      sunglasses() {
        const glass = new three.MeshStandardMaterial({
          roughness: 0.2,
          metalness: 0.5,
        }) as MeshStandardMaterial
        glass.color.copy(colour('#111111'))
        // The box is 1 cm deep and centred 8 mm before the head's front, so its back clears the
        // head by 3 mm.
        piece(new three.BoxGeometry(1.75 * rx, 0.035, 0.01), glass, [0, 0.12 * ry, rz + 0.008])
      },
    }
    // A type that isn't listed here adds nothing, even if every object inherits something of that
    // name.
    if (Object.hasOwn(hats, hat.type)) hats[hat.type]!()
  }

  // Waits until the end because some pieces are scaled after piece returns them. The result goes
  // into position, quaternion and scale, and Figure keeps the tail's quaternion as its rest.
  for (const mesh of meshes) {
    mesh.updateMatrix()
    mesh.applyMatrix4(measures.toHeadBone)
  }
  return { meshes: [...shells, ...meshes], tail }
}
