/** Small poses to mix into clips: squash, breath, eyes and mouth. */
import { type Pose, sway } from './pose.ts'

/** The trunk swells and the head keeps its size. */
export const breathe = (moment: number, amount: number): Pose => {
  const breath = sway(moment, amount)
  return {
    body: { size: [1 + breath * 0.7, 1 + breath, 1 + breath * 0.7] },
    head: { size: [1 - breath * 0.7, 1 - breath, 1 - breath * 0.7] },
  }
}

/** Flattens what springs upward and keeps its volume. */
export const squash = (amount: number): Pose => ({
  root: { size: [1 + amount * 0.5, 1 - amount, 1 + amount * 0.5] },
})

/** How far open the eyes are, 0 to 1. */
export const eyes = (open: number): Pose => ({
  eye: { size: [1 + (1 - open) * 0.12, Math.max(0.1, open), 1] },
})
export const blink = (moment: number): Pose => eyes(Math.abs(moment - 0.6) < 0.028 ? 0.1 : 1)
/** How far the mouth opens against its drawn shape. */
export const mouth = (open: number): Pose => ({ mouth: { size: [1 + (open - 1) * 0.4, open, 1] } })
