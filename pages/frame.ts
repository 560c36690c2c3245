/** What every community page does before it is drawn, the legal ones too. */
import { guardHaste, HASTE } from '../cloud/shared/haste.ts'
import { embedded } from './kit/embedded.ts'

document.body.classList.toggle('embed', embedded())
guardHaste()

/** On a slow line the page stays for a while, and each further press would lead one page further back. */
let leaving = false

function appear(): void {
  leaving = false
  // whoever taps on hasn't seen this page yet, and means the one before
  if (matchMedia('(pointer: coarse)').matches)
    document.body.animate({ pointerEvents: ['none', 'none'] }, HASTE)
}
appear()
addEventListener('pageshow', ({ persisted }) => persisted && appear())

document.addEventListener('click', ({ target }) => {
  if (!(target instanceof Element)) return
  // a frame's way back leads out of the page, so there the button is hidden
  if (target.closest('.back') && !leaving) {
    leaving = true
    history.back()
  }
  const link = target.closest('a')
  if (link && embedded() && link.origin === location.origin && link.pathname.endsWith('.html'))
    link.search = stayEmbedded(link.search)
})

function stayEmbedded(search: string): string {
  const query = new URLSearchParams(search)
  query.set('embed', '1')
  return `?${query}`
}
