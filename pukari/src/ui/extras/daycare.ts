/** The guesthouse where up to two creatures grow while the player travels. */
import { counted } from '../../core/german.ts'
import { calledName } from '../../logic/called.ts'
import {
  collectEgg,
  compatibility,
  compatText,
  DAYCARE_SLOTS,
  deposit,
  ensureDaycare,
  FEE_BASE,
  FEE_PER_LEVEL,
  fee,
  withdraw,
} from '../../logic/daycare.ts'
import { evolutionTarget, type Monster } from '../../logic/monster.ts'
import type { RuleResult } from '../../logic/rule.ts'
import type { DaycareEntry } from '../../logic/save.ts'
import type { Game } from '../game.ts'
import { openLive } from '../live-screen.ts'
import { mainButton } from '../menus/parts.ts'
import { monCard } from '../mon-card.ts'
import { tellOutcome } from '../outcome.ts'
import { panel } from '../panel.ts'
import { type Children, h } from '../ui.ts'

const HOST = 'Wirtin Ilse'

/** Settles when the player leaves. */
export function openDaycare(game: Game): Promise<void> {
  const { ui, save, rng, world } = game
  const screen = openLive(ui, () => panel(game, 'Pension Sonnenblume', body(), { small: true }), {
    onBack: () => screen.close(),
  })
  return screen.closed

  function body(): Children {
    const { mons, egg } = ensureDaycare(save)
    const [first, second] = mons
    return [
      h(
        'p.muted.intro',
        null,
        `Bei ${HOST} wohnen bis zu zwei Pukaris. Sie sammeln Erfahrung, während du unterwegs bist (1 EP pro Schritt). Pukaris mit gemeinsamem Typ legen manchmal ein Ei. Abholen kostet ★${FEE_BASE} plus ★${FEE_PER_LEVEL} pro gewonnenem Level.`,
      ),
      // without its parents nobody can hand it over
      egg &&
        second &&
        h('div.buttons.centre', null, mainButton('🥚 Ei abholen', takeEgg, { 'data-autofocus': '' })),
      h('h3', null, `In der Pension (${mons.length}/${DAYCARE_SLOTS})`),
      mons.length === 0
        ? h('p.muted', null, 'Noch niemand da.')
        : h(
            'div.grid',
            null,
            mons.map((entry, i) => monCard(game, entry.m, 1, () => fetchBack(entry, i))),
          ),
      first && second && h('p.pair', null, `💞 ${compatText(compatibility(first.m, second.m))}`),
      mons.length < DAYCARE_SLOTS && [
        h('h3', null, 'Pukari abgeben'),
        h(
          'div.grid',
          null,
          save.team.map((m, i) => monCard(game, m, i, () => board(i))),
        ),
      ],
      save.eggs.length > 0 &&
        h(
          'p.muted',
          null,
          `Du trägst ${save.eggs.length} Ei${save.eggs.length > 1 ? 'er' : ''} bei dir (Team › Eier).`,
        ),
    ]
  }

  function settle(result: RuleResult, sound: 'item' | 'confirm', icon: string): void {
    tellOutcome(game, result, sound, icon)
    if (!result.ok) return
    world.refreshFollower()
    game.saveNow()
    screen.redraw()
  }

  async function fetchBack(entry: DaycareEntry, i: number): Promise<void> {
    const { m, steps, startLv } = entry
    const text = `${calledName(m)} ist seit ${counted(steps, 'Schritt', 'Schritten')} hier (Lv ${startLv} → ${m.lv}). Abholen kostet ★${fee(entry)}.`
    const answer = await ui.ask({ who: HOST, text }, ['Abholen', 'Hierlassen'], { cancelIndex: 1 })
    if (answer !== 0) return
    const result = withdraw(save, i)
    settle(result, 'item', '🏡')
    if (result.ok) await offerEvolution(m)
  }

  /** What fell due here may have no later occasion: at the highest level nobody grows any more. */
  async function offerEvolution(m: Monster): Promise<void> {
    const to = evolutionTarget(m, { night: game.isNight() })
    if (!to) return
    await game.processGrowth(m, [{ type: 'evolve', uid: m.uid, to }])
    game.saveNow()
    screen.redraw()
    // the form after it may be due as well
    if (m.id === to) await offerEvolution(m)
  }

  function takeEgg(): void {
    settle(collectEgg(save, rng), 'item', '🥚')
  }

  function board(i: number): void {
    settle(deposit(save, save.team, i), 'confirm', '🏡')
  }
}
