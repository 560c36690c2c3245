/** A name that floats above somebody's head and always faces the camera. */
import { EMOJI_FONT } from '../core/display-font.ts'
import { THREE } from '../engine/three.ts'

/** Pixels. */
const WIDTH = 256
const HEIGHT = 64
const PILL = { most: 250, around: 34, height: 48, top: 8, corner: 24 }

export function nameTag(text: string): THREE.Sprite {
  const canvas = document.createElement('canvas')
  canvas.width = WIDTH
  canvas.height = HEIGHT
  paint(canvas.getContext('2d')!, text)
  const map = new THREE.CanvasTexture(canvas)
  const tag = new THREE.Sprite(new THREE.SpriteMaterial({ map, transparent: true, depthTest: false }))
  tag.scale.set(1.8, 0.45, 1)
  tag.renderOrder = 10
  return tag
}

function paint(pen: CanvasRenderingContext2D, text: string): void {
  const { most, around, height, top, corner } = PILL
  pen.font = `bold 30px system-ui, sans-serif, ${EMOJI_FONT}`
  pen.textAlign = 'center'
  pen.textBaseline = 'middle'
  const width = Math.min(most, pen.measureText(text).width + around)
  const left = (WIDTH - width) / 2
  pen.fillStyle = 'rgba(20,30,60,0.78)'
  pen.beginPath()
  if ('roundRect' in pen) pen.roundRect(left, top, width, height, corner)
  else (pen as CanvasRenderingContext2D).rect(left, top, width, height)
  pen.fill()
  pen.fillStyle = '#fff'
  // long names are squeezed into the pill
  pen.fillText(text, WIDTH / 2, 33, most - around / 2)
}
