/** The battle tower, and the ways into online play, photo mode, camp and puzzles. */
import { counted } from '../core/german.ts'
import { healMonster, type Monster } from '../logic/monster.ts'
import {
  buildFoe,
  endRun,
  ensureTower,
  FLOOR_SIZE,
  floorOf,
  opponent,
  recordWin,
  startRun,
  type TowerOpponent,
  towerCopy,
  towerOpen,
} from '../logic/tower.ts'
import { openCamp as openCampScreen, openTower } from '../ui/extras.ts'
import { coopLobby as openLobby, openOnline as openOnlineScreen } from '../ui/online.ts'
import { openPhotoMode } from '../ui/photo.ts'
import type { Game } from './base.ts'
import { speak } from './figures.ts'
import { onPuzzleResult } from './legends.ts'
import type { Usable } from './world/interactable.ts'

const VERA = 'Turmwächterin Vera'

export async function towerFlow(game: Game): Promise<void> {
  const { save } = game
  const say = (text: string) => speak(game, [{ who: VERA, text }])
  if (!towerOpen(save)) {
    return say(
      'Der Kampfturm steht allen offen, die mindestens 8 Licht-Siegel tragen. Komm wieder, wenn du so weit bist!',
    )
  }
  if (!save.flags['towerMet']) {
    save.flags['towerMet'] = true
    await say(
      'Willkommen am Terminal des Kampfturms! Ein Lichtsprung bringt dich hinein. Wähle drei Pukaris, sie kämpfen alle auf Level 50. Gewinne so oft hintereinander, wie du kannst: Jeder Sieg bringt Turmpunkte.',
    )
  }
  const picked = await openTower(game)
  if (!picked || !startRun(save, picked).ok) return

  const copies = picked.map(towerCopy)
  let earned = 0
  let lost = false
  try {
    while (!lost && (await wantsNext(game))) {
      const points = await fightFloor(game, copies)
      lost = points === 0
      earned += points
    }
  } finally {
    // a series never outlives the visit
    endRun(save)
  }
  game.saveNow(true)
  const best = ensureTower(save).best
  await say(
    `Die Serie ist vorbei. Du hast ${earned} TP verdient. Dein Rekord: ${counted(best, 'Sieg', 'Siege')} in Folge.`,
  )
}

const nextOpponent = ({ save }: Game): TowerOpponent => opponent(ensureTower(save).run!)

async function wantsNext(game: Game): Promise<boolean> {
  const { streak } = ensureTower(game.save).run!
  const round = `Etage ${floorOf(streak)}, Kampf ${(streak % FLOOR_SIZE) + 1} von ${FLOOR_SIZE}`
  const text = `${round}${nextOpponent(game).boss ? ' – der Etagenboss!' : '.'} Dein Team ist geheilt. Serie: ${streak}.`
  const choices = ['Weiterkämpfen', 'Serie beenden']
  return (await game.ui.ask([{ who: VERA, text }], choices, { cancelIndex: 1 })) === 0
}

/** Gives the points of a victory, else 0. */
async function fightFloor(game: Game, copies: Monster[]): Promise<number> {
  const { save, ui, rng } = game
  const foe = nextOpponent(game)
  for (const m of copies) healMonster(m)
  await ui.say([{ who: `${foe.cls} ${foe.name}`, text: foe.intro }])
  let points = 0
  await game.battle({
    kind: 'trainer',
    foeTeam: buildFoe(foe, rng),
    ai: foe.ai,
    items: foe.items,
    trainerName: foe.name,
    trainerTitle: foe.cls,
    trainerLookDef: { role: foe.boss ? 'champion' : 'trainer', name: foe.name },
    playerTeam: copies,
    playerBag: {},
    exhibition: true,
    noXp: true,
    music: foe.boss ? 'champion' : 'trainer',
    defeatText: foe.defeat,
    indoor: true,
    book({ outcome }) {
      if (outcome === 'win') points = recordWin(save)
    },
  })
  if (points > 0) ui.toast(`+${points} TP (Serie ${ensureTower(save).run?.streak ?? 0})`, '◆')
  return points
}

export async function openOnline(game: Game, join: string | null = null): Promise<void> {
  if (game.save.team.length === 0) {
    game.ui.toast('Du brauchst mindestens ein Pukari.', '🌐')
    return
  }
  await showOnline(game, () => openOnlineScreen(game, { join }))
}

export async function coopLobby(game: Game): Promise<void> {
  const { coop } = game
  if (coop?.open) await showOnline(game, () => openLobby(game, coop))
}

async function showOnline(game: Game, show: () => Promise<unknown>): Promise<void> {
  if (game.onlineOpen) return
  game.onlineOpen = true
  game.ui.clear()
  try {
    await show()
  } finally {
    game.onlineOpen = false
    game.saveNow()
  }
}

export async function openPhoto(game: Game): Promise<void> {
  if (game.state !== 'world' || !game.world.current) return
  game.ui.clear()
  await openPhotoMode(game)
}

export async function openCamp(game: Game): Promise<void> {
  if (game.save.team.length > 0) await openCampScreen(game)
}

export function puzzleAct(game: Game, thing: Usable<'puzzle'>): void {
  const { pv } = thing
  const { player } = game.world
  if (pv && player) onPuzzleResult(game, pv, pv.act(thing, player.root.position))
}
