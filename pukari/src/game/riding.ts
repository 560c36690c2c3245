/** Creatures that carry the player: over land, across water, and to places already seen. */
import type { Monster } from '../logic/monster.ts'
import { flyHint, flyMount, rideHint, rideMount, surfHint, surfMount } from '../logic/ride.ts'
import { openTravel } from '../ui/menus.ts'
import type { Game } from './base.ts'
import { animate, nameOf } from './common.ts'
import { maybeRival } from './rival.ts'
import { goTo } from './travel.ts'

/** Metres above the ground, and milliseconds to get there and down again. */
const RISE = { height: 26, ms: 1800 }
const SINK = { height: 22, ms: 1600 }
/** The camera looks down on a flight at least this steeply, in radians. */
const FLIGHT_PITCH = 0.5

export function toggleRide({ world, save, ui, audio }: Game): void {
  const { mount } = world
  if (mount?.mode === 'surf') {
    ui.toast('Schwimm ans Ufer, um abzusteigen.', '🌊')
    return
  }
  if (mount) {
    world.setMount(null)
    audio.sfx('back')
    ui.toast('Du steigst ab.', '🐾')
    return
  }
  if (world.current?.type !== 'region') {
    ui.toast('Drinnen wird nicht geritten.', '🐾')
    return
  }
  const m = rideMount(save)
  if (!m) {
    audio.sfx('error')
    ui.toast(rideHint(save), '🐾')
    return
  }
  world.setMount('ride', m)
  audio.sfx('confirm')
  const known = save.flags['rideMet']
  save.flags['rideMet'] = true
  const text = known
    ? `Du reitest auf ${nameOf(m)}.`
    : `${nameOf(m)} trägt dich jetzt. Reiten ist schneller als Rennen!`
  ui.toast(text, '🐾')
}

export function startSurf({ world, save, ui, audio }: Game): void {
  const m = surfMount(save)
  const water = world.fishSpot
  const { player } = world
  if (!m || !water || !player) {
    ui.toast(surfHint(save), '🌊')
    return
  }
  const { position, rotation } = player.root
  const shore = { x: position.x, z: position.z, ry: rotation.y }
  if (world.mount) world.setMount(null)
  position.x = water.x
  position.z = water.z
  world.setMount('surf', m, shore)
  audio.sfx('confirm')
  ui.toast(`${nameOf(m)} trägt dich übers Wasser. Schwimm ans Ufer, um an Land zu gehen.`, '🌊')
}

export async function flyMenu(game: Game): Promise<void> {
  const { world, save, ui, audio } = game
  if (game.state !== 'world') return
  ui.clear()
  if (world.current?.type !== 'region') {
    ui.toast('Fliegen geht nur draußen.', '🕊')
    return
  }
  if (world.mount?.mode === 'surf') {
    ui.toast('Schwimm erst ans Ufer.', '🕊')
    return
  }
  const m = flyMount(save)
  if (!m) {
    audio.sfx('error')
    ui.toast(flyHint(save), '🕊')
    return
  }
  const name = nameOf(m)
  const to = await openTravel(game, {
    title: `🕊 Fliegen mit ${name}`,
    text: `${name} bringt dich zu jedem Heilzentrum, das du schon besucht hast.`,
  })
  if (to !== null && to !== undefined) await game.script(() => flyTo(game, to, m))
}

export async function flyTo(game: Game, to: number, m: Monster): Promise<void> {
  const { world, save, ui, audio } = game
  const glide = (from: number, height: number, ms: number) =>
    animate(ms, part => {
      world.lift = from + (height - from) * part * part * (3 - 2 * part)
    })
  try {
    world.setMount('ride', m)
    world.lift = 0
    audio.sfx('confirm')
    ui.toast(`${nameOf(m)} hebt ab!`, '🕊')
    world.cam.pitch = Math.max(FLIGHT_PITCH, world.cam.pitch)
    await glide(0, RISE.height, RISE.ms)
    await goTo(game, to, 'heal', () => {
      world.setMount('ride', m)
      world.lift = SINK.height
    })
    await glide(SINK.height, 0, SINK.ms)
  } finally {
    // a flight that failed must not leave anybody in the air
    world.setMount(null)
    world.lift = undefined
  }
  game.saveNow()
  if (!save.flags['flyMet']) {
    save.flags['flyMet'] = true
    ui.toast('Fliegen findest du im Menü unter Team oder Karte.', '🕊')
  }
  await maybeRival(game)
}
