import { mix, times } from '../colour.ts'
import { Builder, lumpy, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import type { Levels } from './parts.ts'

export type RockKind = 'crystal' | 'flat' | 'round' | 'snow'

export function rockGeometry(kind: RockKind, colour: number): Levels {
  const high = new Builder()
  const low = new Builder()
  if (kind === 'crystal') {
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
  } else if (kind === 'flat') {
    const at = matrix(0, 0.15, 0, 0, 0, 0, 1.3, 0.45, 1)
    high.add(lumpy(new THREE.DodecahedronGeometry(1, 1), 0.34, 3), colour, at, { shade: 0.35 })
    low.add(new THREE.DodecahedronGeometry(1), colour, at, { shade: 0.35 })
  } else {
    const at = matrix(0, 0.45, 0, 0, 0, 0, 1, 0.85, 0.95)
    high.add(lumpy(new THREE.DodecahedronGeometry(0.9, 2), 0.42, 7), colour, at, { shade: 0.35 })
    const second = lumpy(new THREE.DodecahedronGeometry(0.5, 1), 0.4, 9)
    high.add(second, times(colour, 1.08), matrix(0.6, 0.25, 0.4), { shade: 0.3 })
    const snowy = kind === 'snow'
    const cap = new THREE.SphereGeometry(snowy ? 0.6 : 0.5, 6, 3, 0, 2 * Math.PI, 0, 1.2)
    const squash = snowy ? 0.35 : 0.3
    high.add(cap, snowy ? 0xf6fafc : 0x6f8f4f, matrix(-0.1, 0.92, -0.05, 0, 0, 0, 1, squash, 1))
    low.add(new THREE.DodecahedronGeometry(0.9), colour, at, { shade: 0.35 })
  }
  return { high: high.build(), low: low.build() }
}
