/**
 * Finds where a camera has to stand so that everybody who matters is in the picture, however the window is shaped and
 * whatever lies over it. Plain numbers: it knows neither page nor 3D library. Lengths are metres, angles radians.
 */
import type { Part } from '../ui/free-part.ts'

export type { Part }

export interface Point {
  x: number
  y: number
  z: number
}

/** How far one sees to each side of the line of sight, as slopes. */
export type Opening = Part

/** Somebody who must be seen. */
export interface Subject {
  /** Whatever lies between these is seen with them. */
  readonly corners: readonly Point[]
  /** Where in the picture it may be. */
  readonly opening: Opening
}

export const newSubject = (): Subject & { corners: Point[] } => ({
  corners: Array.from({ length: 8 }, () => ({ x: 0, y: 0, z: 0 })),
  opening: { left: 0, right: 0, top: 0, bottom: 0 },
})

/** Sets the corners of an upright box on its feet at x, y, z, `w` metres to both sides and `h` high. */
export function standAt({ corners }: Subject, { x, y, z }: Point, w: number, h: number): void {
  for (const [i, corner] of corners.entries()) {
    corner.x = x + (i & 1 ? w : -w)
    corner.y = y + (i & 2 ? h : 0)
    corner.z = z + (i & 4 ? w : -w)
  }
}

/** What a camera sees of that part of its picture; `projection` is its matrix, column by column. */
export function see(projection: ArrayLike<number>, { left, right, top, bottom }: Part, into: Opening): void {
  const across = (share: number) => (2 * share - 1 + projection[8]!) / projection[0]!
  const up = (share: number) => (1 - 2 * share + projection[9]!) / projection[5]!
  into.left = across(left)
  into.right = across(right)
  into.top = up(top)
  into.bottom = up(bottom)
}

/** Of each subject: how far to each side the camera may stand, if it stood level with the origin. */
const bounds: Part[] = []

/**
 * Sets `eye` to the nearest place from which all of them can be seen, by a camera that stands on the side `yaw` of
 * them and looks down by `pitch`. Runs in each frame: no garbage.
 */
export function frame(subjects: readonly Subject[], yaw: number, pitch: number, eye: Point): void {
  const sinYaw = Math.sin(yaw)
  const cosYaw = Math.cos(yaw)
  const sinPitch = Math.sin(pitch)
  const cosPitch = Math.cos(pitch)
  for (let i = 0; i < subjects.length; i++) {
    const { corners, opening } = subjects[i]!
    bounds[i] ??= { left: 0, right: 0, top: 0, bottom: 0 }
    const bound = bounds[i]!
    bound.left = bound.bottom = Number.POSITIVE_INFINITY
    bound.right = bound.top = Number.NEGATIVE_INFINITY
    for (const { x, y, z } of corners) {
      const across = x * cosYaw - z * sinYaw
      const back = x * sinYaw + z * cosYaw
      const ahead = -back * cosPitch - y * sinPitch
      const up = y * cosPitch - back * sinPitch
      bound.left = Math.min(bound.left, across - opening.left * ahead)
      bound.right = Math.max(bound.right, across - opening.right * ahead)
      bound.bottom = Math.min(bound.bottom, up - opening.bottom * ahead)
      bound.top = Math.max(bound.top, up - opening.top * ahead)
    }
  }

  const ahead = furthest(subjects)
  let left = Number.POSITIVE_INFINITY
  let right = Number.NEGATIVE_INFINITY
  let bottom = Number.POSITIVE_INFINITY
  let top = Number.NEGATIVE_INFINITY
  for (let i = 0; i < subjects.length; i++) {
    const { opening } = subjects[i]!
    const bound = bounds[i]!
    left = Math.min(left, bound.left + opening.left * ahead)
    right = Math.max(right, bound.right + opening.right * ahead)
    bottom = Math.min(bottom, bound.bottom + opening.bottom * ahead)
    top = Math.max(top, bound.top + opening.top * ahead)
  }
  const across = (left + right) / 2
  const up = (bottom + top) / 2
  eye.x = across * cosYaw - up * sinYaw * sinPitch - ahead * sinYaw * cosPitch
  eye.y = up * cosPitch - ahead * sinPitch
  eye.z = -across * sinYaw - up * cosYaw * sinPitch - ahead * cosYaw * cosPitch
}

/** How far ahead the camera may go until one subject touches the left edge and one the right, or top and bottom. */
function furthest(subjects: readonly Subject[]): number {
  let ahead = Number.POSITIVE_INFINITY
  for (let i = 0; i < subjects.length; i++) {
    for (let k = 0; k < subjects.length; k++) {
      const width = subjects[k]!.opening.right - subjects[i]!.opening.left
      const height = subjects[k]!.opening.top - subjects[i]!.opening.bottom
      if (width > 0) ahead = Math.min(ahead, (bounds[i]!.left - bounds[k]!.right) / width)
      if (height > 0) ahead = Math.min(ahead, (bounds[i]!.bottom - bounds[k]!.top) / height)
    }
  }
  return ahead
}

/** Moves `eye` straight away from `heart` until it is that far off, so that all stays where it is in the picture. */
export function standBack(eye: Point, heart: Point, distance: number): void {
  const away = Math.hypot(eye.x - heart.x, eye.y - heart.y, eye.z - heart.z)
  if (away >= distance) return
  const more = distance / away
  eye.x = heart.x + (eye.x - heart.x) * more
  eye.y = heart.y + (eye.y - heart.y) * more
  eye.z = heart.z + (eye.z - heart.z) * more
}
