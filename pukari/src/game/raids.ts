/** The giant in a region's star nest, fought by two. */
import { BALL_IDS, ITEMS } from '../data/items.ts'
import { LAST_REGION } from '../data/regions.ts'
import { SPECIES } from '../data/species.ts'
import { lookForRole } from '../engine/characters.ts'
import { count, remove } from '../logic/items.ts'
import { healMonster, MAX_LEVEL, makeMonster, TEAM_SIZE } from '../logic/monster.ts'
import { grantReward } from '../logic/progress.ts'
import {
  type DailyRaid,
  dismissGiant,
  makeBoss,
  makeHelper,
  markRaid,
  raidDone,
  raidOf,
  raidReward,
  waitingGiant,
} from '../logic/raid.ts'
import type { Save } from '../logic/save.ts'
import type { Game } from './base.ts'
import type { RaidOptions } from './battle-options.ts'
import type { BattleResult } from './battle-scene.ts'
import { canFight } from './common.ts'
import { cutscene } from './cutscene.ts'

const MOST_STARS = 5
/** Levels above the team's best at which a giant beats most teams. */
const FAR_ABOVE = 6
/** Any will do but the one that there is only once. */
const CAPSULES = [
  'sternball',
  'superball',
  'pukariball',
  ...BALL_IDS.filter(id => id !== 'meisterball'),
] as const

export async function raidAt(game: Game): Promise<void> {
  const { save, ui, world, coop } = game
  if (!save.flags['firstQuest'] || save.team.length === 0) {
    await ui.say(['Ein Ring aus leuchtenden Kristallen. In seiner Mitte regt sich etwas Großes …'])
    return
  }
  const region = Math.min(LAST_REGION, world.current?.region ?? 0)
  const beaten = waitingGiant(save, region)
  if (beaten) return offerCatch(game, beaten)
  const raid = raidOf(save, region)
  if (raidDone(save, raid)) {
    await ui.say(['Das Sternennest ist ruhig. Morgen wartet hier ein neuer Riese.'])
    return
  }
  if (!canFight(save)) {
    await ui.say(['Deine Pukaris sind zu erschöpft. Ruh dich erst im Heilzentrum aus.'])
    return
  }
  const partner = coop?.partnerHere() ? coop : null
  const answer = await askForHelp(game, raid, partner?.peer.name)
  if (answer === 'friend' && partner) await partner.inviteRaid(raid)
  if (answer === 'ranger') await game.raidBattle(raid)
}

async function askForHelp(
  game: Game,
  raid: DailyRaid,
  friend: string | undefined,
): Promise<'friend' | 'ranger' | null> {
  const { ui, world, save } = game
  const { id, shiny, stars } = raid
  const nest = world.current?.type === 'region' ? world.current.layout.nest : undefined
  const player = world.player?.root.position
  const end =
    nest && player
      ? cutscene(
          game,
          { x: (nest.x + player.x) / 2, z: (nest.z + player.z) / 2 },
          { dist: 8, pitch: 0.35, spin: 0.2 },
        )
      : () => {}
  const choices = [
    ...(friend === undefined ? [] : [{ text: `🌐 Mit ${friend}`, help: 'friend' as const }]),
    { text: '🤝 Mit Ranger-Helfer', help: 'ranger' as const },
    { text: 'Später', help: null },
  ]
  const rank = '★'.repeat(stars) + '☆'.repeat(MOST_STARS - stars)
  try {
    const answer = await ui.ask(
      [
        `Im Sternennest glüht ein riesiges ${SPECIES[id].name}${shiny ? ' ✨' : ''}! ${rank}`,
        `Es hat ein Vielfaches an KP und greift zweimal pro Runde an. ${outlook(save, raid)}`,
      ],
      choices.map(({ text }) => text),
      { cancelIndex: choices.length - 1 },
    )
    return choices[answer]?.help ?? null
  } finally {
    end()
  }
}

function outlook({ team }: Save, { lv }: DailyRaid): string {
  const ahead = Math.min(MAX_LEVEL, lv) - Math.max(...team.map(m => m.lv))
  return ahead < FAR_ABOVE
    ? 'Zu zweit habt ihr eine Chance!'
    : 'Noch ist es viel stärker als dein Team. Versuch es ruhig: Verlieren kostet hier nichts!'
}

export async function raidBattle(
  game: Game,
  raid: DailyRaid,
  { friend, share }: RaidOptions = {},
): Promise<BattleResult> {
  const { save, ui, rng } = game
  const ally = friend
    ? { name: friend.name, m: { ...friend.mon, ally: friend.name } }
    : makeHelper(raid, save, rng)
  const first = save.team.find(({ hp }) => hp > 0)
  let gained: string[] = []
  const result = await game.battle({
    kind: 'wild',
    format: 'double',
    foeTeam: [makeBoss(raid, rng)],
    playerTeam: [...(first ? [first] : []), ally.m, ...save.team.filter(m => m !== first)],
    canRun: true,
    canCatch: false,
    ai: 2,
    music: 'champion',
    exhibition: true,
    allyName: ally.name,
    allyLook: friend?.look ?? lookForRole('trainer', ally.name),
    ...(share && { raidShare: share }),
    book({ outcome }) {
      if (outcome !== 'win') return
      markRaid(save, raid)
      gained = grantReward(save, raidReward(raid.stars))
    },
  })
  if (result.outcome === 'lose') {
    for (const m of save.team) healMonster(m)
    game.world.refreshFollower()
    game.saveNow()
    await ui.say([
      `Der Riese war zu stark und zieht sich ins Nest zurück. ${ally.name} versorgt deine Pukaris.`,
    ])
  }
  if (result.outcome !== 'win') return result

  await ui.say([
    { who: ally.name, mood: 'happy', text: 'Geschafft! Gemeinsam sind wir unschlagbar!' },
    `Belohnung: ${gained.join(', ')}.`,
  ])
  await offerCatch(game, raid)
  return result
}

/** Also for whoever closed the game before they had decided, or had to fetch a capsule first. */
export async function offerCatch(game: Game, raid: DailyRaid): Promise<void> {
  const { save, ui, audio, rng } = game
  const { id, lv, shiny, region } = raid
  const { name } = SPECIES[id]
  const ball = CAPSULES.find(capsule => count(save.bag, capsule) > 0)
  if (!ball) {
    await ui.say([
      `${name} ist erschöpft und wartet im Sternennest auf dich. Hol dir im Laden eine einfache Kapsel!`,
    ])
    return
  }
  const capsule = ITEMS[ball]
  const question = `${name} ist erschöpft und schaut dich an. Mit einer ${capsule.name} fangen?`
  const answer = await ui.ask([question], ['Fangen', 'Freilassen'], { cancelIndex: 1 })
  dismissGiant(save, raid)
  if (answer !== 0) {
    game.saveNow()
    return
  }
  remove(save.bag, ball)
  const caught = makeMonster(id, lv, rng, { ball, caughtIn: region, ...(shiny && { shiny }) })
  if (capsule.category === 'ball' && capsule.friendship) caught.friendship = capsule.friendship
  save.dex[id] = 2
  const joins = save.team.length < TEAM_SIZE
  if (joins) save.team.push(caught)
  else save.box.push(caught)
  for (const stat of ['caught', 'raids']) save.stats[stat] = (save.stats[stat] ?? 0) + 1
  game.dexRewards()
  game.saveNow(true)
  audio.sfx('item')
  const where = joins ? 'Es ist jetzt in deinem Team.' : 'Es wurde ins Lager geschickt.'
  await ui.say([`${name} wurde gefangen! ${where}`])
}
