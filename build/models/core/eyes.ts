/** Eyes: domes with pupil, glints and lids, drawn layer upon layer. */
import { type Drawing, lift, oval, type Point, patch, type Spot, sheetAt } from './draw.ts'
import type { Paint } from './paint.ts'
import { radians } from './vector.ts'

export interface EyeOptions {
  /** Half width and half height. */
  size: number | Point
  /** Without it the whole eye is one dark, shining drop; with it, a white eye carries an iris of that colour. */
  iris?: Paint
  /** Iris or pupil against the white, 0 to 1. Default 0.72. */
  pupil?: number
  /** Where the pupil looks, as a part of the eye's size: to the figure's outer side and up. */
  gaze?: Point
  /** How much of the eye the upper lid covers, 0 to 1. */
  lid?: number
  /** Degrees by which the lid drops towards the nose: above 0 bold or cross, below 0 worried or gentle. */
  mood?: number
  /** The lower lid of a smiling eye, 0 to 1. */
  smile?: number
  lidPaint?: Paint
  /** 0 follows the face, 1 looks straight ahead. Default 0.45. */
  ahead?: number
  /** How far the eyeball bulges. Default a quarter of its size. */
  dome?: number
  tip?: number
}

/** An eye with its glints: draw it through `head.both`. */
export function eye(at: Spot, options: EyeOptions): Drawing[] {
  const { size, iris, pupil = 0.72, gaze = [0, 0], lid = 0, mood = 0, smile = 0, tip = 0 } = options
  const [rx, ry] = typeof size === 'number' ? [size, size] : size
  const { lidPaint = 'main', ahead = 0.45, dome = Math.min(rx, ry) * 0.3 } = options
  const ball = (u: number, v: number) => Math.sqrt(Math.max(0, 1 - (u / rx) ** 2 - (v / ry) ** 2)) * dome
  const layer = (paint: Paint, rings: number, outline: (side: number) => Point[]): Drawing => ({
    paint,
    trace: (field, side, level) =>
      patch(
        field,
        sheetAt(field, at, ahead),
        outline(side),
        rings,
        (u, v) => lift * (level + 1) + ball(u, v),
      ),
  })
  const [px, py] = [rx * pupil, ry * pupil]
  const look: Point = [gaze[0] * rx, gaze[1] * ry]
  const layers: Drawing[] = []
  if (iris) {
    layers.push(layer('white', 2, () => oval(rx, ry, 18, [0, 0], tip)))
    if (iris !== 'black') layers.push(layer(iris, 2, () => oval(px, py, 16, look)))
    const core = iris === 'black' ? 1 : 0.66
    layers.push(layer('black', 2, () => oval(px * core, py * core, 16, look)))
  } else {
    layers.push(layer('black', 2, () => oval(rx, ry, 18, [0, 0], tip)))
  }
  // the light comes from one side, so the glints are not mirrored
  const shine = iris ? ([px, py] as const) : ([rx * 0.8, ry * 0.8] as const)
  const glint = (x: number, y: number, part: number) =>
    layer('white', 1, side =>
      oval(shine[0] * part, shine[1] * part, 9, [look[0] - x * side * shine[0], look[1] + y * shine[1]]),
    )
  layers.push(glint(0.36, 0.42, 0.34), glint(-0.34, -0.4, 0.17))
  if (lid > 0) layers.push(layer(lidPaint, 2, () => lidOutline(rx, ry, lid, mood)))
  if (smile > 0) layers.push(layer(lidPaint, 2, () => lidOutline(rx, ry, smile, 0, true)))
  return layers
}

/** The part of a slightly larger eye above (or below) a line that may slope towards the nose. */
function lidOutline(rx: number, ry: number, cover: number, mood: number, isLower = false): Point[] {
  const edge = isLower ? -ry + cover * 2 * ry : ry - cover * 2 * ry
  const slant = Math.tan(radians(mood))
  const points = oval(rx * 1.1, ry * 1.1, 20).map(([x, y]): Point => {
    const line = edge + slant * x
    return [x, isLower ? Math.min(y, line) : Math.max(y, line)]
  })
  return points.filter(
    ([x, y], i) => i === 0 || Math.hypot(x - points[i - 1]![0], y - points[i - 1]![1]) > 1e-3,
  )
}
