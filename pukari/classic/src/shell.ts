/** What every screen uses: the one panel for dialogs, the short message, and the states of the game. */
import { type GameState, game } from './state.ts'

export const $ = (id: string): HTMLElement => document.getElementById(id)!

const ALLOWED: Readonly<Record<GameState, readonly GameState[]>> = {
  boot: ['title'],
  title: ['world', 'dialog'],
  world: ['dialog', 'battle', 'title'],
  dialog: ['world', 'battle', 'title', 'dialog', 'result'],
  battle: ['battle', 'result', 'world', 'dialog'],
  result: ['world', 'dialog', 'battle', 'title'],
}

/** The player walks about only in the state "world". */
export function transition(next: GameState): boolean {
  if (next === game.state) return true
  if (!ALLOWED[game.state].includes(next)) {
    console.warn('PUKARI invalid state transition', game.state, next)
    return false
  }
  game.state = next
  document.body.dataset['gameState'] = next
  return true
}

/** A text is a paragraph of its own. */
export type Content = string | Node | readonly (string | Node)[]
/** A thumb in a hurry presses a button that has come under it only if the one before had the same key. */
export type Button = readonly [label: string, action: () => void, disabled?: boolean, key?: string]

/** Texts of saves, files and tables go in as text, never as markup. */
export function element(tag: string, className = '', ...children: (string | Node)[]): HTMLElement {
  const made = document.createElement(tag)
  if (className) made.className = className
  made.append(...children)
  return made
}

export const paragraph = (...children: (string | Node)[]): HTMLElement => element('p', '', ...children)
export const bold = (text: string): HTMLElement => element('b', '', text)

/** Begins on the button at `focus`: where a yes can't be undone, that is the harmless answer. */
export function dialog(title: string, content: Content, buttons: readonly Button[], focus = 0): void {
  if (game.state !== 'battle' && game.state !== 'result') transition('dialog')
  const parts = typeof content === 'string' || content instanceof Node ? [content] : content
  $('title').textContent = title
  $('desc').replaceChildren(...parts.map(part => (typeof part === 'string' ? paragraph(part) : part)))
  $('options').replaceChildren(
    ...buttons.map(([label, action, disabled = false, key = `${title}: ${label}`], place) => {
      const button = document.createElement('button')
      button.type = 'button'
      button.textContent = label
      button.dataset['key'] = key
      // whoever never stops tapping gets the answer that the dialog begins on, or none
      if (place !== focus) button.className = 'grave'
      button.disabled = disabled
      button.onclick = action
      return button
    }),
  )
  $('panel').className = 'show'
  $('card').scrollTop = 0
  focusOption(focus)
}

/** Leaves the view of the stage free. */
export function battleDialog(title: string, content: Content, buttons: readonly Button[]): void {
  dialog(title, content, buttons)
  $('panel').classList.add('battle')
}

export const isPanelOpen = (): boolean => $('panel').classList.contains('show')

/** The option that a controller would choose. */
let focused = 0

const options = () => [...$('options').querySelectorAll<HTMLButtonElement>('button:enabled')]

function focusOption(place: number): void {
  focused = place
  options()[place]?.focus({ preventScroll: place === 0 })
}

/** Goes round at both ends. */
export function moveFocus(by: number): void {
  const count = options().length
  if (count > 0) focusOption((focused + by + count) % count)
}

export function pressFocused(): void {
  const buttons = options()
  buttons[Math.min(focused, buttons.length - 1)]?.click()
}

/** Milliseconds of the page's clock. */
let messageEnds = 0

export function toast(text: string, seconds = 3): void {
  $('message').textContent = text
  $('message').hidden = false
  messageEnds = performance.now() + seconds * 1000
}

export function hideOldMessage(): void {
  if (performance.now() > messageEnds) $('message').hidden = true
}

export function returnToWorld(): void {
  transition(game.booted ? 'world' : 'title')
}

/** Ends whatever the panel shows, a battle included. */
export function close(): void {
  returnToWorld()
  $('panel').className = ''
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
  game.combat = null
  stats()
}

export const choice = (): Button[] => [['Weiter', close]]

/** Shows how the player stands, and saves it. */
export function stats(): void {
  const { save } = game
  $('badge').textContent = `✦ ${save.badges}/16`
  $('count').textContent = `◉ ${save.team.length + save.box.length}`
  $('coins').textContent = `★ ${save.coins}`
  $('location').textContent = save.badges === 16 ? 'Pukari-Meister' : 'Sonnenhain'
  persist()
}

export const persist = (): boolean => game.slots.persist(game.save)
