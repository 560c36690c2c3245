/** Which ground of a region can be walked, in cells of one metre. */
import { VENUE_SOLIDS } from '../data/towns.ts'
import {
  type Bridge,
  type Building,
  bodyWithin,
  HALF,
  heightAt,
  type Layout,
  onDeck,
  roadWithin,
  SIZE,
  slopeAt,
  waterWithin,
} from './layout.ts'

export const FREE = 0
export const BLOCK = 1
export const WATER = 2

export interface WalkGrid {
  /** Cells along an edge. */
  N: number
  /** FREE, BLOCK or WATER for each cell, row by row along z. */
  g: Uint8Array
  /** The point's place in `g`, −1 outside the region. */
  idx(x: number, z: number): number
  at(x: number, z: number): number
}

/** Metres of rise for each metre that nobody climbs. */
const STEEP = 0.95
/** Cells along the region's edge that nobody enters. */
const BORDER = 2

export function buildWalkGrid(layout: Layout): WalkGrid {
  const grid = blankGrid()
  markGround(grid, layout)
  for (const bridge of layout.bridges) layDeck(grid, bridge)
  closeBorder(grid)
  markBuildings(grid, layout)
  markNature(grid, layout)
  markThings(grid, layout)
  return grid
}

function blankGrid(): WalkGrid {
  const N = SIZE
  const g = new Uint8Array(N * N)
  const idx = (x: number, z: number) => {
    const i = Math.floor(x + HALF)
    const j = Math.floor(z + HALF)
    return i >= 0 && j >= 0 && i < N && j < N ? j * N + i : -1
  }
  return { N, g, idx, at: (x, z) => g[idx(x, z)] ?? BLOCK }
}

function markGround({ N, g }: WalkGrid, layout: Layout): void {
  for (let j = 0; j < N; j++) {
    for (let i = 0; i < N; i++) g[j * N + i] = groundValue(layout, i - HALF + 0.5, j - HALF + 0.5)
  }
}

function groundValue(layout: Layout, x: number, z: number): number {
  if (!waterWithin(layout, x, z, 0.3)) return slopeAt(layout, x, z) > STEEP ? BLOCK : FREE
  const carried =
    layout.roads.some(road => road.kind === 'boardwalk' && roadWithin(road, x, z, 0)) ||
    layout.water.some(body => body.kind === 'ice' && bodyWithin(body, x, z, 0.3))
  return carried ? FREE : WATER
}

/** A deck carries over the water and over the steep banks beside it. */
function layDeck(grid: WalkGrid, bridge: Bridge): void {
  const reach = Math.ceil(Math.hypot(bridge.len, bridge.width) / 2)
  for (let z = Math.floor(bridge.z) - reach + 0.5; z < bridge.z + reach; z++) {
    for (let x = Math.floor(bridge.x) - reach + 0.5; x < bridge.x + reach; x++) {
      const { across, along } = onDeck(bridge, x, z)
      if (Math.abs(across) > bridge.width / 2 || Math.abs(along) > bridge.len / 2) continue
      grid.g[grid.idx(x, z)] = FREE
    }
  }
}

function closeBorder({ N, g }: WalkGrid): void {
  const inner = N - BORDER
  for (let j = 0; j < N; j++) {
    for (let i = 0; i < N; i++) {
      if (i < BORDER || j < BORDER || i >= inner || j >= inner) g[j * N + i] = BLOCK
    }
  }
}

/** Half of what a building covers along x and along z; the sides swap when it faces east or west. */
export function footprint(b: Pick<Building, 'w' | 'd' | 'yaw'>): { hw: number; hd: number } {
  const turned = Math.abs(Math.sin(b.yaw)) > 0.5
  return turned ? { hw: b.d / 2, hd: b.w / 2 } : { hw: b.w / 2, hd: b.d / 2 }
}

/** Blocks every cell that the open box overlaps. */
function blockBox({ g, idx }: WalkGrid, cx: number, cz: number, hw: number, hd: number): void {
  for (let z = Math.floor(cz - hd); z < Math.ceil(cz + hd); z++) {
    for (let x = Math.floor(cx - hw); x < Math.ceil(cx + hw); x++) g[idx(x, z)] = BLOCK
  }
}

/** Blocks every cell that the circle overlaps, so that thin posts count too. */
function blockCircle({ g, idx }: WalkGrid, cx: number, cz: number, r: number): void {
  for (let z = Math.floor(cz - r); z <= cz + r; z++) {
    for (let x = Math.floor(cx - r); x <= cx + r; x++) {
      const dx = Math.min(Math.max(cx, x), x + 1) - cx
      const dz = Math.min(Math.max(cz, z), z + 1) - cz
      if (dx * dx + dz * dz < r * r) g[idx(x, z)] = BLOCK
    }
  }
}

function markBuildings(grid: WalkGrid, layout: Layout): void {
  for (const b of layout.buildings) {
    if (b.kind !== 'pavilion') {
      const { hw, hd } = footprint(b)
      blockBox(grid, b.x, b.z, hw, hd)
      continue
    }
    // the champion's place is open: only its posts and stones are solid
    for (const [dx, dz, r] of VENUE_SOLIDS[b.venue ?? 'pavilion']) blockCircle(grid, b.x + dx, b.z + dz, r)
  }
  if (layout.dome) markDome(grid, layout.dome)
}

function markDome(grid: WalkGrid, dome: NonNullable<Layout['dome']>): void {
  const halfEntrance = 0.42
  for (let angle = 0; angle < 2 * Math.PI; angle += 0.05) {
    const offset = Math.atan2(Math.sin(angle - dome.yaw), Math.cos(angle - dome.yaw))
    if (Math.abs(offset) < halfEntrance) continue
    blockCircle(grid, dome.x + dome.r * Math.sin(angle), dome.z + dome.r * Math.cos(angle), 0.5)
  }
  blockCircle(grid, dome.podium.x, dome.podium.z, 1.6)
}

const TRUNK: Partial<Record<Layout['trees'][number]['type'], number>> = { giant: 3.2, mushroom: 0.9 }

function markNature(grid: WalkGrid, layout: Layout): void {
  for (const tree of layout.trees) {
    if (!tree.hidden) blockCircle(grid, tree.x, tree.z, (TRUNK[tree.type] ?? 0.55) * tree.s)
  }
  for (const rock of layout.rocks) blockCircle(grid, rock.x, rock.z, 0.8 * rock.s)
}

/** Radius of what is solid in a landmark. */
export const LANDMARK: Readonly<Record<Layout['landmark']['kind'], number>> = {
  volcano: 12,
  mill: 4.5,
  observatory: 4.5,
  suntemple: 8,
  bigtree: 4,
  machine: 6.5,
  lighthouse: 3,
  windtower: 3,
  crystalspires: 5,
  shrine: 2.5,
  mushrooms: 2.5,
  stormtowers: 5.5,
  windmills: 2,
  moonarch: 2,
  boardwalk: 0,
  frozenlake: 0,
  skybridge: 0,
}

function markThings(grid: WalkGrid, layout: Layout): void {
  for (const sign of layout.signs) blockCircle(grid, sign.x, sign.z, 0.35)
  blockCircle(grid, layout.landmark.x, layout.landmark.z, LANDMARK[layout.landmark.kind])
  // the guild's balloon
  if (layout.guild) blockCircle(grid, layout.guild.x, layout.guild.z - 4, 1.8)
  for (const prop of layout.props) blockCircle(grid, prop.x, prop.z, prop.r)
  if (layout.chest) blockCircle(grid, layout.chest.x, layout.chest.z, 0.7)
  if (layout.nest) blockCircle(grid, layout.nest.x, layout.nest.z, 1.1)
  if (layout.obstacle) blockCircle(grid, layout.obstacle.x, layout.obstacle.z, 1.4)
  for (const gate of layout.gates) {
    blockBox(grid, gate.x - 7.1, gate.z, 3.9, 1)
    blockBox(grid, gate.x + 7.1, gate.z, 3.9, 1)
  }
}

export function walkable(grid: WalkGrid, x: number, z: number): boolean {
  return grid.at(x, z) === FREE
}

/** Returns a test whether a point, or one at most `tol` metres beside it, can be reached on foot from the start. */
export function reachability(
  grid: WalkGrid,
  sx: number,
  sz: number,
): (x: number, z: number, tol?: number) => boolean {
  const { N, g, idx } = grid
  const start = idx(sx, sz)
  if (start < 0) return () => false

  const reached = new Uint8Array(N * N)
  reached[start] = 1
  const queue = [start]
  for (const cell of queue) {
    // the border is closed, so that no step leaves the grid or wraps round its edge
    for (const next of [cell + 1, cell - 1, cell + N, cell - N]) {
      if (reached[next] || g[next] !== FREE) continue
      reached[next] = 1
      queue.push(next)
    }
  }
  return (x, z, tol = 2.5) => {
    for (let dz = -tol; dz <= tol; dz += 0.5) {
      for (let dx = -tol; dx <= tol; dx += 0.5) if (reached[idx(x + dx, z + dz)]) return true
    }
    return false
  }
}

export function groundHeight(layout: Layout, x: number, z: number): number {
  return heightAt(layout, x, z)
}
