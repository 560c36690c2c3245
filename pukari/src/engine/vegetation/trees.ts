/** The trees and bushes of all regions. Each stands on the origin; heights are in metres. */

import type { Palette } from '../../data/land-colours.ts'
import type { TreeType } from '../../logic/layout.ts'
import { mix, times } from '../colour.ts'
import { capsule, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import { cone, crown, type Levels, limb, onRing } from './parts.ts'
import { Plant } from './plant.ts'

interface Colours {
  leaf: number
  /** The same leaves in the sun. */
  leaf2: number
  bark: number
  palette: Partial<Palette>
}

interface Model {
  high(plant: Plant, colours: Colours): void
  low(plant: Plant, colours: Colours): void
}

export function vegetationGeometry(type: TreeType | 'bush', palette: Palette): Levels {
  const leaf = palette.leaf ?? times(palette.grass, 0.78)
  const colours = { leaf, leaf2: mix(leaf, 0xd8f080, 0.18), bark: palette.bark ?? 0x6e4e36, palette }
  const build = (draw: Model['high']) => {
    const plant = new Plant()
    draw(plant, colours)
    return plant.build()
  }
  const model = MODELS[type]
  return { high: build(model.high), low: build(model.low) }
}

const WHITE = 0xffffff
const SNOW = 0xc8deff

const oak: Model = {
  high(p, { leaf, leaf2, bark }) {
    limb(p, 0.22, 0.36, 2.8, 7, bark, matrix(0, 1.4), { shade: 0.3 })
    limb(p, 0.06, 0.12, 1.3, 5, bark, matrix(0.45, 2.3, 0, 0, 0, -0.8))
    crown(p, 1.5, leaf, { at: [0, 3.6, 0], scale: [1.25, 1, 1.2], seed: 1, sprays: 46, size: 0.66 })
    crown(p, 1.1, leaf2, { at: [0.9, 3.1, 0.4], scale: [1, 0.9, 1], seed: 2, sprays: 24, size: 0.56 })
    crown(p, 1, leaf, { at: [-0.8, 3.3, -0.5], scale: [1, 0.9, 1], seed: 3, sprays: 22, size: 0.54 })
    crown(p, 0.9, leaf2, { at: [0.1, 4.5, -0.2], scale: [1, 0.9, 1], seed: 4, sprays: 22, size: 0.5 })
  },
  low(p, { leaf, bark }) {
    limb(p, 0.25, 0.35, 2.6, 5, bark, matrix(0, 1.3))
    crown(p, 1.8, leaf, { at: [0, 3.7, 0], scale: [1.1, 0.95, 1.1], sprays: 22, size: 1 })
  },
}

const blossom: Model = {
  high(p, { palette }) {
    const bark = 0x5a3c34
    const petals = palette.blossom ?? 0xf5a9c6
    const kind = 'blossoms'
    limb(p, 0.18, 0.3, 2.6, 7, bark, matrix(0, 1.3), { shade: 0.3 })
    limb(p, 0.06, 0.12, 1.3, 5, bark, matrix(0.4, 2.3, 0, 0, 0, -0.7))
    crown(p, 1.3, petals, { kind, at: [0, 3.4, 0], scale: [1.4, 0.85, 1.3], seed: 5, sprays: 42, size: 0.6 })
    const pale = mix(petals, WHITE, 0.35)
    crown(p, 0.9, pale, { kind, at: [1, 3, 0.3], scale: [1, 0.8, 1], seed: 6, sprays: 22, size: 0.5 })
    const deep = times(petals, 0.9)
    crown(p, 0.9, deep, { kind, at: [-1, 3.2, -0.3], scale: [1, 0.8, 1], seed: 7, sprays: 22, size: 0.5 })
  },
  low(p, { palette }) {
    limb(p, 0.18, 0.3, 2.4, 5, 0x5a3c34, matrix(0, 1.2))
    const petals = palette.blossom ?? 0xf5a9c6
    crown(p, 1.7, petals, {
      kind: 'blossoms',
      at: [0, 3.3, 0],
      scale: [1.2, 0.8, 1.2],
      sprays: 22,
      size: 0.9,
    })
  },
}

/** Twigs that hang from a ring around the trunk. */
function twigs(
  p: Plant,
  count: number,
  r: number,
  y: number,
  length: number,
  colour: number,
  turn: number,
): void {
  for (let i = 0; i < count; i++) {
    const angle = (2 * Math.PI * i) / count + turn
    const cos = Math.cos(angle)
    const sin = Math.sin(angle)
    const foot = new THREE.Vector3(r * cos, y - 0.42 * length, r * sin)
    const up = new THREE.Vector3(-0.95 * r * cos, 0.62 * length, -0.95 * r * sin)
    const width = (1.25 * Math.PI * r) / count
    const side = new THREE.Vector3(-sin * width, 0, cos * width)
    p.spray('needles', times(colour, i % 2 ? 1 : 0.9), foot, up, side, new THREE.Vector3(0, y - 0.4, 0))
  }
}

function conifer(needles: (leaf: number) => number, snow: boolean): Model {
  return {
    high(p, { leaf, bark }) {
      const colour = needles(leaf)
      limb(p, 0.16, 0.28, 1.8, 7, bark, matrix(0, 0.9))
      for (let i = 0; i < 4; i++) {
        const r = 1.7 - 0.36 * i
        const y = 2 + 1.05 * i
        cone(p, 0.6 * r, 1.7, 8, times(colour, 0.74), matrix(0, y + 0.15, 0, 0, 0.4 * i), { shade: 0.2 })
        twigs(p, 10 - i, 1.25 * r, y + 0.1, 1.9, colour, 0.4 * i)
        if (snow) twigs(p, 7, 0.85 * r, y + 0.55, 1.2, SNOW, 0.9 * i)
      }
    },
    low(p, { leaf, bark }) {
      const colour = needles(leaf)
      limb(p, 0.16, 0.28, 1.6, 4, bark, matrix(0, 0.8))
      cone(p, 0.95, 4.6, 6, times(colour, 0.62), matrix(0, 3.9), { shade: 0.4 })
      twigs(p, 6, 1.9, 2.6, 2.4, colour, 0)
      twigs(p, 5, 1.3, 4.3, 2.2, colour, 0.5)
      if (snow) twigs(p, 5, 1, 4.9, 1.6, SNOW, 0.2)
    },
  }
}

/** Leaves of a palm, which rise from the crown and hang over. */
function fronds(p: Plant, count: number, pieces: number, colours: readonly number[]): void {
  const crownAt = new THREE.Vector3(0.7, 4.1, 0)
  const middle = new THREE.Vector3(0.7, 2.6, 0)
  for (let i = 0; i < count; i++) {
    const angle = (2 * Math.PI * i) / count
    const length = 2.7 + 0.3 * (i % 2)
    const rise = 0.5 - 0.22 * (i % 3)
    const points = Array.from({ length: pieces + 1 }, (_, k) => {
      const t = k / pieces
      const reach = length * t * (1 - 0.15 * t)
      const y = length * (rise * t - 0.75 * t * t)
      return new THREE.Vector3(Math.cos(angle) * reach, y, Math.sin(angle) * reach).add(crownAt)
    })
    const side = new THREE.Vector3(-Math.sin(angle), 0, Math.cos(angle)).multiplyScalar(0.62)
    p.frond(colours[i % colours.length]!, points, side, middle, 0.22)
  }
}

const palm: Model = {
  high(p, { leaf, leaf2 }) {
    const bark = 0x8a6a48
    for (let i = 0; i < 6; i++) {
      const r = 0.17 - 0.012 * i
      const lean = matrix(0.12 * i * Math.sin(0.3 * i), 0.375 + 0.7 * i, 0, 0, 0, -0.06 * i)
      limb(p, r, r + 0.03, 0.75, 7, i % 2 ? mix(bark, 0xb89a72, 0.5) : bark, lean)
    }
    fronds(p, 9, 4, [leaf, leaf2, times(leaf, 0.88)])
    for (const [x, z] of [
      [0.85, 0.1],
      [0.6, 0.17],
      [0.62, -0.15],
    ] as const) {
      p.sphere(0.16, 0x6b4a2a, x, 3.95, z, 1, 1.1, 1, 6)
    }
  },
  low(p, { leaf, leaf2 }) {
    limb(p, 0.13, 0.2, 4.2, 4, 0x8a6a48, matrix(0.3, 2.1, 0, 0, 0, -0.12))
    fronds(p, 6, 2, [leaf, leaf2])
  },
}

const mushroom: Model = {
  high(p, { palette }) {
    p.cyl(0.35, 0.5, 2.4, 0xf1e6cf, 0, 1.2, 0, 10, { shade: 0.2 })
    const cap = new THREE.SphereGeometry(1.8, 16, 7, 0, 2 * Math.PI, 0, Math.PI / 2)
    p.add(cap, palette.mushroom ?? 0xd8574a, matrix(0, 2.3, 0, 0, 0, 0, 1, 0.7, 1), { shade: 0.3 })
    // gills
    cone(p, 1.76, 0.4, 16, 0xe8d8b8, matrix(0, 2.12, 0, Math.PI), { shade: 0.3 })
    for (let i = 0; i < 7; i++) {
      const up = i === 0 ? 1.5 : 0.45 + 0.35 * (i % 2)
      const angle = i * 2.1
      const ring = 1.8 * Math.cos(up)
      const y = 2.3 + 0.7 * 1.8 * Math.sin(up)
      const spot = matrix(
        ring * Math.cos(angle),
        y,
        ring * Math.sin(angle),
        0,
        -angle,
        up - Math.PI / 2,
        1.5,
        0.3,
        1.5,
      )
      p.add(new THREE.SphereGeometry(0.18, 7, 4), 0xfff5e0, spot)
    }
  },
  low(p, { palette }) {
    limb(p, 0.35, 0.5, 2.4, 5, 0xf1e6cf, matrix(0, 1.2))
    const cap = new THREE.SphereGeometry(1.8, 8, 3, 0, 2 * Math.PI, 0, Math.PI / 2)
    p.add(cap, palette.mushroom ?? 0xd8574a, matrix(0, 2.3, 0, 0, 0, 0, 1, 0.7, 1), { shade: 0.3 })
    cone(p, 1.76, 0.4, 8, 0xe8d8b8, matrix(0, 2.12, 0, Math.PI))
  },
}

const dead: Model = {
  high(p) {
    const wood = 0x5a4a42
    limb(p, 0.08, 0.34, 3.6, 7, wood, matrix(0, 1.8, 0, 0, 0, 0.06), { shade: 0.3 })
    for (let i = 0; i < 5; i++) {
      const angle = 1.6 * i
      const y = 1.7 + 0.35 * i
      limb(p, 0.03, 0.1, 1.4, 5, wood, onRing(angle, 0.5, y + 0.4, 0.85))
      limb(p, 0.015, 0.05, 0.8, 4, wood, onRing(angle + 0.3, 1, y + 1.1, 0.25))
    }
  },
  low(p) {
    const wood = 0x5a4a42
    limb(p, 0.08, 0.34, 3.6, 4, wood, matrix(0, 1.8))
    for (let i = 0; i < 4; i++) limb(p, 0.02, 0.1, 1.9, 3, wood, onRing(1.6 * i, 0.6, 2.4 + 0.35 * i, 0.7))
  },
}

/** Strands that hang from a ring around the trunk nearly to the ground. */
function strands(p: Plant, count: number, r: number, top: number, length: number, colour: number): void {
  const middle = new THREE.Vector3(0, top - 1.2, 0)
  for (let i = 0; i < count; i++) {
    const angle = 2.39996 * i
    const ring = r * (0.72 + 0.12 * (i % 4))
    const fall = length * (0.8 + 0.1 * (i % 4))
    const cos = Math.cos(angle)
    const sin = Math.sin(angle)
    const points = [0, 0.35, 1].map(t => {
      const reach = ring * (0.8 + 0.35 * t * (1.6 - t))
      return new THREE.Vector3(cos * reach, top - fall * t, sin * reach)
    })
    const side = new THREE.Vector3(-sin, 0, cos).multiplyScalar(0.42)
    p.frond(times(colour, 0.88 + 0.08 * (i % 3)), points, side, middle, 0)
  }
}

const willow: Model = {
  high(p, { leaf }) {
    const hanging = mix(leaf, 0x9ab06a, 0.3)
    limb(p, 0.28, 0.45, 2.8, 7, 0x5a4a3a, matrix(0, 1.4), { shade: 0.3 })
    crown(p, 1.6, times(leaf, 0.9), {
      at: [0, 3.4, 0],
      scale: [1.3, 0.7, 1.3],
      seed: 8,
      sprays: 40,
      size: 0.62,
    })
    strands(p, 20, 2.2, 3.5, 2.6, hanging)
  },
  low(p, { leaf }) {
    limb(p, 0.28, 0.45, 2.4, 4, 0x5a4a3a, matrix(0, 1.2))
    crown(p, 1.6, times(leaf, 0.9), { at: [0, 3.4, 0], scale: [1.3, 0.7, 1.3], seed: 8, sprays: 14, size: 1 })
    strands(p, 9, 2.2, 3.5, 2.6, mix(leaf, 0x9ab06a, 0.3))
  },
}

const giant: Model = {
  high(p, { leaf, leaf2 }) {
    limb(p, 1.4, 2.4, 14, 12, 0x6a4a32, matrix(0, 7), { shade: 0.35 })
    for (let i = 0; i < 6; i++) {
      limb(p, 0.2, 0.7, 4.2, 6, 0x5a3e2a, onRing((2 * Math.PI * i) / 6, 2.2, 0.9, -0.8))
    }
    crown(p, 5, leaf, { at: [0, 15, 0], scale: [1.4, 0.8, 1.4], seed: 9, sprays: 110, size: 1.5 })
    crown(p, 3.5, leaf2, { at: [4, 13, 2], scale: [1, 0.8, 1], seed: 10, sprays: 50, size: 1.3 })
    crown(p, 3.5, leaf, { at: [-4, 13.5, -2], scale: [1, 0.8, 1], seed: 11, sprays: 50, size: 1.3 })
    crown(p, 3, leaf2, { at: [0, 18, 1], scale: [1, 0.8, 1], seed: 12, sprays: 40, size: 1.2 })
  },
  low(p, { leaf }) {
    limb(p, 1.4, 2.4, 14, 6, 0x6a4a32, matrix(0, 7))
    crown(p, 6.3, leaf, { at: [0, 15, 0], scale: [1.2, 0.8, 1.2], seed: 9, sprays: 46, size: 2.6 })
  },
}

const acacia: Model = {
  high(p, { leaf }) {
    const bark = 0x6a503a
    limb(p, 0.16, 0.3, 3, 7, bark, matrix(0, 1.5, 0, 0, 0, 0.15), { shade: 0.3 })
    limb(p, 0.07, 0.14, 1.9, 5, bark, matrix(0.4, 2.9, 0, 0, 0, -0.7))
    limb(p, 0.07, 0.14, 1.7, 5, bark, matrix(-0.75, 3.1, 0.2, 0.3, 0, 0.8))
    const top = times(leaf, 0.95)
    crown(p, 1.6, top, { at: [0.4, 3.8, 0], scale: [1.9, 0.4, 1.6], seed: 13, sprays: 54, size: 0.62 })
    crown(p, 0.9, top, { at: [-1.5, 3.55, 0.5], scale: [1.5, 0.4, 1.3], seed: 16, sprays: 22, size: 0.5 })
  },
  low(p, { leaf }) {
    limb(p, 0.16, 0.3, 3.4, 4, 0x6a503a, matrix(0, 1.7))
    crown(p, 1.6, times(leaf, 0.95), {
      at: [0, 3.8, 0],
      scale: [1.9, 0.4, 1.6],
      seed: 13,
      sprays: 20,
      size: 1,
    })
  },
}

const cactus: Model = {
  high(p) {
    const green = 0x5f9a5a
    p.add(capsule(0.35, 2.4, 9, 3), green, matrix(0, 1.5), { shade: 0.3 })
    p.add(capsule(0.18, 0.55, 7, 2), green, matrix(0.55, 1.6, 0, 0, 0, Math.PI / 2))
    p.add(capsule(0.18, 0.6, 7, 2), green, matrix(0.9, 2.1))
    p.sphere(0.18, 0xf4a6c8, 0, 3, 0, 1, 0.7, 1, 7)
  },
  low(p) {
    limb(p, 0.3, 0.38, 3, 5, 0x5f9a5a, matrix(0, 1.5))
    limb(p, 0.15, 0.18, 0.8, 4, 0x5f9a5a, matrix(0.8, 2))
  },
}

const crystal: Model = {
  high(p, { palette }) {
    const light = palette.accent ?? 0x9ef0ff
    for (let i = 0; i < 5; i++) {
      const h = 2.2 + 0.4 * i
      const place = onRing(1.3 * i, 0.5, 0.45 * h, 0.3)
      cone(p, i % 2 ? 0.55 : 0.35, h, 5, i % 2 ? mix(light, WHITE, 0.3) : light, place, { shade: 0.3 })
    }
  },
  low(p, { palette }) {
    cone(p, 0.8, 3, 4, palette.accent ?? 0x9ef0ff, matrix(0, 1.5), { shade: 0.3 })
  },
}

const bush: Model = {
  high(p, { leaf, leaf2 }) {
    const low = times(leaf, 0.95)
    crown(p, 0.75, low, { at: [0, 0.5, 0], scale: [1.3, 0.8, 1.1], seed: 14, sprays: 30, size: 0.42 })
    crown(p, 0.55, leaf2, { at: [0.5, 0.45, 0.3], scale: [1, 0.8, 1], seed: 15, sprays: 18, size: 0.34 })
  },
  low(p, { leaf }) {
    crown(p, 0.8, times(leaf, 0.95), {
      at: [0, 0.5, 0],
      scale: [1.2, 0.75, 1],
      seed: 14,
      sprays: 10,
      size: 0.66,
    })
  },
}

const MODELS: Readonly<Record<TreeType | 'bush', Model>> = {
  oak,
  blossom,
  pine: conifer(leaf => times(leaf, 0.82), false),
  snowpine: conifer(() => 0x3f6a5a, true),
  palm,
  mushroom,
  dead,
  willow,
  giant,
  acacia,
  cactus,
  crystal,
  bush,
}
