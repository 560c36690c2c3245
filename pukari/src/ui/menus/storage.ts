/** Where the creatures wait that don't travel along. */
import { type Monster, TEAM_SIZE } from '../../logic/monster.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { monCard } from '../mon-card.ts'
import { panel } from '../panel.ts'
import { type Children, h } from '../ui.ts'

/** Resolves when the player leaves. */
export function openStorage(game: Game): Promise<void> {
  const { ui, save, world } = game
  const { team, box } = save
  const screen = openLive(ui, () => panel(game, 'Pukari-Lager', body()), { onBack: () => screen.close() })
  return screen.closed

  function body(): Children {
    return [
      h('h3', null, `Team (${team.length}/${TEAM_SIZE}) – antippen zum Einlagern`),
      h(
        'div.grid',
        null,
        team.map((m, i) => monCard(game, m, i, () => store(m, i), { dataset: { key: `store-${m.uid}` } })),
      ),
      h('h3', null, `Lager (${box.length}) – antippen zum Aufnehmen`),
      box.length === 0
        ? h('p.muted', null, 'Das Lager ist leer.')
        : h(
            'div.grid.box',
            null,
            box.map((m, i) => monCard(game, m, 1, () => take(m, i), { dataset: { key: `take-${m.uid}` } })),
          ),
    ]
  }

  function store(m: Monster, i: number): void {
    if (team.length === 1) {
      ui.toast('Mindestens ein Pukari muss im Team bleiben.')
      return
    }
    team.splice(i, 1)
    box.unshift(m)
    moved(`store-${team[Math.min(i, team.length - 1)]!.uid}`)
  }

  function take(m: Monster, i: number): void {
    if (team.length >= TEAM_SIZE) {
      ui.toast('Dein Team ist voll.')
      return
    }
    box.splice(i, 1)
    team.push(m)
    moved(`take-${box[Math.min(i, box.length - 1)]?.uid}`)
  }

  /** `next` is the card that has come to where the other one was. */
  function moved(next: string): void {
    world.refreshFollower()
    screen.redraw(next)
  }
}
