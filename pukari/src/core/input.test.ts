import { beforeEach, describe, expect, test, vi } from 'vitest'
import { installPadNormal } from '../../../runtime/gamepad/normal.ts'
import { deflection } from './input/touch.ts'
import {
  type Action,
  DEFAULT_KEYS,
  DEFAULT_PAD,
  detectPadType,
  glyph,
  Input,
  type InputOptions,
  keyName,
  PAD_LAYOUTS,
} from './input.ts'

/** A window that a test types, clicks and plays on. */
class Page extends EventTarget {
  innerWidth = 800
  pads: (Gamepad | null)[] = []
  /** Milliseconds. */
  now = 1000
  coarse = false
  readonly navigator = { getGamepads: () => this.pads }
  readonly performance = { now: () => this.now }
  matchMedia = () => ({ matches: this.coarse })

  /** Says whether the page was left to do what it usually does. */
  fire(type: string, members: object = {}, tagName = 'BODY'): boolean {
    const event = Object.assign(new Event(type, { cancelable: true }), members)
    Object.defineProperty(event, 'target', { value: { tagName } })
    return this.dispatchEvent(event)
  }

  down = (key: string, more: object = {}, tagName?: string) => this.fire('keydown', { key, ...more }, tagName)
  up = (key: string, more: object = {}) => this.fire('keyup', { key, ...more })
}

let page: Page
let input: Input
let options: InputOptions

beforeEach(() => {
  page = new Page()
  options = {
    keys: DEFAULT_KEYS,
    pad: DEFAULT_PAD,
    padLayout: 'switch',
    deadzone: 0.14,
    camSensitivity: 1,
    joySize: 100,
    joyOpacity: 80,
    joyMode: 'floating',
    hand: 'left',
  }
  input = newInput()
})

function newInput() {
  const settings = {
    get: <K extends keyof InputOptions>(key: K) => options[key],
    set: (key: keyof InputOptions, value: unknown) => void Object.assign(options, { [key]: value }),
  }
  return new Input(settings, page as unknown as Window)
}

function moving(): { x: number; y: number } {
  input.update()
  return { x: Number(input.move.x.toFixed(2)), y: Number(input.move.y.toFixed(2)) }
}

describe('the keyboard', () => {
  test('reports a press once, even if the key was released before the frame', () => {
    page.down('E')
    page.up('e')
    input.update()
    expect([input.pressed('confirm'), input.pressed('confirm'), input.held('confirm')]).toEqual([
      true,
      false,
      false,
    ])
    page.down('e')
    input.endFrame()
    expect(input.pressed('confirm')).toBe(false)
  })

  test('walks, at the same pace in every direction', () => {
    page.down('w')
    expect(moving()).toEqual({ x: 0, y: -1 })
    page.down('arrowup')
    page.down('d')
    expect(moving()).toEqual({ x: 0.71, y: -0.71 })
    page.up('w')
    expect(input.held('up')).toBe(true)
    page.up('arrowup')
    page.down('a')
    expect(moving()).toEqual({ x: 0, y: 0 })
  })

  test('releases keys whose keyup came under another name or never', () => {
    options.keys = { ...DEFAULT_KEYS, up: ['.'] }
    page.down('.', { code: 'Period' })
    page.down('Shift', { code: 'ShiftLeft' })
    page.up(':', { code: 'Period' })
    expect(moving()).toEqual({ x: 0, y: 0 })
    expect(input.held('run')).toBe(true)

    page.down('d')
    page.down('Meta', { metaKey: true })
    page.up('Meta')
    expect(moving()).toEqual({ x: 0, y: 0 })

    page.down('d')
    page.fire('blur')
    expect(input.move).toEqual({ x: 0, y: 0 })
    expect(moving()).toEqual({ x: 0, y: 0 })
    expect(input.held('right')).toBe(false)
  })

  test('moves on through menus while a direction stays down, and presses nothing else again', () => {
    page.down('ArrowDown')
    expect(input.nav()).toBe('down')
    input.lastDevice = 'gamepad'
    page.down('ArrowDown', { repeat: true })
    page.down('e', { repeat: true })
    expect([input.nav(), input.nav(), input.pressed('confirm')]).toEqual(['down', null, false])
    expect(input.lastDevice).toBe('gamepad')
  })

  test.each([
    ['a key of the game', 'w', {}, 'BODY', true, false],
    ['a key that scrolls', 'Tab', {}, 'BODY', false, false],
    ['any other key', 'F5', {}, 'BODY', false, true],
    ['typing', 'w', {}, 'INPUT', false, true],
    ['reloading', 'r', { ctrlKey: true }, 'BODY', false, true],
    ['reloading on a Mac', 'r', { metaKey: true }, 'BODY', false, true],
    ['AltGr for a bracket', '[', { ctrlKey: true, altKey: true }, 'BODY', true, false],
    ['a form that fills itself in', undefined!, {}, 'INPUT', false, true],
  ])('%s: what the game and what the page gets', (_, key, modifiers, target, pressed, left) => {
    expect(page.down(key, modifiers, target)).toBe(left)
    expect((['up', 'ride', 'tabPrev'] as Action[]).some(action => input.pressed(action))).toBe(pressed)
  })

  test('Strg can run, and then the other keys still work with it', () => {
    options.keys = { ...DEFAULT_KEYS, run: ['control'] }
    page.down('Control', { ctrlKey: true })
    page.down('w', { ctrlKey: true })
    expect([input.held('run'), input.held('up')]).toEqual([true, true])
  })
})

test('a new state of the game starts with nothing pressed, but the player runs on', () => {
  page.down('Shift')
  page.down('w')
  page.fire('wheel', { deltaY: 100 }, 'CANVAS')
  input.flush()
  expect([input.pressed('up'), input.held('up'), input.held('run')]).toEqual([false, false, true])
  expect(moving()).toEqual({ x: 0, y: 0 })
  expect(input.takeCamera()).toEqual({ x: 0, y: 0, zoom: 0 })
  page.up('Shift')
  expect(input.held('run')).toBe(false)
})

describe('the camera', () => {
  const mouse = (type: string, clientX: number, clientY: number, tagName = 'CANVAS', button = 0) =>
    page.fire(type, { pointerType: 'mouse', clientX, clientY, button }, tagName)

  test('turns with a drag that began on the canvas, and zooms with the wheel', () => {
    options.camSensitivity = 2
    mouse('pointerdown', 100, 100, 'BUTTON')
    mouse('pointermove', 200, 200)
    expect(input.takeCamera()).toEqual({ x: 0, y: 0, zoom: 0 })

    mouse('pointerdown', 100, 100, 'CANVAS', 2)
    mouse('pointermove', 110, 100)
    mouse('pointermove', 110, 90, 'BUTTON')
    mouse('pointerup', 110, 90)
    mouse('pointermove', 500, 500)
    page.fire('wheel', { deltaY: -53 }, 'CANVAS')
    page.fire('wheel', { deltaY: -53 }, 'UL')
    const { x, y, zoom } = input.takeCamera()
    expect([x, y, zoom].map(value => value.toFixed(3))).toEqual(['0.120', '-0.080', '-0.120'])
    expect(input.takeCamera()).toEqual({ x: 0, y: 0, zoom: 0 })
    expect([page.fire('contextmenu', {}, 'CANVAS'), page.fire('contextmenu')]).toEqual([false, true])
  })

  test('turns as far in a second at every frame rate', () => {
    const turned = [30, 60, 120].map(rate => {
      page.down('c')
      page.pads = [padOf({ axes: [0, 0, 0, 1] })]
      for (let frame = 0; frame < rate; frame++) input.update(1 / rate)
      const { x, y } = input.takeCamera()
      return [x.toFixed(3), y.toFixed(3)]
    })
    expect(turned).toEqual([0, 1, 2].map(() => [(60 * 0.035).toFixed(3), (60 * 0.03).toFixed(3)]))
  })
})

/** `buttons` are the indices of those that are down. */
function padOf({ id = 'Pad', index = 0, axes = [] as number[], buttons = [] as number[] }): Gamepad {
  const states = Array.from({ length: 17 }, (_, i) => ({ pressed: buttons.includes(i), value: 0 }))
  return { id, index, connected: true, axes, buttons: states } as unknown as Gamepad
}

describe('a controller', () => {
  function hold(...buttons: number[]) {
    page.pads = [null, padOf({ buttons })]
    input.update()
  }

  test('presses once per button, and holds', () => {
    hold(1, 2)
    expect([input.pressed('confirm'), input.held('run'), input.lastDevice]).toEqual([true, true, 'gamepad'])
    input.endFrame()
    hold(2)
    expect([input.pressed('run'), input.held('run'), input.held('confirm')]).toEqual([false, true, false])
    hold(14)
    expect(input.move).toEqual({ x: -1, y: 0 })
  })

  test('that nobody touches leaves the hints for the keyboard', () => {
    page.pads = [padOf({ axes: [0.1, 0.1] })]
    input.update()
    expect([input.lastDevice, input.pad?.id]).toEqual(['keyboard', 'Pad'])
  })

  test.each([
    [0.14, 0],
    [0.57, 0.5],
    [-1, -1],
  ])('has a stick at %f that counts as %f', (axis, counted) => {
    page.pads = [padOf({ axes: [axis, 0] })]
    expect(moving()).toEqual({ x: counted, y: 0 })
  })

  test('steps through menus at once, after 380 ms and then every 140 ms', () => {
    page.pads = [padOf({ axes: [0.9, 0.9] })]
    const steps: number[] = []
    for (let time = 0; time <= 800; time += 10) {
      page.now = time
      input.update()
      if (input.nav() === 'down') steps.push(time)
      input.endFrame()
    }
    expect(steps).toEqual([0, 390, 540, 690])
    page.pads = [padOf({ axes: [-0.9, 0] })]
    input.update()
    expect(input.nav()).toBe('left')
  })

  test('lets go of everything when it disappears, and another one takes over', () => {
    const heard = vi.fn()
    input.on('pad', pad => heard(pad?.id ?? null))
    page.pads = [padOf({ id: 'DualSense', axes: [1, 0], buttons: [2] }), padOf({ id: 'Xbox', index: 1 })]
    input.update()
    expect([input.held('run'), input.padType]).toEqual([true, 'playstation'])

    page.fire('gamepaddisconnected', { gamepad: page.pads[1] })
    expect(input.held('run')).toBe(true)
    page.fire('gamepaddisconnected', { gamepad: page.pads[0] })
    expect([input.held('run'), input.pad]).toEqual([false, null])

    page.pads.shift()
    expect(moving()).toEqual({ x: 0, y: 0 })
    expect(input.padType).toBe('xbox')
    page.pads = []
    input.update()
    input.update()
    expect(heard.mock.calls.flat()).toEqual(['DualSense', null, null, 'Xbox', null])
  })

  test("is not reported for a device that is none, such as a phone's sensor", () => {
    const heard = vi.fn()
    input.on('pad', heard)
    for (const event of ['gamepadconnected', 'gamepaddisconnected']) {
      page.fire(event, { gamepad: padOf({ id: 'gpio-keys' }) })
    }
    expect(heard).not.toHaveBeenCalled()
  })

  test('may be forbidden by the framing page without an error', () => {
    page.navigator.getGamepads = () => {
      throw new Error('forbidden by the framing page')
    }
    expect(moving()).toEqual({ x: 0, y: 0 })
  })
})

describe("on a page whose controller layer has exchanged a Nintendo pad's A and B", () => {
  const stored = new Map<string, string>()
  let labels: Record<string, string>

  beforeEach(() => {
    stored.clear()
    labels = { ls: 'Bewegen', l3: 'from the page' }
    const layer = installPadNormal(
      Object.assign(page, {
        location: { pathname: '/pukari/' },
        localStorage: {
          getItem: (key: string) => stored.get(key) ?? null,
          setItem: (key: string, value: string) => stored.set(key, value),
          removeItem: (key: string) => stored.delete(key),
        },
      }) as unknown as Window,
    )
    const map = {
      a: '',
      b: '',
      x: '',
      y: '',
      lb: '',
      rb: '',
      lt: '',
      rt: '',
      select: '',
      start: '',
      l3: '',
      r3: '',
    }
    Object.assign(page, { LudovistaPadNormal: layer, LudovistaPad: { labels, map } })
    hold()
  })

  /** Raw buttons, by their places. */
  function hold(...buttons: number[]) {
    input.endFrame()
    const pad = { ...padOf({ id: 'Pro Controller (057e)', buttons }), mapping: 'standard' } as Gamepad
    Object.assign(page.pads, [pad])
    input.update()
  }

  test('the button that says A confirms, as the hint says', () => {
    hold(1)
    expect([input.pressed('confirm'), input.pressed('back')]).toEqual([true, false])
    expect(input.padLabel('confirm')).toBe('A')
  })

  test('remapping takes the button that was pressed', () => {
    input.startRemapPad('run', () => {})
    hold(0)
    expect([options.pad.run, input.padLabel('run')]).toEqual([0, 'B'])
    hold()
    hold(0)
    expect(input.held('run')).toBe(true)
  })

  test('hints follow the buttons that the player moved in the layer', () => {
    layerOf().remap({ 0: 2, 2: 0 })
    hold(2)
    expect([input.pressed('confirm'), input.padLabel('confirm'), input.padLabel('run')]).toEqual([
      true,
      'Y',
      'A',
    ])
  })

  test('the layer learns what the buttons do, and again when that changes', () => {
    expect(labels).toMatchObject({ ls: 'Bewegen', a: 'Bestätigen', b: 'Zurück', y: 'Menü', l3: 'Team' })
    input.setPadLayout('xbox')
    hold()
    expect(labels).toMatchObject({ a: 'Zurück', b: 'Bestätigen', y: 'Team' })
    expect(labels).not.toHaveProperty('l3')
  })

  const layerOf = () =>
    (page as unknown as { LudovistaPadNormal: { remap(next: object): void } }).LudovistaPadNormal
})

describe('a new key', () => {
  test.each([
    ['x', { confirm: ['x', 'e', 'enter'] }],
    ['Q', { confirm: ['q', 'e', 'enter'], back: ['backspace'] }],
    [' ', { confirm: [' ', 'e', 'enter'] }],
    ['Tab', { confirm: ['tab', 'e', 'enter'] }],
  ])('%j comes first and is taken from its old action', (key, changed) => {
    const done = vi.fn()
    input.startRemapKey('confirm', done)
    // the key that asked for it stays down for a while
    page.down('m', { repeat: true })
    expect(page.down(key, {}, 'INPUT')).toBe(false)
    expect(options.keys).toEqual({ ...DEFAULT_KEYS, ...changed })
    expect(done).toHaveBeenCalledExactlyOnceWith(true, key.toLowerCase())
    expect(input.pressed('confirm')).toBe(false)
  })

  test('is never Escape, which keeps the old ones', () => {
    const done = vi.fn()
    input.startRemapKey('confirm', done)
    page.down('Escape')
    expect(options.keys).toBe(DEFAULT_KEYS)
    expect(done).toHaveBeenCalledExactlyOnceWith(false)
    page.down('Escape')
    expect(input.pressed('menu')).toBe(true)
  })
})

test.each([
  ['key', 'a click', () => page.fire('pointerdown', { pointerType: 'mouse' })],
  ['key', 'a controller', () => (page.pads = [padOf({ buttons: [0] })])],
  ['button', 'a click', () => page.fire('pointerdown', { pointerType: 'mouse' })],
  ['button', 'a key', () => page.down('Escape')],
])('a new %s is awaited no longer once %s has closed the menu', (wanted, _, close) => {
  if (wanted === 'key') input.startRemapKey('confirm', () => {})
  else input.startRemapPad('confirm', () => {})
  close()
  input.update()
  input.endFrame()
  page.pads = [padOf({ buttons: [12] })]
  page.down('w')
  input.update()
  expect(options).toMatchObject({ keys: DEFAULT_KEYS, pad: DEFAULT_PAD })
})

describe('a new button', () => {
  function play(...frames: number[][]) {
    for (const buttons of frames) {
      input.endFrame()
      page.pads = [padOf({ buttons })]
      input.update()
    }
  }

  test('is the next that goes down, is taken from its old action, and does nothing before it is let go', () => {
    play([1])
    const done = vi.fn()
    input.startRemapPad('back', done)
    play([1], [], [9, 3])
    expect(done).toHaveBeenCalledExactlyOnceWith(true, 3)
    expect(options.pad).toEqual({ ...DEFAULT_PAD, back: 3, menu: 9 })
    expect(options.padLayout).toBe('custom')
    play([3])
    expect(input.pressed('back')).toBe(false)
    play([], [3])
    expect(input.pressed('back')).toBe(true)
  })

  test('may leave its old action without any, until a layout is chosen', () => {
    input.startRemapPad('map', () => {})
    play([11])
    expect([input.padLabel('ride'), input.padLabel('map')]).toEqual(['–', 'R-Stick drücken'])
    input.setPadLayout('constructor')
    expect(options.padLayout).toBe('custom')
    input.setPadLayout('xbox')
    expect(options).toMatchObject({ pad: PAD_LAYOUTS.xbox, padLayout: 'xbox' })
    expect([input.padLabel('ride'), input.padLabel('confirm')]).toEqual(['R3', 'A'])
  })
})

test.each([
  ['rests within the dead zone', 0.09, 0.1, 0, 0],
  ['leaves it in any direction', 0.12, 0.12, 0.02, 0.02],
  ['begins slowly', 0, -0.57, 0, -0.5],
  ['goes no faster far out', 3, 4, 0.6, 0.8],
])('the joystick %s', (_, x, y, moveX, moveY) => {
  const stick = deflection(x, y, 0.14)
  expect(stick.x).toBeCloseTo(moveX)
  expect(stick.y).toBeCloseTo(moveY)
})

test('every default key belongs to one action', () => {
  const keys = Object.values(DEFAULT_KEYS).flat()
  expect(new Set(keys).size).toBe(keys.length)
})

test('keys and buttons are called what is printed on them', () => {
  expect([input.keyLabel('confirm'), input.keyLabel('up')]).toEqual(['E / Enter / Leertaste', 'W / ↑'])
  expect(['pagedown', 'f1', 'ß', 'ö', 'constructor'].map(keyName)).toEqual([
    'Bild↓',
    'F1',
    'ß',
    'Ö',
    'Constructor',
  ])
  expect(input.padLabel('menu')).toBe('X / +')
  expect([glyph('playstation', 16), glyph('generic', 9), glyph('xbox', 20)]).toEqual([
    'Home',
    'Menu',
    'Taste 20',
  ])
})

test.each([
  ['Wireless Controller (STANDARD GAMEPAD Vendor: 054c Product: 0ce6)', 'playstation'],
  ['Pro Controller (STANDARD GAMEPAD Vendor: 057e)', 'nintendo'],
  ['Xbox Wireless Controller', 'xbox'],
  ['', 'generic'],
])('%j is of the family %s', (id, family) => {
  expect(detectPadType(id)).toBe(family)
})

test('a touch device begins with touch hints', () => {
  page.coarse = true
  expect([newInput().lastDevice, input.lastDevice]).toEqual(['touch', 'keyboard'])
})
