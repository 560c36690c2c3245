/** From place to place: journeys, doors, loading screens, and the music that belongs to each place. */

import { ARRIVALS } from '../data/adventure.ts'
import { REGIONS, SUMMIT } from '../data/regions.ts'
import { outbreak } from '../logic/daily.ts'
import { isNightAt } from '../logic/daytime.ts'
import type { InteriorKind, Spot } from '../logic/layout.ts'
import { guildNext } from '../logic/progress.ts'
import type { Location, Save } from '../logic/save.ts'
import { LOAD_TIPS, logo, sparks, townCard } from '../ui/brand.ts'
import { h } from '../ui/ui.ts'
import type { Game, Report, Work } from './base.ts'
import { regionOf, wait } from './common.ts'
import { ahead, stance } from './figures.ts'
import { updateLeagueGates } from './league.ts'
import { maybeRival } from './rival.ts'
import { arenaWelcome } from './trainers.ts'
import { arrivalScene } from './triggers.ts'
import { inTown, whereabouts } from './whereabouts.ts'

/** Milliseconds for which a loading screen can be read, and in which it fades. */
const PLAIN = { shown: 350, fade: 0 }
const CARD = { shown: 1600, fade: 260 }
const OUTBREAK_WAIT = 3800
/** Metres from a door to where one stands after coming out: clear of awnings, or else as far as there is room. */
const DOORSTEPS = [3, 2, 1]
/** Metres around the shadow guild's camp in which its music plays. */
const CAMP_MUSIC = 28

const placeName = (region: number): string => (region === SUMMIT ? 'Sternengipfel' : REGIONS[region]!.name)

export async function loadWithScreen<T>(
  { ui, rng }: Game,
  work: Work<T>,
  label = 'Unterwegs …',
  town?: number,
): Promise<T> {
  const bar = h('i')
  const text = h('p', {}, town === undefined ? label : 'Lädt …')
  const el =
    town === undefined
      ? h('div.loadscreen', {}, [
          sparks(10, 3),
          logo('md'),
          h('div.bar', {}, bar),
          text,
          h('p.tip', {}, rng.pick(LOAD_TIPS)),
        ])
      : h('div.loadscreen.town', {}, townCard(town, bar, text))
  const screen = ui.push({ el, onInput: () => true })
  const since = performance.now()
  const report: Report = (fraction, step) => {
    bar.style.width = `${Math.round(100 * fraction)}%`
    if (step) text.textContent = step
  }
  try {
    return await work(report)
  } finally {
    report(1)
    const { shown, fade } = town === undefined ? PLAIN : CARD
    await wait(Math.max(0, shown - (performance.now() - since)))
    el.classList.add('out')
    await wait(fade)
    ui.pop(screen)
  }
}

/** Plays a save from where it was left. */
export async function enterGame(game: Game, save: Save): Promise<void> {
  game.save = save
  game.ui.clear()
  game.setState('loading')
  await game.enterLocation(save.location)
  game.setState('world')
}

export async function enterLocation(game: Game, location: Location): Promise<void> {
  const { world } = game
  const region = regionOf(location.map)
  const known = location.map.startsWith('region:')
  await game.loadWithScreen(
    report => world.loadRegion(region, known ? (location.spawn ?? location) : 'heal', report),
    known ? placeName(region) : undefined,
    known ? region : undefined,
  )
  world.buildPlayer()
  const spawns = world.current?.type === 'region' ? world.current.layout.spawn : undefined
  if (spawns) {
    const named = location.spawn && Object.hasOwn(spawns, location.spawn) ? location.spawn : undefined
    const blocked = !location.spawn && world.blocked(location.x, location.z)
    const at = location.spawn
      ? (spawns[named as keyof typeof spawns] ?? spawns.start)
      : blocked || !known
        ? (spawns.heal ?? spawns.start)
        : location
    world.placePlayer(at.x, at.z, location.ry || 0)
  }
  world.refreshFollower()
  // the title hides them
  for (const figure of [world.player, world.follower?.c]) if (figure) figure.root.visible = true
  game.afterRegionLoaded()
}

export function afterRegionLoaded(game: Game): void {
  const { world, save, ui, hud } = game
  const { current } = world
  if (current?.type !== 'region') return
  const { region } = current
  const today = outbreak(save)
  if (today?.region === region) {
    const text = `Massenausbruch! Im hohen Gras raschelt heute besonders oft ein wildes ${today.name}!`
    setTimeout(() => ui.toast(text, '📣'), OUTBREAK_WAIT)
  }
  hud.banner(placeName(region), region === SUMMIT ? 'Halle der Sternenliga' : REGIONS[region]!.town)
  game.updateMusic(true)
  world.updateGates()
  save.visited[region] = true
}

export async function travelToRegion(game: Game, region: number, spawn = 'start'): Promise<void> {
  const { save } = game
  // loading the region marks it as visited
  const first = region < SUMMIT && !save.visited[region] && !save.flags[`arrive:${region}`]
  await goTo(game, region, spawn)
  game.saveNow()
  if (first && ARRIVALS[region]) await arrivalScene(game, region)
  await maybeRival(game)
}

/** The way alone, without what happens after it. `arrive` is called before anything can be seen there. */
export async function goTo(game: Game, region: number, spawn: string, arrive = () => {}): Promise<void> {
  const { world, ui } = game
  game.saveNow()
  await atPlace(game, async () => {
    await ui.fade(true)
    game.setState('loading')
    await game.loadWithScreen(report => world.loadRegion(region, spawn, report), placeName(region), region)
    world.refreshFollower()
    game.afterRegionLoaded()
    game.setState('world')
    arrive()
  })
}

export async function enterInterior(game: Game, kind: InteriorKind): Promise<void> {
  const { world, audio, ui } = game
  const { current, player } = world
  if (!current || !player) return
  const returnTo = { region: current.region, ...doorstep(game, kind) }
  await atPlace(game, async () => {
    audio.sfx('door')
    await ui.fade(true)
    game.setState('loading')
    await world.loadInterior(kind, current.region, { returnTo })
    world.refreshFollower()
    game.setState('world')
    updateLeagueGates(game)
    game.updateMusic(true)
  })
  if (kind === 'arena') arenaWelcome(game).catch(error => console.error('PUKARI', error))
}

/** Before the door and with the back to it, however the player went in, so that no roof hides them afterwards. */
function doorstep(game: Game, kind: InteriorKind): Spot & { ry: number } {
  const { x, z, ry } = stance(game)
  const { current } = game.world
  const doors =
    current?.type === 'region' ? current.layout.buildings.filter(({ enter }) => enter === kind) : []
  const apart = ({ door }: (typeof doors)[number]) => Math.hypot(door.x - x, door.z - z)
  const house = doors.sort((a, b) => apart(a) - apart(b))[0]
  if (!house) return { x, z, ry: ry + Math.PI }
  const { door, yaw } = house
  const steps = DOORSTEPS.map(step => ahead({ ...door, ry: yaw }, step))
  return { ...(steps.find(spot => !game.world.blocked(spot.x, spot.z)) ?? door), ry: yaw }
}

export async function leaveInterior(game: Game): Promise<void> {
  const { world, audio, ui } = game
  const { current } = world
  if (current?.type !== 'interior') return
  const { region, ...point } = current.returnTo ?? { region: current.region, x: 0, z: 0, ry: 0 }
  await atPlace(game, async () => {
    audio.sfx('door')
    await ui.fade(true)
    game.setState('loading')
    const back = current.returnTo ? point : 'heal'
    await game.loadWithScreen(report => world.loadRegion(region, back, report), placeName(region))
    world.refreshFollower()
    game.updateMusic(true)
    world.updateGates()
    game.setState('world')
  })
}

/**
 * Runs a change of place, in which the world takes no input. When it fails, the player is back in the place that
 * he left, or else on the title, and the reason goes on to the caller.
 */
export async function atPlace(game: Game, change: () => Promise<void>): Promise<void> {
  const left = whereabouts(game) ?? game.save.location
  game.busy++
  try {
    await change()
  } catch (error) {
    await goBack(game, left)
    throw error
  } finally {
    await game.ui.fade(false)
    game.busy--
  }
}

async function goBack(game: Game, location: Location): Promise<void> {
  game.setState('loading')
  try {
    await game.enterLocation(location)
    game.setState('world')
  } catch (error) {
    console.error('PUKARI', error)
    game.setState('title')
    game.showTitle()
  }
}

/** After a flow broke off: whatever it had begun, the player can go on. */
export async function recover(game: Game): Promise<void> {
  const { state, world } = game
  if (state === 'world' || state === 'title' || state === 'boot') return
  if (state === 'battle' && world.current) {
    game.setState('world')
    return
  }
  await goBack(game, game.save.location)
  await game.ui.fade(false)
}

/** They sound by night as by day. */
const TIMELESS = ['sea', 'lava', 'swamp', 'wind']

export function updateMusic(game: Game, force = false): void {
  const { world, audio } = game
  if (!world.current) return
  const { music, ambience } = soundsOf(game)
  if (force || audio.track?.id !== music) audio.play(music)
  audio.setAmbience(ambience)
}

function soundsOf(game: Game): { music: string; ambience: string } {
  const current = game.world.current!
  if (current.type === 'interior') return current.interior
  if (current.region === SUMMIT) {
    return { music: game.save.flags['summitDone'] ? 'league' : 'guild', ambience: 'wind' }
  }
  const { music, ambience } = REGIONS[current.region]!
  return {
    music: nearCamp(game) ? 'guild' : inTown(game) ? music : 'route',
    ambience: isNightAt(game.save.worldTime) && !TIMELESS.includes(ambience) ? 'night' : ambience,
  }
}

function nearCamp({ world, save }: Game): boolean {
  const { current, player } = world
  if (current?.type !== 'region' || !player) return false
  const camp = current.layout.guild
  const site = REGIONS[current.region]?.guild
  if (!camp || site === undefined || guildNext(save, site) === 'done') return false
  const { x, z } = player.root.position
  return Math.hypot(x - camp.x, z - camp.z) < CAMP_MUSIC
}
