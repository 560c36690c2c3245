/** The eleven tops. They differ in cut, not in colour alone, so that one tells them apart from afar. */
import { own } from '../../core/lookup.ts'
import { times } from '../colour.ts'
import { type Cut, drape, girth, onSide, onTrunk, panel, strap, wrap } from './cloth.ts'
import { ball, block, type Ring, sweep } from './shapes.ts'
import type { Sitter } from './sitter.ts'

const SIDES = [1, -1] as const

export function clothes(sitter: Sitter): void {
  const { look, add } = sitter
  add(
    'neck',
    sweep(
      [
        [0, -0.06, 0, 0.062],
        [0, 0.05, 0.005, 0.056],
      ],
      { sides: 10, ends: 'open' },
    ),
    look.skin,
  )
  const isDress = look.top === 'dress'
  const pelvis = sweep(
    [
      [0, -0.07, 0, 0.135 * sitter.size.hipW, 0.115],
      [0, 0.02, 0, 0.15 * sitter.size.hipW, 0.125],
    ],
    { sides: 14 },
  )
  add('hips', pelvis, isDress ? look.topColor : look.bottomColor)
  if (look.bottom === 'skirt' && !isDress) skirt(sitter, look.bottomColor)
  const top = own(TOPS, look.top)
  if (top) top(sitter)
  else shirt(sitter, -0.14)
}

/** The plain body of a garment down to its hem. */
function shirt(sitter: Sitter, hem: number, cut: Cut = {}): void {
  wrap(sitter, hem, 0.41, sitter.look.topColor, { shade: 0.12, ...cut })
}

function skirt(sitter: Sitter, colour: number): void {
  wrap(sitter, -0.27, 0.03, colour, { lift: 0.004, flare: 0.42, shade: 0.15 })
}

/** A ring of cloth round the neck; `open` widens it upwards. */
function collar(sitter: Sitter, colour: number, height: number, open = 0.012): void {
  const [width, depth] = girth(sitter, 0.362, { lift: 0.012 })
  const part = sweep(
    [
      [0, 0.355, 0.002, width, depth],
      [0, 0.37 + height, 0.002, 0.085 + open, 0.078 + open],
      [0, 0.37 + height, 0.002, 0.066 + open, 0.06 + open],
      [0, 0.39, 0.002, 0.06, 0.055],
    ],
    { sides: 14, ends: 'open' },
  )
  sitter.add('torso', part, colour)
}

/** Two lapels that fall open over the chest. */
function lapels(sitter: Sitter, colour: number, low: number): void {
  for (const side of SIDES) {
    panel(sitter, colour, {
      heights: [low, 0.375],
      width: onSide(side, [4, 12]),
      top: onSide(side, [24, 62]),
      lift: 0.025,
    })
  }
}

function buttons(sitter: Sitter, colour: number, angle: number, heights: readonly number[], cut?: Cut): void {
  for (const y of heights) {
    const [x, , z] = onTrunk(sitter, angle, y, { lift: 0.014, ...cut })
    drape(sitter, ball([x, y, z], 0.014, 0.014, 0.01, 6), colour)
  }
}

const TOPS: Readonly<Record<string, (sitter: Sitter) => void>> = {
  tshirt: sitter => {
    const { accent } = sitter.look
    shirt(sitter, -0.15)
    wrap(sitter, 0.17, 0.235, accent, { lift: 0.006 })
    wrap(sitter, 0.365, 0.405, accent, { lift: 0.006 })
  },

  trainer: sitter => {
    const { look } = sitter
    const { topColor, accent } = look
    shirt(sitter, -0.15)
    wrap(sitter, 0.25, 0.4, accent, { lift: 0.008 })
    wrap(sitter, -0.17, -0.11, times(topColor, 0.8), { lift: 0.008 })
    panel(sitter, look.inner, { heights: [0.33, 0.4], width: [-14, 14], lift: 0.018 })
    collar(sitter, accent, 0.07)
    strap(
      sitter,
      times(topColor, 0.62),
      [
        [-2, -0.08],
        [4, 0.1],
        [12, 0.28],
        [20, 0.36],
      ],
      { width: 0.01, lift: 0.012 },
    )
    const pull = onTrunk(sitter, 14, 0.3, { lift: 0.022 })
    drape(sitter, block(pull, 0.018, 0.045, 0.014), 0xd8dee6)
    panel(sitter, times(topColor, 0.84), { heights: [0.12, 0.2], width: [-52, -24] })
    panel(sitter, accent, { heights: [0.185, 0.21], width: [-53, -23], lift: 0.018 })
  },

  jacket: sitter => {
    const { topColor, accent } = sitter.look
    shirt(sitter, -0.1, { lift: 0.01 })
    wrap(sitter, 0.27, 0.33, accent, { lift: 0.014 })
    wrap(sitter, -0.125, -0.06, times(topColor, 0.7), { lift: 0.012 })
    panel(sitter, times(topColor, 0.75), { heights: [-0.1, 0.38], width: [-7, 7], lift: 0.02 })
    collar(sitter, times(topColor, 0.75), 0.05, 0.03)
  },

  coat: sitter => {
    const { topColor, accent } = sitter.look
    shirt(sitter, -0.4, { lift: 0.01, flare: 0.2 })
    panel(sitter, times(topColor, 0.75), { heights: [-0.39, 0.3], width: [-5, 5], lift: 0.016, flare: 0.2 })
    lapels(sitter, accent, 0.14)
    collar(sitter, accent, 0.06, 0.03)
    for (const side of SIDES) buttons(sitter, accent, 18 * side, [0.08, -0.02], { lift: 0.014 })
  },

  labcoat: sitter => {
    const white = 0xe8ecef
    shirt(sitter, -0.34, { lift: 0.01, flare: 0.1 })
    panel(sitter, white, { heights: [-0.34, 0.36], width: [-20, 20], lift: 0.018, flare: 0.1 })
    lapels(sitter, white, 0.2)
    collar(sitter, white, 0.04, 0.02)
    panel(sitter, white, { heights: [0.12, 0.21], width: [34, 62], lift: 0.016 })
    const [x, y, z] = onTrunk(sitter, 44, 0.21, { lift: 0.024 })
    drape(
      sitter,
      sweep(
        [
          [x, y - 0.05, z, 0.008],
          [x, y + 0.03, z, 0.008],
        ],
        { sides: 5 },
      ),
      sitter.look.accent,
    )
    buttons(sitter, 0x9aa3ad, 0, [0.12, 0.02, -0.08], { lift: 0.024 })
  },

  uniform: sitter => {
    const { topColor, accent, belt } = sitter.look
    shirt(sitter, -0.19, { lift: 0.006, flare: 0.3 })
    if (belt === null) wrap(sitter, 0.005, 0.045, accent, { lift: 0.014 })
    panel(sitter, times(topColor, 0.75), { heights: [-0.13, 0.37], width: [-9, 9], lift: 0.014, flare: 0.3 })
    buttons(sitter, accent, 0, [0.3, 0.22, 0.14], { lift: 0.024 })
    collar(sitter, accent, 0.06)
    const { w } = sitter.size
    for (const side of SIDES) {
      sitter.add('torso', block([0.155 * w * side, 0.375, 0], 0.1, 0.022, 0.11), accent)
    }
  },

  hoodie: sitter => {
    const { topColor, accent } = sitter.look
    shirt(sitter, -0.14, { lift: 0.014 })
    wrap(sitter, -0.17, -0.11, times(topColor, 0.8), { lift: 0.008 })
    panel(sitter, times(topColor, 0.85), {
      heights: [-0.02, 0.12],
      width: [-42, 42],
      top: [-26, 26],
      lift: 0.026,
    })
    // the hood lies on the back
    const hood: Ring[] = [
      [0.1, 0.36, 0.07, 0.03],
      [0.125, 0.39, -0.02, 0.045],
      [0.09, 0.4, -0.11, 0.062],
      [0, 0.39, -0.145, 0.075],
      [-0.09, 0.4, -0.11, 0.062],
      [-0.125, 0.39, -0.02, 0.045],
      [-0.1, 0.36, 0.07, 0.03],
    ]
    sitter.add('torso', sweep(hood, { sides: 8, steps: 1 }), times(topColor, 0.9))
    for (const side of SIDES)
      strap(
        sitter,
        accent,
        [
          [22 * side, 0.35],
          [20 * side, 0.27],
          [18 * side, 0.2],
        ],
        { width: 0.007, thick: 0.007, lift: 0.02 },
      )
  },

  vest: sitter => {
    const { accent } = sitter.look
    shirt(sitter, -0.12)
    for (const side of SIDES) {
      panel(sitter, accent, {
        heights: [-0.15, 0.36],
        width: onSide(side, [16, 96]),
        top: onSide(side, [34, 74]),
        lift: 0.014,
      })
    }
    panel(sitter, accent, { heights: [-0.15, 0.36], width: [96, 264], top: [74, 286], lift: 0.014 })
    buttons(sitter, 0xf5cd77, 22, [0.22, 0.13, 0.04], { lift: 0.018 })
  },

  overalls: sitter => {
    const { accent } = sitter.look
    shirt(sitter, -0.04)
    wrap(sitter, -0.1, 0.06, accent, { lift: 0.01 })
    panel(sitter, accent, { heights: [0.04, 0.24], width: [-46, 46], top: [-38, 38], lift: 0.014 })
    panel(sitter, times(accent, 0.85), { heights: [0.11, 0.19], width: [-22, 22], lift: 0.022 })
    for (const side of SIDES) {
      strap(
        sitter,
        accent,
        [
          [34 * side, 0.22],
          [42 * side, 0.32],
          [90 * side, 0.385],
          [150 * side, 0.3],
          [165 * side, 0.05],
        ],
        { width: 0.02 },
      )
      buttons(sitter, 0xf5cd77, 34 * side, [0.215], { lift: 0.026 })
    }
  },

  robe: sitter => {
    const { accent, belt } = sitter.look
    shirt(sitter, -0.56, { lift: 0.012, flare: 0.2 })
    panel(sitter, accent, { heights: [-0.55, 0.34], width: [-9, 9], lift: 0.02, flare: 0.2 })
    wrap(sitter, 0.26, 0.4, accent, { lift: 0.02 })
    if (belt === null) wrap(sitter, 0.02, 0.07, times(accent, 0.8), { lift: 0.024 })
    collar(sitter, accent, 0.05, 0.03)
  },

  dress: sitter => {
    const { topColor, accent } = sitter.look
    wrap(sitter, 0.02, 0.38, topColor)
    wrap(sitter, -0.28, 0.05, topColor, { lift: 0.006, flare: 0.5, shade: 0.15 })
    wrap(sitter, -0.3, -0.25, accent, { lift: 0.01, flare: 0.5 })
    wrap(sitter, 0.04, 0.085, accent, { lift: 0.01 })
    collar(sitter, accent, 0.02, 0.03)
  },
}
