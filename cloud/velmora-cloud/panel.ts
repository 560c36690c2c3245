/** The visible side of the cloud saves: sign-in, state, save and restore. */
import { keepInFreeCorner } from '../shared/corner.ts'
import { element, keyEvents, pointerEvents, scrollEvents, shield, show } from '../shared/elements.ts'
import { googleLogo } from '../shared/google-logo.ts'
import { guardHaste } from '../shared/haste.ts'
import { portrait } from '../shared/portrait.ts'
import type { CloudActions } from './actions.ts'
import { createSaveButtons } from './panel/save-buttons.ts'
import { stylePanel } from './panel/style.ts'
import { view } from './panel/views.ts'
import type { CloudState } from './state.ts'

/** In a game fast taps may be the game: what they must not hit unread is only what this script lays over it. */
const OURS = ':is(.velmora-panel, .velmora-notice, .velmora-pair)'
const GAME = `:not(html, body, ${OURS}, ${OURS} *)`

export interface Panel {
  /** Builds what is shown; the page's body exists by then. */
  boot(): void
  /** Draws the state anew and tells the account menu of it. */
  render(): void
  /** It stands where its page says that no game runs, so that the page may begin anew without losing anything. */
  onTitle(): boolean
}

export function createPanel(state: CloudState, actions: CloudActions): Panel {
  const { ui, mount, saveButtons } = state.options
  const panel = element('section', { className: 'velmora-panel', ariaLabel: 'Spielstand sichern' })
  const button = element('button', {
    type: 'button',
    className: 'velmora-button',
    ariaLabel: 'Mit Google speichern',
  })
  const labels = createSaveButtons(saveButtons, actions, openByClick)
  /** On a page it may stand in a part that isn't shown, as in a game's menu. */
  let visible = false

  function render(): void {
    if (ui) {
      // before anybody sees its buttons, a page asks nothing of the sign-in's provider
      if (visible && !actions.user()) actions.prepareSignIn()
      labels.write()
      // "Abmelden" is the last button: whoever taps on there hits nothing else
      if (state.signingOut) panel.style.setProperty('--least', `${panel.offsetHeight}px`)
      show(panel, ...view(state, actions))
      drawButton()
    }
    dispatchEvent(new CustomEvent('velmora-cloud-state', { detail: { error: state.lastError } }))
  }

  function drawButton(): void {
    const user = actions.user()
    button.classList.toggle('velmora-on', user !== null)
    button.ariaExpanded = String(!panel.hidden)
    show(
      button,
      portrait(user?.photoURL ?? '', 'velmora-face', () => googleLogo('velmora-logo')),
    )
  }

  function openPanel(): void {
    panel.hidden = false
    render()
    panel.scrollIntoView({ block: 'nearest' })
  }

  function closePanel(): void {
    panel.hidden = true
    render()
  }

  let openedFrom: Element | null = null

  /** Keys and controllers click too, and go on from where the focus is. */
  function openByClick({ detail }: MouseEvent): void {
    openedFrom = document.activeElement
    openPanel()
    if (detail === 0) panel.querySelector('button')?.focus()
  }

  /** The panel may stand over any game, so neither may get what is meant for the other. */
  function float(): void {
    panel.classList.add('velmora-floating')
    panel.hidden = true
    button.dataset['padSkip'] = ''
    for (const part of [panel, button]) {
      // a control that took the focus by a click would keep the keys from the game
      part.addEventListener('mousedown', event => event.preventDefault())
      shield(part, 'mousedown', ...pointerEvents, ...scrollEvents, ...keyEvents)
    }
    button.addEventListener('click', event => {
      if (panel.hidden) openByClick(event)
      else closePanel()
    })
    panel.addEventListener('keydown', ({ key }) => {
      if (key !== 'Escape') return
      closePanel()
      if (openedFrom instanceof HTMLElement) openedFrom.focus()
    })
    // beside the body, which some games write anew for each screen
    document.documentElement.append(panel, button)
    guardHaste(GAME)
    keepInFreeCorner(button, panel)
  }

  return {
    boot() {
      if (!ui) return
      stylePanel()
      const place = mount && document.querySelector(mount)
      if (place) place.append(panel)
      else float()
      labels.start()
      render()
      new IntersectionObserver(([entry]) => {
        visible = entry!.isIntersecting
        if (visible) render()
        else panel.style.removeProperty('--least')
      }).observe(panel)
    },
    render,
    onTitle: () => panel.closest('[data-title]') !== null,
  }
}
