/** The browser's side of an app pairing: asks for the sign-in that the app is to use. */

/** `confirm` fails with the German text to show. */
export function showPairOverlay(confirm: () => Promise<void>): void {
  const overlay = document.createElement('div')
  overlay.style.cssText = 'position:fixed;inset:0;z-index:2147483600;background:#000c;color:#fff'
  const title = document.createElement('b')
  title.textContent = 'App koppeln'
  const message = document.createElement('p')
  message.textContent = 'Melde dich mit Google an, um deine Spielstände in der App zu nutzen.'
  const google = document.createElement('button')
  google.textContent = 'Mit Google anmelden'
  google.onclick = async () => {
    google.disabled = true
    message.textContent = 'Einen Moment …'
    try {
      await confirm()
      google.remove()
      message.textContent = 'Fertig! Du kannst jetzt zur App zurückkehren.'
    } catch (error) {
      google.disabled = false
      message.textContent = (error as Error).message
    }
  }
  const close = document.createElement('button')
  close.textContent = 'Schließen'
  close.onclick = () => overlay.remove()
  overlay.append(title, message, google, close)
  document.body.append(overlay)
}
