/** Which keys raise which actions. A key is named as the browser reports it, in lower case: "w", " ", "arrowup". */
import { ACTIONS, type Action } from './actions.ts'

export type KeyMap = Readonly<Record<Action, readonly string[]>>

export const DEFAULT_KEYS: KeyMap = {
  up: ['w', 'arrowup'],
  down: ['s', 'arrowdown'],
  left: ['a', 'arrowleft'],
  right: ['d', 'arrowright'],
  confirm: ['e', 'enter', ' '],
  back: ['backspace', 'q'],
  menu: ['escape', 'p'],
  run: ['shift'],
  team: ['t'],
  map: ['m'],
  camLeft: ['z'],
  camRight: ['c'],
  tabPrev: ['[', 'pageup', '1'],
  tabNext: [']', 'pagedown', '3'],
  ride: ['r'],
}

/** The oldest key of an action falls away beyond it. */
export const MAX_KEYS = 3

const NAMES: Readonly<Record<string, string>> = {
  arrowup: '↑',
  arrowdown: '↓',
  arrowleft: '←',
  arrowright: '→',
  ' ': 'Leertaste',
  escape: 'Esc',
  backspace: '⌫',
  pageup: 'Bild↑',
  pagedown: 'Bild↓',
  control: 'Strg',
}

export function keyName(key: string): string {
  if (Object.hasOwn(NAMES, key)) return NAMES[key]!
  // "ß" has no capital of its own and would become "SS"
  return key === 'ß' ? key : key.charAt(0).toUpperCase() + key.slice(1)
}

export const actionsOf = (keys: KeyMap, key: string): Action[] =>
  ACTIONS.filter(action => keys[action].includes(key))

/** The key belongs to this action alone from then on, and comes first. */
export function bindKey(keys: KeyMap, action: Action, key: string): KeyMap {
  const bound = { ...keys }
  for (const each of ACTIONS) bound[each] = keys[each].filter(other => other !== key)
  bound[action] = [key, ...bound[action]].slice(0, MAX_KEYS)
  return bound
}
