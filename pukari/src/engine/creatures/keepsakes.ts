/** What all creatures of a region wear beside an ear, so that one knows at a glance where they are at home. */
import type { SpeciesId } from '../../data/species.ts'
import { THREE } from '../three.ts'
import { BOLT } from './crests.ts'
import type { Frame } from './frame.ts'
import type { Sculpture } from './sculpture.ts'
import { ball, crystal, type Place, plate, shoot } from './solids.ts'
import type { Traits } from './traits.ts'

/** In its own space it is about 1 high, grows from the skin along y and is seen from +z. */
interface Keepsake {
  /**
   * A single number gives a sphere, three give an own half-width for each axis. Lit balls also go
   * without an edge.
   */
  ball(at: Place, radius: number | Place, colour: number, isLit?: boolean): void
  crystal(at: Place, size: readonly [number, number], lean: number, colour: number): void
  /**
   * The number of radii decides the cross-section: with more than three the shoot is flattened to
   * 0.3, which makes leaves and petals of it; with up to three it stays round.
   */
  shoot(from: Place, way: Place, radii: readonly number[], colour: number): void
  plate(outline: readonly (readonly [number, number])[], at: Place, size: number, colour: number): void
}

/** By the first part of the names of regional forms. */
const KEEPSAKES = {
  // a toadstool
  Moos(it) {
    it.ball([0, 0.2, 0], [0.17, 0.34, 0.17], 0xfff4e0)
    it.ball([0, 0.58, 0], [0.5, 0.33, 0.5], 0xe2382e)
    // The dots lie further back the higher they sit, so that they follow the cap: at y 0.56 z is
    // 0.42, at 0.82 only 0.29. With one z for all, the top one would float before the cap.
    for (const [x, y] of [
      [-0.2, 0.62],
      [0.2, 0.56],
      [0, 0.82],
    ] as const) {
      it.ball([x, y, 0.42 - 0.5 * (y - 0.56)], 0.1, 0xffffff)
    }
  },
  Raureif(it) {
    it.plate(rays(6, 0.2), [0, 0.4, 0.1], 0.62, 0xf2fcff)
  },
  Glanz(it) {
    it.plate(rays(4, 0.24), [0, 0.42, 0.1], 0.72, 0xfff6b0)
  },
  // a bat
  Schatten(it) {
    it.ball([0, 0.36, 0.1], [0.17, 0.24, 0.16], 0x2a2438)
    it.plate(BAT, [0, 0.36, 0.08], 0.85, 0x3a3050)
    // The body's front bulges to z 0.26, so eyes much further back than 0.25 would sink into it.
    for (const x of [-0.07, 0.07]) it.ball([x, 0.44, 0.25], 0.05, 0xffe27a, true)
  },
  Korall(it) {
    const pink = 0xff7f96
    it.shoot([0, -0.1, 0], [0, 0.95, 0], [0.13, 0.11, 0.1], pink)
    it.shoot([0, 0.2, 0], [-0.42, 0.5, 0.05], [0.1, 0.09, 0.08], pink)
    it.shoot([0, 0.35, 0], [0.38, 0.42, 0.05], [0.1, 0.09, 0.08], pink)
  },
  // a thundercloud
  Sturm(it) {
    // Negating y alone turns the crest's outline upside down as a mirror image, not by half a
    // turn.
    it.plate(
      BOLT.map(([x, y]) => [x, -y] as const),
      [0.05, 0.4, 0.16],
      0.62,
      0xffe14a,
    )
    for (const [x, y, size] of [
      [-0.34, 0.5, 0.26],
      [0.34, 0.5, 0.24],
      [0, 0.64, 0.36],
    ] as const) {
      it.ball([x, y, 0.1], size, 0xf4f6fb)
    }
  },
  Kristall(it) {
    it.crystal([0, 0.42, 0.05], [0.2, 0.58], 0, 0x8ff6ff)
    it.crystal([-0.25, 0.26, 0.08], [0.14, 0.38], 0.5, 0xd8fdff)
    it.crystal([0.25, 0.26, 0.08], [0.14, 0.38], -0.5, 0xc0f2ff)
  },
  Sonnen(it) {
    // The notches between the rays reach in to 0.62 * 0.66, about 0.41, and so stay just outside
    // the disc of 0.36 that covers the middle.
    it.plate(rays(9, 0.62), [0, 0.42, 0.05], 0.66, 0xff9a2a)
    it.ball([0, 0.42, 0.1], [0.36, 0.36, 0.12], 0xffe45a, true)
  },
  // a wisp of mist that winds once around
  Nebel(it) {
    // Neighbouring balls must overlap to pass for one wisp: the last two are about 0.31 apart,
    // with radii that add up to 0.34.
    for (const [x, y, size] of [
      [-0.42, 0.3, 0.2],
      [-0.12, 0.2, 0.26],
      [0.24, 0.28, 0.24],
      [0.36, 0.56, 0.19],
      [0.1, 0.72, 0.15],
    ] as const) {
      it.ball([x, y, 0.08], size, 0xe6edf4)
    }
  },
  Mond(it) {
    it.plate(CRESCENT, [0, 0.42, 0.1], 0.6, 0xfff2a8)
  },
  // holly
  Wald(it) {
    for (const x of [-1, 1]) it.shoot([0, 0.15, 0], [0.62 * x, 0.4, 0], [0.05, 0.21, 0.17, 0.01], 0x2f8f45)
    for (const [x, y] of [
      [-0.12, 0.16],
      [0.13, 0.14],
      [0, 0.34],
    ] as const)
      it.ball([x, y, 0.16], 0.14, 0xe23434)
  },
  // a cactus in flower
  Dünen(it) {
    const green = 0x4fa45a
    it.ball([0, 0.4, 0], [0.24, 0.48, 0.24], green)
    for (const x of [-1, 1]) {
      // The term 0.06 * x sets one arm at 0.36 and the other at 0.24. Both pieces of an arm need
      // the same height, or the elbow comes apart.
      it.shoot([0.15 * x, 0.3 + 0.06 * x, 0], [0.28 * x, 0.02, 0], [0.1, 0.1], green)
      it.shoot([0.42 * x, 0.3 + 0.06 * x, 0], [0, 0.28, 0], [0.1, 0.09], green)
    }
    it.ball([0, 0.9, 0.02], [0.2, 0.12, 0.2], 0xff6fa8)
  },
  Blüte(it) {
    it.plate(rays(6, 0.5), [0, 0.42, 0.05], 0.72, 0xff8fc0)
    it.ball([0, 0.42, 0.12], [0.26, 0.26, 0.12], 0xffe45a, true)
  },
  // a drop
  Tropfen(it) {
    it.shoot([0, 0, 0], [0, 1.25, 0], [0.28, 0.42, 0.2, 0.01], 0xc8f2ff)
  },
} satisfies Record<string, (keepsake: Keepsake) => void>

/**
 * Asked only when a name begins with none of the words above; species missing here too wear
 * nothing.
 */
const OF_SPECIES: Readonly<Partial<Record<SpeciesId, keyof typeof KEEPSAKES>>> = {
  bluetling: 'Blüte',
  summsel: 'Blüte',
  troepfli: 'Tropfen',
  floeckchen: 'Raureif',
  wollmond: 'Mond',
  mondhueter: 'Mond',
  sturmfalk: 'Sturm',
  gewitterhummel: 'Sturm',
  donnarion: 'Sturm',
}

/**
 * A star's outline of 2 * count corners, from the top anticlockwise as seen from +z, by turns 1
 * and `inner` from the middle. With 4 and 0.24, corner 0 is (0, 1), corner 1 about (-0.17, 0.17)
 * and corner 2 (-1, 0).
 */
function rays(count: number, inner: number): (readonly [number, number])[] {
  return Array.from({ length: 2 * count }, (_, i) => {
    const angle = (i / count) * Math.PI
    const far = i % 2 ? inner : 1
    return [-Math.sin(angle) * far, Math.cos(angle) * far] as const
  })
}

/**
 * The outer arc runs anticlockwise on the unit circle, the inner one clockwise on a smaller circle
 * shifted towards +x. The opposite directions let the ends meet at the tips; otherwise the outline
 * would cross itself.
 */
const CRESCENT = [
  ...Array.from(
    { length: 10 },
    (_, i) => [Math.cos(0.9 + (i / 9) * 4.5), Math.sin(0.9 + (i / 9) * 4.5)] as const,
  ),
  ...Array.from({ length: 6 }, (_, i) => {
    const angle = 4.75 - (i / 5) * 3.2
    return [0.42 + 0.72 * Math.cos(angle), 0.08 + 0.72 * Math.sin(angle)] as const
  }),
]

const WING = [
  [0.1, 0.12],
  [0.5, 0.4],
  [0.95, 0.3],
  [0.78, 0.02],
  [0.6, 0.08],
  [0.46, -0.16],
  [0.3, -0.02],
  [0.1, -0.14],
] as const
/**
 * The right wing is taken backwards, from its lower root over the tip to its upper root, where the
 * mirrored left wing takes over. Unreversed, the line would cut across the body.
 */
const BAT = [...WING.toReversed(), ...WING.map(([x, y]) => [-x, y] as const)]

/**
 * Picks a keepsake by name, then by species, and sets up a space at the head's skin. The recipe
 * then builds its solids in its own measures, and each is moved into that space before it joins
 * the head.
 */
export function wearKeepsake(body: Sculpture, { id, name, plan }: Traits, { headRadius: r }: Frame): void {
  const regions = Object.keys(KEEPSAKES) as (keyof typeof KEEPSAKES)[]
  const keepsake = regions.find(word => name?.startsWith(word)) ?? OF_SPECIES[id]
  if (!keepsake) return
  // on the side that portraits show
  const { at, out } = body.skinAt('head', [-0.95 * r, 0.95 * r, 0.75 * r])
  // boulders have small heads
  const size = (plan === 'golem' ? 1 : 0.78) * r
  const up = new THREE.Vector3(-0.35, 1, 0).addScaledVector(out, 0.35).normalize()
  // What points along `up` is taken out of the forward direction, so that both stand at right
  // angles. Without that the keepsake would be sheared.
  const ahead = new THREE.Vector3(-0.25, 0, 1)
    .addScaledVector(up, -new THREE.Vector3(-0.25, 0, 1).dot(up))
    .normalize()
  // The order matters: swapped factors would point left and mirror the whole keepsake.
  const right = new THREE.Vector3().crossVectors(up, ahead)
  const place = new THREE.Matrix4()
    .makeBasis(right, up, ahead)
    .scale(new THREE.Vector3(size, size, size))
    .setPosition(at)
  const moved = <S extends { points: readonly THREE.Vector3[] }>(surface: S) => ({
    ...surface,
    points: surface.points.map(point => point.clone().applyMatrix4(place)),
  })
  const lit = { isLit: true }
  KEEPSAKES[keepsake]({
    ball: (at, radius, colour, isLit = false) =>
      body.hard('head', moved(ball(at, radius, undefined, 9)), colour, { isLit, hasNoEdge: isLit }),
    crystal: (at, size, lean, colour) =>
      body.hard('head', moved(crystal(at, size, [0, 0, lean])), colour, lit),
    shoot: (from, way, radii, colour) =>
      body.hard(
        'head',
        moved(shoot(from, way, radii, { sides: 6, steps: 1, flat: radii.length > 3 ? 0.3 : 1 })),
        colour,
      ),
    // `size` and `at` here are the recipe's, not the head's: an outline's (1, 0) with size 0.62 at
    // height 0.4 becomes (0.62, 0.4). The head's own scale follows in `moved`.
    plate: (outline, [x, y, z], size, colour) => {
      const where = new THREE.Matrix4().makeScale(size, size, size).setPosition(x, y, z)
      body.hard('head', moved(plate(outline, 0.16, where)), colour, lit)
    },
  })
}
