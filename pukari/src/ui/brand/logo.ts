/** The game's name as it is drawn on the title and while it loads. */
import { SUBTITLE } from '../../data/story.ts'
import { h } from '../ui.ts'
import { emblemSVG } from './emblem.ts'

const WORD = 'PUKARI'
/** Units by which a letter hangs lower than the one before it, counted from the middle. */
const DROP = 3

export function logo(size: 'xl' | 'md' | 'sm' = 'xl'): HTMLElement {
  const middle = (WORD.length - 1) / 2
  const letters = [...WORD].map((letter, i) =>
    h(
      'i',
      { style: { '--i': i, '--drop': Math.abs(i - middle) * DROP }, dataset: { letter } },
      h('b', null, letter),
    ),
  )
  return h('div.brand', { class: size, role: 'img', 'aria-label': `${WORD} – ${SUBTITLE}` }, [
    h('span.mark', { html: emblemSVG(120) }),
    h('span.word', null, letters),
    h('span.band', null, SUBTITLE.toUpperCase()),
  ])
}
