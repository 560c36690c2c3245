/*
 * Paints one small panorama, which all the tests share, and judges it by the saturation and
 * brightness of single pixels. Low saturation stands for cloud and high saturation for open sky,
 * as in the painter itself.
 */
import { expect, test } from 'vitest'
import { sky } from './sky.ts'

const WIDTH = 1024
const HEIGHT = 256
const picture = sky(WIDTH, HEIGHT)

/** How colourful a pixel is, and how bright. */
function look(column: number, row: number) {
  const at = (row * WIDTH + column) * 3
  const most = Math.max(...picture.subarray(at, at + 3))
  const least = Math.min(...picture.subarray(at, at + 3))
  return { saturation: (most - least) / most, bright: most / 255 }
}

const columns = Array.from({ length: WIDTH }, (_, column) => column)
const rows = Array.from({ length: HEIGHT }, (_, row) => row)

test('clouds are bright and almost grey; the sky between them is calm and clearly blue', () => {
  const pixels = rows.flatMap(row => columns.map(column => look(column, row)))
  // Pixels between 0.1 and 0.42, such as thin veils and soft edges, count as neither cloud nor
  // free sky.
  const clouds = pixels.filter(({ saturation }) => saturation < 0.1)
  const free = pixels.filter(({ saturation }) => saturation > 0.42)
  expect(clouds.length / pixels.length).toBeGreaterThan(0.02)
  expect(free.length / pixels.length).toBeGreaterThan(0.6)
  expect(Math.min(...clouds.map(({ bright }) => bright))).toBeGreaterThan(0.5)
})

test('the panorama closes around the beholder', () => {
  const step = (column: number) =>
    rows.reduce((sum, row) => {
      const here = look(column, row)
      const beside = look((column + 1) % WIDTH, row)
      return sum + Math.abs(here.saturation - beside.saturation) + Math.abs(here.bright - beside.bright)
    }, 0)
  // The last column is left out here because its right neighbour is column 0: that step is the
  // seam being tested.
  const inside = columns.slice(0, -1).map(step)
  expect(step(WIDTH - 1)).toBeLessThan(Math.max(...inside))
})

test('no cloud stands before the sun', () => {
  const sun = Math.round(0.6 * WIDTH)
  // Column 614 is checked from the zenith down to row 230; the lowest 25 rows, about 9 degrees
  // above the horizon, are left out.
  for (let row = 0; row < HEIGHT * 0.9; row++) expect(look(sun, row).saturation).toBeGreaterThan(0.2)
})
