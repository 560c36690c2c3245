/*
 * Paints each of the five textures and reads only its bytes. It wants a mean close to mid-grey, a
 * standard deviation above 25 grey levels, and opposite edges that meet when the picture is tiled.
 */
import { expect, test } from 'vitest'
import { bark, grass, ground, paving, rock, SIZE } from './grounds.ts'

test.each(Object.entries({ grass, ground, paving, rock, bark }))(
  '%s is even in tone, rich and without seams',
  (_name, paint) => {
    const bytes = paint()
    const mean = bytes.reduce((sum, grey) => sum + grey, 0) / bytes.length
    expect(mean / 255).toBeCloseTo(0.5, 2)
    expect(
      Math.sqrt(bytes.reduce((sum, grey) => sum + (grey - mean) ** 2, 0) / bytes.length),
    ).toBeGreaterThan(25)

    /** Mean difference between a column and the next, or a row and the next. */
    const step = (at: number, along: number, across: number) => {
      let sum = 0
      for (let i = 0; i < SIZE; i++) {
        sum += Math.abs(bytes[at * across + i * along]! - bytes[((at + 1) % SIZE) * across + i * along]!)
      }
      return sum / SIZE
    }
    for (const [along, across] of [
      [SIZE, 1],
      [1, SIZE],
    ] as const) {
      const inside = [60, 130, 200, 270, 340, 410].map(at => step(at, along, across))
      expect(step(SIZE - 1, along, across)).toBeLessThan(1.5 * Math.max(...inside))
    }
  },
)
