/** Keys as actions, and the way to give an action another key. */
import { type Action, isDirection } from './actions.ts'
import { type Controls, press } from './controls.ts'
import { actionsOf, bindKey, type KeyMap } from './keys.ts'

export interface KeyRemap {
  action: Action
  /** Without a key when the player thought better of it. */
  done(bound: boolean, key?: string): void
}

export interface Keyboard {
  /** By name. Each key remembers what it raised, in case the mapping changes before it is let go. */
  readonly down: Map<string, { code: string; actions: readonly Action[] }>
  remap: KeyRemap | null
}

export function bindKeyboard(page: Window, controls: Controls): Keyboard {
  const keyboard: Keyboard = { down: new Map(), remap: null }
  page.addEventListener('keydown', event => keyDown(controls, keyboard, event))
  page.addEventListener('keyup', event => keyUp(controls, keyboard, event))
  return keyboard
}

export function holdsKey({ down }: Keyboard, action: Action): boolean {
  for (const { actions } of down.values()) if (actions.includes(action)) return true
  return false
}

/** Only running goes on under a key that stays down. */
export function forgetKeys({ down }: Keyboard): void {
  for (const [key, { code, actions }] of down) {
    if (actions.includes('run')) down.set(key, { code, actions: ['run'] })
    else down.delete(key)
  }
}

function keyDown(controls: Controls, keyboard: Keyboard, event: KeyboardEvent): void {
  // filling in a form from memory sends events without a key
  const key = event.key?.toLowerCase()
  if (!key) return
  if (keyboard.remap) {
    event.preventDefault()
    // the key that asked for it may still be down
    if (!event.repeat) finishRemap(controls, keyboard, keyboard.remap, key)
    return
  }
  const keys = controls.settings.get('keys')
  if (isField(event.target) || isShortcut(keys, event)) return

  const actions = actionsOf(keys, key)
  if (actions.length > 0 || MOVES_PAGE.has(key)) event.preventDefault()
  if (event.repeat) {
    for (const action of actions) if (isDirection(action)) controls.edges.add(action)
    return
  }
  controls.lastDevice = 'keyboard'
  keyboard.down.set(key, { code: event.code, actions })
  for (const action of actions) press(controls, action)
}

/** Keys with which the browser scrolls or moves the focus. */
const MOVES_PAGE = new Set(['arrowup', 'arrowdown', 'arrowleft', 'arrowright', ' ', 'tab'])

const isField = (target: EventTarget | null): boolean =>
  ['INPUT', 'TEXTAREA', 'SELECT'].includes((target as Element | null)?.tagName ?? '')

/** Reloading and copying stay the browser's, unless the player gave the modifier itself an action. */
function isShortcut(keys: KeyMap, { metaKey, ctrlKey, altKey }: KeyboardEvent): boolean {
  if (metaKey) return actionsOf(keys, 'meta').length === 0
  // both together are AltGr, which types characters such as "["
  return ctrlKey && !altKey && actionsOf(keys, 'control').length === 0
}

function keyUp(controls: Controls, keyboard: Keyboard, event: KeyboardEvent): void {
  const key = event.key?.toLowerCase()
  for (const [name, { code }] of keyboard.down) {
    // "." pressed and let go with Shift comes up as ":", so the place on the keyboard counts as well;
    // macOS keeps to itself which keys were let go while Command was down
    if (name === key || (code && code === event.code) || key === 'meta') letGo(controls, keyboard, name)
  }
}

function letGo({ held }: Controls, keyboard: Keyboard, key: string): void {
  const actions = keyboard.down.get(key)?.actions ?? []
  keyboard.down.delete(key)
  for (const action of actions) if (!holdsKey(keyboard, action)) held.delete(action)
}

function finishRemap({ settings }: Controls, keyboard: Keyboard, { action, done }: KeyRemap, key: string) {
  keyboard.remap = null
  if (key === 'escape') {
    done(false)
    return
  }
  settings.set('keys', bindKey(settings.get('keys'), action, key))
  done(true, key)
}
