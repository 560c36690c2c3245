/** Time with the team: petting, playing and feeding. */
import { counted } from '../../core/german.ts'
import { REGIONS } from '../../data/regions.ts'
import { calledName } from '../../logic/called.ts'
import {
  CAMP_ACTIONS,
  type CampAction,
  campAction,
  campLeft,
  friendshipLabel,
  MAX_FRIENDSHIP,
} from '../../logic/camp.ts'
import { count } from '../../logic/items.ts'
import { firstHealthy, type Monster, NEW_FRIENDSHIP } from '../../logic/monster.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { button } from '../menus/parts.ts'
import { monCard } from '../mon-card.ts'
import { panel } from '../panel.ts'
import { h } from '../ui.ts'

const HEARTS = 5

/** Settles when the camp is taken down. */
export async function openCamp(game: Game): Promise<void> {
  const { ui, save, audio, preview, world } = game
  const [leader] = save.team
  if (!leader) return
  let chosen = firstHealthy(save.team) ?? leader
  const { music } = REGIONS[world.current?.region ?? 0] ?? REGIONS[0]!
  audio.play(music)
  const view = h('div#campview.view')
  // at the creature's feet: a notice would cover its face just when it shows how it likes that
  const caption = h('p.caption', { role: 'status' })
  const screen = openLive(ui, draw, { onBack: () => screen.close() })
  await new Promise(requestAnimationFrame)
  preview.attach(view)
  view.append(caption)
  let creature = preview.showCreature(chosen.id, { shiny: chosen.shiny === true })
  await screen.closed
  preview.detach()
  game.updateMusic(true)
  game.saveNow()

  function draw(): HTMLElement {
    const { friendship = NEW_FRIENDSHIP } = chosen
    const left = Math.min(campLeft(save, chosen), MAX_FRIENDSHIP - friendship)
    return panel(
      game,
      '⛺ Pukari-Camp',
      h('div.two.camp', null, [
        h('div', null, [
          view,
          h('p.camp-name', null, [h('b', null, calledName(chosen)), ` · ${friendshipLabel(friendship)}`]),
          h(
            'div.bar.friend',
            null,
            h('i', { style: { width: `${Math.round((100 * friendship) / MAX_FRIENDSHIP)}%` } }),
          ),
        ]),
        h('div', null, [
          h(
            'p.muted',
            null,
            'Verbring Zeit mit deinem Team. Mehr Freundschaft heißt mehr EP – und beste Freunde (❤❤❤) halten im Kampf manchmal einen K.o.-Treffer aus oder schütteln Statusveränderungen ab.',
          ),
          h('div.buttons', null, CAMP_ACTIONS.map(actionButton)),
          h(
            'p.muted',
            null,
            left > 0
              ? `Heute noch ${counted(left, 'Freundschaftspunkt', 'Freundschaftspunkte')} möglich.`
              : `${calledName(chosen)} ist für heute rundum glücklich.`,
          ),
          h('h3', null, 'Wer kommt dran?'),
          h('div.grid', null, save.team.map(card)),
        ]),
      ]),
      {
        hints: [
          ['confirm', 'Wählen'],
          ['back', 'Camp abbauen'],
        ],
      },
    )
  }

  function actionButton(action: CampAction): HTMLElement {
    const { id, icon, label, item } = action
    const left = item ? ` (${count(save.bag, item)})` : ''
    return button(`${icon} ${label}${left}`, () => act(action), { dataset: { key: id } })
  }

  function card(m: Monster, i: number): HTMLElement {
    const choose = () => {
      chosen = m
      caption.textContent = ''
      screen.redraw(m.uid)
      creature = preview.showCreature(m.id, { shiny: m.shiny === true })
    }
    return monCard(game, m, i, choose, { dataset: { key: m.uid } })
  }

  function act({ id, icon }: CampAction): void {
    const result = campAction(save, chosen, id)
    audio.sfx(result.ok ? (result.reached ? 'levelup' : 'heal') : 'error')
    caption.textContent = result.text
    if (result.ok) {
      creature.play('cry', 0.8)
      view.querySelector('.treat')?.remove()
      view.append(h('span.treat', { class: id, 'aria-hidden': 'true' }, icon))
      raiseHearts(view)
    }
    screen.redraw(id)
  }
}

function raiseHearts(view: HTMLElement): void {
  for (let i = 0; i < HEARTS; i++) {
    const style = { left: `${30 + 40 * Math.random()}%`, 'animation-delay': `${0.12 * i}s` }
    const heart = h('span.heart', { style, 'aria-hidden': 'true' }, '❤')
    view.append(heart)
    setTimeout(() => heart.remove(), 1600 + 120 * i)
  }
}
