/** The plaque of the creature that walks along. */
import { own } from '../../core/lookup.ts'
import { SPECIES } from '../../data/species.ts'
import { calledName } from '../../logic/called.ts'
import { type Monster, maxHp } from '../../logic/monster.ts'
import type { Game } from '../game.ts'
import { h, hpBar } from '../ui.ts'

/** Pixels below what the plaque stands under. */
const GAP = 8

export function createCompanion(): { el: HTMLElement; update(game: Game, above: HTMLElement | null): void } {
  const el = h('div.buddy.hidden')
  let shown = ''
  return {
    el,
    /** `above` is what the plaque stands under; without it the style sheet places it. */
    update(game, above) {
      const m = companion(game)
      el.classList.toggle('hidden', !m)
      if (!m) return
      const top = above ? `${Math.round(above.getBoundingClientRect().bottom) + GAP}px` : ''
      if (el.style.top !== top) el.style.top = top
      const picture = game.preview.thumbnail(m.id)
      // a placeholder stands in until the creature's picture is painted
      const key = [m.uid, m.hp, m.lv, picture.length].join()
      if (key === shown) return
      shown = key
      const colour = own(SPECIES, m.id)?.color ?? 0x9a8a7a
      el.style.setProperty('--species', `#${colour.toString(16).padStart(6, '0')}`)
      el.replaceChildren(
        h('img', { src: picture, alt: '' }),
        h('div', null, [h('b', null, `${calledName(m)}  Lv. ${m.lv}`), hpBar(m.hp, maxHp(m))]),
      )
    },
  }
}

/** A ridden creature shows whatever its state, the others only when they can fight. */
function companion({ save, world }: Game): Monster | undefined {
  const { team } = save
  const fit = team.filter(({ hp }) => hp > 0)
  return (
    (world.mount && team.find(({ uid }) => uid === world.mount?.uid)) ??
    fit.find(({ uid }) => uid === save.companion) ??
    fit[0]
  )
}
