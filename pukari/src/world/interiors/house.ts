/** A family's home. */
import { mix } from '../../engine/colour.ts'
import { matrix } from '../../engine/geometry.ts'
import { THREE } from '../../engine/three.ts'
import type { NpcSlot } from '../types.ts'
import { type Draft, draft, type Visit } from './draft.ts'
import { bed, bookPile, cup, plant, rug, stool, table, WOOD } from './furniture.ts'
import { KEEPSAKES } from './keepsakes.ts'
import { pendant, wallLamp } from './lamps.ts'
import { entrance, picture, viewFor, windowOn } from './openings.ts'
import { block, type Prop, place } from './parts.ts'
import { panelling, room } from './room.ts'

/** Colours of blankets. */
const OUTFIT = [0xe86a6a, 0x6aa8e8, 0x6ad89a, 0xf0c040, 0xc58af0] as const

export function house(visit: Visit): Draft {
  const { id, region } = visit
  const { wall, trim, roof, accent } = region.palette
  const blanket = OUTFIT[(3 * id) % 5]!
  const d = draft('house', id, 12, 9, 3.6)
  const { grid, npcs, interact, spawn, exit } = d.place
  room(d, { wall: mix(wall, 0xffffff, 0.3), floor: 0xc8a070, trim, floorKind: 'wood' })

  panelling(d, mix(trim, 0xe0b888, 0.55), 1)

  place(d, table(2, 1.2), 1.5, -0.5)
  for (const side of [-1, 1]) {
    place(d, stool(blanket), 1.5 + 1.4 * side, -0.5)
    grid.block(1.5 + 1.4 * side, -0.5, 0.2, 0.2)
  }
  grid.block(1.5, -0.5, 1.1, 0.7)
  place(d, breakfast, 1.5, -0.5, 0, 0.85)
  place(d, bed(blanket), -4.4, -2.2)
  grid.block(-4.4, -2.2, 0.7, 1.2)
  place(d, sideboard, 3.5, -3.9)
  place(d, KEEPSAKES[region.id]!, 2.5, -3.85, 0.2, 1, 1.15)
  place(d, bookPile(roof, accent, trim), 3.3, -3.85, 0.3, 1)
  grid.block(3.5, -3.9, 1.6, 0.5)
  place(d, wardrobe, -1.4, -4.1)
  grid.block(-1.4, -4.1, 0.9, 0.4)
  place(d, plant, -5.2, 3.2, 1, 0, 0.8)
  grid.block(-5.2, 3.2, 0.3, 0.3)
  place(d, rug(0xc8564a, 0.9), -1.5, 1.8)
  place(d, toys(blanket), -5, 1.6)
  grid.block(-5, 1.6, 0.4, 0.3)

  const view = viewFor(visit)
  place(d, windowOn(view, 1.4, 1.2, 0xf6efe0, blanket), 1, -4.42, 0, 1.3)
  place(d, windowOn(view, 1.6, 1.3, 0xf6efe0, blanket, 1.2), 5.95, 1.4, -Math.PI / 2, 1.2)
  place(d, windowOn(view, 1.4, 1.2, 0xf6efe0, blanket, 1.2), -5.95, 0.6, Math.PI / 2, 1.2)
  place(d, picture(visit), -4.4, -4.42, 0, 1.7)
  place(d, hooks(roof), 5.94, -1.6, -Math.PI / 2, 1.6)
  place(d, pendant(accent, 3.5), 1.5, -1)
  place(d, wallLamp(), -3.1, -4.4, 0, 2.2)
  entrance(d, visit)

  spawn.z = 3
  exit.z = 4
  npcs.push(...family(visit))
  interact.push(
    {
      id: 'wardrobe',
      kind: 'wardrobe',
      x: -1.4,
      z: -3.3,
      r: 1.3,
      label: 'Kleiderschrank',
      prompt: 'Umkleiden',
    },
    { id: 'tv', kind: 'look', x: 4.6, z: -3.2, r: 1.3, label: 'Fernseher', text: NEWS },
  )
  return d
}

const NEWS =
  'Im Fernsehen läuft ein Bericht über die Pukari-Arenen der sechzehn Regionen. „Wer holt sich dieses Jahr alle Licht-Siegel?“, fragt die Reporterin.'

function family({ id, region }: Visit): NpcSlot[] {
  if (id === 0) {
    return [
      { id: 'mama', role: 'familie', name: 'Mama', talk: 'parents', x: 1.5, z: -1.8, ry: 0 },
      { id: 'papa', role: 'familie', name: 'Papa', talk: 'parents', x: 3.6, z: -0.5, ry: -Math.PI / 2 },
    ]
  }
  const resident = region.npcs.find(npc => npc.role === 'familie') ?? region.npcs[0]!
  return [
    {
      id: 'family',
      role: 'familie',
      name: `${resident.name} (zu Hause)`,
      talk: 'family',
      x: 1.5,
      z: -1.8,
      ry: 0,
    },
  ]
}

const breakfast: Prop = parts => {
  const { solid } = parts
  block(solid, 0.5, 0.01, 1.1, 0xf6ead0, 0, 0.005, 0, 0, 0)
  solid.cyl(0.2, 0.14, 0.1, 0x7fb0c8, 0, 0.06, 0, 16)
  for (let i = 0; i < 4; i++)
    solid.sphere(
      0.08,
      [0xe0503a, 0xf0b040, 0x8ac850, 0xe0503a][i]!,
      0.09 * Math.cos(1.6 * i),
      0.13,
      0.09 * Math.sin(1.6 * i),
      1,
      1,
      1,
      10,
    )
  for (const side of [-1, 1]) {
    solid.cyl(0.16, 0.12, 0.025, 0xffffff, 0.65 * side, 0.015, 0.05, 18)
    block(solid, 0.14, 0.05, 0.12, 0xd89a50, 0.65 * side, 0.05, 0.05, 0.4)
    place(parts, cup(side > 0 ? 0xf0c040 : 0x6aa8e8), 0.62 * side, -0.27)
  }
}

const sideboard: Prop = ({ solid, bright }) => {
  block(solid, 3, 0.9, 0.7, WOOD, 0, 0.5, 0)
  block(solid, 3.1, 0.08, 0.78, 0xb07c50, 0, 0.96, 0)
  for (let i = 0; i < 4; i++) {
    block(solid, 0.66, 0.68, 0.05, 0xa87650, -1.08 + 0.72 * i, 0.5, 0.35)
    solid.sphere(0.035, 0xf2c46a, -1.08 + 0.72 * i + (i % 2 ? -0.24 : 0.24), 0.55, 0.4)
  }
  // the television on its right end
  block(solid, 1.1, 0.74, 0.34, 0x5a4636, 1, 1.4, 0, 0, 0.1)
  bright.box(0.74, 0.5, 0.02, 0x8fd0e8, 0.92, 1.41, 0.172)
  bright.box(0.74, 0.16, 0.01, 0x7ac070, 0.92, 1.24, 0.186)
  bright.sphere(0.07, 0xe9523f, 0.84, 1.36, 0.19, 1, 1, 0.1, 12)
  bright.sphere(0.055, 0x3a7fd0, 1.04, 1.35, 0.19, 1, 1, 0.1, 12)
  for (const y of [1.3, 1.5]) solid.sphere(0.035, 0xe6d8b8, 1.42, y, 0.18)
  for (const side of [-1, 1])
    solid.add(
      new THREE.CylinderGeometry(0.008, 0.008, 0.4, 4),
      0x8a8f99,
      matrix(1 + 0.1 * side, 1.94, 0, 0, 0, -0.4 * side),
    )
}

const wardrobe: Prop = ({ solid }) => {
  block(solid, 1.8, 2.1, 0.6, WOOD, 0, 1.08, 0)
  block(solid, 1.96, 0.12, 0.72, 0xb07c50, 0, 2.18, 0)
  for (const side of [-1, 1]) {
    block(solid, 0.82, 1.9, 0.06, 0xa87650, 0.43 * side, 1.1, 0.3)
    for (const y of [0.65, 1.55]) block(solid, 0.58, 0.72, 0.04, 0xb88860, 0.43 * side, y, 0.33, 0, 0.03)
    solid.cyl(0.025, 0.025, 0.22, 0xf2c46a, 0.1 * side, 1.12, 0.38, 8)
  }
}

/** Building blocks and a ball that nobody has put away. */
const toys =
  (colour: number): Prop =>
  ({ solid }) => {
    for (const [i, [x, y, z]] of (
      [
        [0, 0.09, 0],
        [0.24, 0.09, 0.06],
        [0.11, 0.27, 0.03],
      ] as const
    ).entries()) {
      block(solid, 0.17, 0.17, 0.17, [0x6aa8e8, 0xf0c040, 0xe86a6a][i]!, x, y, z, 0.4 * i, 0.02)
    }
    solid.sphere(0.16, colour, -0.42, 0.16, 0.3, 1, 1, 1, 16)
    solid.add(new THREE.TorusGeometry(0.157, 0.02, 6, 20), 0xffffff, matrix(-0.42, 0.16, 0.3, 0.5))
  }

/** Jackets beside the door, and boots below them. */
const hooks =
  (colour: number): Prop =>
  ({ solid }) => {
    block(solid, 1.5, 0.14, 0.06, WOOD, 0, 0.4, 0.03)
    for (const [i, tone] of [colour, 0x5a8ac0, 0xe8c060].entries()) {
      const x = -0.5 + 0.5 * i
      solid.sphere(0.035, 0xf2c46a, x, 0.4, 0.1)
      if (i === 1) continue
      block(solid, 0.4, 0.66, 0.16, tone, x, 0, 0.12, 0, 0.08)
      for (const side of [-1, 1])
        block(solid, 0.11, 0.5, 0.13, mix(tone, 0x000000, 0.12), x + 0.24 * side, 0.04, 0.12, 0, 0.05)
    }
    for (const x of [-0.6, -0.42, 0.35, 0.53]) {
      block(solid, 0.13, 0.3, 0.14, 0x6a4a34, x, -1.44, 0.14)
      block(solid, 0.13, 0.12, 0.26, 0x6a4a34, x, -1.53, 0.2)
    }
  }
