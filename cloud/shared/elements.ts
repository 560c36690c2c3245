/** Building page elements, and redrawing them without disturbing whoever is using them. */

type Content = Node | string

export function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]> = {},
  ...content: Content[]
): HTMLElementTagNameMap[Tag] {
  const made = Object.assign(document.createElement(tag), properties)
  made.append(...content)
  return made
}

const controls = 'a, button'

/**
 * Makes `content` all that the element holds. Equal content stays as it is, since a press would miss a
 * button that is exchanged under the finger; otherwise the focus moves on to the control of the same name.
 */
export function show(host: HTMLElement, ...content: Content[]): void {
  const next = document.createElement('div')
  next.append(...content)
  const same =
    next.childNodes.length === host.childNodes.length &&
    [...next.childNodes].every((node, at) => node.isEqualNode(host.childNodes[at]!))
  if (same) return
  const focused = host.contains(document.activeElement) ? document.activeElement : null
  host.replaceChildren(...next.childNodes)
  if (!focused || focused === host) return
  const now = [...host.querySelectorAll<HTMLElement>(controls)]
  const successor = now.find(control => control.textContent === focused.textContent) ?? now[0]
  successor?.focus({ preventScroll: true })
}

/** Shows an element above everything, full-screen games included; where that can't be, by its z-index. */
export function raise(floating: HTMLElement, host: HTMLElement = document.body): void {
  floating.popover = 'manual'
  host.append(floating)
  if (floating.isConnected) floating.showPopover?.()
}

export const scrollEvents = ['wheel', 'touchstart', 'touchmove'] as const
export const pointerEvents = ['pointerdown', 'pointerup', 'mouseup', 'touchend', 'click'] as const
export const keyEvents = ['keydown', 'keyup'] as const

/** Many games act on every event of the page, or cancel it: what is meant for `element` ends there. */
export function shield(element: HTMLElement, ...events: readonly string[]): void {
  for (const name of events) {
    element.addEventListener(name, event => event.stopPropagation(), { passive: true })
  }
}
