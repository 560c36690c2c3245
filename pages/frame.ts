/** What every community page does before it is drawn, the legal ones too. */
import { guardHaste } from '../cloud/shared/haste.ts'
import { ignoreEarlyTaps } from './kit/early-taps.ts'
import { embedded } from './kit/embedded.ts'
import { isSignedIn } from './kit/signed-in.ts'

document.body.classList.toggle('embed', embedded())
// until the page's scripts have looked who it is, nobody is asked to sign in once more
document.body.classList.toggle('waiting', isSignedIn())
ignoreEarlyTaps()
guardHaste()

/** On a slow line the page stays for a while, and each further press would lead one page further back. */
let leaving = false
addEventListener('pageshow', ({ persisted }) => {
  leaving &&= !persisted
})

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
