/** The page of switches that bend the rules. */
import { allOff, anyOn, CHEATS, type CheatDef, ensure, isOn, toggle } from '../logic/cheats.ts'
import type { Game } from './game.ts'
import { openLive } from './live-screen.ts'
import { button } from './menus/parts.ts'
import { panel } from './panel.ts'
import { h } from './ui.ts'

/** Settles when the page is closed. */
export function openCheats(game: Game): Promise<void> {
  const { ui, save, audio, rng, world } = game
  ensure(save)
  const groups = [...new Set(CHEATS.map(({ group }) => group))]
  const screen = openLive(ui, draw, { onBack: () => screen.close() })
  return screen.closed

  function draw(): HTMLElement {
    return panel(
      game,
      '🎮 Cheats',
      [
        h(
          'p.muted.intro',
          null,
          'Antippen oder bestätigen schaltet einen Cheat an oder aus. Geschenke (Pukaris, Entwicklung, Items) nimmt das Ausschalten genau wieder zurück. Im Online-Kampf wirken keine Cheats.',
        ),
        groups.map(group => [
          h('h3', null, group),
          h('div.list.columns', null, CHEATS.filter(cheat => cheat.group === group).map(switchRow)),
        ]),
        h('div.buttons.end', null, button('⟲ Alle Cheats aus', switchAllOff)),
      ],
      {
        hints: [
          ['confirm', 'An/Aus'],
          ['back', 'Zurück'],
        ],
      },
    )
  }

  function switchRow(cheat: CheatDef): HTMLElement {
    const on = isOn(save, cheat.id)
    return h(
      'button.row.cheat.focusable',
      {
        type: 'button',
        class: on && 'on',
        'aria-pressed': String(on),
        dataset: { key: cheat.id },
        onclick: () => flip(cheat),
      },
      [
        h('span.cheat-icon', null, cheat.icon),
        h('div.about', null, [h('div.title', null, cheat.name), h('div.muted', null, cheat.desc)]),
        h('span.switch', null, on ? 'AN' : 'AUS'),
      ],
    )
  }

  function flip({ id, name, icon, kind }: CheatDef): void {
    const result = toggle(save, id, rng)
    if (!result.changed) return
    audio.sfx(result.on ? 'item' : 'confirm')
    ui.toast(`${name} ${result.on ? 'an' : 'aus'}`, icon)
    if (kind === 'gift') {
      world.refreshFollower()
      game.saveNow()
    }
    screen.redraw(id)
  }

  function switchAllOff(): void {
    if (!anyOn(save)) return
    allOff(save)
    world.refreshFollower()
    game.saveNow()
    ui.toast('Alle Cheats aus', '🎮')
    screen.redraw()
  }
}
