/** What people carry: belt, bags, scarf and apron. */
import { times } from '../colour.ts'
import { markShared } from '../dispose.ts'
import { glowMaterial } from '../materials.ts'
import { THREE } from '../three.ts'
import { drape, girth, onTrunk, panel, strap, wrap } from './cloth.ts'
import { ball, block, drum, type Ring, sweep } from './shapes.ts'
import type { Sitter } from './sitter.ts'

const SIDES = [1, -1] as const

/** How far thick clothes lie below what is worn over them. */
const OVER = 0.018

export function gear(sitter: Sitter): void {
  const { apron, scarf, backpack, bag, belt } = sitter.look
  if (apron !== null) wearApron(sitter, apron)
  if (belt !== null) utilityBelt(sitter, belt)
  if (backpack !== null) carryBackpack(sitter, backpack)
  if (bag !== null) shoulderBag(sitter, bag)
  if (scarf !== null) wearScarf(sitter, scarf)
}

function wearApron(sitter: Sitter, colour: number): void {
  panel(sitter, colour, { heights: [-0.3, 0.05], width: [-62, 62], lift: OVER + 0.006, flare: 0.28 })
  panel(sitter, colour, { heights: [0.04, 0.27], width: [-48, 48], top: [-34, 34], lift: OVER + 0.004 })
  panel(sitter, times(colour, 0.84), {
    heights: [-0.1, 0],
    width: [-26, 26],
    lift: OVER + 0.016,
    flare: 0.28,
  })
  wrap(sitter, 0.03, 0.06, times(colour, 0.84), { lift: OVER + 0.006 })
  for (const side of SIDES) {
    strap(
      sitter,
      times(colour, 0.84),
      [
        [32 * side, 0.26],
        [42 * side, 0.34],
        [90 * side, 0.385],
        [180 * side, 0.37],
      ],
      { width: 0.014, lift: OVER },
    )
  }
}

function utilityBelt(sitter: Sitter, colour: number): void {
  const lift = OVER + 0.006
  wrap(sitter, 0.002, 0.05, colour, { lift })
  drape(sitter, block(onTrunk(sitter, 0, 0.026, { lift: lift + 0.006 }), 0.07, 0.056, 0.022), 0x9aa3ad)
  for (const angle of [-60, -86]) {
    const [x, y, z] = onTrunk(sitter, angle, 0.012, { lift: lift + 0.022 })
    drape(sitter, ball([x, y, z], 0.026, 0.055, 0.026, 7), times(colour, 1.25))
    drape(sitter, drum([x, y, z], 0.028, 0.014), 0x8ff0ff)
  }
  lantern(sitter, lift)
  if (sitter.look.top === 'trainer') chestStrap(sitter, times(colour, 0.95))
}

function lantern(sitter: Sitter, lift: number): void {
  const [x, y, z] = onTrunk(sitter, 72, 0.02, { lift: lift + 0.032 })
  const metal = 0x3a3d45
  for (const height of [0, -0.08]) drape(sitter, drum([x, y + height, z], 0.03, 0.012), metal)
  drape(sitter, new THREE.TorusGeometry(0.018, 0.005, 3, 8).translate(x, y + 0.02, z), metal)
  const { s } = sitter.size
  const glass = new THREE.Mesh(new THREE.CylinderGeometry(0.024 * s, 0.024 * s, 0.068 * s, 8), lanternGlow())
  glass.position.set(x * s, (y - 0.04) * s, z * s)
  sitter.joints.hips.add(glass)
}

let glow: THREE.Material | undefined
const lanternGlow = () => (glow ??= markShared(glowMaterial(0xffd27a, 0.95)))

/** From the left shoulder to the right hip, and back up behind. */
function chestStrap(sitter: Sitter, colour: number): void {
  const options = { width: 0.022, thick: 0.009, lift: OVER }
  strap(
    sitter,
    colour,
    [
      [64, 0.34],
      [34, 0.29],
      [4, 0.2],
      [-30, 0.1],
      [-70, 0.03],
    ],
    options,
  )
  strap(
    sitter,
    colour,
    [
      [116, 0.34],
      [146, 0.29],
      [176, 0.2],
      [210, 0.1],
      [250, 0.03],
    ],
    options,
  )
  strap(
    sitter,
    colour,
    [
      [64, 0.34],
      [90, 0.365],
      [116, 0.34],
    ],
    options,
  )
  const [x, y, z] = onTrunk(sitter, 4, 0.2, { lift: OVER + 0.008 })
  drape(sitter, ball([x, y, z], 0.03, 0.03, 0.014, 10), 0x9aa3ad)
}

function carryBackpack(sitter: Sitter, colour: number): void {
  const [, depth] = girth(sitter, 0.2)
  const back = -depth - 0.02
  const add = (part: THREE.BufferGeometry, paint: number, shade = 0) =>
    sitter.add('torso', part, paint, { shade })
  const sack: Ring[] = [
    [0, 0.03, back - 0.065, 0.12, 0.075],
    [0, 0.14, back - 0.07, 0.138, 0.085],
    [0, 0.28, back - 0.062, 0.128, 0.078],
    [0, 0.33, back - 0.055, 0.105, 0.062],
  ]
  add(sweep(sack, { sides: 12, steps: 1, square: 3.4 }), colour, 0.12)
  add(block([0, 0.095, back - 0.155], 0.17, 0.11, 0.06), times(colour, 0.8))
  add(block([0, 0.15, back - 0.158], 0.18, 0.03, 0.07), times(colour, 0.65))
  for (const side of SIDES) {
    strap(
      sitter,
      times(colour, 0.7),
      [
        [148 * side, 0.33],
        [90 * side, 0.38],
        [46 * side, 0.33],
        [40 * side, 0.2],
        [64 * side, 0.09],
        [120 * side, 0.05],
      ],
      { width: 0.021, thick: 0.011, lift: OVER + 0.004 },
    )
  }
  if (sitter.look.top === 'trainer') bedroll(sitter, colour, back)
}

function bedroll({ look, add }: Sitter, colour: number, back: number): void {
  add('torso', block([0, 0.335, back - 0.06], 0.2, 0.05, 0.12), times(colour, 0.85))
  add('torso', block([0, 0.27, back - 0.15], 0.035, 0.15, 0.02), times(colour, 0.6))
  const roll = (from: number, to: number, radius: number) =>
    sweep(
      [
        [from, 0.4, back - 0.06, radius],
        [to, 0.4, back - 0.06, radius],
      ],
      { sides: 12, ends: 'flat' },
    )
  add('torso', roll(-0.15, 0.15, 0.055), look.accent === colour ? look.inner : times(look.accent, 0.9))
  for (const side of SIDES)
    add('torso', roll(0.09 * side - 0.012, 0.09 * side + 0.012, 0.061), times(colour, 0.6))
}

function shoulderBag(sitter: Sitter, colour: number): void {
  const [x, y, z] = onTrunk(sitter, -96, -0.06, { lift: 0.05, flare: 0.3 })
  drape(sitter, block([x, y, z + 0.02], 0.085, 0.17, 0.2), colour, 0.1)
  drape(sitter, block([x - 0.006, y + 0.05, z + 0.02], 0.092, 0.085, 0.21), times(colour, 0.82))
  drape(sitter, block([x - 0.05, y + 0.01, z + 0.02], 0.014, 0.03, 0.03), 0xf5cd77)
  const options = { width: 0.016, thick: 0.008, lift: OVER }
  strap(
    sitter,
    times(colour, 0.7),
    [
      [-84, -0.02],
      [-50, 0.08],
      [-6, 0.2],
      [34, 0.3],
      [74, 0.355],
    ],
    options,
  )
  strap(
    sitter,
    times(colour, 0.7),
    [
      [74, 0.355],
      [120, 0.34],
      [160, 0.26],
      [200, 0.14],
      [250, 0.02],
    ],
    options,
  )
}

function wearScarf({ add }: Sitter, colour: number): void {
  const loop: Ring[] = Array.from({ length: 13 }, (_, i) => {
    const angle = (i * Math.PI) / 6
    return [
      0.088 * Math.sin(angle),
      0.395 - 0.016 * Math.cos(angle),
      0.012 + 0.082 * Math.cos(angle),
      0.036,
      0.042,
    ]
  })
  add('torso', sweep(loop, { sides: 8 }), colour)
  add('torso', ball([0.045, 0.375, 0.112], 0.038, 0.034, 0.028, 8), times(colour, 0.9))
  const end: Ring[] = [
    [0.05, 0.36, 0.12, 0.026, 0.014],
    [0.075, 0.26, 0.148, 0.036, 0.013],
    [0.08, 0.16, 0.146, 0.042, 0.012],
  ]
  add('torso', sweep(end, { sides: 8, steps: 1, ends: 'flat' }), colour, { shade: 0.15 })
}
