/** The people of the land, and the player. */
import type { Sketch } from './sketch.ts'

/**
 * Shared by all figures here, the player included.
 */
const EYES = 0x24384c

/**
 * A figure without a hair or cap colour gets neither shape.
 */
interface Clothes {
  body: number
  skin: number
  legs: number
  hair?: number
  cap?: number
  /** Coats hide the legs. */
  coat?: boolean
}

/** Looks towards +z. */
export function person(s: Sketch, { body, skin, legs, hair, cap, coat }: Clothes): void {
  // The coat reaches down to 0.35 and covers the upper part of the legs, which end at 0.52;
  // without it the body stops at 0.49.
  s.box(0, coat ? 0.95 : 0.98, 0, 0.78, coat ? 1.2 : 0.98, 0.46, body)
  s.ball(0, 1.82, 0, 0.42, skin)
  for (const side of [-1, 1]) {
    s.ball(side * 0.15, 1.86, 0.385, 0.05, EYES, { shiny: true })
    s.box(side * 0.25, 0.26, 0, 0.24, 0.52, 0.29, legs)
    s.box(side * 0.54, 1.02, 0, 0.2, 0.68, 0.24, coat ? body : skin)
    // The sleeve is a slightly thicker box around the top of the bare arm, so the skin doesn't
    // show through.
    if (!coat) s.box(side * 0.54, 1.28, 0, 0.23, 0.24, 0.27, body)
  }
  // Compared with undefined, because black is 0 and would otherwise count as no hair.
  if (hair !== undefined) s.ball(0, 2.02, -0.07, 0.43, hair, { scale: [1, 0.62, 1] })
  if (cap === undefined) return
  s.ball(0, 2.06, 0, 0.45, cap, { scale: [1, 0.5, 1] })
  // A flat disc pushed forward, whose front edge sticks out beyond the face as a peak.
  s.cylinder(0, 2.02, 0.3, [0.3, 0.3, 0.07, 12], cap)
}

const SHIRTS = [0x67a7a0, 0xd58489, 0xc8a666, 0x8e83b4, 0x5b91bd]

export function resident(s: Sketch, region: number, place: number): void {
  // In region 3, place 4 gives 7, which leaves 2: the third shirt.
  const body = SHIRTS[(place + region) % SHIRTS.length]!
  const hair = place % 2 === 1 ? 0x493a37 : 0x916848
  if (place === 0) {
    // professors are known by their coats
    person(s, { body: 0xe8f1f1, skin: 0xeac2a2, legs: 0x3e4e61, hair, coat: true })
    // The body is 0.23 deep towards the front, so this thin strip of the shirt colour lies right
    // on the coat.
    s.box(0, 1.1, 0.24, 0.2, 0.5, 0.02, body)
  } else person(s, { body, skin: 0xeac2a2, legs: 0x3e4e61, hair })
}

export function citizen(s: Sketch, body: number): void {
  person(s, { body, skin: 0xe6b891, legs: 0x364a63, hair: 0x53372d })
}

const JACKETS = [0x3e78ad, 0xc8777b, 0x54a37a, 0xa883c5]

/**
 * Ids must be whole and not negative. Four jackets and two caps make four looks, not eight, since
 * ids that share a jacket also share the cap.
 */
export function trainer(s: Sketch, id: number): void {
  const cap = id % 2 === 0 ? 0x355ea0 : 0xb34d5b
  person(s, { body: JACKETS[id % JACKETS.length]!, skin: 0xf1be9b, legs: 0x36415d, cap })
  s.ball(0, 2.75, 0, 0.14, 0xffd45f, { shiny: true })
}

export function professorUlme(s: Sketch): void {
  person(s, { body: 0xe8f1f1, skin: 0xe5bf9d, legs: 0x4e5a63, hair: 0xd9dde0, coat: true })
  s.box(0, 1.15, 0.24, 0.18, 0.56, 0.02, 0x5c9a74)
  // A cylinder stands upright by itself; the quarter turn in the look makes its round face point
  // forward.
  for (const side of [-1, 1]) s.cylinder(side * 0.15, 1.86, 0.42, [0.11, 0.11, 0.02, 12], 0xbfd9e6, lens)
}

const lens = { turn: [Math.PI / 2, 0, 0], shiny: true } as const

/** The parts of the player that move by themselves, around their own joints. */
export const PLAYER = {
  // Drawn around the centre of the head instead of the ground, so whoever places the part sets its
  // height.
  head(s: Sketch): void {
    s.ball(0, 0, 0, 0.43, 0xf2caad)
    s.ball(0, 0.37, 0, 0.46, 0xd85f4a, { scale: [1, 0.5, 1] })
    s.cylinder(0, 0.27, 0.3, [0.32, 0.32, 0.07, 12], 0xd85f4a)
    s.ball(0, 0.14, -0.11, 0.45, 0x483831, { scale: [1, 0.62, 0.85] })
    for (const side of [-1, 1]) {
      s.ball(side * 0.155, 0.08, 0.399, 0.052, EYES, { shiny: true })
      s.ball(side * 0.157, 0.095, 0.441, 0.018, 0xffffff, { shiny: true })
    }
  },
  torso(s: Sketch): void {
    s.box(0, 0, 0, 0.7, 0.9, 0.4, 0x294c82)
    // The front is +z, so this pack sits on the back; the straps further down stand out a little
    // from the chest.
    s.box(0, 0.03, -0.35, 0.68, 0.8, 0.26, 0xbe764a)
    s.box(0, 0.05, -0.5, 0.34, 0.28, 0.06, 0xf3e3cb)
    s.box(0, 0.04, 0.21, 0.23, 0.28, 0.03, 0xffd47c, { shiny: true })
    for (const side of [-1, 1]) s.box(side * 0.22, 0.05, 0.03, 0.13, 0.82, 0.4, 0xf1d19c)
  },
  // The origin is the shoulder and the arm hangs below it, so turning the group swings the arm.
  // The leg hangs from the hip in the same way.
  arm(s: Sketch): void {
    s.box(0, -0.16, 0, 0.19, 0.42, 0.24, 0x294c82)
    s.ball(0, -0.42, 0, 0.125, 0xf2caad)
  },
  leg(s: Sketch): void {
    s.box(0, -0.2, 0, 0.25, 0.47, 0.29, 0x333f62)
    s.box(0, -0.38, 0.05, 0.27, 0.13, 0.38, 0xd85f4a)
  },
}
