/** Lamps hang, stand and glow; their light falls on what is around them. */
import { times } from '../../engine/colour.ts'
import { matrix } from '../../engine/geometry.ts'
import { THREE } from '../../engine/three.ts'
import type { Prop } from './parts.ts'

const WARM = 0xffd9a0

/** Hangs from a ceiling of height `h`, its shade at `drop` below it. */
export const pendant =
  (shade: number, h: number, drop = 0.6, power = 0.5): Prop =>
  ({ solid, bright, lamps }) => {
    const y = h - drop
    solid.cyl(0.015, 0.015, drop, 0x4a3a30, 0, h - drop / 2, 0, 5)
    solid.add(new THREE.CylinderGeometry(0.1, 0.32, 0.24, 20, 1, true), shade, matrix(0, y + 0.08, 0))
    solid.cyl(0.11, 0.11, 0.05, times(shade, 0.8), 0, y + 0.21, 0, 12)
    bright.sphere(0.12, 0xfff1c8, 0, y, 0, 1, 1, 1, 14)
    bright.add(new THREE.CircleGeometry(0.3, 20).rotateX(Math.PI / 2), WARM, matrix(0, y - 0.035, 0))
    lamps.push({ x: 0, y: y - 0.3, z: 0, colour: WARM, power, range: 7 })
  }

/** On a wall behind it. */
export const wallLamp =
  (metal = 0xb8863f, light = WARM): Prop =>
  ({ solid, bright, lamps }) => {
    solid.cyl(0.09, 0.09, 0.05, metal, 0, -0.18, 0.04, 12)
    solid.box(0.04, 0.04, 0.24, metal, 0, -0.18, 0.14)
    solid.cyl(0.1, 0.06, 0.06, metal, 0, -0.13, 0.26, 12)
    bright.sphere(0.12, 0xfff1c8, 0, 0.02, 0.26, 1, 1.25, 1, 12)
    lamps.push({ x: 0, y: 0.1, z: 0.45, colour: light, power: 0.5, range: 4.5 })
  }
