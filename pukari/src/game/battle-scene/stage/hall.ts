/** A round hall for battles: the region's arena as guests see it from the ring. */
import { LAST_REGION, REGIONS } from '../../../data/regions.ts'
import { TYPES } from '../../../data/types.ts'
import { css, mix } from '../../../engine/colour.ts'
import { Builder, matrix } from '../../../engine/geometry.ts'
import { envMaterial } from '../../../engine/materials.ts'
import type { Pace } from '../../../engine/pace.ts'
import { emblemTexture } from '../../../engine/textures.ts'
import { THREE } from '../../../engine/three.ts'
import { bakeLight, type Exposure } from '../../../world/interiors/light.ts'
import { block, newParts, type Parts, type Prop, place, toned } from '../../../world/interiors/parts.ts'
import { softBox } from '../../../world/interiors/soft-box.ts'
import { star } from '../../../world/interiors/star.ts'
import { FIELD, fieldLines, lying } from './field.ts'
import { type StageSet, SUN } from './set.ts'

const GOLD = 0xf5cd77
const MARBLE = 0xf3eee2
const COLUMNS = 14
const COLUMN_RING = 15
/** Metres from the middle, and the height at which the roof begins. */
const WALL = 18.8
const EAVES = 9
/** Metres above the floor that are free of lamps. */
export const BELOW_LAMPS = 8.6
/** The far end, which is seen behind the opponent. */
const FAR = Math.atan2(0.63, -0.78)

/** What the stage's own light gives; the lamps give the rest. */
const GIVEN = { sky: 0.75, lamp: 0.75, from: SUN.clone().normalize() }
const LIGHT: Exposure = { base: 0.82, full: 1.04, game: GIVEN }

export async function buildHall({ root, region, palette }: StageSet, pace: Pace): Promise<void> {
  const type = TYPES[REGIONS[Math.min(LAST_REGION, region)]!.types[0]]
  const tint = Number.parseInt(type.color.slice(1), 16)
  const walls = newParts()
  const field = newParts()
  const floor = mix(palette.wall, 0xe0d4c0, 0.7)
  raiseWalls(walls, tint, floor, palette.wall)
  placeAround(walls, crestRing, Math.PI / 2 - FAR, WALL - 0.2, 5.7)
  await pace()
  layField(field, tint, mix(palette.trim, 0xfff2da, 0.82))
  await pace()
  hangLights(walls)

  const { bright, haze, lamps } = walls
  const material = envMaterial({ scale: 1, strength: 0.25 })
  for (const { solid } of [walls, field]) {
    await pace()
    const mesh = new THREE.Mesh(solid.build(), material)
    await pace()
    bakeLight(mesh.geometry, lamps, LIGHT)
    mesh.receiveShadow = true
    root.add(mesh)
  }
  const bulbs = new THREE.Mesh(bright.build(), new THREE.MeshBasicMaterial({ vertexColors: true }))
  const beams = new THREE.Mesh(
    haze.build(),
    new THREE.MeshBasicMaterial({
      vertexColors: true,
      transparent: true,
      depthWrite: false,
      blending: THREE.AdditiveBlending,
      side: THREE.DoubleSide,
      forceSinglePass: true,
    }),
  )
  await pace()
  root.add(
    colonnade(tint, material),
    cushions(tint, material),
    bulbs,
    beams,
    fieldLines(1),
    crest(type.icon, tint),
  )
}

/** Warm even where it is dark: black would make olive of yellow. */
const shaded = (colour: number, depth: number) => mix(colour, 0x4a2634, depth)

type Point = readonly [r: number, y: number]

/** Turns a line around the middle of the hall. It is seen from the left of its way from `from` to `to`. */
function turned(from: Point, to: Point): THREE.BufferGeometry {
  const pieces = Math.ceil(Math.hypot(to[0] - from[0], to[1] - from[1]) / 1.6)
  const points = Array.from({ length: pieces + 1 }, (_, i) => {
    const t = i / pieces
    return new THREE.Vector2(from[0] + (to[0] - from[0]) * t, from[1] + (to[1] - from[1]) * t)
  })
  return new THREE.LatheGeometry(points, 48)
}

function raiseWalls({ solid }: Parts, tint: number, floor: number, wall: number): void {
  const plaster = mix(wall, 0xe8e2d4, 0.5)
  // from the top of the dome down to the middle of the floor
  const shell: [colour: number, from: Point, to: Point][] = [
    [shaded(tint, 0.5), [0.01, 14], [9, 12.6]],
    [shaded(tint, 0.4), [9, 12.6], [18.2, EAVES]],
    [GOLD, [18.2, EAVES], [18.4, EAVES - 0.45]],
    [plaster, [WALL, EAVES - 0.45], [WALL, 3.6]],
    [GOLD, [WALL - 0.06, 3.6], [WALL - 0.06, 3.4]],
    [shaded(tint, 0.15), [WALL, 3.4], [WALL, 2]],
    [shaded(tint, 0.3), [WALL, 2], [17.4, 2]],
    [shaded(tint, 0.15), [17.4, 2], [17.4, 1]],
    [shaded(tint, 0.3), [17.4, 1], [16.1, 1]],
    [GOLD, [16.15, 1.3], [15.85, 1.3]],
    [tint, [15.85, 1.3], [15.85, 0.25]],
    [shaded(tint, 0.4), [15.8, 0.25], [15.8, 0]],
    [floor, [15.8, 0], [0.01, 0]],
  ]
  for (const [colour, from, to] of shell) solid.add(turned(from, to), colour)
}

/** Seats on the two steps behind the parapet. */
const ROWS = [
  { r: 16.9, y: 1.12, seats: 56 },
  { r: 18.1, y: 2.12, seats: 60 },
]

function cushions(tint: number, material: THREE.Material): THREE.InstancedMesh {
  const pale = mix(tint, 0xf6e6c4, 0.6)
  const colours = [new THREE.Color(pale), new THREE.Color(mix(pale, 0xffffff, 0.35))] as const
  const seats = ROWS.flatMap(({ r, y, seats }) =>
    Array.from({ length: seats }, (_, i) => {
      const angle = (2 * Math.PI * i) / seats
      return matrix(r * Math.cos(angle), y, r * Math.sin(angle), 0, Math.PI / 2 - angle)
    }),
  )
  const cushion = new Builder().add(softBox(1.35, 0.16, 0.7), 0xffffff).build()
  const mesh = new THREE.InstancedMesh(cushion, material, seats.length)
  for (const [i, seat] of seats.entries()) {
    mesh.setMatrixAt(i, seat)
    mesh.setColorAt(i, colours[i % 2 ? 0 : 1])
  }
  return mesh
}

function layField({ solid }: Parts, tint: number, colour: number): void {
  const flat = (shape: THREE.BufferGeometry, tone: number, y: number, turn = 0) =>
    solid.add(lying(shape), tone, matrix(0, y, 0, 0, turn))
  flat(new THREE.RingGeometry(FIELD, FIELD + 0.9, 72), shaded(tint, 0.2), 0.014)
  flat(new THREE.RingGeometry(FIELD + 0.9, FIELD + 1.05, 72), GOLD, 0.016)
  flat(new THREE.RingGeometry(0.01, FIELD, 64, 9), colour, 0.012)
  flat(star(FIELD - 0.6, 4.4, 12), mix(colour, tint, 0.14), 0.014)
  flat(new THREE.CircleGeometry(1.45, 48), GOLD, 0.016)
  flat(new THREE.CircleGeometry(1.33, 48), colour, 0.018)
  flat(star(1.3, 0.55, 8), tint, 0.02)
}

/** Turned to the middle; angles count from +x to +z. */
function placeAround(parts: Parts, prop: Prop, angle: number, r: number, y = 0): void {
  place(parts, prop, r * Math.cos(angle), r * Math.sin(angle), -Math.PI / 2 - angle, y)
}

function colonnade(tint: number, material: THREE.Material): THREE.InstancedMesh {
  const columns = new THREE.InstancedMesh(column(tint), material, COLUMNS)
  for (let i = 0; i < COLUMNS; i++) {
    const angle = ((i + 0.5) / COLUMNS) * 2 * Math.PI
    const [x, z] = [COLUMN_RING * Math.cos(angle), COLUMN_RING * Math.sin(angle)]
    columns.setMatrixAt(i, matrix(x, 0, z, 0, -Math.PI / 2 - angle))
  }
  return columns
}

/** With a banner towards the field. */
function column(colour: number): THREE.BufferGeometry {
  const solid = new Builder()
  solid.cyl(0.5, 0.6, EAVES, MARBLE, 0, EAVES / 2, 0, 18, { shade: 0.12 })
  for (const [y, r, h] of [
    [0.2, 0.82, 0.4],
    [0.48, 0.72, 0.16],
    [6.9, 0.64, 0.16],
    [8.7, 0.72, 0.2],
  ] as const)
    solid.cyl(r, r, h, y < 0.3 ? MARBLE : GOLD, 0, y, 0, 18)
  block(solid, 1.25, 3, 0.06, colour, 0, 5, 0.72)
  const tip = new THREE.ConeGeometry(0.63, 0.6, 3).rotateX(Math.PI).scale(1.14, 1, 0.08)
  solid.add(tip, colour, matrix(0, 3.24, 0.72))
  block(solid, 1.5, 0.12, 0.14, GOLD, 0, 6.52, 0.72)
  solid.add(star(0.36, 0.16, 5), GOLD, matrix(0, 5.1, 0.77))
  return solid.build()
}

const crestRing: Prop = ({ solid, lamps }) => {
  solid.add(new THREE.TorusGeometry(2.05, 0.16, 8, 48), GOLD, matrix(0, 0, 0.1))
  lamps.push({ x: 0, y: 0, z: 2.4, colour: 0xfff0c8, power: 0.5, range: 8 })
}

function crest(icon: string, tint: number): THREE.Mesh {
  const material = new THREE.MeshBasicMaterial({ map: emblemTexture(icon, '#fff8e2', css(tint)) })
  const mesh = new THREE.Mesh(new THREE.CircleGeometry(1.95, 48), material)
  const r = WALL - 0.2
  mesh.position.set(r * Math.sin(FAR), 5.7, r * Math.cos(FAR))
  mesh.rotation.y = FAR + Math.PI
  return mesh
}

/** A ring of bulbs under the dome, and beams on the two who fight. */
function hangLights({ solid, bright, haze, lamps }: Parts): void {
  solid.add(lying(new THREE.TorusGeometry(12, 0.12, 8, 72)), GOLD, matrix(0, 9.4))
  for (let i = 0; i < 36; i++) {
    const angle = (i / 36) * 2 * Math.PI
    bright.sphere(0.16, 0xfff1c8, 12 * Math.cos(angle), 9.2, 12 * Math.sin(angle), 1, 1.2, 1, 8)
    if (i % 4) continue
    lamps.push({
      x: 13 * Math.cos(angle),
      y: 7,
      z: 13 * Math.sin(angle),
      colour: 0xffe8c0,
      power: 0.34,
      range: 9,
    })
  }
  lamps.push({ x: 0, y: 7, z: 0, colour: 0xfff4dc, power: 0.5, range: 12 })
  for (const side of [-1, 1]) {
    const beam = toned(new THREE.CylinderGeometry(0.25, 2.1, 9.4, 28, 6, true), 0x1c1810, 0x000000)
    haze.add(beam, null, matrix(side * 2.65, 4.7, side * -2.4))
  }
}
