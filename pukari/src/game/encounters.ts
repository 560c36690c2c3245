/** How battles begin and what they leave behind in the save and in the world. */
import { LAST_REGION } from '../data/regions.ts'
import { SPECIES } from '../data/species.ts'
import { lookForRole } from '../engine/characters.ts'
import { isOn } from '../logic/cheats.ts'
import { outbreak } from '../logic/daily.ts'
import { isNightAt } from '../logic/daytime.ts'
import { type Habitat, levelRange, rollEncounter } from '../logic/encounters.ts'
import { healMonster, type Monster, makeMonster, TEAM_SIZE } from '../logic/monster.ts'
import { h } from '../ui/ui.ts'
import type { Game } from './base.ts'
import type { BattleRequest, BattleResult } from './battle-scene.ts'
import { canFight, regionOf, wait } from './common.ts'
import type { WildRoamer } from './world/creatures.ts'

const OUTBREAK_SHARE = 0.5
const OUTBREAK_SHINY = 3 / 400
const DOUBLE_CHANCE = 0.06
/** Milliseconds until the swirl covers the screen. */
const SWIRL = 650
/** Milliseconds in which it gives the battle free. */
const SWIRL_OUT = 400

/** For whoever fights with their first creature alone. */
const FRIENDS_WANTED =
  'Tipp: Zu zweit kämpft es sich leichter! Im hohen Gras warten wilde Pukaris. Mach eines müde und wirf dann eine Kapsel aus deiner Tasche.'

const wildRegion = ({ world }: Game): number => Math.min(LAST_REGION, world.current?.region ?? 0)

export async function randomEncounter(game: Game, habitat: Habitat = 'grass'): Promise<void> {
  const { save, rng, audio } = game
  if (!canFight(save)) return
  const region = wildRegion(game)
  const foes = [rollFoe(game, region, habitat)]
  audio.sfx('encounter')
  const fit = save.team.filter(({ hp }) => hp > 0).length
  if (habitat === 'grass' && fit > 1 && rng.next() < DOUBLE_CHANCE) {
    foes.push(rollEncounter(region, rng, { habitat }))
  }
  // of two nobody can be caught, so a shiny one comes alone
  const shiny = isOn(save, 'shiny') ? foes[0] : foes.find(foe => foe.shiny)
  const foeTeam = shiny ? [shiny] : foes
  const double = foeTeam.length > 1
  await game.battle({
    kind: 'wild',
    foeTeam,
    format: double ? 'double' : 'single',
    canCatch: !double,
    ai: 0,
  })
}

function rollFoe(game: Game, region: number, habitat: Habitat): Monster {
  const { save, rng } = game
  const foe = rollEncounter(region, rng, { habitat, night: isNightAt(save.worldTime) })
  const today = habitat === 'grass' ? outbreak(save) : null
  if (today?.region !== region || rng.next() >= OUTBREAK_SHARE) return foe
  const swarming = makeMonster(today.id, foe.lv, rng)
  if (rng.next() < OUTBREAK_SHINY) swarming.shiny = true
  return swarming
}

export function encounterFromWild(game: Game, wild: WildRoamer): Promise<void> {
  return game.script(() => wildBattle(game, wild))
}

export async function wildBattle(game: Game, wild: WildRoamer): Promise<void> {
  const { save, rng, audio, world } = game
  if (!canFight(save)) return
  const level = wild.lv || rng.int(...levelRange(wildRegion(game)))
  const foe = makeMonster(wild.id, level, rng, wild.g ? { g: wild.g } : {})
  audio.sfx('encounter')
  const { x, y, z } = wild.c.root.position
  try {
    await game.battle({ kind: 'wild', foeTeam: [foe], ai: 0, anchor: { x, y, z }, wildRef: wild })
  } finally {
    world.removeWild(wild)
  }
}

export async function battle(game: Game, request: BattleRequest): Promise<BattleResult> {
  const { save, world, battleScene } = game
  const region = world.current?.region ?? 0
  if (request.kind === 'wild' && isOn(save, 'shiny')) {
    for (const foe of request.foeTeam) foe.shiny = true
  }
  const open = await swirl(game, request)
  const { trainerLookDef: def } = request
  const book = (outcome: BattleResult) => bookBattle(game, request, outcome)
  let result: BattleResult
  try {
    const staged: BattleRequest = {
      ...request,
      book,
      region,
      indoor: request.indoor ?? world.current?.type === 'interior',
      ...(def && { trainerLook: lookForRole(def.role, def.name) }),
    }
    result = await battleScene.run(staged, open)
  } catch (error) {
    // the scene has tidied up: a broken battle must not keep anybody
    console.error('PUKARI battle failed', error)
    game.ui.toast('Der Kampf wurde abgebrochen.', '⚠')
    result = { outcome: 'run' }
    book(result)
  } finally {
    open()
  }
  if (result.outcome === 'caught') welcome(game, result.caught)
  if (result.outcome === 'lose' && !request.exhibition) {
    await game.whiteout()
    return result
  }
  game.setState('world')
  world.refreshFollower()
  game.updateMusic(true)
  game.saveNow()
  return result
}

/** Gives the function that opens it: until then the battle gets ready behind it. */
async function swirl(game: Game, { kind, music }: BattleRequest): Promise<() => void> {
  const { ui, audio } = game
  game.riddle?.forget()
  const cover = h('div.swirl')
  ui.root.append(cover)
  audio.play(music ?? (kind === 'wild' ? 'battle' : 'trainer'), { restart: true })
  await wait(SWIRL)
  game.setState('battle')
  return () => {
    cover.classList.add('out')
    setTimeout(() => cover.remove(), SWIRL_OUT)
  }
}

function count({ save }: Game, name: string): void {
  save.stats[name] = (save.stats[name] ?? 0) + 1
}

function bookBattle(game: Game, { book, exhibition }: BattleRequest, result: BattleResult): void {
  count(game, 'battles')
  if (result.outcome === 'caught') {
    Object.assign(result.caught, { ball: result.ball, caughtIn: game.world.current?.region ?? 0 })
    takeIn(game, result.caught)
  }
  book?.(result)
  // a defeat is saved with its way to the healing centre: nobody must wake up among the exhausted
  if (result.outcome !== 'lose' || exhibition) game.saveNow()
}

function takeIn(game: Game, caught: Monster): void {
  const { save } = game
  save.dex[caught.id] = 2
  count(game, 'caught')
  count(game, `caughtIn:${Math.min(LAST_REGION, caught.caughtIn ?? 0)}`)
  const { team, box } = save
  ;(team.length < TEAM_SIZE ? team : box).push(caught)
}

/** What there is to say about somebody new, once the battle is over. */
function welcome(game: Game, caught: Monster): void {
  const { save, ui } = game
  const { name } = SPECIES[caught.id]
  const joined = save.team.includes(caught)
  ui.toast(joined ? `${name} ist jetzt in deinem Team.` : `${name} wurde ins Lager geschickt.`, '◉')
  game.dexRewards()
}

export async function whiteout(game: Game): Promise<void> {
  const { save, ui, world } = game
  const lost = Math.floor(save.coins / 10)
  save.coins -= lost
  await ui.fade(true)
  for (const m of save.team) healMonster(m)
  game.setState('loading')
  const region = regionOf(save.lastHeal.map)
  try {
    await game.loadWithScreen(report => world.loadRegion(region, 'heal', report), undefined, region)
    world.refreshFollower()
    game.afterRegionLoaded()
    game.setState('world')
  } finally {
    await ui.fade(false)
  }
  game.saveNow()
  const alone = save.team.length === 1
  await ui.say([
    `Du bist mit deinen erschöpften Pukaris zum Heilzentrum geeilt. Sie sind wieder fit. (Verloren: ★${lost})`,
    ...(alone ? [FRIENDS_WANTED] : []),
  ])
}
