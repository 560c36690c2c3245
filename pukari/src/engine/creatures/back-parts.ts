/** What grows on a creature's back and around its neck. */
import { mix, times } from '../colour.ts'
import { matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import type { Frame } from './frame.ts'
import type { Sculpture } from './sculpture.ts'
import { ball, crystal, type Place, shoot } from './solids.ts'
import type { Traits } from './traits.ts'

const ICE = 0xbff4ff

/**
 * `spikes` is a number of spikes, so 0 grows none; the other three are plain switches. The local
 * `crystal` hides the imported solid of that name here, which is why the crystals are built in a
 * function of their own.
 */
export function growBackParts(body: Sculpture, traits: Traits, frame: Frame): void {
  const { spikes, crystal, shell, mane } = traits.features
  if (spikes) growSpikes(body, traits, frame, spikes)
  if (crystal) growCrystals(body, traits, frame)
  if (shell) growShell(body, traits, frame)
  if (mane) growMane(body, traits, frame)
}

/** A place on the skin between the shoulders (0) and the rump (1). */
function alongBack(body: Sculpture, { back }: Frame, t: number): ReturnType<Sculpture['skinAt']> {
  // The curve runs through the frame's back points in their order, so these have to go from
  // shoulders to rump. It only guides: the place and the outward direction come from the skin near
  // it.
  const path = new THREE.CatmullRomCurve3(back.map(each => new THREE.Vector3(...each)))
  return body.skinAt('body', path.getPoint(t).toArray())
}

function growSpikes(body: Sculpture, { features, accent }: Traits, frame: Frame, count: number): void {
  for (let i = 0; i < count; i++) {
    const t = i / Math.max(1, count - 1)
    // Keeps clear of both ends: five spikes stand at 0.08, 0.29, 0.5, 0.71 and 0.92. A single one
    // has `t` 0 and stands at the shoulders.
    const { at, out } = alongBack(body, frame, 0.08 + 0.84 * t)
    // Sunk a little into the skin so that no gap shows at the foot, or lifted when a shell covers
    // the back. This has to come before the next step, which changes `out` in place.
    const root = at.addScaledVector(out, features.shell ? 0.06 : -0.04)
    // Longest about a third of the way down the back: 0.26 at the shoulders, 0.3 at `t` 0.35, 0.23
    // at the rump.
    const way = out.multiplyScalar(0.3 * (1 - 0.35 * Math.abs(t - 0.35)))
    const spike = shoot(root.toArray(), way.toArray(), [0.1, 0.085, 0.05, 0.002], {
      bend: [0, -0.03, -0.09],
      wide: [0, 0.3, 1],
      flat: 0.7,
      sides: 6,
      steps: 1,
    })
    body.hard('body', spike, accent)
  }
}

function growCrystals(body: Sculpture, { features, accent }: Traits, frame: Frame): void {
  const ice = mix(accent, ICE, 0.5)
  for (const [i, t] of [0.1, 0.35, 0.6, 0.9].entries()) {
    const { at, out } = alongBack(body, frame, t)
    // Small ones on one side take turns with large ones on the other.
    const [size, aside] = i % 2 ? [0.12, 0.1] : [0.085, -0.1]
    const { x, y, z } = at.addScaledVector(out, size)
    // The lower limit on `out.y` keeps the tilt short of a right angle even where the skin faces
    // straight back. The index serves as an angle in radians, so each crystal is twisted
    // differently.
    const turn: Place = [Math.atan2(out.z, Math.max(out.y, 0.2)), i, -3 * aside]
    body.hard(
      'body',
      crystal([x + aside, y, z], [size, 2.4 * size], turn),
      mix(ice, 0xffffff, 0.15 * (i % 2)),
      {
        isLit: features.glow === true,
      },
    )
  }
}

/** A ruff of locks: upright behind the head of a quad, on the shoulders of the others. */
function growMane(
  body: Sculpture,
  { plan, features, accent }: Traits,
  { head: [, y, z], headRadius: r, lying }: Frame,
): void {
  const colour = features.crest === 'flame' ? mix(accent, 0xffc060, 0.6) : accent
  const isLong = plan === 'quad'
  const locks = 10
  const neck = 0.85 * lying
  for (let i = 0; i < locks; i++) {
    // The half step leaves no lock exactly on the middle line: the first is at 18 degrees, the
    // last at 342, its mirror image.
    const angle = ((i + 0.5) / locks) * 2 * Math.PI
    // For a quad `up` is height, as its ring stands upright; for the others the ring lies flat and
    // `up` points forward.
    const [right, up] = [Math.sin(angle), Math.cos(angle)]
    const size = 0.76 * r
    const root: Place = isLong
      ? [right * size, y - 0.1 * r + up * size, z - 0.6 * r]
      : body.skinAt('body', [right * neck, y - 0.62 * r, up * neck]).at.toArray()
    const way: Place = isLong ? [right * 0.3, up * 0.3 - 0.03, -0.12] : [right * 0.26, -0.05, up * 0.26]
    // `wide` follows the ring at each lock, so the flattened locks lie side by side around the
    // neck.
    const shape: Parameters<typeof shoot>[3] = {
      bend: [0, isLong ? -0.05 : -0.16, isLong ? -0.1 : 0],
      wide: isLong ? [up, -right, 0] : [up, 0, -right],
      flat: 0.6,
      sides: 6,
      steps: 1,
    }
    // Hangs on `body` and not on `head`, so the ruff stays put while the head sways or nods.
    body.hard('body', shoot(root, way, [0.12, 0.16, 0.002], shape), i % 2 ? colour : times(colour, 0.9))
  }
}

/** A dome with a rim and bosses, on the back. */
function growShell(body: Sculpture, { plan, accent }: Traits, { back, lying }: Frame): void {
  const { at, out } = body.skinAt('body', back[Math.floor(back.length / 2)]!)
  const lies = plan === 'quad' || plan === 'insect' || plan === 'serpent' || plan === 'fish'
  // Turns the top of the dome to where the skin faces: on a back that faces straight behind, this
  // is a quarter turn backwards.
  const lean = lies ? 0 : Math.atan2(out.z, out.y)
  const [w, h, d] = lies ? [1.32 * lying, 1.22 * lying, 1.7 * lying] : [lying, 0.92 * lying, 1.12 * lying]
  // Most of the dome is inside the body. Where the skin faces straight up, a lying creature's
  // shell rises 1.22 - 0.82 = 0.4 times `lying` above it.
  const centre = at.addScaledVector(out, -0.82 * lying)
  const turn: Place = [lean, 0, 0]
  const place = matrix(...centre.toArray(), ...turn, w, h, d)
  const { points, triangles } = ball([0, 0, 0], 1, undefined, 18)
  // Flattens the underside while the ball still has radius 1; the matrix then stretches, tilts and
  // places it.
  const dome = points.map(({ x, y, z }) => new THREE.Vector3(x, Math.max(0.1, y), z).applyMatrix4(place))
  body.hard('body', { points: dome, triangles }, accent)
  const bosses = [
    [0, 0, 0.3],
    [0.5, 0.36, 0.2],
    [-0.5, 0.36, 0.2],
    [0.5, -0.36, 0.2],
    [-0.5, -0.36, 0.2],
    [0, 0.66, 0.19],
    [0, -0.66, 0.19],
  ] as const
  for (const [x, z, size] of bosses) {
    // Height of the unit ball above x and z, slightly sunk: 0.97 in the middle, about 0.76 at 0.5
    // and 0.36. x and z must stay within the unit circle, or the root is not a number.
    const boss = new THREE.Vector3(x, Math.sqrt(1 - x * x - z * z) * 0.97, z).applyMatrix4(place)
    // Bosses are not shaped by `place`, so they need the shell's lean added to their own tilt down
    // the slope.
    const tilt: Place = [lean + z * 0.7, 0, -x * 0.7]
    body.hard('body', ball(boss.toArray(), [size * w, 0.04, size * d], tilt, 7), times(accent, 0.72), {
      hasNoEdge: true,
    })
  }
}
