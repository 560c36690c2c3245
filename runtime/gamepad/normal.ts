/**
 * Makes every controller look like a pad in the standard layout, for whoever reads the pads on a page: it takes the
 * place of the browser's own list.
 */
import { quietly } from '../links/embed-share.ts'
import { detect, notPad, type PadKind } from './pad-kind.ts'
import { AXIS_COUNT, auto, BUTTON_COUNT, btn, type PadMap, srcAxis, srcBtn } from './pad-map.ts'
import { blank, exchanged, inverted, withButtons } from './pad-records.ts'
import { type SpentPresses, spend, withoutSpent } from './spent.ts'

type Pads = (Gamepad | null)[]

/** From the logical button to the physical one that produces it, by their indices. */
export type Remap = Record<string, number>

export interface PadNormal {
  readonly version: 1
  /** The browser's own list. */
  raw(): Pads
  std(pad: Gamepad): Gamepad
  auto(pad: Gamepad, rest: readonly number[]): PadMap
  maps(): Readonly<Record<string, PadMap>>
  /** A pad that code outside drives, such as an app's remote control. */
  virtual(on?: boolean): Gamepad | null
  /** For stream overlays: all real pads are reversed, or read nothing. */
  readonly troll: { invert: boolean; block: boolean }
  remap(next?: Remap | null): Remap
  /** All pads as they really are, whoever owns them: only A and B are exchanged where they have to be. */
  physical(): Pads
  kind(): PadKind
  style(next?: string): string
  confirm(next?: string): string
  /** Whether A and B are exchanged, since the confirming button lies on the right. */
  swapped(): boolean
  /** While on, the page sees nothing pressed. */
  hold(on: boolean): void
  press(button: number, value: number): void
  axis(axis: number, value: number): void
  setMap(id: string, map: PadMap | null): void
}

declare global {
  var LudovistaPadNormal: PadNormal | undefined
  /** The Windows app's own settings, which hold in every game. */
  var LUDOVISTA_PADMAPS: Record<string, PadMap> | undefined
}

const MAPS = 'ludovista-padmaps'
const STYLE = 'ludovista-padstyle'
const CONFIRM = 'ludovista-padconfirm'
const VIRTUAL_INDEX = 3
const KINDS: readonly string[] = ['xbox', 'ps', 'switch'] satisfies PadKind[]

type Mutable<Type> = { -readonly [Key in keyof Type]: Type[Key] }

/** Nothing comes back where the browser refuses to have its list replaced. */
export function installPadNormal(page: Window = window): PadNormal | undefined {
  const { navigator } = page
  const browserPads = navigator.getGamepads.bind(navigator)
  const remapKey = `ludovista-remap:${page.location.pathname.replace(/[^/]*$/, '')}`
  const troll = { invert: false, block: false }
  const spent: SpentPresses = new Map()
  const seen = new Map<string, { rest: readonly number[]; map: PadMap | undefined }>()
  let maps = readMaps(page)
  let remap = cleanRemap(readJson(page, remapKey))
  let virtual: Mutable<Gamepad> | null = null
  let holding = false
  /** The pad that decides on glyphs and on A and B, until another comes or goes. */
  let decided: { kind: PadKind; mapped: boolean } | null = null

  const raw = () => Array.from(quietly(browserPads) ?? [])
  const real = () => raw().map(pad => (pad && !notPad(pad) ? std(pad) : null))
  const mapOf = (id: string) => (Object.hasOwn(maps, id) ? maps[id] : undefined)

  function std(pad: Gamepad): Gamepad {
    const own = mapOf(pad.id)
    if (!own && pad.mapping === 'standard') return pad
    const key = `${pad.index}|${pad.id}`
    let known = seen.get(key)
    if (!known) {
      const rest = [...pad.axes]
      known = { rest, map: pad.mapping === 'standard' ? undefined : auto(pad, rest) }
      seen.set(key, known)
    }
    const { rest, map } = known
    const button = (b: number) => own?.b?.[b] ?? (map ? map.b?.[b] : { b })
    const axis = (a: number) => own?.a?.[a] ?? (map ? map.a?.[a] : { a })
    return {
      ...withButtons(
        pad,
        Array.from({ length: BUTTON_COUNT }, (_, at) => btn(srcBtn(pad, rest, button(at)))),
        Array.from({ length: AXIS_COUNT }, (_, at) => srcAxis(pad, rest, axis(at))),
      ),
      mapping: 'standard',
      raw: pad,
    } as Gamepad
  }

  function decide() {
    if (decided) return decided
    const pad = raw().find(pad => pad?.id && !notPad(pad))
    if (!pad) return { kind: 'xbox', mapped: false } as const
    decided = { kind: detect(pad.id), mapped: mapOf(pad.id) !== undefined }
    return decided
  }

  function swapped(): boolean {
    const wish = preference(CONFIRM)
    if (wish === 'right' || wish === 'bottom') return wish === 'right'
    // whoever mapped the pad has placed the buttons already
    return kind() === 'switch' && !decide().mapped
  }

  function kind(): PadKind {
    const wish = preference(STYLE)
    return KINDS.includes(wish) ? (wish as PadKind) : decide().kind
  }

  function list(): Pads {
    const swap = swapped()
    const pads = real().map(pad => {
      if (!pad) return null
      if (troll.block || holding) return blank(pad)
      const fresh = withoutSpent(spent, pad)
      const placed = remapped(swap ? exchanged(fresh, [0, 1]) : fresh, remap)
      return troll.invert ? inverted(placed) : placed
    })
    if (!virtual) return pads
    if (pads[virtual.index]) virtual.index = Math.max(VIRTUAL_INDEX + 1, pads.length)
    while (pads.length < virtual.index) pads.push(null)
    pads[virtual.index] = virtual
    return pads
  }

  const preferences = new Map<string, string>()

  /** Read once, since the list is asked for many times a frame. */
  function preference(key: string, next?: string): string {
    if (next !== undefined) {
      decided = null
      if (!next || next === 'auto') quietly(() => page.localStorage.removeItem(key))
      else quietly(() => page.localStorage.setItem(key, next))
      preferences.delete(key)
    }
    const known = preferences.get(key)
    if (known !== undefined) return known
    const value = quietly(() => page.localStorage.getItem(key)) || 'auto'
    preferences.set(key, value)
    return value
  }

  function announce(name: string, gamepad: Gamepad): void {
    page.dispatchEvent(Object.assign(new Event(name), { gamepad }))
  }

  function turnVirtual(on?: boolean): Gamepad | null {
    if (on === true && !virtual) {
      virtual = newVirtualPad()
      announce('gamepadconnected', virtual)
    } else if (on === false && virtual) {
      const gone = virtual
      gone.connected = false
      announce('gamepaddisconnected', gone)
      virtual = null
    }
    return virtual
  }

  function drive(change: (pad: { buttons: GamepadButton[]; axes: number[] }) => void): void {
    turnVirtual(true)
    change(virtual as unknown as { buttons: GamepadButton[]; axes: number[] })
    virtual!.timestamp = page.performance.now()
  }

  function forgetPads(): void {
    decided = null
    maps = readMaps(page)
    seen.clear()
  }

  page.addEventListener('storage', ({ key }) => {
    if (key === MAPS) {
      maps = readMaps(page)
      decided = null
    }
    if (key) preferences.delete(key)
  })
  const refused = !quietly(() =>
    Object.defineProperty(navigator, 'getGamepads', { value: list, configurable: true, writable: true }),
  )
  if (refused) return undefined

  const filter = (event: GamepadEvent) => {
    decided = null
    const { gamepad } = event
    if (!gamepad || gamepad === virtual) return
    if (notPad(gamepad)) event.stopImmediatePropagation()
    // games look at the mapping to decide whether they know the pad
    else if (!('raw' in gamepad))
      quietly(() => Object.defineProperty(event, 'gamepad', { value: std(gamepad) }))
  }
  page.addEventListener('gamepadconnected', filter, { capture: true })
  page.addEventListener('gamepaddisconnected', filter, { capture: true })

  return {
    version: 1,
    raw,
    std,
    auto,
    maps: () => maps,
    virtual: turnVirtual,
    troll,
    remap(next) {
      if (next === undefined) return remap
      remap = cleanRemap(next)
      const text = Object.keys(remap).length > 0 ? JSON.stringify(remap) : null
      quietly(() =>
        text ? page.localStorage.setItem(remapKey, text) : page.localStorage.removeItem(remapKey),
      )
      return remap
    },
    physical: () => real().map(pad => (pad && swapped() ? exchanged(pad, [0, 1]) : pad)),
    kind,
    style: next => preference(STYLE, next),
    confirm: next => preference(CONFIRM, next),
    swapped,
    hold(on) {
      if (holding && !on) for (const pad of real()) if (pad) spend(spent, pad)
      holding = on
    },
    press: (button, value) => drive(({ buttons }) => (buttons[button] = btn(value))),
    axis: (axis, value) => drive(({ axes }) => (axes[axis] = Math.min(1, Math.max(-1, value)))),
    setMap(id, map) {
      const { [id]: _, ...rest } = readStoredMaps(page)
      const next = map ? { ...rest, [id]: map } : rest
      quietly(() => page.localStorage.setItem(MAPS, JSON.stringify(next)))
      forgetPads()
    },
  }
}

/** Buttons are read from the pad as it was, so that two entries can exchange two of them. */
function remapped(pad: Gamepad, remap: Remap): Gamepad {
  const buttons = [...pad.buttons]
  let changed = false
  for (const logical in remap) {
    const physical = pad.buttons[remap[logical]!]
    if (!physical) continue
    buttons[Number(logical)] = physical
    changed = true
  }
  return changed ? withButtons(pad, buttons) : pad
}

function cleanRemap(stored: unknown): Remap {
  const isIndex = (index: number) => Number.isInteger(index) && index >= 0 && index < BUTTON_COUNT
  const entries = Object.entries(stored ?? {}).map(
    ([logical, physical]) => [logical, Number(physical)] as const,
  )
  return Object.fromEntries(
    entries.filter(([logical, physical]) => isIndex(Number(logical)) && isIndex(physical)),
  )
}

const newVirtualPad = () =>
  ({
    id: 'ludovista virtueller Controller (STANDARD GAMEPAD)',
    index: VIRTUAL_INDEX,
    connected: true,
    mapping: 'standard',
    timestamp: 0,
    buttons: Array.from({ length: BUTTON_COUNT }, () => btn(0)),
    axes: Array.from({ length: AXIS_COUNT }, () => 0),
    vibrationActuator: null,
    hapticActuators: [],
  }) as unknown as Mutable<Gamepad>

const readJson = (page: Window, key: string): unknown =>
  quietly(() => JSON.parse(page.localStorage.getItem(key) ?? 'null'))

function readStoredMaps(page: Window): Record<string, PadMap> {
  const stored = readJson(page, MAPS)
  return stored && typeof stored === 'object' ? (stored as Record<string, PadMap>) : {}
}

const readMaps = (page: Window): Record<string, PadMap> => ({
  ...readStoredMaps(page),
  ...(page as Partial<Pick<typeof globalThis, 'LUDOVISTA_PADMAPS'>>).LUDOVISTA_PADMAPS,
})
