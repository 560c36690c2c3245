/** Takes what the world's camera sees now. */
import type { Game } from '../game.ts'
import { tint } from './filters.ts'

interface CaptureOptions {
  filter?: string
  frame?: boolean
  /** Pixels at most. */
  width?: number
}

const QUALITY = 0.86
const NAME = 'PUKARI'

/** Gives the photo's data address. */
export function capture(
  { renderer, world }: Pick<Game, 'renderer' | 'world'>,
  { filter = 'none', frame = true, width = 1280 }: CaptureOptions = {},
): string {
  renderer.render(world.scene, world.camera, world.current?.type === 'interior' ? 'indoor' : 'day')
  const { canvas } = renderer
  const photo = document.createElement('canvas')
  photo.width = Math.min(width, canvas.width)
  photo.height = Math.round((photo.width * canvas.height) / canvas.width)
  const pen = photo.getContext('2d')!
  const canFilter = 'filter' in pen
  if (canFilter) pen.filter = filter
  pen.drawImage(canvas, 0, 0, photo.width, photo.height)
  if (canFilter) pen.filter = 'none'
  else tint(pen, filter)
  if (frame) label(pen, photo)
  return photo.toDataURL('image/jpeg', QUALITY)
}

function label(pen: CanvasRenderingContext2D, { width, height }: HTMLCanvasElement): void {
  const side = Math.min(width, height)
  const pad = Math.round(0.035 * side)
  const size = Math.max(12, Math.round(0.032 * side))
  // the page's own also have the emoji that some systems lack
  const { fontFamily } = getComputedStyle(document.body)
  const place = document.querySelector('#hud .reg')?.textContent || 'Pukari'
  const line = `📷 ${place} · ${new Date().toLocaleDateString('de-DE')}`
  const [normal, heavy] = [`700 ${size}px ${fontFamily}`, `900 ${Math.round(1.15 * size)}px ${fontFamily}`]
  const measure = (text: string, font: string) => {
    pen.font = font
    return pen.measureText(text).width
  }
  const room = width - 2 * pad
  const bottom = height - pad
  const besides = measure(line, normal) + pad + measure(NAME, heavy) <= room
  const write = (text: string, x: number, y: number, colour: string) => {
    pen.fillStyle = 'rgb(0 0 0 / 35%)'
    pen.fillText(text, x + 2, y + 2, room)
    pen.fillStyle = colour
    pen.fillText(text, x, y, room)
  }
  pen.font = normal
  write(line, pad, bottom, '#ffffff')
  pen.font = heavy
  pen.textAlign = 'right'
  // upright photos have no room for both in one line
  write(NAME, width - pad, besides ? bottom : bottom - 1.5 * size, '#ffd34d')
}
