/** Stripes, spots and other patterns on the skin. */
import { THREE } from '../three.ts'
import { blot, stroke } from './drawings.ts'
import type { Frame } from './frame.ts'
import type { Sculpture } from './sculpture.ts'
import type { Place } from './solids.ts'
import type { Traits } from './traits.ts'

export function paintMarkings(body: Sculpture, traits: Traits, frame: Frame): void {
  const { pattern } = traits.features
  if (pattern === 'spots') paintSpots(body, traits, frame)
  // a serpent's coils would tear them
  if (pattern === 'stripes' && traits.plan !== 'serpent') paintStripes(body, traits, frame)
}

/**
 * A smooth curve through the points of the back; callers walk it with t from 0 to 1.
 */
const pathAlong = ({ back }: Frame) =>
  new THREE.CatmullRomCurve3(back.map(each => new THREE.Vector3(...each)))

/** Across the back and down both sides. */
function paintStripes(body: Sculpture, { accent }: Traits, frame: Frame): void {
  const path = pathAlong(frame)
  const reach = frame.lying
  for (const t of [0.18, 0.5, 0.82]) {
    const { at, out } = body.skinAt('body', path.getPoint(t).toArray())
    // At right angles to both the skin's normal and the spine, so it points across the back.
    const side = new THREE.Vector3().crossVectors(out, path.getTangent(t)).normalize()
    const places = [-1, -0.62, 0, 0.62, 1].map((x): Place => {
      // The drop grows with the square of the distance, to bend the stripe round the body: about
      // 0.31 of the reach at 0.62, 0.8 at the ends.
      const down = 0.8 * x * x * reach
      return at
        .clone()
        .addScaledVector(side, x * reach)
        .addScaledVector(out, -down)
        .toArray()
    })
    // A point inside the body, from which the stroke's outward directions fan out.
    const middle = at.clone().addScaledVector(out, -reach)
    const stripe = stroke(places, 0.1, point => point.clone().sub(middle))
    body.draw('body', stripe, accent, 0.014)
  }
}

function paintSpots(body: Sculpture, { accent }: Traits, frame: Frame): void {
  const path = pathAlong(frame)
  const reach = frame.lying
  for (const [i, x] of [0, 0.6, -0.55, 0.15, -0.7, 0.65, -0.1].entries()) {
    // Seven spots spread evenly from 0.12 to 0.88 of the back, while x throws them to changing
    // sides.
    const t = 0.12 + (0.76 * i) / 6
    const { at, out } = body.skinAt('body', path.getPoint(t).toArray())
    const side = new THREE.Vector3().crossVectors(out, path.getTangent(t)).normalize()
    const near = at.addScaledVector(side, x * reach).addScaledVector(out, -0.5 * x * x * reach)
    const size = 0.065 + 0.02 * (i % 3)
    // The shifted point only roughly follows the body, so the skin is looked up once more there.
    body.draw('body', blot(body.skinAt('body', near.toArray()), [size, size], { sides: 10 }), accent, 0.012)
  }
}
