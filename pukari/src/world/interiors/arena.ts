/** An arena: the same hall in every town, furnished by its region. */

import { paletteFor } from '../../data/land-colours.ts'
import { TYPES } from '../../data/types.ts'
import { css, mix, times } from '../../engine/colour.ts'
import { matrix } from '../../engine/geometry.ts'
import { emblemTexture } from '../../engine/textures.ts'
import { THREE } from '../../engine/three.ts'
import type { Interior } from '../types.ts'
import { generator, smithy, stormSteppe, windTunnel } from './arenas/engines.ts'
import { blossomPavilion, hedgeMaze, mist, mossGarden, treetops } from './arenas/gardens.ts'
import type { Theme } from './arenas/hall.ts'
import { panorama } from './arenas/panorama.ts'
import { glacier, shells, tides } from './arenas/shores.ts'
import { crystalGrotto, planetarium, skyMirrors, sundialCourt } from './arenas/skies.ts'
import { type Draft, draft, type Visit } from './draft.ts'
import { bars } from './gates.ts'
import { doorway } from './openings.ts'
import { block, type Prop, place } from './parts.ts'
import { room } from './room.ts'
import { kerb, type Round, roundFloor } from './stages.ts'
import { star } from './star.ts'

/** By region. */
const THEMES: readonly Theme[] = [
  mossGarden,
  shells,
  generator,
  blossomPavilion,
  hedgeMaze,
  windTunnel,
  smithy,
  planetarium,
  mist,
  glacier,
  treetops,
  stormSteppe,
  crystalGrotto,
  tides,
  sundialCourt,
  skyMirrors,
]

const GOLD = 0xf5cd77
const GATE_Z = -8
/** Half the width of the way to the leader. */
const PASSAGE = 5.2
const STAGE: Round = { x: 0, z: -15, r: 4.2, foot: 4.6, h: 0.6 }

export function arena(visit: Visit): Draft {
  const { id, region, save } = visit
  const { gym } = region
  const type = TYPES[region.types[0]]
  const tint = Number.parseInt(type.color.slice(1), 16)
  const d = draft('arena', id, 26, 40, 9)
  const { place: hall } = d
  const { grid, group } = hall
  const key = `gym:${id}`
  const solved = () => save?.puzzles[key] === true
  d.exposure.base = 0.98
  room(d, {
    wall: mix(region.palette.wall, 0xe8e2d4, 0.5),
    floor: mix(tint, 0xd8d0c0, 0.75),
    trim: tint,
    floorKind: 'stone',
  })

  for (const side of [-1, 1]) {
    place(d, stand(times(tint, 0.8)), 12 * side, 0, (-side * Math.PI) / 2)
    grid.block(11.8 * side, 0, 1.4, 20)
    place(d, column(tint), 6 * side, -16)
    grid.block(6 * side, -16, 0.6, 0.6)
  }
  place(d, leaderStage(tint), STAGE.x, STAGE.z)
  place(d, mosaic(tint), 0, 16.2)
  place(d, curtain(tint), 0, -19.9)
  place(d, kerb(26, PASSAGE, 0.4, 0.5, times(tint, 0.6)), 0, GATE_Z)
  grid.dyn.push((x, z) => Math.abs(z - GATE_Z) < 0.7 && Math.abs(x) >= PASSAGE)
  grid.dyn.push((x, z) => Math.abs(z - GATE_Z) < 0.7 && Math.abs(x) < PASSAGE && !solved())
  const barrier = bars(11, 3.2, tint)
  barrier.position.z = GATE_Z
  barrier.visible = !solved()
  group.add(barrier)
  const piece = new THREE.Box3().setFromObject(barrier)
  // above the strip in the floor, which stays
  piece.min.y = 0.06
  d.pieces.push(piece)
  hall.barrier = barrier

  const crest = new THREE.Mesh(
    new THREE.CircleGeometry(2, 48),
    new THREE.MeshBasicMaterial({ map: emblemTexture(type.icon, '#fff8e2', css(tint)) }),
  )
  crest.position.set(0, 5.5, -19.7)
  group.add(crest)
  place(d, crestRing, 0, -19.9, 0, 5.5)
  place(d, statue(tint), 3, 17)
  grid.block(3, 17, 0.4, 0.4)
  doorway(d, 20)
  const look = { d, palette: paletteFor(region.id), tint }
  for (const side of [-1, 1]) place(d, panorama(look, side), 12.98 * side, 0, (-side * Math.PI) / 2)
  for (let k = -2; k <= 2; k++) place(d, bulbs, 0, 8 * k, 0, 8.66)
  THEMES[region.id]!(look)

  hall.spawn.z = 18
  hall.exit.z = 19.5
  hall.music = 'gym'
  hall.light = 0xfff8ec
  hall.height = (x, z) => roundFloor([STAGE], x, z)
  hall.puzzleArea = { x: 0, z: 4, kind: gym.mechanic, key, light: 0.78 }
  addPeople(hall, visit)
  return d
}

function addPeople({ npcs, interact }: Interior, { id, region: { gym } }: Visit): void {
  // some puzzles reach so far south that a pupil would stand in them, even in a maze's only way in
  const vast = gym.mechanic === 'maze' || gym.mechanic === 'plates' || gym.mechanic === 'ice'
  npcs.push(
    {
      id: `gymtr_${id}_0`,
      trainer: `gymtr_${id}_0`,
      role: 'trainer',
      x: -4.5,
      z: vast ? 15 : 12,
      ry: Math.PI / 2,
    },
    { id: `gymtr_${id}_1`, trainer: `gymtr_${id}_1`, role: 'trainer', x: 4.5, z: -11, ry: -Math.PI / 2 },
    {
      id: 'leader',
      trainer: `leader_${id}`,
      role: 'leader',
      name: gym.leader,
      leader: true,
      x: 0,
      z: -15.5,
      ry: 0,
    },
  )
  interact.push({
    id: 'gymguide',
    kind: 'look',
    x: 3,
    z: 16,
    r: 1.6,
    label: 'Arena-Berater',
    text: `${gym.theme}: ${gym.intro}`,
  })
}

/** Under a beam. */
const bulbs: Prop = ({ bright, lamps }) => {
  for (let i = 0; i < 12; i++) bright.sphere(0.11, 0xfff1c8, 2 * (i - 5.5), 0, 0, 1, 1.2, 1, 8)
  for (const x of [-8, 0, 8]) lamps.push({ x, y: -0.6, z: 0, colour: 0xffe8c0, power: 0.45, range: 9 })
}

/** Two rows to sit on, 34 m long. */
const stand =
  (colour: number): Prop =>
  ({ solid }) => {
    block(solid, 34, 1, 2, times(colour, 0.85), 0, 0.5, 0, 0, 0.04)
    block(solid, 34, 1, 1.1, colour, 0, 1.5, -0.45, 0, 0.04)
    for (let i = 0; i < 17; i++)
      block(solid, 1.5, 0.12, 0.6, mix(colour, 0xf6e6c4, i % 2 ? 0.5 : 0.68), 2 * (i - 8), 1.04, 0.6, 0, 0.04)
    block(solid, 34, 0.16, 0.1, mix(colour, 0xffffff, 0.4), 0, 0.9, 1.02)
  }

const leaderStage =
  (colour: number): Prop =>
  ({ solid, lamps }) => {
    solid.cyl(4.2, 4.6, 0.6, colour, 0, 0.3, 0, 48, { shade: 0.25 })
    solid.cyl(4.22, 4.26, 0.07, 0xffffff, 0, 0.55, 0, 48)
    solid.cyl(3.7, 3.7, 0.03, GOLD, 0, 0.605, 0, 48)
    solid.cyl(3.3, 3.3, 0.03, mix(colour, 0xffffff, 0.5), 0, 0.612, 0, 48)
    solid.cyl(1.2, 1.2, 0.03, GOLD, 0, 0.618, 0, 32)
    solid.cyl(1, 1, 0.03, colour, 0, 0.624, 0, 32)
    lamps.push({ x: 0, y: 6.5, z: 0.5, colour: 0xfff0c8, power: 0.7, range: 10 })
  }

/** In the floor where challengers come in. */
const mosaic =
  (colour: number): Prop =>
  ({ solid }) => {
    const pale = mix(colour, 0xfff4dc, 0.75)
    const flat = (shape: THREE.BufferGeometry, tone: number, y: number, turn = 0) =>
      solid.add(shape, tone, matrix(0, y, 0, -Math.PI / 2, 0, turn))
    flat(new THREE.RingGeometry(2.3, 2.5, 56), GOLD, 0.014)
    flat(new THREE.CircleGeometry(2.3, 56), pale, 0.012)
    flat(star(2.25, 0.8, 8), times(colour, 0.85), 0.018)
    flat(star(1.7, 0.7, 8), mix(colour, 0xffffff, 0.35), 0.022, Math.PI / 8)
    flat(new THREE.CircleGeometry(0.62, 32), GOLD, 0.026)
    flat(new THREE.CircleGeometry(0.48, 32), colour, 0.03)
    // bands lead along the hall
    for (const side of [-1, 1]) solid.box(0.24, 0.02, 36, pale, 10.2 * side, 0.012, -16.2)
  }

/** Heavy cloth on both sides of the crest. */
const curtain =
  (colour: number): Prop =>
  ({ solid }) => {
    solid.add(new THREE.CylinderGeometry(0.09, 0.09, 24.6, 10).rotateZ(Math.PI / 2), GOLD, matrix(0, 8, 0.3))
    for (const side of [-1, 1]) {
      for (let fold = 0; fold < 26; fold++) {
        const cloth = hanging(side * (CURTAIN + 0.32 * fold))
        solid.add(cloth, times(colour, fold % 2 ? 0.62 : 0.72), matrix(0, 0, 0.14), { shade: 0.3 })
      }
    }
  }

/** Metres from the middle of the wall to the curtain. */
const CURTAIN = 3.9

/** One fold, whose hem rises towards the middle of the wall, where the cloth is gathered. */
function hanging(x: number): THREE.BufferGeometry {
  const cloth = new THREE.CylinderGeometry(0.2, 0.21, 1, 7, 1, true).translate(x, 0, 0)
  const points = cloth.getAttribute('position')
  for (let i = 0; i < points.count; i++) {
    const gathered = Math.max(0, 1 - (Math.abs(points.getX(i)) - CURTAIN) / 2.56)
    points.setY(i, points.getY(i) > 0 ? 7.9 : 0.3 + 3 * gathered ** 2)
  }
  return cloth
}

/** White, with a banner towards the hall. */
const column =
  (colour: number): Prop =>
  ({ solid }) => {
    solid.cyl(0.38, 0.44, 6, 0xffffff, 0, 3, 0, 18, { shade: 0.12 })
    for (const [y, r] of [
      [0.14, 0.6],
      [5.86, 0.62],
      [5.6, 0.5],
    ] as const)
      solid.cyl(r, r, 0.26, GOLD, 0, y, 0, 18)
    block(solid, 1.1, 2.6, 0.05, colour, 0, 3.9, 0.5)
    solid.add(
      new THREE.ConeGeometry(0.55, 0.5, 3).rotateX(Math.PI).scale(1.15, 1, 0.08),
      colour,
      matrix(0, 2.38, 0.5),
    )
    block(solid, 1.3, 0.1, 0.12, GOLD, 0, 5.22, 0.5)
    solid.sphere(0.24, GOLD, 0, 4.2, 0.54, 1, 1, 0.2, 16)
  }

const crestRing: Prop = ({ solid, lamps }) => {
  solid.add(new THREE.TorusGeometry(2.1, 0.16, 8, 48), GOLD, matrix(0, 0, 0.2))
  lamps.push({ x: 0, y: 0, z: 2, colour: 0xfff0c8, power: 0.4, range: 7 })
}

/** Whoever stands here in stone has seen every challenger. */
const statue =
  (colour: number): Prop =>
  ({ solid }) => {
    const stone = 0xc8c0b0
    block(solid, 0.8, 0.5, 0.8, 0xa8a090, 0, 0.25, 0)
    block(solid, 0.6, 0.12, 0.04, GOLD, 0, 0.27, -0.41)
    solid.cyl(0.17, 0.28, 0.8, stone, 0, 0.9, 0, 14)
    solid.sphere(0.2, stone, 0, 1.5, 0, 1, 1.05, 1, 14)
    solid.cyl(0.23, 0.23, 0.05, colour, 0, 1.6, 0, 14)
    solid.add(new THREE.SphereGeometry(0.2, 14, 6, 0, 7, 0, Math.PI / 2), colour, matrix(0, 1.6, 0))
    solid.add(new THREE.CylinderGeometry(0.05, 0.06, 0.5, 8), stone, matrix(0.22, 1.02, -0.08, 0.35, 0, 0.3))
    solid.add(new THREE.CylinderGeometry(0.05, 0.06, 0.5, 8), stone, matrix(-0.24, 1.3, 0, 0, 0, 0.7))
  }
