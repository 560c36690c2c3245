/** Arenas of fire, wind and lightning. */
import { mix, times } from '../../../engine/colour.ts'
import { lumpy, matrix } from '../../../engine/geometry.ts'
import { THREE } from '../../../engine/three.ts'
import { moving } from '../draft.ts'
import { block, type Prop, place } from '../parts.ts'
import {
  besideDoor,
  besideLeader,
  channel,
  type Hall,
  lamp,
  onStands,
  onWalls,
  scattered,
  type Theme,
  tree,
} from './hall.ts'

const STEEL = 0x7a8494
const DARK = 0x3a3f4a
const COPPER = 0xc87a4a

const coil =
  (s: number): Prop =>
  ({ solid, bright, lamps }) => {
    solid.cyl(0.5 * s, 0.62 * s, 0.3 * s, DARK, 0, 0.15 * s, 0, 16)
    solid.cyl(0.16 * s, 0.2 * s, 1.6 * s, 0xe8e0d0, 0, 1.1 * s, 0, 12)
    for (let i = 0; i < 7; i++)
      solid.add(
        new THREE.TorusGeometry((0.36 - 0.02 * i) * s, 0.055 * s, 6, 18).rotateX(Math.PI / 2),
        COPPER,
        matrix(0, (0.45 + 0.2 * i) * s, 0),
      )
    bright.sphere(0.27 * s, 0xfff2a0, 0, 2.1 * s, 0, 1, 1, 1, 16)
    for (let i = 0; i < 4; i++)
      bright.add(
        bolt(0.8 * s),
        0xfffbd8,
        matrix(0, 2.1 * s, 0, 0, 1.6 * i).multiply(matrix(0, 0, 0, 0.5 + 0.3 * i)),
      )
    lamps.push(lamp(0xffe890, 0.7, 4.5, 2.1 * s, 0.4))
  }

/** A flash that starts at the origin and runs upwards. */
function bolt(length: number): THREE.BufferGeometry {
  const w = 0.05 * length
  const x = [0, 0.13, -0.05, 0.1, 0].map(side => side * length)
  const outline = [
    ...x.map((at, i) => [at - w, (i / 4) * length]),
    ...x.map((at, i) => [at + w, (i / 4) * length]).reverse(),
  ]
  const shape = new THREE.Shape(outline.map(([at, y]) => new THREE.Vector2(at, y)))
  return new THREE.ExtrudeGeometry(shape, { depth: 0.02, bevelEnabled: false })
}

const gear =
  (r: number, colour: number): Prop =>
  ({ solid }) => {
    const disc = (radius: number, depth: number) =>
      new THREE.CylinderGeometry(radius, radius, depth, 24).rotateX(Math.PI / 2)
    solid.add(new THREE.TorusGeometry(0.72 * r, 0.16 * r, 6, 28), colour)
    solid.add(disc(0.26 * r, 0.3), times(colour, 0.8))
    for (let i = 0; i < 12; i++)
      solid.add(
        new THREE.BoxGeometry(0.2 * r, 0.26 * r, 0.2).translate(0, 0.94 * r, 0),
        colour,
        matrix(0, 0, 0, 0, 0, (i * Math.PI) / 6),
      )
    for (let i = 0; i < 3; i++)
      solid.add(
        new THREE.BoxGeometry(0.14 * r, 1.3 * r, 0.14),
        colour,
        matrix(0, 0, 0, 0, 0, (i * Math.PI) / 3),
      )
  }

/** Turns something on a side wall at `speed` radians a second. */
function turning({ d }: Hall, prop: Prop, side: number, y: number, z: number, speed: number): void {
  const wheel = moving(d, prop)
  wheel.position.set(12.75 * side, y, z)
  wheel.rotation.order = 'YXZ'
  wheel.rotation.y = (-side * Math.PI) / 2
  d.place.animators.push(t => {
    wheel.rotation.z = speed * t
  })
}

const hazardStrip: Prop = ({ solid }) => {
  for (let i = 0; i < 34; i++)
    solid.add(
      new THREE.BoxGeometry(0.5, 0.02, 0.5),
      i % 2 ? 0xffd93a : DARK,
      matrix(0, 0.03, i - 16.5, 0, 0.4),
    )
}

const bulb: Prop = ({ solid, bright, lamps }) => {
  solid.cyl(0.13, 0.13, 0.24, COPPER, 0, 0.3, 0.4, 12)
  bright.sphere(0.22, 0xfff0b0, 0, 0.02, 0.4, 1, 1.15, 1, 14)
  solid.add(new THREE.TorusGeometry(0.3, 0.03, 5, 10, Math.PI), DARK, matrix(0, 0.42, 0.2, 0, Math.PI / 2))
  lamps.push(lamp(0xffe6a0, 0.6, 4, 0, 0.8))
}

export const generator: Theme = hall => {
  for (const side of [-1, 1]) place(hall.d, hazardStrip, 10.72 * side, 0)
  onStands(hall, 9, i => (i % 2 ? coil(0.62) : battery))
  onWalls(hall, 8, 3.4, () => bulb)
  for (const side of [-1, 1]) {
    turning(hall, gear(1.7, COPPER), side, 6.2, -6, 0.4 * side)
    turning(hall, gear(1.15, STEEL), side, 5, -3.65, -0.59 * side)
    turning(hall, gear(1.4, STEEL), side, 6, 7, 0.5 * side)
  }
  besideLeader(hall, 1, () => coil(1.6))
  besideDoor(hall, 0.8, () => coil(0.9))
}

const battery: Prop = ({ solid, bright }) => {
  block(solid, 1.3, 0.9, 0.7, STEEL, 0, 0.45, 0)
  for (const [i, x] of [-0.36, 0, 0.36].entries()) {
    solid.cyl(0.13, 0.13, 0.2, COPPER, x, 1, 0, 12)
    bright.box(0.16, 0.5 - 0.12 * i, 0.02, [0x8af07a, 0xffe14d, 0xff9a4a][i]!, x, 0.3 + 0.25 - 0.06 * i, 0.36)
  }
}

const fan: Prop = ({ solid }) => {
  for (let i = 0; i < 5; i++) {
    const blade = new THREE.SphereGeometry(0.8, 8, 5).scale(0.36, 1, 0.06).rotateY(0.5).translate(0, 0.95, 0)
    solid.add(blade, i % 2 ? 0xdfeaf2 : 0x9fd7ff, matrix(0, 0, 0, 0, 0, 1.2566 * i))
  }
  solid.sphere(0.3, STEEL, 0, 0, 0.05, 1, 1, 0.6, 14)
}

const fanFrame: Prop = ({ solid, haze }) => {
  solid.add(new THREE.TorusGeometry(2, 0.2, 8, 36), 0x5a6a78, matrix(0, 0, 0.2))
  solid.add(new THREE.CircleGeometry(1.9, 32), 0x2a343e, matrix(0, 0, 0.06))
  // the wind itself
  for (let i = 0; i < 5; i++)
    haze.add(
      new THREE.PlaneGeometry(0.05, 3.2 - 0.3 * i).rotateX(Math.PI / 2),
      0x28343c,
      matrix(0.6 * (i - 2), 0.5 * Math.sin(2 * i), 2.2),
    )
}

const windsock: Prop = ({ solid }) => {
  solid.cyl(0.04, 0.05, 2.6, 0xffffff, 0, 1.3, 0, 8)
  for (let i = 0; i < 5; i++) {
    const r = 0.26 - 0.035 * i
    const ring = new THREE.CylinderGeometry(r - 0.035, r, 0.34, 12).rotateX(Math.PI / 2)
    solid.add(ring, i % 2 ? 0xffffff : 0xff7a4a, matrix(0, 2.5 - 0.03 * i * i, 0.2 + 0.33 * i, 0.08 * i))
  }
}

export const windTunnel: Theme = hall => {
  channel(hall, 0x8a98a4)
  for (const side of [-1, 1]) {
    for (const [i, z] of [-9, 0, 9].entries()) {
      place(hall.d, fanFrame, 12.95 * side, z, (-side * Math.PI) / 2, 5.4)
      turning(hall, fan, side, 5.4, z, (2.2 + 0.3 * i) * side)
    }
  }
  onStands(hall, 9, i => (i % 2 ? windsock : undefined))
  besideLeader(hall, 0.9, () => pinwheelTree)
  besideDoor(hall, 0.7, () => windsock)
  scattered(hall, 20, i => ({ solid }) => {
    for (let k = 0; k < 3; k++)
      solid.add(
        new THREE.TorusGeometry(0.5 + 0.2 * k, 0.03, 4, 14, 1.5).rotateX(Math.PI / 2),
        i % 2 ? 0xb8d8ea : 0xe8f2f8,
        matrix(0, 0.015, 0, 0, 0.6 * k),
      )
  })
}

const pinwheelTree: Prop = ({ solid }) => {
  solid.cyl(0.08, 0.14, 4, 0xffffff, 0, 2, 0, 10)
  for (const [i, [x, y]] of (
    [
      [0, 4.1],
      [-0.9, 3.1],
      [0.95, 2.8],
      [-0.7, 1.9],
    ] as const
  ).entries()) {
    solid.add(
      new THREE.CylinderGeometry(0.03, 0.03, Math.abs(x) + 0.1, 6).rotateZ(Math.PI / 2),
      0xffffff,
      matrix(x / 2, y - 0.06, 0),
    )
    for (let k = 0; k < 6; k++) {
      const sail = new THREE.CircleGeometry(0.46, 3, 0, Math.PI / 2).translate(0.02, 0.02, 0.14)
      solid.add(
        sail,
        [0xff7a6a, 0x9fd7ff, 0xffd25a, 0x8ad08a][(i + (k % 2)) % 4]!,
        matrix(x, y, 0, 0, 0, 0.4 * i + (k * Math.PI) / 3),
      )
    }
  }
}

const anvil: Prop = ({ solid }) => {
  solid.cyl(0.36, 0.42, 0.5, 0x6a4a34, 0, 0.25, 0, 12)
  block(solid, 0.46, 0.2, 0.3, DARK, 0, 0.6, 0)
  block(solid, 0.9, 0.2, 0.36, 0x5a606c, 0, 0.8, 0)
  solid.add(new THREE.ConeGeometry(0.12, 0.42, 10).rotateZ(-Math.PI / 2), 0x5a606c, matrix(0.62, 0.82, 0))
  solid.add(new THREE.CylinderGeometry(0.03, 0.03, 0.62, 6), 0x9a6a44, matrix(-0.1, 1.02, 0.04, 0, 0, 1.2))
  block(solid, 0.16, 0.24, 0.16, STEEL, 0.2, 1.12, 0.04, 0, 0.03)
}

/** A mouth in the wall with embers in it. */
const furnace: Prop = ({ solid, bright, lamps }) => {
  for (let i = 0; i < 9; i++) {
    const angle = (i / 8) * Math.PI
    solid.add(
      new THREE.BoxGeometry(0.5, 0.62, 0.5),
      times(0x8a6a5a, 0.85 + 0.1 * (i % 3)),
      matrix(1.25 * Math.cos(angle), 1.1 + 1.25 * Math.sin(angle), 0.16, 0, 0, angle),
    )
  }
  for (const side of [-1, 1]) block(solid, 0.62, 1.2, 0.5, 0x7a5a4c, 1.25 * side, 0.55, 0.16)
  bright.add(new THREE.CircleGeometry(1.02, 20, 0, Math.PI), 0xff8a2a, matrix(0, 1.1, 0.1))
  bright.add(new THREE.PlaneGeometry(2.04, 1.1), 0xff7a1a, matrix(0, 0.55, 0.1))
  bright.add(new THREE.CircleGeometry(0.66, 18, 0, Math.PI).scale(1, 1.3, 1), 0xffc85a, matrix(0, 0.5, 0.13))
  bright.add(new THREE.CircleGeometry(0.36, 14, 0, Math.PI).scale(1, 1.5, 1), 0xfff0b0, matrix(0, 0.4, 0.15))
  lamps.push(lamp(0xff8a3a, 1.3, 6.5, 1.2, 1.2))
}

function flames(hall: Hall, x: number, y: number, z: number, s: number): void {
  const fire = moving(hall.d, ({ bright }) => {
    for (const [r, h, colour] of [
      [0.34, 0.95, 0xff7a1a],
      [0.24, 0.7, 0xffb03a],
      [0.13, 0.42, 0xfff0a8],
    ] as const) {
      bright.add(new THREE.SphereGeometry(r, 10, 8).scale(1, 0.7, 1), colour, matrix(0, 0.2, 0))
      bright.add(new THREE.ConeGeometry(0.9 * r, h, 9), colour, matrix(0, 0.28 + h / 2, 0.4 * (0.34 - r)))
    }
  })
  fire.position.set(x, y, z)
  hall.d.place.animators.push(t => {
    const sway = Math.sin(9 * t + 3 * x + z)
    fire.scale.set(s * (1 - 0.05 * sway), s * (1 + 0.12 * sway + 0.06 * Math.sin(17 * t + z)), s)
  })
}

const brazier: Prop = ({ solid, lamps }) => {
  solid.cyl(0.5, 0.32, 0.5, DARK, 0, 1.05, 0, 14)
  solid.cyl(0.54, 0.54, 0.08, COPPER, 0, 1.3, 0, 14)
  for (let i = 0; i < 3; i++)
    solid.add(
      new THREE.CylinderGeometry(0.05, 0.06, 1.1, 6).rotateX(0.25).translate(0, 0.5, 0.34),
      DARK,
      matrix(0, 0, 0, 0, 2.09 * i),
    )
  lamps.push(lamp(0xff9a4a, 1, 6, 1.8, 0))
}

export const smithy: Theme = hall => {
  channel(hall, 0xff7a2a, 0.75)
  onStands(hall, 7, i => (i % 2 ? anvil : lavaRock))
  onWalls(hall, 4, 2, () => furnace)
  besideLeader(hall, 0.9, () => brazier)
  besideDoor(hall, 0.8, () => brazier)
  for (const side of [-1, 1]) {
    flames(hall, 9 * side, 1.25, -17.6, 1.2)
    flames(hall, 8.6 * side, 1.25, 18, 1)
  }
  scattered(hall, 16, i => ({ solid }) => {
    solid.add(
      new THREE.CircleGeometry(0.5, 7).rotateX(-Math.PI / 2),
      times(0x5a4640, 0.8 + 0.1 * (i % 4)),
      matrix(0, 0.016, 0, 0, 0, 0, 1.3, 1, 0.8),
    )
  })
}

const lavaRock: Prop = ({ solid, bright }) => {
  solid.add(
    lumpy(new THREE.DodecahedronGeometry(0.7, 1), 0.25, 6, false),
    0x4f4646,
    matrix(0, 0.35, 0, 0, 1, 0, 1.2, 1, 1),
    { shade: 0.3 },
  )
  for (let i = 0; i < 3; i++)
    bright.add(
      new THREE.BoxGeometry(0.05, 0.5, 0.05),
      0xff7a2a,
      matrix(0.3 * (i - 1), 0.45, 0.62 - 0.1 * Math.abs(i - 1), -0.3, 0, 0.4 * (i - 1)),
    )
}

const lightningRod =
  (h: number): Prop =>
  ({ solid, bright, lamps }) => {
    solid.cyl(0.3, 0.42, 0.4, 0x94705a, 0, 0.2, 0, 10)
    solid.cyl(0.045, 0.08, h, COPPER, 0, h / 2, 0, 8)
    for (let i = 0; i < 3; i++)
      solid.add(
        new THREE.TorusGeometry(0.26 - 0.05 * i, 0.035, 6, 16).rotateX(Math.PI / 2),
        COPPER,
        matrix(0, h - 0.85 + 0.3 * i, 0),
      )
    bright.sphere(0.13, 0xfff4b0, 0, h + 0.05, 0, 1, 1, 1, 12)
    for (let i = 0; i < 3; i++)
      bright.add(bolt(1), 0xfff8c8, matrix(0, h, 0, 0, 2.1 * i).multiply(matrix(0, 0, 0, 0.9)))
    lamps.push(lamp(0xffe9a0, 0.7, 5, h, 0.4))
  }

const bigDrum: Prop = ({ solid }) => {
  solid.cyl(0.7, 0.52, 1, 0xa8452f, 0, 0.55, 0, 20)
  solid.cyl(0.74, 0.74, 0.12, 0xf0dcb0, 0, 1.08, 0, 20)
  for (let i = 0; i < 14; i++)
    solid.add(
      new THREE.BoxGeometry(0.04, 0.98, 0.04).rotateZ(i % 2 ? 0.24 : -0.24).translate(0, 0.55, 0.63),
      0xffd24a,
      matrix(0, 0, 0, 0, 0.449 * i),
    )
}

/** Cloth with a flash on it. */
const stormCloth: Prop = ({ solid, bright }) => {
  solid.add(
    new THREE.CylinderGeometry(0.05, 0.05, 2.6, 8).rotateZ(Math.PI / 2),
    0x6a3f28,
    matrix(0, 3.1, 0.12),
  )
  block(solid, 2.2, 3, 0.06, 0xb8502f, 0, 1.6, 0.1)
  for (const y of [0.24, 2.84]) block(solid, 2.2, 0.2, 0.08, 0xe6c795, 0, y, 0.1)
  bright.add(bolt(1.9), 0xffe27a, matrix(-0.05, 0.6, 0.15))
}

export const stormSteppe: Theme = hall => {
  channel(hall, 0xd8b060)
  onStands(hall, 9, i => [tree(hall, 'acacia', 0.62), bigDrum, lightningRod(2.4), bigDrum][i % 4])
  onWalls(hall, 5, 2.9, () => stormCloth)
  besideLeader(hall, 0.8, () => lightningRod(5.2))
  besideDoor(hall, 0.9, () => bigDrum)
  scattered(hall, 26, i => ({ solid }) => {
    solid.add(
      new THREE.CircleGeometry(0.55, 8).rotateX(-Math.PI / 2),
      mix(0xd8b470, 0xb57f4b, 0.2 * (i % 4)),
      matrix(0, 0.016, 0, 0, 0, 0, 1.4, 1, 0.7),
    )
  })
}
