/** A name or a code, typed on a keyboard, tapped, or picked with a controller. */
import { visible } from '../../../cloud/shared/visible.ts'
import type { Action } from '../core/input.ts'
import { h } from './element.ts'
import { isOpen } from './live-screen.ts'
import type { Screen, ScreenStack, UIServices } from './screen.ts'

/** What typing needs of the interface. */
interface TypingUI extends ScreenStack, Pick<UIServices, 'input'> {
  hintsBar(hints: readonly (readonly [action: Action, label: string])[]): HTMLElement
}

export interface TextEntryOptions {
  title?: string | undefined
  value?: string | undefined
  /** Characters. */
  max?: number | undefined
  placeholder?: string | undefined
  /** Offers digits too, for codes. */
  digits?: boolean | undefined
}

const LETTERS = ['ABCDEFGHIJ', 'KLMNOPQRST', 'UVWXYZÄÖÜß', 'abcdefghij', 'klmnopqrst', 'uvwxyzäöü-']
const DIGITS = '0123456789'

/** The field takes the keys of a keyboard, whatever they do in the game. */
const hint = (key: string, label: string) => h('span.hint', null, [h('kbd.key', null, key), label])

/** Whether the key writes something. Remote controls have none that do, and the page makes some up for controllers. */
const isTyped = ({ key, isTrusted, ctrlKey, altKey, metaKey }: KeyboardEvent): boolean =>
  // both together are AltGr
  isTrusted && (key.length === 1 || key === 'Dead') && !metaKey && (!ctrlKey || altKey)

export function openTextEntry(
  ui: TypingUI,
  { title = 'Name', value = '', max = 12, placeholder = '', digits = false }: TextEntryOptions,
): Promise<string | null> {
  let text = String(value).slice(0, max)
  let result: string | null = null

  const field = h('input.text-field', {
    type: 'text',
    maxlength: max,
    placeholder,
    autocomplete: 'off',
    autocapitalize: 'off',
    spellcheck: 'false',
    'aria-label': title,
    // the keys below serve controllers: the page's own on-screen keyboard stays away
    'data-pad-skip': '',
    oninput: () => {
      write(field.value)
    },
    onkeydown: event => {
      // the next letters after a Tab would steer the game
      if (event.key === 'Tab') event.preventDefault()
      if (event.key !== 'Enter' && event.key !== 'Escape') return
      event.preventDefault()
      close(event.key === 'Enter')
    },
  })
  field.value = text

  const rows = digits ? [...LETTERS, DIGITS] : LETTERS
  const keys = h('div.keyboard', null, [
    Array.from(rows.join(''), character => key(character, () => write(text + character))),
    key('Leer', () => write(`${text} `), 'wide'),
    key('⌫', erase, 'wide'),
    key('✓ Fertig', () => close(true), 'wide done'),
  ])
  // in words: a cross looks like the way to end the typing, and would drop the name
  const cancel = h('button.cancel.focusable', { type: 'button', onclick: () => close(false) }, 'Abbrechen')
  // a click must not take the keyboard from the field, or the next letters typed would steer the game;
  // only a tap beside the keys may put a phone's own keyboard away
  const keepTyping = (event: MouseEvent) => {
    const { target } = event
    if (target !== field && (ui.input.lastDevice !== 'touch' || keys.contains(target as Node)))
      event.preventDefault()
  }
  const el = h(
    'div.screen',
    { onmousedown: keepTyping },
    h('div.panel.small.text-entry', null, [
      h('header.panel-head', null, [h('h2', null, title), cancel]),
      h('div.panel-body', null, [field, keys]),
      hints(),
    ]),
  )
  const screen: Screen = {
    el,
    onBack: () => (text ? erase() : close(false)),
    onMenu: () => close(true),
  }
  // whoever came here with a finger may have a keyboard, too: its letters would steer the keys above
  const takeLetters = (event: KeyboardEvent) => {
    if (event.target === field || ui.stack.at(-1) !== screen || !isTyped(event)) return
    event.stopPropagation()
    ui.input.lastDevice = 'keyboard'
    field.focus()
  }
  document.addEventListener('keydown', takeLetters)
  const closed = new Promise<void>(resolve => {
    screen.onClose = () => {
      document.removeEventListener('keydown', takeLetters)
      resolve()
    }
  })
  const { nav } = ui.push(screen)
  nav.focus(keys.querySelector<HTMLElement>('.focusable'))
  requestAnimationFrame(() => {
    if (isOpen(ui, screen) && ui.input.lastDevice === 'keyboard') field.focus()
  })
  return closed.then(() => result)

  function hints(): HTMLElement | null {
    switch (ui.input.lastDevice) {
      case 'keyboard':
        return h('footer.panel-foot', null, [hint('⏎', 'Fertig'), hint('Esc', 'Abbrechen')])
      case 'gamepad':
        return ui.hintsBar([
          ['confirm', 'Zeichen'],
          ['back', 'Löschen'],
          ['menu', 'Fertig'],
        ])
      // the keys say it themselves
      case 'touch':
        return null
    }
  }

  function key(label: string, onclick: () => void, cls?: string): HTMLElement {
    return h('button.focusable', { type: 'button', class: cls, onclick }, label)
  }

  function write(wanted: string): void {
    text = wanted.slice(0, max)
    if (field.value !== text) field.value = text
  }

  function erase(): void {
    write(Array.from(text).slice(0, -1).join(''))
  }

  function close(finished: boolean): void {
    if (finished) result = visible(text).trim()
    ui.pop(screen)
  }
}
