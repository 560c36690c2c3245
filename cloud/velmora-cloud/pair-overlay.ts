/** The browser's side of an app pairing: asks for the sign-in that the app is to use. */
import { element } from '../shared/elements.ts'
import { googleLogo } from '../shared/google-logo.ts'
import { styleDialogs } from './panel/style.ts'

const WAIT = 'Einen Moment …'

/** The button waits for `prepared`. `confirm` fails with the German text to show. */
export function showPairOverlay(prepared: Promise<unknown>, confirm: () => Promise<void>): void {
  styleDialogs()
  const title = element('b', { id: 'velmora-pair-title' }, 'App koppeln')
  const message = element(
    'p',
    { role: 'status' },
    'Melde dich mit Google an, um deine Spielstände in der App zu nutzen.',
  )
  const google = element('button', { type: 'button', disabled: true }, googleLogo('velmora-logo'), WAIT)
  const close = element('button', { type: 'button', className: 'velmora-plain' }, 'Schließen')
  // Focusable itself through its tabIndex, the dialog can take the focus at the end, so that Enter
  // presses neither button at first.
  const overlay = element('dialog', { className: 'velmora-pair', tabIndex: -1 })
  overlay.setAttribute('aria-labelledby', title.id)
  overlay.append(element('div', {}, title, message, google, close))

  const enable = () => {
    google.disabled = false
    google.lastChild!.replaceWith('Mit Google anmelden')
  }
  // A failed preparation enables the button too, so that a press can still try and show its own
  // error.
  prepared.then(enable, enable)
  google.addEventListener('click', async () => {
    // Blocks a second `confirm` while the first runs. The label stays, as the waiting text goes
    // into the message, so after a failure enabling the button is enough.
    google.disabled = true
    message.textContent = WAIT
    try {
      await confirm()
      google.remove()
      message.textContent = 'Fertig! Du kannst jetzt zur App zurückkehren.'
      close.focus()
    } catch (error) {
      google.disabled = false
      message.textContent = (error as Error).message
    }
  })
  close.addEventListener('click', () => overlay.close())
  // Escape closes a modal dialog without the button, so the removal hangs on the event that both
  // ways share.
  overlay.addEventListener('close', () => overlay.remove())
  document.body.append(overlay)
  overlay.showModal()
  overlay.focus()
}
