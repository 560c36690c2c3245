/** Boulders that hold together. */
import { times } from '../../colour.ts'
import { BOTH, type Plan } from '../frame.ts'
import { type Place, rock } from '../solids.ts'

/**
 * Piles up separate stones: a large one for the trunk, two at the shoulders, and arms and legs on
 * pivots of their own. Only the trunk and the distance of the arms follow `chunky`.
 */
export const golem: Plan = (body, { main, accent, proportions: p }) => {
  const r = 0.56 * p.chunky
  // A melt of 0 keeps a crease between the stones. They still count as flesh, so features can
  // settle on them.
  const stone = (bone: string, at: Place, radius: number | Place, seed: number, colour: number, detail = 0) =>
    body.soft(bone, rock(at, radius, seed, detail), colour, 0)
  stone('body', [0, 0.85, 0], [1.05 * r, 0.95 * r, 0.9 * r], 3, main, 1)
  stone('body', [0.38, 1.22, -0.2], 0.33, 5, times(main, 0.85))
  stone('body', [-0.42, 1.2, -0.16], 0.25, 6, times(main, 0.92))
  for (const [side, x] of BOTH) {
    const arm = `arm${side}`
    body.pivot(arm, 'body', [x * (r + 0.04), 1.05, 0.05])
    // The sign is part of the seed, which gives the two arms different numbers, 2 and 4.
    stone(arm, [x * 0.12, -0.16, 0], 0.2, 3 + x, times(main, 0.9))
    stone(arm, [x * 0.18, -0.52, 0.07], 0.27, 5 + x, accent)
    const leg = `leg${side}`
    body.pivot(leg, 'body', [x * 0.3, 0.35, 0])
    // The pivot's 0.35 less 0.14 less the half height of 0.21 is 0, so the feet stand on the
    // ground.
    stone(leg, [0, -0.14, 0.03], [0.24, 0.21, 0.27], 7 + x, times(main, 0.8))
  }
  return {
    head: [0, 1.42, 0.26],
    headRadius: 0.36 * p.head,
    bodyTop: 1.45,
    tail: [0, 0.5, -0.5],
    lying: 0.5,
    back: [
      [0, 1.45, -0.3],
      [0, 1, -0.7],
      [0, 0.55, -0.6],
    ],
    legs: ['legL', 'legR'],
  }
}
