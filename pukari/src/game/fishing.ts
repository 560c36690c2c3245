/** Fishing: cast, wait, and pull just when it bites. */
import { LAST_REGION } from '../data/regions.ts'
import { isNightAt } from '../logic/daytime.ts'
import { BITE_WINDOW, judgeBite, rollFishing } from '../logic/encounters.ts'
import { add, count } from '../logic/items.ts'
import { surfMount } from '../logic/ride.ts'
import { h } from '../ui/ui.ts'
import type { Game } from './base.ts'
import { canFight } from './common.ts'
import { startSurf } from './riding.ts'

export type Catch = 'hit' | 'early' | 'late' | 'cancel'

/** Milliseconds from the cast to the bite: at least, and at most as much longer. */
const SHORTEST_WAIT = 1400
const WAIT_SPREAD = 2600
/** Milliseconds after the bite in which the line is lost by itself. */
const LOST = BITE_WINDOW + 50
const TIRED = 'Deine Pukaris sind zu erschöpft. Ruh dich erst im Heilzentrum aus.'

export async function fish(game: Game): Promise<void> {
  const { save, ui, audio, world, rng } = game
  if (surfMount(save) && world.mount?.mode !== 'surf') {
    const choices = ['🌊 Surfen', '🎣 Angeln', 'Abbrechen']
    const answer = await ui.ask(['Das Wasser ist ruhig. Was möchtest du tun?'], choices, { cancelIndex: 2 })
    if (answer === 0) startSurf(game)
    if (answer !== 1) return
  }
  if (count(save.bag, 'angel') === 0) {
    add(save.bag, 'angel')
    audio.sfx('item')
    await ui.say([
      {
        who: 'Anglerin Mira',
        text: 'Du schaust so sehnsüchtig aufs Wasser! Hier, nimm meine alte Angel. Auswerfen – und genau dann ziehen, wenn es ruckt. Nicht vorher!',
      },
      'Du erhältst: Angel! (Basis-Items)',
    ])
  }
  if (!canFight(save)) {
    await ui.say([TIRED])
    return
  }
  const outcome = await castLine(game)
  if (outcome === 'cancel') return
  if (outcome !== 'hit') {
    audio.sfx('error')
    const early = outcome === 'early'
    ui.toast(early ? 'Zu früh gezogen – nichts dran.' : 'Zu spät … es ist entwischt.', '🎣')
    return
  }
  audio.sfx('encounter')
  const region = Math.min(LAST_REGION, world.current?.region ?? 0)
  const foe = rollFishing(region, rng, { night: isNightAt(save.worldTime) })
  await game.battle({ kind: 'wild', foeTeam: [foe], canCatch: true, ai: 0 })
}

export function castLine(game: Game): Promise<Catch> {
  const { ui, audio, settings, rng, world } = game
  const mark = h('div.fishmark', {}, '…')
  const line = h('p', {}, 'Die Angel ist ausgeworfen. Warte, bis es zieht!')
  const hints = ui.hintsBar([
    ['confirm', 'Ziehen'],
    ['back', 'Einholen'],
  ])
  const wait = SHORTEST_WAIT + WAIT_SPREAD * rng.next()
  const biteAt = performance.now() + wait
  world.player?.play('interact', 1.2)

  return new Promise(resolve => {
    let over = false
    const end = (outcome: Catch) => {
      if (over) return
      over = true
      clearTimeout(bite)
      clearTimeout(lost)
      ui.pop(screen)
      resolve(outcome)
    }
    const pull = () => end(judgeBite(performance.now(), biteAt))
    const box = h('div.dlg.fishing', {}, [h('b.who', {}, '🎣 Angeln'), mark, line, hints])
    const screen = ui.push({
      // there is no time to aim for the box: a finger anywhere pulls
      el: h('div#dialog', { onclick: pull }, box),
      onInput(input) {
        if (input.pressed('confirm')) pull()
        else if (input.pressed('back') || input.pressed('menu')) end('cancel')
        return true
      },
      onClose: () => end('cancel'),
    })
    const bite = setTimeout(() => {
      mark.textContent = '❗'
      mark.classList.add('bite')
      line.textContent = 'Es zieht! Jetzt!'
      audio.sfx('confirm')
      if (settings.get('vibration')) navigator.vibrate?.(120)
    }, wait)
    const lost = setTimeout(() => end('late'), wait + LOST)
  })
}
