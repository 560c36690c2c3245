/** How players sign in on a page without the cloud-save script's panel. */
import { inApp } from '../../cloud/shared/app-mode.ts'
import { element } from '../../cloud/shared/elements.ts'
import { button } from './page.ts'

/** `then` says what appears here after signing in inside the app, which does so in its games. */
export function signInHere(then: string, signedIn: () => unknown): HTMLElement {
  if (inApp()) {
    const way = `In der App: Öffne ein Spiel, tippe auf ☁ und verbinde dein Google-Konto – danach ${then}`
    return element('p', {}, way)
  }
  const signIn = button(
    'Mit Google anmelden',
    async () => {
      await globalThis.VelmoraCloud!.signIn()
      await signedIn()
    },
    'main',
  )
  return element('div', { className: 'buttons' }, signIn)
}
