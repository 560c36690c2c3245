/** The face that all adventurers share: fit for anybody, and made to move. */
import { type Drawing, drop, oval, type Point, patch, sheetAt, withNormals } from '../../core/draw.ts'
import { ball, join, mirror, type Shape } from '../../core/shapes.ts'
import type { Sketch } from '../../core/sketch.ts'
import { mix, radians } from '../../core/vector.ts'
import type { Dye } from '../../palette.ts'
import type { Bones } from './skeleton.ts'

export interface FaceOptions {
  /** Colour of the brows. */
  hair: Dye
  /** How heavy the brows and how broad the jaws are against the usual. */
  brows?: number
  jaw?: number
}

interface Sticker {
  at: Point
  /** How many stickers lie under this one. */
  level?: number
  rings?: number
  bulge?: (u: number, v: number) => number
}

/** A flat piece on the face; its outline turns left and may differ from side to side. */
const sticker = (
  paint: Dye,
  outline: (side: number) => Point[],
  { at, level = 0, rings = 1, bulge = () => 0 }: Sticker,
): Drawing => ({
  paint,
  trace: (field, side) =>
    patch(field, sheetAt(field, at, 0.6), outline(side), rings, (u, v) => 0.0022 * (level + 1) + bulge(u, v)),
})

/** Shaded as if it were flat, since the light would show how far it gets stretched. */
const lookingAhead = (drawing: Drawing): Drawing => ({
  ...drawing,
  trace: (...surface) => {
    const mesh = drawing.trace(...surface)
    return { ...mesh, normals: mesh.normals.map((_, i) => (i % 3 === 2 ? 1 : 0)) }
  },
})

/** The left eye's middle, seen from the front; the game's glasses sit round it. */
const eyeAt: Point = [0.0525, 0.78]
const [rx, ry] = [0.03, 0.04] as const
const eyeball = (u: number, v: number) => 0.006 * Math.sqrt(Math.max(0, 1 - (u / rx) ** 2 - (v / ry) ** 2))

/** A crescent round the top of the eye, with a flick at its outer end. */
const lashes: Drawing = {
  paint: 'coal',
  trace(field) {
    const sheet = sheetAt(field, eyeAt, 0.6)
    const steps = 8
    const positions: number[] = []
    const indices: number[] = []
    for (let i = 0; i <= steps; i++) {
      const t = i / steps
      const angle = radians(mix(160, 22, t))
      const thick = 0.008 * Math.sin(Math.PI * mix(0.08, 0.92, t)) + 0.002
      const flick = 0.011 * t ** 6
      for (const [out, height] of [
        [-0.002, 0.011],
        [thick, 0.011],
        [thick, -0.004],
      ] as const) {
        const point: Point = [
          Math.cos(angle) * (rx + out) + flick,
          Math.sin(angle) * (ry + out) + flick * 0.4,
        ]
        positions.push(...drop(field, sheet, point, 0.05, height))
      }
      if (i === 0) continue
      const at = i * 3
      for (const j of [0, 1]) indices.push(at + j, at + j + 1, at + j - 3, at + j + 1, at + j - 2, at + j - 3)
    }
    return withNormals(positions, indices)
  },
}

/** The head without hair, nose and ears. */
export function skull(jaw = 1): Shape {
  const cheek = ball([0.07 * jaw, 0.712, 0.055], [0.065, 0.055, 0.07])
  const chin = ball([0, 0.7, 0.022], [0.115 * jaw, 0.088, 0.11])
  return join(0.06, join(0.1, ball([0, 0.8, 0], [0.153, 0.142, 0.145]), chin), cheek, mirror(cheek))
}

export function face(
  figure: Sketch,
  { head, eye, gaze, lash, brow, mouth, gape }: Bones,
  { hair, brows = 1, jaw = 1 }: FaceOptions,
): void {
  const skin = 'skin'
  head.add(skull(jaw), { paint: skin })
  head.part(ball([0, 0.735, 0.138], [0.0145, 0.0115, 0.018]), skin, 36)
  head.both.add(ball([0.153, 0.765, -0.005], [0.018, 0.034, 0.026]), { paint: skin, melt: 0.01 })
  figure.both.restain(skin, 'blush', ball([0.1, 0.72, 0.11], [0.024, 0.016, 0.05]))

  const onEye = (level: number, rings = 1) => ({ at: eyeAt, level, rings, bulge: eyeball })
  eye.draw(sticker('white', () => oval(rx, ry, 16), onEye(0, 2)))
  gaze.draw(
    sticker('hide', () => oval(0.0245, 0.034, 14, [0, 0.002]), onEye(1)),
    sticker('black', () => oval(0.016, 0.0235, 12, [0, 0.002]), onEye(2)),
    // the light comes from one side, so the glints are not mirrored
    sticker('white', side => oval(0.009, 0.011, 8, [-0.009 * side, 0.015]), onEye(3)),
    sticker('white', side => oval(0.005, 0.006, 6, [0.01 * side, -0.013]), onEye(3)),
  )
  lash.draw(lashes)
  brow.draw(
    sticker(
      hair,
      () => [
        [-0.028, -0.007 * brows],
        [0, -0.001],
        [0.028, -0.009],
        [0.006, 0.008 * brows],
        [-0.024, 0.006 * brows],
      ],
      { at: [0.057, 0.844] },
    ),
  )
  mouth.draw(
    sticker(
      'coal',
      () => [
        [-0.021, -0.004],
        [-0.008, -0.009],
        [0.008, -0.009],
        [0.021, -0.004],
        [0.028, 0.007],
        [0.014, 0],
        [0, -0.002],
        [-0.014, 0],
        [-0.028, 0.007],
      ],
      { at: [0, 0.69], level: 3 },
    ),
  )
  // closed, the open mouth is a line behind the smile
  const onMouth = { at: [0, 0.687], level: 1 } as const
  const lips: Point[] = [
    [-0.016, -0.0017],
    [-0.006, -0.0025],
    [0.006, -0.0025],
    [0.016, -0.0017],
    [0.021, 0],
    [0.007, 0],
    [-0.007, 0],
    [-0.021, 0],
  ]
  gape.draw(
    lookingAhead(sticker('coal', () => lips, onMouth)),
    lookingAhead(sticker('coral', () => oval(0.01, 0.0006, 8, [0, -0.0014]), { ...onMouth, level: 2 })),
  )
}
