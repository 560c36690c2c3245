/** Finding what a page's markup holds, and the state that many of its parts show. */
import { element } from '../../cloud/shared/elements.ts'

/** Whether the scripts have loaded that publish these globals. Without them, nobody is waited for. */
export function available(...services: readonly string[]): boolean {
  const all = services.every(name => (globalThis as Record<string, unknown>)[name])
  if (!all) document.body.classList.remove('waiting')
  return all
}

/** An element of the page's own markup, so a missing one is our mistake. */
export function part<Kind extends HTMLElement = HTMLElement>(id: string): Kind {
  const found = document.getElementById(id)
  if (!found) throw new Error(`The page has no element "${id}".`)
  return found as Kind
}

/** A button that can't be pressed again while its action runs. */
export function button(label: string, action: () => unknown, className = ''): HTMLButtonElement {
  const made = element('button', { type: 'button', className }, label)
  made.addEventListener('click', action)
  return made
}

/** A line that says how an action ended; one that begins with "⚠" tells of a failure. */
export function statusLine(text: string): HTMLElement[] {
  if (!text) return []
  const className = text.startsWith('⚠') ? 'status bad' : 'status good'
  return [element('p', { className, role: 'status' }, text)]
}

/** One of several, as toggle buttons. */
export function chips<Value>(
  host: HTMLElement,
  choices: readonly (readonly [value: Value, label: string])[],
  current: Value | undefined,
  choose: (value: Value) => void,
): void {
  // kept where it is the same, so that the focus stays on what was pressed
  const kept = [...host.children]
  if (kept.length !== choices.length || choices.some(([, label], i) => kept[i]!.textContent !== label)) {
    host.replaceChildren(...choices.map(([, label]) => element('button', { type: 'button' }, label)))
  }
  choices.forEach(([value], i) => {
    const chip = host.children[i] as HTMLButtonElement
    chip.ariaPressed = String(value === current)
    chip.onclick = () => choose(value)
  })
}
