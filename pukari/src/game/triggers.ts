/** What happens by itself on the way: arrivals, ambushes, and hints at puzzles. */
import { ARRIVALS, PUZZLE_TIPS } from '../data/adventure.ts'
import { REGIONS, SUMMIT } from '../data/regions.ts'
import { ambushPending } from '../logic/progress.ts'
import { ambushEvent } from './ambush.ts'
import type { Game } from './base.ts'
import { canFight } from './common.ts'
import { cutscene } from './cutscene.ts'
import { companionSide, stance } from './figures.ts'
import { resumeFinale } from './guild.ts'
import { resumeLeague } from './league.ts'
import { objective } from './objectives.ts'

/** Metres from a puzzle at which its riddle comes to mind. */
const PUZZLE_NEAR = 19

/** Asked in every frame in which nothing else goes on. */
export function storyTriggers(game: Game): void {
  const { world, save } = game
  const { current, player } = world
  if (current?.type !== 'region' || game.state !== 'world' || !player) return
  if (current.region >= SUMMIT) {
    resumeFinale(game)
    resumeLeague(game)
    return
  }
  if (!save.flags['firstQuest']) return
  const { region, layout } = current
  const { x, z } = player.root.position
  const { ambush, puzzle } = layout

  if (ambush && Math.hypot(x - ambush.x, z - ambush.z) < ambush.r && performance.now() > game.ambushCool) {
    if (ambushPending(save, region) && canFight(save)) {
      game.script(() => ambushEvent(game, region))
      return
    }
  }
  if (!puzzle || save.puzzles[`region:${region}`]) return
  const away = Math.hypot(x - puzzle.x, z - puzzle.z)
  // whoever stands before its signs wants to see them
  if (away < puzzle.size / 2) game.riddle?.forget()
  if (game.riddle?.region === region || away >= PUZZLE_NEAR) return
  game.audio.sfx('item')
  const { name, hint } = REGIONS[region]!.puzzle
  const forget = game.ui.toast(`${name}: ${hint} Mehr Tipps auf der Hinweistafel.`, '🧩')
  game.riddle = { region, forget }
}

export async function puzzleHint({ save, ui }: Game, region: number): Promise<void> {
  const { name, kind, hint, tip } = REGIONS[region]!.puzzle
  if (save.puzzles[`region:${region}`]) {
    await ui.say([`Auf der Tafel glüht ein Siegel: „${name}“ ist gelöst!`])
    return
  }
  const [first, last] = PUZZLE_TIPS[kind]
  const tips = [hint, first, tip ?? last]
  const key = `pzhint:${region}`
  const i = Number(save.flags[key] ?? 0) % tips.length
  save.flags[key] = i + 1
  await ui.say([{ who: 'Hinweistafel', text: `${name} – Tipp ${i + 1}/${tips.length}: ${tips[i]}` }])
}

export async function arrivalScene(game: Game, region: number): Promise<void> {
  const { save, ui } = game
  save.flags[`arrive:${region}`] = true
  game.saveNow()
  const player = stance(game)
  // over the shoulder that the companion leaves free, and low enough to see far over the land
  const side = companionSide(game)
  const yaw = player.ry + Math.PI + 0.8 * side
  const end = cutscene(game, player, { dist: 10, pitch: 0.16, spin: 0.1 * side, yaw })
  try {
    await ui.say([{ who: 'Erzähler', text: ARRIVALS[region]! }])
  } finally {
    end()
  }
  const goal = objective(game)
  if (goal.region === region) ui.toast(`Ziel: ${goal.text}`, '➜')
}
