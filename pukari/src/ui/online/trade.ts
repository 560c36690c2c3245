/** Trading one creature for another: both see both offers, and both confirm them. */
import type { Link, LinkMessage } from '../../core/net.ts'
import { canOffer, nameOf, type PeerInfo } from '../../logic/link.ts'
import { type Monster, species } from '../../logic/monster.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { button, mainButton } from '../menus/parts.ts'
import { monCard } from '../mon-card.ts'
import { panel } from '../panel.ts'
import { portrait } from '../portrait.ts'
import { h, typeBadge } from '../ui.ts'
import { agreed, promised, theyPromised } from './deal.ts'
import { type Negotiation, negotiate } from './negotiation.ts'
import { ownCreatures } from './own-creatures.ts'
import { tradeScene } from './scene.ts'

/** Milliseconds without a tap after which the player has seen what the other side offers now. */
const LOOK = 1000

/** Settles when the trade is done or called off. */
export async function tradeFlow(game: Game, link: Link, { name }: PeerInfo): Promise<void> {
  const { ui, audio, save, world } = game
  const talk = negotiate(game, link, name, heard)
  const { deal, leave } = talk
  /** Runs while the player looks at a new offer. */
  let looking: ReturnType<typeof setTimeout> | null = null
  /** Whether the player has tried to confirm meanwhile. */
  let hurried = false
  /** Whether the offer has taken another one's place since the player last did something. */
  let changed = false
  const screen = openLive(
    ui,
    () => drawTrade(game, talk, name, { looking: looking !== null, hurried, changed, pick, confirm }),
    { onBack: leave, onClose: leave },
  )

  const result = await talk.result
  screen.close()
  if (!result.ok) {
    if (result.text) ui.toast(result.text, '🔁')
    return
  }
  audio.sfx('evolve')
  world.refreshFollower()
  game.dexRewards()
  await tradeScene(game, deal.mine!.m, deal.theirs!.m, { name })
  await ui.say([`Tausch geglückt! ${result.text}`])

  function pick(m: Monster): void {
    if (m === deal.mine?.m) return
    const allowed = canOffer(save, m)
    if (!allowed.ok) {
      audio.sfx('error')
      ui.toast(allowed.text, '🔁')
      return
    }
    if (!talk.offer(m)) return
    changed = false
    audio.sfx('confirm')
    screen.redraw(m.uid)
  }

  function confirm(): void {
    if (promised(deal)) return
    if (!deal.mine || !deal.theirs) {
      ui.toast('Beide müssen ein Pukari anbieten.', '🔁')
      return
    }
    if (looking) {
      look()
      if (!hurried) {
        hurried = true
        redraw()
      }
      return
    }
    talk.promise()
    changed = false
    audio.sfx('confirm')
    screen.redraw('confirm')
  }

  function heard({ t }: LinkMessage): void {
    if (t === 'offer') {
      changed = deal.offersSeen > 1
      audio.sfx('confirm')
      look()
    }
    redraw()
  }

  /** Whoever taps on means what was there before. */
  function look(): void {
    if (looking) clearTimeout(looking)
    looking = setTimeout(() => {
      looking = null
      hurried = false
      redraw()
    }, LOOK)
  }

  function redraw(): void {
    screen.redraw(focusedKey(screen.el))
  }
}

const focusedKey = (el: HTMLElement): string | undefined =>
  el.querySelector<HTMLElement>('.focus[data-key]')?.dataset['key']

interface TradeView {
  looking: boolean
  hurried: boolean
  changed: boolean
  pick(m: Monster): void
  confirm(): void
}

function drawTrade(
  game: Game,
  talk: Negotiation,
  name: string,
  { looking, hurried, changed, pick, confirm }: TradeView,
): HTMLElement {
  const { deal, leave } = talk
  const { team, box } = game.save
  const open = deal.mine && deal.theirs && !promised(deal)
  const offered = deal.mine?.m
  const card = (m: Monster, index: number) =>
    monCard(game, m, index, () => pick(m), {
      dataset: { key: m.uid, ...(m === offered && { learn: 'Angebot' }) },
      ...((offered ? m === offered : index === 0) && { 'data-autofocus': '' }),
    })
  return panel(
    game,
    `🔁 Tauschen mit ${name}`,
    [
      h('div.offers', null, [
        offerCard(game, 'Dein Angebot', offered),
        h('span.swap', { 'aria-hidden': 'true' }, '⇄'),
        offerCard(game, `Angebot von ${name}`, deal.theirs?.m, changed),
      ]),
      h('div.buttons', null, [
        mainButton(promised(deal) ? '✔ Bestätigt' : '✔ Tausch bestätigen', confirm, {
          // while the player looks it keeps its focus and its key, since every press on it counts as a hurried one
          class: open ? looking && 'resting' : 'disabled',
          'aria-disabled': String(!open || looking),
          dataset: { key: 'confirm' },
        }),
        button('Abbrechen', leave, {
          class: talk.state === 'handing over' && 'disabled',
          dataset: { key: 'leave' },
        }),
      ]),
      h('p.muted.waiting', null, statusOf(talk, name, { hurried, changed })),
      // the newcomer is in the save already while the creatures are on their way
      ownCreatures({ team, box: box.filter(m => m !== deal.theirs?.m) }, card),
    ],
    {
      hints: [
        ['confirm', 'Wählen'],
        ['back', 'Abbrechen'],
      ],
    },
  )
}

function statusOf(
  { deal, state }: Negotiation,
  name: string,
  { hurried, changed }: Pick<TradeView, 'hurried' | 'changed'>,
): string {
  if (state === 'handing over') return '⏳ Der Tausch läuft – gleich ist es so weit!'
  if (agreed(deal)) return `⏳ Beide haben bestätigt. Warte auf das Gerät von ${name} …`
  if (hurried) return `👀 Schau kurz hin, was ${name} anbietet. Dann kannst du bestätigen.`
  if (changed) return `👀 ${name} bietet jetzt etwas anderes an!`
  if (theyPromised(deal)) return `✔ ${name} hat bestätigt.`
  if (promised(deal)) return `⏳ Warte, bis ${name} bestätigt …`
  return 'Wähle unten dein Angebot. Ändert jemand sein Angebot, muss neu bestätigt werden.'
}

function offerCard(game: Game, title: string, m: Monster | undefined, changed = false): HTMLElement {
  if (!m) return h('div.offer.empty', null, `${title}: noch nichts gewählt`)
  const { type, type2 } = species(m)
  return h('div.offer', { class: changed && 'changed' }, [
    portrait(game, m.id),
    h('div.about', null, [
      h('div.name', null, `${nameOf(m)}${m.shiny ? ' ✨' : ''}`),
      h('div', null, `Lv ${m.lv}`),
      h('div.badges', null, [typeBadge(type), typeBadge(type2)]),
      h('div.muted', null, `${title}${m.held ? ' · trägt ein Item' : ''}`),
    ]),
  ])
}
