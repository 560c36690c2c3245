/** What moves look like, each in the manner of its element. */
import { own } from '../../core/lookup.ts'
import { MOVES, type Move, type MoveFx, type MoveId } from '../../data/moves.ts'
import { speedTo } from '../../engine/particles.ts'
import type { ParticleKind } from '../../engine/textures.ts'
import type { BattleEvent } from '../../logic/battle.ts'
import type { StageModel } from './actors.ts'
import type { Attack, Strike } from './attacks/attack.ts'
import { impact, slash } from './attacks/blow.ts'
import { beam, flame } from './attacks/flame.ts'
import { ice } from './attacks/ice.ts'
import { leaf } from './attacks/leaf.ts'
import { quake } from './attacks/quake.ts'
import { rock } from './attacks/rock.ts'
import { shadow } from './attacks/shadow.ts'
import { spark } from './attacks/spark.ts'
import { heal, strengthen, weaken } from './attacks/support.ts'
import { water } from './attacks/water.ts'
import { wind } from './attacks/wind.ts'
import type { BattleScene } from './base.ts'
import { FX_COLORS } from './colours.ts'
import { chest } from './figures.ts'
import { dodge, goHome, lunge, windUp } from './motions.ts'
import { burst } from './particles.ts'
import { lookCloser, watchFight } from './shots.ts'

export type MoveEvent = Extract<BattleEvent, { t: 'move' }>

const ATTACKS: { readonly [Family in MoveFx]?: Attack } = {
  impact,
  slash,
  flame,
  water,
  leaf,
  spark,
  rock,
  wind,
  shadow,
  ice,
  quake,
  beam,
}

/** Bites, claws and tails: the creature itself goes to the foe. */
const CLOSE: ReadonlySet<MoveId> = new Set<MoveId>([
  'flammenbiss',
  'flammenrad',
  'aquaschweif',
  'funkenbiss',
  'eiszahn',
  'gletscherhieb',
  'erdkralle',
  'schattenklaue',
  'fluegel',
  'flatterhieb',
  'sturzflug',
  'himmelssturz',
])

/** What another device may send and this one doesn't know. */
const PLAIN: Pick<Move, 'type' | 'power' | 'pp' | 'fx'> = { type: 'normal', power: 40, pp: 35, fx: 'impact' }

/** Settles when the blow lands; what it stirs up goes on. An attack that was `missed` finds nobody there. */
export async function moveFx(
  scene: BattleScene,
  event: MoveEvent,
  attacker: StageModel,
  target: StageModel | null,
  missed = false,
): Promise<void> {
  const move: typeof PLAIN & Partial<Move> = own(MOVES, event.move) ?? PLAIN
  const aimed = target ?? attacker
  const strong = move.power >= 90 || move.pp <= 5
  const strike: Strike = {
    scene,
    from: scene.up(attacker.base, chest(attacker)),
    fromFloor: scene.up(attacker.base, 0.05),
    to: scene.up(aimed.base, chest(aimed)),
    floor: scene.up(aimed.base, 0.05),
    colour: own(FX_COLORS, move.type) ?? FX_COLORS.normal,
    force: (strong ? 1.6 : move.power > 50 ? 1.2 : 1) * (aimed.scale > 2 ? 1.4 : 1),
    strong,
  }
  if (strong) await gather(strike, attacker)
  if (!move.power || aimed === attacker) await support(strike, attacker, move)
  else await attack(strike, attacker, aimed, move, missed)
}

/** Everybody sees that something great is coming. */
async function gather({ scene, from, colour }: Strike, attacker: StageModel): Promise<void> {
  lookCloser(scene, attacker)
  // it lands before the attack leaves it
  attacker.c.play('special', 0.55)
  burst(scene, from, colour, 40, 1.5, 'star', 0.9)
  await scene.clock.wait(380)
}

async function support(strike: Strike, attacker: StageModel, { fx, heal: healing }: Partial<Move>) {
  const { scene, from, to, colour } = strike
  if (fx === 'heal' || healing) heal(strike)
  else if (fx === 'buff') {
    attacker.c.play('special', 0.6)
    strengthen(strike)
  } else {
    attacker.c.play('special', 0.6)
    await projectile(scene, from, to, colour, 380, 'soft', 0.3)
    weaken(strike)
  }
  await scene.clock.wait(250)
}

async function attack(
  strike: Strike,
  attacker: StageModel,
  target: StageModel,
  move: typeof PLAIN & Partial<Move>,
  missed: boolean,
): Promise<void> {
  const { scene, strong } = strike
  const family = ATTACKS[move.fx] ?? impact
  const near = !family.travel || (move.id !== undefined && CLOSE.has(move.id))
  if (!strong) attacker.c.play('attack', 0.55)
  scene.audio.sfx('throw')
  family.charge?.(strike)
  await windUp(scene, attacker, target.base, strong ? 300 : 200)
  if (strong) attacker.c.play('attack', 0.45)
  if (strong) watchFight(scene, attacker, target, 7)
  if (missed) void dodge(scene, target, attacker.base)
  if (near) await lunge(scene, attacker, target.base, 210)
  else {
    void goHome(scene, attacker, 260, 0.1)
    const reach = strike.from.distanceTo(strike.to)
    const mouth = strike.from.clone().lerp(strike.to, Math.min(0.3, (0.5 * attacker.scale) / reach))
    await family.travel?.({ ...strike, from: mouth })
  }
  if (!missed) family.hit(strike)
  if (near) void goHome(scene, attacker)
}

/** A light that flies in an arc and leaves sparks behind. Settles when it arrives; `size` in metres. */
export async function projectile(
  { fx, clock }: BattleScene,
  from: THREE.Vector3,
  to: THREE.Vector3,
  color: number,
  duration = 420,
  kind: ParticleKind = 'soft',
  size = 0.5,
): Promise<void> {
  const seconds = duration / 1000
  const arc = { gravity: -6.4 / seconds ** 2 }
  const aim = speedTo(from, to, seconds, arc)
  const head = { ...arc, colour: [0xffffff, color], life: seconds, even: true } as const
  fx.emit({ ...head, shape: 'soft', size: [size * 2, size * 2] }, from, 1, { aim })
  const tail = {
    ...head,
    shape: kind,
    size: [size * 0.9, size * 0.15],
    around: size * 0.4,
    out: 0.3,
  } as const
  fx.emit(tail, from, 22, { aim, delay: 0.03, over: 0.14 })
  await clock.wait(duration)
}
