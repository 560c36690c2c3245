/** Where one can walk, and how high the ground lies there. Everybody asks this in every frame: no garbage here. */
import { FREE } from '../../logic/walkgrid.ts'
import type { World } from './base.ts'
import type { Npc } from './npc.ts'

/** Metres around a person's middle. */
export const PERSON = 0.65
const OBSTACLE = 2.2
/** Half of what a closed gate covers along x and along z. */
const GATE = { x: 4, z: 1 }
/** No puzzle reaches farther from its middle, its posts and levers included. */
const PUZZLE_REACH = 16

/** Of the highest surface that one can stand on; 0 while a place loads. */
export function height({ current, puzzles }: World, x: number, z: number): number {
  let top = current ? current.height(x, z) : 0
  for (const puzzle of puzzles) {
    if (near(puzzle.area, x, z, PUZZLE_REACH)) top = Math.max(top, puzzle.height(x, z))
  }
  return top
}

export function blocked(world: World, x: number, z: number, ignore?: Npc): boolean {
  const { current, puzzles, npcs } = world
  if (!current) return true
  const { grid } = current.type === 'region' ? current.map : current.interior
  if (grid.at(x, z) !== FREE) return true
  for (const puzzle of puzzles) {
    if (near(puzzle.area, x, z, PUZZLE_REACH) && puzzle.blocked(x, z)) return true
  }
  for (const npc of npcs) {
    if (npc !== ignore && near(npc.ch.root.position, x, z, PERSON)) return true
  }
  return current.type === 'region' && (gateBlocks(world, x, z) || obstacleBlocks(world, x, z))
}

function gateBlocks({ current }: World, x: number, z: number): boolean {
  if (current?.type !== 'region') return false
  for (const part of current.map.dynamic) {
    if (part.kind !== 'gateBarrier' || !part.mesh.visible) continue
    const { position } = part.mesh
    if (Math.abs(x - position.x) < GATE.x && Math.abs(z - position.z) < GATE.z) return true
  }
  return false
}

/** What seals a path blocks it until the player has cleared it away. */
export function obstacleBlocks({ current, save }: World, x: number, z: number): boolean {
  if (current?.type !== 'region') return false
  const { obstacle } = current.layout
  return obstacle !== undefined && near(obstacle, x, z, OBSTACLE) && !save.found[`obstacle:${current.region}`]
}

/** The north gate stays barred until the region's champion is beaten; no other gate ever is. */
export function updateGates({ current, game }: World): void {
  if (current?.type !== 'region') return
  for (const part of current.map.dynamic) {
    if (part.kind === 'gateBarrier') part.mesh.visible = part.gate === 'north' && !game.northOpen()
  }
}

function near(middle: { readonly x: number; readonly z: number }, x: number, z: number, r: number): boolean {
  const dx = x - middle.x
  const dz = z - middle.z
  return dx * dx + dz * dz < r * r
}
