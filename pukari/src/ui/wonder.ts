/** The random trade: one creature travels to somebody unknown, and a surprise comes back. */
import { Link, type LinkMessage } from '../core/net.ts'
import { createRng } from '../core/rng.ts'
import {
  canOffer,
  cleanHello,
  hello,
  LINK_PREFIX,
  LINK_VERSION,
  nameOf,
  packMon,
  unpackMon,
} from '../logic/link.ts'
import type { Monster } from '../logic/monster.ts'
import type { Game } from './game.ts'
import { openLive } from './live-screen.ts'
import { monCard } from './mon-card.ts'
import { handOver } from './online/handover.ts'
import { ownCreatures } from './online/own-creatures.ts'
import { tradeScene } from './online/scene.ts'
import { within } from './online/wait.ts'
import { panel } from './panel.ts'
import type { Screen } from './screen.ts'
import { h } from './ui.ts'

/** Ids under which strangers meet. */
export const WONDER_SLOTS = 6
/** Seconds for which no new search begins. */
export const WONDER_TIME = 120

/** Milliseconds. */
const JOIN_LIMIT = 6000
const GUEST_GREETING = 8000
const OFFER_LIMIT = 15_000
const RETRY_PAUSE = 2000
const CHECK = 200
/** Two who wait at once must not miss each other for ever, so each waits for a time of its own. */
const SHORTEST_WAIT = 7000
const WAIT_SPREAD = 7000
const LAST_WORDS = 400

const pause = (ms: number) => new Promise<void>(done => setTimeout(done, ms))
const meetingId = (i: number) => `${LINK_PREFIX}wonder-v${LINK_VERSION}-${i}`

interface Search {
  cancelled: boolean
  /** Once this side's offer is out, the other may have taken it. */
  offered: boolean
  status(text: string): void
  close(): void
}

interface Match {
  link: Link
  /** Of the one who waited; a guest introduces itself later. */
  greeting: LinkMessage | null
}

/** Settles when the trade is done, has failed or was called off. */
export async function openWonderTrade(game: Game): Promise<void> {
  const mine = await chooseOffer(game)
  if (!mine) return
  const search = showSearch(game, mine)
  const match = await findPartner(game, search)
  if (!match) {
    if (!search.cancelled) {
      search.close()
      game.ui.toast('Gerade sucht niemand. Versuch es gleich noch einmal!', '🎲')
    }
    return
  }
  try {
    if (!search.cancelled) await exchange(game, mine, match, search)
  } finally {
    search.close()
    await pause(LAST_WORDS)
    if (!match.link.closed) match.link.close()
  }
}

async function chooseOffer(game: Game): Promise<Monster | null> {
  const { ui, save, audio } = game
  let chosen: Monster | null = null
  const card = (m: Monster, index: number) =>
    monCard(game, m, index, async () => {
      const allowed = canOffer(save, m)
      if (!allowed.ok) {
        audio.sfx('error')
        ui.toast(allowed.text, '🎲')
        return
      }
      // somebody who waits already would have it a moment later
      const question = `${nameOf(m)} reist zu jemand anderem und kommt nicht zurück. Dort steht dann auch dein Name: ${save.player.name}. Anbieten?`
      if ((await ui.ask(question, ['Anbieten', 'Behalten'], { cancelIndex: 1, focus: 1 })) !== 0) return
      chosen = m
      screen.close()
    })
  const screen = openLive(
    ui,
    () =>
      panel(
        game,
        '🎲 Zufallstausch',
        [
          h(
            'p',
            null,
            'Wähle ein Pukari. Es reist zu einem zufälligen Spieler, irgendwo auf der Welt – und du bekommst dessen Pukari. Was kommt, ist eine Überraschung!',
          ),
          ownCreatures(save, card),
        ],
        {
          hints: [
            ['confirm', 'Anbieten'],
            ['back', 'Abbrechen'],
          ],
        },
      ),
    { onBack: () => screen.close() },
  )
  await screen.closed
  return chosen
}

function showSearch(game: Game, mine: Monster): Search {
  const { ui } = game
  const line = h('p.waiting', { role: 'status' }, 'Suche Tauschpartner …')
  const search: Search = {
    cancelled: false,
    offered: false,
    status(text) {
      line.textContent = text
    },
    close: () => ui.pop(screen),
  }
  const screen: Screen = {
    el: panel(
      game,
      '🎲 Zufallstausch',
      [
        h('div.wonder-die', { 'aria-hidden': 'true' }, '🎲'),
        line,
        h('p.muted', null, `Dein Angebot: ${nameOf(mine)} (Lv ${mine.lv}). Abbrechen ist jederzeit möglich.`),
      ],
      { small: true, hints: [['back', 'Abbrechen']] },
    ),
    onBack() {
      if (search.offered) search.status('Der Tausch läuft schon – gleich ist es so weit!')
      else search.close()
    },
    onClose() {
      // closed from elsewhere, a trade that has begun goes on
      if (!search.offered) search.cancelled = true
    },
  }
  ui.push(screen)
  return search
}

async function findPartner(game: Game, search: Search): Promise<Match | null> {
  const began = performance.now()
  const rng = createRng(Math.random() * 2 ** 32)
  const order = () => rng.shuffle(Array.from({ length: WONDER_SLOTS }, (_, i) => i)).map(meetingId)
  try {
    while (!search.cancelled && performance.now() - began < WONDER_TIME * 1000) {
      const match = (await seek(search, order())) ?? (await waitForGuest(game, search, order()))
      if (match) return match
    }
  } catch (error) {
    // a page without a peer class reaches nobody
    console.error('PUKARI', error)
  }
  return null
}

function giveUp(link: Link): void {
  link.reset()
  link.end('retry')
}

async function seek(search: Search, ids: readonly string[]): Promise<Match | null> {
  for (const id of ids) {
    if (search.cancelled) return null
    search.status('Suche Tauschpartner …')
    const link = new Link()
    // the page's part for links may still be on its way
    if (await link.joinAt(id, JOIN_LIMIT).catch(() => false)) {
      const greeting = await within(JOIN_LIMIT, link.recv('hello'))
      if (greeting && link.open) return { link, greeting }
    }
    giveUp(link)
  }
  return null
}

async function waitForGuest(game: Game, search: Search, ids: readonly string[]): Promise<Match | null> {
  for (const id of ids) {
    if (search.cancelled) return null
    const link = new Link()
    let guest = false
    const found = () => {
      guest = true
    }
    const claim = await link.hostAt(id, found).catch(() => 'err')
    if (claim === 'taken') {
      giveUp(link)
      continue
    }
    if (claim === 'err') {
      giveUp(link)
      search.status('Online gerade nicht erreichbar …')
      await pause(RETRY_PAUSE)
      return null
    }
    search.status('Warte auf einen Tauschpartner …')
    const until = performance.now() + SHORTEST_WAIT + WAIT_SPREAD * Math.random()
    while (!guest && !search.cancelled && performance.now() < until) await pause(CHECK)
    if (guest && link.open) {
      link.send(hello(game.save))
      return { link, greeting: null }
    }
    giveUp(link)
    return null
  }
  return null
}

async function exchange(game: Game, mine: Monster, { link, greeting }: Match, search: Search): Promise<void> {
  const { ui, audio, save, world } = game
  if (greeting) link.send(hello(save))
  search.status('Partner gefunden! Tausch läuft …')
  const partner = cleanHello(greeting ?? (await within(GUEST_GREETING, link.recv('hello'))))
  const name = partner?.name ?? 'Trainer'
  if (search.cancelled) return
  search.offered = true
  link.send({ t: 'wonder', mon: { ...packMon(mine), ot: mine.ot || save.player.name } })
  const answer = await within(OFFER_LIMIT, link.recv('wonder'))
  const theirs = answer && unpackMon(answer['mon'], { ot: name })
  if (!theirs) {
    search.close()
    ui.toast('Der Tausch ist abgebrochen – dein Pukari bleibt bei dir.', '🎲')
    return
  }
  const result = await handOver(game, link, { mine, theirs }, { t: 'wonderOk' })
  search.close()
  if (!result.ok) {
    ui.toast(result.text, '🎲')
    return
  }
  save.stats['wonder'] = (save.stats['wonder'] ?? 0) + 1
  game.saveNow()
  audio.sfx('evolve')
  world.refreshFollower()
  game.dexRewards()
  await tradeScene(game, mine, theirs, { name })
  await ui.say([`Zufallstausch mit ${name}! ${result.text}`])
}
