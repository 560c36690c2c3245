/** Draws a region from above: the minimap and the map of the pause menu share it. */
import { DISPLAY_FONT } from '../core/display-font.ts'
import { own } from '../core/lookup.ts'
import { REGIONS, SUMMIT } from '../data/regions.ts'
import { HALF, type Layout } from '../logic/layout.ts'
import { MARK_STYLE, type MapMark, type MarkKind, regionMarks } from '../logic/marks.ts'
import { questById, questState } from '../logic/progress.ts'
import type { Game } from './game.ts'
import { h } from './ui.ts'

type Context = CanvasRenderingContext2D
type Point = readonly [x: number, y: number]
/** From metres of the region to the context's current frame. */
export type Mapping = (x: number, z: number) => Point

export const MEADOW = '#5a9a5a'
export const GOAL = '#ffd35a'
const WATER = '#4a8ad0'
const LAVA = '#ff6a2a'
const ROAD = '#e8d8a8'
const TALL_GRASS = '#2f6a3a'
const EDGE = '#1b2030'
const PLAYER = '#ff5a4a'

/** Metres of sea that are drawn beyond the shore. */
const SEA = 300

const BUILDINGS: Readonly<Record<string, string>> = {
  heal: '#e0566e',
  shop: '#3f7fc4',
  arena: '#f5cd77',
  lab: '#ffffff',
  pavilion: '#f5cd77',
  station: '#7d4fa3',
  league: '#ffd27a',
}
const HOUSE = '#c89a6a'

/** `scale` is in pixels for each metre, `building` in pixels. */
export function paintLayout(
  context: Context,
  layout: Layout,
  map: Mapping,
  scale: number,
  building = 6,
): void {
  context.lineJoin = 'round'
  context.lineCap = 'butt'
  for (const water of layout.water) paintWater(context, water, map, scale)

  context.strokeStyle = ROAD
  context.lineCap = 'round'
  for (const { pts, width } of layout.roads) paintCourse(context, pts, map, width * scale * 0.8)

  context.fillStyle = TALL_GRASS
  for (const { x, z, rx, rz } of layout.grass) paintEllipse(context, map(x, z), rx * scale, rz * scale)

  for (const { kind, x, z } of layout.buildings) {
    const [left, top] = map(x, z)
    context.fillStyle = own(BUILDINGS, kind) ?? HOUSE
    context.fillRect(left - building / 2, top - building / 2, building, building)
  }
}

function paintWater(context: Context, water: Layout['water'][number], map: Mapping, scale: number): void {
  context.fillStyle = WATER
  switch (water.kind) {
    case 'lake':
    case 'ice':
      paintEllipse(context, map(water.cx, water.cz), water.rx * scale, water.rz * scale)
      break
    case 'river':
    case 'lava':
      context.strokeStyle = water.kind === 'lava' ? LAVA : WATER
      paintCourse(context, water.pts, map, water.width * scale)
      break
    case 'bay':
      paintEllipse(context, map(water.cx, water.cz), water.r * scale, water.r * scale)
      break
    case 'sea': {
      const [left] = map(water.side > 0 ? water.line : -water.line - SEA, 0)
      context.fillRect(left, -2000, SEA * scale, 4000)
      break
    }
    case 'clouds':
      break
    default:
      water satisfies never
  }
}

function paintEllipse(context: Context, [x, y]: Point, rx: number, ry: number): void {
  context.beginPath()
  context.ellipse(x, y, rx, ry, 0, 0, 2 * Math.PI)
  context.fill()
}

function paintCourse(context: Context, points: readonly Point[], map: Mapping, width: number): void {
  context.lineWidth = width
  context.beginPath()
  for (const [x, z] of points) context.lineTo(...map(x, z))
  context.stroke()
}

/** Everything that waits in the current region, with the people who give or take quests. */
export function adventureMarks(game: Pick<Game, 'save' | 'world'>): MapMark[] {
  const { save, world } = game
  const { current } = world
  if (current?.type !== 'region') return []
  const marks = regionMarks(save, current.layout, current.region)
  for (const npc of world.npcs) {
    const quest = questById(questOf(npc, current.region))
    if (!quest) continue
    const { status } = questState(save, quest)
    if (status !== 'new' && status !== 'ready') continue
    const { x, z } = npc.ch.root.position
    const kind = status === 'new' ? 'questNew' : 'questReady'
    marks.push({ kind, x, z, label: `${quest.giver}: ${quest.title}`, beacon: false })
  }
  return marks
}

function questOf({ talk, quest, data }: Game['world']['npcs'][number], region: number): string {
  if (talk === 'giver') return quest ?? ''
  if (talk !== 'resident') return ''
  return REGIONS[region]?.quests.find(({ giver }) => giver === data?.name)?.id ?? ''
}

/** `upright` turns the glyph back on a map that is turned. */
export function drawMark(
  context: Context,
  x: number,
  y: number,
  kind: MarkKind,
  radius = 6.5,
  upright = 0,
): void {
  const style = own(MARK_STYLE, kind)
  if (!style) return
  context.save()
  context.translate(x, y)
  context.rotate(upright)
  context.fillStyle = style.color
  context.strokeStyle = EDGE
  context.lineWidth = 2
  context.beginPath()
  context.arc(0, 0, radius, 0, 2 * Math.PI)
  context.fill()
  context.stroke()
  context.fillStyle = EDGE
  context.font = `bold ${Math.round(radius * 1.45)}px ${DISPLAY_FONT}`
  context.textAlign = 'center'
  context.textBaseline = 'middle'
  context.fillText(style.glyph, 0, radius * 0.08)
  context.restore()
}

/** The context's origin is where the player stands. */
export function drawPlayer(context: Context, outline: readonly Point[], angle: number): void {
  context.save()
  context.rotate(angle)
  context.beginPath()
  for (const point of outline) context.lineTo(...point)
  context.closePath()
  context.fillStyle = PLAYER
  context.fill()
  context.strokeStyle = '#fff'
  context.lineWidth = 2
  context.lineJoin = 'round'
  context.stroke()
  context.restore()
}

const SIZE = 300
const ARROW: readonly Point[] = [
  [0, -8],
  [5.5, 6],
  [0, 3],
  [-5.5, 6],
]

/** The map tab's block about the current region; null where there is no such map. */
export function regionMapPanel(game: Pick<Game, 'save' | 'world' | 'objectiveTarget'>): HTMLElement | null {
  const { current } = game.world
  if (current?.type !== 'region' || current.region === SUMMIT) return null
  const marks = adventureMarks(game)
  const canvas = h('canvas.regionmap', { width: 2 * SIZE, height: 2 * SIZE })
  const context = canvas.getContext('2d')
  if (context) paintRegion(context, game, current.layout, marks)
  return h('section.region', null, [
    h('h3', null, `🗺 ${REGIONS[current.region]!.name} – Gebietskarte`),
    h('div.sheet', null, [
      h('button.map.focusable', { type: 'button', 'aria-label': 'Gebietskarte' }, canvas),
      legend(marks, game.objectiveTarget() !== null),
    ]),
  ])
}

function paintRegion(
  context: Context,
  game: Pick<Game, 'world' | 'objectiveTarget'>,
  layout: Layout,
  marks: readonly MapMark[],
): void {
  const scale = SIZE / (2 * HALF)
  const map: Mapping = (x, z) => [(x + HALF) * scale, (z + HALF) * scale]
  context.scale(2, 2)
  context.fillStyle = MEADOW
  context.fillRect(0, 0, SIZE, SIZE)
  paintLayout(context, layout, map, scale, 5)

  const goal = game.objectiveTarget()
  if (goal) {
    context.beginPath()
    context.arc(...map(goal.x, goal.z), 11, 0, 2 * Math.PI)
    context.strokeStyle = GOAL
    context.lineWidth = 3
    context.stroke()
  }
  for (const { x, z, kind } of marks) drawMark(context, ...map(x, z), kind, 6)

  const { player } = game.world
  if (!player) return
  const { position, rotation } = player.root
  context.translate(...map(position.x, position.z))
  drawPlayer(context, ARROW, Math.PI - rotation.y)
}

function legend(marks: readonly MapMark[], hasGoal: boolean): HTMLElement {
  const rows = new Map(marks.map(mark => [`${mark.kind} ${mark.label}`, mark]))
  if (rows.size === 0 && !hasGoal) {
    return h('p.legend', null, 'Alles erkundet! Keine offenen Ziele in dieser Region.')
  }
  const entry = ({ kind, label }: MapMark) => {
    const { color, glyph, name } = MARK_STYLE[kind]
    return h('li', null, [
      h('span.badge', { style: { background: color } }, glyph),
      h('span', null, [h('b', null, name), label !== name && [' ', h('span.muted', null, label)]]),
    ])
  }
  return h('ul.legend', null, [
    hasGoal &&
      h('li', null, [h('span.goal', { style: { 'border-color': GOAL } }), h('b', null, 'Dein Ziel')]),
    Array.from(rows.values(), entry),
  ])
}
