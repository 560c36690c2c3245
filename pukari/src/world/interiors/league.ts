/** The star league's hall: five stages, one behind the other, and the night sky over them. */
import { mix, times } from '../../engine/colour.ts'
import { matrix } from '../../engine/geometry.ts'
import { THREE } from '../../engine/three.ts'
import { type Draft, draft, type Visit } from './draft.ts'
import { journal } from './furniture.ts'
import { bars } from './gates.ts'
import { doorway } from './openings.ts'
import { block, type Prop, place } from './parts.ts'
import { room } from './room.ts'
import { kerb, type Round, roundFloor } from './stages.ts'
import { star } from './star.ts'

const GOLD = 0xd8b04a
const MARBLE = 0xd8d4e8
const STAGES = [0x4fb86a, 0x4d9ef0, 0xa39c86, 0xf2c935, 0xffd27a]
/** Half the width of the passage between two stages. */
const PASSAGE = 4.2

export function league(visit: Visit): Draft {
  const d = draft('league', visit.id, 24, 60, 10)
  const { place: hall } = d
  const { grid, group, npcs, dynamic } = hall
  const won = () => visit.save?.league ?? 0
  d.exposure.base = 1.02
  room(d, { wall: 0xf1eef8, floor: MARBLE, trim: GOLD, floorKind: 'stone' })

  const floors: Round[] = []
  for (const [i, colour] of STAGES.entries()) {
    const z = 18 - 10 * i
    const gateZ = z - 6.5
    floors.push({ x: 0, z: z - 3, r: 3, foot: 3.3, h: 0.5 })
    place(d, stage(colour, i), 0, z - 3)
    for (const side of [-1, 1]) {
      place(d, column(colour), 9 * side, z)
      grid.block(9 * side, z, 0.75, 0.75)
      place(d, banner(colour), 11.9 * side, z - 3.5, (-side * Math.PI) / 2, 3.4)
      place(d, nightWindow(i), 11.95 * side, z + 1.5, (-side * Math.PI) / 2, 2.2)
    }
    place(d, kerb(24, PASSAGE, 0.6, 0.8, MARBLE), 0, gateZ)
    grid.dyn.push((x, z) => Math.abs(z - gateZ) < 0.6 && Math.abs(x) >= PASSAGE)
    npcs.push({
      id: `league_${i}`,
      role: i === 4 ? 'lyra' : 'champion',
      trainer: `league_${i}`,
      league: i,
      x: 0,
      z: z - 3.5,
      ry: 0,
    })
    if (i === 4) continue
    const gate = bars(9, 3.4, GOLD)
    gate.position.z = gateZ
    gate.visible = won() <= i
    group.add(gate)
    dynamic.push({ kind: 'leagueGate', idx: i, mesh: gate })
    grid.dyn.push((x, z) => Math.abs(z - gateZ) < 0.6 && Math.abs(x) < PASSAGE && won() <= i)
  }

  place(d, spring, -6, 26)
  grid.block(-6, 26, 1.2, 1.2)
  place(d, chronicle, 6, 26, Math.PI)
  grid.block(6, 26, 0.6, 0.5)
  place(d, carpet, 0, 0)
  place(d, starWindow, 0, -29.9)
  doorway(d, 30, 0x3a2f5a)

  hall.spawn.z = 28
  hall.exit.z = 29.5
  hall.music = 'league'
  hall.light = 0xfff6e0
  hall.height = (x, z) => roundFloor(floors, x, z)
  hall.interact.push(
    { id: 'leagueHeal', kind: 'heal', x: -6, z: 24.4, r: 1.8, label: 'Sternenquelle', prompt: 'Heilen' },
    { id: 'leagueSave', kind: 'save', x: 6, z: 25, r: 1.6, label: 'Chronik', prompt: 'Speichern' },
  )
  return d
}

const stage =
  (colour: number, i: number): Prop =>
  ({ solid, bright, lamps }) => {
    solid.cyl(3, 3.3, 0.5, colour, 0, 0.25, 0, 40, { shade: 0.25 })
    solid.cyl(3.02, 3.04, 0.06, GOLD, 0, 0.48, 0, 40)
    solid.cyl(2.86, 2.86, 0.03, mix(colour, 0xffffff, 0.45), 0, 0.505, 0, 40)
    solid.add(star(2.2, 0.95), times(colour, 0.92), matrix(0, 0.525, 0, -Math.PI / 2, 0, Math.PI / 2))
    for (let k = 0; k <= i; k++) {
      const angle = 0.32 * (k - i / 2)
      bright.add(
        star(0.15, 0.07),
        0xfff0b0,
        matrix(3.22 * Math.sin(angle), 0.24, 3.22 * Math.cos(angle), 0, angle),
      )
    }
    lamps.push({ x: 0, y: 5, z: 0, colour: mix(colour, 0xfff0d0, 0.7), power: 0.8, range: 10 })
  }

const column =
  (colour: number, h = 8): Prop =>
  ({ solid, bright, lamps }) => {
    solid.cyl(0.45, 0.52, h, 0xffffff, 0, h / 2, 0, 20, { shade: 0.12 })
    for (const [y, r] of [
      [0.15, 0.72],
      [0.42, 0.62],
      [h - 0.15, 0.74],
      [h - 0.45, 0.6],
    ] as const)
      solid.cyl(r, r, 0.3, GOLD, 0, y, 0, 20)
    solid.cyl(0.53, 0.53, 0.2, colour, 0, 2.1, 0, 20)
    for (let i = 0; i < 4; i++) {
      const angle = (i * Math.PI) / 2
      bright.sphere(0.14, 0xfff1c8, 0.66 * Math.sin(angle), 3.1, 0.66 * Math.cos(angle), 1, 1.3, 1, 10)
      solid.cyl(0.1, 0.04, 0.12, GOLD, 0.66 * Math.sin(angle), 2.88, 0.66 * Math.cos(angle), 8)
    }
    lamps.push({ x: 0, y: 3.2, z: 0, colour: 0xffd890, power: 0.9, range: 6.5 })
  }

const banner =
  (colour: number): Prop =>
  ({ solid }) => {
    solid.add(new THREE.CylinderGeometry(0.05, 0.05, 2.2, 8).rotateZ(Math.PI / 2), GOLD, matrix(0, 4, 0.12))
    block(solid, 1.8, 3.4, 0.06, colour, 0, 2.3, 0.12)
    solid.add(
      new THREE.CylinderGeometry(0.9, 0.9, 0.06, 3).rotateX(Math.PI / 2).scale(1.15, 0.6, 1),
      colour,
      matrix(0, 0.42, 0.12, 0, 0, Math.PI),
    )
    solid.add(star(0.6, 0.27), 0xfff0b0, matrix(0, 2.6, 0.16))
    block(solid, 1.8, 0.12, 0.08, GOLD, 0, 0.9, 0.12)
  }

/** Tall, round at its top, and full of stars. */
const nightWindow =
  (seed: number): Prop =>
  ({ solid, bright, lamps }) => {
    const pane = (w: number, h: number) => {
      const outline = new THREE.Shape().moveTo(-w, 0).lineTo(w, 0).lineTo(w, h)
      return new THREE.ShapeGeometry(outline.absarc(0, h, w, 0, Math.PI, false), 12)
    }
    solid.add(pane(1.3, 4.4), GOLD, matrix(0, -0.15, 0.06))
    bright.add(pane(1.12, 4.4), 0x232a70, matrix(0, 0, 0.08))
    bright.add(pane(1.12, 1.4), 0x343c8c, matrix(0, 0, 0.085))
    for (let k = 0; k < 16; k++) {
      const [x, y] = [
        1.9 * (((k * 0.618 + 0.21 * seed) % 1) - 0.5),
        0.5 + 4.3 * ((k * 0.414 + 0.13 * seed) % 1),
      ]
      bright.add(
        star(0.05 + 0.05 * (k % 3), 0.02 + 0.02 * (k % 3), 4),
        k % 4 ? 0xffffff : 0xffe0a0,
        matrix(x, y, 0.1),
      )
    }
    for (const x of [-0.37, 0.37]) solid.box(0.07, 5.2, 0.08, GOLD, x, 2.6, 0.12)
    for (const y of [1.5, 3]) solid.box(2.3, 0.07, 0.08, GOLD, 0, y, 0.12)
    lamps.push({ x: 0, y: 2.6, z: 1.4, colour: 0x9aa8ff, power: 0.4, range: 5 })
  }

const carpet: Prop = ({ solid }) => {
  block(solid, 3, 0.03, 58, GOLD, 0, 0.015, 0, 0, 0)
  block(solid, 2.7, 0.03, 58, 0x3a2f6a, 0, 0.022, 0, 0, 0)
  for (let z = 27; z > -28; z -= 2) solid.add(star(0.3, 0.13), 0x8a78d0, matrix(0, 0.042, z, -Math.PI / 2))
}

const spring: Prop = ({ solid, bright, lamps }) => {
  solid.cyl(1.15, 1.25, 0.6, 0xffffff, 0, 0.3, 0, 28)
  solid.cyl(1.2, 1.2, 0.1, GOLD, 0, 0.6, 0, 28)
  bright.cyl(1, 1, 0.04, 0x9fe6ff, 0, 0.64, 0, 28)
  bright.cyl(0.6, 0.6, 0.05, 0xd8f6ff, 0, 0.645, 0, 24)
  solid.cyl(0.12, 0.2, 0.9, 0xffffff, 0, 1, 0, 12)
  bright.add(star(0.5, 0.22), 0xfff0b0, matrix(0, 1.75, 0.01))
  bright.add(star(0.5, 0.22), 0xfff0b0, matrix(0, 1.75, -0.01, 0, Math.PI))
  lamps.push({ x: 0, y: 1.4, z: 0, colour: 0xa8e8ff, power: 0.9, range: 5 })
}

const chronicle: Prop = parts => {
  const { solid, lamps } = parts
  block(solid, 0.5, 0.95, 0.4, 0xffffff, 0, 0.48, 0)
  block(solid, 1.1, 0.1, 0.8, GOLD, 0, 0.98, 0)
  place(parts, journal, 0, 0, 0, 1.03, 1.1)
  lamps.push({ x: 0, y: 2, z: 0.4, colour: 0xffe0a8, power: 0.5, range: 4 })
}

/** The night behind the last champion. */
const starWindow: Prop = ({ solid, bright, lamps }) => {
  solid.add(new THREE.CylinderGeometry(4.3, 4.3, 0.24, 48).rotateX(Math.PI / 2), GOLD, matrix(0, 5.2, 0.05))
  bright.add(new THREE.CircleGeometry(4, 48), 0x1c2260, matrix(0, 5.2, 0.19))
  bright.add(new THREE.RingGeometry(2.2, 4, 48), 0x262e78, matrix(0, 5.2, 0.195))
  for (let i = 0; i < 70; i++) {
    const r = 3.8 * Math.sqrt(((i * 0.618) % 1) * 0.98)
    const size = 0.03 + 0.05 * ((i * 0.37) % 1)
    bright.add(
      star(size * 1.8, size * 0.7, 4),
      i % 5 ? 0xffffff : 0xffe0a0,
      matrix(r * Math.cos(4.1 * i), 5.2 + r * Math.sin(4.1 * i), 0.2),
    )
  }
  bright.add(star(1.2, 0.5), 0xfff0b0, matrix(0, 5.2, 0.21))
  for (let i = 0; i < 8; i++)
    solid.add(
      new THREE.BoxGeometry(0.12, 2.7, 0.1).translate(0, 2.7, 0),
      GOLD,
      matrix(0, 5.2, 0.2, 0, 0, (i * Math.PI) / 4),
    )
  lamps.push({ x: 0, y: 5, z: 2, colour: 0x9aa8ff, power: 0.9, range: 12 })
}
