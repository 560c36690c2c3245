/** The ground under the puzzle's board. Its platform is so thin that a slope or a boardwalk would bury it. */
import { smoothstep } from '../../core/noise.ts'
import { courseThrough } from './course.ts'
import { CELL, HALF, heightAt, VERTICES } from './grid.ts'
import type { Layout } from './record.ts'

/** Metres around the board in which the ground comes back to its own height. */
const SLOPE = 3.5
/** Metres beside the board that boardwalks leave free, where a lever may stand. */
const BESIDE = 2

/** Comes last, since the places of plants and finds hang on the ground around them. */
export function clearBoard(layout: Layout): void {
  levelGround(layout)
  const { x, z, size } = layout.puzzle!
  const reach = size / 2 + BESIDE
  for (const road of layout.roads) {
    if (road.kind !== 'boardwalk') continue
    const beside = road.pts.filter(([px, pz]) => Math.max(Math.abs(px - x), Math.abs(pz - z)) > reach)
    Object.assign(road, courseThrough(beside))
  }
}

function levelGround(layout: Layout): void {
  const { x, z, size } = layout.puzzle!
  const middle = heightAt(layout, x, z)
  const reach = size / 2 + SLOPE
  const first = (at: number) => Math.ceil((at - reach + HALF) / CELL)
  const last = (at: number) => Math.floor((at + reach + HALF) / CELL)
  for (let j = first(z); j <= last(z); j++) {
    for (let i = first(x); i <= last(x); i++) {
      const away = Math.max(Math.abs(CELL * i - HALF - x), Math.abs(CELL * j - HALF - z))
      const vertex = j * VERTICES + i
      const slope = smoothstep(size / 2, reach, away)
      layout.heights[vertex] = middle + (layout.heights[vertex]! - middle) * slope
    }
  }
}
