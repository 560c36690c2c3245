/** The end of the story: the five trials of the star league, and the credits. */
import { capital } from '../core/german.ts'
import { CREDITS, LEAGUE_FINALE } from '../data/story.ts'
import { type Trainer, withTitle } from '../data/trainers.ts'
import { makeMonster, TEAM_SIZE } from '../logic/monster.ts'
import { guardiansLeft, LEAGUE_TRIALS, postgame } from '../logic/progress.ts'
import { emblemSVG, sparks } from '../ui/brand.ts'
import { h } from '../ui/ui.ts'
import { tipsAgainst } from './advice.ts'
import type { Game } from './base.ts'
import { canFight, wait } from './common.ts'
import { dismiss, figureOf, speak } from './figures.ts'
import type { Npc, NpcDefinition } from './world/npc.ts'

/** Milliseconds for which each line of the credits is shown. */
const CREDIT = 2600
const GIFT = 'schnurrik'
/** From the last victory until the credits: whoever closes the page in between sees the end when they come back. */
const DUE = 'leagueFinale'
/** By how many of them are left: their shrines are open long before the league. */
const GUARDIANS = [
  '',
  'der letzte uralte Wächter wartet an seinem Schrein',
  'noch zwei uralte Wächter warten an ihren Schreinen',
  'noch drei uralte Wächter warten an ihren Schreinen',
  'die vier uralten Wächter warten an ihren Schreinen',
] as const
/** Before the master; metres in the hall. */
const WINNER = { x: 0, z: -23.8 }
/** Who comes to the last stage to congratulate; metres in the hall. */
const GUESTS = [
  { id: 'ulme', role: 'professor', name: 'Professor Ulme', x: -1.9, z: -23.4 },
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
        ? 'Sternenmeister! Zieh ruhig weiter. Von hier oben sehe ich dein Licht, wo du auch bist.'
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
  if (outcome === 'lose') await ui.say(tipsAgainst(trainer, save))
  if (outcome !== 'win') return
  game.saveNow(true)
  updateLeagueGates(game)
  ui.toast(`Meisterprüfung ${trial + 1}/${LEAGUE_TRIALS} bestanden!`, '★')
  if (last) await leagueFinale(game)
}

export function updateLeagueGates({ world, save }: Game): void {
  if (world.current?.type !== 'interior') return
  for (const part of world.current.interior.dynamic) {
    if (part.kind === 'leagueGate') part.mesh.visible = save.league <= part.idx
  }
}

/** In the same step as the last trial, so that nobody misses it. */
function welcomeGift({ save, rng }: Game): void {
  save.story.chapter = 6
  save.flags[DUE] = true
  if (save.dex[GIFT] === 2) return
  const gift = makeMonster(GIFT, 50, rng)
  save.dex[GIFT] = 2
  if (save.team.length < TEAM_SIZE) save.team.push(gift)
  else save.box.push(gift)
  save.flags['finaleGift'] = true
}

/** For whoever closed the page between the last victory and the credits. */
export function resumeLeague(game: Game): void {
  if (game.save.flags[DUE]) game.script(() => leagueFinale(game))
}

export async function leagueFinale(game: Game): Promise<void> {
  const { save, world } = game
  try {
    if (world.current?.type === 'region') {
      await game.enterInterior('league')
      world.placePlayer(WINNER.x, WINNER.z, Math.PI)
    }
    await congratulate(game)
  } finally {
    // a scene that fails must not come again and again
    save.flags[DUE] = false
  }
  game.dexRewards()
  game.saveNow(true)
  const ahead = [GUARDIANS[guardiansLeft(save)], 'alle Champions fordern dich zur Revanche heraus']
  await game.ui.say([
    `Postgame: ${capital(ahead.filter(Boolean).join(', '))} – und das Pukaribuch ist noch nicht vollständig!`,
  ])
  game.updateMusic(true)
}

async function congratulate(game: Game): Promise<void> {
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
