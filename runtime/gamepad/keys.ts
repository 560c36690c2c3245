/** Key events for pages that know nothing of controllers, and whether the page did anything with them. */
import type { Layer } from './layer.ts'

interface Key {
  key: string
  keyCode: number
}

const KEYS: ReadonlyMap<string, Key> = new Map([
  ['Enter', { key: 'Enter', keyCode: 13 }],
  ['Escape', { key: 'Escape', keyCode: 27 }],
  ['Space', { key: ' ', keyCode: 32 }],
  ['Tab', { key: 'Tab', keyCode: 9 }],
  ['Backspace', { key: 'Backspace', keyCode: 8 }],
  ['Delete', { key: 'Delete', keyCode: 46 }],
  ['ArrowUp', { key: 'ArrowUp', keyCode: 38 }],
  ['ArrowDown', { key: 'ArrowDown', keyCode: 40 }],
  ['ArrowLeft', { key: 'ArrowLeft', keyCode: 37 }],
  ['ArrowRight', { key: 'ArrowRight', keyCode: 39 }],
  ['ShiftLeft', { key: 'Shift', keyCode: 16 }],
  ['ControlLeft', { key: 'Control', keyCode: 17 }],
  ['Equal', { key: '+', keyCode: 187 }],
  ['Minus', { key: '-', keyCode: 189 }],
])

export function keyInfo(code: string): Key {
  const known = KEYS.get(code)
  if (known) return known
  const sign = /^(?:Key([A-Z])|Digit(\d))$/.exec(code)
  const character = sign?.[1] ?? sign?.[2]
  return character
    ? { key: character.toLowerCase(), keyCode: character.charCodeAt(0) }
    : { key: code, keyCode: 0 }
}

/**
 * Sends one key event; an empty code sends nothing. Says whether the page handled it: then it cancelled the event,
 * changed something or moved the focus.
 */
export function send({ keys }: Layer, code: string, down: boolean): boolean {
  if (!code) return false
  const holders = keys.get(code) ?? 0
  if (!down && holders === 0) return false
  const left = holders + (down ? 1 : -1)
  if (left > 0) keys.set(code, left)
  else keys.delete(code)
  // two buttons may mean one key
  const changes = down ? holders === 0 : left === 0
  return changes && dispatch(code, down)
}

export function releaseAll({ keys }: Layer): void {
  const codes = [...keys.keys()]
  keys.clear()
  for (const code of codes) dispatch(code, false)
}

function dispatch(code: string, down: boolean): boolean {
  const focused = document.activeElement
  const target = keyTarget(focused)
  const event = keyEvent(code, down)
  const changes = down ? watchChanges() : undefined
  const cancelled = !target.dispatchEvent(event)
  const handled = cancelled || changes?.() === true || document.activeElement !== focused
  const presses = down && code === 'Enter' && !cancelled && target === document.activeElement
  if (presses && takesEnter(target)) {
    // made-up key events lack what the browser does with real ones
    target.click()
    return true
  }
  return handled
}

function keyTarget(focused: Element | null): Element {
  const nowhere =
    !focused || focused === document.documentElement || /^(I?FRAME|OBJECT|EMBED)$/.test(focused.tagName)
  return nowhere ? (document.body ?? document.documentElement) : focused
}

function keyEvent(code: string, down: boolean): KeyboardEvent {
  const { key, keyCode } = keyInfo(code)
  const event = new KeyboardEvent(down ? 'keydown' : 'keyup', {
    key,
    code,
    keyCode,
    which: keyCode,
    shiftKey: down && code === 'ShiftLeft',
    bubbles: true,
    cancelable: true,
    composed: true,
  } as KeyboardEventInit)
  // older games read these, and not every browser takes them from the constructor
  for (const field of ['keyCode', 'which'] as const) {
    if (event[field] !== keyCode) Object.defineProperty(event, field, { value: keyCode })
  }
  return event
}

/** Returns the function that ends watching and says whether anything has changed. */
function watchChanges(): () => boolean {
  const observer = new MutationObserver(() => {})
  observer.observe(document.body ?? document.documentElement, {
    subtree: true,
    childList: true,
    attributes: true,
    characterData: true,
  })
  return () => {
    const changed = observer.takeRecords().length > 0
    observer.disconnect()
    return changed
  }
}

const PRESSABLE =
  'button, a[href], summary, input:is([type=button], [type=submit], [type=reset], [type=checkbox], [type=radio], [type=image])'

const takesEnter = (target: Element): target is HTMLElement =>
  target.isConnected && target.matches(PRESSABLE) && !target.matches(':disabled')
