import { beforeEach, describe, expect, test, vi } from 'vitest'
import { fakePad } from './fake-pad.ts'
import { installPadNormal, type PadNormal } from './normal.ts'
import { notPad } from './pad-kind.ts'

/** A page with a browser's pads and storage. */
class Page extends EventTarget {
  pads: (Gamepad | null)[] = []
  readonly stored = new Map<string, string>()
  readonly location = { pathname: '/spiele/wald/index.html' }
  readonly performance = { now: () => 0 }
  readonly navigator = { getGamepads: () => this.pads }
  readonly localStorage = {
    getItem: (key: string) => this.stored.get(key) ?? null,
    setItem: (key: string, value: string) => void this.stored.set(key, value),
    removeItem: (key: string) => void this.stored.delete(key),
  }

  plug(type: string, gamepad: Gamepad): void {
    this.dispatchEvent(Object.assign(new Event(type), { gamepad }))
  }
}

let page: Page
let normal: PadNormal

beforeEach(() => {
  page = new Page()
  install()
})

function install() {
  normal = installPadNormal(page as unknown as Window)!
}

const listed = () => page.navigator.getGamepads()
const down = (pad = listed()[0]) => pad?.buttons.flatMap(({ pressed }, at) => (pressed ? [at] : []))

describe('a pad that the browser does not know', () => {
  const AXES = [0.2, 0, -1, 0, 0, -1, 0, 0, 0, 1.29]

  /** With its cross on a hat switch and its triggers on axes, as it lies there and then as it is used. */
  function use(axes: Record<number, number>, id = '') {
    page.pads = [fakePad({ id, mapping: '', axes: AXES, buttons: 12 })]
    listed()
    page.pads = [fakePad({ id, mapping: '', axes: Object.assign([...AXES], axes), buttons: 12 })]
    return listed()[0]!
  }

  test.each([
    [{}, []],
    [{ 9: -1 }, [12]],
    [{ 9: -0.714 }, [12, 15]],
    [{ 9: 0.143 }, [13]],
    [{ 9: 1 }, [12, 14]],
    [{ 2: 1, 5: -0.5 }, [6]],
  ])('presses %j as %j', (axes, buttons) => {
    expect(down(use(axes))).toEqual(buttons)
  })

  test('has sticks that rest in the middle', () => {
    expect(use({ 1: -1, 3: 0.5, 4: -0.5 }).axes).toEqual([0, -1, 0.5, -0.5])
  })

  test('can be mapped by its player, and keeps what that leaves out', () => {
    normal.setMap('Eigenbau', { b: [{ b: 3 }, { a: 0, s: 1 }], a: [null, { a: 1, inv: true }] })
    const pad = use({ 1: -1, 9: -1 }, 'Eigenbau')
    expect([down(pad), pad.axes[1], pad.mapping]).toEqual([[12], 1, 'standard'])
    expect(use({ 1: -1, 9: -1 }, 'constructor').axes[1]).toBe(-1)
  })
})

test('a pad in the standard layout stays the record that the browser gave', () => {
  page.pads = [null, fakePad()]
  expect(listed()[1]).toBe(page.pads[1])
})

test.each([
  ['PowerA Xbox Series X Controller', {}, false],
  ['qpnp_pon', {}, true],
  ['gf318m fingerprint', {}, true],
  ['power_button', {}, true],
  ['Gamepad', { buttons: 2, axes: [0] }, true],
  ['Racing Wheel', { buttons: 2, axes: [0, 0] }, false],
])('%s %j is no controller: %s', (id, more, hidden) => {
  const pad = fakePad({ id, ...more })
  expect(notPad(pad)).toBe(hidden)
  const heard = vi.fn()
  page.addEventListener('gamepadconnected', heard)
  page.plug('gamepadconnected', pad)
  expect(heard).toHaveBeenCalledTimes(hidden ? 0 : 1)
})

test.each([
  ['Xbox Wireless Controller', 'xbox', false],
  ['Wireless Controller (Vendor: 054c)', 'ps', false],
  ['Pro Controller (Vendor: 057e)', 'switch', true],
  ['Joy-Con (R)', 'switch', true],
  ['Retro Pad', 'xbox', false],
])('%s has the glyphs of %s; A and B exchanged: %s', (id, kind, swapped) => {
  page.pads = [fakePad({ id, down: [0] })]
  expect([normal.kind(), normal.swapped(), down()]).toEqual([kind, swapped, [Number(swapped)]])
  normal.confirm('bottom')
  normal.style('ps')
  expect([normal.kind(), normal.swapped(), down()]).toEqual(['ps', false, [0]])
  normal.confirm('auto')
  normal.style('')
  expect(page.stored.size).toBe(0)
})

test('a game keeps the buttons that its player moved', () => {
  page.pads = [fakePad({ down: [0] })]
  normal.remap({ 0: 1, 1: 0, 2: 40 })
  expect(down()).toEqual([1])
  expect([...page.stored]).toEqual([['ludovista-remap:/spiele/wald/', '{"0":1,"1":0}']])
  page.navigator.getGamepads = () => page.pads
  install()
  expect(down()).toEqual([1])
  normal.remap(null)
  expect([down(), page.stored.size]).toEqual([[0], 0])
})

test('a button pressed while a window held the pads is ignored until it is pressed anew', () => {
  page.pads = [fakePad({ down: [2] })]
  normal.hold(true)
  expect([down(), down(normal.physical()[0]!)]).toEqual([[], [2]])
  page.pads = [fakePad({ down: [0, 2], axes: [1, 0, 0, 0] })]
  normal.hold(false)
  expect([down(), listed()[0]!.axes[0]]).toEqual([[], 0])
  page.pads = [fakePad({ down: [1, 2] })]
  expect(down()).toEqual([1])
  page.pads = [fakePad({ down: [0, 2], axes: [1, 0, 0, 0] })]
  expect([down(), listed()[0]!.axes[0]]).toEqual([[0], 1])
})

test('code outside can play too, reverse the others and stop them', () => {
  const heard = vi.fn()
  page.addEventListener('gamepadconnected', heard)
  page.pads = [0, 1, 2, 3].map(index => fakePad({ index, down: [12, 14], axes: [1, 0, 0, 0] }))
  normal.press(5, 1)
  normal.axis(1, -3)
  expect(heard).toHaveBeenCalledOnce()
  expect([down(listed()[4]), listed()[4]?.axes]).toEqual([[5], [0, -1, 0, 0]])
  normal.troll.invert = true
  expect([down(), listed()[0]!.axes[0], listed()[4]!.axes[1]]).toEqual([[13, 15], -1, -1])
  normal.troll.block = true
  expect([down(), down(listed()[4])]).toEqual([[], [5]])
  normal.virtual(false)
  expect(listed()).toHaveLength(4)
})

test.each(['null', '[1', '"x"', '{"0":"constructor"}'])('storage that holds %s harms nothing', text => {
  page.stored.set('ludovista-padmaps', text)
  page.stored.set('ludovista-remap:/spiele/wald/', text)
  install()
  page.pads = [fakePad({ down: [3] })]
  expect([down(), normal.remap()]).toEqual([[3], {}])
})
