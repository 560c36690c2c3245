/** Heads and faces. A line shares its face; the look in its eyes changes as it grows. */
import { mix, times } from '../colour.ts'
import { THREE } from '../three.ts'
import { blot, stroke } from './drawings.ts'
import type { Frame } from './frame.ts'
import type { Sculpture } from './sculpture.ts'
import { ball, type Place, rock, tube } from './solids.ts'
import type { Traits } from './traits.ts'

/**
 * Forms the head from soft flesh, then draws muzzle, mouth and cheeks on it, and puts the eyes on
 * a pivot of their own. Drawings take their place from `faceAt`, so the flesh has to be added
 * before them. Flat shapes that overlap are told apart by small lifts from the skin, and the later
 * ones lie higher. The eyes are made by a separate call, which needs the head as well.
 */
const INK = 0x1c1a28
/**
 * The distance between two drawings on top of each other. At the same height they would flicker
 * through one another.
 */
const LAYER = 0.005
/** Heads that are one with the body melt into it more widely. */
const NECKLESS: Readonly<Record<string, number>> = { wisp: 0.3, serpent: 0.2 }

export function buildHead(body: Sculpture, traits: Traits, { headRadius: r }: Frame): void {
  const { plan, main, belly, design } = traits
  const [sx, sy, sz] = design.head
  const skull = ball([0, 0, 0], [r * sx, r * sy, r * sz], undefined, 20)
  // A golem's rock is added with a blend of 0, so that its edges stay hard, while other skulls
  // melt into the body.
  if (plan === 'golem') {
    body.soft(
      'head',
      rock([0, 0, 0], [1.08 * r * sx, 0.98 * r * sy, 1.02 * r * sz], 11, 1),
      times(main, 1.05),
      0,
    )
    // a fish wears its face on its body
  } else if (plan !== 'fish') body.soft('head', skull, main, NECKLESS[plan] ?? 0.12)

  if (plan === 'bird') {
    const beak = 0xf0a83a
    // The beak starts at 0.8 of the head's depth, inside the skull, and ends at 1.6, so no gap
    // shows at its base.
    const y = -0.12 * r
    body.hard(
      'head',
      tube(
        [
          [0, y, 0.8 * r * sz, 0.3 * r],
          [0, y - 0.02 * r, 1.2 * r * sz, 0.2 * r],
          [0, y - 0.16 * r, 1.6 * r * sz, 0.01],
        ],
        { flat: 0.7, sides: 10, pointed: true },
      ),
      beak,
    )
  } else if (design.face === 'snout' && plan !== 'fish') {
    body.soft(
      'head',
      ball([0, -0.28 * r, 0.74 * r * sz], [0.46 * r, 0.36 * r, 0.56 * r], undefined, 14),
      main,
      0.12,
    )
  } else if (design.face === 'muzzle' && plan !== 'golem') {
    const isLong = plan === 'quad' || plan === 'serpent'
    const [w, h, d] = isLong ? [0.46, 0.33, 0.46] : [0.42, 0.28, 0.36]
    // A fish has no head flesh of its own, so it gets only the pale patch below.
    if (plan !== 'fish') {
      body.soft('head', ball([0, -0.34 * r, 0.68 * r * sz], [w * r, h * r, d * r], undefined, 14), main, 0.1)
    }
    // Looked up after the muzzle has been added, so that the patch lies on the muzzle and not on
    // the skull behind it.
    body.draw(
      'head',
      blot(body.faceAt('head', 0, -0.36 * r), [w * r * 0.95, h * r], { sides: 18 }),
      belly,
      LAYER,
    )
  }
  // The mouth comes after snout and muzzle, because its places are read from the flesh they add.
  buildMouth(body, traits, r)
  if (design.cheeks !== null && plan !== 'golem') {
    for (const x of [-1, 1]) {
      // The limit keeps the cheeks on the front of very broad heads: at a width of 1.3 they sit at
      // 0.78 r instead of 0.88 r.
      const spot = body.faceAt('head', x * 0.68 * r * Math.min(sx, 1.15), -0.2 * r)
      body.draw('head', blot(spot, [0.14 * r, 0.09 * r]), design.cheeks, LAYER)
    }
  }
}

function buildMouth(body: Sculpture, { plan, design }: Traits, r: number): void {
  const facing = () => new THREE.Vector3(0, 0, 1)
  const place = (x: number, y: number): Place => {
    const { at } = body.faceAt('head', x * r, y * r)
    return [at.x, at.y, at.z]
  }
  const line = (points: readonly Place[], width: number) =>
    body.draw('head', stroke(points, width * r, facing), INK, 2 * LAYER)
  // A bird's beak is its mouth.
  if (plan === 'bird') return
  if (design.face === 'muzzle' || design.face === 'snout') {
    const y = design.face === 'snout' ? -0.08 : -0.14
    const nose = body.faceAt('head', 0, y * r)
    body.draw('head', blot(nose, [0.11 * r, 0.075 * r]), INK, 2 * LAYER)
    // The mouth hangs 0.2 r below the nose: at -0.28 r on a snout and -0.34 r on a muzzle. Its two
    // strokes share their middle point, which makes one wavy line.
    const low = y - 0.2
    line([place(-0.2, low + 0.03), place(-0.1, low - 0.05), place(0, low + 0.02)], 0.05)
    line([place(0, low + 0.02), place(0.1, low - 0.05), place(0.2, low + 0.03)], 0.05)
  } else if (design.face === 'small mouth') {
    line([place(-0.13, -0.3), place(0, -0.37), place(0.13, -0.3)], 0.055)
  } else {
    // The lid cuts the oval flat at 0.3 of its half height, about 0.28 r below the middle of the
    // head. The tongue reaches from -0.34 to -0.46 r, inside the mouth, and lies one layer higher.
    const mouth = body.faceAt('head', 0, -0.33 * r)
    body.draw('head', blot(mouth, [0.21 * r, 0.16 * r], { lid: [0.3, 0] }), 0x5a1e2a, LAYER)
    const tongue = body.faceAt('head', 0, -0.4 * r)
    body.draw('head', blot(tongue, [0.11 * r, 0.06 * r]), 0xff8a9a, 2 * LAYER)
  }
}

/** On a pivot of their own, in the middle of the head, so that they can close. */
export function buildEyes(body: Sculpture, traits: Traits, { headRadius: r }: Frame): void {
  const { plan, features, design, accent, main } = traits
  const [sx] = design.head
  const style = features.eyes ?? 'big'
  const size = r * { big: 0.25, sleepy: 0.23, sharp: 0.235 }[style]
  // A wider head moves the eyes apart in the same measure.
  const apart = (plan === 'bird' ? 0.46 : 0.42) * r * sx
  body.pivot('eyes', 'head', [0, 0.12 * r, 0])
  const iris = features.glow ? mix(accent, 0x101828, 0.4) : design.iris
  for (const x of [-1, 1]) {
    const spot = body.faceAt('head', x * apart, 0.12 * r)
    // `faceAt` answers in the space of the head, but the eyes hang on a pivot 0.12 r above its
    // middle. Without this they would sit that much too high.
    spot.at.y -= 0.12 * r
    // Counts up with each oval of one eye, so the order of the calls below is the order from skin
    // to surface.
    let layer = 1
    const oval = (colour: number, dx: number, dy: number, w: number, h: number, isCut = true) => {
      const at = { at: spot.at.clone(), out: spot.out }
      at.at.x += dx * size
      at.at.y += dy * size
      // the line above an eye stays where it is, whatever lies below it
      const cut =
        style === 'sharp' ? ([0.62, 0.42 * x] as const) : style === 'sleepy' ? ([0.08, 0] as const) : null
      // `blot` measures its lid in half heights of its own oval, so one line must be converted for
      // each. For sleepy eyes the line is 0.096 of `size` above the spot: that is 0.077 for the
      // white and 0.26 for the iris, which sits lower. The slope ignores `dx`, which is 0 for the
      // ovals that are cut.
      const lid = cut && isCut ? ([(cut[0] * 1.2 - dy) / h, (cut[1] * w) / h] as const) : undefined
      body.draw(
        'eyes',
        blot(at, [w * size, h * size], { sides: w > 0.6 ? 18 : 12, ...(lid && { lid }) }),
        colour,
        LAYER * layer++,
      )
    }
    oval(0xffffff, 0, 0, 1.02, 1.24)
    oval(INK, 0, -0.02, 0.88, 1.1)
    oval(iris, 0, -0.14, 0.72, 0.9)
    oval(times(iris, 1.7), 0, -0.46, 0.5, 0.46)
    oval(0x0e121c, 0, 0.0, 0.46, 0.62)
    // Sleepy eyes carry the highlight lower. It is not cut by the lid, and at -0.2 its top reaches
    // 0.07, just below the lid's line at 0.096.
    oval(0xffffff, 0.26, style === 'sleepy' ? -0.2 : 0.34, 0.25, 0.27, false)
    oval(0xffffff, -0.28, -0.5, 0.13, 0.13, false)
    if (style !== 'big') {
      // With sharp eyes the line climbs from 0.2 at the nose to 1.28 at the outer end, and the
      // sign of `x` mirrors it. Seven ovals have raised `layer` to 8 by then, so the line lies on
      // top of them.
      const [lift, rise] = style === 'sharp' ? [0.74, 0.5 * x] : [0.1, 0]
      const along = [-1.08, 0, 1.08].map(
        (dx): Place => [spot.at.x + dx * size, spot.at.y + (lift + rise * dx) * size, spot.at.z],
      )
      body.draw(
        'eyes',
        stroke(along, 0.26 * size, () => new THREE.Vector3(0, 0, 1)),
        times(main, 0.45),
        LAYER * (layer + 1),
      )
    }
  }
}
