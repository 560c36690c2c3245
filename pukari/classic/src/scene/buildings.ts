/** Everything that was built: houses, arenas, villages, caves, and the small things around them. */
import { type Building, housesOf, type Marker, type Village } from '../data/places.ts'
import type { Sketch } from './sketch.ts'
import { THREE } from './three.ts'

const WOOD = 0x836248
const TRIM = 0xfff6df
const SIDES = [-1, 1] as const
const QUARTER = { turn: [0, Math.PI / 4, 0] } as const
const ROOFS: Readonly<Record<Building['use'], number>> = { heal: 0xd95d76, shop: 0x487ba8, lab: 0xab6254 }

/** The front looks south. */
export function house(s: Sketch, { use, color }: Building): void {
  const roof = ROOFS[use]
  s.box(0, 2, 0, 8, 4, 7, color)
  s.box(0, 0.4, 0, 8.7, 0.65, 7.6, 0x8c988a)
  s.cone(0, 5.45, 0, [6.6, 3, 4], roof, QUARTER)
  s.box(0, 1.23, 3.61, 1.8, 2.45, 0.19, 0x77543f)
  s.ball(0.45, 1.3, 3.75, 0.08, 0xf0bd6a, { shiny: true })
  for (const side of SIDES) {
    const x = side * 2.7
    s.box(x, 2.5, 3.6, 1.42, 1.54, 0.14, TRIM)
    s.box(x, 2.5, 3.7, 1.2, 1.3, 0.09, 0x79c5e5, { shiny: true })
    s.box(x, 2.5, 3.78, 0.11, 1.3, 0.06, TRIM)
    s.box(x, 2.5, 3.79, 1.2, 0.1, 0.06, TRIM)
    s.box(x, 1.67, 3.85, 1.45, 0.22, 0.42, 0x6b9d69)
    for (let i = -1; i <= 1; i++) s.ball(x + 0.45 * i, 1.86, 3.88, 0.13, i === 0 ? 0xffe18b : 0xf39ab2)
    s.box(side * 3.6, 2.2, 3.56, 0.28, 4.3, 0.22, TRIM)
  }
  s.box(0, 4.2, 3.58, 8.1, 0.22, 0.25, TRIM)
  s.cylinder(2.2, 6.3, -0.4, [0.39, 0.43, 2.5], 0xc5bdae)
  s.ball(2.2, 7.55, -0.4, 0.48, roof)
  signAbove(s, use)
}

/** A cross, a ball or a flask, so that each house can be told from afar. */
function signAbove(s: Sketch, use: Building['use']): void {
  s.cylinder(0, 3.35, 3.68, [0.62, 0.62, 0.12, 20], TRIM, { turn: [Math.PI / 2, 0, 0] })
  if (use === 'heal') {
    s.box(0, 3.35, 3.77, 0.72, 0.22, 0.06, 0xd95d76)
    s.box(0, 3.35, 3.77, 0.22, 0.72, 0.06, 0xd95d76)
  } else if (use === 'shop') {
    s.ball(0, 3.35, 3.76, 0.36, 0x487ba8, { scale: [1, 1, 0.3] })
    s.ball(0, 3.35, 3.86, 0.13, 0xffd36b, { shiny: true })
  } else {
    s.cone(0, 3.28, 3.78, [0.36, 0.6, 12], 0x5c9a74, { scale: [1, 1, 0.3] })
    s.box(0, 3.66, 3.78, 0.13, 0.24, 0.06, 0x5c9a74)
  }
}

const THEMES = [0x8590a3, 0x639db7, 0xd4a95b, 0x7cb982, 0x9c91b9, 0xcf7e82, 0x82b6b4, 0xe0bc73]
const PALE = 0xfff1d4
const SLATE = 0x374f65

export function arena(s: Sketch, region: number): void {
  const theme = THEMES[region % THEMES.length]!
  const sixth = { turn: [0, Math.PI / 6, 0] } as const
  s.cylinder(0, 0.44, 0, [5.4, 5.9, 0.88, 24], 0x879994)
  s.cylinder(0, 0.9, 0, [4.4, 4.7, 0.24, 24], theme)
  for (let j = 0; j < 6; j++) {
    const x = 3.6 * Math.sin((j * Math.PI) / 3)
    const z = 3.6 * Math.cos((j * Math.PI) / 3)
    s.cylinder(x, 2.65, z, [0.19, 0.26, 3.8], PALE)
    s.ball(x, 4.6, z, 0.29, theme, { scale: [1, 0.8, 1] })
  }
  s.cone(0, 5.7, 0, [5.15, 2.25, 6], SLATE, sixth)
  s.cylinder(0, 4.8, 0, [4.8, 4.8, 0.21, 6], theme, sixth)
  s.shape(new THREE.OctahedronGeometry(0.85), 0, 7.2, 0, theme, { turn: [0, 0.2 * region, 0], shiny: true })
  s.shape(new THREE.TorusGeometry(1.3, 0.13, 8, 32), 0, 2.8, 0, PALE, { turn: [Math.PI / 2, 0, 0] })
  for (const side of SIDES) s.box(side * 4.3, 2.3, 0, 0.18, 2.9, 1.1, theme)
}

const CENTRES = [0x8ecf93, 0x8dbbd6, 0xe0bb72, 0xa8cd8c]

export function marker(s: Sketch, { kind, region }: Marker): void {
  if (kind === 'heal') {
    s.box(0, 1.5, 0, 4, 3, 3.6, CENTRES[region % CENTRES.length]!)
    s.cone(0, 3.85, 0, [3.1, 1.7, 4], 0xec735e, QUARTER)
    s.box(0, 1, 1.85, 1.1, 1.8, 0.15, WOOD)
    s.box(0, 2.4, 1.84, 0.62, 0.2, 0.08, TRIM)
    s.box(0, 2.4, 1.84, 0.2, 0.62, 0.08, TRIM)
  } else if (kind === 'chest') {
    s.box(0, 0.54, 0, 1.4, 0.8, 0.92, 0x8b5b35)
    s.box(0, 1, 0, 1.5, 0.26, 1.05, 0xc9904b)
    s.box(0, 0.74, 0.49, 0.23, 0.33, 0.06, 0xffdc78, { shiny: true })
  } else {
    s.cylinder(0, 0.35, 0, [1.2, 1.2, 0.7], 0x6b7c8e)
    s.ball(0, 0.91, 0, 0.42, 0xf4bf65, { shiny: true })
  }
}

export function signpost(s: Sketch): void {
  s.cylinder(0, 1, 0, [0.11, 0.13, 2], WOOD)
  s.box(0, 1.95, 0, 2.4, 0.75, 0.22, 0x254a60)
  s.box(0, 1.95, 0.12, 1.7, 0.09, 0.02, TRIM)
  // the arena lies to its left
  s.cone(-0.85, 1.95, 0.12, [0.2, 0.32, 3], TRIM, { turn: [0, 0, Math.PI / 2], scale: [1, 1, 0.1] })
}

export function streetLamp(s: Sketch): void {
  s.cylinder(0, 2.3, 0, [0.1, 0.19, 4.6], 0x3e5a63)
  s.ball(0, 4.5, 0, 0.37, 0xffe3a7, { shiny: true })
  s.cone(0, 4.87, 0, [0.65, 0.45, 8], 0x47616d)
}

export function village(s: Sketch, { color, x, z }: Village): void {
  for (const place of housesOf({ x, z })) {
    const h = s.at(place.x - x, 0, place.z - z)
    h.box(0, 1.25, 0, 3.7, 2.5, 3.5, color)
    h.cone(0, 3.3, 0, [3.25, 1.9, 4], 0xec735e, QUARTER)
    h.box(0, 0.85, 1.8, 0.8, 1.6, 0.1, WOOD)
    for (const side of SIDES) {
      h.box(side * 1.15, 1.45, 1.77, 0.72, 0.72, 0.06, TRIM)
      h.box(side * 1.15, 1.45, 1.8, 0.54, 0.54, 0.06, 0x79c5e5, { shiny: true })
    }
  }
  s.cylinder(-3.4, 2, -3, [0.12, 0.16, 4], WOOD)
  s.box(-2.3, 3.5, -3, 2, 0.65, 0.1, color)
}

const CRYSTALS = [0x71e8da, 0x8da7ff, 0xffd18c]

/** A ring of rocks with crystals in its middle. */
export function cave(s: Sketch): void {
  for (let j = 0; j < 9; j++) {
    const a = (2 * Math.PI * j) / 9
    const d = 4.4 + 0.35 * (j % 3)
    const rock = new THREE.DodecahedronGeometry(2.5 + 0.55 * (j % 3))
    s.shape(rock, d * Math.cos(a), 2, d * Math.sin(a), j % 2 === 1 ? 0x728797 : 0x536c75, {
      turn: [0.4 * j, 0.6 * j, 0.2 * j],
    })
  }
  // the way in, on the side from which the player looks
  s.ball(0, 0.6, 6.4, 1.7, 0x17222e, { scale: [1, 1.25, 0.6] })
  for (let j = 0; j < 6; j++) {
    s.cone(
      2.4 * ((j % 3) - 1),
      1,
      2.4 * Math.floor(j / 3) - 1.6,
      [0.55, 2 + (j % 3), 5],
      CRYSTALS[j % 3]!,
      crystal,
    )
  }
}

const crystal = { turn: [0, 0, 0.2], shiny: true } as const

const PURPLE = 0x72518b
const ORANGE = 0xe69f6b

/** The shadow guild's balloon, with its crew and their cat. */
export function balloon(s: Sketch): void {
  s.box(0, 3, 0, 2.4, 1.7, 2, 0x916b43)
  for (const x of SIDES)
    for (const z of SIDES) s.cylinder(x * 0.9, 5.1, z * 0.72, [0.06, 0.06, 3.7], 0x72634b)
  s.ball(0, 9, 0, 3.1, PURPLE, { scale: [1, 1.15, 1] })
  for (let j = 0; j < 8; j++) {
    const a = (j * Math.PI) / 4
    s.ball(2.15 * Math.sin(a), 9.1, 2.15 * Math.cos(a), 0.95, j % 2 === 1 ? ORANGE : PURPLE, {
      scale: [1, 2.4, 1],
    })
  }
  for (const side of SIDES) {
    const member = s.at(side * 0.55, 3.35, 0)
    member.box(0, 0.62, 0, 0.7, 0.9, 0.45, PURPLE)
    member.ball(0, 1.42, 0, 0.32, 0xe8bd97)
    member.ball(0, 1.56, -0.04, 0.34, 0x3b2c4a, { scale: [1, 0.7, 1] })
    for (const eye of SIDES) member.ball(eye * 0.11, 1.42, 0.3, 0.045, 0x24304a)
  }
  cat(s.at(2.2, 0, 2.2))
}

function cat(s: Sketch): void {
  s.ball(0, 0.56, 0, 0.48, ORANGE)
  s.ball(0, 1.23, 0, 0.44, ORANGE)
  for (const side of SIDES) {
    s.cone(side * 0.28, 1.7, 0, [0.24, 0.62, 4], ORANGE, { turn: [0, 0, side * -0.25] })
    s.ball(side * 0.17, 1.3, 0.37, 0.07, 0x24304a, { shiny: true })
  }
  s.shape(new THREE.TorusGeometry(0.55, 0.13, 8, 24, 1.4 * Math.PI), 0.5, 0.53, -0.22, ORANGE, {
    turn: [Math.PI / 2, 0, 0],
  })
}

const BALLS = [0xf1845b, 0x64b7e4, 0x79be88]

/** The pedestals under the professor's dome, each with its ball. */
export function pedestals(s: Sketch): void {
  s.cylinder(0, 0.3, 0, [4.25, 4.5, 0.6, 28], 0x6c94a7)
  for (const [i, color] of BALLS.entries()) {
    const x = 2.35 * (i - 1)
    s.cylinder(x, 0.75, 0, [0.76, 0.88, 0.8, 16], 0xf5cd77)
    s.shape(half(0), x, 1.28, 0, color, { shiny: true })
    s.shape(half(Math.PI / 2), x, 1.28, 0, 0xf3f2e9, { shiny: true })
    s.ball(x, 1.28, 0.53, 0.13, 0x6c94a7)
  }
}

const half = (from: number) => new THREE.SphereGeometry(0.53, 16, 12, 0, 2 * Math.PI, from, Math.PI / 2)

export function dome(): THREE.Mesh {
  const glass = new THREE.MeshStandardMaterial({
    color: 0x7bd1ee,
    roughness: 0.15,
    transparent: true,
    opacity: 0.24,
    side: THREE.DoubleSide,
    depthWrite: false,
  })
  return new THREE.Mesh(new THREE.SphereGeometry(4.4, 28, 14, 0, 2 * Math.PI, 0, Math.PI / 2), glass)
}
