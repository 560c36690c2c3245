/** Turns the camera to those who talk with the player, so that both faces are in the picture, and back again. */
import { THREE } from '../../engine/three.ts'
import { type Body, frame, type Opening, openingOf } from '../framing.ts'
import type { World } from '../world.ts'
import type { Orbit } from './cameras.ts'
import type { Npc } from './npcs.ts'
import { angDiff } from './turning.ts'

/** A camera on its orbit; angles in radians, lengths in metres. */
export interface TalkView extends Pick<Orbit, 'yaw' | 'pitch' | 'dist' | 'target'> {
  /** Who talks with the player now. */
  npc: Npc | null
  /** How far the camera has gone there, from 0 to 1. */
  share: number
}

export const newTalkView = (): TalkView => ({
  npc: null,
  share: 0,
  yaw: 0,
  // low enough to see under hats
  pitch: 0.26,
  dist: 6,
  target: new THREE.Vector3(),
})

const EARSHOT = 7
const NEAREST = 4
const PERSON = { r: 0.4, h: 1.85 }
/** Seconds in which the camera gets there, and back. */
const COMES = 0.7
const GOES = 0.5
/** Radians between the line from one to the other and the line of sight, the best first. */
const ASIDE = [1.05, -1.05, 0.75, -0.75, 1.35, -1.35] as const
/** How much worse a view is for a turn by one radian, for each place in that list, and for what hides a face. */
const COST = { turn: 0.5, place: 0.1, hidden: 1 }
const FACE = 1.5
/** Metres to the line of sight, for people and for a creature that may be large. */
const ELBOW_ROOM = 0.5
const COMPANION = 1

const one: Body = { x: 0, y: 0, z: 0, ...PERSON }
const other: Body = { ...one }
const pair = [one, other] as const
const opening: Opening = { left: 0, right: 0, bottom: 0, top: 0 }
const eye = new THREE.Vector3()
const way = new THREE.Vector3()

export function updateTalkView(world: World, dt: number): void {
  const { talk } = world.cam
  const npc = partnerOf(world)
  if (npc) {
    stand(one, world.player!.root)
    stand(other, npc.ch.root)
    if (npc !== talk.npc) talk.yaw = yawFor(world, npc)
    look(world, talk.yaw)
    const { target, pitch, yaw } = talk
    way.set(-Math.sin(yaw) * Math.cos(pitch), -Math.sin(pitch), -Math.cos(yaw) * Math.cos(pitch))
    const ahead = target
      .set((one.x + other.x) / 2, (one.y + other.y) / 2 + 1, (one.z + other.z) / 2)
      .sub(eye)
      .dot(way)
    target.copy(eye).addScaledVector(way, ahead)
    talk.dist = Math.max(NEAREST, ahead)
  }
  talk.npc = npc
  talk.share = Math.min(1, Math.max(0, talk.share + (npc ? dt / COMES : -dt / GOES)))
}

function stand(body: Body, { position: { x, y, z } }: THREE.Object3D): void {
  body.x = x
  body.y = y
  body.z = z
}

/** The closest of those who have turned to the player. */
function partnerOf({ npcs, player, game }: World): Npc | null {
  if (game.busy === 0) return null
  let closest: Npc | null = null
  let least = EARSHOT
  for (const npc of npcs) {
    const away = npc.ch.root.position.distanceTo(player!.root.position)
    if (!npc.facePlayer || away >= least) continue
    closest = npc
    least = away
  }
  return closest
}

/** Sets `eye` to where both can be seen from head to foot, above the words. */
function look({ cam, camera, game }: World, yaw: number): void {
  openingOf(camera.projectionMatrix.elements, game.ui.covered(), opening)
  frame(pair, opening, yaw, cam.talk.pitch, eye)
}

/** From the side, where one sees two faces and not a head before the other; the player's own view turns little. */
function yawFor(world: World, npc: Npc): number {
  const line = Math.atan2(one.x - other.x, one.z - other.z)
  let best = line
  let least = Number.POSITIVE_INFINITY
  for (const [place, aside] of ASIDE.entries()) {
    const yaw = line + aside
    look(world, yaw)
    const turn = Math.abs(angDiff(yaw, world.cam.yaw))
    const cost = COST.turn * turn + COST.place * place + COST.hidden * hidden(world, npc)
    if (cost >= least) continue
    best = yaw
    least = cost
  }
  return best
}

/** How much is before the two that doesn't dissolve: people, creatures and hills. */
function hidden(world: World, npc: Npc): number {
  const { npcs, follower, wild } = world
  let count = 0
  for (const body of pair) {
    way.set(body.x, body.y + FACE, body.z)
    for (const { ch } of npcs) if (ch !== npc.ch && isBefore(way, ch.root, ELBOW_ROOM)) count++
    for (const { c } of wild) if (isBefore(way, c.root, ELBOW_ROOM)) count++
    if (follower && isBefore(way, follower.c.root, COMPANION)) count++
    for (let share = 0.1; share < 1; share += 0.2) {
      const x = eye.x + (way.x - eye.x) * share
      const z = eye.z + (way.z - eye.z) * share
      if (world.height(x, z) > eye.y + (way.y - eye.y) * share) count++
    }
  }
  return count
}

/** Whether it stands within `r` metres of the line from the eye to the face. */
function isBefore(face: THREE.Vector3, { position }: THREE.Object3D, r: number): boolean {
  const [dx, dz] = [face.x - eye.x, face.z - eye.z]
  const [x, z] = [position.x - eye.x, position.z - eye.z]
  const along = (x * dx + z * dz) / (dx * dx + dz * dz)
  return along > 0 && along < 1 && Math.hypot(x - along * dx, z - along * dz) < r
}
