/** The window that all menus share. */
import type { Action } from '../core/input.ts'
import type { Game } from './game.ts'
import { type Children, h } from './ui.ts'

export interface PanelOptions {
  tabs?: readonly (readonly [id: string, label: string])[] | undefined
  active?: string | undefined
  onTab?: ((id: string) => void) | undefined
  hints?: readonly (readonly [action: Action, label: string])[] | undefined
  /** What the "✕" is called; false leaves it out, where there is no way back. */
  close?: string | false | undefined
  /** For short questions and lists. */
  small?: boolean | undefined
  /** In addition to the frame's own, for its stylesheet. */
  class?: string | undefined
}

const HINTS = [
  ['confirm', 'Wählen'],
  ['back', 'Zurück'],
] as const

/** The element of a screen: a layer over the world with a window in it. */
export function panel(
  { ui }: Pick<Game, 'ui'>,
  title: string,
  body: Children,
  { tabs, active, onTab, hints = HINTS, close = 'Schließen', small, class: cls }: PanelOptions = {},
): HTMLElement {
  // by its key, whoever closes one screen after the other in a hurry is understood
  const cross =
    close &&
    h('button.close', { type: 'button', 'aria-label': close, dataset: { key: close }, onclick: leave }, '✕')
  const tab = ([id, label]: readonly [string, string]) =>
    h(
      'button.tab',
      {
        type: 'button',
        role: 'tab',
        class: id === active && 'active',
        'aria-selected': String(id === active),
        dataset: { tab: id, key: `tab-${id}` },
        onclick: () => onTab?.(id),
      },
      label,
    )
  const el = h(
    'div.screen',
    null,
    h('section.panel', { class: [small && 'small', cls].filter(Boolean).join(' '), 'aria-label': title }, [
      h('header.panel-head', null, [h('h2', null, title), cross]),
      tabs && h('div.tabs', { role: 'tablist' }, tabs.map(tab)),
      h('div.panel-body', null, body),
      ui.hintsBar(hints),
    ]),
  )
  return el

  /** A question above stays; whoever waits for this screen gets the answer of its "back". */
  function leave(): void {
    const screen = ui.stack.find(one => one.el === el)
    if (screen?.onBack) screen.onBack()
    else if (screen) ui.pop(screen)
  }
}

/** "1 h 02 min" */
export function fmtTime(seconds: number): string {
  const minutes = Math.floor(seconds / 60)
  return `${Math.floor(minutes / 60)} h ${String(minutes % 60).padStart(2, '0')} min`
}
