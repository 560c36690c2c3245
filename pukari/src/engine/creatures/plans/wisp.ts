/** A floating sheet with a ragged hem. */
import { BOTH, type Plan } from '../frame.ts'
import { ball, type Knot, tube } from '../solids.ts'

/**
 * Melts two balls into a hanging sheet, adds five tongues below and two short arms, and returns a
 * frame without legs. `chunky` sets the width and `body` the height.
 */
export const wisp: Plan = (body, { main, proportions: p }) => {
  const [w, h] = [p.chunky, p.body]
  // Turns a share of the height into a height above the ground, starting at 0.5. A negative share
  // lies below that: with h = 1, y(-0.2) is 0.3, so even the hem floats.
  const y = (share: number) => 0.5 + share * h
  body
    .soft('body', ball([0, y(0.62), 0], [0.42 * w, 0.4 * h, 0.4 * w], undefined, 18), main)
    .soft('body', ball([0, y(0.3), 0], [0.38 * w, 0.34 * h, 0.36 * w], undefined, 16), main, 0.2)
  // the hem ends in tongues that trail behind
  for (let i = 0; i < 5; i++) {
    const angle = (i / 5) * 2 * Math.PI + 0.3
    const [x, z] = [Math.sin(angle) * 0.22 * w, Math.cos(angle) * 0.2 * w]
    const tongue: Knot[] = [
      [x, y(0.2), z, 0.15 * w],
      [x * 1.25, y(-0.02), z * 1.1 - 0.04, 0.1 * w],
      [x * 1.3, y(-0.2), z - 0.14, 0.012],
    ]
    body.soft('body', tube(tongue, { sides: 8, pointed: true }), main, 0.1)
  }
  for (const [side, x] of BOTH) {
    const arm = `arm${side}`
    body.pivot(arm, 'body', [x * 0.36 * w, y(0.45), 0.06])
    body.soft(
      arm,
      tube(
        [
          [-x * 0.05, 0, 0, 0.07],
          [x * 0.13, -0.02, 0.07, 0.075],
          [x * 0.22, 0.05, 0.12, 0.045],
        ],
        { sides: 9 },
      ),
      main,
    )
  }
  // never so small that the body would hide the face
  const headRadius = Math.max(0.38 * p.head, 0.44 * w)
  // A small head rises towards the top of the sheet, but a large one never sinks below y(0.62).
  // With w and h at 1 and a radius of 0.44 the second term is 1.115, so 1.12 wins.
  return {
    head: [0, Math.max(y(0.62), y(1.02) - 0.92 * headRadius), 0.1],
    headRadius,
    bodyTop: 1.5,
    tail: [0, y(0.2), -0.3 * w],
    lying: 0.4 * w,
    back: [
      [0, y(0.8), -0.4 * w],
      [0, y(0.5), -0.5 * w],
      [0, y(0.25), -0.45 * w],
    ],
    legs: [],
  }
}
