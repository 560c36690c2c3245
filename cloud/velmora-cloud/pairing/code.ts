/**
 * Signs this page in with the help of a telephone. Browsers open no window for the press of a controller, and
 * televisions often have nothing else to press with.
 */
import { element } from '../../shared/elements.ts'
import { styleDialogs } from '../panel/style.ts'
import { loadScript } from '../sibling.ts'

interface CodeWriter {
  addData(text: string): void
  make(): void
  createSvgTag(look: { margin: number; scalable: boolean }): string
}

/** The controller layer says so. */
export const playsByController = (): boolean => document.documentElement.classList.contains('lx-pad')

/** Returns the function that closes it; `cancel` is called when the player does. */
export function showPairCode(link: string, codeSource: string, cancel: () => void): () => void {
  styleDialogs()
  const title = element('b', { id: 'velmora-pair-title' }, 'Mit dem Handy anmelden')
  const message = element(
    'p',
    {},
    'Scanne den Code und melde dich auf dem Handy mit Google an. Hier geht es dann von selbst weiter.',
  )
  // whoever can't scan it can type it
  const code = element('div', { className: 'velmora-code' }, link)
  const close = element(
    'button',
    { type: 'button', className: 'velmora-plain', autofocus: true },
    'Abbrechen',
  )
  const overlay = element('dialog', { className: 'velmora-pair' })
  overlay.setAttribute('aria-labelledby', title.id)
  overlay.append(element('div', {}, title, message, code, close))
  close.addEventListener('click', () => overlay.close())
  let over = false
  overlay.addEventListener('close', () => {
    overlay.remove()
    if (!over) cancel()
  })
  document.body.append(overlay)
  overlay.showModal()
  drawCode(link, codeSource).then(picture => {
    // drawn in the page itself, it would lose its shapes to the rules that free us from the page's looks
    if (picture)
      code.replaceChildren(element('img', { src: `data:image/svg+xml,${encodeURIComponent(picture)}` }))
  })
  return () => {
    over = true
    overlay.close()
  }
}

async function drawCode(text: string, source: string): Promise<string> {
  type Page = { qrcode?: (size: 0, correction: 'M') => CodeWriter }
  if (!(globalThis as Page).qrcode) await loadScript(source)
  const writer = (globalThis as Page).qrcode?.(0, 'M')
  if (!writer) return ''
  writer.addData(text)
  writer.make()
  return writer.createSvgTag({ margin: 0, scalable: true })
}
