/** The menu's page with all species that the player knows. */
import { own } from '../../core/lookup.ts'
import { SPECIES, SPECIES_IDS, type SpeciesId } from '../../data/species.ts'
import { caughtCount, seenCount } from '../../logic/progress.ts'
import type { Game } from '../game.ts'
import { portrait } from '../portrait.ts'
import { h } from '../ui.ts'
import { openDexEntry } from './dex-entry.ts'
import { threeDigits } from './parts.ts'
import type { TabView } from './tab.ts'

export const collectionTab: TabView = game => {
  const { save, preview } = game
  const view = h('div#dexbig.view')
  const number = h('div.muted')
  const name = h('b')
  let shown: string | undefined
  // the focus shows what it lies on, and an unknown species would leave the page empty
  const first = SPECIES_IDS.find(id => own(save.dex, id)) ?? SPECIES_IDS[0]

  const grid = h(
    'div.dex-grid.scroll',
    { onnavfocus: follow },
    SPECIES_IDS.map(id => cell(game, id, id === first, () => show(id))),
  )
  return [
    h('div.buttons', null, [
      h('span.pill', null, `◉ Gefangen ${caughtCount(save)}`),
      h('span.pill', null, `👁 Gesehen ${seenCount(save)}`),
      h('span.pill', null, `Arten ${SPECIES_IDS.length}`),
    ]),
    h('div.dex', null, [grid, h('div.dex-side', null, [view, h('div.plate', null, [number, name])])]),
  ]

  /** The mouse moves the focus too. */
  function follow({ target }: Event): void {
    const { species } = (target as HTMLElement).dataset
    if (species) show(species as SpeciesId)
  }

  function show(id: SpeciesId): void {
    const attached = preview.active === view
    if (id === shown && attached) return
    shown = id
    const mark = own(save.dex, id)
    number.textContent = `Nr. ${threeDigits(SPECIES[id].dexNo)}`
    name.textContent = mark ? `${SPECIES[id].name}${mark === 2 ? '  ◉' : ''}` : '???'
    if (!attached) preview.attach(view)
    if (mark) preview.showCreature(id)
    else preview.clearModel()
  }
}

const cell = (game: Game, id: SpeciesId, first: boolean, back: () => void): HTMLElement => {
  const mark = own(game.save.dex, id)
  return h(
    'button.cell.focusable',
    {
      type: 'button',
      class: mark === 2 ? 'caught' : !mark && 'unknown',
      dataset: { species: id },
      'data-autofocus': first,
      onclick: () => {
        if (mark) openDexEntry(game, id, back)
      },
    },
    [mark ? portrait(game, id) : h('div.portrait', null, '?'), threeDigits(SPECIES[id].dexNo)],
  )
}
