/** Battles against people: travellers on the road, arenas with their leaders, and the champions. */
import { ALL_BADGES, LAST_REGION, REGIONS, SUMMIT_SITE } from '../data/regions.ts'
import { playerText } from '../data/story.ts'
import { venueAt } from '../data/towns.ts'
import { rematchTrainer, type Trainer, trainerById, trainerHeld, verbOf } from '../data/trainers.ts'
import { markRematch, rematchReady } from '../logic/daily.ts'
import { makeMonster, TEAM_SIZE } from '../logic/monster.ts'
import { grantReward, guildNext, postgame } from '../logic/progress.ts'
import { MAX_COINS } from '../logic/save.ts'
import { seal } from '../ui/seal.ts'
import { h } from '../ui/ui.ts'
import { tipsAgainst } from './advice.ts'
import type { Game } from './base.ts'
import type { BattleExtra } from './battle-options.ts'
import type { BattleResult } from './battle-scene.ts'
import { canFight } from './common.ts'
import { cutscene } from './cutscene.ts'
import { speak, stance, walkThere } from './figures.ts'
import { guildEvent } from './guild.ts'
import { leagueTalk } from './league.ts'
import type { Npc } from './world/npc.ts'

const STAR_MASTER = 'league_4'
/** Metres before the player at which a trainer stops. */
const TALKING_DISTANCE = 1.3

/** Against a champion numbers and practice count for more than medicine. */
const PREPARE = 'Das wird ein großer Kampf! Nimm sechs Pukaris mit und übe vorher mit ihnen im hohen Gras.'

const TIRED = 'Deine Pukaris sind erschöpft. Ruh dich erst im Heilzentrum aus!'

export async function trainerBattle(
  game: Game,
  trainer: Trainer,
  _npc: Npc | null,
  { rematch = false, won, ...extra }: BattleExtra = {},
): Promise<BattleResult> {
  const { save, rng } = game
  const { kind, team, format, ai, items, name, cls, reward, defeat } = trainer
  const held = trainerHeld(trainer, save.badges)
  const foeTeam = team.map(({ id, lv }, place) => {
    const item = held[place]
    return makeMonster(id, lv, rng, item ? { held: item } : {})
  })
  const star = kind === 'leader' || kind === 'champion' || kind === 'league' || kind === 'rival'
  return game.battle({
    kind: 'trainer',
    foeTeam,
    format: format ?? 'single',
    foeStar: star && save.badges > 0,
    ai,
    items: { ...items },
    trainerName: name,
    trainerTitle: cls,
    trainerLookDef: lookOfTrainer(trainer),
    pair: format === 'double',
    reward,
    defeatText: playerText(defeat, save.player.gender),
    music: musicOf(trainer),
    book({ outcome }) {
      if (outcome !== 'win') return
      if (!rematch) save.trainers[trainer.id] = true
      save.coins = Math.min(MAX_COINS, save.coins + reward)
      save.stats['wins'] = (save.stats['wins'] ?? 0) + 1
      won?.()
    },
    ...extra,
  })
}

function musicOf({ id, kind, member, site }: Trainer): string {
  switch (kind) {
    case 'leader':
      return 'gym'
    case 'champion':
    case 'rematch':
      return 'champion'
    case 'league':
      return id === STAR_MASTER ? 'finale' : 'champion'
    case 'guild':
      return member === 'varga' && site === SUMMIT_SITE ? 'finale' : 'guildBattle'
    default:
      return 'trainer'
  }
}

/** Who the opponent looks like on the battle's stage. */
export function lookOfTrainer({ id, kind, lookKind, format, member, name }: Trainer): {
  role: string
  name: string
} {
  switch (lookKind ?? kind) {
    case 'leader':
      return { role: 'leader', name }
    case 'champion':
    case 'rematch':
      return { role: 'champion', name }
    case 'league':
      return { role: id === STAR_MASTER ? 'lyra' : 'champion', name }
    case 'route':
      return { role: format === 'double' ? 'kind' : 'trainer', name }
    case 'guild':
    case 'ambush':
      return { role: member === 'kett' ? 'twin' : (member ?? 'grunt'), name }
    default:
      return { role: 'trainer', name }
  }
}

export function trainerSpotted(game: Game, npc: Npc): Promise<void> {
  return game.script(async () => {
    const { audio, ui, world } = game
    audio.sfx('encounter')
    const mark = h('div.toast', {}, `❗ ${npc.name ?? ''}`)
    ui.toastBox.append(mark)
    setTimeout(() => mark.remove(), 1500)
    const player = stance(game)
    const { x, z } = npc.ch.root.position
    const way = Math.hypot(player.x - x, player.z - z) || 1
    const share = Math.max(0, way - TALKING_DISTANCE) / way
    await walkThere(game, npc, { x: x + (player.x - x) * share, z: z + (player.z - z) * share }, 3.5)
    const { position } = npc.ch.root
    if (world.player) world.player.root.rotation.y = Math.atan2(position.x - player.x, position.z - player.z)
    await game.talkToNPC(npc)
  })
}

export async function trainerTalk(game: Game, npc: Npc): Promise<void> {
  const { save } = game
  const trainer = trainerById(npc.trainer ?? '')
  if (!trainer) return
  if (trainer.kind === 'guild') return guildEvent(game, trainer.site ?? 0)
  if (trainer.kind === 'leader') return leaderTalk(game, npc, trainer)
  if (trainer.kind === 'champion') return championTalk(game, npc, trainer)
  if (trainer.kind === 'league') return leagueTalk(game, npc, trainer)
  if (save.trainers[trainer.id]) return beatenTalk(game, npc, trainer)
  if (!canFight(save)) return speak(game, [{ who: trainer.name, text: TIRED }], npc)
  await speak(game, [{ who: `${trainer.cls} ${trainer.name}`, mood: 'happy', text: trainer.intro }], npc)
  await game.trainerBattle(trainer, npc)
}

async function beatenTalk(game: Game, npc: Npc, trainer: Trainer): Promise<void> {
  const { save, ui } = game
  const who = `${trainer.cls} ${trainer.name}`
  if (!rematchReady(save, trainer.id)) {
    const farewell =
      save.badges >= 2
        ? ` Morgen ${verbOf(trainer.name, 'fordere ich', 'fordern wir')} dich wieder heraus!`
        : ' Viel Erfolg auf deiner Reise!'
    return speak(game, [{ who, text: trainer.defeat + farewell }], npc)
  }
  if (!canFight(save)) return speak(game, [{ who, text: TIRED }], npc)
  npc.ch.setTalking(true)
  const trained = verbOf(trainer.name, 'Ich habe', 'Wir haben')
  const question = { who, text: `Na, wieder da? ${trained} trainiert! Lust auf eine Revanche?` }
  const answer = await ui.ask([question], ['Revanche!', 'Später'], { cancelIndex: 1 })
  npc.ch.setTalking(false)
  if (answer !== 0) return
  const stronger = rematchTrainer(trainer, Math.max(...save.team.map(({ lv }) => lv)))
  await speak(game, [{ who, mood: 'happy', text: stronger.intro }], npc)
  await game.trainerBattle(stronger, npc, { rematch: true, won: () => markRematch(save, trainer.id) })
}

/** The arena's speaking statue, seen from within the hall: from outside the door would stand before it. */
const ADVISER = { x: 2.8, y: 0.9, z: 17, yaw: 0.75, pitch: 0.2, dist: 4 }

export async function arenaWelcome(game: Game): Promise<void> {
  const { save, ui, world } = game
  const region = REGIONS[world.current?.region ?? 0]
  const key = `arenaHint:${region?.id}`
  if (!region || save.flags[key]) return
  save.flags[key] = true
  const text = `Willkommen: ${region.gym.theme}! Zuerst wartet die Aufgabe in der Mitte auf dich. Ist sie gelöst, öffnet sich das Gitter zur Arenaleitung.`
  const end = cutscene(game, ADVISER, { ...ADVISER, spin: 0, still: true })
  try {
    await ui.say([{ who: 'Arena-Berater', text }])
  } finally {
    end()
  }
}

export async function leaderTalk(game: Game, npc: Npc, trainer: Trainer): Promise<void> {
  const { save, ui, audio, world } = game
  const region = REGIONS[trainer.region ?? 0]!
  const { id, at, of, gym, champion, guild } = region
  const who = `Arenaleitung ${gym.leader}`
  const venue = venueAt(id)
  const say = (text: string, mood: 'talk' | 'happy' | 'worried' = 'talk') =>
    speak(game, [{ who, mood, text }], npc)

  if (save.badges > id) {
    const next = save.champions[id]
      ? 'Und auch der Champion hat dich anerkannt!'
      : `${champion.name} erwartet dich ${venue}.`
    return say(`Du trägst das Siegel dieser Arena schon. ${next}`, 'happy')
  }
  if (save.badges < id) return say('Komm wieder, wenn du die vorherigen Siegel gesammelt hast.')
  if (guild !== undefined && guildNext(save, guild) !== 'done') {
    const text = `Die Schattengilde treibt ${at} ihr Unwesen! Kümmere dich zuerst darum – die Region braucht dich.`
    return say(text, 'worried')
  }
  if (!save.trainers[`gymtr_${id}_0`] || !save.trainers[`gymtr_${id}_1`]) {
    return say('Erst wenn du meine Schüler in der Arena besiegt hast, trete ich gegen dich an.')
  }
  if (!canFight(save)) return say(TIRED, 'worried')

  await say(gym.challenge, 'happy')
  const medicine = id < 5 ? { superball: 3 } : id < 10 ? { supertrank: 3 } : { vitaltrank: 2 }
  const won = () => {
    save.badges = id + 1
    grantReward(save, { items: { levelbonbon: 1, ...medicine } })
  }
  const { outcome } = await game.trainerBattle(trainer, npc, { indoor: true, won })
  if (outcome === 'lose') await ui.say(tipsAgainst(trainer, save))
  if (outcome !== 'win') return
  game.saveNow(true)
  audio.sfx('levelup')
  world.player?.play('cheer', 1.6)
  const line = `Du erhältst das Licht-Siegel ${of}! (${save.badges}/${ALL_BADGES})`
  await ui.say([line], { picture: seal(id, true) })
  if (id === 0) {
    ui.toast('Neu: die Sternstufe! Im Attacken-Menü einmal pro Kampf zünden – alle Werte steigen.', '★')
  }
  await say(`Jetzt wartet ${champion.name} ${venue}. Erst wer den Champion besiegt, darf weiterreisen.`)
  if (save.team.length < TEAM_SIZE) await say(PREPARE)
}

export async function championTalk(game: Game, npc: Npc, trainer: Trainer): Promise<void> {
  const { save, ui, audio, world } = game
  const { id, whole, gym, champion } = REGIONS[trainer.region ?? 0]!
  const who = `Champion ${champion.name}`
  if (save.champions[id]) return masterTalk(game, npc, trainer, who)
  if (save.badges <= id) {
    const text = `Erst mit dem Siegel von ${gym.leader} kannst du mich herausfordern.`
    return speak(game, [{ who, text }], npc)
  }
  if (!canFight(save)) return speak(game, [{ who, text: TIRED }], npc)

  await speak(game, [{ who, mood: 'happy', text: champion.intro }], npc)
  const won = () => {
    save.champions[id] = true
  }
  const { outcome } = await game.trainerBattle(trainer, npc, { won })
  if (outcome === 'lose') await ui.say(tipsAgainst(trainer, save))
  if (outcome !== 'win') return
  game.saveNow(true)
  world.updateGates()
  audio.sfx('levelup')
  world.player?.play('cheer', 1.6)
  await ui.say([
    `Du hast ${champion.name} besiegt und ${whole} gemeistert!`,
    id < LAST_REGION
      ? `Das Nordtor Richtung ${REGIONS[id + 1]!.name} ist jetzt offen.`
      : 'Der Weg zum Sternengipfel liegt hinter dem Nordtor von Himmelskrone.',
  ])
}

async function masterTalk(game: Game, npc: Npc, { region = 0, defeat }: Trainer, who: string): Promise<void> {
  const { save, ui } = game
  const rematch = trainerById(`rematch_${region}`)
  if (!rematch || !postgame(save) || save.trainers[rematch.id] || !canFight(save)) {
    return speak(game, [{ who, mood: 'happy', text: defeat }], npc)
  }
  const text = 'Sternenmeister! Ich habe hart trainiert. Eine Revanche auf höchstem Niveau?'
  if ((await ui.ask([{ who, text }], ['Revanche!', 'Später'], { cancelIndex: 1 })) !== 0) return
  const won = () => void grantReward(save, { items: { sternball: 2, vitaltrank: 1 } })
  const { outcome } = await game.trainerBattle(rematch, npc, { won })
  if (outcome !== 'win') return
  game.saveNow(true)
  ui.toast('Revanche gewonnen!', '♛')
}
