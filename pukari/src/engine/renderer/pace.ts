/** How the render scale follows the frame rate. Each change shows as a short stutter, so single seconds don't count. */
import type { GraphicsProfile } from '../../core/profiles.ts'

export interface Pace {
  /** The share of the resolution that is drawn. */
  scale: number
  /** Frames are drawn without post-processing. */
  plain: boolean
  /** Seconds in a row that were too slow, or fast enough for more. */
  slow: number
  fast: number
}

export function newPace(): Pace {
  return { scale: 1, plain: false, slow: 0, fast: 0 }
}

/** Judges the second that just passed. Answers whether the scale has changed. */
export function judgeSecond(
  pace: Pace,
  fps: number,
  { targetFps, minScale, post }: Pick<GraphicsProfile, 'targetFps' | 'minScale' | 'post'>,
): boolean {
  pace.slow = fps < 0.8 * targetFps ? pace.slow + 1 : 0
  pace.fast = fps > 1.15 * targetFps ? pace.fast + 1 : 0

  if (pace.slow >= 3 && pace.scale <= minScale && post && !pace.plain) {
    pace.plain = true
    pace.slow = 0
  }
  if (pace.slow >= 2 && pace.scale > minScale) {
    pace.scale = Math.max(minScale, hundredths(pace.scale - 0.1))
    pace.slow = 0
    return true
  }
  if (pace.fast >= 5 && pace.scale < 1) {
    pace.scale = Math.min(1, hundredths(pace.scale + 0.05))
    pace.fast = 0
    return true
  }
  return false
}

/** Without it the smallest scale would be missed by a rounding error. */
const hundredths = (scale: number) => Math.round(scale * 100) / 100
