/** Tells a player who is already playing that a newer save was loaded. */
import { element, keyEvents, pointerEvents, raise, shield } from '../shared/elements.ts'
import { styleDialogs } from './panel/style.ts'

/** Milliseconds. */
const lifetime = 20_000

/** Answers with how it goes before its time. */
export function showReloadNotice(takeOver: () => void): () => void {
  styleDialogs()
  const accept = element('button', { type: 'button' }, 'Jetzt übernehmen')
  const close = element('button', { type: 'button', className: 'velmora-plain', ariaLabel: 'Schließen' }, '✕')
  const notice = element(
    'div',
    { className: 'velmora-notice', role: 'status' },
    '☁️ Neuerer Spielstand aus Google geladen',
    accept,
    close,
  )
  accept.addEventListener('click', () => {
    // the newer save may be of another slot than the one that is played
    dispatchEvent(new Event('velmora-cloud-leave'))
    takeOver()
  })
  const remove = () => notice.remove()
  close.addEventListener('click', remove)
  shield(notice, ...pointerEvents, ...keyEvents)
  raise(notice)
  setTimeout(remove, lifetime)
  return remove
}
