/** The place of a puzzle while it is built, and what every kind of puzzle has to offer. */

import type { Palette } from '../../data/land-colours.ts'
import { Builder, matrix } from '../../engine/geometry.ts'
import { glowMaterial } from '../../engine/materials.ts'
import { particleTexture } from '../../engine/textures.ts'
import { THREE } from '../../engine/three.ts'
import type { Circle } from '../../logic/layout.ts'
import type { Cell } from '../../logic/puzzles.ts'
import type { PuzzleArea, PuzzleResult, PuzzleThing } from '../types.ts'

export interface Site {
  area: PuzzleArea
  palette: Partial<Palette>
  /** Holds all that is drawn, around the area's middle. */
  group: THREE.Group
  /** What never moves, merged into one mesh. */
  fixed: Builder
  /** In world coordinates, as the entries are. */
  blockers: Circle[]
  interact: PuzzleThing[]
}

/** What is special about a kind of puzzle. All points that it takes are relative to the area's middle. */
export interface Pieces {
  /** Side of the platform, in metres. */
  size: number
  /** Entries that move with the puzzle. */
  dynamic?(): PuzzleThing[]
  blocked?(x: number, z: number): boolean
  act?(entry: PuzzleThing, x: number, z: number): PuzzleResult
  /** Called in each frame with the place of the player. */
  step?(x: number, z: number): PuzzleResult | undefined
  update?(dt: number, t: number): void
  showSolved?(): void
}

export function newSite(area: PuzzleArea, palette: Partial<Palette>): Site {
  return { area, palette, group: new THREE.Group(), fixed: new Builder(), blockers: [], interact: [] }
}

export function blockCircle({ area, blockers }: Site, x: number, z: number, r: number): void {
  blockers.push({ x: area.x + x, z: area.z + z, r })
}

type Details = Pick<PuzzleThing, 'id' | 'act' | 'r' | 'label'> & Partial<PuzzleThing>

/** An entry at a point relative to the area's middle. */
export function thingAt({ area }: Site, x: number, z: number, details: Details): PuzzleThing {
  return { kind: 'puzzle', x: area.x + x, z: area.z + z, ...details }
}

/** The middle of a cell of a grid of w × h cells, `cell` metres apart. */
export function cellCentre(
  w: number,
  h: number,
  [i, j]: Readonly<Cell>,
  cell: number,
): [x: number, z: number] {
  return [(i - (w - 1) / 2) * cell, (j - (h - 1) / 2) * cell]
}

/** Where a thing is after `dt` seconds on its way to `target`. */
export function eased(from: number, target: number, rate: number, dt: number): number {
  return from + (target - from) * Math.min(1, rate * dt)
}

export function add<T extends THREE.Object3D>({ group }: Site, object: T, x = 0, y = 0, z = 0): T {
  object.position.set(x, y, z)
  group.add(object)
  return object
}

/**
 * Copies of a thing, which turn one by one to the yaw that `yawOf` tells; one draw call for each part. Call the
 * answer with the seconds that have passed.
 */
export function turning(
  site: Site,
  parts: readonly [THREE.BufferGeometry, THREE.Material][],
  places: readonly (readonly [x: number, z: number])[],
  yawOf: (i: number) => number,
): (dt: number) => void {
  const copies = parts.map(([geometry, material]) => {
    const copy = add(site, new THREE.InstancedMesh(geometry, material, places.length))
    copy.castShadow = !(material instanceof THREE.MeshBasicMaterial)
    return copy
  })
  const yaws = places.map((_, i) => yawOf(i))
  const show = (i: number) => {
    const frame = matrix(places[i]![0], 0, places[i]![1], 0, yaws[i])
    for (const copy of copies) {
      copy.setMatrixAt(i, frame)
      copy.instanceMatrix.needsUpdate = true
    }
  }
  for (const i of places.keys()) show(i)
  return dt => {
    for (const [i, yaw] of yaws.entries()) {
      const target = yawOf(i)
      if (yaw === target) continue
      yaws[i] = Math.abs(target - yaw) < 0.001 ? target : eased(yaw, target, 8, dt)
      show(i)
    }
  }
}

/** Soft lights around things that shine, `size` metres wide. Black ones don't show. */
export function halos(
  site: Site,
  places: readonly (readonly [x: number, y: number, z: number])[],
  size: number,
  colour: number,
): (i: number, colour: number) => void {
  const geometry = new THREE.BufferGeometry()
  geometry.setAttribute('position', new THREE.Float32BufferAttribute(places.flat(), 3))
  const colours = new THREE.Float32BufferAttribute(new Float32Array(3 * places.length), 3)
  geometry.setAttribute('color', colours)
  const material = new THREE.PointsMaterial({
    map: particleTexture('soft'),
    size,
    vertexColors: true,
    transparent: true,
    depthWrite: false,
    blending: THREE.AdditiveBlending,
  })
  add(site, new THREE.Points(geometry, material))
  const tone = new THREE.Color()
  const paint = (i: number, colour: number) => {
    tone.set(colour).toArray(colours.array, 3 * i)
    colours.needsUpdate = true
  }
  for (const i of places.keys()) paint(i, colour)
  return paint
}

/** A ball of light. */
export function orb(
  r: number,
  colour: number,
  opacity: number,
): THREE.Mesh<THREE.BufferGeometry, THREE.MeshBasicMaterial> {
  return new THREE.Mesh(new THREE.SphereGeometry(r, 20, 14), glowMaterial(colour, opacity))
}

/** A mark in the floor from one point to another, for what belongs together. */
export function trace(
  b: Builder,
  x0: number,
  z0: number,
  x1: number,
  z1: number,
  colour: number,
  width = 0.16,
): void {
  const length = Math.hypot(x1 - x0, z1 - z0)
  const strip = new THREE.BoxGeometry(length, 0.02, width)
  b.add(strip, colour, matrix((x0 + x1) / 2, FLOOR + 0.025, (z0 + z1) / 2, 0, -Math.atan2(z1 - z0, x1 - x0)))
}

/** Height of the platform, in metres. */
export const FLOOR = 0.15
