/** The story's first pages; settles when they are read or skipped. */
import { INTRO_SLIDES } from '../../data/story.ts'
import { emblemSVG, sparks } from '../brand.ts'
import type { Game } from '../game.ts'
import type { Screen } from '../screen.ts'
import { h } from '../ui.ts'

export function introSlides({ ui }: Pick<Game, 'ui'>): Promise<void> {
  const stage = h('div.stage')
  const el = h('div#intro.focusable', { onclick: advance }, [
    sparks(12, 9),
    h('div.mark', { html: emblemSVG(96) }),
    stage,
  ])
  let page = 0
  show()
  const screen: Screen = {
    el,
    onInput(input) {
      input.nav()
      if (input.pressed('back')) finish()
      else if (input.pressed('confirm')) advance()
      return true
    },
  }
  const closed = new Promise<void>(resolve => {
    screen.onClose = resolve
  })
  ui.push(screen)
  return closed

  function show(): void {
    const { title, text } = INTRO_SLIDES[page]!
    // whoever taps three times on what led here still reads each page
    el.dataset['key'] = title
    const last = page === INTRO_SLIDES.length - 1
    const next = h('div.blink', null, `${last ? 'Los geht’s' : 'Weiter'} ▶`)
    stage.replaceChildren(h('div.slide', null, [h('h2', null, title), h('p', null, text), next]))
  }

  function advance(): void {
    if (page === INTRO_SLIDES.length - 1) {
      finish()
      return
    }
    page++
    ui.audio.sfx('confirm')
    show()
  }

  function finish(): void {
    ui.audio.sfx('confirm')
    ui.pop(screen)
  }
}
