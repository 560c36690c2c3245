/** Clips of modelled figures in which they stay in place; names of bones as in `moves.ts`. */
import { eyes, mouth, squash } from './expressions.ts'
import { act, along, type ClipSet } from './pose.ts'

export interface Manner {
  /** Steps, wingbeats and breath against the usual. */
  tempo?: number
  /** How far limbs swing against the usual. */
  swing?: number
  /** Squash and sway against the usual: above 1 for the soft and heavy. */
  weight?: number
}

export function actions({ swing = 1, weight = 1 }: Manner): ClipSet {
  return {
    Punch: act(0.55, [
      [
        0.28,
        {
          ...squash(0.07 * weight),
          body: [-6, -28 * swing, 0],
          head: [0, 18, 0],
          armR: [35, 0, -25],
          armL: [-35, 0, 10],
        },
      ],
      [
        0.48,
        {
          ...mouth(1.5),
          body: [10, 34 * swing, 0],
          head: [-4, -24, 0],
          armR: [-100, 20, -6],
          armL: [35, 0, 18],
          ear: [-12, 0, 0],
        },
      ],
      [0.66, { body: [6, 24 * swing, 0], head: [0, -16, 0], armR: [-70, 15, -4], armL: [20, 0, 12] }],
    ]),
    Weapon: act(0.6, [
      [
        0.28,
        {
          ...squash(0.14 * weight),
          body: [14, 0, 0],
          head: [10, 0, 0],
          arm: [-20, 0, -8],
          wing: [0, 0, -25],
          foreleg: [8, 0, 0],
        },
      ],
      [
        0.52,
        {
          ...squash(-0.1 * weight),
          ...mouth(1.7),
          body: [-14, 0, 0],
          head: [-16, 0, 0],
          arm: [-60, 0, 95 * swing],
          wing: [0, 0, 50],
          ear: [0, 0, 14],
          foreleg: [-22, 0, 0],
          ...along('tail', 6, () => [10, 0, 0]),
        },
      ],
      [
        0.74,
        {
          body: [-8, 0, 0],
          head: [-8, 0, 0],
          arm: [-40, 0, 70 * swing],
          wing: [0, 0, 20],
          foreleg: [-10, 0, 0],
        },
      ],
    ]),
    Jump: act(0.6, [
      [
        0.22,
        { ...squash(0.18 * weight), body: [10, 0, 0], head: [-6, 0, 0], arm: [30, 0, 0], wing: [0, 0, -20] },
      ],
      [
        0.5,
        {
          ...squash(-0.12 * weight),
          root: { move: [0, 0.1, 0], size: [1 - 0.06 * weight, 1 + 0.12 * weight, 1 - 0.06 * weight] },
          head: [-12, 0, 0],
          arm: [-30, 0, 110 * swing],
          leg: [14, 0, 6],
          foreleg: [-30, 0, 0],
          wing: [0, 0, 45],
        },
      ],
      [0.82, { ...squash(0.12 * weight), head: [6, 0, 0], arm: [0, 0, 25] }],
    ]),
    HitReact: act(0.5, [
      [
        0.22,
        {
          ...squash(0.12 * weight),
          ...eyes(0.14),
          ...mouth(1.4),
          body: [-20, 14, 6],
          head: [-16, 16, -8],
          arm: [-45, 0, 40 * swing],
          ear: [-20, 0, -14],
          foreleg: [-18, 0, 0],
          wing: [0, 0, 30],
        },
      ],
      [0.5, { body: [-8, -6, -4], head: [8, -10, 6], arm: [-15, 0, 16], ear: [8, 0, 6] }],
    ]),
    Death: {
      ...act(0.75, [
        [0.3, { ...eyes(0.5), body: [-10, 8, 0], head: [-18, 10, 6], arm: [-20, 0, 30] }],
        [
          1,
          {
            ...squash(0.1 * weight),
            ...eyes(0.1),
            ...mouth(0.7),
            body: [12, 6, 5],
            head: [30, 12, 10],
            arm: [-14, 0, 4],
            leg: [-16, 0, 14],
            foreleg: [-24, 0, 12],
            ear: [26, 0, -26],
            wing: [0, 0, -30],
            ...along('tail', 6, () => [-10, 6, 0]),
          },
        ],
      ]),
      isLimp: true,
    },
    Dance: act(0.6, [
      [
        0.18,
        {
          ...squash(0.1 * weight),
          body: [0, 12, 14],
          head: [0, 0, 12],
          armL: [-20, 0, 100 * swing],
          armR: [-20, 0, -35],
          wing: [0, 0, 35],
        },
      ],
      [
        0.42,
        {
          ...eyes(0.45),
          ...mouth(1.5),
          root: { move: [0, 0.05, 0] },
          head: [-8, 0, 0],
          arm: [-20, 0, 80 * swing],
          wing: [0, 0, -20],
        },
      ],
      [
        0.66,
        {
          ...squash(0.1 * weight),
          body: [0, -12, -14],
          head: [0, 0, -12],
          armL: [-20, 0, 35],
          armR: [-20, 0, -100 * swing],
          wing: [0, 0, 35],
        },
      ],
      [0.85, { head: [-4, 0, 0], arm: [-8, 0, 30], wing: [0, 0, 5] }],
    ]),
    No: act(0.6, [
      [
        0.16,
        {
          ...eyes(0.3),
          ...mouth(1.8),
          body: [-6, 6, 0],
          head: [-12, 24, 0],
          arm: [0, 0, 14],
          ear: [0, 0, 8],
        },
      ],
      [
        0.4,
        {
          ...eyes(0.3),
          ...mouth(1.8),
          body: [-4, -6, 0],
          head: [-8, -24, 0],
          arm: [0, 0, 20],
          ear: [0, 0, 8],
        },
      ],
      [0.64, { body: [0, 5, 0], head: [-4, 18, 0], arm: [0, 0, 12] }],
      [0.84, { head: [0, -8, 0] }],
    ]),
  }
}
