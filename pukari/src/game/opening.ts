/** How the adventure opens: the professor, the three capsules, the first fight; and the professors in their labs. */
import { LAST_REGION, REGIONS } from '../data/regions.ts'
import { SPECIES } from '../data/species.ts'
import { CHAPTERS, professorLines, RIVAL, ULME } from '../data/story.ts'
import { healMonster, makeMonster, maxHp } from '../logic/monster.ts'
import { acceptQuest, chapterOf, grantReward, questById } from '../logic/progress.ts'
import { starterPreview } from '../ui/screens.ts'
import type { Game } from './base.ts'
import { animate, wait } from './common.ts'
import { cutscene } from './cutscene.ts'
import { ahead, speak, stance, walkOff } from './figures.ts'
import type { Usable } from './world/interactable.ts'
import type { Npc } from './world/npc.ts'

/** The professor sends the player to its giver. */
export const FIRST_ERRAND = 'q0_lost'

const ULME_NAME = 'Professor Ulme'
/** Metres from the professor, who stands between the dome and the plaza: beside him, and over in the grass. */
const BESIDE = { x: 1.4, z: -2.1 }
const RUSTLING = { x: 1.4, z: -10.5 }
/** Metres in which two people talk. */
const EARSHOT = 4

/** Milliseconds in which the first partner hops from its capsule, and how high that lies, in metres. */
const HOP = 700
const CAPSULE = 1
/** Metres between the two then, and the turns by which there is room for it, the podium being ahead. */
const APART = 1.4
const ROOM = [1.2, -1.2, 1.8, -1.8, 2.4, -2.4, Math.PI]

const findUlme = ({ world }: Game): Npc | undefined => world.npcs.find(({ id }) => id === 'ulme')

/** Nobody talks to the professor through the dome's glass, nor fights between its flower tubs. */
async function joinUlme(game: Game, ulme: Npc): Promise<void> {
  const { ui, world } = game
  const { x, z } = ulme.ch.root.position
  ulme.facePlayer = true
  const player = stance(game)
  if (Math.hypot(player.x - x, player.z - z) < EARSHOT) return
  await ui.fade(true)
  world.placePlayer(x + BESIDE.x, z + BESIDE.z, Math.atan2(-BESIDE.x, -BESIDE.z))
  world.refreshFollower()
  await ui.fade(false)
}

export async function ulmeTalk(game: Game, ulme: Npc): Promise<void> {
  const { save, ui } = game
  if (!save.flags['metUlme']) {
    await speak(game, ULME.greet, ulme)
    save.flags['metUlme'] = true
    game.saveNow()
    ui.toast('Neues Ziel: Untersuche die Pukari-Kapseln unter der Glaskuppel.', '➜')
  } else if (!save.flags['starterChosen']) {
    await speak(game, ULME.reminder, ulme)
  } else if (!save.flags['firstBattle']) {
    await firstBattle(game, ulme)
  } else if (!save.flags['firstQuest']) {
    await ulmeFinish(game, ulme)
  }
}

export async function starterBall(game: Game, { species }: Usable<'starter'>): Promise<void> {
  const { save, ui, audio, rng, world } = game
  if (!save.flags['metUlme']) {
    await ui.say([
      'Auf dem Podest liegen drei versiegelte Kapseln. Draußen vor der Kuppel wartet Professor Ulme.',
    ])
    return
  }
  if (save.flags['starterChosen']) {
    await ui.say(['Die übrigen Kapseln bleiben hier, für die nächsten jungen Leute mit guten Schuhen.'])
    return
  }
  if (!(await starterPreview(game, species))) return
  const potential = () => rng.int(12, 15)
  const iv = { hp: potential(), atk: potential(), def: potential(), speed: potential() }
  const starter = makeMonster(species, 5, rng, { friendship: 120, iv })
  save.team.push(starter)
  save.dex[starter.id] = 2
  Object.assign(save.flags, { starterChosen: true, starter: starter.id })
  game.saveNow()
  audio.sfx('catch')
  world.refreshFollower()
  const end = meet(game)
  try {
    await wait(HOP)
    world.player?.play('cheer', 1.4)
    await ui.say([
      `${SPECIES[starter.id].name} hüpft aus der Kapsel und sieht dich an. Ihr zwei seid jetzt ein Team!`,
    ])
  } finally {
    end()
  }
  const ulme = findUlme(game)
  if (ulme) await firstBattle(game, ulme)
}

/** The partner comes down before the player's feet, and the two look at each other. Gives what ends the picture. */
function meet(game: Game): () => void {
  const { world } = game
  const me = stance(game)
  const partner = world.follower?.c.root
  if (!partner) return () => {}
  const spots = ROOM.map(turn => ahead({ ...me, ry: me.ry + turn }, APART))
  const { x, z } = spots.find(spot => !world.blocked(spot.x, spot.z)) ?? spots[0]!
  const towards = Math.atan2(x - me.x, z - me.z)
  world.player!.root.rotation.y = towards
  partner.rotation.y = towards + Math.PI
  const capsule = ahead(me, APART)
  const ground = world.height(x, z)
  animate(HOP, part => {
    const height = CAPSULE * (1 - part) + Math.sin(Math.PI * part)
    partner.position.set(
      capsule.x + (x - capsule.x) * part,
      ground + height,
      capsule.z + (z - capsule.z) * part,
    )
  })
  const middle = { x: (me.x + x) / 2, z: (me.z + z) / 2 }
  // away from the podium
  return cutscene(game, middle, { dist: 3.4, pitch: 0.14, spin: 0.03, yaw: me.ry + Math.PI })
}

export async function firstBattle(game: Game, ulme: Npc): Promise<void> {
  const { save, rng, world } = game
  await joinUlme(game, ulme)
  await speak(game, ULME.afterStarter, ulme)
  const { x, z } = ulme.ch.root.position
  const grass = { x: x + RUSTLING.x, z: z + RUSTLING.z }
  const { outcome } = await game.battle({
    kind: 'wild',
    foeTeam: [makeMonster('fellino', 3, rng)],
    canRun: false,
    canCatch: false,
    ai: 0,
    music: 'battle',
    anchor: { ...grass, y: world.height(grass.x, grass.z) },
    book() {
      save.flags['firstBattle'] = true
    },
  })
  for (const m of save.team) healMonster(m)
  game.saveNow()
  // a defeat has built the region anew
  const now = findUlme(game) ?? ulme
  await joinUlme(game, now)
  if (outcome === 'lose') {
    const text =
      'Halb so schlimm! Das passiert den Besten, und mir ständig. Ich habe dein Pukari schon versorgt.'
    await speak(game, [{ who: ULME_NAME, text }], now)
  }
  await ulmeFinish(game, now)
}

export async function ulmeFinish(game: Game, ulme: Npc): Promise<void> {
  const { save, ui, audio, world } = game
  await speak(game, [...ULME.afterBattle, RIVAL.ulme], ulme)
  grantReward(save, { items: { pukariball: 5, heilball: 2, trank: 3 }, keyItem: 'pfadkarte' })
  save.flags['firstQuest'] = true
  const quest = questById(FIRST_ERRAND)
  if (quest) acceptQuest(save, quest)
  game.saveNow(true)
  world.refreshBeacons()
  audio.sfx('item')
  ui.toast('Erhalten: 5× Pukari-Kapsel, 2× Pflegekapsel, 3× Heiltropfen, Pfadkarte', '🎒')
  setTimeout(() => ui.toast('Vom Südpfad hallen Hilferufe herüber …', '⚠'), 2600)
  const { current } = world
  const lab = current?.type === 'region' && current.layout.buildings.find(({ kind }) => kind === 'lab')
  if (lab) walkOff(game, ulme, lab.door, 2.4)
}

export async function professorTalk(game: Game, npc: Npc): Promise<void> {
  const { save, ui, world } = game
  const region = REGIONS[Math.min(LAST_REGION, world.current?.region ?? 0)]!
  const who = region.professor.title
  const met = `prof:${region.id}`
  const home = region.id === 0 && save.flags['firstQuest'] && !save.flags[met]
  const lines = home
    ? [
        {
          who: ULME_NAME,
          mood: 'happy' as const,
          text: 'Willkommen in meinem Labor! Hier erforsche ich, was Pukaris so den ganzen Tag treiben. Komm vorbei, wann immer du magst. Der Sessel da ist allerdings besetzt.',
        },
      ]
    : professorLines(region, save)
  await speak(game, lines, npc)
  save.flags[met] = true

  await game.questTalk(npc, questById(`prof_${region.id}`))
  // some errands are the professor's own; he has no other figure to give them
  const errand = region.quests.find(({ giver }) => giver === who)
  if (errand && save.flags['firstQuest']) await game.questTalk(npc, questById(errand.id))

  const chapter = chapterOf(save)
  if (!save.flags[`chapter:${chapter}`]) {
    save.flags[`chapter:${chapter}`] = true
    await speak(game, [{ who, text: `Neuigkeiten: ${CHAPTERS[chapter]!.text}` }], npc)
  }
  if (save.team.every(m => m.hp >= maxHp(m))) return
  for (const m of save.team) healMonster(m)
  ui.toast(`${who} hat dein Team versorgt.`, '❤')
}
