/** The heal centre: where every journey rests. */
import { matrix } from '../../engine/geometry.ts'
import { glowMaterial } from '../../engine/materials.ts'
import { signTexture } from '../../engine/textures.ts'
import { THREE } from '../../engine/three.ts'
import { type Draft, draft, type Visit } from './draft.ts'
import { bookPile, cup, journal, plant, rug, sofa, table } from './furniture.ts'
import { pendant, wallLamp } from './lamps.ts'
import { entrance, poster, viewFor, windowOn } from './openings.ts'
import { block, type Prop, place } from './parts.ts'
import { panelling, room } from './room.ts'

const TRIM = 0xe0566e
const CREAM = 0xfff6ee
const STEEL = 0xb8c4cc

export function healCentre(visit: Visit): Draft {
  const d = draft('heal', visit.id, 18, 13)
  const { grid, npcs, interact } = d.place
  room(d, { wall: 0xfff4f0, floor: 0xf4e6e8, trim: TRIM })

  panelling(d, 0xf8dcdc)

  place(d, reception, 0, -3.6)
  grid.block(0, -3.6, 4.3, 0.9)
  place(d, healer, 2.5, -4.4)
  grid.block(2.5, -4.5, 0.9, 0.6)
  const glow = new THREE.Mesh(new THREE.SphereGeometry(0.9, 20, 14), glowMaterial(0xffb0c0, 0))
  glow.position.set(2.5, 2.4, -4.4)
  d.place.group.add(glow)
  d.place.healGlow = glow

  place(d, storage, -7.6, -5.6)
  grid.block(-7.6, -5.6, 0.7, 0.5)
  place(d, desk(0xb98a5c), 7.4, -5.4)
  place(d, journal, 7.4, -5.25, 0, 1.02)
  grid.block(7.4, -5.4, 0.7, 0.5)

  for (const side of [-1, 1]) {
    place(d, sofa(0x6aa8e8), side * 5.5, 3.2, Math.PI)
    grid.block(side * 5.5, 3.2, 1.2, 0.6)
    for (const z of [5.4, -2]) {
      place(d, plant, side * 8.2, z, side)
      grid.block(side * 8.2, z, 0.4, 0.4)
    }
  }
  // beside a sofa, where nobody walks into it on the way to the counter
  place(d, table(1.4, 0.9), 3.3, 3.3)
  place(d, bookPile(0x6aa8e8, 0xf2c94a, 0xe0566e), 2.95, 3.25, 0.3, 0.85)
  place(d, cup(0xffffff), 3.6, 3.4, 0, 0.85)
  grid.block(3.3, 3.3, 0.8, 0.5)

  place(d, counter(0x3e8fd8), -5.5, 1.4)
  grid.block(-5.5, 1.4, 0.85, 0.45)
  poster(d, '✈ Flugtaxi', -5.5, 2.9, -6.4, 0, 0x3e8fd8)
  place(d, counter(0xf2c94a), 5.5, 1.2)
  place(d, plant, 6, 1.15, 0, 1.05, 0.4)
  grid.block(5.5, 1.2, 0.85, 0.45)
  addWheel(d)
  place(d, towerTerminal, 8.4, 0.2, -Math.PI / 2)
  grid.block(8.4, 0.2, 0.55, 0.55)
  poster(d, '🗼 Kampfturm', 8.9, 2.9, 0.2, -Math.PI / 2, 0x5a4f9e)
  poster(d, `Heilzentrum ${visit.region.town}`, 0, 3.2, -6.39, 0, 0xd84f68)

  const view = viewFor(visit)
  for (const x of [-2.7, 5]) place(d, windowOn(view, 1.9, 1.5, CREAM, 0xf6a8b4), x, -6.42, 0, 1.2)
  for (const side of [-1, 1]) {
    for (const z of [-3.6, 3.4])
      place(d, windowOn(view, 1.9, 1.5, CREAM, 0xf6a8b4, 1.3), side * 8.95, z, (-side * Math.PI) / 2, 1.3)
  }
  place(d, rug(0xf08a9a, 1.9), 0, 0.4)
  for (const x of [-4, 4]) place(d, pendant(0xf08a9a, 4.1), x, -2.6)
  for (const x of [-6.1, 6.6]) place(d, wallLamp(), x, -6.4, 0, 2.2)
  entrance(d, visit)

  Object.assign(d.place.spawn, { z: 4.9 })
  d.place.exit.z = 6
  npcs.push(
    { id: 'nurse', role: 'nurse', name: 'Schwester Hanna', x: 0, z: -4.9, ry: 0 },
    { id: 'daycare', role: 'haendler', name: 'Wirtin Ilse', x: 5.5, z: 0.2, ry: 0 },
  )
  // biome-ignore format: one thing a line
  interact.push(
    { id: 'counter', kind: 'heal', x: 0, z: -2.5, r: 1.8, label: 'Rezeption', prompt: 'Heilen' },
    { id: 'pc', kind: 'pc', x: -7.6, z: -4.6, r: 1.6, label: 'Pukari-Lager', prompt: 'Lager' },
    { id: 'savebook', kind: 'save', x: 7.4, z: -4.4, r: 1.6, label: 'Reisetagebuch', prompt: 'Speichern' },
    { id: 'travel', kind: 'travel', x: -5.5, z: 2, r: 1.6, label: 'Flugtaxi-Schalter', prompt: 'Reisen' },
    { id: 'daycare', kind: 'daycare', x: 5.5, z: 2, r: 1.6, label: 'Pension', prompt: 'Pension' },
    { id: 'wheel', kind: 'wheel', x: -7.7, z: 0.2, r: 1.5, label: 'Glücksrad', prompt: 'Drehen' },
    { id: 'tower', kind: 'tower', x: 7.4, z: 0.2, r: 1.5, label: 'Kampfturm-Terminal', prompt: 'Turm' },
  )
  return d
}

const reception: Prop = ({ solid, bright }) => {
  block(solid, 8, 1, 1.4, CREAM, 0, 0.55, 0, 0, 0.12)
  block(solid, 8.2, 0.14, 1.6, TRIM, 0, 1.08, 0, 0, 0.06)
  block(solid, 8.05, 0.14, 1.45, TRIM, 0, 0.09, 0)
  // a heart on the front
  for (const side of [-1, 1]) solid.sphere(0.17, TRIM, side * 0.14, 0.72, 0.7, 1, 1, 0.35, 14)
  solid.add(
    new THREE.ConeGeometry(0.29, 0.4, 14).rotateX(Math.PI).scale(1, 1, 0.22),
    TRIM,
    matrix(0, 0.46, 0.71),
  )
  for (const x of [-3, -1.8, 1.8, 3]) block(solid, 0.9, 0.6, 0.05, 0xfde4e4, x, 0.6, 0.7, 0, 0.03)
  // bell, flowers and a screen
  solid.cyl(0.12, 0.12, 0.03, 0x8a6444, -0.9, 1.17, 0.35, 14)
  solid.add(
    new THREE.SphereGeometry(0.1, 14, 7, 0, 2 * Math.PI, 0, Math.PI / 2),
    0xf2c46a,
    matrix(-0.9, 1.18, 0.35),
  )
  solid.cyl(0.09, 0.07, 0.24, 0x7fc0d8, -2.6, 1.27, 0.1, 12)
  for (let i = 0; i < 6; i++) {
    solid.sphere(
      0.085,
      [0xffd25a, 0xf47a8a, 0xffffff][i % 3]!,
      -2.6 + 0.13 * Math.cos(1.05 * i),
      1.52 + 0.05 * (i % 2),
      0.1 + 0.13 * Math.sin(1.05 * i),
    )
  }
  block(solid, 0.9, 0.6, 0.07, 0x4a5560, -3.4, 1.55, -0.1, Math.PI, 0.03)
  bright.box(0.78, 0.48, 0.02, 0x9fe0ff, -3.4, 1.55, -0.145)
}

/** Six capsules rest in its bowl. */
const healer: Prop = ({ solid, bright }) => {
  block(solid, 1.7, 0.34, 1, STEEL, 0, 1.3, 0, 0, 0.1)
  block(solid, 1.5, 0.06, 0.8, 0x5a6a78, 0, 1.48, 0, 0, 0.03)
  for (const [i, x] of [-0.45, 0, 0.45].entries()) {
    for (const z of [-0.2, 0.2]) {
      solid.sphere(0.13, 0xe9523f, x, 1.58, z, 1, 1, 1, 14)
      solid.cyl(0.135, 0.135, 0.03, 0x2e3446, x, 1.57, z, 14)
      bright.sphere(0.03, 0x9ff0ff, x, 1.58, z + 0.13)
    }
    bright.box(0.16, 0.05, 0.02, [0x7df0a0, 0xffe08a, 0x7df0a0][i]!, x, 1.3, 0.505)
  }
  for (const side of [-1, 1]) {
    solid.add(
      new THREE.TorusGeometry(0.62, 0.05, 8, 18, Math.PI),
      0xf3f6f8,
      matrix(side * 0.72, 1.46, 0, 0, Math.PI / 2, 0, 0.7),
    )
  }
  solid.cyl(0.24, 0.3, 0.12, 0xf3f6f8, 0, 2, -0.42, 16)
}

const storage: Prop = ({ solid, bright }) => {
  block(solid, 1.3, 1, 0.8, 0xdfe6ea, 0, 0.5, 0, 0, 0.08)
  block(solid, 1.36, 0.1, 0.9, 0x5d7f99, 0, 1.03, 0)
  block(solid, 1.2, 0.85, 0.14, 0x45525e, 0, 1.62, -0.18, 0, 0.06)
  bright.box(1.05, 0.7, 0.03, 0x2f7fd8, 0, 1.62, -0.1)
  for (let i = 0; i < 6; i++) {
    bright.box(
      0.24,
      0.2,
      0.01,
      i === 1 ? 0xffe08a : 0x8fd0ff,
      -0.32 + 0.32 * (i % 3),
      1.76 - 0.28 * Math.floor(i / 3),
      -0.08,
    )
  }
  solid.cyl(0.06, 0.1, 0.2, 0x45525e, 0, 1.15, -0.18, 10)
  block(solid, 0.8, 0.04, 0.28, 0xf6f8fa, 0, 1.1, 0.22, 0, 0.02)
}

const desk =
  (colour: number): Prop =>
  ({ solid }) => {
    block(solid, 1.4, 0.09, 0.9, colour, 0, 0.97, 0)
    for (const side of [-1, 1]) block(solid, 0.12, 0.95, 0.8, colour, side * 0.6, 0.47, 0)
    block(solid, 1.2, 0.5, 0.06, 0xa07448, 0, 0.68, -0.3)
    solid.cyl(0.05, 0.05, 0.12, 0x2f4c66, 0.5, 1.08, -0.25, 10)
    solid.add(
      new THREE.ConeGeometry(0.04, 0.42, 4).scale(1, 1, 0.3),
      0xffffff,
      matrix(0.52, 1.3, -0.25, 0, 0, -0.25),
    )
  }

/** For somebody who offers a service. */
const counter =
  (colour: number): Prop =>
  ({ solid }) => {
    block(solid, 1.54, 0.95, 0.76, colour, 0, 0.48, 0, 0, 0.1)
    block(solid, 1.68, 0.1, 0.88, CREAM, 0, 1, 0)
    block(solid, 1.2, 0.5, 0.05, CREAM, 0, 0.5, 0.38, 0, 0.03)
  }

const towerTerminal: Prop = ({ solid, bright }) => {
  block(solid, 0.9, 1.2, 0.7, 0x5a4f9e, 0, 0.6, 0, 0, 0.1)
  block(solid, 1, 0.9, 0.16, 0x3a3566, 0, 1.6, -0.1, 0, 0.06)
  bright.box(0.82, 0.72, 0.03, 0x241f4a, 0, 1.6, -0.01)
  for (let i = 0; i < 4; i++)
    bright.box(
      0.44 - 0.09 * i,
      0.12,
      0.02,
      [0xffd25a, 0xff9f6a, 0xf06a9a, 0xb88aff][i]!,
      0,
      1.34 + 0.15 * i,
      0.01,
    )
  bright.sphere(0.07, 0xff7a6a, 0.25, 1.24, 0.22, 1, 0.5, 1)
}

function addWheel(d: Draft): void {
  const { group, grid, animators } = d.place
  place(
    d,
    ({ solid }) => {
      solid.cyl(0.35, 0.45, 0.14, 0x8a6444, 0, 0.07, 0, 16)
      block(solid, 0.16, 2, 0.16, 0x9a6a44, 0, 1, 0)
      solid.add(new THREE.TorusGeometry(0.86, 0.08, 8, 32), 0xf2c46a, matrix(0, 1.9, 0.14))
      solid.add(new THREE.ConeGeometry(0.09, 0.25, 8).rotateX(Math.PI), 0xe0566e, matrix(0, 2.82, 0.2))
    },
    -8.7,
    0.2,
    Math.PI / 2,
  )
  const map = signTexture('🎡', { bg: '#ff8a5a', font: 90, w: 256, h: 256 })
  const wheel = new THREE.Mesh(new THREE.CircleGeometry(0.84, 32), new THREE.MeshBasicMaterial({ map }))
  wheel.position.set(-8.54, 1.9, 0.2)
  wheel.rotation.order = 'YXZ'
  wheel.rotation.y = Math.PI / 2
  group.add(wheel)
  animators.push(t => {
    wheel.rotation.z = 0.6 * t
  })
  grid.block(-8.5, 0.2, 0.5, 0.9)
}
