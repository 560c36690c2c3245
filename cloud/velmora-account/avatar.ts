/** A round picture of the player, or the initial. */
import type { AccountUser } from '../shared/account.ts'
import { element } from '../shared/elements.ts'

/** Pictures that didn't load; they are not tried again with every redraw. */
const broken = new Set<string>()

export function avatar({ name, picture }: AccountUser): HTMLElement {
  const round = element('span', { className: 'lx-acc-av', ariaHidden: 'true' })
  const initial = [...name.trim()][0]?.toUpperCase() ?? '👤'
  if (picture.startsWith('https://') && !broken.has(picture)) {
    const image = element('img', { alt: '', referrerPolicy: 'no-referrer', src: picture })
    image.addEventListener('error', () => {
      broken.add(picture)
      round.replaceChildren(initial)
    })
    round.append(image)
  } else {
    round.append(initial)
  }
  return round
}
