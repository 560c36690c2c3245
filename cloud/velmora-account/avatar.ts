/** A round picture of the player, or the initial. */
import type { AccountUser } from '../shared/account.ts'
import { element } from '../shared/elements.ts'
import { portrait } from '../shared/portrait.ts'

export function avatar({ name, picture }: AccountUser): HTMLElement {
  const initial = () => [...name.trim()][0]?.toUpperCase() ?? '👤'
  const address = picture.startsWith('https://') ? picture : ''
  return element(
    'span',
    { className: 'lx-acc-av', ariaHidden: 'true' },
    portrait(address, 'lx-acc-picture', initial),
  )
}
