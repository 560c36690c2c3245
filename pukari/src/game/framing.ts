/**
 * Finds where a camera has to stand so that everybody who matters is in the picture, however the window is shaped and
 * whatever lies over it. Plain numbers: it knows neither page nor 3D library. Lengths are metres, angles radians.
 */

/** Somebody who must be seen: an upright cylinder on its feet. */
export interface Body {
  x: number
  y: number
  z: number
  r: number
  h: number
}

/** How far one sees from the line of sight to each side, as slopes. */
export interface Opening {
  left: number
  right: number
  bottom: number
  top: number
}

/** Shares of the picture's height that boxes cover at its upper and lower edge, and of its width at the sides. */
export interface Covered {
  top: number
  bottom: number
  side: number
}

/** What is left of the picture; `projection` is the camera's matrix, column by column. */
export function openingOf(projection: ArrayLike<number>, covered: Covered, into: Opening): Opening {
  const across = (at: number) => (at + projection[8]!) / projection[0]!
  const up = (at: number) => (at + projection[9]!) / projection[5]!
  into.left = across(2 * covered.side - 1)
  into.right = across(1 - 2 * covered.side)
  into.bottom = up(2 * covered.bottom - 1)
  into.top = up(1 - 2 * covered.top)
  return into
}

export interface Point {
  x: number
  y: number
  z: number
}

/** Of the bodies, along the camera's own axes. */
const least = { x: 0, y: 0 }
const most = { x: 0, y: 0 }

/**
 * Sets `eye` to the nearest place from which all of them can be seen, by a camera that stands on the side `yaw` of
 * them and looks down by `pitch`. It looks level sideways: the group is in the middle of the opening.
 */
export function frame<P extends Point>(
  bodies: readonly Body[],
  { left, right, bottom, top }: Opening,
  yaw: number,
  pitch: number,
  eye: P,
): P {
  const [sinYaw, cosYaw] = [Math.sin(yaw), Math.cos(yaw)]
  const [sinPitch, cosPitch] = [Math.sin(pitch), Math.cos(pitch)]
  least.x = least.y = Number.POSITIVE_INFINITY
  most.x = most.y = Number.NEGATIVE_INFINITY
  for (const { x, y, z, r, h } of bodies) {
    const across = x * cosYaw - z * sinYaw
    const back = x * sinYaw + z * cosYaw
    for (let end = 0; end <= 1; end++) {
      const height = y + end * h
      // the side that is closer to the camera looks larger
      const ahead = -back * cosPitch - height * sinPitch - r * cosPitch
      const up = height * cosPitch - back * sinPitch
      most.x = Math.max(most.x, across + r - right * ahead)
      least.x = Math.min(least.x, across - r - left * ahead)
      most.y = Math.max(most.y, up + r * sinPitch - top * ahead)
      least.y = Math.min(least.y, up - r * sinPitch - bottom * ahead)
    }
  }
  const ahead = Math.min((least.x - most.x) / (right - left), (least.y - most.y) / (top - bottom))
  const across = (most.x + least.x + (right + left) * ahead) / 2
  const up = (most.y + least.y + (top + bottom) * ahead) / 2
  eye.x = across * cosYaw - up * sinYaw * sinPitch - ahead * sinYaw * cosPitch
  eye.y = up * cosPitch - ahead * sinPitch
  eye.z = -across * sinYaw - up * cosYaw * sinPitch - ahead * cosYaw * cosPitch
  return eye
}
