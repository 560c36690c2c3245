/** What the player knows of a species. */
import { own } from '../../core/lookup.ts'
import { MOVES } from '../../data/moves.ts'
import { REGIONS } from '../../data/regions.ts'
import { type Behavior, learnset, SPECIES, type SpeciesId } from '../../data/species.ts'
import type { Creature } from '../../engine/creatures/creature.ts'
import { type Habitat, habitatsOf } from '../../logic/encounters.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { panel } from '../panel.ts'
import { type Children, h, hpBar, typeBadge } from '../ui.ts'
import { button, threeDigits } from './parts.ts'
import { evolutionLine, STAT_LABELS, statRow } from './status.ts'

const BEHAVIOUR: Readonly<Record<Behavior, string>> = {
  shy: 'scheu – flieht vor Reisenden',
  curious: 'neugierig – beobachtet Reisende',
  playful: 'verspielt',
  aggressive: 'angriffslustig – stürmt auf Reisende zu',
  sleepy: 'verschlafen',
}

const HABITAT: Readonly<Record<Habitat, string>> = {
  grass: 'Gras',
  water: 'Wasser',
  cave: 'Höhle',
  flowers: 'Blumen',
  night: 'Nacht',
}

const BASE_VALUES = [['hp', 'KP'], ...Object.entries(STAT_LABELS)] as [
  'hp' | keyof typeof STAT_LABELS,
  string,
][]
/** The value that fills a bar. */
const FULL_BASE = 140
const MOST_PLACES = 6

/** `after` runs when the page has closed and the preview is free again. */
export function openDexEntry(game: Game, id: SpeciesId, after?: () => void): void {
  const { ui, audio, preview, save } = game
  const kind = SPECIES[id]
  const caught = own(save.dex, id) === 2
  const view = h('div#dexview.view')
  let figure: Creature | undefined
  const screen = openLive(ui, () => panel(game, kind.name, body()), {
    onBack: () => screen.close(),
    onClose() {
      preview.detach()
      after?.()
    },
    onDraw() {
      preview.attach(view)
      figure = preview.showCreature(id)
    },
  })
  audio.sfx('cry', { id, sp: kind })

  function cry(): void {
    audio.unlock()
    audio.sfx('cry', { id, sp: kind })
    figure?.play('cry', 0.8)
  }

  function body(): Children {
    return h('div.two.creature', null, [
      h('div', null, [view, h('div.buttons', null, button('🔊 Ruf', cry))]),
      h('div.entry', null, [
        h('div.badges', null, [
          typeBadge(kind.type),
          typeBadge(kind.type2),
          h('span.muted', null, `#${threeDigits(kind.dexNo)}`),
        ]),
        h('p.bio', null, kind.bio),
        caught
          ? h(
              'table.stats',
              null,
              BASE_VALUES.map(([stat, label]) =>
                statRow(label, hpBar(kind[stat], FULL_BASE, 'plain'), kind[stat]),
              ),
            )
          : h('p.muted', null, 'Fange dieses Pukari, um seine Werte zu erfahren.'),
        fact('Verhalten', own(BEHAVIOUR, kind.behavior) ?? '–'),
        fact('Fundorte', places(id)),
        fact('Entwicklung', evolutionLine(save, id, ' → ')),
        caught &&
          h(
            'p.muted',
            null,
            `Lernt: ${learnset(id)
              .map(([level, move]) => `${MOVES[move].name} (${level})`)
              .join(', ')}`,
          ),
      ]),
    ])
  }
}

const fact = (label: string, text: string): HTMLElement => h('p', null, [h('b', null, `${label}: `), text])

function places(id: SpeciesId): string {
  const { origin, ancient } = SPECIES[id]
  if (origin) return origin
  if (ancient) return 'Uralter Schrein (Legende)'
  const found = habitatsOf(id).slice(0, MOST_PLACES)
  if (found.length === 0) return 'durch Entwicklung'
  return found.map(({ region, habitat }) => `${REGIONS[region]!.name} (${HABITAT[habitat]})`).join(', ')
}
