/** The minute to which the whole story leads: the machine stands still, friends come up, and the lights are a star. */
import { GUILD_SCENES } from '../data/story.ts'
import type { Game } from './base.ts'
import { wait } from './common.ts'
import { cutscene } from './cutscene.ts'
import { dismiss, figureOf, speak, walkThere } from './figures.ts'
import { ULME_LOOK } from './world/townspeople.ts'

const SUMMIT_SITE = 7
/** They only wanted to go home. */
const HELPERS = 'g7_grunts'
/** Looking at the machine and the hall behind it. */
const NORTH = Math.PI
/** Where the player stands then, before those who were beaten; metres. */
const PLAYER = { x: 0.2, z: -3.2 }
/** How far from their places the friends are seen coming, and how fast; metres, and metres per second. */
const WAY = 6
const PACE = 3
const FRIENDS = [
  { id: 'ulme', role: 'professor', name: 'Professor Ulme', look: ULME_LOOK, at: { x: 0.2, z: 1.2 } },
  { id: 'astra', role: 'professor', name: 'Professorin Astra', at: { x: -2.1, z: 1.6 } },
  { id: 'brix', role: 'brix', name: 'Brix', at: { x: 2.5, z: 1.6 } },
] as const
/** Looking back from beside the player, who faces the machine. */
const BACK = { x: 0.2, z: 4, dist: 5.8, pitch: 0.05 }
/** Behind everybody, so low that the star over the hall fills the upper half of the picture. */
const GAZE = { x: 0, y: 19.5, z: -66, dist: 88, pitch: -0.205 }
/** Milliseconds for which one still sees who calls, and then those in which all only look up. */
const CALL = 1300
const WONDER = 3000

export async function lightsReturn(game: Game): Promise<void> {
  const { ui, world } = game
  const [machineStops, ...talk] = GUILD_SCENES[SUMMIT_SITE]!.win
  const lookUp = talk.pop()!
  const say = (lines: typeof talk) => speak(game, lines, figureOf(game), { guild: true })

  await ui.fade(true, true)
  world.placePlayer(PLAYER.x, PLAYER.z, NORTH)
  world.refreshFollower()
  const helpers = world.npcs.find(({ id }) => id === HELPERS)
  if (helpers) dismiss(game, helpers)
  film(game, true)
  try {
    await ui.fade(false, true)
    await say([machineStops!])
    await comeUp(game)
    await say(talk)
    const said = say([lookUp])
    await wait(CALL)
    const { dist, pitch, ...star } = GAZE
    const end = cutscene(game, star, { dist, pitch, yaw: 0, spin: 0, still: true })
    for (const npc of world.npcs) {
      npc.facePlayer = false
      npc.ch.root.rotation.y = NORTH
    }
    try {
      await said
      await wait(WONDER)
      await ui.fade(true, true)
    } finally {
      end()
    }
  } finally {
    film(game, false)
  }
}

/** From the first word to the last, also between two views: the picture alone, without goals and buttons. */
function film({ hud }: Game, on: boolean): void {
  document.body.classList.toggle('cine', on)
  hud.show(!on)
}

async function comeUp(game: Game): Promise<void> {
  const { world } = game
  const { dist, pitch, ...way } = BACK
  const end = cutscene(game, way, { dist, pitch, yaw: NORTH, spin: 0, still: true })
  try {
    const ways = FRIENDS.map(async ({ at, ...friend }) => {
      const npc = world.addNPC({ ...friend, x: at.x, z: at.z + WAY, ry: NORTH })
      await walkThere(game, npc, at, PACE)
      npc.facePlayer = true
    })
    await Promise.all(ways)
  } finally {
    end()
    film(game, true)
  }
}
