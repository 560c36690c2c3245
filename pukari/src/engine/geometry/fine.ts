/** Rounder versions of the round primitives, for figures, which are seen from close by. */
import type { THREE } from '../three.ts'
import { capsule, lathe, type Profile } from './shapes.ts'

/** Raises a count of segments, at most to `max`; it never lowers one. */
function up(n: number, min: number, max: number): number {
  return Math.max(n, Math.min(max, Math.round(1.6 * n)), Math.min(min, 2 * n))
}

/** Corners that are meant, as those of a spike or a crystal, stay. */
const sides = (n: number) => (n < 5 ? n : up(n, 12, 20))
const around = (n: number) => (n < 8 ? n : up(n, 14, 24))

/** The library, but its spheres, cylinders, cones and lathes take more segments than they are asked for. */
export function fineThree(library: typeof THREE): typeof THREE {
  class SphereGeometry extends library.SphereGeometry {
    constructor(r?: number, width = 32, height = 16, ...rest: number[]) {
      super(r, up(width, 16, 28), up(height, 12, 18), ...rest)
    }
  }
  class CylinderGeometry extends library.CylinderGeometry {
    constructor(
      top?: number,
      bottom?: number,
      h?: number,
      n = 8,
      ...rest: [number?, boolean?, number?, number?]
    ) {
      super(top, bottom, h, sides(n), ...rest)
    }
  }
  class ConeGeometry extends library.ConeGeometry {
    constructor(r?: number, h?: number, n = 8, ...rest: [number?, boolean?, number?, number?]) {
      super(r, h, sides(n), ...rest)
    }
  }
  class LatheGeometry extends library.LatheGeometry {
    constructor(points?: THREE.Vector2[], n = 12, ...rest: number[]) {
      super(points, around(n), ...rest)
    }
  }
  return { ...library, SphereGeometry, CylinderGeometry, ConeGeometry, LatheGeometry }
}

export function fineCapsule(r: number, len: number, segments = 10, rings = 4): THREE.BufferGeometry {
  return capsule(r, len, up(segments, 14, 24), rings + 2)
}

export function fineLathe(profile: Profile, segments = 14): THREE.BufferGeometry {
  return lathe(profile, up(segments, 14, 24))
}
