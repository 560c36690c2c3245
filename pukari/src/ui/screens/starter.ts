/** Where the player looks at a first creature. */
import { SPECIES, type SpeciesId } from '../../data/species.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { panel } from '../panel.ts'
import { h, typeBadge } from '../ui.ts'

/** A sealed capsule of the professor's; resolves whether the player takes the creature. */
export function starterPreview(game: Game, id: SpeciesId): Promise<boolean> {
  const { ui, preview, audio } = game
  const species = SPECIES[id]
  const view = h('div#starterview.view')
  let taken = false
  const answer = (take: boolean) => () => {
    taken = take
    screen.close()
  }
  const screen = openLive(
    ui,
    () =>
      panel(
        game,
        'Pukari-Kapsel',
        [
          view,
          h('h3', null, [`${species.name} `, typeBadge(species.type)]),
          h('p', null, species.bio),
          h('div.buttons', null, [
            h(
              'button.button.primary.focusable',
              { type: 'button', onclick: answer(true) },
              `Ich wähle ${species.name}!`,
            ),
            h(
              'button.button.quiet.focusable',
              // nobody takes their first creature by pressing once too often
              { type: 'button', 'data-autofocus': '', onclick: answer(false) },
              'Andere Kapsel ansehen',
            ),
          ]),
        ],
        { small: true, class: 'starter' },
      ),
    {
      onBack: answer(false),
      async onDraw() {
        preview.attach(view)
        const creature = preview.showCreature(id)
        audio.sfx('cry', { id, sp: species })
        await creature.ready
        creature.play('happy', 1)
      },
      onClose: () => preview.detach(),
    },
  )
  return screen.closed.then(() => taken)
}
