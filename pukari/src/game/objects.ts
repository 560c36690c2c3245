/** What happens when the player uses something in the world: doors, gates, chests, finds, healing. */
import { ITEMS } from '../data/items.ts'
import { LAST_REGION, REGIONS } from '../data/regions.ts'
import { SPECIES } from '../data/species.ts'
import type { TypeId } from '../data/types.ts'
import { add, count } from '../logic/items.ts'
import type { Layout } from '../logic/layout.ts'
import { healMonster } from '../logic/monster.ts'
import {
  arenaOpen,
  caughtCount,
  grantReward,
  northGateOpen,
  seenCount,
  summitOpen,
} from '../logic/progress.ts'
import { openWheel } from '../ui/extras.ts'
import { openShop, openStorage, openTravel } from '../ui/menus.ts'
import { puzzleAct, towerFlow } from './activities.ts'
import type { Game } from './base.ts'
import { animate, wait } from './common.ts'
import { daycareTalk } from './daycare.ts'
import { wildBattle } from './encounters.ts'
import { speak } from './figures.ts'
import { fish } from './fishing.ts'
import { guildEvent } from './guild.ts'
import { caveCrystal, legend, rareEncounter } from './legends.ts'
import { starterBall } from './opening.ts'
import { raidAt } from './raids.ts'
import { landmarkText } from './talk.ts'
import { openWardrobe } from './title.ts'
import { enterInterior, leaveInterior } from './travel.ts'
import { puzzleHint } from './triggers.ts'
import type { Interactable, Usable } from './world/interactable.ts'
import type { Npc } from './world/npc.ts'
import { angDiff, turnTowards } from './world/turning.ts'

/** Those of the last region also count on the summit. */
const residentsOf = (region: number) => REGIONS[Math.min(LAST_REGION, region)]!.npcs

export async function interact(game: Game, thing: Interactable): Promise<void> {
  const { world } = game
  const region = world.current?.region ?? 0
  world.player?.play('interact', 0.5)
  switch (thing.kind) {
    case 'npc':
      return game.talkToNPC(thing.npc)
    case 'wild':
      return wildBattle(game, thing.wild)
    case 'door':
      return enterDoor(game, thing.target)
    case 'exit':
      return leaveInterior(game)
    case 'knock':
      return knock(game, thing.id, region)
    case 'look':
      return speak(game, [thing.text])
    case 'pzhint':
      return puzzleHint(game, region)
    case 'wardrobe':
      await openWardrobe(game)
      return
    case 'landmark':
      return speak(game, [`${thing.label}. ${landmarkOf(game, region)}`])
    case 'gate':
      return useGate(game, thing)
    case 'chest':
      return openChest(game, thing)
    case 'item':
      return pickItem(game, thing)
    case 'gatedItem':
      return takeReward(game, thing)
    case 'obstacle':
      return obstacle(game, thing)
    case 'legend':
      return legend(game, thing)
    case 'guild':
      return guildEvent(game, thing.site)
    case 'champion': {
      const champion = world.npcs.find(npc => npc.champion)
      return champion && game.talkToNPC(champion)
    }
    case 'heal':
      return game.healAt()
    case 'pc':
      return openStorage(game)
    case 'save':
      return writeBook(game)
    case 'travel':
      return takeTaxi(game)
    case 'shop':
      return openShop(game, residentsOf(region).find(({ role }) => role === 'haendler')?.name ?? 'Verkäufer')
    case 'dexinfo':
      return reportCollection(game)
    case 'crystal':
      return caveCrystal(game, thing)
    case 'rare':
      return rareEncounter(game)
    case 'machine':
      return speak(game, [
        'Auf der Anzeige steht: „PROJEKT LICHTSPEICHER – Zielwert: 16 Lichter“. Daneben klebt ein krakeliger Zettel: „Brix, bitte die Kristallspannung prüfen!“',
      ])
    case 'puzzle':
      return puzzleAct(game, thing)
    case 'fish':
      return fish(game)
    case 'daycare':
      return daycareTalk(game)
    case 'wheel':
      return openWheel(game)
    case 'tower':
      return towerFlow(game)
    case 'raid':
      return raidAt(game)
    case 'starter':
      return starterBall(game, thing)
  }
}

function landmarkOf({ world, save }: Game, region: number): string {
  const { current } = world
  return current?.type === 'region' ? landmarkText(save, region, current.layout.landmark.kind) : ''
}

async function enterDoor(game: Game, target: Usable<'door'>['target']): Promise<void> {
  const { save, ui, audio } = game
  const region = game.world.current?.region ?? 0
  const sealed = async (text: string) => {
    audio.sfx('error')
    await ui.say([text])
  }
  if (target === 'arena' && !arenaOpen(save, region)) {
    const { gym, puzzle } = REGIONS[region]!
    return sealed(
      `Das Tor ${gym.of} ist mit einem Lichtsiegel verschlossen. Ein Schild: „Wer die Arena betreten will, löse zuerst das Rätsel ${puzzle.name} am Siegelplatz.“`,
    )
  }
  if (target === 'station' && count(save.bag, 'gildenschluessel') === 0) {
    return sealed(
      'Eine schwere Stahltür mit violett-orangem Schloss. Ohne Gildenschlüssel kommst du hier nicht hinein.',
    )
  }
  if (target === 'station' && save.guild['2'] === 'done') {
    return speak(game, ['Die Forschungsstation ist versiegelt. Professor Ignis untersucht die Maschine.'])
  }
  if (target === 'league' && !save.flags['summitDone']) {
    return sealed('Die Halle ist von Vargas Maschine abgeriegelt. Halte die Schattengilde auf!')
  }
  return enterInterior(game, target)
}

async function knock({ ui, world }: Game, id: string, region: number): Promise<void> {
  const residents = world.npcs.flatMap(({ data }) => data ?? [])
  // houses are numbered, and behind each door there is somebody else
  const { name, lines } = residents[(Number(id.at(-1)) + region) % residents.length]!
  await ui.say([
    'Du klopfst. Von drinnen ruft jemand: „Komm später wieder, ich backe gerade!“',
    { who: name, text: `Übrigens: ${lines.pre[0]}` },
  ])
}

async function takeReward({ save, audio, ui }: Game, { reward, mesh }: Usable<'gatedItem'>): Promise<void> {
  audio.sfx('item')
  add(save.bag, reward.item)
  save.found[reward.id] = true
  mesh.visible = false
  await ui.say([`Du findest: ${ITEMS[reward.item]!.name}!`])
}

async function writeBook(game: Game): Promise<void> {
  if (!game.saveNow(true)) {
    await game.ui.say(['Die Seiten nehmen gerade keine Tinte an: Der Spielstand wurde nicht gesichert.'])
    return
  }
  game.audio.sfx('item')
  await game.ui.say(['Du trägst deine Reise ins Buch ein. Der Spielstand wurde gesichert.'])
}

async function takeTaxi(game: Game): Promise<void> {
  const region = await openTravel(game)
  if (region === null || region === undefined) return
  game.ui.toast('Das Flugtaxi hebt ab …', '✈')
  await game.travelToRegion(region, 'heal')
}

async function reportCollection({ save, ui }: Game): Promise<void> {
  const text = `Pukaribuch-Auswertung: ${caughtCount(save)} gefangene und ${seenCount(save)} gesehene Arten. Hinweis: Manche Pukaris zeigen sich nur nachts, in Höhlen oder am Wasser.`
  await ui.say([{ who: 'Forschungscomputer', text }])
}

export function northOpen({ world, save }: Game): boolean {
  const region = world.current?.region ?? 0
  return region === LAST_REGION ? summitOpen(save) : northGateOpen(save, region)
}

export async function useGate(game: Game, { gate, to, label }: Usable<'gate'>): Promise<void> {
  const { save, ui, audio, world } = game
  if (gate === 'north' && !northOpen(game)) {
    audio.sfx('error')
    await ui.say([{ who: 'Torwächter', text: whyClosed(game, world.current?.region ?? 0) }])
    return
  }
  if (save.team.length === 0) {
    await ui.say(['Ohne eigenes Pukari ist es da draußen zu gefährlich.'])
    return
  }
  if ((await ui.ask([`${label}?`], ['Reisen', 'Bleiben'], { cancelIndex: 1 })) !== 0) return
  await game.travelToRegion(to, gate === 'north' ? 'south' : 'north')
}

function whyClosed({ save }: Game, region: number): string {
  const { of, champion } = REGIONS[region]!
  if (region !== LAST_REGION) {
    return `Das Nordtor öffnet sich erst, wenn du den Champion ${of}, ${champion.name}, besiegt hast.`
  }
  if (save.badges < REGIONS.length) return 'Nur wer alle sechzehn Licht-Siegel trägt, darf zum Sternengipfel.'
  if (!save.champions[region]) return `Besiege zuerst ${champion.name}.`
  return 'Die Gilde hat das Tor elektronisch verriegelt. Ohne passende Zugangskarte geht hier nichts.'
}

export async function openChest(game: Game, { mesh, chestKey }: Usable<'chest'>): Promise<void> {
  const { save, ui, audio, world } = game
  const region = world.current?.region ?? 0
  const key = chestKey ?? `region:${region}`
  if (save.chests[key]) {
    await ui.say(['Die Truhe ist leer.'])
    return
  }
  const gained = grantReward(save, { coins: 80 + 30 * region, items: chestItems(region, key) })
  save.chests[key] = true
  game.saveNow()
  audio.sfx('chest')
  const lid: THREE.Object3D | undefined = mesh.userData['lid']
  if (lid) await animate(500, part => (lid.rotation.x = -1.9 * part))
  await wait(400)
  await ui.say([`In der Truhe liegen: ${gained.join(', ')}.`])
}

function chestItems(region: number, key: string): Record<string, number> {
  return {
    pukariball: 4,
    trank: 2,
    ...(region >= 4 && { superball: 2 }),
    ...(region >= 9 && { supertrank: 2 }),
    ...(key.startsWith('cave') && { sternsplitter: 1 }),
  }
}

export async function pickItem({ save, ui, audio }: Game, { item, mesh }: Usable<'item'>): Promise<void> {
  audio.sfx('item')
  mesh.visible = false
  save.found[item.id] = true
  if (item.flag !== undefined) {
    save.flags[item.flag] = true
    await ui.say([`Du hast etwas gefunden: ${item.label}! Bring es zu der Person, die es vermisst.`])
    return
  }
  const amount = item.count ?? 1
  add(save.bag, item.item, amount)
  await ui.say([`Versteckter Fund: ${amount > 1 ? `${amount}× ` : ''}${ITEMS[item.item]!.name}!`])
}

type ObstacleKind = NonNullable<Layout['obstacle']>['kind']

const OBSTACLES: Readonly<Record<ObstacleKind, { text: string; types: readonly TypeId[] }>> = {
  boulder: {
    text: 'Ein riesiger Felsbrocken versperrt einen schmalen Pfad. Ein starkes Gestein- oder Erde-Pukari könnte ihn zur Seite rollen.',
    types: ['gestein', 'erde'],
  },
  thorns: {
    text: 'Dichtes Dornengestrüpp versperrt den Weg. Ein Feuer- oder Pflanzen-Pukari könnte es beiseiteschaffen.',
    types: ['feuer', 'pflanze'],
  },
}

export async function obstacle(game: Game, thing: Usable<'obstacle'>): Promise<void> {
  const { save, ui, audio, world } = game
  const { kind } = thing.obstacle
  const { text, types } = OBSTACLES[kind]
  const helper = save.team.find(({ id, hp }) => {
    const { type, type2 } = SPECIES[id]
    return hp > 0 && (types.includes(type) || (type2 !== undefined && types.includes(type2)))
  })
  if (!helper) {
    await ui.say([text])
    return
  }
  const { name } = SPECIES[helper.id]
  const answer = await ui.ask([text, `${name} könnte helfen. Soll es?`], ['Ja', 'Nein'], { cancelIndex: 1 })
  if (answer !== 0) return
  if (kind === 'boulder') audio.sfx('push')
  else audio.sfx('hit', { type: 'feuer' })
  save.found[`obstacle:${world.current?.region ?? 0}`] = true
  const { mesh } = thing
  const [size, x] = [mesh.scale.x, mesh.position.x]
  await animate(700, part => {
    mesh.scale.setScalar(size * (1 - 0.99 * part))
    mesh.position.x = x + 0.84 * part
  })
  mesh.visible = false
  await ui.say([`${name} hat den Weg freigemacht!`])
}

const NURSE = 'Schwester Hanna'
/** Milliseconds in which nurse and camera turn. */
const TURNING = 400

export async function healAt(game: Game): Promise<void> {
  const { save, ui, audio, world } = game
  const nurse = world.npcs.find(({ id }) => id === 'nurse')
  if (nurse) {
    // whoever has come round the counter talks with her as with anybody else
    if (!nurse.facePlayer) void lookAcross(game, nurse)
    nurse.ch.setTalking(true, 'happy')
  }
  const question = nurse
    ? { who: NURSE, text: 'Willkommen im Heilzentrum! Sollen wir deine Pukaris wieder fit machen?' }
    : { who: 'Heilquelle', text: 'Das Licht der Quelle schimmert warm. Deine Pukaris heilen?' }
  const answer = await ui.ask([question], ['Ja, bitte', 'Nein danke'], { cancelIndex: 1 })
  nurse?.ch.setTalking(false)
  if (answer !== 0) return
  audio.stopMusic()
  audio.sfx('heal')
  await glow(game)
  for (const m of save.team) healMonster(m)
  const region = world.current?.region ?? 0
  save.lastHeal = { ...save.lastHeal, map: `region:${region}` }
  world.refreshFollower()
  game.updateMusic(true)
  const saved = game.saveNow(true)
  nurse?.ch.play('wave', 1.2)
  const kept = saved ? ' Dein Spielstand wurde gesichert.' : ''
  const text = `Deine Pukaris sind wieder topfit!${kept} Pass gut auf sie auf!`
  await ui.say([nurse ? { who: NURSE, text } : text])
}

/**
 * She turns to the player, and the camera looks over their head, with her on one side and the healing light on the
 * other. From the side, as in other talks, the counter would dissolve between the two.
 */
function lookAcross({ world }: Game, { ch }: Npc): Promise<void> {
  const { cam, player } = world
  const { x, z } = player!.root.position
  const nurse = ch.root.position
  const light = healLight(world)?.position ?? nurse
  const view = Math.atan2(x - (nurse.x + light.x) / 2, z - (nurse.z + light.z) / 2)
  return animate(TURNING, part => {
    cam.yaw += angDiff(view, cam.yaw) * part
    turnTowards(ch.root, Math.atan2(x - nurse.x, z - nurse.z), part)
  })
}

const healLight = ({ current }: Game['world']) =>
  current?.type === 'interior' ? current.interior.healGlow : undefined

async function glow({ world }: Game): Promise<void> {
  const light = healLight(world)
  if (!light) return wait(1600)
  await animate(1800, part => {
    light.material.opacity = 0.7 * Math.max(0, Math.sin(4 * Math.PI * part))
  })
  light.material.opacity = 0
}
