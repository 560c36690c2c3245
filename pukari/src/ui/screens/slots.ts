/** Where the player chooses a save slot. */
import { counted } from '../../core/german.ts'
import { SLOTS, type SlotSummary } from '../../logic/save.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { row } from '../menus/parts.ts'
import { fmtTime, panel } from '../panel.ts'
import { h } from '../ui.ts'
import { seals } from './places.ts'

/** Resolves with the chosen slot, or null when the player thinks better of it. */
export function slotScreen(game: Pick<Game, 'ui' | 'store' | 'slot'>): Promise<number | null> {
  const { ui, store } = game
  let chosen: number | null = null
  const screen = openLive(
    ui,
    () => panel(game, 'Spielstände', h('div.list.slots', null, SLOTS.map(slotRow)), { small: true }),
    { onBack: () => screen.close() },
  )
  return screen.closed.then(() => chosen)

  function slotRow(slot: number): HTMLElement {
    const summary = store.summary(slot)
    return h('div.slot', null, [
      row({
        title: `Platz ${slot}${slot === game.slot ? ' ✓' : ''}`,
        text: describe(summary),
        key: `slot${slot}`,
        onclick() {
          chosen = slot
          screen.close()
        },
      }),
      !summary.empty &&
        h(
          'button.button.quiet.focusable',
          { type: 'button', 'aria-label': `Platz ${slot} löschen`, onclick: () => remove(slot) },
          'Löschen',
        ),
    ])
  }

  async function remove(slot: number): Promise<void> {
    const question = `Spielstand ${slot} wirklich löschen? Exportiere ihn vorher, wenn du ihn behalten willst. (Version-1-Daten bleiben als Sicherung erhalten.)`
    if ((await ui.ask(question, ['Abbrechen', 'Löschen'], { cancelIndex: 0 })) !== 1) return
    store.remove(slot)
    screen.redraw(`slot${slot}`)
  }
}

function describe(summary: SlotSummary): string {
  if (summary.empty) return 'Leer'
  const { name, badges, dex, playTime, source } = summary
  const facts = [name, seals(badges), counted(dex, 'Pukari', 'Pukaris'), fmtTime(playTime)]
  if (source === 'legacy') facts.push('aus Version 1')
  return facts.join(' · ')
}
