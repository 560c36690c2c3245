/** The shadow guild's research station: cold light, cages, and a machine that hums. */
import { cage, captureDevice } from '../../engine/buildings.ts'
import { times } from '../../engine/colour.ts'
import { matrix } from '../../engine/geometry.ts'
import { THREE } from '../../engine/three.ts'
import { type Draft, draft, type Visit } from './draft.ts'
import { bookPile, cup, table } from './furniture.ts'
import { doorway, poster } from './openings.ts'
import { block, type Prop, place } from './parts.ts'
import { room } from './room.ts'

const VIOLET = 0x7d4fa3
const ORANGE = 0xf0974f
const AMBER = 0xffc04a
const DARK = 0x3a3d45

/**
 * Fills a hall of 30 by 22 metres, 6 high. What keeps still is merged into the draft's parts; the
 * machine alone goes into the group as an object, since its light changes. Blocked areas are
 * entered by hand next to the things they belong to.
 */
export function station(visit: Visit): Draft {
  const d = draft('station', visit.id, 30, 22, 6)
  const { place: hall, solid } = d
  const { grid, group, animators } = hall
  d.exposure = { base: 1.35, full: 2.2 }
  room(d, { wall: 0x5a5d66, floor: 0x4a4d55, trim: VIOLET, floorKind: 'stone' })

  for (const [i, x] of [-11, -8, -5, -2].entries()) {
    // The cage goes straight into the merged parts, so of each cage only what lies inside is
    // recorded as a piece. The third one, at x = -5, is the empty one.
    solid.add(cage(), null, matrix(x, 0, -8))
    grid.block(x, -8, 0.9, 0.9)
    place(d, i === 2 ? emptied : bedding, x, -8)
  }
  const machine = captureDevice()
  const light = machine.userData['light'] as THREE.Mesh<THREE.BufferGeometry, THREE.MeshBasicMaterial>
  machine.position.set(8, 0, -6)
  machine.scale.setScalar(1.8)
  group.add(machine)
  // The opacity swings between 0.1 and 0.9, once in 2π / 7, or about 0.9, units of t. It needs the
  // light as a mesh of its own with a material to change.
  animators.push(t => {
    light.material.opacity = 0.5 + 0.4 * Math.sin(7 * t)
  })
  grid.block(8, -6, 1.6, 1.6)
  place(d, machineFloor, 8, -6)

  // The consoles stand along the right wall from z = -8 to 5.6 and face -x. Three colours go
  // round, so the fourth and fifth repeat the first two.
  for (let i = 0; i < 5; i++) {
    const z = -8 + 3.4 * i
    place(d, console([ORANGE, VIOLET, AMBER][i % 3]!), 13, z, -Math.PI / 2)
    grid.block(13, z, 0.7, 0.6)
  }
  place(d, table(3, 1.2, 0x7a7f8a), -6, 3)
  // The heights of 0.85 and 0.86 lift what was drawn from the origin up to the table top.
  place(d, bookPile(VIOLET, DARK, ORANGE), -6.9, 3, 0.4, 0.85)
  place(d, cup(ORANGE), -5.3, 3.2, 0, 0.85)
  place(d, plans, -6, 3, 0, 0.86)
  grid.block(-6, 3, 1.6, 0.7)

  for (const side of [-1, 1]) {
    // The walls are at 15 and -15. The turn depends on the side, so that the lit front of each rib
    // looks into the hall.
    for (let i = 0; i < 4; i++) place(d, rib, side * 14.9, -8 + 5.4 * i, (-side * Math.PI) / 2)
  }
  for (const z of [-6, 2]) place(d, tube(14), 0, z, 0, 5.6)
  // Each call sets down two barrels. The one blocked area, from -13.8 to -8.2, holds all four.
  for (const x of [-12.6, -9.5]) place(d, barrel, x, 8.6)
  grid.block(-11, 8.6, 2.8, 0.7)
  place(d, crates, 11.6, 8.8)
  grid.block(11.6, 8.8, 1.2, 0.9)
  place(d, pipes, 0, -10.9)
  place(d, floorLines, 0, 0)
  poster(d, 'Projekt Lichtspeicher', 0, 4, -10.85, 0, VIOLET)
  doorway(d, 11, DARK)

  hall.spawn.z = 9
  hall.exit.z = 10.5
  hall.music = 'guild'
  hall.light = 0xffd8c0
  hall.npcs.push(
    { id: 'g2_grunt2', role: 'grunt', trainer: 'g2_grunt2', x: -3, z: 2, ry: Math.PI / 2 },
    { id: 'g2_brix', role: 'brix', name: 'Brix', trainer: 'g2_brix', x: 6, z: -4, ry: 0 },
  )
  // Lies in front of the area that the machine blocks, which ends at z = -4.4, so that one can
  // reach it.
  hall.interact.push({
    id: 'machine',
    kind: 'machine',
    x: 8,
    z: -3.6,
    r: 2.6,
    label: 'Lichtspeicher-Maschine',
    prompt: 'Untersuchen',
  })
  return d
}

const bedding: Prop = ({ solid }) => {
  solid.cyl(0.55, 0.6, 0.1, 0xb89a5a, 0, 0.17, 0, 14, { jitter: 0.3 })
  solid.cyl(0.16, 0.12, 0.1, 0x8a8f99, 0.4, 0.18, 0.45, 12)
}

/** Somebody got out of this one. */
const emptied: Prop = ({ solid }) => {
  solid.cyl(0.55, 0.6, 0.1, 0xb89a5a, 0, 0.17, 0, 14, { jitter: 0.3 })
  // Two bars that were broken out lie on the floor in front of the cage: the last angle tips them
  // over, and 0.04 is just more than their radius. Adding x turns each a little differently.
  for (const x of [-0.1, 0.18])
    solid.add(
      new THREE.CylinderGeometry(0.035, 0.035, 1, 5),
      0x8a8f99,
      matrix(x, 0.04, 1.3, 0, 1.2 + x, Math.PI / 2),
    )
}

/** Cables run to the machine, and its light lies on the floor. */
const machineFloor: Prop = ({ solid, bright, lamps }) => {
  solid.cyl(2, 2.1, 0.05, DARK, 0, 0.025, 0, 28)
  for (let i = 0; i < 12; i++) {
    // The mark is moved out to 1.82 before it is turned, so twelve turns of 30 degrees make a
    // ring. Even ones glow in orange, odd ones are violet and take the light.
    const mark = new THREE.BoxGeometry(0.5, 0.02, 0.16).translate(0, 0, 1.82)
    ;(i % 2 ? solid : bright).add(mark, i % 2 ? VIOLET : ORANGE, matrix(0, 0.05, 0, 0, (i * Math.PI) / 6))
  }
  for (let i = 0; i < 3; i++) {
    // Each cable is an arc of 1.4 radians, laid flat; shifts and turns that grow with i keep the
    // three apart.
    const cable = new THREE.TorusGeometry(2.6, 0.07, 6, 18, 1.4).rotateX(Math.PI / 2)
    solid.add(
      cable,
      [0x2a2c33, VIOLET, 0x2a2c33][i]!,
      matrix(2.6 + 0.2 * i, 0.06, -0.5 - 0.3 * i, 0, 2.4 + 0.1 * i),
    )
  }
  lamps.push({ x: 0, y: 4.4, z: 0, colour: 0xff7a4a, power: 1.8, range: 8 })
}

const console =
  (lamp: number): Prop =>
  ({ solid, bright, lamps }) => {
    // The casing ends at z = 0.5. Screen and bars are set forward in steps of a centimetre, since
    // surfaces at the same depth would flicker.
    block(solid, 1.2, 2.4, 1, DARK, 0, 1.2, 0, 0, 0.08)
    block(solid, 1.1, 0.1, 0.5, 0x5a5d66, 0, 0.98, 0.62, 0, 0.03)
    bright.box(0.94, 0.6, 0.02, 0x181a26, 0, 1.66, 0.505)
    // Steps of two, modulo five, give five bars of different heights, and the last bits of the
    // colour shift their order. AMBER gives 2, 4, 1, 3, 0, so the first bar is 0.1 + 0.16 = 0.26
    // high.
    for (let i = 0; i < 5; i++)
      bright.box(0.12, 0.1 + 0.08 * ((i * 2 + (lamp & 3)) % 5), 0.02, lamp, -0.34 + 0.17 * i, 1.5, 0.515)
    for (let i = 0; i < 4; i++) bright.sphere(0.04, i % 2 ? lamp : 0x8a8f99, -0.3 + 0.2 * i, 1.05, 0.68)
    block(solid, 1, 0.3, 0.05, 0x5a5d66, 0, 0.5, 0.5)
    bright.box(1, 0.05, 0.02, lamp, 0, 2.2, 0.51)
    // Stands well in front of the casing, so that its light falls on the front and the floor.
    lamps.push({ x: 0, y: 1.7, z: 1.2, colour: lamp, power: 1.3, range: 4 })
  }

const plans: Prop = ({ solid }) => {
  // Paper and lines get no bevel. The lines reach from 0.009 to 0.015 and so stick out of the
  // sheet, which ends at 0.01.
  block(solid, 1, 0.01, 0.7, 0x3a5a9a, 0.2, 0.005, 0, 0.1, 0)
  for (let i = 0; i < 4; i++)
    block(solid, 0.7 - 0.1 * i, 0.006, 0.015, 0xdfe8ff, 0.2, 0.012, -0.2 + 0.13 * i, 0.1, 0)
  solid.add(
    new THREE.TorusGeometry(0.13, 0.008, 4, 20).rotateX(Math.PI / 2),
    0xdfe8ff,
    matrix(0.38, 0.014, 0.08),
  )
}

const rib: Prop = ({ solid, bright, lamps }) => {
  block(solid, 0.5, 5.6, 0.35, DARK, 0, 2.8, 0.1)
  bright.box(0.12, 1.6, 0.02, VIOLET, 0, 3.2, 0.285)
  lamps.push({ x: 0, y: 3.2, z: 0.9, colour: 0xa878e0, power: 1.4, range: 5 })
}

const tube =
  (length: number): Prop =>
  ({ solid, bright, lamps }) => {
    block(solid, length, 0.12, 0.5, DARK, 0, 0.06, 0)
    bright.box(length - 0.4, 0.06, 0.3, 0xfff0dc, 0, -0.02, 0)
    // Three lamps spread the light of a long tube: at 14 m they hang at -4.9, 0 and 4.9.
    for (const x of [-0.35, 0, 0.35])
      lamps.push({ x: x * length, y: -0.4, z: 0, colour: 0xffe6cc, power: 0.8, range: 9 })
  }

const barrel: Prop = ({ solid }) => {
  for (const [x, z] of [
    [-0.6, 0],
    [0.6, 0.1],
  ] as const) {
    solid.cyl(0.5, 0.5, 1.2, x < 0 ? ORANGE : 0x6a6e7a, x, 0.6, z, 18)
    for (const y of [0.12, 0.6, 1.1]) solid.cyl(0.53, 0.53, 0.06, DARK, x, y, z, 18)
  }
}

const crates: Prop = ({ solid }) => {
  // The third crate stands on the first, whose top is at 1: 1.35 less half of 0.7.
  for (const [x, y, z, size] of [
    [-0.6, 0.5, 0, 1],
    [0.55, 0.45, 0.1, 0.9],
    [-0.1, 1.35, 0, 0.7],
  ] as const) {
    block(solid, size, size, size, 0x6a6e7a, x, y, z, 0.2 * x)
    block(solid, size + 0.04, 0.14, size + 0.04, VIOLET, x, y, z, 0.2 * x)
  }
}

/** They lead from the door to the machine and to the cages. */
const floorLines: Prop = ({ solid, bright, lamps }) => {
  // Each row gives centre and size. The orange lines meet near x = 0.6, z = -7.4, the violet ones
  // near x = -0.6, z = -5.8.
  for (const [x, z, w, d, colour] of [
    [0.6, 1.2, 0.18, 17, ORANGE],
    [4.3, -7.4, 7.6, 0.18, ORANGE],
    [-0.6, 1.2, 0.18, 14, VIOLET],
    [-6.4, -5.8, 11.8, 0.18, VIOLET],
  ] as const) {
    block(bright, w, 0.02, d, times(colour, 0.85), x, 0.014, z, 0, 0)
  }
  for (let i = 0; i < 7; i++)
    lamps.push({ x: 0, y: 0.8, z: 8 - 2.4 * i, colour: i % 2 ? ORANGE : 0xa878e0, power: 0.5, range: 3.2 })
  // These bands end at 0.022 and the coloured lines at 0.024, so the lines stay visible where they
  // cross.
  for (const z of [-3, 5]) block(solid, 28, 0.02, 0.3, DARK, 0, 0.012, z, 0, 0)
  // the guild's sign
  solid.add(new THREE.RingGeometry(1.5, 1.75, 40).rotateX(-Math.PI / 2), VIOLET, matrix(0, 0.018, 6.2))
  // A ring of three segments is a triangle. It lies 0.002 above the round ring and fits inside it.
  solid.add(
    new THREE.RingGeometry(0.5, 1.2, 3).rotateX(-Math.PI / 2),
    ORANGE,
    matrix(0, 0.02, 6.2, 0, Math.PI / 6),
  )
}

const pipes: Prop = ({ solid }) => {
  for (const [i, y] of [0.7, 1.15, 4.9].entries()) {
    solid.add(
      new THREE.CylinderGeometry(0.12, 0.12, 29.6, 10).rotateZ(Math.PI / 2),
      [0x7a7f8a, ORANGE, 0x7a7f8a][i]!,
      matrix(0, y, 0.2),
    )
    // Seven sleeves, from x = -11 to 13, are wider than the pipe and so stand out from it.
    for (let x = -12; x <= 12; x += 4)
      solid.add(
        new THREE.CylinderGeometry(0.17, 0.17, 0.2, 10).rotateZ(Math.PI / 2),
        DARK,
        matrix(x + 1, y, 0.2),
      )
  }
}
