/** What crowns are covered with: sprays of leaves in light greys, which the plants' own colours tint. */
import { createRng, type Rng } from '../../core/rng.ts'
import { THREE } from '../three.ts'
import { cached } from './cache.ts'
import { type Pen, painted } from './canvas.ts'

export type SprayKind = 'leaves' | 'blossoms' | 'needles' | 'frond'

/** Pixels along a cell's edge. */
const CELL = 256
const COLUMNS = 2
const ROWS = 2
/** Column and row of each kind's cell, from the top left. */
const CELLS: Readonly<Record<SprayKind, readonly [column: number, row: number]>> = {
  leaves: [0, 0],
  blossoms: [1, 0],
  needles: [0, 1],
  frond: [1, 1],
}

/** Share of a cell along its edges that is left out: from afar, its neighbours would run into it. */
const MARGIN = 0.04

/** Texture coordinates of the kind's left, right, lower and upper edge. */
export function sprayArea(kind: SprayKind): [left: number, right: number, bottom: number, top: number] {
  const [column, row] = CELLS[kind]
  return [
    (column + MARGIN) / COLUMNS,
    (column + 1 - MARGIN) / COLUMNS,
    1 - (row + 1 - MARGIN) / ROWS,
    1 - (row + MARGIN) / ROWS,
  ]
}

/** Its corner at (0, 0) is plain white: wood and stems have no texture coordinates and are drawn in one go with the leaves. */
export function leafTexture(): THREE.Texture {
  return cached('leaves', () => {
    const width = COLUMNS * CELL
    const height = ROWS * CELL
    const canvas = painted(width, height, pen => {
      // all but invisible: without it, the leaves' edges would turn black in the distance
      pen.fillStyle = 'rgba(255,255,255,0.004)'
      pen.fillRect(0, 0, width, height)
      for (const [kind, [column, row]] of Object.entries(CELLS)) {
        pen.save()
        pen.translate((column + 0.5) * CELL, (row + 0.5) * CELL)
        pen.beginPath()
        pen.rect(12 - CELL / 2, 12 - CELL / 2, CELL - 24, CELL - 24)
        pen.clip()
        PAINT[kind as SprayKind](pen, createRng(`spray:${kind}`))
        pen.restore()
      }
      pen.fillStyle = '#fff'
      pen.fillRect(0, height - 8, 8, 8)
    })
    const texture = new THREE.CanvasTexture(canvas)
    texture.anisotropy = 4
    return texture
  })
}

const grey = (level: number) =>
  `rgb(${Array(3)
    .fill(Math.round(255 * Math.min(1, level)))
    .join()})`

/** A pointed leaf that starts at the pen's place and grows upwards. */
function leaf(pen: Pen, length: number, width: number, level: number): void {
  pen.fillStyle = grey(level)
  pen.beginPath()
  pen.moveTo(0, 0)
  pen.quadraticCurveTo(width, -0.45 * length, 0, -length)
  pen.quadraticCurveTo(-width, -0.45 * length, 0, 0)
  pen.fill()
  pen.strokeStyle = grey(0.86 * level)
  pen.lineWidth = 1.5
  pen.beginPath()
  pen.moveTo(0, 0)
  pen.lineTo(0, -0.8 * length)
  pen.stroke()
}

function at(pen: Pen, x: number, y: number, angle: number, draw: () => void): void {
  pen.save()
  pen.translate(x, y)
  pen.rotate(angle)
  draw()
  pen.restore()
}

const PAINT: Readonly<Record<SprayKind, (pen: Pen, rng: Rng) => void>> = {
  leaves(pen, { next }) {
    const count = 62
    for (let i = 0; i < count; i++) {
      const angle = 2.39996 * i
      // the outer leaves lie below the inner ones
      const r = 78 * Math.sqrt(1 - i / count)
      at(pen, r * Math.sin(angle), -r * Math.cos(angle), angle + next() - 0.5, () =>
        leaf(pen, 34 + 12 * next(), 17, 0.7 + (0.26 * i) / count + 0.08 * next()),
      )
    }
  },

  blossoms(pen, { next }) {
    const count = 58
    for (let i = 0; i < count; i++) {
      const angle = 2.39996 * i
      const r = 104 * Math.sqrt(1 - i / count)
      const level = 0.82 + 0.2 * next()
      at(pen, r * Math.sin(angle), -r * Math.cos(angle), 6 * next(), () => {
        for (let petal = 0; petal < 5; petal++) {
          pen.rotate((2 * Math.PI) / 5)
          pen.fillStyle = grey(level)
          pen.beginPath()
          pen.ellipse(0, -8, 6.5, 8, 0, 0, 2 * Math.PI)
          pen.fill()
        }
        pen.fillStyle = grey(0.86 * level)
        pen.beginPath()
        pen.arc(0, 0, 3.5, 0, 2 * Math.PI)
        pen.fill()
      })
    }
  },

  /** A twig that hangs down, widest in its upper half. */
  needles(pen, { next }) {
    const needle = (length: number, level: number) => {
      pen.strokeStyle = grey(level)
      pen.lineWidth = 5
      pen.lineCap = 'round'
      pen.beginPath()
      pen.moveTo(0, 0)
      pen.lineTo(0, length)
      pen.stroke()
    }
    for (let i = 0; i < 150; i++) {
      const t = i / 150
      const side = i % 2 ? 1 : -1
      const length = (28 + 66 * Math.sin(Math.PI * (0.25 + 0.7 * (1 - t)))) * (0.8 + 0.3 * next())
      const y = -112 + 170 * (1 - t)
      at(pen, 0, y, -side * (1.05 - 0.5 * (1 - t) + 0.3 * next()), () =>
        needle(length, 0.66 + 0.34 * t * next() + 0.1),
      )
    }
  },

  /** Leaflets along a rib that grows upwards. */
  frond(pen, { next }) {
    for (let i = 0; i < 36; i++) {
      const t = i / 36
      const length = 92 * Math.sin(Math.PI * (0.12 + 0.8 * t)) + 12
      const y = 122 - 232 * t
      for (const side of [-1, 1]) {
        at(pen, 0, y, side * (1.15 - 0.55 * t), () =>
          leaf(pen, length * (0.9 + 0.2 * next()), 8, 0.8 + 0.2 * next()),
        )
      }
    }
    pen.strokeStyle = grey(0.75)
    pen.lineWidth = 5
    pen.beginPath()
    pen.moveTo(0, 126)
    pen.lineTo(0, -110)
    pen.stroke()
  },
}
