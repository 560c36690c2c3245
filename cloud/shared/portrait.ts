/** A player's picture, and something else where there is none or it doesn't load. */
import { element } from './elements.ts'

/** Pictures that didn't load; they are not tried again with every redraw. */
const broken = new Set<string>()

export function portrait(src: string, className: string, instead: () => Node | string): Node | string {
  if (!src || broken.has(src)) return instead()
  const image = element('img', { className, alt: '', referrerPolicy: 'no-referrer', src })
  image.addEventListener('error', () => {
    broken.add(src)
    image.replaceWith(instead())
  })
  return image
}
