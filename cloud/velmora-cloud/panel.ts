/** The visible side of the cloud saves: sign-in, state, save and restore. */
import type { CloudActions } from './actions.ts'
import type { CloudState } from './state.ts'

export interface Panel {
  /** Builds what is shown; the page's body exists by then. */
  boot(): void
  render(): void
  openPanel(): void
}

export function createPanel(state: CloudState, actions: CloudActions): Panel {
  const panel = document.createElement('div')

  const button = (text: string, act: () => void) => {
    const element = document.createElement('button')
    element.textContent = text
    element.onclick = act
    return element
  }

  function content(): (Node | string)[] {
    const user = actions.user()
    const error = state.lastError && `⚠ ${state.lastError}`
    if (user) {
      return [
        user.displayName || 'Spieler',
        error || '● Mit Google verbunden',
        button('Jetzt in Google speichern', actions.saveNow),
        button('Spielstand mit Google wiederherstellen', actions.restore),
        button('Älteren Stand wiederherstellen', actions.restoreOlder),
        button('Abmelden', actions.signOut),
      ]
    }
    const pairing = actions.pairInfo()
    if (pairing) {
      const link = document.createElement('a')
      link.textContent = 'Link im Browser öffnen'
      link.href = pairing.link
      link.target = '_blank'
      link.rel = 'noopener'
      return [link, button('Abbrechen', actions.cancelPair)]
    }
    return [error || state.options.hint, button('Mit Google speichern', actions.signIn)]
  }

  function render(): void {
    dispatchEvent(new Event('velmora-cloud-state'))
    panel.replaceChildren(...content())
  }

  return {
    boot() {
      if (!state.options.ui) return
      const mount = state.options.mount && document.querySelector(state.options.mount)
      ;(mount || document.body).append(panel)
      render()
    },
    render,
    openPanel: () => panel.scrollIntoView(),
  }
}
