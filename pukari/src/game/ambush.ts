/** The shadow guild waits on a road with a creature that it has just caught. */
import { AMBUSHES } from '../data/adventure.ts'
import { SPECIES, type SpeciesId } from '../data/species.ts'
import type { DialogueLine } from '../data/story.ts'
import { trainerById } from '../data/trainers.ts'
import { lookForRole } from '../engine/characters.ts'
import type { Creature } from '../engine/creatures/creature.ts'
import { createCreature, displayScale } from '../engine/creatures.ts'
import { freeFigure } from '../engine/dispose.ts'
import { regionPool } from '../logic/encounters.ts'
import { healMonster } from '../logic/monster.ts'
import { ambushPending, grantReward } from '../logic/progress.ts'
import type { Game } from './base.ts'
import { animate, wait } from './common.ts'
import { cutscene } from './cutscene.ts'
import { ahead, companionSide, speak, stance, walkOff } from './figures.ts'
import type { Npc } from './world/npc.ts'

/** Milliseconds for which the gang leaves a beaten player alone. */
const PAUSE = 20_000

/** Always the same one in a region. */
function captiveOf(region: number): SpeciesId {
  const pool = regionPool(region, 'grass')
  return pool[(region * 7) % pool.length]?.[0] ?? 'fellino'
}

export async function ambushEvent(game: Game, region: number): Promise<void> {
  const { save, ui, audio, world } = game
  const scene = AMBUSHES[region]
  const trainer = trainerById(`amb_${region}`)
  if (!scene || !trainer || !ambushPending(save, region) || !world.player) return
  const species = captiveOf(region)
  const captive = SPECIES[species]
  const fill = (lines: readonly DialogueLine[]) =>
    lines.map(line => ({ ...line, text: line.text.replaceAll('{mon}', captive.name) }))

  const player = stance(game)
  const gang = placeGang(game, scene.member, scene.format === 'double')
  const creature = placeCaptive(game, species)
  const bySpeaker = (who: string) =>
    gang.find(({ name }) => name === who) ?? (who.includes('Gildenhelfer') ? gang[0] : null)
  let won = false
  try {
    audio.sfx('encounter')
    audio.play('guild')
    // over the shoulder that the companion leaves free, or the gang would be seen from behind
    const side = companionSide(game)
    const yaw = player.ry - 1.3 * side
    const end = cutscene(game, ahead(player, 3), { dist: 9, pitch: 0.32, spin: -0.12 * side, yaw })
    try {
      await ui.say([`— ${scene.title} —`])
      await speak(game, fill(scene.intro), bySpeaker, { guild: true })
    } finally {
      end()
    }
    const items = region < 6 ? { pukariball: 3, trank: 2 } : { superball: 3, supertrank: 2 }
    let gained: string[] = []
    await game.trainerBattle(trainer, gang[0] ?? null, {
      music: 'guildBattle',
      won() {
        won = true
        gained = grantReward(save, { coins: 120 + 50 * region, items })
        save.dex[species] ??= 1
      },
    })
    if (!won) {
      game.ambushCool = performance.now() + PAUSE
      return
    }
    game.saveNow(true)

    for (const { ch } of gang) ch.hold('defeat')
    await celebrate(game, creature, species, () => speak(game, fill(scene.win), bySpeaker, { guild: true }))
    // the next creature waits in the grass around, and the first ambush meets a team of one
    for (const m of save.team) healMonster(m)
    ui.toast(`Gilden-Hinterhalt gestoppt! ${gained.join(', ')}`, '✦')
    ui.toast(`${captive.name} hat dein Team zum Dank versorgt.`, '❤')
  } finally {
    for (const member of gang) {
      const { x, z } = member.ch.root.position
      walkOff(game, member, { x: x + 30, z: z - 30 }, 5.5)
    }
    leave(game, creature, won)
    world.refreshBeacons()
    game.updateMusic()
    game.saveNow(true)
  }
}

function placeGang(game: Game, member: 'grunt' | 'kett', double: boolean): Npc[] {
  const { world } = game
  const player = stance(game)
  const middle = ahead(player, 6)
  const names =
    member === 'kett' ? ['Kett', 'Kora'] : double ? ['Gildenhelfer', 'Gildenhelferin'] : ['Gildenhelfer']
  const role = member === 'kett' ? 'twin' : 'grunt'
  return names.map((name, i) => {
    const aside = names.length > 1 ? 1.8 * (i - 0.5) : 0
    const npc = world.addNPC({
      id: `ambush_${i}`,
      role,
      name,
      look: lookForRole(role, name),
      x: middle.x + aside * Math.cos(player.ry),
      z: middle.z - aside * Math.sin(player.ry),
      ry: player.ry + Math.PI,
      guild: true,
    })
    // nobody strolls about while they threaten
    npc.facePlayer = true
    return npc
  })
}

function placeCaptive(game: Game, species: SpeciesId): Creature {
  const { world } = game
  const player = stance(game)
  const { x, z } = ahead(player, 8.2)
  const creature = createCreature(species, { outline: false })
  creature.root.position.set(x, world.height(x, z), z)
  creature.root.rotation.y = player.ry + Math.PI
  creature.root.scale.setScalar(0.9 * displayScale(species, 'world'))
  world.scene.add(creature.root)
  world.extras.push(creature)
  return creature
}

async function celebrate(
  game: Game,
  creature: Creature,
  species: SpeciesId,
  words: () => Promise<void>,
): Promise<void> {
  const { root } = creature
  const end = cutscene(game, root.position, { dist: 7, pitch: 0.3, spin: 0.2 })
  try {
    const ground = root.position.y
    await animate(900, part => {
      root.position.y = ground + 0.8 * Math.abs(Math.sin(2 * Math.PI * part))
    })
    root.position.y = ground
    game.audio.sfx('cry', { id: species, sp: SPECIES[species] })
    creature.play('happy', 1)
    await wait(300)
    await words()
  } finally {
    end()
  }
}

function leave({ world }: Game, creature: Creature, free: boolean): void {
  const remove = () => {
    const at = world.extras.indexOf(creature)
    // a change of place has freed it already
    if (at < 0) return
    world.extras.splice(at, 1)
    freeFigure(creature)
  }
  if (!free) {
    remove()
    return
  }
  const { position, rotation } = creature.root
  const { x, z } = position
  rotation.y = Math.PI / 4
  creature.setMoving(6)
  animate(1800, part => {
    position.set(x + 20 * part, world.height(x + 20 * part, z + 20 * part), z + 20 * part)
  }).then(remove, remove)
}
