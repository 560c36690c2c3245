/** Walls and floors of rooms. */
import { createRng } from '../../core/rng.ts'
import { css, times } from '../colour.ts'
import { cached } from './cache.ts'
import { type Pen, tile } from './canvas.ts'

/**
 * Paints walls and floors on tiles of 128 pixels and caches them by their arguments. A wall starts
 * with a coat of the base colour, over which go speckles or rows of blocks in shades of it; a
 * floor is a chequerboard with thin joints.
 */
export type WallKind = 'plaster' | 'brick' | 'stone'

export function wallTexture(base: number, kind: WallKind = 'plaster'): THREE.Texture {
  return cached(`wall ${kind} ${base}`, () =>
    tile(128, 128, pen => {
      // Seeded by the kind alone, so walls of one kind have the same pattern in whatever colour.
      const r = createRng(`wall${kind}`).next
      pen.fillStyle = css(base)
      pen.fillRect(0, 0, 128, 128)
      if (kind === 'plaster') speckle(pen, r)
      else if (kind === 'brick') layCourses(pen, base, r, 24, 10)
      else layCourses(pen, base, r, 34, 20)
    }),
  )
}

function speckle(pen: Pen, r: () => number): void {
  for (let i = 0; i < 500; i++) {
    pen.fillStyle = r() > 0.5 ? 'rgba(255,255,255,0.06)' : 'rgba(0,0,0,0.05)'
    pen.fillRect(r() * 128, r() * 128, 2 + r() * 5, 2 + r() * 5)
  }
}

/** The base colour shows between the blocks as mortar. */
function layCourses(pen: Pen, base: number, r: () => number, width: number, height: number): void {
  for (let row = 0; row < 128 / height; row++) {
    // Odd rows shift by half a block, so block -1 has to fill their left end: 24 wide, it starts
    // at -12 and shows its right half.
    for (let i = -1; i < 128 / width + 1; i++) {
      const x = i * width + (row % 2 ? width / 2 : 0)
      pen.fillStyle = css(times(base, 0.86 + r() * 0.22))
      pen.fillRect(x + 1, row * height + 1, width - 2, height - 2)
    }
  }
}

/** Tiles in two colours, `size` of them along each side. */
export function floorTexture(a: number, b: number, size = 8): THREE.Texture {
  return cached(`floor ${a} ${b} ${size}`, () =>
    tile(128, 128, pen => {
      const cell = 128 / size
      for (let i = 0; i < size; i++) {
        for (let j = 0; j < size; j++) {
          pen.fillStyle = css((i + j) % 2 ? a : b)
          pen.fillRect(i * cell, j * cell, cell, cell)
        }
      }
      pen.strokeStyle = 'rgba(0,0,0,0.15)'
      // The grid is one path with one stroke, so crossings get no darker than the lines.
      for (let i = 0; i <= size; i++) {
        pen.moveTo(i * cell, 0)
        pen.lineTo(i * cell, 128)
        pen.moveTo(0, i * cell)
        pen.lineTo(128, i * cell)
      }
      pen.stroke()
    }),
  )
}
