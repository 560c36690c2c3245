/** How the story goes for somebody who does what the game says comes next. */
import { createRng } from '../pukari/src/core/rng.ts'
import type { SpeciesId } from '../pukari/src/data/species.ts'
import type { Game } from '../pukari/src/game/game.ts'
import { makeMonster } from '../pukari/src/logic/monster.ts'
import type { Player } from './player.ts'

declare const __pukari: Game

const SUMMIT = 16
export const TRIALS = 5
const STRONG: SpeciesId[] = ['tiefenlied', 'auraflamme']

/** Far beyond what nature gives: one blow wins. */
const GIFTED = { hp: 2000, atk: 2000, def: 2000, speed: 2000 }

/** From the title to the first steps. */
export async function begin(player: Player): Promise<void> {
  await player.press('Neues Abenteuer')
  await player.press('So starte ich!')
  for (let slide = 0; slide < 4; slide++) await player.click('#intro')
  await player.settle()
}

/** Nobody can train for days here: the team becomes strong, and fit for the next stage of the way. */
export async function strengthen({ page }: Player): Promise<void> {
  const rng = createRng('strong')
  const team = STRONG.map(id => makeMonster(id, 100, rng, { iv: GIFTED }))
  await page.evaluate(team => {
    __pukari.save.team = team
  }, team)
}

/** Takes the next step of the story. */
export async function follow(player: Player): Promise<void> {
  const { page } = player
  const { region, target, here } = await page.evaluate(() => ({
    ...__pukari.objective(),
    here: __pukari.world.current!.region,
  }))
  if (region !== null && region > here) return player.use({ kind: 'gate', gate: 'north' })
  switch (target) {
    case 'professor':
      return player.use({ kind: 'npc', id: 'npc:ulme' })
    case 'podium':
      return chooseStarter(player)
    case 'ambush': {
      const { x, z } = await page.evaluate(() => __pukari.objectiveTarget()!)
      await player.place(x, z)
      return player.settle()
    }
    case 'puzzle':
      return player.solvePuzzle()
    case 'arena':
      return winSeal(player, here)
    case 'champion':
      return player.use({ kind: 'champion' })
    case 'guild':
      return stopGuild(player)
    case 'north':
      return player.use(here < SUMMIT ? { kind: 'gate', gate: 'north' } : { kind: 'guild' })
    case 'league':
      return passLeague(player)
    default:
      throw new Error(`Nothing leads on: ${await player.describe()}`)
  }
}

async function chooseStarter(player: Player): Promise<void> {
  await player.reach({ kind: 'starter', species: 'samenling' })
  await player.page.keyboard.press('e')
  await player.press('Ich wähle')
  await player.settle()
  await strengthen(player)
}

async function winSeal(player: Player, region: number): Promise<void> {
  await player.use({ kind: 'door', target: 'arena' })
  await player.solvePuzzle()
  for (const pupil of [0, 1]) await player.use({ kind: 'npc', id: `npc:gymtr_${region}_${pupil}` })
  await player.use({ kind: 'npc', id: 'npc:leader' })
  await player.use({ kind: 'exit' })
}

/** Most camps lie open; into the station leads a key that its guard loses. */
async function stopGuild(player: Player): Promise<void> {
  const guarded = await player.page.evaluate(() => {
    const { save, world } = __pukari
    return world.interactables().some(thing => thing.kind === 'door' && thing.target === 'station')
      ? !save.trainers['g2_grunt']
      : null
  })
  if (guarded !== false) return player.use({ kind: 'guild' })
  await player.use({ kind: 'door', target: 'station' })
  // before the eyes of Brix, who leaves once he is beaten
  await player.place(6, -1)
  await player.settle()
  await player.use({ kind: 'exit' })
}

/** The last champion wants to see what has become of the player. */
export async function winRematch(player: Player): Promise<void> {
  await player.use({ kind: 'exit' })
  await player.use({ kind: 'gate', gate: 'south' })
  await player.use({ kind: 'champion' })
}

async function passLeague(player: Player): Promise<void> {
  await player.use({ kind: 'door', target: 'league' })
  for (let trial = 0; trial < TRIALS; trial++) {
    await player.use({ kind: 'npc', id: `npc:league_${trial}` })
    await strengthen(player)
  }
}
