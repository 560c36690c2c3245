/** Games with save buttons of their own get a cloud button beside each. */
import { element } from '../../shared/elements.ts'
import { googleLogo } from '../../shared/google-logo.ts'
import type { CloudActions } from '../actions.ts'

const copyClass = 'velmora-gbtn'

/** What the copy must not take over: how the game finds its button, whether it works, and its name. */
const notCopied = ['id', 'data-a', 'disabled', 'aria-label']

export interface SaveButtons {
  start(): void
  /** Brings the labels up to date. */
  write(): void
}

/** `selector` matches the game's buttons; empty when it has none. */
export function createSaveButtons(
  selector: string,
  actions: CloudActions,
  open: (event: MouseEvent) => void,
): SaveButtons {
  function write(): void {
    const connected = actions.user() !== null
    setTexts(`.${copyClass}-t`, connected ? 'Mit Google verbunden' : 'Mit Google speichern')
    setTexts(
      `.${copyClass}-h`,
      connected
        ? 'Wird zusätzlich in deinem Google-Konto gesichert.'
        : 'Ohne Google wird nur lokal auf diesem Gerät gespeichert.',
    )
  }

  function place(): void {
    const found = document.querySelectorAll<HTMLElement>(`:is(${selector}):not([data-cloud-done])`)
    for (const button of found) {
      button.dataset['cloudDone'] = '1'
      // the space keeps the two apart where buttons stand in a line of text
      button.after(' ', copyOf(button), element('small', { className: `${copyClass}-h` }))
    }
    if (found.length) write()
  }

  function press(event: MouseEvent): void {
    const target = event.target as Element
    if (target.closest(`.${copyClass}`)) {
      event.preventDefault()
      event.stopImmediatePropagation()
      open(event)
    } else if (target.closest(selector)) {
      actions.saveSoon()
    }
  }

  return {
    start() {
      if (!selector || !('MutationObserver' in globalThis)) return
      addEventListener('click', press, { capture: true })
      place()
      new MutationObserver(place).observe(document.body, { childList: true, subtree: true })
    },
    write,
  }
}

/** Only where it differs: every change wakes the observer, which would write again. */
function setTexts(selector: string, text: string): void {
  for (const label of document.querySelectorAll(selector)) {
    if (label.textContent !== text) label.textContent = text
  }
}

/** It looks like the game's button. */
function copyOf(button: HTMLElement): HTMLElement {
  const copy = button.cloneNode(false) as HTMLElement
  for (const name of notCopied) copy.removeAttribute(name)
  copy.setAttribute('type', 'button')
  copy.classList.add(copyClass)
  copy.append(googleLogo('velmora-logo'), element('span', { className: `${copyClass}-t` }))
  return copy
}
