/** Battles on the very spot in the open world where they began. */
import { globalUniforms } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import { BLOCK, WATER } from '../../logic/walkgrid.ts'
import type { BattleScene } from './base.ts'
import type { BattleRequest } from './request.ts'
import { creatureSpot, opponentSpot, TRAINER_SPOTS } from './spots.ts'
import { emptyStage } from './stage.ts'

/** Above the water's surface, in metres, so that no wave covers a foot. */
const AFLOAT = 0.02
/** Metres from the player in which the opponent is looked for, and beyond which it gives a direction. */
const OPPONENT_NEAR = 16
const TOO_CLOSE = 0.5
/** Metres around the middle of the stage that belong to the battle alone. */
const CLEARED = { wild: 14, people: 13 }
/** Metres around the middle in which tall grass would hide small creatures. */
const TRODDEN = 15
/** From the player's corner of the stage to the opponent's, seen from the stage's own direction. */
const ACROSS = 0.75 * Math.PI

const place = new THREE.Vector3()

export function buildWorldStage(scene: BattleScene, request: BattleRequest): void {
  const { world } = scene.game
  const { scene: land, player, mount, follower } = world
  if (!player) throw new Error('Nobody is there to fight.')
  const root = emptyStage(scene)
  scene.inWorld = true
  scene.mounted = mount !== null

  const heading = clearHeading(scene, request, headingTo(scene, request))
  root.rotation.y = heading - ACROSS
  const [x, z] = TRAINER_SPOTS[0]
  root.position.copy(player.root.position).sub(place.set(x, 0, z).applyEuler(root.rotation))
  root.position.y = groundY(scene, root.position.x, root.position.z)
  land.add(root)
  // others ask for the floor before the first frame
  root.updateWorldMatrix(true, true)

  globalUniforms.uTrodden.value.set(root.position.x, root.position.z, TRODDEN)
  clearStage(scene, request)
  if (!scene.mounted) hide(scene, player.root, follower?.c.root)
  else for (const figure of [player, follower?.c]) if (figure) figure.root.rotation.y = heading
}

/** The direction from the player to the opponent. */
function headingTo({ game }: BattleScene, request: BattleRequest): number {
  const { position, rotation } = game.world.player!.root
  const anchor = request.anchor ?? opponentNear(game.world, request)
  if (!anchor) return rotation.y
  const dx = anchor.x - position.x
  const dz = anchor.z - position.z
  return Math.hypot(dx, dz) > TOO_CLOSE ? Math.atan2(dx, dz) : rotation.y
}

function opponentNear({ npcs, player }: BattleScene['game']['world'], request: BattleRequest) {
  const { kind, trainerName: name, trainerTitle: title } = request
  if (kind === 'wild' || !name) return undefined
  const opponent = npcs.find(
    npc =>
      (npc.name === name || npc.name === `${title} ${name}`) &&
      npc.ch.root.visible &&
      apart(npc.ch.root, player!.root.position) < OPPONENT_NEAR,
  )
  return opponent?.ch.root.position
}

const apart = ({ position }: THREE.Object3D, { x, z }: { x: number; z: number }) =>
  Math.hypot(position.x - x, position.z - z)

/** Radians by which the stage is turned at a time until nobody has to stand in a tree or in a wall. */
const TURN = Math.PI / 10
/** Metres around a creature that should be free, and between the points that are looked at: no signpost is thinner. */
const ELBOW_ROOM = 1.6
const GRID = 0.8
/** How much worse a place is for each point that is taken, or wet. */
const COST = { taken: 0.4, wet: 0.2 }

function clearHeading(scene: BattleScene, request: BattleRequest, wanted: number): number {
  let best = wanted
  let least = Number.POSITIVE_INFINITY
  for (let i = 0; i < 20 && least > 0; i++) {
    const steps = (i % 2 ? 1 : -1) * Math.ceil(i / 2)
    const heading = wanted + steps * TURN
    // a small turn is worth it for a single branch
    const cost = crowding(scene, request, heading) + slope(scene, heading) + 0.3 * Math.abs(steps)
    if (cost >= least) continue
    best = heading
    least = cost
  }
  return best
}

/** How much worse a place is for each metre by which one of the two looks down on the other. */
const SLOPE = 0.6

function slope(scene: BattleScene, heading: number): number {
  const { position } = scene.game.world.player!.root
  const [fromX, fromZ] = TRAINER_SPOTS[0]
  const [own, foe] = ([0, 1] as const).map(side => {
    place.copy(creatureSpot(false, side, 0)).sub(new THREE.Vector3(fromX, 0, fromZ))
    place.applyAxisAngle(THREE.Object3D.DEFAULT_UP, heading - ACROSS).add(position)
    return groundY(scene, place.x, place.z)
  })
  return SLOPE * Math.abs(own! - foe!)
}

/** How much around the fighters is taken, or wet for somebody who came on foot. */
function crowding(scene: BattleScene, { kind, format }: BattleRequest, heading: number): number {
  const { game, mounted, camera } = scene
  const { current, player, mount } = game.world
  if (current?.type !== 'region') return 0
  const pairs = format === 'double'
  const spots = ([0, 1] as const).flatMap(side => [0, 1].map(slot => creatureSpot(pairs, side, slot)))
  const [x, z] = opponentSpot(pairs, camera.aspect < 1)
  if (kind === 'trainer') spots.push(new THREE.Vector3(x, 0, z))
  const [fromX, fromZ] = TRAINER_SPOTS[0]
  const onWater = mounted && mount?.mode === 'surf'
  let taken = 0
  for (const spot of spots) {
    place.set(spot.x - fromX, 0, spot.z - fromZ).applyAxisAngle(THREE.Object3D.DEFAULT_UP, heading - ACROSS)
    place.add(player!.root.position)
    for (let dx = -ELBOW_ROOM; dx <= ELBOW_ROOM; dx += GRID) {
      for (let dz = -ELBOW_ROOM; dz <= ELBOW_ROOM; dz += GRID) {
        const ground = current.map.grid.at(place.x + dx, place.z + dz)
        if (ground === BLOCK) taken += COST.taken
        else if (ground === WATER && !onWater) taken += COST.wet
      }
    }
  }
  return taken
}

function clearStage(scene: BattleScene, { wildRef }: BattleRequest): void {
  const { world, coop } = scene.game
  const { wild, npcs, extras } = world
  const { position } = scene.root
  if (wildRef) hide(scene, wildRef.c.root)
  for (const { c } of wild) if (apart(c.root, position) < CLEARED.wild) hide(scene, c.root)
  for (const { root } of extras) if (apart(root, position) < CLEARED.wild) hide(scene, root)
  for (const { ch } of npcs) if (apart(ch.root, position) < CLEARED.people) hide(scene, ch.root)
  // a friend who explores with the player walks on meanwhile, and is shown again wherever that leads
  if (coop?.ghost) coop.ghost.root.visible = false
}

/** Until the battle is over. */
function hide({ hidden }: BattleScene, ...objects: (THREE.Object3D | undefined)[]): void {
  for (const object of objects) {
    if (!object?.visible) continue
    object.visible = false
    hidden.push(object)
  }
}

/** In world coordinates; water counts as ground. */
export function groundY({ game }: BattleScene, x: number, z: number): number {
  const ground = game.world.height(x, z)
  const water = game.world.waterAt(x, z)
  return water !== null && water > ground ? water + AFLOAT : ground
}

/** In stage coordinates. */
export function floorAt(scene: BattleScene, x: number, z: number): number {
  if (!scene.inWorld) return 0
  const { root } = scene
  root.localToWorld(place.set(x, 0, z))
  return groundY(scene, place.x, place.z) - root.position.y
}

/** A copy of the point at that height above the floor. */
export function up(scene: BattleScene, { x, z }: THREE.Vector3, height: number): THREE.Vector3 {
  return new THREE.Vector3(x, floorAt(scene, x, z) + height, z)
}
