/** The round map: the land around the player, north up. */
import { CAVES, VILLAGES } from './data/places.ts'
import { REGIONS } from './data/regions.ts'
import { $ } from './shell.ts'
import { game } from './state.ts'

const SIZE = 150
const MIDDLE = SIZE / 2
/** Pixels for each metre. */
const SCALE = 1.13

export function drawMinimap(): void {
  const context = ($('minimap') as HTMLCanvasElement).getContext('2d')
  if (!context) return
  const dot = (x: number, y: number, r: number, color: string) => {
    context.beginPath()
    context.arc(x, y, r, 0, 2 * Math.PI)
    context.fillStyle = color
    context.fill()
  }

  context.clearRect(0, 0, SIZE, SIZE)
  context.save()
  context.beginPath()
  context.arc(MIDDLE, MIDDLE, 72, 0, 2 * Math.PI)
  context.clip()
  context.fillStyle = game.cave ? '#374759' : '#65a575'
  context.fillRect(0, 0, SIZE, SIZE)
  if (game.cave) {
    context.strokeStyle = '#d1d5cf'
    context.lineWidth = 1
    context.strokeRect(11, 11, 128, 128)
  } else drawLand(context, dot)
  context.restore()

  dot(MIDDLE, MIDDLE, 7, '#f95a49')
  context.lineWidth = 2
  context.strokeStyle = '#fff'
  context.stroke()
  context.font = 'bold 13px sans-serif'
  context.fillStyle = '#fff'
  context.fillText('N', 71, 12)
}

function drawLand(
  context: CanvasRenderingContext2D,
  dot: (x: number, y: number, r: number, color: string) => void,
): void {
  const { player, save } = game
  const px = (x: number) => MIDDLE + (x - player.x) * SCALE
  const py = (z: number) => MIDDLE + (z - player.z) * SCALE
  context.lineWidth = 10
  context.strokeStyle = '#d4c291'
  context.beginPath()
  context.moveTo(px(0), py(-60))
  context.lineTo(px(0), py(60))
  context.moveTo(px(-60), py(-18))
  context.lineTo(px(60), py(-18))
  context.stroke()
  context.fillStyle = '#fff5cb'
  for (const { x, z } of VILLAGES) context.fillRect(px(x) - 4, py(z) - 4, 8, 8)
  for (const { x, z } of CAVES) dot(px(x), py(z), 5, '#8d86be')
  for (const { id, x, z } of REGIONS) dot(px(x), py(z), 4, id < save.badges ? '#f7cf70' : '#e7eeee')
}
