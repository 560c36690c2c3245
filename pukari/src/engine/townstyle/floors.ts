/** How high the floors of the champion venues lie, so that nobody sinks into them. */
import type { VenueKind } from '../../data/towns.ts'

/** Metres: a round floor, or one of w × d. */
type Floor = { top: number; z?: number } & ({ r: number } | { w: number; d: number })

/** Beside a floor one steps up within this distance. */
const STEP = 0.7

const FLOORS: Readonly<Record<VenueKind, readonly Floor[]>> = {
  pavilion: [
    { r: 5.5, top: 0.5 },
    { r: 4.5, top: 0.62 },
    // the stairs in front
    { w: 3.2, d: 0.8, z: 6, top: 0.54 },
    { w: 3.2, d: 0.8, z: 6.7, top: 0.29 },
  ],
  pier: [{ w: 11, d: 10.5, top: 0.5 }],
  tesla: [{ r: 5.6, top: 0.44 }],
  torii: [{ w: 10.4, d: 10.4, top: 0.38 }],
  totems: [{ r: 5.4, top: 0.35 }],
  menhirs: [{ r: 5.8, top: 0.27 }],
  forge: [{ r: 5.3, top: 0.42 }],
  orrery: [{ r: 5.6, top: 0.39 }],
  stiltdeck: [{ w: 10.5, d: 10.4, top: 0.52 }],
  icethrone: [{ r: 5.5, top: 0.38 }],
  treetop: [{ r: 5.6, top: 0.5 }],
  colosseum: [{ r: 5.6, top: 0.24 }],
  crystalcrown: [{ r: 5.3, top: 0.46 }],
  moontemple: [{ r: 5.6, top: 0.39 }],
  ziggurat: [
    { w: 11, d: 11, top: 0.18 },
    { w: 9, d: 9, z: -0.3, top: 0.43 },
  ],
  cloudaltar: [{ r: 5.4, top: 0.39 }],
}

/** Height of the floor above the venue's origin at a place in its frame; 0 beside it. */
export function venueFloor(kind: VenueKind, dx: number, dz: number): number {
  let height = 0
  for (const floor of FLOORS[kind]) {
    const rise = 1 - Math.min(1, beside(floor, dx, dz) / STEP)
    height = Math.max(height, floor.top * rise)
  }
  return height
}

/** Metres from the floor's edge, 0 on it. */
function beside(floor: Floor, dx: number, dz: number): number {
  const z = dz - (floor.z ?? 0)
  if ('r' in floor) return Math.max(0, Math.hypot(dx, z) - floor.r)
  return Math.hypot(Math.max(0, Math.abs(dx) - floor.w / 2), Math.max(0, Math.abs(z) - floor.d / 2))
}
