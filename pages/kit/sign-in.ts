/** How players sign in on a page without the cloud-save script's panel. */
import { inApp } from '../../cloud/shared/app-mode.ts'
import { element } from '../../cloud/shared/elements.ts'
import { button } from './page.ts'

const LABEL = 'Mit Google anmelden'

/** `then` says what appears here after signing in inside the app, which does so in its games. */
export function signInHere(then: string, signedIn: () => unknown): HTMLElement {
  if (inApp()) {
    const way = `In der App: Öffne ein Spiel, tippe auf ☁ und verbinde dein Google-Konto – danach ${then}`
    return element('p', {}, way)
  }
  const cloud = globalThis.VelmoraCloud!
  const failure = element('p', { className: 'status bad', role: 'alert', hidden: true })
  const signIn = button(
    'Einen Moment …',
    async () => {
      signIn.disabled = true
      failure.hidden = true
      const error = await cloud.signIn()
      signIn.disabled = false
      failure.textContent = `⚠ ${error}`
      failure.hidden = !error
      await signedIn()
    },
    'main',
  )
  signIn.disabled = true
  cloud.prepareSignIn().then(() => {
    signIn.textContent = LABEL
    signIn.disabled = false
  })
  return element('div', {}, element('div', { className: 'buttons' }, signIn), failure)
}
