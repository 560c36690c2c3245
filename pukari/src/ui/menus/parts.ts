/** Small parts that the pages of the menu share. */
import { type Attributes, type Children, h } from '../ui.ts'

export function button(label: Children, onclick: () => unknown, attributes: Attributes = {}): HTMLElement {
  return h('button.button.quiet.focusable', { type: 'button', onclick, ...attributes }, label)
}

/** For what the screen is about. */
export function mainButton(
  label: Children,
  onclick: () => unknown,
  attributes: Attributes = {},
): HTMLElement {
  return h('button.button.primary.focusable', { type: 'button', onclick, ...attributes }, label)
}

export interface Row {
  title: Children
  /** Muted, below the title. */
  text?: Children
  /** At the right end. */
  end?: Children
  /** Plain rows do nothing and take no focus. */
  onclick?: (() => unknown) | undefined
  key?: string
  class?: string
}

export function row({ title, text, end, onclick, key, class: cls }: Row): HTMLElement {
  return h(
    onclick ? 'button.row.focusable' : 'div.row',
    { class: cls, ...(onclick && { type: 'button', onclick }), ...(key && { dataset: { key } }) },
    [
      h('div.about', null, [h('div.title', null, title), text && h('div.muted', null, text)]),
      end !== undefined && h('div.end', null, end),
    ],
  )
}

/** "007" */
export const threeDigits = (n: number): string => String(n).padStart(3, '0')
