/** The title screen, the choice of a slot, and how a new adventure begins. */
import { inPicture } from '../engine/covers.ts'
import { globalUniforms } from '../engine/materials.ts'
import { waitingGiant } from '../logic/raid.ts'
import { newSave } from '../logic/save.ts'
import { openPauseMenu } from '../ui/menus.ts'
import { joinCodeFromUrl } from '../ui/online.ts'
import { type CreatorResult, creatorScreen, introSlides, slotScreen, titleScreen } from '../ui/screens.ts'
import { openOnline } from './activities.ts'
import type { Game } from './base.ts'
import { reasonOf } from './common.ts'
import { offerCatch } from './raids.ts'
import { noteStored, saveNew, settleOther, settleUndecided, worthSaving } from './saving.ts'
import { enterGame } from './travel.ts'

export function showTitle(game: Game): void {
  const { ui, hud, audio, store, world } = game
  ui.clear()
  hud.show(false)
  world.setWeather('clear')
  audio.play('title')
  audio.setAmbience('birds')
  const start = (begin: () => Promise<void>) => () => begin().catch(error => backToTitle(game, error))
  ui.push(
    titleScreen(game, {
      onContinue: start(() => continueGame(game)),
      onOnline: join =>
        start(async () => {
          await continueGame(game)
          if (game.state === 'world' && game.save.team.length > 0) await openOnline(game, join)
        })(),
      onNew: start(async () => {
        if (await mayOverwrite(game)) await newGame(game)
      }),
      onSlots: start(async () => {
        const before = store.text(game.slot)
        const slot = await slotScreen(game)
        if (slot) {
          game.slot = slot
          store.select(slot)
        } else if (store.text(game.slot) === before) return
        // also when the adventure that could be continued has just been deleted
        game.showTitle()
      }),
      onSettings: () => openPauseMenu(game, 'options', { only: true }),
      joinCode: joinCodeFromUrl(),
    }),
  )
}

/** A start that fails leads back here, never into a dead screen. */
function backToTitle(game: Game, error: unknown): void {
  console.error('PUKARI', error)
  if (game.state !== 'world') {
    game.setState('title')
    game.showTitle()
  }
  game.ui.toast(`Fehler: ${reasonOf(error)}`, '⚠')
}

/** Looks at the slot now: the cloud may have filled it since the title came up. */
async function mayOverwrite({ store, slot, ui }: Game): Promise<boolean> {
  if (store.summary(slot).empty) return true
  const question = `Auf Platz ${slot} gibt es schon ein Abenteuer. Überschreiben? (Exportiere es vorher, wenn du es behalten möchtest.)`
  return (await ui.ask([question], ['Abbrechen', 'Überschreiben'], { cancelIndex: 0 })) === 1
}

/** Takes the cloud's panel out of the title screen, which ends. */
export function stashCloud(): void {
  const mount = document.getElementById('cloudMount')
  const holder = document.getElementById('cloudHolder')
  if (mount && holder && mount.parentElement !== holder) holder.append(mount)
}

export async function continueGame(game: Game): Promise<void> {
  const { store, slot, ui } = game
  await settleUndecided(game)
  const { save, warnings } = store.load(slot)
  if (!save) {
    ui.toast('Kein Spielstand gefunden.')
    return
  }
  for (const warning of warnings) ui.toast(warning, '⚠')
  stashCloud()
  noteStored(game)
  await enterGame(game, save)
  const isNew = save.team.length === 0 || !save.flags['introDone']
  // also when the page went during the intro: what they do from here on is worth keeping
  save.flags['introDone'] = true
  if (isNew) return
  const giant = waitingGiant(save, game.world.current?.region ?? 0)
  if (giant) await game.script(() => offerCatch(game, giant))
  ui.toast(`Willkommen zurück, ${save.player.name}!`)
  if (!save.player.gender && !save.flags['lookOffered']) await offerLookUpdate(game)
}

export async function offerLookUpdate(game: Game): Promise<void> {
  const { save, ui } = game
  save.flags['lookOffered'] = true
  const answer = await ui.ask(
    [
      'Neu: Du kannst jetzt wählen, ob du männlich, weiblich oder divers bist, dir einen neuen Namen geben und dein Trainer-Outfit gestalten. Möchtest du das jetzt tun?',
    ],
    ['Jetzt gestalten', 'Später (Menü › Trainer › Umkleiden)'],
    { cancelIndex: 1 },
  )
  if (answer === 0) {
    const result = await creatorScreen(game, { mode: 'upgrade', player: save.player })
    if (result) {
      save.player.name = result.name
      applyLook(game, result)
    }
  }
  game.saveNow(true)
}

export function applyLook(
  game: Game,
  { look, gender, preset }: Pick<CreatorResult, 'look' | 'gender' | 'preset'>,
): void {
  Object.assign(game.save.player, { look, gender, preset })
  if (game.world.player) game.world.buildPlayer()
}

export async function openWardrobe(game: Game): Promise<boolean> {
  const result = await creatorScreen(game, { mode: 'wardrobe', player: game.save.player })
  if (!result) return false
  applyLook(game, result)
  game.audio.sfx('item')
  game.ui.toast('Neues Outfit!', '👕')
  game.saveNow(true)
  return true
}

export async function newGame(game: Game): Promise<void> {
  const { ui, audio } = game
  noteStored(game)
  stashCloud()
  ui.clear()
  game.setState('creator')
  audio.play('lab')
  const result = await creatorScreen(game, { mode: 'new' })
  if (!result) throw new Error('Ohne Figur beginnt kein Abenteuer.')
  const { name, preset, look, gender } = result
  const save = newSave({ name, preset, look: { ...look }, gender })
  game.save = save
  saveNew(game)
  await introSlides(game)
  save.flags['introDone'] = true
  await enterGame(game, save)
  // an adventure begins on a fine morning
  game.world.setWeather('clear')
  game.saveNow(true)
  if (game.input.lastDevice === 'keyboard') {
    ui.toast(`Laufen mit den Pfeiltasten, sprinten mit ${ui.hint('run')}, Menü mit ${ui.hint('menu')}`, '👟')
  }
}

export async function toTitle(game: Game): Promise<void> {
  const { world, ui } = game
  const saved = game.saveNow(true)
  if (game.ledger.other) {
    await settleOther(game)
  } else if (!saved && worthSaving(game)) {
    const answer = await ui.ask(
      [
        'Dein Spielstand konnte nicht gesichert werden. Trotzdem zum Titel? Was seit dem letzten Speichern geschah, geht verloren.',
      ],
      ['Weiterspielen', 'Zum Titel'],
      { cancelIndex: 0 },
    )
    if (answer === 0) return
  }
  ui.clear()
  game.setState('title')
  await game
    .loadWithScreen(report => world.loadRegion(0, 'start', report))
    .catch(error => {
      console.error('PUKARI', error)
    })
  for (const figure of [world.player, world.follower?.c, game.coop?.ghost]) {
    if (figure) figure.root.visible = false
  }
  game.showTitle()
}

const ORBIT = { radius: 46, height: 26, speed: 0.05 }

export function titleCamera(game: Game, dt: number): void {
  const { world, sky } = game
  game.titleT += ORBIT.speed * dt
  const { camera, current } = world
  const { radius, height } = ORBIT
  camera.position.set(radius * Math.sin(game.titleT), height, 14 + radius * Math.cos(game.titleT))
  camera.lookAt(0, 2, 12)
  inPicture.r = 0
  if (current?.type !== 'region') return
  current.map.night = sky.night
  current.map.update(globalUniforms.uTime.value, dt, camera, camera.position)
}
