/** What grows from a creature's head and back beside its ears, crest, tail and wings. */
import { mix, times } from '../colour.ts'
import { matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import { blot, stroke } from './drawings.ts'
import type { Frame } from './plans.ts'
import type { Sculpture } from './sculpture.ts'
import { ball, crystal, type Place, shoot } from './solids.ts'
import type { Traits } from './traits.ts'

/**
 * Adds fangs, gills, antennae, horns, a gem and a mask to a head, spikes, crystals, a shell or a
 * mane to a back, and stripes or spots to the skin. Roots are looked up on the skin of the body,
 * so head and trunk have to be formed first. Solid parts are handed over with `hard` and flat ones
 * with `draw`. Sizes on the head follow its radius, while those along the back follow the frame's
 * path and girth.
 */
const BONE = 0xf5ead8
const INK = 0x2a2232
const ICE = 0xbff4ff

export function growHeadParts(body: Sculpture, traits: Traits, { headRadius: r }: Frame): void {
  const { plan, stage, features, accent, main, typeColour, design } = traits
  // Directions are stretched to 1.5 radii, so that the point asked for lies well outside a normal
  // head and the answer is the skin below it.
  const skin = (x: number, y: number, z: number) =>
    body.skinAt('head', [x * r * 1.5, y * r * 1.5, z * r * 1.5])
  const [sx] = design.head
  for (const x of [-1, 1]) {
    if (features.fangs && plan !== 'bird') {
      const { at } = skin(x * 0.17, -0.42, 0.9)
      body.hard(
        'head',
        shoot(
          [at.x, at.y + 0.03 * r, at.z - 0.02 * r],
          [0, -0.2 * r, 0.03 * r],
          [0.055 * r, 0.045 * r, 0.002],
          { sides: 6, steps: 1 },
        ),
        0xffffff,
      )
    }
    if (features.gills) {
      // The roots stand at 0.3, 0 and -0.3, and the tips rise by 0.34, 0.04 and -0.26 r, so the
      // three fan out.
      for (let k = 0; k < 3; k++) {
        const { at } = skin(x * 0.95, 0.3 - 0.3 * k, -0.15)
        const way: Place = [x * 0.5 * r, (0.34 - 0.3 * k) * r, -0.12 * r]
        body.hard(
          'head',
          shoot(at.toArray(), way, [0.07 * r, 0.11 * r, 0.08 * r, 0.02 * r], {
            bend: [0, 0.12 * r, 0],
            flat: 0.5,
            sides: 6,
            steps: 1,
          }),
          accent,
        )
      }
    }
    if (features.antennae) {
      const { at } = skin(x * 0.3, 0.95, 0.15)
      const way: Place = [x * 0.26 * r, 0.78 * r, 0.1 * r]
      const bend: Place = [x * 0.14 * r, -0.1 * r, 0.22 * r]
      body.hard(
        'head',
        shoot(at.toArray(), way, [0.045 * r, 0.035 * r, 0.035 * r], { bend, sides: 6 }),
        times(accent, 0.7),
      )
      // A shoot ends at its root plus its way plus its bend. For x = 1 that is 0.40 r outwards,
      // 0.68 r up and 0.32 r forward, which is where the ball has to sit.
      const tip: Place = [at.x + way[0] + bend[0], at.y + way[1] + bend[1], at.z + way[2] + bend[2]]
      body.hard('head', ball(tip, 0.12 * r, undefined, 8), features.glow ? 0xfff6a0 : accent, {
        isLit: features.glow === true,
      })
    }
  }
  for (let i = 0; i < (features.horns ?? 0); i++) {
    // Horns 0 and 1 are the left and right of pair 0, horns 2 and 3 those of pair 1. An odd count
    // leaves the last one alone on the left.
    const [x, k] = [i % 2 ? -1 : 1, Math.floor(i / 2)]
    // an ear keeps its place: horns stand in front of it, further pairs behind
    const { at } = skin(x * (0.34 + 0.34 * k), 0.85 - 0.25 * k, k ? -0.45 : 0.28)
    // Pairs measure 0.85, 0.63, 0.41 and 0.19 r. The length stays positive for up to eight horns.
    const length = (0.85 - 0.22 * k) * r
    const way: Place = [x * (0.35 + 0.3 * k) * length, 0.75 * length, -0.25 * length]
    // Starting 12% back along the way hides the open base of the horn in the head.
    const root: Place = [at.x - way[0] * 0.12, at.y - way[1] * 0.12, at.z]
    const horn = mix(accent, BONE, 0.5)
    body.hard(
      'head',
      shoot(root, way, [0.15 * r, 0.13 * r, 0.09 * r, 0.002], {
        bend: [-x * 0.1 * length, 0.2 * length, -0.25 * length],
        steps: 1,
        sides: 7,
      }),
      horn,
    )
  }
  if (stage >= 3 && plan !== 'fish') {
    const { at } = skin(0, 0.56, 0.85)
    body.hard(
      'head',
      crystal([at.x, at.y, at.z], [0.1 * r, 0.17 * r], [-0.5, 0, 0]),
      mix(typeColour, 0xffffff, 0.35),
      { isLit: true },
    )
  }
  if (features.mask) {
    for (const x of [-1, 1]) {
      // The spot moves outwards with the width of the head, as the eyes do. The lift of 0.0025 is
      // half of the lowest eye layer, so the eyes stay on top.
      const spot = body.skinAt('head', [x * 0.46 * r * sx, 0.08 * r, 0.9 * r])
      body.draw('head', blot(spot, [0.42 * r, 0.3 * r], { roll: x * 0.25, sides: 18 }), INK, 0.0025)
    }
    const forehead = [-0.5, 0, 0.5].map((x): Place => [x * r, 0.12 * r, r])
    body.draw(
      'head',
      stroke(forehead, 0.3 * r, () => new THREE.Vector3(0, 0, 1)),
      mix(INK, main, 0.1),
      0.0025,
    )
  }
}

export function growBackParts(body: Sculpture, traits: Traits, frame: Frame): void {
  const { features, accent } = traits
  const { back } = frame
  // Takes 0 at the shoulders to 1 at the rump. The curve runs just above the skin, so its point is
  // brought down to the skin before anything grows there.
  const place = (t: number) => {
    const path = new THREE.CatmullRomCurve3(back.map(each => new THREE.Vector3(...each)))
    return body.skinAt('body', path.getPoint(t).toArray())
  }
  const count = features.spikes ?? 0
  for (let i = 0; i < count; i++) {
    // A single spike would divide zero by zero, so it gets 0. Three spikes get 0, 0.5 and 1, which
    // the next line moves to 0.08, 0.5 and 0.92, away from the ends of the back.
    const t = count > 1 ? i / (count - 1) : 0
    const { at, out } = place(0.08 + 0.84 * t)
    // The tallest spike would stand at 0.35, a little behind the shoulders. With three spikes the
    // heights are about 0.26, 0.28 and 0.23.
    const height = 0.3 * (1 - 0.35 * Math.abs(t - 0.35))
    const way = out.clone().multiplyScalar(height)
    // With a shell the spikes start above the skin, to stand out from the dome; otherwise they are
    // sunk in, so that no gap shows.
    const root = at.clone().addScaledVector(out, features.shell ? 0.06 : -0.04)
    body.hard(
      'body',
      shoot(root.toArray(), way.toArray(), [0.1, 0.085, 0.05, 0.002], {
        bend: [0, -0.03, -0.09],
        wide: [0, 0.3, 1],
        flat: 0.7,
        sides: 6,
        steps: 1,
      }),
      accent,
    )
  }
  if (features.crystal) {
    const ice = mix(accent, ICE, 0.5)
    for (let i = 0; i < 4; i++) {
      const { at, out } = place([0.1, 0.35, 0.6, 0.9][i]!)
      const size = 0.085 + 0.035 * (i % 2)
      const aside = (i % 2 ? 1 : -1) * 0.1
      // This moves `at` itself, which is not needed again. The crystal's middle ends up one `size`
      // away from the skin.
      const tall = at.addScaledVector(out, size)
      // The lean follows the skin, and the floor of 0.2 under `out.y` keeps it below about 79
      // degrees where the skin faces straight back. The index serves as a turn in radians, so that
      // neighbours look different.
      body.hard(
        'body',
        crystal(
          [tall.x + aside, tall.y, tall.z],
          [size, size * 2.4],
          [Math.atan2(out.z, Math.max(out.y, 0.2)), i, -aside * 3],
        ),
        mix(ice, 0xffffff, 0.15 * (i % 2)),
        { isLit: features.glow === true },
      )
    }
  }
  if (features.shell) growShell(body, traits, frame)
  if (features.mane) growMane(body, traits, frame)
}

/** A ruff of locks: upright behind the head of a quad, on the shoulders of the others. */
function growMane(
  body: Sculpture,
  { plan, features, accent }: Traits,
  { head: [, y, z], headRadius: r, bodyTop }: Frame,
): void {
  const colour = features.crest === 'flame' ? mix(accent, 0xffc060, 0.6) : accent
  const isLong = plan === 'quad'
  const locks = 10
  for (let i = 0; i < locks; i++) {
    // The half step puts the first lock at 18 degrees and the last at -18, so the top of the ring
    // falls between two locks.
    const angle = ((i + 0.5) / locks) * 2 * Math.PI
    const [right, up] = [Math.sin(angle), Math.cos(angle)]
    const size = 0.76 * r
    // For a quad the ring stands upright behind the head. For the others it lies flat, `up`
    // becomes the forward direction, and each root is brought to the skin of the shoulders.
    const root: Place = isLong
      ? [right * size, y - 0.1 * r + up * size, z - 0.6 * r]
      : body.skinAt('body', [right * 0.26, bodyTop - 0.12, up * 0.26]).at.toArray()
    const way: Place = isLong ? [right * 0.3, up * 0.3 - 0.03, -0.12] : [right * 0.26, -0.05, up * 0.26]
    // `wide` is square to the direction in which the lock points from the ring's middle, so the
    // flat locks lie side by side along the ring.
    const shape: Parameters<typeof shoot>[3] = {
      bend: [0, isLong ? -0.05 : -0.16, isLong ? -0.1 : 0],
      wide: isLong ? [up, -right, 0] : [up, 0, -right],
      flat: 0.6,
      sides: 6,
      steps: 1,
    }
    body.hard('body', shoot(root, way, [0.12, 0.16, 0.002], shape), i % 2 ? colour : times(colour, 0.9))
  }
}

/** A dome with a rim and bosses, on the back. */
function growShell(body: Sculpture, { plan, accent }: Traits, { back, lying }: Frame): void {
  // The middle entry of the back carries the shell: of five places, the third. The list must not
  // be empty.
  const { at, out } = body.skinAt('body', back[Math.floor(back.length / 2)]!)
  const lies = plan === 'quad' || plan === 'insect' || plan === 'serpent' || plan === 'fish'
  // Bodies that lie along the ground carry the dome level. On the others it leans back until its
  // top points away from the skin.
  const lean = lies ? 0 : Math.atan2(out.z, out.y)
  const [w, h, d] = lies ? [1.32 * lying, 1.22 * lying, 1.7 * lying] : [lying, 0.92 * lying, 1.12 * lying]
  // The middle is sunk 0.82 girths into the body. A lying body's dome is 1.22 high and so stands
  // out by 0.40, an upright one's by 0.10.
  const centre = at.addScaledVector(out, -0.82 * lying)
  const turn: Place = [lean, 0, 0]
  const place = matrix(...centre.toArray(), ...turn, w, h, d)
  const { points, triangles } = ball([0, 0, 0], 1, undefined, 18)
  // Points below 0.1 are raised to that height, which flattens the lower half into a floor. No
  // point is dropped, so the ball's triangles still fit.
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
    // The height comes from the unit sphere, so x and z must stay within its circle. For 0.5 and
    // 0.36 it is 0.79, and 0.97 of that sinks the boss slightly into the dome.
    const boss = new THREE.Vector3(x, Math.sqrt(1 - x * x - z * z) * 0.97, z).applyMatrix4(place)
    const tilt: Place = [lean + z * 0.7, 0, -x * 0.7]
    body.hard('body', ball(boss.toArray(), [size * w, 0.04, size * d], tilt, 7), times(accent, 0.72), {
      hasNoEdge: true,
    })
  }
}

/** Stripes and spots. */
export function paintMarkings(body: Sculpture, { plan, features, accent }: Traits, frame: Frame): void {
  const { pattern } = features
  if (!pattern) return
  const path = new THREE.CatmullRomCurve3(frame.back.map(each => new THREE.Vector3(...each)))
  const reach = frame.lying
  if (pattern === 'stripes') {
    // A serpent gets no stripes here, though it does get spots.
    if (plan === 'serpent') return
    for (const t of [0.18, 0.5, 0.82]) {
      const top = path.getPoint(t)
      const { at, out } = body.skinAt('body', top.toArray())
      const along = path.getTangent(t)
      const side = new THREE.Vector3().crossVectors(out, along).normalize()
      // The line drops with the square of the distance from the spine: by 0.31 of the reach at
      // 0.62 and by 0.8 at the ends. So it arches over the flanks instead of sticking out
      // sideways.
      const places = [-1, -0.62, 0, 0.62, 1].map((x): Place => {
        const p = at
          .clone()
          .addScaledVector(side, x * reach * 1.02)
          .addScaledVector(out, -(Math.abs(x) ** 2) * reach * 0.8)
        return p.toArray()
      })
      // A point inside the body, one reach below the spine. Facing away from it turns the stripe
      // outwards on the flanks as well as on top.
      const middle = at.clone().addScaledVector(out, -reach)
      body.draw(
        'body',
        stroke(places, 0.1, point => point.clone().sub(middle)),
        accent,
        0.014,
      )
    }
    return
  }
  for (let i = 0; i < 7; i++) {
    const t = 0.12 + (0.76 * i) / 6
    const { at, out } = body.skinAt('body', path.getPoint(t).toArray())
    const side = new THREE.Vector3().crossVectors(out, path.getTangent(t)).normalize()
    // A fixed scatter to both sides of the spine, so the same creature gets the same spots each
    // time.
    const x = [0, 0.6, -0.55, 0.15, -0.7, 0.65, -0.1][i]!
    const near = at.addScaledVector(side, x * reach).addScaledVector(out, -x * x * reach * 0.5)
    const size = 0.065 + 0.02 * (i % 3)
    // The sideways step leaves the skin, so the spot is looked up once more to get its true place
    // and direction.
    body.draw('body', blot(body.skinAt('body', near.toArray()), [size, size], { sides: 10 }), accent, 0.012)
  }
}
