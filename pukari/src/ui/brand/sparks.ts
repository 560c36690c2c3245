/** Dots of light that rise over their parent. */
import { h } from '../ui.ts'
import { rnd } from './random.ts'

export function sparks(count = 14, seed = 7): HTMLElement {
  const r = rnd(seed)
  const spark = () =>
    h('i', {
      style: {
        left: `${(r() * 100).toFixed(1)}%`,
        animationDelay: `${(-r() * 9).toFixed(2)}s`,
        animationDuration: `${(7 + r() * 6).toFixed(2)}s`,
        '--scale': (0.5 + r() * 0.9).toFixed(2),
      },
    })
  return h('div.sparks', { 'aria-hidden': 'true' }, Array.from({ length: count }, spark))
}
