/**
 * The ground that the solid parts of the champion venues cover, as circles for the walk grid. The middle
 * stays free: the champion stands 1.5 m behind it.
 */
export type VenueKind =
  | 'pavilion'
  | 'pier'
  | 'tesla'
  | 'torii'
  | 'totems'
  | 'menhirs'
  | 'forge'
  | 'orrery'
  | 'stiltdeck'
  | 'icethrone'
  | 'treetop'
  | 'colosseum'
  | 'crystalcrown'
  | 'moontemple'
  | 'ziggurat'
  | 'cloudaltar'

/** Metres in the venue's own frame: x to its right, z towards its front. */
export type VenueSolid = readonly [dx: number, dz: number, r: number]

const { PI, cos, sin } = Math

const pair = (x: number, z: number, r: number): VenueSolid[] => [
  [-x, z, r],
  [x, z, r],
]

const corners = (r: number): VenueSolid[] => [...pair(4.2, -4.2, r), ...pair(4.2, 4.2, r)]

/** Angle 0 is straight ahead. */
const onRing = (angle: number, distance: number, r: number): VenueSolid => [
  distance * sin(angle),
  distance * cos(angle),
  r,
]

/** `count` angles spread evenly over an arc, both ends included. */
const spread = (count: number, from: number, to: number): number[] =>
  Array.from({ length: count }, (_, k) => from + (k / (count - 1)) * (to - from))

const arc = (count: number, distance: number, r: number, from: number, to: number): VenueSolid[] =>
  spread(count, from, to).map(angle => onRing(angle, distance, r))

export const VENUE_SOLIDS: Readonly<Record<VenueKind, readonly VenueSolid[]>> = {
  pavilion: corners(0.6),
  pier: [
    [0, -4.4, 0.5],
    [-3, -3.4, 0.6],
    [3.8, -4.1, 0.9],
    ...pair(5.4, 4.6, 0.3),
    ...[-4.6, -2.3, 0, 2.3].flatMap(z => pair(5.4, z, 0.3)),
  ],
  tesla: corners(1),
  torii: [
    ...pair(2.8, 4.6, 0.4),
    ...pair(2.8, 2.2, 0.4),
    [0, -4.3, 1.4],
    ...pair(4.2, -2.6, 0.5),
    ...pair(4.4, -4.6, 0.5),
  ],
  totems: [...arc(5, 4.6, 0.6, PI - 1.24, PI + 1.24), [3.6, 3.2, 1.1]],
  // the two stones that would bar the way in are missing
  menhirs: Array.from({ length: 10 }, (_, k) => (k * PI) / 5 + PI / 10)
    .filter(angle => cos(angle) <= 0.75)
    .map(angle => onRing(angle, 5.1, 0.7)),
  forge: [...corners(0.9), [0, -4.1, 1.2]],
  orrery: corners(0.5),
  stiltdeck: [...pair(3, 4.6, 0.3), ...pair(4.2, -4.2, 0.3), ...pair(1, -4.4, 0.8)],
  icethrone: [...arc(11, 5.1, 0.6, PI / 2, 1.5 * PI), [0, -4.2, 1.4]],
  treetop: [[0, -5.4, 2.3], ...arc(10, 5.3, 0.25, 0.2 * PI, 1.8 * PI)],
  // the stands leave the front open
  colosseum: [
    ...spread(14, PI / 14, 2 * PI - PI / 14)
      .filter(angle => cos(angle) <= 0.8)
      .map(angle => onRing(angle, 6, 1.4)),
    ...pair(4.2, 4.2, 0.3),
    ...pair(3, -4.8, 0.3),
  ],
  crystalcrown: [...arc(9, 5.1, 0.7, PI / 2 + 0.15, 1.5 * PI - 0.15), [0, -4.8, 1.4]],
  moontemple: [...arc(7, 5, 0.45, PI / 2, 1.5 * PI), [0, -4.8, 0.4]],
  ziggurat: [...pair(2.6, -4.4, 0.8), ...pair(4.4, 4.2, 0.2), ...pair(4.4, -1, 0.2)],
  cloudaltar: pair(3.6, -4.2, 0.9),
}
