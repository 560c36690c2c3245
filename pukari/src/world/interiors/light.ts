/** Paints the light of a place into the colours of its surfaces, which costs nothing while one plays. */
import { THREE } from '../../engine/three.ts'
import { type GameLight, gameLightAt } from './game-light.ts'
import type { Lamp } from './parts.ts'

/** The shares of its colour in which a surface shows where no lamp shines, and where it begins to be too bright. */
export interface Exposure {
  base: number
  full: number
  /** What the game's own lights will add. */
  game: GameLight
}

/** Multiplies the colours by the light that reaches each corner. */
export function bakeLight(geometry: THREE.BufferGeometry, lamps: readonly Lamp[], exposure: Exposure): void {
  const lights = lamps.map(({ colour, power, ...lamp }) => {
    const { r, g, b } = new THREE.Color(colour).multiplyScalar(power)
    return { ...lamp, r, g, b }
  })
  const position = geometry.getAttribute('position').array
  // corners that follow each other belong to the same thing, which few lamps reach
  for (let from = 0; from < position.length; from += CHUNK) {
    const to = Math.min(position.length, from + CHUNK)
    bakeChunk(geometry, from, to, reaching(lights, position, from, to), exposure)
  }
}

interface Light extends Omit<Lamp, 'colour' | 'power'> {
  r: number
  g: number
  b: number
}

/** Coordinates of 200 corners. */
const CHUNK = 600

function reaching(lights: readonly Light[], position: ArrayLike<number>, from: number, to: number): Light[] {
  const low = [Infinity, Infinity, Infinity]
  const high = [-Infinity, -Infinity, -Infinity]
  for (let i = from; i < to; i++) {
    const axis = (i - from) % 3
    low[axis] = Math.min(low[axis]!, position[i]!)
    high[axis] = Math.max(high[axis]!, position[i]!)
  }
  return lights.filter(({ x, y, z, range }) => {
    const beyond = [x, y, z].map((at, axis) => Math.max(low[axis]! - at, 0, at - high[axis]!))
    return Math.hypot(...beyond) < range
  })
}

function bakeChunk(
  geometry: THREE.BufferGeometry,
  from: number,
  to: number,
  lights: readonly Light[],
  { base, full, game }: Exposure,
): void {
  const position = geometry.getAttribute('position').array
  const normal = geometry.getAttribute('normal').array
  const colour = geometry.getAttribute('color').array
  for (let i = from; i < to; i += 3) {
    let r = base
    let g = base
    let b = base
    for (const lamp of lights) {
      const dx = lamp.x - position[i]!
      const dy = lamp.y - position[i + 1]!
      const dz = lamp.z - position[i + 2]!
      const distance = Math.sqrt(dx * dx + dy * dy + dz * dz) || 1
      if (distance >= lamp.range) continue
      const facing = (dx * normal[i]! + dy * normal[i + 1]! + dz * normal[i + 2]!) / distance
      const reached = (1 - distance / lamp.range) ** 2 * Math.max(0, 0.45 + 0.55 * facing)
      r += lamp.r * reached
      g += lamp.g * reached
      b += lamp.b * reached
    }
    // many lamps together must not wash the colours out
    const most = Math.max(r, g, b)
    const held = most > full ? (full + 0.2 * (most - full)) / most : 1
    const given = gameLightAt(game, normal[i]!, normal[i + 1]!, normal[i + 2]!)
    // what the game lights least may stay a little darker, which shows its form
    const share = held / Math.max(given, 0.35 * (game.sky + game.lamp))
    colour[i] = colour[i]! * r * share
    colour[i + 1] = colour[i + 1]! * g * share
    colour[i + 2] = colour[i + 2]! * b * share
  }
}

/** Metres between the points at which the floor's shade is known. */
const CELL = 0.125

/** Metres behind the walls where a floor lies in the dark. */
const DARK = 4

/** Darkens a floor softly where furniture stands on it or close above it, along the walls, and behind them. */
export function shadeFloor(
  floor: THREE.BufferGeometry,
  furniture: THREE.BufferGeometry,
  w: number,
  d: number,
): void {
  const across = Math.ceil(w / CELL) + 1
  const down = Math.ceil(d / CELL) + 1
  const shade = new Float32Array(across * down)
  const corners = furniture.getAttribute('position')
  for (let i = 0; i < corners.count; i += 3) {
    const y = Math.min(corners.getY(i), corners.getY(i + 1), corners.getY(i + 2))
    // rugs lie flat, and what hangs high throws no shade
    if (y > 1.1 || Math.max(corners.getY(i), corners.getY(i + 1), corners.getY(i + 2)) < 0.1) continue
    cover(shade, across, down, corners, i, w, d, 1 - 0.4 * Math.max(0, y))
  }
  for (let pass = 0; pass < 2; pass++) blur(shade, across, down)

  const position = floor.getAttribute('position')
  const colour = floor.getAttribute('color')
  for (let i = 0; i < position.count; i++) {
    const x = position.getX(i)
    const z = position.getZ(i)
    const column = Math.min(across - 1, Math.max(0, Math.round((x + w / 2) / CELL)))
    const row = Math.min(down - 1, Math.max(0, Math.round((z + d / 2) / CELL)))
    const inside = Math.min(w / 2 - Math.abs(x), d / 2 - Math.abs(z))
    const wall = Math.min(1, Math.max(0, 1 - inside / 0.9))
    const light =
      (1 - 0.72 * shade[row * across + column]!) *
      (1 - 0.3 * wall * wall) *
      Math.min(1, Math.max(0, 1 + inside / DARK))
    colour.setXYZ(i, colour.getX(i) * light, colour.getY(i) * light, colour.getZ(i) * light)
  }
}

/** Marks the cells below a triangle, seen from above. */
function cover(
  shade: Float32Array,
  across: number,
  down: number,
  corners: THREE.BufferAttribute | THREE.InterleavedBufferAttribute,
  first: number,
  w: number,
  d: number,
  strength: number,
): void {
  const column = (corner: number) => (corners.getX(first + corner) + w / 2) / CELL
  const row = (corner: number) => (corners.getZ(first + corner) + d / 2) / CELL
  const [ax, bx, cx] = [column(0), column(1), column(2)]
  const [az, bz, cz] = [row(0), row(1), row(2)]
  const area = (bx - ax) * (cz - az) - (cx - ax) * (bz - az)
  if (Math.abs(area) < 0.01) return
  const last = {
    i: Math.min(across - 1, Math.max(ax, bx, cx)),
    j: Math.min(down - 1, Math.max(az, bz, cz)),
  }
  for (let j = Math.max(0, Math.ceil(Math.min(az, bz, cz))); j <= last.j; j++) {
    for (let i = Math.max(0, Math.ceil(Math.min(ax, bx, cx))); i <= last.i; i++) {
      const u = ((bx - i) * (cz - j) - (cx - i) * (bz - j)) / area
      const v = ((cx - i) * (az - j) - (ax - i) * (cz - j)) / area
      if (u < 0 || v < 0 || u + v > 1) continue
      const cell = j * across + i
      shade[cell] = Math.max(shade[cell]!, strength)
    }
  }
}

/** Averages over five cells, first along the rows and then along the columns. */
function blur(shade: Float32Array, across: number, down: number): void {
  const line = new Float32Array(Math.max(across, down))
  const along = (start: number, count: number, stride: number) => {
    for (let i = 0; i < count; i++) line[i] = shade[start + i * stride]!
    for (let i = 0; i < count; i++) {
      let sum = 0
      for (let k = i - 2; k <= i + 2; k++) sum += line[k < 0 ? 0 : k < count ? k : count - 1]!
      shade[start + i * stride] = sum / 5
    }
  }
  for (let row = 0; row < down; row++) along(row * across, across, 1)
  for (let column = 0; column < across; column++) along(column, down, across)
}
