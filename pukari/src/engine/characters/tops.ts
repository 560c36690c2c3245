/** The trunk and what is worn on it. */
import type { Sitter } from './person.ts'
import { sweep } from './shapes.ts'

export function clothes({ look, size, add }: Sitter): void {
  const { w, hipW } = size
  add(
    'torso',
    sweep(
      [
        [0, -0.08, 0, 0.165 * hipW, 0.13],
        [0, 0.12, 0, 0.16 * w, 0.12],
        [0, 0.32, 0, 0.18 * w, 0.13],
        [0, 0.48, 0, 0.17 * w, 0.12],
        [0, 0.58, 0, 0.09 * w, 0.08],
      ],
      { sides: 16, steps: 2, ends: 'flat' },
    ),
    look.topColor,
    { shade: 0.15 },
  )
  add(
    'torso',
    sweep([
      [0, 0.55, 0, 0.06],
      [0, 0.68, 0, 0.055],
    ]),
    look.skin,
  )
}
