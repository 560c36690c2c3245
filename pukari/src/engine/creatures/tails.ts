/** Tails of all kinds. */
import { mix, times } from '../colour.ts'
import { matrix } from '../geometry.ts'
import type { Frame } from './frame.ts'
import type { Sculpture } from './sculpture.ts'
import { ball, type Place, plate, shoot, tube } from './solids.ts'
import type { Traits } from './traits.ts'

/**
 * Stripped of undefined, this union is the key type of TAILS below, so a new kind among the
 * features won't compile until it has an entry there.
 */
type TailKind = NonNullable<Traits['features']['tail']>

/**
 * An explicit feature wins over the plan. Without one, a quad gets the thin tail, a fish the fin,
 * and other plans give undefined, which means no tail.
 */
function kindOf({ plan, features }: Traits): TailKind | undefined {
  if (features.tail) return features.tail
  return plan === 'quad' ? 'thin' : plan === 'fish' ? 'fin' : undefined
}

/**
 * The pivot has to exist before the chosen entry runs, because they all attach their parts to it
 * by the name `tail`. A creature without a tail returns earlier and gets no such pivot.
 */
export function growTail(body: Sculpture, traits: Traits, { tail, tailOn = 'body' }: Frame): void {
  const kind = kindOf(traits)
  if (!kind) return
  body.pivot('tail', tailOn, tail)
  TAILS[kind](body, traits, traits.proportions.tail)
}

/** Each grows from the pivot `tail` backwards; `l` is its length. */
const TAILS: Readonly<Record<TailKind, (body: Sculpture, traits: Traits, l: number) => void>> = {
  bushy(body, { main, belly }, l) {
    // Places along the tail scale with `l` but radii don't, so a longer tail is no thicker.
    const brush = [
      [0, 0, 0.06, 0.07],
      [0, 0.08, -0.16 * l, 0.14],
      [0, 0.3 * l, -0.34 * l, 0.185],
      [0, 0.54 * l, -0.38 * l, 0.16],
    ] as const
    body.soft('tail', tube(brush, { sides: 10, pointed: true }), main, 0.06)
    // The tip starts at 0.52 of `l`, a little below the brush's end at 0.54, and is wider there
    // (0.172 against 0.16), so it covers the flat end that a pointed tube leaves when its last
    // radius is large.
    const tip = [
      [0, 0.52 * l, -0.38 * l, 0.172],
      [0, 0.68 * l, -0.34 * l, 0.11],
      [0, 0.84 * l, -0.24 * l, 0.002],
    ] as const
    body.hard('tail', tube(tip, { sides: 10, pointed: true }), belly)
  },
  fin(body, { main, accent, plan }, l) {
    // The outline mirrors itself above and below y = 0. Its x runs from the root to the tips.
    const fluke = [
      [0, 0.06],
      [0.3, 0.2],
      [0.62, 0.46],
      [0.5, 0.1],
      [0.42, 0],
      [0.5, -0.1],
      [0.62, -0.46],
      [0.3, -0.2],
      [0, -0.06],
    ] as const
    // fish beat it sideways, serpents raise it like a whale, land dwellers carry it like a fan
    const isFish = plan === 'fish'
    // Only the land form needs a stalk. It reaches -0.28 of `l`, past the fan's root at -0.22, so
    // that the two overlap.
    if (!isFish && plan !== 'serpent')
      body.soft(
        'tail',
        tube(
          [
            [0, 0, 0.06, 0.08],
            [0, 0.02, -0.12, 0.07],
            [0, 0.08, -0.28 * l, 0.05],
          ],
          { sides: 10 },
        ),
        main,
        0.05,
      )
    // The quarter turn around y points the outline's x backwards and stands the fin upright. The
    // serpent's turn around z lays the fluke's span from left to right instead.
    const place = isFish
      ? matrix(0, 0, 0.02, 0, Math.PI / 2, 0, 0.66 * l)
      : plan === 'serpent'
        ? matrix(0, 0, 0.02, 2.7, 0, -Math.PI / 2, 0.66 * l)
        : matrix(0, 0.07, -0.22 * l, 0.25, Math.PI / 2, 0, 0.62 * l)
    // A plate has no distance function, unlike the tubes and balls that are given to `soft` here.
    body.hard('tail', plate(fluke, 0.09, place, true), accent)
  },
  feather(body, { main, accent }, l) {
    // Five feathers fan out from the middle one. With `l` = 1, k = 0 runs 0.62 straight back,
    // while k = 2 runs 0.26 sideways and 0.52 back. The remainder is -1 or 1 for odd k, both
    // truthy, so the two feathers beside the middle take the accent.
    for (let k = -2; k <= 2; k++) {
      const way: Place = [k * 0.13 * l, -0.05 + 0.03 * Math.abs(k), -(0.62 - 0.05 * Math.abs(k)) * l]
      body.hard(
        'tail',
        shoot([k * 0.03, 0.04 - 0.01 * Math.abs(k), 0.08], way, [0.05, 0.1, 0.1, 0.01], {
          flat: 0.25,
          bend: [0, 0.1, 0],
          sides: 6,
          steps: 1,
        }),
        k % 2 ? accent : times(main, 0.9),
      )
    }
  },
  spike(body, { main, accent }, l) {
    body.soft(
      'tail',
      tube(
        [
          [0, 0, 0.08, 0.13],
          [0, -0.04, -0.26 * l, 0.1],
          [0, 0.06, -0.56 * l, 0.065],
          [0, 0.2, -0.78 * l, 0.04],
        ],
        { sides: 10 },
      ),
      main,
      0.06,
    )
    // The blade starts at -0.74 of `l`, before the stalk ends at -0.78, so its root is hidden.
    body.hard(
      'tail',
      shoot([0, 0.17, -0.74 * l], [0, 0.2, -0.2], [0.05, 0.11, 0.06, 0.002], { sides: 7, flat: 0.5 }),
      accent,
    )
    // Here t is a share of the length: the thorns stand at 0.3 and 0.55 of `l`, the rear one
    // rooted slightly higher.
    for (const t of [0.3, 0.55]) {
      body.hard(
        'tail',
        shoot([0, 0.05 + t * 0.06, -t * l], [0, 0.15, -0.06], [0.05, 0.035, 0.002], { sides: 6, steps: 1 }),
        accent,
      )
    }
  },
  wisp(body, { main }, l) {
    const pale = mix(main, 0xffffff, 0.35)
    body.soft(
      'tail',
      tube(
        [
          [0, 0, 0.06, 0.13],
          [0.05, 0.04, -0.2 * l, 0.13],
          [-0.03, 0.12, -0.44 * l, 0.09],
          [0.05, 0.26, -0.62 * l, 0.012],
        ],
        { sides: 10, pointed: true },
      ),
      main,
      0.06,
    )
    // Both balls lie beyond the tube's end at -0.62 of `l` and touch neither it nor each other, so
    // they seem to float.
    body.hard('tail', ball([0.07, 0.34, -0.74 * l], 0.055, undefined, 8), pale, { isLit: true })
    body.hard('tail', ball([-0.03, 0.42, -0.84 * l], 0.035, undefined, 8), pale, { isLit: true })
  },
  ringed(body, { main, accent }, l) {
    // The height grows with t squared, so the tail leaves almost level and curls up. The radius is
    // 0.1 at both ends and 0.135 halfway.
    const at = (t: number) =>
      [0, 0.06 + 0.62 * t * t * l, -0.05 - 0.56 * t * l, 0.1 + 0.035 * Math.sin(Math.PI * t)] as const
    // Neighbouring pieces share a knot, and their round ends reach into each other, which leaves
    // no gap between the bands. The first is main, the last accent.
    for (let k = 0; k < 6; k++) {
      const [from, to] = [k / 6, (k + 1) / 6]
      body.soft(
        'tail',
        tube([at(from), at((from + to) / 2), at(to)], { sides: 10, steps: 1 }),
        k % 2 ? accent : main,
        0.02,
      )
    }
  },
  leaf(body, _, l) {
    const green = 0x3fa35a
    body.hard('tail', shoot([0, 0, 0.05], [0, 0.1, -0.3 * l], [0.05, 0.04], { sides: 6, steps: 1 }), 0x2f6a3a)
    body.hard(
      'tail',
      shoot([0, 0.08, -0.18 * l], [0, 0.22 * l, -0.55 * l], [0.04, 0.2, 0.17, 0.002], {
        bend: [0, 0.05, -0.05],
        flat: 0.2,
        steps: 3,
      }),
      green,
    )
    // This leaf goes mostly sideways, so its width is set along z. The default x would lie largely
    // along its own path.
    body.hard(
      'tail',
      shoot([0, 0.05, -0.14 * l], [0.26 * l, 0.12 * l, -0.2 * l], [0.03, 0.11, 0.09, 0.002], {
        flat: 0.25,
        wide: [0, 0, 1],
      }),
      0x55b86a,
    )
  },
  flame(body, { main }, l) {
    body.soft(
      'tail',
      tube(
        [
          [0, 0, 0.08, 0.1],
          [0, 0, -0.2 * l, 0.07],
          [0, 0.1, -0.38 * l, 0.05],
        ],
        { sides: 9 },
      ),
      main,
      0.06,
    )
    // Way and bend cancel in x at the tip: a tongue at 0.09 swings out to about 0.11 halfway and
    // ends at 0.09 again. The yellow one is moved 0.07 forward, or it would mostly vanish inside
    // the big one behind it.
    for (const [x, height, width, colour] of [
      [0, 0.62, 0.16, 0xff7a3a],
      [-0.08, 0.42, 0.1, 0xff7a3a],
      [0.09, 0.46, 0.1, 0xff7a3a],
      [0, 0.34, 0.1, 0xffd25a],
    ] as const) {
      body.hard(
        'tail',
        shoot(
          [x, 0.08, -0.4 * l + (colour === 0xffd25a ? 0.07 : 0)],
          [x, height * l, -0.1],
          [width * 0.6, width, width * 0.55, 0.002],
          { bend: [-x, 0, -0.08] },
        ),
        colour,
        { isLit: true },
      )
    }
  },
  thin(body, { main, accent }, l) {
    body.soft(
      'tail',
      tube(
        [
          [0, 0, 0.06, 0.06],
          [0, -0.02, -0.2 * l, 0.046],
          [0, 0.14 * l, -0.42 * l, 0.042],
          [0, 0.42 * l, -0.46 * l, 0.045],
        ],
        { sides: 8 },
      ),
      main,
      0.05,
    )
    // The tuft's centre is 0.04 of `l` above the last knot, less than its own height radius of
    // 0.11, so it encloses the tube's end.
    body.soft('tail', ball([0, 0.46 * l, -0.46 * l], [0.085, 0.11, 0.085], undefined, 10), accent, 0.02)
  },
}
