/** Who climbs the battle tower. */
import { counted } from '../../core/german.ts'
import type { Monster } from '../../logic/monster.ts'
import { ensureTower, FLOOR_SIZE, TOWER_LEVEL, TOWER_TEAM } from '../../logic/tower.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { button, mainButton } from '../menus/parts.ts'
import { monCard } from '../mon-card.ts'
import { panel } from '../panel.ts'
import { h } from '../ui.ts'
import { openTowerShop } from './tower-shop.ts'

/** Creatures of the box that may climb. */
const BOX_CHOICE = 30

/** Settles with three creatures, or null when nobody climbs. */
export async function openTower(game: Game): Promise<Monster[] | null> {
  const { ui, save } = game
  const candidates = [...save.team, ...save.box.slice(0, BOX_CHOICE)]
  const picked: Monster[] = []
  let result: Monster[] | null = null
  const screen = openLive(ui, draw, { onBack: () => screen.close() })
  await screen.closed
  return result

  function draw(): HTMLElement {
    const { best, tp } = ensureTower(save)
    const ready = picked.length === TOWER_TEAM
    return panel(game, '🗼 Kampfturm', [
      h('div.pills', null, [
        h('span.pill', null, `🏆 Rekord: ${counted(best, 'Sieg', 'Siege')}`),
        h('span.pill', null, `◆ ${tp} TP`),
        button('◆ TP-Tausch', trade, { dataset: { key: 'shop' } }),
      ]),
      h(
        'p.muted',
        null,
        `Wähle drei Pukaris. Im Turm kämpfen alle auf Level ${TOWER_LEVEL}, ohne Gegenstände aus der Tasche. Nach jedem Kampf wird geheilt. Jede Etage hat ${FLOOR_SIZE} Kämpfe, am Ende wartet ein Etagenboss. Eine Niederlage beendet die Serie.`,
      ),
      h('h3', null, `Team wählen (${picked.length}/${TOWER_TEAM})`),
      // above up to forty cards, whoever has picked three sees it wherever they are
      h(
        'div.buttons.counter.pinned',
        null,
        mainButton('▶ Herausforderung starten', start, {
          class: !ready && 'disabled',
          'aria-disabled': String(!ready),
          dataset: { key: 'start' },
        }),
      ),
      h('div.grid', null, candidates.map(card)),
    ])
  }

  function card(m: Monster, i: number): HTMLElement {
    const place = picked.indexOf(m) + 1
    return monCard(game, m, i, () => toggle(m), {
      dataset: { key: m.uid, ...(place > 0 && { learn: `Gewählt ${place}` }) },
      'aria-pressed': String(place > 0),
      ...(i === 0 && { 'data-autofocus': '' }),
    })
  }

  function toggle(m: Monster): void {
    const at = picked.indexOf(m)
    if (at >= 0) picked.splice(at, 1)
    else if (picked.length < TOWER_TEAM) picked.push(m)
    screen.redraw(m.uid)
  }

  async function trade(): Promise<void> {
    await openTowerShop(game)
    screen.redraw('shop')
  }

  function start(): void {
    if (picked.length < TOWER_TEAM) {
      ui.toast('Wähle drei Pukaris.')
      return
    }
    result = [...picked]
    screen.close()
  }
}
