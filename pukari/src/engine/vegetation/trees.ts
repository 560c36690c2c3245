/** The trees and bushes of all regions. Each stands on the origin; heights are in metres. */
import type { TreeType } from '../../logic/layout.ts'
import type { Palette } from '../../world/types.ts'
import { mix, times } from '../colour.ts'
import { Builder, capsule, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import { canopy, cone, type Levels, limb, onRing, softForm } from './parts.ts'

interface Colours {
  leaf: number
  /** The same leaves in the sun. */
  leaf2: number
  bark: number
  palette: Partial<Palette>
}

interface Model {
  high(b: Builder, colours: Colours): void
  low(b: Builder, colours: Colours): void
}

export function vegetationGeometry(type: TreeType | 'bush', palette: Palette): Levels {
  const leaf = palette.leaf ?? times(palette.grass, 0.78)
  const colours = { leaf, leaf2: mix(leaf, 0xd8f080, 0.18), bark: palette.bark ?? 0x6e4e36, palette }
  const build = (draw: Model['high']) => {
    const b = new Builder()
    draw(b, colours)
    return b.build()
  }
  const model = MODELS[type]
  return { high: build(model.high), low: build(model.low) }
}

const WHITE = 0xffffff
const SNOW = 0xf4f8fb

const oak: Model = {
  high(b, { leaf, leaf2, bark }) {
    b.cyl(0.22, 0.36, 2.6, bark, 0, 1.3, 0, 7, { shade: 0.3 })
    limb(b, 0.06, 0.12, 1.3, 5, bark, matrix(0.45, 2.3, 0, 0, 0, -0.8))
    canopy(b, 1.5, leaf, [0, 3.6, 0], [1.25, 1, 1.2], 1)
    canopy(b, 1.1, leaf2, [0.9, 3.1, 0.4], [1, 0.9, 1], 2)
    canopy(b, 1, leaf, [-0.8, 3.3, -0.5], [1, 0.9, 1], 3)
    canopy(b, 0.9, leaf2, [0.1, 4.5, -0.2], [1, 0.9, 1], 4)
  },
  low(b, { leaf, bark }) {
    b.cyl(0.25, 0.35, 2.6, bark, 0, 1.3, 0, 5)
    softForm(b, 1.9, leaf, [0, 3.7, 0], [1.1, 0.9, 1.1])
  },
}

const blossom: Model = {
  high(b, { palette }) {
    const bark = 0x5a3c34
    const petals = palette.blossom ?? 0xf5a9c6
    b.cyl(0.18, 0.3, 2.4, bark, 0, 1.2, 0, 7, { shade: 0.3 })
    limb(b, 0.06, 0.12, 1.3, 5, bark, matrix(0.4, 2.3, 0, 0, 0, -0.7))
    canopy(b, 1.3, petals, [0, 3.4, 0], [1.4, 0.85, 1.3], 5)
    canopy(b, 0.9, mix(petals, WHITE, 0.35), [1, 3, 0.3], [1, 0.8, 1], 6)
    canopy(b, 0.9, times(petals, 0.9), [-1, 3.2, -0.3], [1, 0.8, 1], 7)
  },
  low(b, { palette }) {
    b.cyl(0.18, 0.3, 2.4, 0x5a3c34, 0, 1.2, 0, 5)
    softForm(b, 1.8, palette.blossom ?? 0xf5a9c6, [0, 3.3, 0], [1.2, 0.8, 1.2])
  },
}

function conifer(needles: (leaf: number) => number, snow: boolean): Model {
  return {
    high(b, { leaf, bark }) {
      b.cyl(0.16, 0.28, 1.6, bark, 0, 0.8, 0, 7)
      for (let i = 0; i < 4; i++) {
        const r = 1.7 - 0.36 * i
        const y = 2 + 1.05 * i
        cone(b, r, 1.7, 9, needles(leaf), matrix(0, y, 0, 0, 0.4 * i), { shade: 0.4 })
        if (snow) cone(b, 0.8 * r, 0.6, 9, SNOW, matrix(0, y + 0.45, 0, 0, 0.4 * i))
      }
    },
    low(b, { leaf, bark }) {
      b.cyl(0.16, 0.28, 1.6, bark, 0, 0.8, 0, 4)
      cone(b, 1.7, 4.8, 7, needles(leaf), matrix(0, 3.6, 0), { shade: 0.4 })
      if (snow) cone(b, 0.9, 1.2, 7, SNOW, matrix(0, 5.4, 0))
    },
  }
}

const palm: Model = {
  high(b, { leaf, leaf2 }) {
    const bark = 0x8a6a48
    for (let i = 0; i < 6; i++) {
      const r = 0.17 - 0.012 * i
      const lean = matrix(0.075 * i * Math.sin(0.3 * i), 0.375 + 0.7 * i, 0, 0, 0, -0.06 * i)
      limb(b, r, r + 0.03, 0.75, 7, i % 2 ? mix(bark, 0xb89a72, 0.5) : bark, lean)
    }
    const crown = matrix(0.7, 4, 0)
    for (let i = 0; i < 7; i++) {
      const frond = new THREE.BoxGeometry(2.6, 0.05, 0.55)
      b.add(frond, i % 2 ? leaf2 : leaf, onRing((i / 7) * 2 * Math.PI, 1.2, 0, 0.45).premultiply(crown))
    }
    b.sphere(0.25, 0x6b4a2a, 0.7, 3.8, 0, 1, 1, 1, 6)
  },
  low(b, { leaf }) {
    b.cyl(0.15, 0.2, 4.2, 0x8a6a48, 0.3, 2.1, 0, 4)
    cone(b, 2, 0.8, 7, leaf, matrix(0.7, 4, 0, Math.PI))
  },
}

const mushroom: Model = {
  high(b, { palette }) {
    b.cyl(0.35, 0.5, 2.4, 0xf1e6cf, 0, 1.2, 0, 10, { shade: 0.2 })
    const cap = new THREE.SphereGeometry(1.8, 14, 6, 0, 2 * Math.PI, 0, Math.PI / 2)
    b.add(cap, palette.mushroom ?? 0xd8574a, matrix(0, 2.3, 0, 0, 0, 0, 1, 0.7, 1), { shade: 0.2 })
    for (let i = 0; i < 7; i++) {
      const up = i === 0 ? 1.5 : 0.55 + 0.3 * (i % 2)
      const angle = i * 2.1
      const out = 1.8 * Math.cos(up)
      const y = 2.3 + 0.7 * 1.8 * Math.sin(up)
      b.sphere(0.18, 0xfff5e0, out * Math.cos(angle), y, out * Math.sin(angle), 1.4, 0.5, 1.4, 7)
    }
  },
  low(b, { palette }) {
    b.cyl(0.35, 0.5, 2.4, 0xf1e6cf, 0, 1.2, 0, 5)
    cone(b, 1.8, 1.2, 8, palette.mushroom ?? 0xd8574a, matrix(0, 2.9, 0))
  },
}

const dead: Model = {
  high(b) {
    const wood = 0x4a3a34
    b.cyl(0.18, 0.32, 3.2, wood, 0, 1.6, 0, 7, { shade: 0.3 })
    for (let i = 0; i < 4; i++) limb(b, 0.04, 0.1, 1.4, 5, wood, onRing(1.6 * i, 0.55, 2.4 + 0.35 * i, 0.9))
  },
  low(b) {
    b.cyl(0.18, 0.32, 3.2, 0x4a3a34, 0, 1.6, 0, 4)
  },
}

const willow: Model = {
  high(b, { leaf }) {
    b.cyl(0.28, 0.45, 2.4, 0x5a4a3a, 0, 1.2, 0, 7, { shade: 0.3 })
    canopy(b, 1.6, times(leaf, 0.9), [0, 3.4, 0], [1.3, 0.7, 1.3], 8)
    for (let i = 0; i < 10; i++) {
      const strand = new THREE.BoxGeometry(0.05, 2.2, 0.3)
      b.add(strand, mix(leaf, 0x9ab06a, 0.3), onRing((i / 10) * 2 * Math.PI, 1.7, 2.3), { shade: 0.3 })
    }
  },
  low(b, { leaf }) {
    b.cyl(0.28, 0.45, 2.4, 0x5a4a3a, 0, 1.2, 0, 4)
    cone(b, 2.2, 3, 8, times(leaf, 0.9), matrix(0, 3, 0), { shade: 0.3 })
  },
}

const giant: Model = {
  high(b, { leaf, leaf2 }) {
    b.cyl(1.4, 2.4, 14, 0x6a4a32, 0, 7, 0, 12, { shade: 0.35 })
    for (let i = 0; i < 6; i++) {
      limb(b, 0.2, 0.7, 4.2, 6, 0x5a3e2a, onRing((i / 6) * 2 * Math.PI, 2.2, 0.9, -0.8))
    }
    canopy(b, 5, leaf, [0, 15, 0], [1.4, 0.8, 1.4], 9)
    canopy(b, 3.5, leaf2, [4, 13, 2], [1, 0.8, 1], 10)
    canopy(b, 3.5, leaf, [-4, 13.5, -2], [1, 0.8, 1], 11)
    canopy(b, 3, leaf2, [0, 18, 1], [1, 0.8, 1], 12)
  },
  low(b, { leaf }) {
    b.cyl(1.4, 2.4, 14, 0x6a4a32, 0, 7, 0, 6)
    softForm(b, 6.5, leaf, [0, 15, 0], [1.2, 0.8, 1.2])
  },
}

const acacia: Model = {
  high(b, { leaf }) {
    const bark = 0x6a503a
    limb(b, 0.16, 0.3, 3, 7, bark, matrix(0, 1.5, 0, 0, 0, 0.15), { shade: 0.3 })
    limb(b, 0.06, 0.14, 1.6, 5, bark, matrix(0.35, 2.9, 0, 0, 0, -0.7))
    canopy(b, 1.6, times(leaf, 0.95), [0.4, 3.8, 0], [1.9, 0.4, 1.6], 13)
  },
  low(b, { leaf }) {
    b.cyl(0.16, 0.3, 3, 0x6a503a, 0, 1.5, 0, 4)
    b.cyl(2.8, 2.2, 0.7, times(leaf, 0.95), 0.4, 3.8, 0, 8)
  },
}

const cactus: Model = {
  high(b) {
    const green = 0x5f9a5a
    b.add(capsule(0.35, 2.4, 9), green, matrix(0, 1.5, 0), { shade: 0.3 })
    b.add(capsule(0.18, 0.55, 8), green, matrix(0.55, 1.6, 0, 0, 0, Math.PI / 2))
    b.add(capsule(0.18, 0.6, 8), green, matrix(0.9, 2.1, 0))
    b.sphere(0.18, 0xf4a6c8, 0, 3, 0, 1, 0.7, 1, 7)
  },
  low(b) {
    b.cyl(0.35, 0.38, 3, 0x5f9a5a, 0, 1.5, 0, 5)
  },
}

const crystal: Model = {
  high(b, { palette }) {
    const light = palette.accent ?? 0x9ef0ff
    for (let i = 0; i < 5; i++) {
      const h = 2.2 + 0.4 * i
      const place = onRing(1.3 * i, 0.5, 0.45 * h, 0.3)
      cone(b, i % 2 ? 0.55 : 0.35, h, 5, i % 2 ? mix(light, WHITE, 0.3) : light, place)
    }
  },
  low(b, { palette }) {
    cone(b, 0.8, 3, 4, palette.accent ?? 0x9ef0ff, matrix(0, 1.5, 0))
  },
}

const bush: Model = {
  high(b, { leaf, leaf2 }) {
    canopy(b, 0.75, times(leaf, 0.95), [0, 0.55, 0], [1.3, 0.8, 1.1], 14)
    canopy(b, 0.55, leaf2, [0.5, 0.45, 0.3], [1, 0.8, 1], 15, 0)
  },
  low(b, { leaf }) {
    softForm(b, 0.8, times(leaf, 0.95), [0, 0.5, 0], [1.2, 0.7, 1])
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
