/** The surface of a roof, tile by tile: rows that lie on each other and no two tiles of quite the same colour. */
import { THREE } from '../three.ts'

export interface Cover {
  /** Metres of one tile. */
  width: number
  length: number
  /** How far a tile's lower edge stands off the row below. */
  lip: number
  /** How far the tiles' brightness strays. */
  vary: number
  /** Rounded lower ends. */
  round?: boolean
}

export const TILES: Cover = { width: 0.82, length: 0.64, lip: 0.09, vary: 0.16, round: true }
/** For roofs that are seen from afar. */
export const GREAT_TILES: Cover = { width: 1.5, length: 0.8, lip: 0.1, vary: 0.14, round: true }
export const SHINGLES: Cover = { width: 0.42, length: 0.78, lip: 0.09, vary: 0.3 }
export const SLATES: Cover = { width: 0.8, length: 0.5, lip: 0.05, vary: 0.2 }
export const REED: Cover = { width: 0.3, length: 1.1, lip: 0.16, vary: 0.22 }

/** How far the eaves swing up from the slope, in metres. */
const KICK = 0.16

/** A slope from the ridge at z = 0 down to the eaves at z = `run`, lying in y = 0 and centred on x. */
export function tiles(width: number, run: number, colour: number, cover: Cover): THREE.BufferGeometry {
  const rows = Math.max(2, Math.round(run / cover.length))
  const columns = Math.max(2, Math.round(width / cover.width))
  const height = (z: number) => KICK * Math.max(0, z / run - 0.4) ** 2 * 2.8
  const points: number[] = []
  const colours: number[] = []
  const tone = new THREE.Color()

  for (let row = 0; row < rows; row++) {
    const top = (row * run) / rows
    const bottom = ((row + 1) * run) / rows
    // every other row starts with half a tile
    const shift = row % 2 ? 0.5 : 0
    for (let column = 0; column < columns + 2 * shift; column++) {
      const left = (Math.max(0, column - shift) / columns - 0.5) * width
      const right = (Math.min(columns, column + 1 - shift) / columns - 0.5) * width
      const lip = height(bottom) + cover.lip * (0.7 + 0.6 * stray(column, row))
      addTile(points, [left, right], top, height(top), lowerEdge(left, right, bottom, cover), lip)
      tone.set(colour).multiplyScalar(1 + (stray(row, column) - 0.5) * cover.vary)
      while (colours.length < points.length) {
        colours.push(Math.min(1, tone.r), Math.min(1, tone.g), Math.min(1, tone.b))
      }
    }
  }

  const surface = new THREE.BufferGeometry()
  surface.setAttribute('position', new THREE.Float32BufferAttribute(points, 3))
  surface.setAttribute('color', new THREE.Float32BufferAttribute(colours, 3))
  surface.computeVertexNormals()
  return surface
}

type Edge = readonly (readonly [x: number, z: number])[]

/** From left to right. */
function lowerEdge(left: number, right: number, z: number, { width, length, round }: Cover): Edge {
  const corners: Edge = [
    [left, z],
    [right, z],
  ]
  if (!round || right - left < 0.7 * width) return corners
  const inset = (right - left) / 4
  const rise = length / 4
  return [
    [left, z - rise],
    [left + inset, z],
    [right - inset, z],
    [right, z - rise],
  ]
}

/** The tile's face, which rises towards its lower edge, and the front of that edge. */
function addTile(
  points: number[],
  [left, right]: readonly [number, number],
  top: number,
  topHeight: number,
  edge: Edge,
  lip: number,
): void {
  for (const [i, [x, z]] of edge.slice(0, -1).entries()) {
    const [nextX, nextZ] = edge[i + 1]!
    points.push(left, topHeight, top, x, lip, z, nextX, lip, nextZ)
    points.push(x, lip, z, x, 0, z, nextX, 0, nextZ)
    points.push(x, lip, z, nextX, 0, nextZ, nextX, lip, nextZ)
  }
  const [lastX, lastZ] = edge.at(-1)!
  points.push(left, topHeight, top, lastX, lip, lastZ, right, topHeight, top)
}

/** 0 to 1, the same for the same tile. */
function stray(a: number, b: number): number {
  const value = Math.sin(a * 12.9898 + b * 78.233) * 43758.5453
  return value - Math.floor(value)
}
