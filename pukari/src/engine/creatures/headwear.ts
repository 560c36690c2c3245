/** Hats and other things that single species are named for. */
import { mix, times } from '../colour.ts'
import { matrix } from '../geometry.ts'
import { BOLT } from './crests.ts'
import { blot } from './drawings.ts'
import { BOTH, type Frame } from './frame.ts'
import type { Sculpture } from './sculpture.ts'
import { ball, type Knot, type Place, plate, ring, shoot, tube } from './solids.ts'
import type { Traits } from './traits.ts'

/**
 * Builds the hats, horns and other extras of single species, one function for each in a table
 * keyed by name. They all take the same arguments, so a caller can pick one by its name without
 * knowing what it does. Each finds its place on the skin of head or body, which must therefore be
 * formed beforehand, and sizes itself mostly by the head radius. Nearly all add hard parts; the
 * toadstool's cap is soft and so becomes skin itself.
 */
export type Grow = (body: Sculpture, traits: Traits, frame: Frame) => void

const IRON = 0x9aa2ae
const WOOL = 0xfffaf0

/**
 * Asks from 1.3 radii above the middle, so a hat sits on the real top of a flattened or tall head.
 */
const topOf = (body: Sculpture, r: number): number => body.skinAt('head', [0, 1.3 * r, 0]).at.y

/**
 * Adds a dome and a rim, both tilted back slightly, and returns the top of the bare head, from
 * which callers place lamp, peak or badge. The dome itself rises about 0.24 r above that.
 */
function helmet(body: Sculpture, r: number, colour: number): number {
  const top = topOf(body, r)
  body.hard(
    'head',
    ball([0, top - 0.32 * r, -0.05 * r], [0.86 * r, 0.56 * r, 0.86 * r], [-0.12, 0, 0], 14),
    colour,
  )
  body.hard(
    'head',
    ring([0, top - 0.2 * r, -0.02 * r], 0.84 * r, 0.09 * r, [-0.12, 0, 0]),
    times(colour, 0.82),
  )
  return top
}

export const HEADWEAR = {
  nightcap(body, _, { headRadius: r }) {
    const top = topOf(body, r)
    // Each row holds sideways, up and forward shares and a radius, with heights counted from the
    // top of the head. The cap rises, tips over towards -x and hangs down to 0.14, where the
    // bobble closes its thin end.
    const cap = [
      [0, -0.24, -0.04, 0.72],
      [-0.04, 0.16, -0.06, 0.54],
      [-0.36, 0.56, -0.06, 0.34],
      [-0.86, 0.5, 0.04, 0.2],
      [-1.1, 0.14, 0.1, 0.12],
    ].map(([x, y, z, size]): Knot => [x! * r, top + y! * r, z! * r, size! * r])
    body.hard('head', tube(cap, { sides: 12, steps: 2 }), 0x5878dc)
    body.hard('head', ring([0, top - 0.2 * r, 0], 0.72 * r, 0.14 * r), 0xffffff)
    body.hard('head', ball([-1.14 * r, top - 0.06 * r, 0.12 * r], 0.22 * r, undefined, 10), 0xffffff)
  },
  /** Blown while asleep. */
  bubble(body, _, { headRadius: r }) {
    const { at } = body.faceAt('head', -0.12 * r, -0.12 * r)
    const bubble = ball([at.x - 0.22 * r, at.y + 0.02 * r, at.z + 0.26 * r], 0.3 * r, undefined, 12)
    body.hard('head', bubble, 0xbfe8ff, { isLit: true })
    // The shine's middle is 0.29 r from that of the bubble, whose radius is 0.3 r, so it pokes
    // just through the surface.
    const shine = ball([at.x - 0.32 * r, at.y + 0.14 * r, at.z + 0.5 * r], 0.07 * r, undefined, 7)
    body.hard('head', shine, 0xffffff, { isLit: true, hasNoEdge: true })
  },
  miner(body, _, { headRadius: r }) {
    const top = helmet(body, r, 0xffc928)
    const lamp: Place = [0, top - 0.02 * r, 0.74 * r]
    body.hard('head', ball(lamp, [0.27 * r, 0.27 * r, 0.16 * r], undefined, 12), IRON)
    // The glass ends 0.2 r in front of the lamp's middle and the housing at 0.16 r, so it shows as
    // a lit disc within an iron rim.
    body.hard(
      'head',
      ball([0, lamp[1], lamp[2] + 0.1 * r], [0.19 * r, 0.19 * r, 0.1 * r], undefined, 10),
      0xfffbd0,
      {
        isLit: true,
        hasNoEdge: true,
      },
    )
  },
  officer(body, _, { headRadius: r }) {
    const top = helmet(body, r, 0x3a5a8c)
    body.hard(
      'head',
      ball([0, top - 0.24 * r, 0.78 * r], [0.6 * r, 0.05 * r, 0.34 * r], [0.25, 0, 0], 12),
      0x22304a,
    )
    body.hard(
      'head',
      ball([0, top - 0.02 * r, 0.78 * r], [0.16 * r, 0.16 * r, 0.08 * r], undefined, 8),
      0xffd24a,
      { isLit: true },
    )
  },
  /** Flesh, so that whatever crowns it stands on top. */
  toadstool(body, { main, stage }, { headRadius: r }) {
    // One width for each of the stages 1 to 3. The cap is widest at the second.
    const wide = [1.28, 1.6, 1.42][stage - 1]! * r
    const colour = times(mix(main, 0xff2a20, 0.35), 0.84)
    // Soft parts join the head's skin, which is why the spots below can be found on them. The brim
    // keeps a crisp edge with a blend of 0.02, and the dome melts into it with 0.3.
    body
      .soft('head', ball([0, 0.88 * r, -0.05 * r], [wide, 0.42 * r, wide], undefined, 20), colour, 0.02)
      .soft(
        'head',
        ball([0, 1.12 * r, -0.05 * r], [0.76 * wide, 0.72 * r, 0.76 * wide], undefined, 18),
        colour,
        0.3,
      )
    const spots = [
      [0, 1.5, 0.2],
      [-0.5, 1.28, 0.2],
      [0.5, 1.25, 0.17],
      [-0.24, 1.02, 0.15],
      [0.26, 0.98, 0.2],
      [-0.78, 0.92, 0.15],
      [0.76, 0.9, 0.15],
    ] as const
    for (const [x, y, size] of spots) {
      // Sideways the spots follow the width of the cap, upwards only the head radius, so they
      // spread as the cap widens.
      const spot = body.faceAt('head', x * wide, y * r)
      body.draw('head', blot(spot, [size * r, size * r]), 0xffffff, 0.012)
    }
  },
  wool(body, _, { headRadius: r, back, lying }) {
    for (const [x, y, z, size] of [
      [0, 1.02, 0.35, 0.36],
      [-0.42, 0.94, 0.2, 0.33],
      [0.42, 0.94, 0.2, 0.33],
      [-0.2, 1.2, -0.1, 0.36],
      [0.24, 1.2, -0.1, 0.34],
      [-0.72, 0.66, -0.1, 0.28],
      [0.72, 0.66, -0.1, 0.28],
    ] as const) {
      body.hard('head', ball([x * r, y * r, z * r], size * r, undefined, 9), WOOL)
    }
    for (const [i, place] of back.entries()) {
      for (const side of [-1, 0, 1]) {
        // Three tufts for each place on the back: one on the spine and one on either side, 0.95
        // girths out and 0.45 down. The point is only near the body; the skin lookup below settles
        // where the wool sits.
        const near: Place = [
          place[0] + 0.95 * lying * side,
          place[1] - 0.45 * lying * Math.abs(side),
          place[2] + 0.05 * i,
        ]
        body.hard('body', ball(body.skinAt('body', near).at.toArray(), 0.62 * lying, undefined, 9), WOOL)
      }
    }
  },
  /** The handle by which one would carry it. */
  lantern(body, _, { headRadius: r }) {
    const top = topOf(body, r)
    body.hard('head', ring([0, top - 0.12 * r, 0], 0.5 * r, 0.1 * r), 0x5a4634)
    // The quarter turn stands this ring upright as a handle. Its radius is larger than its height
    // above the head, so its lowest part is hidden inside.
    body.hard('head', ring([0, top + 0.42 * r, 0], 0.62 * r, 0.07 * r, [Math.PI / 2, 0, 0]), 0x5a4634)
  },
  /** A whale's. */
  fountain(body, _, { back }) {
    const { at } = body.skinAt('body', back[0]!)
    for (let k = 0; k < 7; k++) {
      const angle = (k / 7) * 2 * Math.PI
      // Jet 0 rises straight to 0.62. The others go outwards and bend down, ending 0.40 high and
      // up to 0.48 aside.
      const [x, z] = k ? [Math.sin(angle) * 0.24, Math.cos(angle) * 0.16] : [0, 0]
      const jet = shoot([at.x, at.y - 0.03, at.z], [x, 0.62, z], [0.045, 0.05, 0.06, 0.07], {
        bend: [x, k ? -0.22 : 0, z],
        sides: 6,
      })
      body.hard('body', jet, k % 2 ? 0xe6fbff : 0x9fe4ff, { isLit: true })
    }
  },
  /** A stag beetle's. */
  antlers(body, { accent }, { headRadius: r }) {
    for (const [, side] of BOTH) {
      const { at } = body.skinAt('head', [0.55 * r * side, 0.9 * r, 0.7 * r])
      // Shares of the head radius, counted from the spot on the skin. The side mirrors only the
      // sideways part, so one set of numbers serves both antlers.
      const knot = (x: number, y: number, z: number, size: number): Knot => [
        at.x + x * r * side,
        at.y + y * r,
        at.z + z * r,
        size * r,
      ]
      // The first knot is below the skin. The horn swings out to 0.42 and comes back to 0.02,
      // which makes the shape of pincers.
      const horn = [
        knot(-0.05, -0.1, 0, 0.16),
        knot(0.4, 0.4, 0.2, 0.15),
        knot(0.42, 0.95, 0.3, 0.12),
        knot(0.02, 1.3, 0.34, 0.01),
      ]
      const colour = mix(accent, 0x8a5a2a, 0.6)
      body.hard('head', tube(horn, { pointed: true }), colour)
      // The prong starts on the horn between its second and third knot and points inwards.
      body.hard(
        'head',
        tube([knot(0.42, 0.6, 0.24, 0.11), knot(0.05, 0.78, 0.3, 0.01)], { pointed: true }),
        colour,
      )
    }
  },
  /** A rhinoceros beetle's. */
  horn(body, { accent }, { headRadius: r }) {
    const { at } = body.skinAt('head', [0, 0.8 * r, r])
    // Way and bend add up to a tip 1.05 r above the root but only 0.2 r in front of it, so the
    // horn first goes forward and then curves up.
    const horn = shoot(
      [at.x, at.y - 0.06 * r, at.z - 0.06 * r],
      [0, 0.8 * r, 0.55 * r],
      [0.24 * r, 0.18 * r, 0.11 * r, 0.01],
      { bend: [0, 0.25 * r, -0.35 * r] },
    )
    body.hard('head', horn, mix(accent, 0x8a5a2a, 0.6))
  },
  drill(body, _, { headRadius: r }) {
    const { at } = body.skinAt('head', [0, 0.8 * r, 0.9 * r])
    const way = [0, 0.62, 0.66] as const
    // Runs along the drill's axis: 0 is on the skin, 1 the tip, and -0.1 a place inside the head
    // where the cone begins.
    const along = (t: number): Place => [0, at.y + way[1] * r * t * 1.5, at.z + way[2] * r * t * 1.5]
    body.hard(
      'head',
      tube(
        [
          [...along(-0.1), 0.42 * r],
          [...along(0.5), 0.24 * r],
          [...along(1), 0.005],
        ],
        { sides: 10, pointed: true },
      ),
      0xc4ccd6,
    )
    // The rings shrink with the cone, from 0.37 to 0.20 r. The turn of 0.8 sets them nearly square
    // to the axis, and the extra 0.2 tilts them like a thread.
    for (const t of [0.08, 0.32, 0.56])
      body.hard('head', ring(along(t), (0.4 - 0.36 * t) * r, 0.05 * r, [0.8, 0, 0.2]), 0x707a88)
  },
  bolt(body, _, { headRadius: r }) {
    const { at } = body.skinAt('head', [0, r, 0.7 * r])
    body.hard('head', plate(BOLT, 0.22, matrix(0, at.y - 0.12 * r, at.z, 0.2, 0, 0, 1.7 * r)), 0xfff04a, {
      isLit: true,
    })
  },
  /** Folded from paper. */
  boat(body, _, { headRadius: r }) {
    const top = topOf(body, r)
    // The outline is in head radii and is symmetrical. Its lower edge lies 0.16 r below the top of
    // the head, so the hat sits on it instead of floating.
    const hat = [
      [-0.95, 0.2],
      [-0.6, -0.2],
      [0.6, -0.2],
      [0.95, 0.2],
      [0.36, 0.12],
      [0, 0.85],
      [-0.36, 0.12],
    ] as const
    body.hard('head', plate(hat, 0.5, matrix(0, top + 0.04 * r, 0, 0, 0, 0, r)), 0xffffff)
  },
} satisfies Record<string, Grow>
