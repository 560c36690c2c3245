/** The keys: walking while they are held, and the action and menu keys at once. */
import { interact } from '../interact.ts'
import { assignKey } from '../screens/controls.ts'
import { mainMenu } from '../screens/menu.ts'
import { close } from '../shell.ts'
import { game } from '../state.ts'

const held = new Set<string>()

export const nameOfKey = ({ key }: KeyboardEvent): string => (key === ' ' ? 'space' : key.toLowerCase())

type Direction = 'up' | 'down' | 'left' | 'right'

const isHeld = (direction: Direction) =>
  Number(held.has(game.controls[direction]) || held.has(`arrow${direction}`))

export const keyVector = () => ({
  x: isHeld('right') - isHeld('left'),
  y: isHeld('down') - isHeld('up'),
})

export const isRunning = (): boolean => held.has(game.controls.run)

const SCROLLING = ['arrowup', 'arrowdown', 'arrowleft', 'arrowright', 'space']

function press(event: KeyboardEvent): void {
  // a browser that fills in a field sends events without a key
  if (!event.key || event.target instanceof HTMLInputElement) return
  const key = nameOfKey(event)
  if (assignKey(key)) {
    event.preventDefault()
    return
  }
  // a button in focus takes these itself
  if (event.target instanceof HTMLButtonElement && (key === 'space' || key === 'enter')) return
  if (game.state === 'world' && SCROLLING.includes(key)) event.preventDefault()
  held.add(key)
  if (!event.repeat) act(key, event)
}

function act(key: string, event: Event): void {
  const { controls, state, combat, booted } = game
  if (key === controls.action && state === 'world') interact()
  else if (key === controls.menu && state === 'dialog' && !combat && booted) close()
  else if (key === controls.menu && state === 'world') mainMenu()
  else return
  // or it would press the button that the new dialog puts in focus
  event.preventDefault()
}

export function listenToKeys(onBlur: () => void): void {
  addEventListener('keydown', press)
  addEventListener('keyup', event => {
    if (event.key) held.delete(nameOfKey(event))
  })
  addEventListener('blur', () => {
    held.clear()
    onBlur()
  })
}
