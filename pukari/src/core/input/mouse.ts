/** The mouse, which turns and moves the camera. */
import { type Controls, turnCamera, type Vector } from './controls.ts'

/** Radians per CSS pixel. */
const TURN: Vector = { x: 0.006, y: 0.004 }

/** Share by which one notch of the wheel moves the camera away. */
const ZOOM = 0.12

const LEFT_BUTTON = 0
const RIGHT_BUTTON = 2

/** Dragging over the play area turns the camera, the wheel zooms. */
export function bindMouse(
  page: Window,
  controls: Controls,
  isPlayArea: (target: EventTarget | null) => boolean,
) {
  let last: Vector | null = null
  const end = () => {
    last = null
  }

  page.addEventListener('pointerdown', event => {
    if (event.pointerType !== 'mouse' || !isPlayArea(event.target)) return
    if (event.button !== LEFT_BUTTON && event.button !== RIGHT_BUTTON) return
    last = { x: event.clientX, y: event.clientY }
  })
  page.addEventListener('pointermove', event => {
    if (!last || event.pointerType !== 'mouse') return
    turnCamera(controls, event.clientX - last.x, event.clientY - last.y, TURN)
    last = { x: event.clientX, y: event.clientY }
  })
  page.addEventListener('pointerup', end)
  page.addEventListener('pointercancel', end)
  page.addEventListener('blur', end)

  page.addEventListener('contextmenu', event => {
    if (isPlayArea(event.target)) event.preventDefault()
  })
  page.addEventListener(
    'wheel',
    event => {
      if (isPlayArea(event.target)) controls.camera.zoom += ZOOM * Math.sign(event.deltaY)
    },
    { passive: true },
  )
}
