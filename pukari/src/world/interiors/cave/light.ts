/** The daylight in a cave: through a hole in the roof and at the way out. */
import { mix } from '../../../engine/colour.ts'
import { lumpy, matrix } from '../../../engine/geometry.ts'
import { THREE } from '../../../engine/three.ts'
import type { Visit } from '../draft.ts'
import { viewFor } from '../openings.ts'
import { type Prop, toned } from '../parts.ts'
import { ROCKS } from './rocks.ts'

/** A hole in the roof, and under it the only green thing in the cave. */
export const skylight: Prop = ({ solid, bright, haze, lamps }) => {
  // several cones, one in the other, have no hard edge
  for (let i = 0; i < 6; i++) {
    // Scales both radii, from a sixth up to the full 0.9 and 2.2. The haze is blended by adding,
    // so the middle, where the cones overlap, is brightest and the rim fades. That is also why the
    // tones are almost black: more cones or lighter tones would soon glare.
    const share = (i + 1) / 6
    const shaft = new THREE.CylinderGeometry(0.9 * share, 2.2 * share, 13, 24, 1, true).translate(0, 6.5, 0)
    haze.add(toned(shaft, 0x08090b, 0x010102))
  }
  solid.add(
    new THREE.CircleGeometry(2, 18).rotateX(-Math.PI / 2),
    0x44703a,
    matrix(0, 0.02, 0, 0, 0, 0, 1.1, 1, 0.9),
  )
  for (let i = 0; i < 26; i++) {
    // The square root spreads the blades evenly over the area instead of crowding the centre. The
    // largest radius is about 1.68, inside the grass, which is 1.8 at its narrowest.
    const r = 1.7 * Math.sqrt((i + 0.5) / 26)
    const [x, z] = [r * Math.cos(2.4 * i), r * Math.sin(2.4 * i)]
    solid.add(
      new THREE.ConeGeometry(0.04, 0.34, 4).translate(0, 0.15, 0),
      i % 2 ? 0x8abf5a : 0x6fa84a,
      matrix(x, 0, z, 0.2 * Math.sin(i), i, 0.2),
    )
    // Every fourth blade carries a flower at its tip. There i / 4 is whole, so white and yellow
    // alternate: 0 is white, 4 yellow, 8 white.
    if (i % 4 === 0) bright.sphere(0.06, [0xffffff, 0xffe08a][(i / 4) % 2]!, x, 0.32, z, 1, 0.7, 1, 7)
  }
  lamps.push({ x: 0, y: 3, z: 0, colour: 0xe8f4ff, power: 2, range: 7.5 })
}

/** The region's daylight behind an arch of stone. */
export const mouth =
  (visit: Visit): Prop =>
  ({ solid, bright, lamps }) => {
    const { sky, horizon, near, night } = viewFor(visit)
    // Half a circle with its straight edge on the floor, stretched to a height of 4.32.
    const opening = new THREE.CircleGeometry(3.6, 24, 0, Math.PI).scale(1, 1.2, 1)
    bright.add(toned(opening, sky, mix(horizon, 0xffffff, night ? 0 : 0.4)))
    bright.add(new THREE.CircleGeometry(1, 20, 0, Math.PI).scale(3.1, 0.8, 1), near, matrix(0, 0, 0.03))
    for (let i = 0; i < 9; i++) {
      // Dividing by 8 gives nine stones both ends of the arch: 0 stands at the right foot, 4 at
      // the top and 8 at the left foot.
      const angle = (i / 8) * Math.PI
      const stone = lumpy(new THREE.DodecahedronGeometry(1.15, 1), 0.22, i, false)
      solid.add(stone, ROCKS[i % 3], matrix(3.5 * Math.cos(angle), 0.6 + 3.9 * Math.sin(angle), 0.3, i, 0, 0))
    }
    lamps.push({
      x: 0,
      y: 2,
      z: 1.6,
      colour: night ? 0x7a94e0 : 0xfff2cc,
      power: night ? 0.9 : 2.6,
      range: 9,
    })
  }

/** Specks that drift through the light. */
export function dust(group: THREE.Group): (t: number) => void {
  // The flattened list holds x, y and z in turn, as the attribute with three values per point
  // expects. The specks stay within 15 of the middle.
  const specks = Array.from({ length: 160 }, (_, i) => {
    const r = 15 * Math.sqrt((i + 0.5) / 160)
    return [r * Math.cos(2.4 * i), 0.5 + 6 * ((i * 0.618) % 1), r * Math.sin(2.4 * i)]
  }).flat()
  const points = new THREE.Points(
    new THREE.BufferGeometry().setAttribute('position', new THREE.Float32BufferAttribute(specks, 3)),
    new THREE.PointsMaterial({
      color: 0xcfe6ff,
      size: 0.05,
      transparent: true,
      opacity: 0.6,
      depthWrite: false,
    }),
  )
  group.add(points)
  return t => {
    // Turns and lifts the whole cloud as one object, so no single speck has to be updated.
    points.rotation.y = 0.012 * t
    points.position.y = 0.25 * Math.sin(0.3 * t)
  }
}
