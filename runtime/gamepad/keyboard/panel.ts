/** Draws the keyboard on the screen. */
import { element, pointerEvents, shield } from '../../../cloud/shared/elements.ts'
import { createOverlay, hideOverlay, type Overlay, showOverlay, YELLOW } from '../overlay.ts'
import type { Draft } from './draft.ts'
import { type Key, type Mode, oskKeys, type Place } from './keys.ts'

const rules = `
  .lx-pad-keyboard {
    inset: auto auto max(10px, env(safe-area-inset-bottom)) 50%; transform: translateX(-50%);
    width: min(780px, 96vw); padding: 0.6em; pointer-events: auto; touch-action: none;
    border: 1px solid #ffffff2e; border-radius: 1.1em; background: #0b1220; box-shadow: 0 0.6em 2em #0009;
    font-size: min(24px, 4.3vw, 4.4vh); line-height: 1.3;
  }
  .lx-pad-keyboard > .text {
    height: 2.1em; margin-bottom: 0.45em; padding: 0 0.7em; overflow: hidden; white-space: pre;
    border-radius: 0.55em; background: #ffffff14; box-shadow: inset 0 0 0 1px #ffffff24;
    font-size: 1.1em; line-height: 2.1em;
  }
  .lx-pad-keyboard > .text > .caret {
    display: inline-block; position: relative; width: 0; height: 1.3em; vertical-align: -0.28em;
  }
  .lx-pad-keyboard > .text > .caret::after {
    content: ''; position: absolute; inset: 0 -1px; border-radius: 1px; background: ${YELLOW};
    animation: lx-pad-caret 1.1s steps(1) infinite;
  }
  @keyframes lx-pad-caret { 55% { opacity: 0 } }
  .lx-pad-keyboard > .text > .hint { color: #8fa0ba; }
  .lx-pad-keyboard > .keys { display: grid; grid-template-columns: repeat(11, 1fr); gap: 0.22em; }
  .lx-pad-keyboard .key {
    display: flex; align-items: center; justify-content: center; min-width: 0; height: 2em; cursor: pointer;
    border-radius: 0.42em; background: #2b3a54; box-shadow: inset 0 1px 0 #ffffff1f, 0 1px 2px #0006;
    font-weight: 500; white-space: nowrap;
  }
  .lx-pad-keyboard .key.special { background: #172136; color: #cbd5e1; }
  .lx-pad-keyboard .key.wide { font-size: 0.78em; height: 2.564em; }
  .lx-pad-keyboard .key.on { color: ${YELLOW}; }
  .lx-pad-keyboard .key.chosen {
    background: ${YELLOW}; color: #111827; font-weight: 700;
    box-shadow: 0 0 0 2px #0b1220, 0 0 0 4px ${YELLOW}, 0 0 18px 4px ${YELLOW}80;
  }
  .lx-pad-keyboard > .foot {
    margin-top: 0.75em; color: #a5b4cb; font-size: max(0.58em, min(0.95vw, 0.75em), 10px); line-height: 1.8; text-align: center;
  }
  .lx-pad-keyboard > .foot > span { white-space: nowrap; }
  .lx-pad-keyboard > .foot b {
    padding: 0.1em 0.5em; border-radius: 0.9em; background: #334155; box-shadow: inset 0 0 0 1px #ffffff40;
    color: #fff; font-weight: 700;
  }
`

const HELP = [
  ['A', 'Taste'],
  ['B', 'löschen'],
  ['X', 'Leerzeichen'],
  ['Y', 'groß'],
  ['LB/RB', 'Cursor'],
  ['Select', '&123'],
  ['Start', 'fertig'],
] as const

export interface Picture {
  readonly draft: Draft
  readonly secret: boolean
  readonly placeholder: string
  readonly mode: Mode
  readonly shift: boolean
  readonly place: Place
}

let overlay: Overlay | undefined

/** `press` is told of the keys that mouse and fingers press. */
function panel(press: (place: Place) => void): Overlay {
  if (overlay) return overlay
  overlay = createOverlay('keyboard', rules)
  const { root } = overlay
  shield(root, ...pointerEvents, 'mousedown', 'touchstart')
  for (const type of ['pointerdown', 'mousedown']) {
    // the field keeps the focus
    root.addEventListener(type, event => event.preventDefault())
  }
  root.addEventListener('pointerdown', ({ target }) => {
    const key = target instanceof Element ? target.closest<HTMLElement>('.key') : null
    if (key) press({ row: Number(key.dataset['row']), at: Number(key.dataset['at']) })
  })
  return overlay
}

/** Into the dialog of the field, since mouse and fingers reach nothing outside of it. */
export function showPanel(field: Element, press: (place: Place) => void): void {
  showOverlay(panel(press), field.closest<HTMLElement>('dialog[open]') ?? undefined)
}

export function hidePanel(): void {
  if (overlay) hideOverlay(overlay)
}

export const isOnPanel = (event: Event): boolean =>
  overlay !== undefined && event.composedPath().includes(overlay.root)

export function oskDraw(picture: Picture): void {
  if (!overlay) return
  const text = element('div', { className: 'text' }, ...preview(picture))
  const keys = oskKeys(picture.mode).flatMap((row, at) => row.map((key, x) => drawKey(picture, key, at, x)))
  overlay.root.replaceChildren(text, element('div', { className: 'keys' }, ...keys), help())
  const caret = text.querySelector<HTMLElement>('.caret')!
  const { left } = caret.getBoundingClientRect()
  const box = text.getBoundingClientRect()
  // what is being typed stays in sight
  text.scrollLeft = left - box.left - 0.8 * box.width
}

function preview({ draft, secret, placeholder }: Picture): (Node | string)[] {
  const caret = element('span', { className: 'caret' })
  if (!draft.text) return [caret, element('span', { className: 'hint' }, placeholder)]
  const shown = secret ? '•'.repeat(draft.text.length) : draft.text.replaceAll('\n', '↵')
  return [shown.slice(0, draft.start), caret, shown.slice(draft.start)]
}

function drawKey({ shift, place }: Picture, key: Key, row: number, at: number): HTMLElement {
  const isShift = key.kind === 'shift'
  const looks = {
    special: key.kind !== 'ch',
    wide: key.width > 1,
    on: isShift && shift,
    chosen: row === place.row && at === place.at,
  }
  const classes = Object.entries(looks).flatMap(([name, on]) => (on ? name : []))
  const made = element('div', { className: ['key', ...classes].join(' ') }, keyLabel(key, shift))
  made.style.setProperty('grid-column', `${key.column + 1} / span ${key.width}`, 'important')
  Object.assign(made.dataset, { row, at })
  return made
}

function keyLabel({ kind, label }: Key, shift: boolean): string {
  if (!shift) return label
  if (kind === 'shift') return '⬆'
  return kind === 'ch' ? label.toUpperCase() : label
}

const help = () =>
  element(
    'div',
    { className: 'foot' },
    ...HELP.flatMap(([button, meaning], at) => [
      ...(at ? [' · '] : []),
      element('span', {}, element('b', {}, button), ` ${meaning}`),
    ]),
  )
