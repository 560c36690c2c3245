/** The shadow guild's camps, its research station, and its last stand on the summit. */
import { CARD_SITE, STATION_SITE, SUMMIT_SITE } from '../data/regions.ts'
import { GUILD_SCENES } from '../data/story.ts'
import { GUILD_BATTLES, GUILD_MEMBERS, trainerById } from '../data/trainers.ts'
import { add, count } from '../logic/items.ts'
import { grantReward, guildNext } from '../logic/progress.ts'
import type { Game } from './base.ts'
import { animate, canFight } from './common.ts'
import { figureOf, present, speak, walkOff, walkThere } from './figures.ts'
import { summitFinale } from './summit.ts'
import type { Npc } from './world/npc.ts'
import type { OpenGuildBattle } from './world.ts'

/** The only battle of that site that is fought outside. */
const GUARD = 'g2_grunt'

export function guildBattlesAt({ save }: Game, site: number): OpenGuildBattle[] {
  return (GUILD_BATTLES[site] ?? [])
    .filter(({ id }) => !save.trainers[id])
    .map(({ id, member }) => {
      const { name, look } = GUILD_MEMBERS[member]
      return {
        id,
        name,
        look: member === 'kett' || look === 'twins' ? 'twin' : member,
        where: site === STATION_SITE && id !== GUARD ? 'station' : 'camp',
      }
    })
}

export async function guildEvent(game: Game, site: number): Promise<void> {
  const { save, ui } = game
  const scene = GUILD_SCENES[site]
  if (!scene) return
  if (save.guild[site] === 'done') return emptyCamp(game, site)
  const open = guildBattlesAt(game, site)
  // won, but the page was closed before the site was booked
  if (open.length === 0) return clearSite(game, site)
  if (!canFight(save)) return rest(ui)
  await introduce(game, site)

  const inside = game.world.current?.type === 'interior'
  for (const { id } of open) {
    if (!canFight(save)) return rest(ui)
    if (site === STATION_SITE && id !== GUARD && !inside) return dropKey(game)
    if (!(await fight(game, site, id))) return
  }
  await clearSite(game, site)
}

/** What is won stays won, so the battles go on from here. */
const rest = async (ui: Game['ui']): Promise<void> => {
  await ui.say(['Deine Pukaris sind zu erschöpft für einen Kampf. Heile sie zuerst.'])
}

async function emptyCamp(game: Game, site: number): Promise<void> {
  const { save, ui } = game
  // a save from before the card was handed over in one step
  if (site === CARD_SITE && count(save.bag, 'brixcode') === 0) {
    add(save.bag, 'brixcode')
    game.saveNow(true)
    ui.toast('Erhalten: Brix’ Zugangskarte', '🗝')
  }
  if (site === SUMMIT_SITE && !save.flags['summitDone']) return summitFinale(game)
  await ui.say([
    site === SUMMIT_SITE
      ? 'Die Maschine ist abgeschaltet. Die Lichter leuchten wieder.'
      : 'Hier campierte die Schattengilde. Nur ein paar leere Käfige sind übrig.',
  ])
}

/** For whoever closed the page between the last victory and the end of the scene that follows. */
export function resumeFinale(game: Game): void {
  const { save } = game
  if (save.flags['summitDone'] || guildNext(save, SUMMIT_SITE) !== 'done') return
  game.script(() => guildEvent(game, SUMMIT_SITE))
}

async function introduce(game: Game, site: number): Promise<void> {
  const { save, ui, audio, world } = game
  const { title, intro } = GUILD_SCENES[site]!
  const outsideStation = site === STATION_SITE && world.current?.type !== 'interior'
  const met = `guildIntro:${site}`
  if (!save.flags[met]) {
    audio.play('guild')
    save.flags[met] = true
    await ui.say([`— ${title} —`])
    const guard = {
      who: 'Gildenhelfer',
      mood: 'angry' as const,
      text: 'Die Forschungsstation ist Sperrgebiet! Wer da hinein will, muss erst an mir vorbei. Und ich stehe sehr breit!',
    }
    if (site !== STATION_SITE || outsideStation) {
      await speak(game, outsideStation ? [guard] : intro, figureOf(game), { guild: true })
    }
  }
  if (site !== STATION_SITE || outsideStation || save.flags['guildIntro:station']) return
  save.flags['guildIntro:station'] = true
  await speak(game, intro, figureOf(game), { guild: true })
}

/** Whether the player won. */
async function fight(game: Game, site: number, id: string): Promise<boolean> {
  const trainer = trainerById(id)
  if (!trainer) return true
  const { member = 'grunt', name } = trainer
  const npc = game.world.npcs.find(one => one.trainer === id) ?? null
  const first = GUILD_BATTLES[site]?.[0]?.id === id
  if (member !== 'grunt' && !first) {
    await speak(game, [{ who: name, mood: 'angry', text: guildTaunt(member, site) }], npc, { guild: true })
  }
  const { outcome } = await game.trainerBattle(trainer, npc)
  if (outcome !== 'win') return false
  if (npc && present(game, npc)) npc.ch.hold('defeat')
  return true
}

export function guildTaunt(member: string, site: number): string {
  if (member === 'kett' && site === SUMMIT_SITE) {
    return 'Wir haben Varga versprochen, noch ein Mal den Weg zu bewachen. Ein letztes Mal! Danach kündigen wir. Schriftlich!'
  }
  switch (member) {
    case 'varga':
      return 'Diesmal halte ich mich nicht zurück.'
    case 'selma':
      return 'Licht aus, Vorhang auf! Jetzt kommt mein großer Auftritt!'
    case 'brix':
      return 'Bitte mach es mir nicht so schwer. Es ist auch so schon schwer.'
    case 'kett':
      return 'Diesmal sind wir vorbereitet! – Ich wollte das sagen! – Dann sag es doch! – Jetzt hast du es ja schon gesagt!'
    default:
      return 'Aus dem Weg!'
  }
}

async function dropKey(game: Game): Promise<void> {
  const { save, ui } = game
  if (count(save.bag, 'gildenschluessel') > 0) {
    await ui.say([
      'Der Gildenhelfer ist in die Forschungsstation geflohen. Sein Schlüssel öffnet dir die Tür.',
    ])
    return
  }
  add(save.bag, 'gildenschluessel')
  game.saveNow(true)
  const guard = game.world.npcs.find(({ id }) => id === GUARD)
  if (guard) void flee(game, guard)
  await ui.say(['Der Gildenhelfer lässt einen Schlüssel fallen und flieht in die Forschungsstation!'])
  ui.toast('Erhalten: Gildenschlüssel', '🗝')
}

async function flee(game: Game, guard: Npc): Promise<void> {
  const { current } = game.world
  if (current?.type !== 'region') return
  const station = current.layout.buildings.find(({ kind }) => kind === 'station')!
  const { x, z } = station.door
  guard.facePlayer = false
  // the balloon stands between him and the door
  await walkThere(game, guard, { x: x + 4, z: z + 6 }, 5)
  walkOff(game, guard, { x, z }, 5)
}

/** All that the victory brings is booked and saved in one step: the story can't go on without it. */
async function clearSite(game: Game, site: number): Promise<void> {
  const { save, ui, world } = game
  save.guild[site] = 'done'
  grantReward(save, { coins: 300 + 150 * site, items: { superball: 3 + site, trank: 2 } })
  const crown = site === CARD_SITE && !save.flags['meisterball']
  if (site === CARD_SITE && count(save.bag, 'brixcode') === 0) add(save.bag, 'brixcode')
  if (crown) {
    save.flags['meisterball'] = true
    add(save.bag, 'meisterball')
  }
  game.saveNow(true)

  if (site === SUMMIT_SITE) return summitFinale(game)
  await speak(game, GUILD_SCENES[site]!.win, figureOf(game), { guild: true })
  if (site === CARD_SITE) ui.toast('Erhalten: Brix’ Zugangskarte', '🗝')
  if (crown) {
    const text =
      'Und die hier ist auch für dich. Meine allererste Kronkapsel, sie fängt jedes Pukari. So etwas soll nie wieder jemand für Varga bauen. Auch ich nicht.'
    await speak(game, [{ who: 'Brix', mood: 'happy', text }], figureOf(game), { guild: true })
    ui.toast('Erhalten: Kronkapsel', '◉')
  }
  ui.toast('Die Schattengilde ist aus der Region vertrieben! Gefangene Pukaris befreit.', '✦')
  world.refreshBeacons()
  const { current } = world
  for (const npc of world.npcs) {
    if (trainerById(npc.trainer ?? '')?.kind !== 'guild') continue
    const { x, z } = npc.ch.root.position
    walkOff(game, npc, current?.type === 'interior' ? current.interior.exit : { x: x + 30, z: z + 30 }, 5)
  }
  liftBalloon(game)
  game.updateMusic()
  game.saveNow(true)
}

/** The camp may lie in the region that waits while the player is inside the station. */
function liftBalloon({ world }: Game): void {
  const { current } = world
  const map = current?.type === 'region' ? current.map : world.parked?.map
  const camp = map?.dynamic.find(part => part.kind === 'guildCamp')
  const balloon = camp?.kind === 'guildCamp' ? camp.group.children[0] : undefined
  if (!balloon) return
  if (current?.type !== 'region') {
    balloon.visible = false
    return
  }
  const ground = balloon.position.y
  animate(4000, part => {
    balloon.position.y = ground + 40 * part
  }).then(() => {
    balloon.visible = false
  })
}
