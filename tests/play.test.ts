/** The whole adventure on its real page, from "Neues Abenteuer" to the credits and on to a rematch. */
import { expect, test } from 'vitest'
import type { Game } from '../pukari/src/game/game.ts'
import { Player } from './player.ts'
import { startSite } from './site.ts'
import { begin, follow, strengthen, TRIALS, winRematch } from './story.ts'

declare const __pukari: Game

/** What has been reached, and what the game says comes next. */
const progress = ({ page }: Player) =>
  page.evaluate(() => {
    const { save, world } = __pukari
    const { badges, champions, guild, league, flags, trainers } = save
    const place = world.current!.region
    return { place, badges, champions, guild, league, flags, trainers, next: __pukari.objective().text }
  })

test('whoever does what comes next gets from the first morning to the credits', async () => {
  const site = await startSite()
  const { page, errors } = await site.newDevice({ viewport: { width: 320, height: 180 } })
  const player = await Player.at(page)
  await begin(player)

  let now = await progress(player)
  while (now.league < TRIALS) {
    const before = now
    await follow(player)
    now = await progress(player)
    expect(now, 'the step has led on').not.toEqual(before)
    if (now.place === before.place) continue
    // minutes pass before the end
    console.log(`Region ${now.place} after ${Math.round(performance.now() / 1000)} s`)
    // every chapter begins with a game that was closed
    await player.reopen()
    expect(await progress(player)).toEqual(now)
    await strengthen(player)
  }

  await winRematch(player)
  expect((await progress(player)).trainers).toHaveProperty('rematch_15', true)
  expect(errors).toEqual([])
})
