/** What grows from a creature's head beside its ears and crest. */
import { mix, times } from '../colour.ts'
import { THREE } from '../three.ts'
import { blot, stroke } from './drawings.ts'
import type { Frame } from './frame.ts'
import type { Sculpture } from './sculpture.ts'
import { ball, crystal, type Place, shoot } from './solids.ts'
import type { Traits } from './traits.ts'

/**
 * Builds fangs, gills, antennae, horns, a forehead gem and a dark mask onto a finished head. One
 * function chooses the parts from features, plan and stage, and hands each to a helper that
 * handles a single side or a single horn. The helpers find their roots on the skin of the head, so
 * its flesh must be there before they run. All of them scale with the head radius, and a side of 1
 * means +x, the creature's left.
 */
const BONE = 0xf5ead8
const INK = 0x2a2232

/**
 * Paired parts are made once for each side, while horns are counted one by one, so an odd number
 * is possible. The gem appears from the third stage on.
 */
export function growHeadParts(body: Sculpture, traits: Traits, { headRadius: r }: Frame): void {
  const { plan, stage, features } = traits
  for (const side of [-1, 1]) {
    if (features.fangs && plan !== 'bird') growFang(body, r, side)
    if (features.gills) growGills(body, traits, r, side)
    if (features.antennae) growAntenna(body, traits, r, side)
  }
  for (let i = 0; i < (features.horns ?? 0); i++) growHorn(body, traits, r, i)
  if (stage >= 3 && plan !== 'fish') setGem(body, traits, r)
  if (features.mask) paintMask(body, traits, r)
}

/** Where the head's skin is in a direction from its middle. */
const skinTowards = (body: Sculpture, r: number, [x, y, z]: Place): THREE.Vector3 =>
  body.skinAt('head', [1.5 * r * x, 1.5 * r * y, 1.5 * r * z]).at

function growFang(body: Sculpture, r: number, side: number): void {
  const { x, y, z } = skinTowards(body, r, [0.17 * side, -0.42, 0.9])
  // The root is moved up and back from the skin, so that the fang's base is hidden in the jaw.
  const root: Place = [x, y + 0.03 * r, z - 0.02 * r]
  const radii = [0.055 * r, 0.045 * r, 0.002]
  body.hard('head', shoot(root, [0, -0.2 * r, 0.03 * r], radii, { sides: 6, steps: 1 }), 0xffffff)
}

function growGills(body: Sculpture, { accent }: Traits, r: number, side: number): void {
  for (const height of [0.3, 0, -0.3]) {
    const root = skinTowards(body, r, [0.95 * side, height, -0.15]).toArray()
    // Each gill points slightly higher than it is rooted: 0.3 gives 0.34 and -0.3 gives -0.26.
    // Together they spread like a fan.
    const way: Place = [0.5 * r * side, (height + 0.04) * r, -0.12 * r]
    const shape = { bend: [0, 0.12 * r, 0], flat: 0.5, sides: 6, steps: 1 } as const
    body.hard('head', shoot(root, way, [0.07 * r, 0.11 * r, 0.08 * r, 0.02 * r], shape), accent)
  }
}

function growAntenna(body: Sculpture, { features, accent }: Traits, r: number, side: number): void {
  const root = skinTowards(body, r, [0.3 * side, 0.95, 0.15])
  const way: Place = [0.26 * r * side, 0.78 * r, 0.1 * r]
  const bend: Place = [0.14 * r * side, -0.1 * r, 0.22 * r]
  const stalk = shoot(root.toArray(), way, [0.045 * r, 0.035 * r, 0.035 * r], { bend, sides: 6 })
  body.hard('head', stalk, times(accent, 0.7))
  // `add` changes `root` itself, so the stalk above must have read it already. The sum is the end
  // of the stalk, where way and bend are both spent.
  const tip = root.add(new THREE.Vector3(...way)).add(new THREE.Vector3(...bend))
  const isLit = features.glow === true
  body.hard('head', ball(tip.toArray(), 0.12 * r, undefined, 8), isLit ? 0xfff6a0 : accent, { isLit })
}

/** The first pair stands in front of the ears, each further pair is shorter, farther back and farther out. */
function growHorn(body: Sculpture, { accent }: Traits, r: number, index: number): void {
  const side = index % 2 ? -1 : 1
  // Indices 0 and 1 make pair 0, 2 and 3 make pair 1. Even ones stand on the left.
  const pair = Math.floor(index / 2)
  const { x, y, z } = skinTowards(body, r, [
    side * (0.34 + 0.34 * pair),
    0.85 - 0.25 * pair,
    pair ? -0.45 : 0.28,
  ])
  // The pairs measure 0.85, 0.63, 0.41 and 0.19 r, so lengths are positive up to index 7.
  const length = (0.85 - 0.22 * pair) * r
  const way: Place = [side * (0.35 + 0.3 * pair) * length, 0.75 * length, -0.25 * length]
  // Setting the root back by 12% of the way sinks the base into the skull.
  const root: Place = [x - 0.12 * way[0], y - 0.12 * way[1], z]
  const horn = shoot(root, way, [0.15 * r, 0.13 * r, 0.09 * r, 0.002], {
    bend: [-0.1 * length * side, 0.2 * length, -0.25 * length],
    steps: 1,
    sides: 7,
  })
  body.hard('head', horn, mix(accent, BONE, 0.5))
}

function setGem(body: Sculpture, { typeColour }: Traits, r: number): void {
  const place = skinTowards(body, r, [0, 0.56, 0.85]).toArray()
  const gem = crystal(place, [0.1 * r, 0.17 * r], [-0.5, 0, 0])
  body.hard('head', gem, mix(typeColour, 0xffffff, 0.35), { isLit: true })
}

/** A dark band over both eyes, below their drawing. */
function paintMask(body: Sculpture, { design, main }: Traits, r: number): void {
  // Half the height of the lowest eye layer, so that the eyes are seen above the mask.
  const lift = 0.0025
  for (const side of [-1, 1]) {
    // The width of the head counts here as it does for the eyes, so the mask stays around them on
    // broad and narrow heads.
    const eye = body.skinAt('head', [0.46 * r * side * design.head[0], 0.08 * r, 0.9 * r])
    body.draw('head', blot(eye, [0.42 * r, 0.3 * r], { roll: 0.25 * side, sides: 18 }), INK, lift)
  }
  const forehead = [-0.5, 0, 0.5].map((x): Place => [x * r, 0.12 * r, r])
  // The stroke runs across the head and faces forward, so its width of 0.3 r is measured up and
  // down. It joins the two ovals.
  const bridge = stroke(forehead, 0.3 * r, () => new THREE.Vector3(0, 0, 1))
  body.draw('head', bridge, mix(INK, main, 0.1), lift)
}
