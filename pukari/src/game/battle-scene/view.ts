/** Finds the camera places that see what happens, and keeps it out of hills, trees and houses. */
import { THREE } from '../../engine/three.ts'
import { heightAt, type Layout, type TreeType } from '../../logic/layout.ts'
import type { BattleScene } from '../battle-scene.ts'
import type { CameraTarget } from './camera.ts'

/** An upright cylinder that hides what is behind it. */
interface Cover {
  x: number
  z: number
  r: number
  from: number
  top: number
}

/** Radius, foot and top of the crown of a tree of scale 1, in metres. */
const CROWNS: Readonly<Record<TreeType | 'bush', readonly [r: number, from: number, top: number]>> = {
  oak: [1.9, 2, 5.6],
  blossom: [2.1, 2.3, 4.5],
  pine: [1.6, 1.2, 7],
  snowpine: [1.6, 1.2, 7],
  palm: [2.4, 3, 4.9],
  mushroom: [1.8, 2, 3.7],
  dead: [0.8, 0, 4],
  willow: [2.6, 0.8, 4.5],
  giant: [2.4, 0, 24],
  acacia: [2.9, 3.2, 4.7],
  crystal: [1, 0, 4.2],
  cactus: [0.9, 0, 3.2],
  bush: [1.1, 0, 1.1],
}

/** In the middle of a town's plaza stands something different in each. */
const CENTRE = { r: 2.6, h: 4 }
const LAMP = { r: 0.7, h: 4 }

const covers = new WeakMap<Layout, Cover[]>()

function coversOf(layout: Layout): Cover[] {
  const known = covers.get(layout)
  if (known) return known
  const list = [...layout.trees.filter(({ hidden }) => !hidden), ...layout.bushes].map(
    ({ type, x, y, z, s }) => {
      const [r, from, top] = CROWNS[type]
      return { x, z, r: r * s, from: y + from * s, top: y + top * s }
    },
  )
  for (const { x, y, z, s } of layout.rocks) list.push({ x, z, r: s, from: y, top: y + 1.3 * s })
  for (const { kind, x, z } of layout.props) {
    const y = heightAt(layout, x, z)
    if (kind === 'lamp') list.push({ x, z, r: LAMP.r, from: y, top: y + LAMP.h })
    if (kind === 'fountain') list.push({ x, z, r: CENTRE.r, from: y, top: y + CENTRE.h })
  }
  list.push(...pennants(layout))
  covers.set(layout, list)
  return list
}

/** They hang from lamp to lamp around a plaza. */
function pennants(layout: Layout): Cover[] {
  const lamps = layout.props.filter(({ kind }) => kind === 'lamp')
  return lamps.flatMap((lamp, i) => {
    const next = lamps[(i + 1) % lamps.length]!
    const [y, y1] = [lamp, next].map(({ x, z }) => heightAt(layout, x, z)) as [number, number]
    const pieces = Math.ceil(Math.hypot(next.x - lamp.x, next.z - lamp.z))
    return Array.from({ length: pieces }, (_, k) => {
      const t = k / pieces
      const top = y + (y1 - y) * t + 3.4 - 0.9 * Math.sin(Math.PI * t)
      const [x, z] = [lamp.x + (next.x - lamp.x) * t, lamp.z + (next.z - lamp.z) * t]
      return { x, z, r: 0.6, from: top - 0.7, top }
    })
  })
}

/** Radians to either side and metres of height by which the camera may leave its place, the nearest first. */
const TURNS = [0, 0.22, -0.22, 0.45, -0.45, 0.7, -0.7, 1, -1]
const LIFTS = [0, 1.5, 3]
/** How much worse a view is for a turn of 1, a metre of height, and a thing that it doesn't show. */
const COST = { turn: 0.6, lift: 0.12, subject: 2, creature: 1.2 }
/** Metres around the stage in which trees count. */
const NEAR = 26

/** Metres around the middle of a stage of its own that no tree or column reaches into. */
const OPEN = 13.6

/** Wings, ears and tails hide more than the body. */
const WINGS = 1.4
/** Metres from a creature's skin. */
const TOO_CLOSE = 1.2

/** Radians. */
const HALF_PICTURE = 0.6

const UP = new THREE.Vector3(0, 1, 0)
const eye = new THREE.Vector3()

/** The place nearest to the target's own that sees what happens, in stage coordinates. */
export function findView(scene: BattleScene, { pos, look }: CameraTarget): THREE.Vector3 {
  const { game, root, models, inWorld } = scene
  const near = coversAround(scene)
  const subject = root.localToWorld(look.clone())
  const wanted = root.localToWorld(pos.clone())
  const bodies = [...models.values()].map(({ base, scale }) => {
    const heart = base.clone().setY(base.y + 0.6 * scale)
    return { heart: root.localToWorld(heart), r: 0.75 * scale }
  })
  const creatures = bodies.filter(({ heart }) => isInPicture(heart, wanted, subject))

  let best = pos
  let least = Number.POSITIVE_INFINITY
  for (const lift of LIFTS) {
    for (const turn of TURNS) {
      let cost = COST.turn * Math.abs(turn) + COST.lift * lift
      if (cost >= least) continue
      const place = pos.clone().sub(look).applyAxisAngle(UP, turn).add(look)
      place.y += lift
      if (!inWorld) stayOnStage(place)
      root.localToWorld(eye.copy(place))
      if (inWorld) {
        eye.y = Math.max(eye.y, game.world.height(eye.x, eye.z) + LOWEST)
        if (!isSeen(scene, near, subject)) cost += COST.subject
        for (const { heart } of creatures) if (!isSeen(scene, near, heart)) cost += COST.creature
      }
      for (const { heart, r } of bodies) if (eye.distanceTo(heart) < r + TOO_CLOSE) cost += COST.subject
      for (const one of creatures) {
        for (const other of creatures) cost += COST.creature * hiddenBehind(one, other)
      }
      if (cost >= least) continue
      best = place
      least = cost
    }
  }
  return best
}

/** Roughly: nobody misses a creature that stands beside or behind the camera. */
function isInPicture(thing: THREE.Vector3, from: THREE.Vector3, subject: THREE.Vector3): boolean {
  return sight.subVectors(subject, from).angleTo(offset.subVectors(thing, from)) < HALF_PICTURE
}

/** Before the columns and trees of a stage of its own. */
export function stayOnStage(place: THREE.Vector3): void {
  const away = Math.hypot(place.x, place.z)
  if (away <= OPEN) return
  place.x *= OPEN / away
  place.z *= OPEN / away
}

function coversAround({ game, root, inWorld }: BattleScene): Cover[] {
  const { current } = game.world
  if (!inWorld || current?.type !== 'region') return []
  const { x, z } = root.position
  return coversOf(current.layout).filter(cover => Math.hypot(cover.x - x, cover.z - z) < NEAR + cover.r)
}

interface Body {
  heart: THREE.Vector3
  r: number
}

const sight = new THREE.Vector3()
const offset = new THREE.Vector3()

/** The share of `one` that `other` hides from the eye. */
function hiddenBehind(one: Body, other: Body): number {
  sight.subVectors(one.heart, eye)
  offset.subVectors(other.heart, eye)
  const along = offset.dot(sight) / sight.lengthSq()
  if (one === other || along <= 0 || along >= 1) return 0
  const between = offset.addScaledVector(sight, -along).length()
  // a creature behind looks smaller, as far away as the other
  const behind = one.r * along
  return Math.min(1, Math.max(0, (WINGS * other.r + behind - between) / (2 * behind)))
}

/** Metres between the points of a line of sight that are looked at. */
const STEP = 0.8
const point = new THREE.Vector3()

/** From `eye`. */
function isSeen({ game: { world } }: BattleScene, near: readonly Cover[], thing: THREE.Vector3): boolean {
  if (world.cameraObstruction(thing, eye.x, eye.y, eye.z) < 1) return false
  const steps = Math.ceil(eye.distanceTo(thing) / STEP)
  for (let i = 0; i < steps; i++) {
    const { x, y, z } = point.lerpVectors(eye, thing, i / steps)
    if (near.some(cover => covered(cover, x, y, z, 0))) return false
    if (i % 3 === 0 && world.height(x, z) > y) return false
  }
  return true
}

function covered({ x, z, r, from, top }: Cover, px: number, py: number, pz: number, margin: number): boolean {
  const dx = px - x
  const dz = pz - z
  const reach = r + margin
  return dx * dx + dz * dz < reach * reach && py > from - margin && py < top + margin
}

/** Metres to the ground and to leaves. */
const LOWEST = 0.9
const MARGIN = 0.5

/** Moves a camera that is on its way out of whatever it would go through; both points are in world coordinates. */
export function stayOutside(scene: BattleScene, camera: THREE.Vector3, look: THREE.Vector3): void {
  const { world } = scene.game
  if (world.current?.type === 'region') {
    for (const cover of coversOf(world.current.layout)) {
      if (covered(cover, camera.x, camera.y, camera.z, MARGIN)) pushOut(cover, camera)
    }
    const free = world.cameraObstruction(look, camera.x, camera.y, camera.z)
    if (free < 1) camera.lerp(look, 1 - free)
  }
  camera.y = Math.max(camera.y, scene.groundY(camera.x, camera.z) + LOWEST)
}

/** Over what is low, and around what is tall. */
function pushOut({ x, z, r, top }: Cover, camera: THREE.Vector3): void {
  const above = top + MARGIN - camera.y
  const dx = camera.x - x
  const dz = camera.z - z
  const away = Math.hypot(dx, dz) || 0.01
  const aside = r + MARGIN - away
  if (above < aside) {
    camera.y += above
    return
  }
  camera.x += (dx / away) * aside
  camera.z += (dz / away) * aside
}
