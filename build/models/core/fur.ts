/** Fur of separate locks, for bodies that one wants to bury one's hands in. */
import { tube } from './shapes.ts'
import type { Bone } from './sketch.ts'
import { add, mix, scale, unit, type Vec } from './vector.ts'

export interface Shag {
  at: Vec
  /** The egg from which the locks fall: half its width, height and depth. */
  size: Vec
  /** How many locks each row has, lowest row first. */
  rows: readonly number[]
  /** Where the lowest and the highest row begin, −1 to 1 of the egg's height. */
  between?: readonly [lowest: number, highest: number]
  length: number
  /** Places where nothing grows, such as faces. */
  bare?(at: Vec): boolean
}

/** Each row falls over the gaps of the one below. */
export function shag(bone: Bone, { at, size, rows, between = [0, 0], length, bare }: Shag): void {
  for (const [row, locks] of rows.entries()) {
    const height = mix(...between, row / Math.max(1, rows.length - 1))
    const across = Math.sqrt(1 - height * height)
    for (let i = 0; i < locks; i++) {
      const angle = ((i + (row % 2) / 2) / locks) * 2 * Math.PI
      const out: Vec = [Math.sin(angle) * across, height, Math.cos(angle) * across]
      const root = add(at, [out[0] * size[0], out[1] * size[1], out[2] * size[2]])
      if (bare?.(root)) continue
      const fall = scale(unit(add([0, -1, 0], scale(out, 0.55))), length)
      const middle = add(add(root, scale(fall, 0.5)), scale(out, 0.012))
      const tip = add(add(root, fall), scale(out, 0.03))
      const thick = length * 0.42
      bone.add(tube([...root, thick], [...middle, thick * 0.8], [...tip, 0.008]), { melt: 0.02 })
    }
  }
}
