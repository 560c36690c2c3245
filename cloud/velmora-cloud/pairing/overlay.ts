/**
 * The browser's side of an app pairing: asks for the sign-in that the app is to use. Anybody can send such a link, and
 * whoever confirms it gives their account away, so it is easier to close than to confirm.
 */
import { element } from '../../shared/elements.ts'
import { googleLogo } from '../../shared/google-logo.ts'
import type { Known } from '../pairing.ts'
import { styleDialogs } from '../panel/style.ts'

const WAIT = 'Einen Moment …'
/** Milliseconds without a tap: who taps faster hasn't read what it is about. */
const CALM = 1000

/**
 * The button waits for `prepared`, which tells whose sign-in is there. `confirm` hands it over, or that of whoever signs
 * in then; it fails with the German text to show.
 */
export function showPairOverlay(
  prepared: Promise<Known | null>,
  confirm: (known: Known | null) => Promise<void>,
): void {
  styleDialogs()
  const title = element('b', { id: 'velmora-pair-title' }, 'App koppeln')
  const message = element(
    'p',
    { role: 'status' },
    'Melde dich mit Google an, um deine Spielstände in der App zu nutzen.',
  )
  const whose = element('p', { className: 'velmora-whose' }, WAIT)
  const doubt = element('p', {}, 'Hast du das Koppeln nicht selbst begonnen? Tippe auf „Schließen“.')
  const close = element('button', { type: 'button', autofocus: true }, 'Schließen')
  const google = element(
    'button',
    { type: 'button', className: 'velmora-plain' },
    googleLogo('velmora-logo'),
    WAIT,
  )
  const overlay = element('dialog', { className: 'velmora-pair' })
  overlay.setAttribute('aria-labelledby', title.id)
  overlay.append(element('div', {}, title, message, whose, doubt, close, google))

  let known: Known | null = null
  let offered = 0
  async function offer(): Promise<void> {
    google.disabled = true
    google.lastChild!.replaceWith(WAIT)
    known = await prepared.catch(() => null)
    whose.textContent = `Das Gerät, von dem der Link oder Code stammt, bekommt ${accountOf(known)}.`
    await calm()
    google.disabled = false
    google.lastChild!.replaceWith('Mit Google anmelden')
    offered = performance.now()
  }

  google.addEventListener('click', async ({ timeStamp }) => {
    // a busy page hears of earlier taps only now
    if (timeStamp < offered) return offer()
    google.disabled = true
    message.textContent = WAIT
    try {
      await confirm(known)
      for (const part of [google, whose, doubt]) part.remove()
      message.textContent = 'Fertig! Du kannst jetzt zur App zurückkehren.'
      close.focus()
    } catch (error) {
      google.disabled = false
      message.textContent = (error as Error).message
    }
  })
  close.addEventListener('click', () => overlay.close())
  overlay.addEventListener('close', () => overlay.remove())
  document.body.append(overlay)
  overlay.showModal()
  offer()
}

function accountOf(known: Known | null): string {
  if (!known) return 'das ganze Konto, mit dem du dich hier anmeldest'
  return known.name ? `dein ganzes Konto: ${known.name}` : 'dein ganzes Konto'
}

function calm(): Promise<void> {
  return new Promise(resolve => {
    let timer = setTimeout(end, CALM)
    const tapped = () => {
      clearTimeout(timer)
      timer = setTimeout(end, CALM)
    }
    function end(): void {
      removeEventListener('pointerdown', tapped, { capture: true })
      resolve()
    }
    addEventListener('pointerdown', tapped, { capture: true })
  })
}
