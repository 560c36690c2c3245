/** The site's other scripts on this page, each of which may be missing. */
import type { CloudScript } from '../shared/cloud-script.ts'

export const cloud = (): CloudScript | undefined => globalThis.VelmoraCloud

/** The portal's own script for ratings and comments. */
interface RatingScript {
  refresh?(): unknown
}

export function refreshRating(): void {
  try {
    ;(globalThis as { VelmoraRating?: RatingScript }).VelmoraRating?.refresh?.()
  } catch {
    // the ratings are no concern of the sign-in
  }
}
