/** The free camera around the player, with filters and poses. */
import type { Game } from '../game.ts'
import { button, mainButton } from '../menus/parts.ts'
import type { Screen, UIInput } from '../screen.ts'
import { h } from '../ui.ts'
import { loadAlbum, openAlbum, showPhoto, storeAlbum } from './album.ts'
import { capture } from './capture.ts'
import { FILTERS } from './filters.ts'

const POSES = [
  { name: 'Stehen', clip: 'idle' },
  { name: 'Winken', clip: 'wave' },
  { name: 'Jubeln', clip: 'cheer' },
  { name: 'Werfen', clip: 'throw' },
] as const

/** Metres from the player's soles to the point that stays in the middle. */
const CHEST = 1.1
const FLASH = 420

/** Settles when the player has seen enough. */
export function openPhotoMode(game: Game): Promise<void> {
  const { ui, world, renderer, audio, input, hud } = game
  const { player, cam, follower } = world
  if (!world.current || !player) return Promise.resolve()
  const { canvas } = renderer
  let filter = 0
  let pose = 0
  let framed = true
  // riders stay in the saddle
  const atRest = world.mount ? 'ride' : 'idle'
  const home = player.root.position.clone()
  home.y += CHEST
  const facing = player.root.rotation.y
  const camera = {
    yaw: cam.yaw,
    pitch: Math.min(0.9, world.slope()),
    dist: Math.min(9, cam.dist || 8),
    target: cam.target.clone(),
    home,
  }
  world.photo = camera
  hud.show(false)

  const filterName = h('span.filter-name', { role: 'status' })
  const bar = h('div.photo-bar', null, [
    mainButton('📸 Foto', shoot, { 'data-autofocus': '' }),
    h('div.filter', null, [button('🎨 Filter', nextFilter), filterName]),
    button('🕺 Pose', nextPose),
    button('🖼 Rahmen', toggleFrame),
    button('🗂 Album', () => openAlbum(game)),
    button('✕ Ende', () => ui.pop(screen)),
  ])
  const fingers = new Map<number, PointerEvent>()
  const area = h('div.photo-area', {
    onpointerdown: hold,
    onpointermove: drag,
    onpointerup: release,
    onpointercancel: release,
    onwheel: zoom,
  })
  const help =
    input.lastDevice === 'touch'
      ? ['Ziehen: drehen', 'Zwei Finger: zoomen, verschieben']
      : [
          'Ziehen/rechter Stick: drehen',
          'Rad/ZL/ZR: zoomen',
          'Bewegen: verschieben',
          `${ui.hint('tabPrev')} ${ui.hint('tabNext')}: auswählen`,
        ]
  const el = h('div.screen.photo-mode', null, [area, h('p.photo-help', null, help.join(' · ')), bar])
  let leave = () => {}
  const closed = new Promise<void>(resolve => {
    leave = resolve
  })
  const screen: Screen = {
    el,
    onInput: pan,
    onBack: () => ui.pop(screen),
    onMenu: () => ui.pop(screen),
    onTab: stepAlong,
    onClose() {
      world.photo = null
      canvas.style.filter = ''
      player.hold(atRest)
      // or the next press would be for what lies behind them, such as the way out
      player.root.rotation.y = facing
      hud.show(true)
      leave()
    },
  }
  ui.push(screen)
  showFilter()
  return closed

  function showFilter(): void {
    const { name, css } = FILTERS[filter]!
    canvas.style.filter = css === 'none' ? '' : css
    filterName.textContent = name
  }

  function nextFilter(): void {
    filter = (filter + 1) % FILTERS.length
    showFilter()
  }

  function nextPose(): void {
    pose = (pose + 1) % POSES.length
    const { name, clip } = POSES[pose]!
    // nobody waves with their back to the camera
    const { x, z } = world.camera.position
    player!.root.rotation.y = Math.atan2(x - home.x, z - home.z)
    if (clip === 'idle') player!.hold(atRest)
    else player!.play(clip, 2.4)
    // a mount would jump through its rider
    if (!world.mount) follower?.c.play('happy', 1.5)
    ui.toast(name, '🕺')
  }

  function toggleFrame(): void {
    framed = !framed
    ui.toast(framed ? 'Rahmen an' : 'Rahmen aus', '🖼')
  }

  function shoot(): void {
    audio.sfx('item')
    const flash = h('div.flash')
    ui.root.append(flash)
    setTimeout(() => flash.remove(), FLASH)
    const src = capture(game, { filter: FILTERS[filter]!.css, frame: framed })
    if (!storeAlbum([{ src, t: Date.now() }, ...loadAlbum()])) {
      ui.toast('Album voll – Foto nur zum Speichern', '📷')
    }
    const { flags } = game.save
    flags['photos'] = Number(flags['photos'] ?? 0) + 1
    showPhoto(game, src)
  }

  function hold(event: PointerEvent): void {
    area.setPointerCapture(event.pointerId)
    // whoever comes down first is alone, even if nobody has heard of an earlier finger's end
    if (event.isPrimary) fingers.clear()
    fingers.set(event.pointerId, event)
  }

  function release({ pointerId }: PointerEvent): void {
    fingers.delete(pointerId)
  }

  /** One finger or the mouse turns the view; two change its distance, and shift it when they move together. */
  function drag(event: PointerEvent): void {
    const before = fingers.get(event.pointerId)
    if (!before) return
    const old = grip()
    fingers.set(event.pointerId, event)
    const now = grip()
    if (old && now) {
      camera.dist *= old.apart / now.apart
      // about as far as the fingers, wherever the camera stands
      const metres = camera.dist / innerHeight
      shift(metres * (old.x - now.x), metres * (old.y - now.y))
      return
    }
    camera.yaw -= 0.006 * (event.clientX - before.clientX)
    camera.pitch += 0.005 * (event.clientY - before.clientY)
  }

  /** How the first two fingers hold the picture: pixels between them, and their middle. */
  function grip(): { apart: number; x: number; y: number } | null {
    const [a, b] = [...fingers.values()]
    if (!a || !b) return null
    const apart = Math.max(1, Math.hypot(a.clientX - b.clientX, a.clientY - b.clientY))
    return { apart, x: (a.clientX + b.clientX) / 2, y: (a.clientY + b.clientY) / 2 }
  }

  /** Metres to the right and towards the camera. */
  function shift(x: number, y: number): void {
    const [sin, cos] = [Math.sin(camera.yaw), Math.cos(camera.yaw)]
    camera.target.x += x * cos + y * sin
    camera.target.z += -x * sin + y * cos
  }

  function zoom(event: WheelEvent): void {
    event.preventDefault()
    camera.dist *= event.deltaY > 0 ? 1.1 : 0.9
  }

  function stepAlong(step: -1 | 1): void {
    const buttons = [...bar.querySelectorAll<HTMLElement>('.focusable')]
    const at = buttons.indexOf(screen.nav?.current as HTMLElement)
    screen.nav?.focus(buttons[(at + step + buttons.length) % buttons.length]!)
  }

  /** Walking moves the view; the tab actions step along the bar instead. */
  function pan(_input: UIInput): boolean {
    const zoom = Number(input.held('camLeft')) - Number(input.held('camRight'))
    if (zoom !== 0) {
      camera.dist *= 1 + 0.02 * zoom
      // elsewhere the same keys turn the camera
      input.takeCamera()
    }
    const { x, y } = input.move
    if (Math.abs(x) + Math.abs(y) <= 0.15) return false
    shift(0.12 * x, 0.12 * y)
    // what walks must not also move the focus
    while (input.nav());
    return false
  }
}
