/** The round map in the corner: the player in its middle, the camera's view at its top. */
import type { Game, Place } from '../game.ts'
import { adventureMarks, drawMark, drawPlayer, GOAL, MEADOW, paintLayout } from '../regionmap.ts'
import { h } from '../ui.ts'

type Context = CanvasRenderingContext2D
type Room = Extract<Place, { type: 'interior' }>
type Region = Extract<Place, { type: 'region' }>

const SIZE = 160
const RADIUS = SIZE / 2
/** Pixels for each metre. */
const INDOORS = 4.2
const OUTDOORS = 1.25
/** Pixels from the middle at which things beyond the rim are pinned. */
const MARK_RIM = 71
const GOAL_RIM = 70

/** Whoever walks past them sees them soon enough. */
const ONLY_NEAR: readonly string[] = ['questNew', 'questReady', 'solved']

const ARROW = [
  [0, -9],
  [6, 7],
  [0, 3],
  [-6, 7],
] as const

export function createMinimap(): { el: HTMLElement; draw(game: Game): void } {
  const el = h('canvas#minimap', { width: SIZE, height: SIZE, 'aria-hidden': 'true' })
  const context = el.getContext('2d')
  return {
    el,
    draw(game) {
      const { current, player, cam } = game.world
      if (!context || !current || !player) return
      context.clearRect(0, 0, SIZE, SIZE)
      context.save()
      context.beginPath()
      context.arc(RADIUS, RADIUS, RADIUS, 0, 2 * Math.PI)
      context.clip()
      context.translate(RADIUS, RADIUS)
      context.rotate(cam.yaw)
      if (current.type === 'interior') drawRoom(context, player.root, current)
      else drawRegion(context, game, player.root, current)
      context.restore()

      context.save()
      context.translate(RADIUS, RADIUS)
      drawPlayer(context, ARROW, Math.PI - (player.root.rotation.y - cam.yaw))
      context.restore()
    },
  }
}

/** From the world to the frame whose origin is the player. */
const around =
  ({ position }: THREE.Object3D, scale: number) =>
  (x: number, z: number): [number, number] => [(x - position.x) * scale, (z - position.z) * scale]

function drawRoom(context: Context, player: THREE.Object3D, { interior }: Room): void {
  const { dark, w, d, exit } = interior
  const map = around(player, INDOORS)
  context.fillStyle = dark ? '#1a1f2a' : '#4a4f5a'
  // as wide as the turned canvas can be
  context.fillRect(-SIZE, -SIZE, 2 * SIZE, 2 * SIZE)
  context.fillStyle = dark ? '#3a4050' : '#d8d0c0'
  context.fillRect(...map(-w / 2, -d / 2), w * INDOORS, d * INDOORS)
  disc(context, map(exit.x, exit.z), 5)
}

function drawRegion(context: Context, game: Game, player: THREE.Object3D, { layout }: Region): void {
  const map = around(player, OUTDOORS)
  context.fillStyle = MEADOW
  context.fillRect(-SIZE, -SIZE, 2 * SIZE, 2 * SIZE)
  paintLayout(context, layout, map, OUTDOORS)
  for (const { x, z, kind } of adventureMarks(game)) {
    const at = map(x, z)
    if (ONLY_NEAR.includes(kind) && Math.hypot(...at) > MARK_RIM) continue
    drawMark(context, ...within(at, MARK_RIM), kind, 6, -game.world.cam.yaw)
  }
  const goal = game.objectiveTarget()
  if (goal) drawGoal(context, within(map(goal.x, goal.z), GOAL_RIM))
}

function drawGoal(context: Context, at: readonly [number, number]): void {
  for (const [colour, width] of [
    ['#2a2f3a', 5],
    [GOAL, 3],
  ] as const) {
    context.beginPath()
    context.arc(...at, 9, 0, 2 * Math.PI)
    context.strokeStyle = colour
    context.lineWidth = width
    context.stroke()
  }
  disc(context, at, 2.5)
}

function disc(context: Context, at: readonly [number, number], radius: number): void {
  context.beginPath()
  context.arc(...at, radius, 0, 2 * Math.PI)
  context.fillStyle = GOAL
  context.fill()
}

function within([x, y]: readonly [number, number], rim: number): [number, number] {
  const factor = Math.min(1, rim / Math.max(1, Math.hypot(x, y)))
  return [x * factor, y * factor]
}
