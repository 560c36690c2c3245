/** Paints the palette into a small picture and says where in it a colour lies. */
import { crc32, deflateSync } from 'node:zlib'
import { palette } from '../palette.ts'
import type { Vec } from './vector.ts'

const [width, height, columns, rows] = [128, 64, 8, 4]
const fields = Object.values(palette).flatMap(dyes => Object.entries(dyes))
if (fields.length > columns * rows) throw new Error(`The palette has more than ${columns * rows} colours.`)

/** The brightness of a field from its top (0) to its bottom (1); a quarter down stands the colour itself. */
const shade = (down: number): number => 1.05 - 0.1 * down - 0.42 * down * down

const picture = (): Buffer => {
  const lines: number[] = []
  for (let y = 0; y < height; y++) {
    // each line starts with its filter: none
    lines.push(0)
    const row = Math.floor((y * rows) / height)
    const light = shade(((y * rows) / height) % 1)
    for (let x = 0; x < width; x++) {
      const [, colour] = fields[row * columns + Math.floor((x * columns) / width)] ?? ['', 0x808080]
      for (const shift of [16, 8, 0]) lines.push(Math.min(255, Math.round(((colour >> shift) & 255) * light)))
    }
  }
  return Buffer.from(lines)
}

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data])
  const frame = Buffer.alloc(8)
  frame.writeUInt32BE(data.length)
  frame.writeUInt32BE(crc32(body), 4)
  return Buffer.concat([frame.subarray(0, 4), body, frame.subarray(4)])
}

/** The palette as a PNG file. */
export function palettePicture(): Uint8Array {
  const header = Buffer.alloc(13)
  header.writeUInt32BE(width)
  header.writeUInt32BE(height, 4)
  // 8 bits a channel, red, green and blue
  header.set([8, 2], 8)
  const signature = Buffer.from([137, 80, 78, 71, 13, 10, 26, 10])
  return Buffer.concat([
    signature,
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(picture(), { level: 9 })),
    chunk('IEND', Buffer.alloc(0)),
  ])
}

/**
 * Where a colour lies in the picture; what looks down gets a darker part of its field. `deep` before a dye takes the
 * dark end: a second tone that follows the first when the game recolours it.
 */
export function placeInPalette(dye: string, normal: Vec): [u: number, v: number] {
  const [, deep, plain] = /^(deep )?(.+)$/.exec(dye)!
  const index = fields.findIndex(([name]) => name === plain)
  if (index < 0) throw new Error(`The palette has no ${dye}.`)
  const level = normal[1] > 0 ? 0.08 * normal[1] : 0.25 * normal[1]
  const down = deep ? 0.8 - 0.3 * level : 0.25 - level
  return [((index % columns) + 0.5) / columns, (Math.floor(index / columns) + down) / rows]
}
