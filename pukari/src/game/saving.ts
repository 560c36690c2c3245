/**
 * Writing the game into its slot, and files of it. Cloud saves and other tabs change the stored slots while the
 * game runs: what they put there is never written over unasked.
 */
import { deserialize, everyone, exportJSON, importJSON, keys, type Save, SLOTS } from '../logic/save.ts'
import { fmtTime } from '../ui/panel.ts'
import type { Game } from './base.ts'
import { reasonOf } from './common.ts'
import { atPlace, enterGame } from './travel.ts'
import { whereabouts } from './whereabouts.ts'

/** Seconds of play in which nobody wins anything that they would miss. */
const MOMENT = 15
/** Marks that a save never loses again. */
const LASTING = ['trainers', 'puzzles', 'chests'] as const

/** To be called whenever a save is taken from the slot, or put there past `saveNow`. */
export function noteStored({ ledger, store, slot }: Game): void {
  for (const key of [keys.v2(slot), keys.backup(slot)]) globalThis.VelmoraCloud?.taken?.(key)
  Object.assign(ledger, { stored: store.text(slot), touched: false, other: false, refused: false })
}

/** Between the title and the world nothing is worth keeping, and a call that comes late must not write. */
const NOT_PLAYING = ['boot', 'title', 'creator']

/** Whether there is progress that a save would keep. */
export function worthSaving({ save, state }: Game): boolean {
  return !NOT_PLAYING.includes(state) && (save.team.length > 0 || Boolean(save.flags['introDone']))
}

export function saveNow(game: Game, milestone = false): boolean {
  if (!worthSaving(game)) return false
  followMove(game)
  const { save, store, slot, ledger } = game
  save.location = whereabouts(game) ?? save.location
  if (foreign(game)) {
    if (globalThis.VelmoraCloud?.leaving) {
      // the page reloads for the other game, which the player has just chosen
      store.decide(slot, save, false)
      return false
    }
    // until the player has chosen, both games are kept; without room for both there is nothing to choose
    ledger.other = store.keepUndecided(slot, save)
    if (!ledger.other) tellRefused(game)
    return false
  }
  if (!store.write(slot, save)) {
    tellRefused(game)
    return false
  }
  Object.assign(ledger, { stored: store.text(slot), touched: false, refused: false })
  if (milestone) store.backup(slot, save)
  return true
}

/**
 * A new adventure takes its slot, also from games between which the player has yet to choose, unless one has arrived
 * there since the player decided to begin anew.
 */
export function saveNew(game: Game): void {
  const { store, slot, save } = game
  if (foreign(game)) return
  makeWay(game)
  if (store.decide(slot, save, true)) noteStored(game)
  else tellRefused(game)
}

/** Whoever agreed to give up the slot's adventure may have been too small to read the question. */
function makeWay({ store, slot, ui }: Game): void {
  // without a creature there is nothing to lose yet, and soon there would be no slot left for what matters
  const isBare = (slot: number) => !store.load(slot).save?.team.length && !store.undecided(slot)
  if (isBare(slot)) return
  // the last one: in the next one, somebody may have begun on a device that the cloud hasn't heard of yet
  const free = SLOTS.findLast(other => store.summary(other).empty) ?? SLOTS.findLast(isBare)
  if (free && store.move(slot, free)) ui.toast(`Das frühere Abenteuer liegt jetzt auf Platz ${free}.`)
}

function tellRefused({ ledger, ui }: Game): void {
  if (ledger.refused) return
  ledger.refused = true
  ui.toast('Speichern nicht möglich: Der Speicher dieses Geräts ist voll oder gesperrt.', '⚠')
}

/** The saves that nobody asked for. */
export function autosave(game: Game): void {
  if (game.ledger.touched) saveNow(game)
}

const inSlot = ({ store, slot }: Game): Save | null => deserialize(store.text(slot)).save

/** Whether the slot holds a game that this one neither wrote nor loaded. */
export function foreign(game: Game): boolean {
  return game.store.text(game.slot) !== game.ledger.stored && inSlot(game) !== null
}

/** On another device or in another tab a new adventure has taken the slot, and this one lies elsewhere now. */
function followMove(game: Game): void {
  const { store, ledger } = game
  if (!ledger.stored || !foreign(game)) return
  const moved = SLOTS.find(slot => store.text(slot) === ledger.stored)
  if (!moved) return
  game.slot = moved
  store.select(moved)
  noteStored(game)
}

/** Whether another device has played on with this very adventure, and next to nothing has happened here meanwhile. */
function followed(game: Game): boolean {
  const { save, ledger } = game
  const here = deserialize(ledger.stored).save
  const there = inSlot(game)
  if (!here || !there || here.created !== there.created || here.playTime > there.playTime) return false
  return (!ledger.touched || save.playTime - here.playTime < MOMENT) && contains(there, save)
}

/** Whether nothing is missing there: what was played here without a line has never reached the other device. */
function contains(there: Save, here: Save): boolean {
  const levels = new Map(everyone(there).map(({ uid, lv }) => [uid, lv]))
  const hasAll = LASTING.every(marks => Object.keys(here[marks]).every(id => Object.hasOwn(there[marks], id)))
  return hasAll && everyone(here).every(({ uid, lv }) => (levels.get(uid) ?? 0) >= lv)
}

/** Lets the player choose between this game and the one that another device or tab has put into the slot. */
export async function settleOther(game: Game): Promise<void> {
  const { store, slot, ledger } = game
  const goesOn = !foreign(game) || (!followed(game) && (await chosen(game, game.save)))
  const other = inSlot(game)
  if (!goesOn && other) {
    // before the way there, on which yet another may arrive, and before the slot's milestone gives way: written over
    // unread, it would become the cloud's only older state
    noteStored(game)
    store.decide(slot, game.save, false)
    await enterGame(game, other)
    return
  }
  ledger.other = false
  if (store.decide(slot, game.save, true)) noteStored(game)
  else tellRefused(game)
}

/** Asks again what was still open when the page went; then the slot holds the game that goes on. */
export async function settleUndecided(game: Game): Promise<void> {
  const { store, slot } = game
  const here = store.undecided(slot)
  if (!here) return
  const goesOn = !inSlot(game) || (await chosen(game, here))
  if (!store.decide(slot, here, goesOn)) tellRefused(game)
}

/** Whether the player goes on with this device's game. */
async function chosen(game: Game, here: Save): Promise<boolean> {
  const there = inSlot(game)!
  const when = there.updated ? new Date(there.updated).toLocaleString('de-DE', SHORT) : 'unbekannt'
  const answer = await game.ui.ask(
    [
      'Dieses Abenteuer wurde inzwischen anderswo weitergespielt.',
      `Dort: ${progress(there)}, gespeichert ${when}. Hier: ${progress(here)}. Womit möchtest du weiterspielen?`,
    ],
    ['Anderen Spielstand laden', 'Hier weiterspielen'],
    // whoever presses too soon goes on with the one that has come further
    { cancelIndex: 1, focus: (there.badges - here.badges || there.playTime - here.playTime) < 0 ? 1 : 0 },
  )
  return answer === 1
}

const SHORT = { dateStyle: 'short', timeStyle: 'short' } as const

const progress = ({ player, badges, playTime }: Save): string =>
  `${player.name}, ${badges} Licht-Siegel, ${fmtTime(playTime)} gespielt`

export function exportSave(game: Game): void {
  game.saveNow()
  const { save, ui } = game
  const address = URL.createObjectURL(new Blob([exportJSON(save)], { type: 'application/json' }))
  const link = document.createElement('a')
  link.href = address
  link.download = `pukari-spielstand-${save.player.name}.json`
  link.click()
  setTimeout(() => URL.revokeObjectURL(address), 4000)
  ui.toast('Spielstand exportiert', '⇩')
}

export async function importSave(game: Game): Promise<void> {
  const file = await pickFile('.json,application/json')
  if (!file) return
  try {
    await replaceGame(game, importJSON(await file.text()))
    game.ui.toast('Spielstand importiert', '⇧')
  } catch (error) {
    await game.ui.say([`Import fehlgeschlagen: ${reasonOf(error)}`])
  }
}

/** The game that the slot holds becomes its backup, or nothing is replaced. */
async function replaceGame(game: Game, imported: Save): Promise<void> {
  const { store, slot, save } = game
  const kept = foreign(game) ? store.keepUndecided(slot, save) : store.write(slot, save)
  if (!kept) throw new Error('Der bisherige Spielstand konnte nicht gesichert werden.')
  if (!store.displace(slot, imported)) throw new Error('Der Speicher dieses Geräts ist voll oder gesperrt.')
  noteStored(game)
  await atPlace(game, () => enterGame(game, imported))
}

function pickFile(accept: string): Promise<File | null> {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept })
  return new Promise(done => {
    input.addEventListener('change', () => done(input.files?.[0] ?? null))
    input.addEventListener('cancel', () => done(null))
    input.click()
  })
}
