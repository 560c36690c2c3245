/** The towns' street lamps. Each stands on the origin and reaches towards +x. */
import { own } from '../../core/lookup.ts'
import type { LampKind } from '../../data/towns.ts'
import { Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import { halfRing, SIDES } from './shapes.ts'

/** What is solid, and what lights up at night in its own colour. */
export interface Lamp {
  geo: THREE.BufferGeometry
  glow: THREE.BufferGeometry
}

type Draw = (b: Builder, glow: Builder) => void

const IRON = 0x2f2a24

const lantern: Draw = (b, glow) => {
  b.cyl(0.1, 0.13, 3.2, 0x5a4030, 0, 1.6, 0, 6, { shade: 0.25 })
  b.cyl(0.2, 0.24, 0.3, 0x4a3426, 0, 0.15, 0, 6)
  b.box(0.9, 0.12, 0.12, 0x5a4030, 0.4, 3.1, 0)
  b.add(new THREE.BoxGeometry(0.6, 0.08, 0.08), 0x5a4030, matrix(0.26, 2.86, 0, 0, 0, 0.8))
  b.box(0.02, 0.3, 0.02, IRON, 0.75, 2.9, 0)
  for (const y of [2.25, 2.75]) b.box(0.36, 0.06, 0.36, IRON, 0.75, y, 0)
  for (const x of SIDES)
    for (const z of SIDES) b.box(0.035, 0.46, 0.035, IRON, 0.75 + 0.14 * x, 2.5, 0.14 * z)
  b.add(new THREE.ConeGeometry(0.3, 0.25, 4), IRON, matrix(0.75, 2.88, 0, 0, Math.PI / 4))
  glow.box(0.28, 0.44, 0.28, 0xffd890, 0.75, 2.5, 0)
}

const paper: Draw = (b, glow) => {
  b.cyl(0.08, 0.1, 2.6, 0x3a2a24, 0, 1.3, 0, 6)
  b.cyl(0.2, 0.24, 0.16, 0x3a2a24, 0, 0.08, 0, 8)
  b.box(0.7, 0.08, 0.08, 0x3a2a24, 0, 2.55, 0)
  for (const side of SIDES) b.box(0.08, 0.16, 0.1, 0xc8382c, 0.33 * side, 2.55, 0)
  for (const y of [2.5, 1.6]) b.cyl(0.2, 0.2, 0.08, 0x2a2222, 0, y, 0, 12)
  // bamboo hoops hold the paper
  const profile = Array.from({ length: 13 }, (_, i) => {
    const angle = ((i / 12 - 0.5) * Math.PI) / 1.12
    return new THREE.Vector2((i % 2 ? 0.34 : 0.322) * Math.cos(angle), 0.442 * Math.sin(angle))
  })
  glow.add(new THREE.LatheGeometry(profile, 14), 0xff8a7a, matrix(0, 2.05, 0))
}

const torch: Draw = (b, glow) => {
  b.cyl(0.3, 0.4, 2.2, 0x6a5a50, 0, 1.1, 0, 6, { shade: 0.2 })
  b.cyl(0.46, 0.52, 0.24, 0x5a4c44, 0, 0.12, 0, 6)
  b.cyl(0.42, 0.36, 0.16, 0x5a4c44, 0, 2.14, 0, 6)
  b.cyl(0.55, 0.3, 0.45, 0x3a2e2a, 0, 2.4, 0, 10)
  glow.cyl(0.45, 0.45, 0.06, 0xff6a2a, 0, 2.62, 0, 10)
  const flame = [
    [0.001, -0.45],
    [0.3, -0.4],
    [0.4, -0.2],
    [0.3, 0.05],
    [0.13, 0.25],
    [0.001, 0.45],
  ] as const
  const points = flame.map(([r, y]) => new THREE.Vector2(r, y))
  glow.add(new THREE.LatheGeometry(points, 7), 0xffa040, matrix(0, 2.95, 0))
}

const crystal: Draw = (b, glow) => {
  const pale = 0xb8b4c8
  b.cyl(0.1, 0.16, 2.8, pale, 0, 1.4, 0, 8, { shade: 0.2 })
  b.cyl(0.22, 0.3, 0.2, pale, 0, 0.1, 0, 8)
  b.cyl(0.3, 0.12, 0.3, pale, 0, 2.9, 0, 8)
  for (let i = 0; i < 4; i++) {
    const claw = new THREE.ConeGeometry(0.05, 0.34, 4).translate(0, 0, 0.25)
    b.add(claw, pale, matrix(0, 3.16, 0, 0, (i * Math.PI) / 2 + Math.PI / 4))
  }
  glow.add(new THREE.OctahedronGeometry(0.32), 0xbff4ff, matrix(0, 3.45, 0, 0, 0, 0, 0.8, 1.5, 0.8))
}

const shell: Draw = (b, glow) => {
  const white = 0xf4f2ec
  b.cyl(0.08, 0.12, 3, white, 0, 1.5, 0, 8, { shade: 0.15 })
  b.cyl(0.2, 0.26, 0.22, 0xc9cfe0, 0, 0.11, 0, 10)
  b.add(halfRing(0.35, 0.06, 6, 12), white, matrix(0.35, 3, 0))
  b.add(new THREE.ConeGeometry(0.3, 0.2, 10), 0xc9cfe0, matrix(0.7, 3.05, 0))
  for (let i = 0; i < 10; i++) {
    const rib = new THREE.BoxGeometry(0.03, 0.03, 0.34).translate(0, 0, 0.16)
    b.add(rib.rotateX(0.56), white, matrix(0.7, 3.14, 0, 0, (i * Math.PI) / 5))
  }
  glow.sphere(0.26, 0xfff2d8, 0.7, 2.75, 0, 1, 1, 1, 12)
}

const LAMPS: Readonly<Record<Exclude<LampKind, 'iron'>, Draw>> = { lantern, paper, torch, crystal, shell }

/** `iron` builds the plain street lamp, which every other town gets. */
export function townLamp(kind: string | undefined, iron: () => Lamp): Lamp {
  const draw = kind === undefined ? undefined : own(LAMPS, kind)
  if (!draw) return iron()
  const b = new Builder()
  const glow = new Builder()
  draw(b, glow)
  return { geo: b.build(), glow: glow.build() }
}
