/** The end of the story: the five trials of the star league, and the credits. */
import { CREDITS, LEAGUE_FINALE } from '../data/story.ts'
import { type Trainer, withTitle } from '../data/trainers.ts'
import { makeMonster, TEAM_SIZE } from '../logic/monster.ts'
import { LEAGUE_TRIALS, postgame } from '../logic/progress.ts'
import { emblemSVG, sparks } from '../ui/brand.ts'
import { h } from '../ui/ui.ts'
import type { Game } from './base.ts'
import { canFight, wait } from './common.ts'
import { dismiss, figureOf, speak } from './figures.ts'
import { updateLeagueGates } from './objectives.ts'
import type { Npc, NpcDefinition } from './world/npc.ts'
import { ULME_LOOK } from './world/townspeople.ts'

/** Milliseconds for which each line of the credits is shown. */
const CREDIT = 2600
const GIFT = 'schnurrik'
/** Who comes to the last stage to congratulate; metres in the hall. */
const GUESTS = [
  { id: 'ulme', role: 'professor', name: 'Professor Ulme', look: ULME_LOOK, x: -1.9, z: -23.4 },
  { id: 'brix', role: 'brix', name: 'Brix', x: 1.9, z: -23.4 },
] as const

export async function leagueTalk(game: Game, npc: Npc, trainer: Trainer): Promise<void> {
  const { save, ui } = game
  const who = withTitle(trainer.cls, trainer.name)
  const trial = Number(trainer.id.split('_')[1])
  const last = trial === LEAGUE_TRIALS - 1
  if (save.league > trial) {
    const text =
      last && postgame(save)
        ? 'Sternenmeister! Komm jederzeit zurück, wenn du eine neue Herausforderung suchst.'
        : 'Du hast diese Prüfung bereits bestanden.'
    return speak(game, [{ who, mood: 'happy', text }], npc)
  }
  if (save.league < trial) return speak(game, [{ who, text: 'Bestehe zuerst die vorherige Prüfung.' }], npc)
  if (!canFight(save)) {
    const text = 'Deine Pukaris sind erschöpft. Die Quelle am Eingang tut ihnen gut.'
    return speak(game, [{ who, text }], npc)
  }
  await speak(game, [{ who, text: trainer.intro }], npc)
  const won = () => {
    save.league = Math.max(save.league, trial + 1)
    if (last) welcomeGift(game)
  }
  const { outcome } = await game.trainerBattle(trainer, npc, { indoor: true, won })
  if (outcome !== 'win') return
  game.saveNow(true)
  updateLeagueGates(game)
  ui.toast(`Meisterprüfung ${trial + 1}/${LEAGUE_TRIALS} bestanden!`, '★')
  if (last) await leagueFinale(game)
}

/** In the same step as the last trial, so that nobody misses it. */
function welcomeGift({ save, rng }: Game): void {
  save.story.chapter = 6
  if (save.dex[GIFT] === 2) return
  const gift = makeMonster(GIFT, 50, rng)
  save.dex[GIFT] = 2
  if (save.team.length < TEAM_SIZE) save.team.push(gift)
  else save.box.push(gift)
  save.flags['finaleGift'] = true
}

export async function leagueFinale(game: Game): Promise<void> {
  const { save, ui, audio } = game
  audio.play('credits')
  await ui.fade(true)
  const guests = GUESTS.map(guest => receive(game, guest))
  await ui.fade(false)
  await speak(game, LEAGUE_FINALE, figureOf(game))
  if (save.flags['finaleGift']) {
    const hasRoom = save.team.some(({ id }) => id === GIFT)
    ui.toast(
      hasRoom ? 'Schnurrik schließt sich deinem Team an!' : 'Schnurrik wartet im Lager auf dich!',
      '🐾',
    )
  }
  const shown = credits(game)
  for (const guest of guests) dismiss(game, guest)
  await shown
  game.dexRewards()
  game.saveNow(true)
  await ui.say([
    'Postgame: Die vier uralten Wächter warten an ihren Schreinen, alle Champions fordern dich zur Revanche heraus – und das Pukaribuch ist noch nicht vollständig!',
  ])
  game.updateMusic(true)
}

function receive({ world }: Game, guest: NpcDefinition): Npc {
  const npc = world.addNPC({ ...guest, ...world.freeSpot(guest.x, guest.z), interior: true })
  npc.facePlayer = true
  return npc
}

export async function credits({ ui }: Game): Promise<void> {
  let over = false
  let title = h('h1')
  const screen = ui.push({
    el: h('div.credits', null, [
      sparks(12, 9),
      h('div', { html: emblemSVG(96) }),
      title,
      ui.hintsBar([['back', 'Überspringen']]),
    ]),
    onInput(input) {
      over ||= input.pressed('back') || input.pressed('menu')
      return true
    },
    onClose() {
      over = true
    },
  })
  for (const text of CREDITS) {
    if (over) break
    // a new element, so that each line rises
    const next = h('h1', null, text)
    title.replaceWith(next)
    title = next
    await wait(CREDIT)
  }
  ui.pop(screen)
}
