/** What the player does, whatever device it comes from. */
import { Emitter } from '../emitter.ts'
import { coarsePointer } from '../pointer.ts'
import { type Action, DIRECTIONS, type Direction } from './actions.ts'
import { PAD_LAYOUTS, type PadMap, padButtons } from './buttons.ts'
import { connectedPad, createController, dropPad, type PadRemap, padsOf, readPad } from './controller.ts'
import { type Controls, type Device, type InputSettings, type Press, press, type Vector } from './controls.ts'
import { detectPadType, glyph, type PadType } from './glyphs.ts'
import { bindKeyboard, forgetKeys, holdsKey, type Keyboard, type KeyRemap } from './keyboard.ts'
import { keyName } from './keys.ts'
import { bindMouse } from './mouse.ts'
import { nameButtons, padPage, pressedAt } from './pad-layer.ts'
import { bindTouch, createTouch, placeJoystick } from './touch.ts'

/** Frames of a sixtieth of a second, in which turning speeds are measured. */
const FRAMES_PER_SECOND = 60

/** Radians per frame while a camera key is held. */
const KEY_TURN = 0.035

/**
 * Every device of the player as fifteen actions, a way to walk and a turn of the camera. A frame begins with
 * `update` and ends with `endFrame`; whoever reads a press in between has it for itself.
 */
export class Input extends Emitter<{ pad: [Gamepad | null] }> {
  /** Of this frame: at most 1 long, `y` is negative when walking on. */
  readonly move: Vector = { x: 0, y: 0 }

  readonly #page: Window
  readonly #controls: Controls
  readonly #keyboard: Keyboard
  readonly #touch = createTouch()
  readonly #controller = createController()
  /** Controllers whose coming was reported, by their indices. */
  readonly #reported = new Set<number>()
  /** What the page's controller layer was told last. */
  #named: { pad: PadMap; exchanged: boolean } | null = null

  constructor(settings: InputSettings, page: Window = window) {
    super()
    this.#page = page
    this.#controls = {
      settings,
      held: new Set(),
      edges: new Set(),
      camera: { x: 0, y: 0, zoom: 0 },
      lastDevice: coarsePointer(page) ? 'touch' : 'keyboard',
    }
    this.#keyboard = bindKeyboard(page, this.#controls)
    bindMouse(page, this.#controls, target => isPlayArea(target, this.#touch.parts?.layer))
    page.addEventListener('pointerdown', event => this.#noticeTouch(event), { capture: true })
    page.addEventListener('pointerdown', () => this.#forgetRemap(), { capture: true })
    page.addEventListener('blur', () => this.#letGo())
    page.addEventListener('gamepadconnected', ({ gamepad }) => this.#welcome(gamepad))
    page.addEventListener('gamepaddisconnected', ({ gamepad }) => this.#losePad(gamepad))
  }

  /** `dt` is the frame's time in seconds. */
  update(dt = 1 / FRAMES_PER_SECOND): void {
    const frames = dt * FRAMES_PER_SECOND
    this.#readController(frames)
    this.#steer()
    const { held, edges, camera } = this.#controls
    if (edges.size > 0) this.#forgetRemap()
    if (held.has('camLeft')) camera.x -= KEY_TURN * frames
    if (held.has('camRight')) camera.x += KEY_TURN * frames
  }

  /** Whether the action was pressed since the last frame; true only for the first who asks. */
  pressed(action: Press): boolean {
    return this.#controls.edges.delete(action)
  }

  held(action: Action): boolean {
    return this.#controls.held.has(action)
  }

  /** Whether the player does anything in this frame. To be asked right after `update`. */
  get active(): boolean {
    const { held, edges } = this.#controls
    return held.size > 0 || edges.size > 0 || this.move.x !== 0 || this.move.y !== 0
  }

  /** The next step through a menu. */
  nav(): Direction | null {
    return DIRECTIONS.find(way => this.pressed(way) || this.pressed(`nav_${way}`)) ?? null
  }

  /** How the player turned the camera since the last call. */
  takeCamera(): Controls['camera'] {
    const { camera } = this.#controls
    const taken = { ...camera }
    Object.assign(camera, { x: 0, y: 0, zoom: 0 })
    return taken
  }

  endFrame(): void {
    this.#controls.edges.clear()
  }

  /** What was pressed for one state of the game means nothing in the next; only running goes on. */
  flush(): void {
    const { held, edges } = this.#controls
    edges.clear()
    for (const action of held) if (action !== 'run') held.delete(action)
    forgetKeys(this.#keyboard)
    this.takeCamera()
  }

  /** For buttons on the screen, until `release`. */
  press(action: Action): void {
    press(this.#controls, action)
  }

  release(action: Action): void {
    this.#controls.held.delete(action)
  }

  tap(action: Action): void {
    this.#controls.edges.add(action)
  }

  bindTouch(layer: HTMLElement, ring: HTMLElement, nub: HTMLElement): void {
    bindTouch(this.#page, this.#controls, this.#touch, { layer, ring, nub })
  }

  /** To be called again when the settings have changed. */
  placeJoystick(): void {
    placeJoystick(this.#controls, this.#touch)
  }

  /** The controller in use. */
  get pad(): Gamepad | null {
    return this.#controller.pad
  }

  /** Family of the last controller in use. */
  get padType(): PadType | null {
    return this.#controller.type
  }

  get lastDevice(): Device {
    return this.#controls.lastDevice
  }

  set lastDevice(device: Device) {
    this.#controls.lastDevice = device
  }

  /** The next key that is pressed belongs to the action; Escape keeps things as they are. */
  startRemapKey(action: Action, done: KeyRemap['done']): void {
    this.#keyboard.remap = { action, done }
  }

  /** The next controller button that goes down belongs to the action. */
  startRemapPad(action: Action, done: PadRemap['done']): void {
    this.#controller.remap = { action, done }
  }

  setPadLayout(name: string): void {
    if (!Object.hasOwn(PAD_LAYOUTS, name)) return
    const layout = name as keyof typeof PAD_LAYOUTS
    const { settings } = this.#controls
    settings.set('pad', structuredClone(PAD_LAYOUTS[layout]))
    settings.set('padLayout', layout)
  }

  keyLabel(action: Action): string {
    return this.#controls.settings.get('keys')[action].map(keyName).join(' / ')
  }

  padLabel(action: Action): string {
    const { settings } = this.#controls
    const buttons = padButtons(settings.get('pad')[action])
    const family = this.padType ?? 'generic'
    const printed = settings.get('padLayout') === 'xbox' ? 'xbox' : 'nintendo'
    return (
      buttons
        .map(button => glyph(family === 'generic' ? printed : family, pressedAt(padPage(this.#page), button)))
        .join(' / ') || '–'
    )
  }

  #readController(frames: number): void {
    const controller = this.#controller
    this.#followLayer()
    const pad = connectedPad(this.#page)
    if (!pad) {
      if (controller.pad) this.#losePad(controller.pad)
      return
    }
    const known = controller.pad?.id === pad.id
    // each poll hands out a new record of the same controller
    controller.pad = pad
    if (!known) {
      controller.type = detectPadType(pad.id)
      this.emit('pad', pad)
    }
    readPad(this.#controls, controller, pad, this.#page.performance.now(), frames)
  }

  /** Phones report their sensors as controllers, and the page's list may leave them out. */
  #isListed({ index }: Gamepad): boolean {
    return padsOf(this.#page).some(pad => pad?.index === index)
  }

  #welcome(pad: Gamepad): void {
    if (!this.#isListed(pad)) return
    this.#reported.add(pad.index)
    this.emit('pad', pad)
  }

  #losePad(gone: Gamepad): void {
    const inUse = gone.index === this.#controller.pad?.index
    const known = this.#reported.delete(gone.index) || inUse || this.#isListed(gone)
    if (inUse) dropPad(this.#controls, this.#controller)
    if (known) this.emit('pad', null)
  }

  /** The page's controller layer may load later than the game, and the player may change either's buttons. */
  #followLayer(): void {
    const page = padPage(this.#page)
    const exchanged = page.LudovistaPadNormal?.swapped() ?? false
    this.#controller.exchanged = exchanged
    const pad = this.#controls.settings.get('pad')
    if (!page.LudovistaPad || (this.#named?.pad === pad && this.#named.exchanged === exchanged)) return
    this.#named = { pad, exchanged }
    nameButtons(page, pad, exchanged)
  }

  #steer(): void {
    const { move } = this
    const { stick: touch } = this.#touch
    const { stick, held } = this.#controller
    move.x = this.#axis('left', 'right') + stick.x + touch.x
    move.y = this.#axis('up', 'down') + stick.y + touch.y
    if (held.has('left')) move.x = -1
    if (held.has('right')) move.x = 1
    if (held.has('up')) move.y = -1
    if (held.has('down')) move.y = 1
    const length = Math.hypot(move.x, move.y)
    if (length <= 1) return
    move.x /= length
    move.y /= length
  }

  /** Whoever does something else has thought better of it, and may close the menu with that. */
  #forgetRemap(): void {
    this.#keyboard.remap = null
    this.#controller.remap = null
  }

  #axis(back: Direction, forth: Direction): number {
    return Number(holdsKey(this.#keyboard, forth)) - Number(holdsKey(this.#keyboard, back))
  }

  /** A window without focus hears of no key that is let go. */
  #letGo(): void {
    this.#controls.held.clear()
    this.#keyboard.down.clear()
    Object.assign(this.#touch.stick, { x: 0, y: 0 })
    Object.assign(this.move, { x: 0, y: 0 })
  }

  /** Pages that make up touches of their own don't count. */
  #noticeTouch({ isTrusted, pointerType }: PointerEvent): void {
    if (isTrusted && pointerType === 'touch') this.#controls.lastDevice = 'touch'
  }
}

/** The touch layer lies over the canvas wherever a device has a touch screen, and a mouse may be there too. */
const isPlayArea = (target: EventTarget | null, layer: HTMLElement | undefined): boolean =>
  (target as Element | null)?.tagName === 'CANVAS' || (layer !== undefined && target === layer)
