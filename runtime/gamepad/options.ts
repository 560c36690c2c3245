/** What a page wants of its controller layer: keys, labels and buttons on the screen for each controller button. */
import { type Button, isButton, WAYS } from './names.ts'

/** In the order up, down, left, right. */
export type Ways<Value> = [up: Value, down: Value, left: Value, right: Value]

export const DIRS: Readonly<Record<string, Readonly<Ways<string>>>> = {
  arrows: ['ArrowUp', 'ArrowDown', 'ArrowLeft', 'ArrowRight'],
  wasd: ['KeyW', 'KeyS', 'KeyA', 'KeyD'],
  qe: ['', '', 'KeyQ', 'KeyE'],
}

export interface Options {
  /** What the left stick sends: the name of a set of direction keys, or anything else for none. */
  ls: string
  /** `cursor`, `stay`, `scroll`, a set of direction keys or `none`. */
  rs: string
  nav: boolean
  /** In games that run in the Windows app: keys only, nothing is drawn. */
  plain: boolean
  /** For games that read the controller themselves: nothing is made up for them. */
  info: boolean
  /** The button that is held to reach the buttons on the screen. */
  hud?: string
  /** Selectors of the game's menu screens. */
  menu: string
  dlg?: boolean
}

export interface Config {
  /** A key's code, or two with "/" between them; empty for none. */
  readonly map: Record<Button, string>
  readonly dpad: Ways<string>
  readonly labels: Record<string, string>
  /** Selectors of buttons on the screen. */
  readonly binds: Record<string, string>
  readonly options: Options
}

/** The attributes of the script's tag, and what the app that shows the page adds. */
export interface Wishes {
  pad?: string | null | undefined
  labels?: string | null | undefined
  app?: string
}

const HUD_BUTTONS = ['select', 'l3', 'r3', 'off']

const hasWord = (text: string, word: string): boolean => text.split(/\s+/).includes(word)

export function readConfig({ pad, labels, app }: Wishes): Config {
  const config: Config = {
    map: {
      a: 'Enter',
      b: 'Escape',
      x: 'Space',
      y: 'KeyE',
      lb: 'KeyQ',
      rb: 'KeyE',
      lt: '',
      rt: '',
      select: 'KeyM',
      start: 'KeyP',
      l3: '',
      r3: '',
    },
    dpad: [...DIRS.arrows!],
    // they are filled with names from outside
    labels: Object.create(null),
    binds: Object.create(null),
    options: { ls: 'arrows', rs: 'cursor', nav: true, plain: false, info: false, menu: '' },
  }
  for (const token of `${pad ?? ''} ${app ?? ''}`.split(/\s+/)) readToken(config, token)
  readLabels(config, labels ?? '')
  const { options } = config
  options.info = hasWord(pad ?? '', 'info')
  if (hasWord(app ?? '', 'plain')) {
    Object.assign(options, { plain: true, nav: false, dlg: false, menu: '', hud: 'off' })
    if (options.rs === 'cursor') options.rs = 'scroll'
  }
  return config
}

function readToken(config: Config, token: string): void {
  const { options } = config
  if (token === 'nonav') options.nav = false
  const equals = token.indexOf('=')
  if (equals < 0) return
  const name = token.slice(0, equals)
  const value = token.slice(equals + 1)
  if (name === 'hud' && HUD_BUTTONS.includes(value)) options.hud = value
  else if (name === 'menu') options.menu = value.replaceAll('_', ' ')
  else if (token === 'dlg=off') options.dlg = false
  else readBinding(config, name, value)
}

/** Key[/Alternate][:Label][@selector] */
function readBinding({ map, dpad, labels, binds, options }: Config, name: string, entry: string): void {
  const [binding, selector] = split(entry, '@')
  const [keys, label] = split(binding, ':')
  if (selector) binds[name] = selector
  if (label) labels[name] = label.replaceAll('_', ' ')
  const key = keys === '-' ? '' : keys
  const way = WAYS.indexOf(name as 'up')
  if (isButton(name)) map[name] = key
  else if (way >= 0) dpad[way] = key
  else if (name === 'ls' || name === 'rs') options[name] = key || 'none'
}

function split(text: string, sign: string): [before: string, after: string] {
  const at = text.indexOf(sign)
  return at < 0 ? [text, ''] : [text.slice(0, at), text.slice(at + 1)]
}

function readLabels({ labels }: Config, text: string): void {
  for (const entry of text.split(';')) {
    const [name, label] = split(entry, '=').map(part => part.trim()) as [string, string]
    if (name && label) labels[name.toLowerCase()] = label
  }
}
