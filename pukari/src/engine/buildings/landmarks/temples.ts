/** Landmarks for worship: the shrine and the sun temple. */
import { mix, times } from '../../colour.ts'
import { Builder, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { solid } from '../finish.ts'
import { gableFill, gableRoof, swayed } from '../roofs.ts'
import type { Landmark } from './site.ts'

export const shrine: Landmark = ({ b, glass }) => {
  const red = 0xc4567a
  const stone = 0xc9c2b4
  const wood = 0x6a3a40
  b.box(5, 0.5, 5, stone, 0, 0.25, 0, 0, { jitter: 0.05 })
  b.box(2, 0.25, 0.7, times(stone, 0.92), 0, 0.12, 2.8)

  b.box(3, 2.4, 2.6, 0xf1e6d8, 0, 1.7, 0, 0, { shade: 0.15 })
  for (const x of [-1.5, -0.55, 0.55, 1.5]) b.box(0.18, 2.4, 0.18, wood, x, 1.7, 1.3)
  // The panes sit in the gaps between the posts: 0.95 less a post's 0.18 leaves 0.77 for a width
  // of 0.74. The bars lie 0.05 further out, so they show in front of the glow.
  for (const x of [-1.03, 1.03]) {
    glass.box(0.74, 1.5, 0.06, 0xffe9c8, x, 1.75, 1.31)
    for (const y of [1.4, 1.75, 2.1]) b.box(0.74, 0.05, 0.05, wood, x, y, 1.36)
    b.box(0.05, 1.5, 0.05, wood, x, 1.75, 1.36)
  }
  b.box(0.95, 1.9, 0.08, wood, 0, 1.45, 1.31)
  b.box(3.2, 0.2, 2.8, wood, 0, 2.85, 0)
  gableFill(b, 2.9, 0, 3, 3.2, 1.3, 0xf1e6d8)
  gableRoof(b, 2.9, 0, {
    span: 3.6,
    length: 3.8,
    height: 1.6,
    overhang: 0.5,
    colour: red,
    edge: wood,
    sway: 0.3,
  })
  // Six segments along the length give the ridge corners in between that can be bent; a plain box
  // has them just at its ends. The 2.5 is half the length, as in beam below.
  const ridge = swayed(new THREE.BoxGeometry(5, 0.24, 0.28, 6), 2.5, 0.34)
  b.add(ridge, wood, matrix(0, 4.5))

  for (const side of [-1, 1]) stoneLantern(b, glass, side * 3.2, 2.6)

  for (const side of [-1, 1]) {
    b.cyl(0.15, 0.17, 4.2, red, side * 1.8, 2.1, 4.6, 10)
    b.cyl(0.24, 0.26, 0.4, 0x2e2a30, side * 1.8, 0.2, 4.6, 10)
  }
  const beam = (w: number, h: number, d: number, rise: number) =>
    swayed(new THREE.BoxGeometry(w, h, d, 6), w / 2, rise)
  b.add(beam(4.6, 0.35, 0.4, 0.2), red, matrix(0, 4.05, 4.6))
  b.add(beam(4.9, 0.14, 0.55, 0.22), 0x2e2a30, matrix(0, 4.3, 4.6))
  b.box(4, 0.25, 0.3, red, 0, 3.5, 4.6)
  // the rope with its paper strips
  for (let i = 0; i < 7; i++) {
    // The rope hangs in a parabola, from 3.32 at x 1.5 down to 3.16 in the middle. Its balls are
    // stretched to a half width of 0.26, more than half the step of 0.5, so they join into one
    // cord.
    const x = (i - 3) * 0.5
    const y = 3.16 + 0.16 * (x / 1.5) ** 2
    b.sphere(0.1, 0xe8d8a8, x, y, 4.6, 2.6, 1, 1, 6)
    if (i % 2) b.box(0.14, 0.42, 0.02, 0xffffff, x, y - 0.28, 4.6)
  }
}

/** Its fire shows between the post and the capstone. */
function stoneLantern(b: Builder, glass: Builder, x: number, z: number): void {
  const stone = 0xb8b0a0
  b.box(0.6, 1.3, 0.6, stone, x, 0.65, z, 0, { jitter: 0.05 })
  b.box(0.8, 0.12, 0.8, stone, x, 1.34, z)
  glass.box(0.46, 0.42, 0.46, 0xffd890, x, 1.6, z)
  for (const dx of [-0.25, 0.25])
    for (const dz of [-0.25, 0.25]) b.box(0.1, 0.42, 0.1, stone, x + dx, 1.6, z + dz)
  // A cylinder with four sides has its corners on the axes. An eighth of a turn lines its sides up
  // with the square post below.
  const cap = new THREE.CylinderGeometry(0.12, 0.64, 0.34, 4).rotateY(Math.PI / 4)
  b.add(cap, times(stone, 0.9), matrix(x, 1.97, z))
  b.sphere(0.1, stone, x, 2.2, z)
}

/** A stepped pyramid under a turning ring of gold. */
export const suntemple: Landmark = site => {
  // The site is kept whole as well as unpacked, because animate has to be set on the site itself.
  const { group, b, glass } = site
  const sand = 0xd8b07a
  const clay = 0xb46a42
  for (let i = 0; i < 4; i++) {
    // The tiers measure 12, 9.4, 6.8 and 4.2 and end at 4 * 1.6 = 6.4. That height and the top's
    // front edge at z 2.1 are built into addStair and the things on the roof, so change them
    // together.
    const size = 12 - 2.6 * i
    const tone = mix(sand, 0xf4dcb0, 0.2 * i)
    b.box(size, 1.6, size, tone, 0, 0.8 + 1.6 * i, 0, 0, { jitter: 0.04, shade: 0.12 })
    b.box(size + 0.2, 0.22, size + 0.2, times(tone, 0.86), 0, 1.5 + 1.6 * i, 0)
  }
  addStair(b, clay)
  for (const x of [-1, 1]) {
    for (const z of [-1, 1])
      b.add(new THREE.ConeGeometry(0.5, 1.5, 4), clay, matrix(x * 5.3, 2.3, z * 5.3, 0, Math.PI / 4))
    b.cyl(0.45, 0.25, 0.5, clay, x * 1.5, 6.65, 1.5)
    glass.add(new THREE.ConeGeometry(0.28, 0.6, 6), 0xffb05a, matrix(x * 1.5, 7.1, 1.5))
  }
  b.cyl(0.5, 0.9, 0.5, clay, 0, 6.6, 0, 8)

  const gold = new THREE.MeshLambertMaterial({ color: 0xffb83a, emissive: 0xff8a20, emissiveIntensity: 0.5 })
  // A mesh of its own, since it turns while the pyramid stands still. The ray that points down
  // ends 2.55 under the centre, at 6.05, and so disappears into the pedestal.
  const sun = solid(sunRing(), gold)
  sun.position.y = 8.6
  group.add(sun)
  // The angle comes straight from the time and is not added up, so uneven frames cause no drift.
  site.animate = t => {
    sun.rotation.y = 0.5 * t
  }
}

/** From the ground to the top between two low walls. */
function addStair(b: Builder, clay: number): void {
  const steps = 16
  const rise = 6.4 / steps
  // The stair covers z 7 to 2.1, which is 4.9, where it meets the edge of the top tier.
  const tread = 4.9 / steps
  for (let i = 0; i < steps; i++) {
    const z = 7 - (i + 0.5) * tread
    // A step is two treads deep and set back by half a tread: its front stays at 7 - i * tread,
    // while its rear runs under the next step and leaves no gap.
    b.box(3, rise, 2 * tread, i % 2 ? 0xe6c896 : 0xdcbc88, 0, (i + 0.5) * rise, z - tread / 2)
  }
  const pitch = Math.atan2(6.4, 4.9)
  for (const side of [-1, 1]) {
    // As long as the stair's slope, about 8.06, and centred on it at z 4.55. The positive pitch
    // lowers the end towards the visitor.
    const wall = new THREE.BoxGeometry(0.4, 0.9, Math.hypot(6.4, 4.9))
    b.add(wall, clay, matrix(side * 1.7, 3.1, 4.55, pitch))
  }
}

/** Faces ±z, with a ray at every eighth of the circle. */
function sunRing(): Builder {
  const ring = new Builder().add(new THREE.TorusGeometry(1.6, 0.35, 8, 24))
  for (let i = 0; i < 8; i++) {
    // Moved out before it is turned, so the turn swings it around the ring. It spans 1.85 to 2.55
    // and so starts just inside the ring's outer edge at 1.95.
    const ray = new THREE.ConeGeometry(0.22, 0.7, 4).translate(0, 2.2, 0)
    ring.add(ray, null, matrix(0, 0, 0, 0, 0, (i * Math.PI) / 4))
  }
  return ring
}
