/** The minute to which the whole story leads: the machine stands still, friends come up, and the lights are a star. */
import { SUMMIT, SUMMIT_SITE } from '../data/regions.ts'
import { GUILD_SCENES } from '../data/story.ts'
import type { Spot } from '../logic/layout.ts'
import type { Game } from './base.ts'
import { wait } from './common.ts'
import { cutscene } from './cutscene.ts'
import { dismiss, figureOf, speak, walkThere } from './figures.ts'
import type { Npc } from './world/npc.ts'

/** They only wanted to go home. */
const HELPERS = 'g7_grunts'
/** Looking at the machine and the hall behind it. */
const NORTH = Math.PI
/** Where the player stands then, before those who were beaten; metres. */
const PLAYER = { x: 0.2, z: -3.2 }
/** How far from their places the friends wait unseen, and are seen coming, and how fast; metres, and metres per second. */
const FAR = 30
const WAY = 6
const PACE = 3
const FRIENDS = [
  { id: 'ulme', role: 'professor', name: 'Professor Ulme', at: { x: -0.9, z: 1.2 } },
  { id: 'astra', role: 'professor', name: 'Professorin Astra', at: { x: -2.5, z: 1.6 } },
  { id: 'brix', role: 'brix', name: 'Brix', at: { x: 2.2, z: 1.6 } },
] as const
/** Looking back from beside the player, who faces the machine; on the other side is the companion. */
const BACK = { x: -0.8, z: 4, dist: 5.8, pitch: 0.05, yaw: NORTH }
/** Behind everybody, so low that the star over the hall fills the upper half of the picture. */
const GAZE = { x: 0, y: 19.5, z: -66, dist: 88, pitch: -0.205, yaw: 0 }
/** Milliseconds for which one still sees who calls, and in which all are glad of the star. */
const CALL = 1300
const JOY = 2500

export async function summitFinale(game: Game): Promise<void> {
  const { save, ui } = game
  // a picture that fails must not cost the way to the league
  await lightsReturn(game).catch(error => console.error('PUKARI', error))
  // only now: whoever closed the page in between sees it from the beginning
  save.flags['summitDone'] = true
  save.story.chapter = Math.max(5, save.story.chapter)
  game.saveNow(true)
  // the summit is built anew, with the way to the league free
  await game.travelToRegion(SUMMIT, 'south')
  ui.toast('Die sechzehn Lichter leuchten wieder!', '★')
}

async function lightsReturn(game: Game): Promise<void> {
  const { ui, audio, world } = game
  const [machineStops, ...talk] = GUILD_SCENES[SUMMIT_SITE]!.win
  const lookUp = talk.pop()!
  const say = (lines: typeof talk) => speak(game, lines, figureOf(game), { guild: true })

  audio.play('stars')
  await ui.fade(true, true)
  if (world.mount) world.setMount(null)
  world.placePlayer(PLAYER.x, PLAYER.z, NORTH)
  world.refreshFollower()
  const helpers = world.npcs.find(({ id }) => id === HELPERS)
  if (helpers) dismiss(game, helpers)
  // so early that their models are there when they are seen
  const friends = FRIENDS.map(({ at, ...friend }) => {
    const npc = world.addNPC({ ...friend, x: at.x, z: at.z + FAR, ry: NORTH })
    // nobody strolls about meanwhile
    npc.wait = Number.POSITIVE_INFINITY
    return { npc, at }
  })
  film(game, true)
  try {
    await ui.fade(false, true)
    await say([machineStops!])
    await comeUp(game, friends)
    await say(talk)
    const said = say([lookUp])
    await wait(CALL)
    const end = cutscene(game, GAZE, { ...GAZE, spin: 0, still: true })
    try {
      // also for those who tap all words away
      await Promise.all([said, raiseLights(game)])
      for (const { ch } of world.npcs) ch.play('cheer', 2)
      world.player?.play('cheer', 2)
      await wait(JOY)
      await ui.fade(true)
    } finally {
      end()
    }
  } finally {
    film(game, false)
  }
}

/** Everybody looks up, until the lights are a star: on a slow phone that takes longer. */
async function raiseLights({ world, audio }: Game): Promise<void> {
  for (const npc of world.npcs) {
    npc.facePlayer = false
    npc.ch.root.rotation.y = NORTH
  }
  audio.play('title')
  audio.sfx('lights')
  const { current } = world
  if (current?.type === 'region') await current.map.dynamic.find(part => part.kind === 'star')?.rise()
}

/** From the first word to the last, also between two views: the picture alone, without goals and buttons. */
function film({ hud, world }: Game, on: boolean): void {
  document.body.classList.toggle('cine', on)
  world.fitLens(on)
  hud.show(!on)
}

async function comeUp(game: Game, friends: readonly { npc: Npc; at: Spot }[]): Promise<void> {
  const end = cutscene(game, BACK, { ...BACK, spin: 0, still: true })
  try {
    const ways = friends.map(async ({ npc, at }) => {
      npc.ch.root.position.set(at.x, 0, at.z + WAY)
      await walkThere(game, npc, at, PACE)
      npc.facePlayer = true
    })
    await Promise.all(ways)
  } finally {
    end()
    film(game, true)
  }
}
