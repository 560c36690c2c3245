/** Takes what the world's camera sees now. */
import type { Game } from '../game.ts'

interface CaptureOptions {
  filter?: string
  frame?: boolean
  /** Pixels at most. */
  width?: number
}

const QUALITY = 0.86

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
  // some browsers draw without filters
  if (filter !== 'none' && 'filter' in pen) pen.filter = filter
  pen.drawImage(canvas, 0, 0, photo.width, photo.height)
  if ('filter' in pen) pen.filter = 'none'
  if (frame) label(pen, photo)
  return photo.toDataURL('image/jpeg', QUALITY)
}

function label(pen: CanvasRenderingContext2D, { width, height }: HTMLCanvasElement): void {
  // both ends of the line fit into upright photos, too
  const side = Math.min(width, height)
  const pad = Math.round(0.035 * side)
  const size = Math.max(12, Math.round(0.032 * side))
  const place = document.querySelector('#hud .reg')?.textContent || 'Pukari'
  const write = (text: string, x: number, colour: string) => {
    pen.fillStyle = 'rgb(0 0 0 / 35%)'
    pen.fillText(text, x + 2, height - pad + 2)
    pen.fillStyle = colour
    pen.fillText(text, x, height - pad)
  }
  pen.font = `700 ${size}px system-ui, sans-serif`
  write(`📷 ${place} · ${new Date().toLocaleDateString('de-DE')}`, pad, '#ffffff')
  pen.font = `900 ${Math.round(1.15 * size)}px system-ui, sans-serif`
  pen.textAlign = 'right'
  write('PUKARI', width - pad, '#ffd34d')
}
