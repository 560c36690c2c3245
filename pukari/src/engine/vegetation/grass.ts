/** Small plants that cover the ground. */
import { createRng } from '../../core/rng.ts'
import { mix, times } from '../colour.ts'
import { Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import type { Levels } from './parts.ts'

interface Growth {
  blades: number
  /** How far from the middle they stand, in metres. */
  spread: number
  height: readonly [lowest: number, highest: number]
  width: number
  /** How far the tips lean outwards, as a share of the height. */
  lean: number
  /** Colours of foot and tip. */
  foot: number
  tip: number
  /** Blades of two pieces bend. */
  bent: boolean
}

/** Blades of grass. They are lit like the ground beneath them, whichever way they lean. */
function grow(
  seed: string,
  { blades, spread, height, width, lean, foot, tip, bent }: Growth,
): THREE.BufferGeometry {
  const { next } = createRng(seed)
  const positions: number[] = []
  const colours: number[] = []
  const low = new THREE.Color(foot)
  const high = new THREE.Color(tip)
  const tone = new THREE.Color()
  for (let i = 0; i < blades; i++) {
    const angle = 2.39996 * i
    const out = spread * Math.sqrt((i + 0.3) / blades)
    const tall = height[0] + (height[1] - height[0]) * next()
    const fall = tall * lean * (0.5 + next())
    const turn = angle + 1.6 * (next() - 0.5)
    const facing = 6.28 * next()
    const shade = 0.9 + 0.2 * next()
    /** A point of the blade at a share of its height, on its left or right edge. */
    const corner = (t: number, edge: number) => {
      const half = 0.5 * width * edge * (1 - t * t)
      positions.push(
        out * Math.cos(angle) + fall * t * t * Math.cos(turn) + half * Math.cos(facing),
        tall * t * (1 - 0.25 * lean * t) - 0.02,
        out * Math.sin(angle) + fall * t * t * Math.sin(turn) + half * Math.sin(facing),
      )
      tone
        .copy(low)
        .lerp(high, t)
        .multiplyScalar(t > 0 ? shade : 1)
      colours.push(tone.r, tone.g, tone.b)
    }
    const bend = bent ? 0.55 : 0
    if (bent) {
      for (const [t, edge] of [
        [0, -1],
        [0, 1],
        [bend, -1],
        [bend, -1],
        [0, 1],
        [bend, 1],
      ] as const)
        corner(t, edge)
    }
    corner(bend, -1)
    corner(bend, 1)
    corner(1, 0)
  }
  const grass = new THREE.BufferGeometry()
  const normals = positions.map((_, i) => (i % 3 === 1 ? 1 : 0))
  grass.setAttribute('position', new THREE.Float32BufferAttribute(positions, 3))
  grass.setAttribute('normal', new THREE.Float32BufferAttribute(normals, 3))
  grass.setAttribute('color', new THREE.Float32BufferAttribute(colours, 3))
  return grass
}

/** The grass that hides wild creatures, up to the hips. */
export function tallGrassGeometry(colour: number): Levels {
  const common = {
    spread: 0.5,
    height: [0.8, 1.5],
    lean: 0.35,
    foot: times(colour, 0.55),
    tip: mix(times(colour, 1.25), 0xe6e08a, 0.22),
  } as const
  return {
    high: grow('tall grass', { ...common, blades: 13, width: 0.11, bent: true }),
    low: grow('tall grass', { ...common, blades: 7, width: 0.24, bent: false }),
  }
}

export function tuftGeometry(colour: number): THREE.BufferGeometry {
  const tip = mix(times(colour, 1.2), 0xe6e08a, 0.15)
  return grow('tuft', {
    blades: 9,
    spread: 0.16,
    height: [0.25, 0.55],
    width: 0.06,
    lean: 0.6,
    foot: times(colour, 0.7),
    tip,
    bent: true,
  })
}

/** A few small blossoms that stand close together. The instance's colour tints them. */
export function flowerGeometry(): THREE.BufferGeometry {
  const b = new Builder()
  const petal = new THREE.CircleGeometry(0.045, 4)
    .rotateX(-Math.PI / 2)
    .scale(1.25, 1, 0.85)
    .translate(0.05, 0, 0)
  for (let i = 0; i < 5; i++) {
    const angle = 2.39996 * i
    const out = 0.1 * Math.sqrt(i + 0.3)
    const [x, y, z] = [out * Math.cos(angle), 0.2 + 0.045 * ((i * 3) % 5), out * Math.sin(angle)]
    const size = 0.58 + 0.1 * (i % 3)
    b.add(new THREE.CylinderGeometry(0.007, 0.011, y, 3, 1, true), 0x6fa04a, matrix(x, y / 2, z))
    const blossom = matrix(x, y, z, 0.35 * Math.sin(angle), 0, -0.35 * Math.cos(angle), size)
    for (let k = 0; k < 5; k++) {
      b.add(petal, 0xffffff, matrix(0, 0, 0, 0, (2 * Math.PI * k) / 5 + angle, 0.3).premultiply(blossom))
    }
    b.add(new THREE.ConeGeometry(0.028, 0.03, 4, 1, true), 0xffe08a, matrix(0, 0.015).premultiply(blossom))
  }
  petal.dispose()
  return b.build()
}

/** Nearly white, since each instance brings the colour of the ground beneath it, out of which its blades seem to grow. */
export function carpetGeometry(): Levels {
  const common = {
    spread: 0.62,
    height: [0.1, 0.3],
    lean: 0.6,
    bent: false,
    foot: 0xc4c4c4,
    tip: 0xffffff,
  } as const
  const lay = (blades: number, width: number) => {
    const carpet = grow('carpet', { ...common, blades, width })
    const colour = carpet.getAttribute('color')
    // the third corner of each blade is its tip
    for (let i = 2; i < colour.count; i += 3) colour.setXYZ(i, 1.02, 1, 0.88)
    return carpet
  }
  return { high: lay(36, 0.07), low: lay(13, 0.13) }
}
