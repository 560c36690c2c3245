/** The professors' labs: the same tables everywhere, and on them what each of them can't stop looking at. */
import { matrix } from '../../engine/geometry.ts'
import { glowMaterial } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import { type Draft, draft, type Visit } from './draft.ts'
import { bed, bookPile, cup, plant, rug, shelf, table } from './furniture.ts'
import { KEEPSAKES } from './keepsakes.ts'
import { pendant, wallLamp } from './lamps.ts'
import { entrance, picture, poster, viewFor, windowOn } from './openings.ts'
import { block, type Prop, place } from './parts.ts'
import { room } from './room.ts'

const TRIM = 0x5d7f99
const BOOKS = [0x8a5a3a, 0x3a5a8a, 0x5a8a3a, 0xa8823a]

export function lab(visit: Visit): Draft {
  const { id, region, save } = visit
  const first = id === 0
  const d = draft('lab', id, 18, 13)
  const { grid, npcs, interact, spawn, exit } = d.place
  room(d, { wall: 0xf4f6f6, floor: 0xd8e2e8, trim: TRIM })

  for (const x of [-6.5, -2.5]) {
    place(d, shelf(3.2, BOOKS, 'books'), x, -5.9)
    grid.block(x, -5.9, 1.7, 0.5)
  }
  place(d, workbench, 4, -1)
  place(d, KEEPSAKES[region.id]!, 4.75, -1.1, -0.3, 0.85, 1.25)
  grid.block(4, -1, 1.6, 0.8)
  for (const [i, lamp] of [0x6fe08a, 0xffd04a, 0x6ac0ff].entries()) {
    const z = -4 + 2.2 * i
    place(d, cabinet(lamp), 7.6, z, -Math.PI / 2)
    grid.block(7.6, z, 0.7, 0.6)
  }
  for (const z of [4.5, 1]) {
    place(d, plant, -8, z, z)
    grid.block(-8, z, 0.4, 0.4)
  }
  place(d, bed(0xa8d4f0), -6.5, 3.8)
  grid.block(-6.5, 3.8, 0.7, 1.2)
  place(d, bookPile(0x3a5a8a, 0xa8823a, 0x8a5a3a, 0x5a8a3a), -5.4, 2.9, 0.5)

  const view = viewFor(visit)
  place(d, windowOn(view, 2.4, 1.5, 0xf6f8fa, 0x8fb8d0), 1.9, -6.42, 0, 1.3)
  place(d, windowOn(view, 2.4, 1.5, 0xf6f8fa, 0x8fb8d0, 1.3), -8.95, -2.6, Math.PI / 2, 1.3)
  place(d, windowOn(view, 2.4, 1.5, 0xf6f8fa, 0x8fb8d0, 1.3), 8.95, 3.4, -Math.PI / 2, 1.3)
  place(d, blackboard, 5.4, -6.42, 0, 1.2)
  place(d, picture(visit), -8.95, 2.6, Math.PI / 2, 1.7)
  place(d, rug(TRIM, 3.4, 2.4), 0.4, 2.6)
  for (const [x, z] of [
    [4, -1.6],
    [-0.5, -4],
    [7.6, 2.4],
  ] as const)
    place(d, pendant(0x7fa8c0, 4.1), x, z)
  place(d, wallLamp(), 7.9, -6.4, 0, 2.4)
  poster(d, `Labor ${region.professor.title}`, -4.5, 3.2, -6.39, 0, 0x4f6f8a)
  entrance(d, visit, 0x6f8fa6)

  spawn.z = 4.9
  exit.z = 6
  npcs.push({
    id: 'professor',
    role: 'professor',
    name: region.professor.title,
    professor: true,
    x: first ? -1 : 0.5,
    z: -2.6,
    ry: 0,
    // until then the first professor waits outside
    hidden: first && !save?.flags['firstQuest'],
  })
  interact.push({
    id: 'pcLab',
    kind: 'dexinfo',
    x: 3.2,
    z: 0.4,
    r: 1.4,
    label: 'Forschungscomputer',
    prompt: 'Lesen',
  })
  if (first) addLightChamber(d)
  else addExhibit(d, region.id)
  return d
}

const workbench: Prop = parts => {
  const { solid, bright } = parts
  table(3, 1.4, 0xdfe6ea)(parts)
  block(solid, 1, 0.66, 0.08, 0x45525e, -0.8, 1.3, -0.2, 0, 0.04)
  bright.box(0.88, 0.54, 0.02, 0x244a6a, -0.8, 1.3, -0.15)
  for (let i = 0; i < 7; i++)
    bright.box(
      0.08,
      0.06 + 0.05 * ((i * 3) % 7),
      0.01,
      0x7df0c0,
      -1.13 + 0.11 * i,
      1.1 + 0.025 * ((i * 3) % 7),
      -0.135,
    )
  solid.cyl(0.05, 0.12, 0.14, 0x45525e, -0.8, 0.92, -0.2, 12)
  block(solid, 0.8, 0.03, 0.26, 0xffffff, -0.8, 0.87, 0.25, 0, 0.01)
  // something green grows in a jar
  solid.cyl(0.15, 0.15, 0.04, 0x45525e, 0.12, 0.87, 0.15, 14)
  bright.cyl(0.13, 0.13, 0.3, 0xa8e8c8, 0.12, 1.04, 0.15, 14)
  solid.cyl(0.14, 0.14, 0.05, 0x45525e, 0.12, 1.21, 0.15, 14)
  place(parts, cup(0xffe08a), -0.2, 0.4, 0, 0.85)
}

const cabinet =
  (lamp: number): Prop =>
  ({ solid, bright, lamps }) => {
    block(solid, 1, 1.9, 0.8, 0xe6ecef, 0, 0.95, 0, 0, 0.07)
    for (const [i, y] of [0.45, 1, 1.5].entries()) {
      block(solid, 0.84, 0.44, 0.05, 0xcfdae0, 0, y, 0.39, 0, 0.03)
      bright.sphere(0.045, i === 2 ? lamp : 0x8fa8b4, -0.3, y + 0.1, 0.42)
      solid.box(0.3, 0.03, 0.03, 0x7a8a94, 0.15, y, 0.43)
    }
    bright.cyl(0.16, 0.16, 0.22, lamp, 0, 2, 0, 14)
    solid.cyl(0.18, 0.18, 0.05, 0x5d7f99, 0, 2.13, 0, 14)
    lamps.push({ x: 0, y: 2, z: 0.6, colour: lamp, power: 0.25, range: 2.2 })
  }

const blackboard: Prop = ({ solid, bright }) => {
  block(solid, 2.4, 1.4, 0.08, 0xa07448, 0, 0.7, 0.02)
  block(solid, 2.2, 1.2, 0.04, 0x35594c, 0, 0.7, 0.06, 0, 0.01)
  block(solid, 2.2, 0.05, 0.16, 0xa07448, 0, 0.02, 0.1)
  const chalk = 0xeef4e8
  bright.add(new THREE.TorusGeometry(0.28, 0.012, 4, 28), chalk, matrix(-0.62, 0.75, 0.085))
  for (let i = 0; i < 5; i++) {
    const angle = (i / 5) * 2 * Math.PI
    bright.sphere(
      0.035,
      i ? chalk : 0xffe08a,
      -0.62 + 0.28 * Math.sin(angle),
      0.75 + 0.28 * Math.cos(angle),
      0.085,
      1,
      1,
      0.2,
    )
  }
  for (let line = 0; line < 5; line++)
    bright.box(0.9 - 0.18 * (line % 3), 0.018, 0.005, chalk, 0.5, 1.08 - 0.17 * line, 0.085)
}

/** What the professor can't stop looking at, five times as large. */
function addExhibit(d: Draft, region: number): void {
  const plinth: Prop = parts => {
    const { solid, lamps } = parts
    solid.cyl(1.05, 1.15, 0.3, TRIM, 0, 0.15, 0, 32)
    solid.cyl(0.98, 0.98, 0.05, 0xf2c46a, 0, 0.31, 0, 32)
    solid.cyl(0.9, 0.9, 0.06, 0xf6f8fa, 0, 0.33, 0, 32)
    place(parts, KEEPSAKES[region]!, 0, 0, 0.4, 0.36, 3.4)
    lamps.push({ x: 0, y: 3.4, z: 0.8, colour: 0xfff0cc, power: 0.6, range: 4.5 })
  }
  place(d, plinth, -4.6, -1.6)
  d.place.grid.block(-4.6, -1.6, 1.1, 1.1)
}

const CHAMBER = `Ein langer Riss zieht sich durch die Lichtkammer. Daneben liegt eine Notiz in der Handschrift des Professors: „Experiment 16. Das Licht der Bindung verstärkt, bis ein Spalt aus Licht aufging. Heraus trat ein Abbild: ein Fuchs mit grünem Schal und Schwert. Ein Pukari, und doch der Klon von jemandem aus einer anderen Welt. Ich nenne ihn Fenro.“ Auf dem Boden liegen ein Büschel orangefarbenes Fell und ein Fetzen grüner Stoff.`

/** Where the first professor's sixteenth experiment went wrong. */
function addLightChamber(d: Draft): void {
  const { group, grid, npcs, interact } = d.place
  place(
    d,
    ({ solid, bright, lamps }) => {
      solid.cyl(0.95, 1.05, 0.4, 0x5d7f99, 0, 0.2, 0, 24)
      solid.cyl(0.88, 0.88, 0.06, 0xf2c46a, 0, 0.42, 0, 24)
      solid.cyl(0.9, 0.8, 0.3, 0x5d7f99, 0, 2.75, 0, 24)
      solid.cyl(0.3, 0.5, 0.25, 0x45525e, 0, 3, 0, 16)
      bright.cyl(0.6, 0.6, 0.02, 0xfff0b0, 0, 0.46, 0, 24)
      // the crack runs down the front
      for (let i = 0; i < 7; i++) {
        const crack = new THREE.BoxGeometry(0.035, 0.34, 0.02)
          .rotateZ(i % 2 ? 0.6 : -0.6)
          .translate(0, 0, 0.8)
        solid.add(crack, 0x20303a, matrix(0, 0.75 + 0.27 * i, 0, 0, i % 2 ? 0.3 : 0.12))
      }
      // a tuft of fur and a scrap of cloth
      for (let i = 0; i < 6; i++)
        solid.add(new THREE.ConeGeometry(0.035, 0.2, 5), 0xf08a3a, matrix(0.7 + 0.03 * i, 0.06, 1.15, 1.2, i))
      solid.add(new THREE.BoxGeometry(0.34, 0.02, 0.2), 0x3f9a55, matrix(-0.65, 0.03, 1.2, 0, 0.5, 0.04))
      lamps.push({ x: 0, y: 1.2, z: 0, colour: 0xffe2a0, power: 0.5, range: 3.4 })
    },
    -4.6,
    -1.6,
  )
  const glass = new THREE.Mesh(
    new THREE.CylinderGeometry(0.8, 0.8, 2.15, 28, 1, true),
    glowMaterial(0x9fd8f0, 0.16),
  )
  glass.position.set(-4.6, 1.52, -1.6)
  group.add(glass)
  grid.block(-4.6, -1.6, 1.1, 1.1)
  npcs.push({
    id: 'assistant',
    role: 'forscher',
    name: 'Assistent Jo',
    talk: 'assistant',
    x: 3,
    z: -2.4,
    ry: 0,
  })
  interact.push({
    id: 'lichtkammer',
    kind: 'look',
    x: -4.6,
    z: -0.2,
    r: 1.6,
    label: 'Zerbrochene Lichtkammer',
    text: CHAMBER,
  })
}
