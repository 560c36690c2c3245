/** The figure of a species: one body for all, a sign of its type, and what its name makes of it. */
import { shiftColor } from '../color.ts'
import type { TypeId } from '../data/moves.ts'
import { speciesOf } from '../data/species.ts'
import { Sketch, type Vec } from './sketch.ts'
import { traitsOf } from './traits.ts'

const BELLY = 0xf6eee0
const DARK = 0x252d42
const SIDES = [-1, 1] as const

/** A rock is broad, a ghost is tall and floats. */
const BODIES: Partial<Record<TypeId, Vec>> = { gestein: [1.2, 0.94, 1], geist: [1, 1.3, 0.9] }

/** Looks towards +z. */
export function creature(id: string, scale = 1): THREE.Group {
  const { type, color } = speciesOf({ id })
  const sketch = Sketch.fine()
  const s = sketch.at(0, type === 'geist' ? 0.38 * scale : 0, 0, 0, scale)

  s.ball(0, 0.84, 0, 0.76, color, { scale: BODIES[type] ?? [1, 1.12, 0.82] })
  s.ball(0, 0.8, 0.24, 0.5, BELLY, { scale: [0.95, 1.05, 0.85] })
  s.ball(0, 1.77, 0.06, 0.62, color)
  s.ball(0, 1.58, 0.63, 0.105, BELLY)
  for (const side of SIDES) {
    s.ball(side * 0.23, 1.87, 0.58, 0.085, DARK, { shiny: true })
    s.ball(side * 0.49, 0.38, 0.3, 0.25, color)
    s.ball(side * 0.49, 2.34, -0.01, 0.27, color)
  }
  signOf(type, color, s)
  shapesOf(id, color, s)
  return sketch.group()
}

function signOf(type: TypeId, color: number, s: Sketch): void {
  switch (type) {
    case 'pflanze':
      s.cone(0, 2.6, 0, [0.34, 0.8, 5], 0x288e57, { turn: [0, 0, 0.4] })
      break
    case 'feuer':
      s.cone(0, 2.61, 0, [0.35, 0.8, 6], 0xffe078)
      break
    case 'wasser':
      s.ball(0, 2.45, 0, 0.3, 0x75dafa)
      break
    case 'elektro':
      for (const side of SIDES) s.cone(side * 0.75, 2.42, 0, [0.23, 0.8, 4], 0xfff7a1)
      break
    case 'flug':
      for (const side of SIDES) s.ball(side * 0.77, 1.1, 0, 0.55, color, { scale: [1.3, 0.3, 0.6] })
      break
    case 'gestein':
      for (const side of SIDES) s.ball(side * 0.65, 2.25, 0, 0.34, 0xbcc0c8)
  }
}

function shapesOf(id: string, color: number, s: Sketch): void {
  const trait = traitsOf(id)
  const accent = shiftColor(color, 0.14, 0.1, 0.15)
  const head = trait(0)
  if (head < 0.25) {
    const ear = [0.21 + 0.2 * trait(1), 0.65 + 0.65 * trait(2), 5] as const
    for (const side of SIDES) s.cone(side * 0.52, 2.46, 0, ear, accent, { turn: [0, 0, side * 0.22] })
  } else if (head < 0.5) {
    const horn = [0.15, 0.8 + 0.7 * trait(3), 5] as const
    for (const side of SIDES) s.cone(side * 0.38, 2.49, -0.1, horn, accent, { turn: [0, 0, side * 0.15] })
  } else if (head < 0.75) {
    for (const side of SIDES) s.ball(side * 0.83, 1.3, -0.15, 0.41, accent, { scale: [1.4, 0.28, 0.8] })
  } else {
    s.ball(0, 2.53, -0.1, 0.35, accent)
    s.cone(0, 2.88, -0.15, [0.3, 0.55, 5], color)
  }
  s.ball(0, 0.82, -0.9, 0.28 + 0.4 * trait(4), accent, { scale: [1.4, 0.7, 1.4] })
  if (trait(5) > 0.43) {
    const plate = [0.15, 0.38 + 0.25 * trait(6), 4] as const
    for (let n = 0; n < 3; n++) s.cone(0, 1.2 + 0.32 * n, -0.68, plate, accent, { turn: [-0.5, 0, 0] })
  }
  if (trait(7) > 0.67) {
    for (const side of SIDES) s.ball(side * 0.23, 1.89, 0.65, 0.032, 0xffffff, { shiny: true })
  }
}
