/** Draws seas, lakes and rivers. */
import { smoothPath } from '../../core/noise.ts'
import type { Rng } from '../../core/rng.ts'
import { courseThrough } from './course.ts'
import type { Lake, Layout, Stream } from './record.ts'

/** Water comes first: everything else is placed around it. */
export function layWater(layout: Layout, rng: Rng): void {
  const side = layout.mirror
  switch (layout.cfg.water) {
    case 'river':
      layout.water.push(stream(layout, rng, { kind: 'river', width: 8, depth: 2.2 }))
      return
    case 'lava':
      layout.water.push(stream(layout, rng, { kind: 'lava', width: 8, depth: 2.2 }))
      return
    case 'canyon':
      layout.water.push(stream(layout, rng, { kind: 'river', width: 7, depth: 6 }))
      return
    case 'sea':
      layout.water.push({ kind: 'sea', side, line: 64, wobble: 6, depth: 4 })
      return
    case 'seaLow':
      layout.water.push({
        kind: 'sea',
        side: side === 1 ? -1 : 1,
        line: 70,
        wobble: 4,
        depth: 10,
        cliff: true,
      })
      return
    case 'bay':
      layout.water.push({ kind: 'bay', cx: side * 70, cz: 70, r: 46, depth: 4 })
      return
    case 'lake':
    case 'ice':
      layout.water.push({
        kind: layout.cfg.water,
        cx: side * 44,
        cz: 62,
        rx: 13 + sway(rng, 2),
        rz: 9 + sway(rng, 2),
        depth: 2.4,
      })
      return
    case 'pond':
      layout.water.push({ kind: 'lake', cx: side * -44, cz: 46, rx: 10, rz: 7, depth: 1.8 })
      return
    case 'swamp':
      for (let i = 0; i < 7; i++) layout.water.push(swampLake(layout, rng))
      return
    case 'clouds':
      layout.water.push({ kind: 'clouds', radius: 84 })
      return
    default:
      layout.cfg.water satisfies never
  }
}

/** A draw between −reach and +reach. */
export function sway(rng: Rng, reach: number): number {
  return (rng.next() - 0.5) * 2 * reach
}

/** Runs from one edge of the region round the town to the other. */
function stream(layout: Layout, rng: Rng, body: Pick<Stream, 'kind' | 'width' | 'depth'>): Stream {
  const side = layout.mirror
  const pts = smoothPath(
    [
      [side * -134, -38 + sway(rng, 10)],
      [side * -104, -30],
      [side * -64, -2 + sway(rng, 6)],
      [side * -52, 34 + sway(rng, 6)],
      [side * -68, 70],
      [side * -80, 104],
      [side * -86, 134],
    ],
    4,
  )
  return { ...body, ...courseThrough(pts) }
}

function swampLake(layout: Layout, rng: Rng): Lake {
  const cx = layout.mirror * (sway(rng, 70) - 10)
  const cz = sway(rng, 70)
  const rx = 6 + 6 * rng.next()
  const rz = 4 + 5 * rng.next()
  return { kind: 'lake', cx, cz, rx, rz, depth: 1.2, swamp: true }
}
