/** Two players, each on a device of his own, meet in the game: they swap and fight, and agree on how it ended. */
import type { Page } from 'playwright-core'
import { beforeAll, expect, test } from 'vitest'
import { createRng } from '../pukari/src/core/rng.ts'
import { SPECIES, type SpeciesId } from '../pukari/src/data/species.ts'
import type { Game } from '../pukari/src/game/game.ts'
import { type Monster, makeMonster } from '../pukari/src/logic/monster.ts'
import { createStore, newSave } from '../pukari/src/logic/save.ts'
import { type Device, type Site, startSite } from './site.ts'

/**
 * Drives two running copies of the game through a meeting online, from a shared room over trades
 * and battles to exploring together and a swap between strangers. Both players are set up once
 * before the tests and keep their pages, so the tests must run in order: the room joined in the
 * first carries those after it, and the last begins by ending the co-op that the one before it
 * started. Actions go through the page's own buttons, while results are read from visible texts,
 * from the stored save and from the global game object.
 */
declare const __pukari: Game

interface Player {
  /**
   * Goes into the save, seeds the creatures' random values and turns up in the messages that the
   * other player is shown.
   */
  name: string
  device: Device
  page: Page
}

/**
 * Stored as JSON beside the save, so that the game finds them on its first load.
 */
const SETTINGS = { graphics: 'low', textSpeed: 3, voice: false, muted: true }

/** What a device has stored whose player travels with these creatures; grown ones ask for nothing after a battle. */
function stored(name: string, team: readonly SpeciesId[]): [string, string][] {
  const save = newSave({ name, gender: 'd' })
  const rng = createRng(name)
  save.team = team.map(id => makeMonster(id, 60, rng))
  Object.assign(save.flags, { introDone: true, metUlme: true, starterChosen: true, firstQuest: true })
  const entries = new Map([['pukari.settings.v3', JSON.stringify(SETTINGS)]])
  // The game's own store writes slot 1 into a map that stands in for localStorage. The entries
  // therefore have the keys and format that the game reads back, without this test knowing them.
  createStore({
    getItem: key => entries.get(key) ?? null,
    setItem: (key, text) => entries.set(key, text),
    removeItem: key => entries.delete(key),
  }).write(1, save)
  return [...entries]
}

/** From the title straight to the online menu. */
async function enter(name: string, team: readonly SpeciesId[]): Promise<Player> {
  const device = await site.newDevice({ viewport: { width: 640, height: 360 }, blind: true })
  // An init script runs before the page's own scripts, so the save is in place when the game first
  // looks for it.
  await device.context.addInitScript(
    entries => {
      // Init scripts run again on each navigation; without this check a reload would overwrite
      // what the player has since gained.
      if (localStorage.length > 0) return
      for (const [key, text] of entries) localStorage.setItem(key, text)
    },
    stored(name, team),
  )
  const page = await device.open('/pukari/')
  await page.waitForFunction(() => '__pukari' in globalThis)
  await page.evaluate(() => {
    // Battles run six times as fast: a frame of 0.02 counts as 0.12. The method is bound first,
    // because it would lose its scene when called as a plain function.
    const { battleScene } = __pukari
    const update = battleScene.update.bind(battleScene)
    battleScene.update = dt => update(6 * dt)
  })
  await page.click('#title .press', { timeout: LOADING })
  await page.click('.item.online')
  await page.waitForSelector('.title:text("Raum eröffnen")', { timeout: LOADING })
  return { name, device, page }
}

/** Milliseconds until a world stands, on a busy machine. */
const LOADING = 120_000

/** Pressed on the page itself: a mouse waits until all is still, which takes long where two worlds live on. */
const choose = ({ page }: Player, text: string) =>
  page.locator('button.focusable:enabled', { hasText: text }).last().dispatchEvent('click')
/**
 * Matches part of a text, and takes the last match in the document, as older messages may still
 * stand before it.
 */
const sees = ({ page }: Player, text: string) => page.getByText(text).last().waitFor({ timeout: 30_000 })

/** A new offer has to be looked at first. */
const confirmTrade = ({ page }: Player) =>
  page.locator('[data-key="confirm"][aria-disabled="false"]').dispatchEvent('click')

/** One proposes, the other one agrees. */
async function agreeOn(what: string, one: Player, other: Player): Promise<void> {
  // Both have to be back at the room's menu first, or the proposal could reach somebody who is
  // still busy with the previous round.
  await sees(one, 'Was wollt ihr machen?')
  await sees(other, 'Was wollt ihr machen?')
  await choose(one, what)
  await choose(other, 'Annehmen')
}

/**
 * Boils a creature down to species, level, inborn values and nature, so that two lists can be
 * compared as plain strings. Health is left out, so a wounded creature still counts as the same
 * one.
 */
const creature = (m: Monster) => [m.id, m.lv, ...Object.values(m.iv), m.nature].join(' ')

/** Every creature that the device has stored. */
async function owned({ page }: Player): Promise<string[]> {
  // Reads slot 1 from storage instead of the running game's state, so a swap counts here once it
  // has been saved.
  const { team, box } = await page.evaluate(() => __pukari.store.load(1).save!)
  // The team comes before the box, so an index below the team's size is also the place in the
  // team.
  return [...team, ...box].map(creature)
}

/** Taps through whatever is said, and says no to every question. */
async function readOn({ page }: Player): Promise<void> {
  // The condition is polled and clicks as a side effect, once per poll, until no dialog is left
  // and the game is no longer busy.
  await page.waitForFunction(() => {
    document.querySelector<HTMLElement>('.choice:last-child, .dlg')?.click()
    return !document.querySelector('#dialog') && __pukari.busy === 0
  })
}

let site: Site
/** Both play on from one test to the next. */
let mara: Player
let rio: Player

beforeAll(async () => {
  // The site has to stand before anybody enters, since entering asks it for a device. The
  // semicolon that opens the next statement keeps its bracket from being read as an index into
  // this call's result.
  site = await startSite()
  ;[mara, rio] = await Promise.all([
    enter('Mara', ['magmadrach', 'fellmajor', 'donnarion', 'bergkoloss']),
    enter('Rio', ['gezeitenlon', 'florakron', 'panzerkaefer']),
  ])
}, 3 * LOADING)

test('a room is found by its code, however it is written, and opens even where the app knows no address', async () => {
  await mara.page.evaluate(() => {
    // From here on a call of this function throws on Mara's page, and the room has to open all the
    // same.
    const __sdxLive = () => {
      throw new Error('closed')
    }
    Object.assign(globalThis, { __sdxLive })
  })
  await choose(mara, 'Raum eröffnen')
  const code = (await mara.page.textContent('.room-code'))!.toLowerCase()
  const enterCode = async () => {
    await choose(rio, 'Mit Code beitreten')
    // Lower case and a hyphen in the middle: ABC234 would be typed as abc-234.
    await rio.page.fill('.text-field', `${code.slice(0, 3)}-${code.slice(3)}`)
    await choose(rio, 'Fertig')
  }

  // a first try that is given up takes nobody's place, even if it still reaches the host
  let arrive = () => {}
  // The executor runs at once, so arrive already resolves this promise by the time anybody calls
  // it.
  const late = new Promise<void>(resolve => {
    arrive = resolve
  })
  // Holds back Rio's commits until arrive is called. Later ones pass without delay, because the
  // promise stays resolved.
  await rio.device.context.route(/documents:commit$/, async route => {
    await late
    await route.continue()
  })
  // Has to listen before the code is entered, or the request could be gone before anybody waits
  // for it.
  const asked = rio.page.waitForRequest(request => /p2p/.test(request.postData() ?? ''))
  await enterCode()
  await asked
  await sees(rio, 'Verbindung wird aufgebaut')
  // Rio gives up while his request is still held. It is let go just afterwards, so the abandoned
  // try may reach the host right before the second one.
  await rio.page.locator('.close').last().dispatchEvent('click')
  arrive()
  await enterCode()
  await sees(mara, 'Verbunden mit Rio')
  await sees(rio, 'Verbunden mit Mara')
})

test('a trade can be left at every step; only two promises change whose creature it is', async () => {
  const before = [await owned(mara), await owned(rio)]
  // Mara's second creature is the fellmajor and Rio's third the panzerkaefer, the same two that
  // the steps below offer.
  const [given, received] = [before[0]![1]!, before[1]![2]!]

  await choose(mara, 'Pukari tauschen')
  await choose(rio, 'Ablehnen')
  await sees(mara, 'Rio möchte gerade nicht.')

  const steps = [
    () => choose(mara, SPECIES.fellmajor.name),
    () => choose(rio, SPECIES.panzerkaefer.name),
    async () => {
      await sees(mara, 'Angebot von Rio')
      await confirmTrade(mara)
      await sees(rio, 'Mara hat bestätigt.')
    },
  ]
  // Four rounds, broken off after 0, 1, 2 and 3 steps. In the last one Mara has already confirmed,
  // and still nothing may change hands.
  for (let done = 0; done <= steps.length; done++) {
    // Rio proposes and leaves in the even rounds, Mara in the odd ones, so that leaving is tried
    // from both sides.
    const [one, other] = done % 2 ? [mara, rio] : [rio, mara]
    await agreeOn('Pukari tauschen', one, other)
    await sees(mara, 'Dein Angebot')
    await sees(rio, 'Dein Angebot')
    for (const step of steps.slice(0, done)) await step()
    await choose(one, 'Abbrechen')
    await sees(other, `${one.name} hat den Tausch beendet.`)
    expect([await owned(mara), await owned(rio)]).toEqual(before)
  }

  await agreeOn('Pukari tauschen', mara, rio)
  for (const step of steps) await step()
  // The second promise, which completes the trade; the steps contained Mara's.
  await confirmTrade(rio)
  for (const player of [mara, rio]) {
    await sees(player, 'Tausch geglückt!')
    await readOn(player)
  }
  // The newcomer takes the very place of the creature given away. The list from before is copied
  // by with and stays as it was.
  expect(await owned(mara)).toEqual(before[0]!.with(1, received))
  expect(await owned(rio)).toEqual(before[1]!.with(2, given))
})

test('whoever taps on accepts nothing that the other side has just put there', async () => {
  await agreeOn('Pukari tauschen', mara, rio)
  await choose(mara, SPECIES.magmadrach.name)
  await choose(rio, SPECIES.gezeitenlon.name)
  await sees(mara, 'Angebot von Rio')
  // Clicks the button ten times a second, whether it is marked as disabled or not. The handle
  // keeps the timer's id, so that it can be stopped later.
  const tapping = await mara.page.evaluateHandle(() =>
    setInterval(() => document.querySelector<HTMLElement>('[data-key="confirm"]')?.click(), 100),
  )
  await choose(rio, SPECIES.florakron.name)
  await sees(mara, 'Schau kurz hin, was Rio anbietet.')
  // Some fifteen taps fall into this time. The request to look must still be there afterwards, so
  // none of them counted as a yes.
  await mara.page.waitForTimeout(1500)
  await sees(mara, 'Schau kurz hin, was Rio anbietet.')
  await tapping.evaluate(timer => clearInterval(timer))
  await sees(mara, 'Rio bietet jetzt etwas anderes an!')
  await confirmTrade(mara)
  await sees(rio, 'Mara hat bestätigt.')
  // Rio never confirms, so the trade ends without a swap and both are free for the next test.
  await choose(rio, 'Abbrechen')
})

/** What was left of everybody whenever the player saw something of the battle: one entry for each turn. */
type Healths = { own: number[]; foe: number[] }[]

async function noteHealths({ page }: Player): Promise<void> {
  await page.evaluate(() => {
    const { battleScene } = __pukari
    const healths: Healths = []
    Object.assign(globalThis, { healths })
    // Wraps the method that plays a turn and notes the health before passing the events on. The
    // result of the original is returned, so that its caller can go on as usual.
    const play = battleScene.playOnline.bind(battleScene)
    battleScene.playOnline = events => {
      const [own, foe] = battleScene.b.sides.map(({ team }) => team.map(({ hp }) => hp))
      healths.push({ own: own!, foe: foe! })
      return play(events)
    }
  })
}

async function pickThree(player: Player): Promise<void> {
  await sees(player, 'Team wählen (0/3)')
  for (let i = 0; i < 3; i++) await player.page.locator('.grid .mon').nth(i).dispatchEvent('click')
}

/** Takes whatever is offered first until the battle is over; gives its outcome. */
async function fightOn({ page }: Player): Promise<string> {
  // Without this wait, the check below would find no active battle and could report the outcome of
  // an earlier one.
  await page.waitForFunction(() => __pukari.battleScene.active, undefined, { timeout: LOADING })
  const fought = () => {
    const { battleScene } = __pukari
    // An outcome that is still undefined counts as false, so the polling goes on until there is
    // one.
    if (!battleScene.active) return battleScene.b.result?.outcome
    battleScene.skip = true
    document.querySelector<HTMLElement>('#battle .bact:not(.run)')?.click()
    return false
  }
  return (await page.waitForFunction(fought, undefined, { timeout: LOADING })).jsonValue() as Promise<string>
}

test('a battle is fought to its end, and both see the same one', { timeout: 3 * LOADING }, async () => {
  const before = [await owned(mara), await owned(rio)]
  await agreeOn('Online-Kampf', rio, mara)
  await pickThree(mara)
  // Two cancelled battles come first: Rio leaves while picking, then Mara after she has said that
  // she is ready.
  await choose(rio, 'Abbrechen')
  await sees(mara, 'Rio hat den Kampf abgesagt.')

  await agreeOn('Online-Kampf', mara, rio)
  await pickThree(mara)
  await choose(mara, 'Bereit')
  await sees(mara, 'Warte, bis Rio bereit ist')
  await mara.page.keyboard.press('Backspace')
  await sees(rio, 'Mara hat den Kampf abgesagt.')

  await agreeOn('Online-Kampf', mara, rio)
  for (const player of [mara, rio]) {
    await noteHealths(player)
    await pickThree(player)
    await choose(player, 'Bereit')
  }
  // Side by side, because each call taps on its own page alone and the battle needs both players.
  const outcomes = await Promise.all([fightOn(mara), fightOn(rio)])
  // Either may win, hence the sorting; a draw or two winners would fail.
  expect(outcomes.toSorted()).toEqual(['lose', 'win'])
  await sees(mara, 'Was wollt ihr machen?')
  await sees(rio, 'Was wollt ihr machen?')

  const [hers, his] = await Promise.all(
    [mara, rio].map(({ page }) =>
      page.evaluate(() => ({
        healths: (globalThis as unknown as { healths: Healths }).healths,
        stats: __pukari.save.stats,
      })),
    ),
  )
  // Two empty lists would agree as well, so at least three turns must have been noted.
  expect(hers!.healths.length).toBeGreaterThan(2)
  // What is own to one is foe to the other: Mara's { own: [9], foe: [4] } has to be Rio's { own:
  // [4], foe: [9] }.
  expect(his!.healths).toEqual(hers!.healths.map(({ own, foe }) => ({ own: foe, foe: own })))
  for (const [i, { stats }] of [hers!, his!].entries()) {
    // Just one battle counts, without the two cancelled ones. The loser may have no entry for wins
    // at all, which is read as 0.
    expect([stats['onlineBattles'], stats['onlineWins'] ?? 0]).toEqual([1, outcomes[i] === 'win' ? 1 : 0])
  }
  expect([await owned(mara), await owned(rio)]).toEqual(before)
})

test('friends meet in the world and fell a giant together', { timeout: 3 * LOADING }, async () => {
  await agreeOn('Zusammen erkunden', mara, rio)
  // Both sides must know of their partner before the invitation goes out.
  for (const { page } of [mara, rio]) await page.waitForFunction(() => __pukari.coop?.partnerHere())
  await mara.page.evaluate(() => {
    const { coop, save } = __pukari
    const raid = { id: 'samenling', lv: 12, stars: 1, region: 0, key: 'today:0', shiny: false } as const
    save.flags['firstQuest'] = true
    // Not awaited, since the invitation needs Rio's answer, which is given only after this call
    // has returned.
    void __pukari.script(() => coop!.inviteRaid(raid))
  })
  await choose(rio, 'Mitmachen')
  expect(await Promise.all([fightOn(mara), fightOn(rio)])).toEqual(['win', 'win'])
  for (const player of [mara, rio]) {
    await sees(player, 'Gemeinsam sind wir unschlagbar!')
    await readOn(player)
  }
})

test('strangers swap by surprise', { timeout: 3 * LOADING }, async () => {
  const before = [await owned(mara), await owned(rio)]
  const openMenu = async ({ page }: Player) => {
    // Escape is pressed once nothing blocks the interface any more, so that it opens the menu.
    await page.waitForFunction(() => !__pukari.ui.blocking)
    await page.keyboard.press('Escape')
  }
  const search = async (player: Player) => {
    await openMenu(player)
    await choose(player, 'Online: Tauschen & Kämpfen')
    await choose(player, 'Zufallstausch')
    await player.page.locator('.grid .mon').first().dispatchEvent('click')
    await choose(player, 'Anbieten')
    await sees(player, 'Abbrechen ist jederzeit möglich.')
  }
  await openMenu(mara)
  await choose(mara, 'Koop beenden')
  await sees(rio, 'Koop beendet')
  await mara.page.click('.close')

  await search(mara)
  // A search that is taken back must leave the offered creature with its owner.
  await mara.page.keyboard.press('Backspace')
  expect(await owned(mara)).toEqual(before[0])
  for (const player of [mara, rio]) await search(player)
  for (const player of [mara, rio]) {
    // Finding a partner may take longer than the 30 seconds that sees allows.
    await player.page.getByText('Zufallstausch mit').waitFor({ timeout: LOADING })
    await readOn(player)
  }
  expect(await owned(mara)).toEqual(before[0]!.with(0, before[1]![0]!))
  expect(await owned(rio)).toEqual(before[1]!.with(0, before[0]![0]!))
  // whoever isn't known to the cloud is also looked for at the fallback's broker, which is out of reach
  const errors = [...mara.device.errors, ...rio.device.errors].filter(text => !text.includes('0.peerjs.com'))
  // The devices are the same from the first test on, so this covers errors from the earlier tests
  // too.
  expect(errors).toEqual([])
})
