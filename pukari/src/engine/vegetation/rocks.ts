/** Rocks of all kinds, in several levels of detail. */
import type { Layout } from '../../logic/layout.ts'
import { mix, times } from '../colour.ts'
import { Builder, hewn, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import type { Levels } from './parts.ts'

type Ground = Layout['cfg']['ground']

export type RockKind = 'crystal' | 'flat' | 'round'

/** The colour of what grows or lies on the rocks of a land whose grass is of that colour. */
export function rockCover(ground: Ground, grass: number): number | undefined {
  if (ground === 'snow') return 0xe6eef4
  return ground === 'ash' || ground === 'dry' ? undefined : mix(grass, 0x5c6a3c, 0.75)
}

/** `cover` lies on top. */
export function rockGeometry(kind: RockKind, colour: number, cover?: number): Levels {
  if (kind === 'crystal') return crystals(colour)
  const stone = (r: number, detail: number, seed: number) =>
    hewn(new THREE.IcosahedronGeometry(r, detail), r, 0.3, seed)
  const high = new Builder()
  const low = new Builder()
  if (kind === 'flat') {
    const at = matrix(0, 0.12, 0, 0, 0, 0, 1.35, 0.5, 1.05)
    high.add(stone(1, 3, 3), colour, at, { shade: 0.3 })
    low.add(stone(1, 1, 3), colour, at, { shade: 0.3 })
  } else {
    const at = matrix(0, 0.45, 0, 0, 0, 0, 1.05, 0.95, 1)
    high.add(stone(0.95, 3, 7), colour, at, { shade: 0.3 })
    high.add(stone(0.5, 2, 9), times(colour, 1.08), matrix(0.66, 0.2, 0.42), { shade: 0.3 })
    low.add(stone(0.95, 1, 7), colour, at, { shade: 0.3 })
  }
  const covered = (b: Builder) => (cover === undefined ? b.build() : overgrow(b.build(), cover))
  return { high: covered(high), low: covered(low) }
}

function crystals(colour: number): Levels {
  const high = new Builder()
  const low = new Builder()
  for (let i = 0; i < 4; i++) {
    const at = matrix(
      0.4 * Math.cos(1.7 * i),
      0.6 + 0.1 * i,
      0.4 * Math.sin(1.7 * i),
      0.2,
      i,
      0.3,
      0.7,
      1.8,
      0.7,
    )
    high.add(new THREE.OctahedronGeometry(0.6 + 0.15 * i), mix(colour, 0xffffff, 0.15 * i), at)
  }
  low.add(new THREE.OctahedronGeometry(0.9), colour, matrix(0, 0.8, 0, 0, 0, 0, 0.8, 1.6, 0.8))
  return { high: high.build(), low: low.build() }
}

/** Colours what faces the sky, in tongues that run down the sides. */
function overgrow(rock: THREE.BufferGeometry, cover: number): THREE.BufferGeometry {
  const [position, normal, colour] = ['position', 'normal', 'color'].map(name => rock.getAttribute(name)) as [
    THREE.BufferAttribute,
    THREE.BufferAttribute,
    THREE.BufferAttribute,
  ]
  const tone = new THREE.Color()
  const moss = new THREE.Color(cover)
  for (let i = 0; i < position.count; i++) {
    const tongues = 0.16 * Math.sin(5 * position.getX(i) + 1) * Math.sin(6 * position.getZ(i))
    const share = THREE.MathUtils.smoothstep(normal.getY(i) + tongues, 0.62, 0.86)
    tone
      .fromBufferAttribute(colour, i)
      .lerp(moss, share * THREE.MathUtils.smoothstep(position.getY(i), 0.1, 0.5))
    colour.setXYZ(i, tone.r, tone.g, tone.b)
  }
  return rock
}
