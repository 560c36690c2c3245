/** The rival waits where the road goes on. */
import { RIVAL } from '../data/story.ts'
import { RIVAL_STAGES, rivalTrainer } from '../data/trainers.ts'
import { grantReward } from '../logic/progress.ts'
import type { Game } from './base.ts'
import { canFight } from './common.ts'
import { cutscene } from './cutscene.ts'
import { ahead, companionSide, present, speak, stance, walkOff, walkThere } from './figures.ts'

const who = 'Rivale Rian'

/** After each arrival. It runs within the journey's own flow. */
export async function maybeRival(game: Game): Promise<void> {
  const { save, ui, audio, world } = game
  const { current } = world
  if (current?.type !== 'region') return
  const stage = RIVAL_STAGES.findIndex(({ region }) => region === current.region)
  const trainer = rivalTrainer(stage, save.flags['starter'])
  if (!trainer || save.trainers[trainer.id] || !save.flags['starterChosen'] || !canFight(save)) return
  const meeting = RIVAL.stages[stage]!
  const last = stage === RIVAL_STAGES.length - 1

  const player = stance(game)
  const far = ahead(player, 7)
  const spot = world.blocked(far.x, far.z) ? { x: player.x + 2, z: player.z + 2 } : far
  const rival = world.addNPC({
    id: 'rival',
    role: 'trainer',
    name: RIVAL.name,
    talk: 'rival',
    ...spot,
    ry: Math.atan2(player.x - spot.x, player.z - spot.z),
  })
  const say = (lines: (typeof meeting)[keyof typeof meeting]) =>
    speak(
      game,
      lines.map(line => ({ who, ...line })),
      () => (present(game, rival) ? rival : null),
    )
  game.busy++
  try {
    audio.sfx('encounter')
    // over the shoulder that the companion leaves free, or he would be seen from behind
    const side = companionSide(game)
    const yaw = player.ry - 1.2 * side
    const end = cutscene(game, ahead(player, 2.5), { dist: 7, spin: -0.12 * side, yaw })
    try {
      const { x, z } = ahead(player, 1.6)
      await walkThere(game, rival, world.freeSpot(x, z, rival), 4)
      rival.facePlayer = true
      await say(meeting.before)
    } finally {
      end()
    }
    const { outcome } = await game.trainerBattle(trainer, rival, {
      music: last ? 'champion' : 'trainer',
      won() {
        if (last) grantReward(save, { items: { vitaltrank: 3, sternball: 3, levelbonbon: 2 } })
      },
    })
    await say(outcome === 'win' ? meeting.win : meeting.lose)
    if (outcome === 'win' && last) {
      ui.toast('Von Rian erhalten: 3× Großtinktur, 3× Sternkapsel, 2× Stufenhonig', '🎒')
    }
  } finally {
    game.busy--
    const { x, z } = rival.ch.root.position
    walkOff(game, rival, { x: x + 25, z: z + 25 }, 5)
    game.saveNow()
  }
}
