/** One small thing for each region that only its people would put on a shelf. Each fits into half a metre. */
import { mix, times } from '../../engine/colour.ts'
import { lumpy, matrix } from '../../engine/geometry.ts'
import { THREE } from '../../engine/three.ts'
import { leaves, WOOD } from './furniture.ts'
import { block, type Prop } from './parts.ts'

const GOLD = 0xe8b84a
const IRON = 0x4a4f58

const waterWheel: Prop = ({ solid }) => {
  block(solid, 0.44, 0.05, 0.26, WOOD, 0, 0.025, 0)
  block(solid, 0.16, 0.26, 0.2, 0xf3e3c3, -0.12, 0.17, 0)
  solid.add(new THREE.ConeGeometry(0.17, 0.14, 4).rotateY(Math.PI / 4), 0xd8664e, matrix(-0.12, 0.36, 0))
  solid.add(new THREE.TorusGeometry(0.12, 0.018, 6, 16), 0x6a4a30, matrix(0.09, 0.17, 0.05))
  for (let i = 0; i < 4; i++) {
    solid.add(
      new THREE.BoxGeometry(0.3, 0.02, 0.07),
      0x8a6444,
      matrix(0.09, 0.17, 0.05, 0, 0, (i * Math.PI) / 4),
    )
  }
}

const lighthouse: Prop = ({ solid, bright }) => {
  solid.add(
    lumpy(new THREE.DodecahedronGeometry(0.17, 1), 0.2, 4),
    0x9aa3a0,
    matrix(0, 0.05, 0, 0, 0, 0, 1, 0.5, 1),
  )
  for (let i = 0; i < 4; i++)
    solid.cyl(
      0.075 - 0.008 * i,
      0.083 - 0.008 * i,
      0.09,
      i % 2 ? 0xe05a4a : 0xffffff,
      0,
      0.15 + 0.09 * i,
      0,
      14,
    )
  bright.cyl(0.035, 0.035, 0.06, 0xfff0b0, 0, 0.5, 0, 10)
  solid.add(new THREE.ConeGeometry(0.07, 0.07, 12), 0xe05a4a, matrix(0, 0.565, 0))
}

const windmill: Prop = ({ solid }) => {
  solid.cyl(0.13, 0.15, 0.04, IRON, 0, 0.02, 0, 14)
  solid.cyl(0.018, 0.035, 0.44, 0xffffff, 0, 0.26, 0, 8)
  solid.sphere(0.04, 0xffffff, 0, 0.49, 0.02)
  for (let i = 0; i < 3; i++) {
    const blade = new THREE.SphereGeometry(0.13, 8, 5).scale(0.16, 1, 0.08).translate(0, 0.13, 0)
    solid.add(blade, 0xffe14d, matrix(0, 0.49, 0.06, 0, 0, 0.4 + (i * 2 * Math.PI) / 3))
  }
}

/** A small tree in a flat bowl. */
const bonsai =
  (crown: number): Prop =>
  ({ solid, leafy }) => {
    block(solid, 0.42, 0.1, 0.26, 0x4a6a7a, 0, 0.06, 0, 0, 0.04)
    solid.add(new THREE.CylinderGeometry(0.025, 0.045, 0.24, 7), 0x5a3c34, matrix(0.02, 0.2, 0, 0, 0, -0.35))
    leaves(leafy, 0.14, crown, 0.1, 0.36, 0, 2)
    leaves(leafy, 0.11, mix(crown, 0xffffff, 0.3), -0.08, 0.32, 0.03, 3)
    leaves(leafy, 0.08, times(crown, 0.92), 0.03, 0.46, -0.02, 4)
  }

const mushrooms: Prop = ({ solid }) => {
  solid.cyl(0.2, 0.22, 0.06, 0x6a4a30, 0, 0.03, 0, 12)
  for (const [x, h, r, colour] of [
    [0, 0.3, 0.14, 0xd8574a],
    [0.12, 0.18, 0.08, 0xe88a4a],
    [-0.12, 0.15, 0.07, 0xb6e05a],
  ] as const) {
    solid.cyl(0.3 * r, 0.4 * r, h, 0xf4ead4, x, 0.05 + h / 2, 0.3 * x, 9)
    solid.add(
      new THREE.SphereGeometry(r, 14, 7, 0, 7, 0, Math.PI / 2),
      colour,
      matrix(x, 0.03 + h, 0.3 * x, 0, 0, 0, 1, 0.8, 1),
    )
  }
}

const weatherVane: Prop = ({ solid }) => {
  solid.cyl(0.12, 0.14, 0.05, 0x7f868c, 0, 0.025, 0, 12)
  solid.cyl(0.012, 0.016, 0.44, IRON, 0, 0.26, 0, 6)
  solid.add(new THREE.BoxGeometry(0.36, 0.015, 0.015), GOLD, matrix(0, 0.4, 0, 0, 0.5))
  solid.add(
    new THREE.ConeGeometry(0.035, 0.09, 6).rotateZ(-Math.PI / 2).translate(0.2, 0, 0),
    GOLD,
    matrix(0, 0.4, 0, 0, 0.5),
  )
  for (let i = 0; i < 3; i++) {
    solid.add(
      new THREE.SphereGeometry(0.035, 8, 6).translate(0.12, 0, 0),
      0x9fd7ff,
      matrix(0, 0.49, 0, 0, 2.09 * i),
    )
  }
}

const volcano: Prop = ({ solid, bright }) => {
  solid.cyl(0.06, 0.21, 0.3, 0x4f4646, 0, 0.15, 0, 11, { jitter: 0.2 })
  bright.cyl(0.05, 0.05, 0.02, 0xffb04a, 0, 0.3, 0, 11)
  for (let i = 0; i < 3; i++)
    bright.add(
      new THREE.BoxGeometry(0.025, 0.2, 0.012).translate(0, 0, 0.115),
      0xff6a2a,
      matrix(0, 0.2, 0, 0, 0.3 + 2 * i).multiply(matrix(0, 0, 0, -0.45)),
    )
}

const telescope: Prop = ({ solid }) => {
  for (let i = 0; i < 3; i++) {
    solid.add(
      new THREE.CylinderGeometry(0.012, 0.015, 0.32, 6).rotateZ(0.45).translate(0.08, 0.14, 0),
      WOOD,
      matrix(0, 0, 0, 0, 2.09 * i),
    )
  }
  solid.add(new THREE.CylinderGeometry(0.045, 0.032, 0.26, 12), GOLD, matrix(0.06, 0.4, 0, 0, 0, -0.9))
  solid.add(new THREE.CylinderGeometry(0.026, 0.026, 0.16, 12), 0x47407a, matrix(-0.08, 0.29, 0, 0, 0, -0.9))
}

const reedBoat: Prop = ({ solid, bright }) => {
  solid.add(
    new THREE.SphereGeometry(0.22, 14, 7, 0, 7, Math.PI / 2, Math.PI / 2).scale(1, 0.55, 0.42),
    0x8a7a4a,
    matrix(0, 0.14, 0),
  )
  solid.cyl(0.012, 0.012, 0.28, WOOD, 0.12, 0.26, 0, 5)
  bright.sphere(0.05, 0xb8f0b8, 0.12, 0.38, 0, 1, 1.2, 1, 10)
  solid.cyl(0.055, 0.055, 0.015, 0x46402f, 0.12, 0.44, 0, 8)
}

const snowGlobe: Prop = ({ solid, bright }) => {
  solid.cyl(0.13, 0.16, 0.09, 0x5f4a3c, 0, 0.045, 0, 16)
  bright.sphere(0.16, 0xd8f0fa, 0, 0.21, 0, 1, 1, 1, 18)
  for (let i = 0; i < 3; i++)
    solid.add(
      new THREE.ConeGeometry(0.06 - 0.012 * i, 0.08, 8),
      0x3f6a5a,
      matrix(0.02, 0.16 + 0.05 * i, 0.125),
    )
  for (let i = 0; i < 7; i++)
    solid.sphere(0.012, 0xffffff, 0.1 * Math.sin(2 * i), 0.14 + 0.025 * i, 0.14 - 0.012 * (i % 4), 1, 1, 1, 5)
}

const nest: Prop = ({ solid }) => {
  for (let i = 0; i < 3; i++) {
    solid.add(
      new THREE.TorusGeometry(0.15 + 0.012 * i, 0.035, 6, 18).rotateX(Math.PI / 2),
      i % 2 ? 0x9a7a4a : 0x7a5a34,
      matrix(0, 0.04 + 0.045 * i, 0, 0.06 * i),
    )
  }
  solid.cyl(0.14, 0.12, 0.05, 0x8a6a3e, 0, 0.05, 0, 14)
  for (let i = 0; i < 3; i++)
    solid.sphere(
      0.055,
      [0xd6f07a, 0xbfe6e0, 0xf6e8c8][i]!,
      0.06 * Math.cos(2.1 * i),
      0.12,
      0.06 * Math.sin(2.1 * i),
      0.85,
      1.2,
      0.85,
      10,
    )
}

const drum: Prop = ({ solid }) => {
  solid.cyl(0.17, 0.13, 0.28, 0xa8452f, 0, 0.14, 0, 14)
  solid.cyl(0.18, 0.18, 0.05, 0xe6c795, 0, 0.29, 0, 14)
  for (let i = 0; i < 8; i++) {
    solid.add(
      new THREE.BoxGeometry(0.014, 0.27, 0.014).translate(0, 0, 0.16),
      0xffd24a,
      matrix(0, 0.15, 0, 0, 0.785 * i, i % 2 ? 0.3 : -0.3),
    )
  }
}

const crystals =
  (colour: number): Prop =>
  ({ solid }) => {
    solid.add(
      lumpy(new THREE.DodecahedronGeometry(0.17, 1), 0.25, 3),
      0x6e6590,
      matrix(0, 0.04, 0, 0, 0, 0, 1, 0.45, 1),
    )
    for (let i = 0; i < 5; i++) {
      const shard = new THREE.CylinderGeometry(0.001, 0.05, 0.3 - 0.035 * i, 5).translate(0, 0.14, 0)
      solid.add(
        shard,
        mix(colour, 0xffffff, 0.14 * i),
        matrix(0, 0.06, 0, 0, 1.9 * i).multiply(matrix(0, 0, 0, 0.14 * i)),
      )
    }
  }

const moonLamp: Prop = ({ solid, bright }) => {
  solid.cyl(0.12, 0.14, 0.05, 0x6a7398, 0, 0.025, 0, 14)
  solid.cyl(0.014, 0.014, 0.12, 0xc8d0e8, 0, 0.1, 0, 6)
  const crescent = new THREE.TorusGeometry(0.13, 0.045, 8, 20, Math.PI * 1.25)
  bright.add(crescent, 0xf0f2ff, matrix(0, 0.3, 0, 0, 0, 1.1))
}

const sundial: Prop = ({ solid }) => {
  solid.cyl(0.09, 0.12, 0.2, 0xf0cfa0, 0, 0.1, 0, 12)
  solid.cyl(0.2, 0.2, 0.04, 0xe8b070, 0, 0.22, 0, 20)
  solid.add(new THREE.ConeGeometry(0.11, 0.18, 3).scale(0.14, 1, 1), GOLD, matrix(0, 0.32, 0))
  for (let i = 0; i < 8; i++)
    solid.add(
      new THREE.BoxGeometry(0.05, 0.012, 0.014).translate(0.15, 0, 0),
      0x8a4426,
      matrix(0, 0.245, 0, 0, 0.785 * i),
    )
}

const cloud: Prop = ({ solid }) => {
  solid.cyl(0.11, 0.13, 0.04, GOLD, 0, 0.02, 0, 14)
  solid.cyl(0.012, 0.012, 0.2, GOLD, 0, 0.13, 0, 6)
  for (const [x, y, r] of [
    [0, 0.33, 0.12],
    [0.14, 0.29, 0.09],
    [-0.14, 0.3, 0.085],
  ] as const) {
    solid.sphere(r, 0xffffff, x, y, 0, 1.1, 0.85, 0.9, 12)
  }
  for (const side of [-1, 1])
    solid.add(
      new THREE.SphereGeometry(0.1, 8, 6).scale(1.2, 0.3, 0.15),
      GOLD,
      matrix(0.26 * side, 0.38, 0, 0, 0, 0.6 * side),
    )
}

/** By region. */
export const KEEPSAKES: readonly Prop[] = [
  waterWheel,
  lighthouse,
  windmill,
  bonsai(0xf7b3cc),
  mushrooms,
  weatherVane,
  volcano,
  telescope,
  reedBoat,
  snowGlobe,
  nest,
  drum,
  crystals(0xc79bff),
  moonLamp,
  sundial,
  cloud,
]
