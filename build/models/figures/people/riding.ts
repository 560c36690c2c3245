/** Sits astride a back that may be broad, and holds on. */
import { motion } from './motion.ts'

export const ride = motion(
  0.9,
  {
    // the game lifts the figure until a sitting one touches the back
    sway: [
      [0, 0, 0.062, 0],
      [0.5, 0, 0.07, 0.004],
    ],
    hips: [
      [0, 4, 0, 0],
      [0.5, 1, 0, 0],
    ],
    spine: [
      [0.05, 5, 0, 0],
      [0.55, 8, 0, 0],
    ],
    chest: [
      [0.1, 4, 0, 0],
      [0.6, 7, 0, 0],
    ],
    head: [
      [0.15, -8, 0, 0],
      [0.65, -12, 0, 0],
    ],
    upper: [
      [0, 0.42, -0.8, 0.5],
      [0.5, 0.42, -0.74, 0.56],
    ],
    fore: [
      [0, -0.42, -0.2, 0.9],
      [0.5, -0.42, -0.26, 0.9],
    ],
    foot: [
      [0, 0.1, 0.19, 0.11, -12, 42],
      [0.5, 0.104, 0.196, 0.106, -8, 42],
    ],
    cape: [[0, 8, 8, 4]],
    mouth: [[0, 1.8, 1]],
  },
  { isLoop: true },
)
