/** A short message that slides in at the top and leaves by itself. */
import { element } from '../../cloud/shared/elements.ts'

let shown: HTMLElement | undefined
let timer: ReturnType<typeof setTimeout> | undefined

export function toast(text: string, stays = 3500): void {
  if (!shown) {
    shown = element('div', { className: 'toast', role: 'status' })
    document.body.append(shown)
  }
  shown.textContent = text
  // in the next frame, or there is nothing to slide from
  requestAnimationFrame(() => shown!.classList.add('in'))
  clearTimeout(timer)
  timer = setTimeout(() => shown!.classList.remove('in'), stays)
}
