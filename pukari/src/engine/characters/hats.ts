/** The hats; each sits over every hair style. */
import { own } from '../../core/lookup.ts'
import { headband, lens } from './face-gear.ts'
import { mirrored, shell } from './head.ts'
import type { Sitter } from './person.ts'
import { ball, block, sweep } from './shapes.ts'
import { tint } from './tint.ts'

export function hat(sitter: Sitter): void {
  if (sitter.look.hat) own(HATS, sitter.look.hat)?.(sitter, sitter.look.hatColor)
}

const even = (front: number, back: number) =>
  mirrored([
    [0, front],
    [90, (front + back) / 2],
    [180, back],
  ])

const HATS: Readonly<Record<string, (sitter: Sitter, colour: number) => void>> = {
  cap: ({ addToHead }, colour) => {
    addToHead(shell(even(62, 84), { lift: 0.2 }), colour)
    addToHead(
      sweep(
        [
          [0, 1.5, 0.8, 0.75, 0.05],
          [0, 1.42, 1.4, 0.6, 0.04],
        ],
        { sides: 14, steps: 2 },
      ),
      tint(colour, 0.85),
    )
    addToHead(ball([0, 2.2, 0], 0.1, 0.06), 0xffffff)
  },
  trainercap: (sitter, colour) => {
    sitter.addToHead(headband(1.13, 0.24, 1.5, 0.22), colour)
    for (const side of [1, -1]) lens(sitter, [0.31 * side, 1.7, 0.98], 0.5, 0x9aa3ad, sitter.look.capFront)
  },
  beanie: ({ addToHead }, colour) => {
    addToHead(shell(even(58, 88), { lift: 0.22, crown: 0.15 }), colour)
    addToHead(ball([0, 2.4, -0.1], 0.22), tint(colour, 1.2))
  },
  sunhat: ({ addToHead, look }, colour) => {
    addToHead(shell(even(60, 70), { lift: 0.2 }), colour)
    addToHead(
      sweep(
        [
          [0, 1.5, 0, 1.7],
          [0, 1.55, 0, 1.7],
        ],
        { sides: 24, ends: 'flat' },
      ),
      colour,
    )
    if (look.feather !== null) addToHead(block([0.9, 2, 0], 0.1, 0.8, 0.1), look.feather)
  },
  beret: ({ addToHead }, colour) => addToHead(ball([0.12, 1.8, -0.05], 1.2, 0.4, 1.2, 16), colour),
  nursecap: ({ addToHead }, colour) => {
    addToHead(block([0, 2.05, 0.25], 1, 0.4, 0.3), colour)
    addToHead(block([0, 2.05, 0.4], 0.3, 0.1, 0.05), 0xe0566e)
  },
}
