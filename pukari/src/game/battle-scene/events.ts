/** Plays what the rules say has happened. */
import { own } from '../../core/lookup.ts'
import { TYPES } from '../../data/types.ts'
import type { Grain } from '../../engine/particles.ts'
import { THREE } from '../../engine/three.ts'
import { activeList, type BattleEvent } from '../../logic/battle.ts'
import type { StageModel } from './actors.ts'
import { FLASH, SHOCK } from './attacks/attack.ts'
import type { BattleScene } from './base.ts'
import { throwBall } from './capsule.ts'
import { STATUS_COL } from './colours.ts'
import { moveFx, projectile } from './effects.ts'
import { comeOut } from './figures.ts'
import { tellGainsAtOnce } from './gains.ts'
import { linger } from './log.ts'
import { recoil } from './motions.ts'
import { burst } from './particles.ts'
import { tweenXp } from './plates.ts'
import { lookAtPlayer, watchFight, watchThrow } from './shots.ts'
import { wrapInStarlight } from './starlight.ts'
import { catchUp, enter, leave, tell } from './story.ts'

type EventOf<T, E = BattleEvent> = E extends { t: infer Tag } ? (T extends Tag ? E : never) : never

/** One after the other; then the camera returns to its usual place. */
export async function playEvents(scene: BattleScene, events: readonly BattleEvent[]): Promise<void> {
  const fighting = activeList(scene.b, 0).map(({ m }) => m.uid)
  const told = tellGainsAtOnce(events, new Set(fighting))
  for (const [i, event] of told.entries()) await play(scene, event, told[i + 1])
  catchUp(scene.story, scene.b)
  scene.renderHUD()
  // a decided battle ends with a look at the winner
  if (!scene.b.result) scene.defaultCam()
}

function play(scene: BattleScene, event: BattleEvent, next: BattleEvent | undefined): Promise<void> {
  switch (event.t) {
    case 'move':
      return playMove(scene, event, next)
    case 'damage':
      return playDamage(scene, event)
    case 'heal':
      return playHeal(scene, event)
    case 'faint':
      return playFaint(scene, event)
    case 'switchOut':
      return playSwitchOut(scene, event)
    case 'switchIn':
      return playSwitchIn(scene, event)
    case 'ball':
      return throwBall(scene, event)
    case 'caught':
      scene.audio.sfx('catch')
      lookAtPlayer(scene)
      scene.playerCh?.play('cheer', 1.4)
      return scene.log(event.text, 1500)
    case 'status':
      return playStatus(scene, event)
    case 'stat':
      return playStat(scene, event)
    case 'xp':
      return playXp(scene, event)
    case 'star':
      return playStar(scene, event)
    case 'levelup':
      return playLevelup(scene, event)
    case 'escape':
    case 'learn':
    case 'learnFull':
      return scene.log(event.text, 900)
    case 'miss':
      scene.models.get(event.uid)?.c.play('happy', 0.5)
      return scene.log(event.text, 800)
    case 'item':
      scene.audio.sfx('item')
      return scene.log(event.text, 800)
    case 'run':
      scene.audio.sfx(event.ok ? 'run' : 'error')
      return scene.log(event.text, 800)
    case 'cure':
      return playCure(scene, event)
    case 'statusBlock':
    case 'immune':
    case 'text':
      return scene.log(event.text, 800)
    case 'end':
      return playEnd(scene, event)
    case 'needReplace':
      return Promise.resolve()
    default:
      // another device may know more than this one
      return tellUnknown(scene, event)
  }
}

function tellUnknown(scene: BattleScene, event: never): Promise<void> {
  const { text } = event as { text?: unknown }
  return scene.log(typeof text === 'string' ? text : '', 800)
}

async function playMove(scene: BattleScene, event: EventOf<'move'>, next?: BattleEvent): Promise<void> {
  const attacker = scene.models.get(event.uid)
  const target = scene.models.get(event.targetUid ?? '') ?? null
  if (attacker) watchFight(scene, attacker, target ?? attacker)
  await scene.log(event.text, 250)
  const missed = next?.t === 'miss' && next.uid === event.targetUid
  if (attacker) await moveFx(scene, event, attacker, target, missed)
  scene.lastMoveType = own(TYPES, event.mtype) ? event.mtype : 'normal'
}

/** Milliseconds for which everything stands still under a blow: usual, and a mighty one. */
const IMPACT = 60
const MIGHTY_IMPACT = 120

async function playDamage(scene: BattleScene, event: EventOf<'damage'>): Promise<void> {
  const { uid, amount, hp, eff, crit = false, dot, text } = event
  const model = scene.models.get(uid)
  if (model && dot) {
    burst(scene, scene.up(model.base, 1), dot === 'gift' ? 0xa060ff : 0xff7a2a, 16, 0.8, 'soft', 0.7, 1.4)
  } else if (model) takeBlow(scene, model, eff > 1 || crit)
  if (!dot) scene.audio.sfx('hit', { type: scene.lastMoveType, eff })
  if (eff > 1) scene.cameraShake(0.35)
  else if (crit) scene.cameraShake(0.2)
  const m = scene.findMon(uid)
  if (m) await scene.tweenHp(m, hp + amount, hp)
  await scene.log(text, 700)
}

function takeBlow(scene: BattleScene, model: StageModel, mighty: boolean): void {
  const { c, side } = model
  c.play('hit', 0.45)
  c.hitFlash()
  if (mighty) scene.fx.emit(FLASH, scene.up(model.base, 1.1), 1, { scale: 1.3 })
  scene.clock.hold(mighty ? MIGHTY_IMPACT : IMPACT)
  void recoil(scene, model, scene.slotPos(side === 0 ? 1 : 0, 0), mighty ? 1.5 : 0.9)
}

async function playHeal(scene: BattleScene, { uid, hp, text }: EventOf<'heal'>): Promise<void> {
  const model = scene.models.get(uid)
  if (model) burst(scene, scene.up(model.base, 1), 0x7aff9a, 26, 1, 'star', 0.9, 1.6)
  scene.audio.sfx('heal')
  const m = scene.findMon(uid)
  const before = scene.story.told.get(uid)?.hp ?? hp
  if (m) await scene.tweenHp(m, before, hp)
  await scene.log(text, 700)
}

async function playFaint(scene: BattleScene, { uid, text }: EventOf<'faint'>): Promise<void> {
  const { clock, models, audio, story } = scene
  const model = models.get(uid)
  if (model) {
    model.c.play('faint', 0.8)
    audio.sfx('faint')
    scene.cry([scene.findMon(uid)], 0, true)
    await clock.wait(700)
    void scene.tweenScale(model, model.scale, 0.01, 300)
  }
  await scene.log(text, 900)
  scene.removeModel(uid)
  tell(story, uid, { hp: 0, status: null })
  leave(story, uid)
  scene.renderHUD()
}

async function playSwitchOut(scene: BattleScene, { uid, text }: EventOf<'switchOut'>): Promise<void> {
  const model = scene.models.get(uid)
  await scene.log(text, 500)
  if (model) {
    burst(scene, scene.up(model.base, 1), 0xff9aa8, 20, 1, 'soft', 0.4)
    await scene.tweenScale(model, model.scale, 0.01, 280)
  }
  scene.removeModel(uid)
  leave(scene.story, uid)
  scene.renderHUD()
}

async function playSwitchIn(
  scene: BattleScene,
  { uid, side, slot, text }: EventOf<'switchIn'>,
): Promise<void> {
  const { clock, audio } = scene
  const m = scene.findMon(uid)
  const model = m && scene.spawnModel(m, side, slot, false)
  // the picture has room for it before it comes
  if (model) model.c.root.visible = false
  if (side === 0) {
    watchThrow(scene)
    scene.playerCh?.play('throw', 0.8)
    await clock.wait(380)
    audio.sfx('throw')
    const hand = scene.up(new THREE.Vector3(-5, 0, 5), 1.8)
    await projectile(scene, hand, scene.up(scene.slotPos(0, slot), 0.4), 0xff9aa8, 320, 'star', 0.22)
  } else scene.defaultCam()
  if (model) {
    comeOut(scene, model)
    scene.fx.emit(SHOCK, scene.up(model.base, 0.05), 1, { scale: 0.8 })
    audio.sfx('ballOpen')
    scene.cry([m], 0.25)
  }
  enter(scene.story, side, slot, uid)
  scene.renderHUD()
  await scene.log(text, 700)
}

async function playStatus(scene: BattleScene, { uid, status, text }: EventOf<'status'>): Promise<void> {
  const model = scene.models.get(uid)
  const colour = own(STATUS_COL, status) ?? 0xffffff
  if (model) burst(scene, scene.up(model.base, 1.2), colour, 30, 1, 'soft', 0.9)
  tell(scene.story, uid, { status })
  scene.renderHUD()
  await scene.log(text, 800)
}

async function playCure(scene: BattleScene, { uid, text }: EventOf<'cure'>): Promise<void> {
  await scene.log(text, 800)
  tell(scene.story, uid, { status: null })
  scene.renderHUD()
}

/** Arrows of light that climb past the creature, or sink. */
const CLIMBING: Grain = {
  shape: 'streak',
  colour: [0xffe0a0, 0xff9a4a],
  size: [0.2, 0.08],
  life: 0.8,
  around: 0.9,
  out: 0,
  up: 5,
  stretch: 0.16,
}
const SINKING: Grain = { ...CLIMBING, colour: [0xc8e0ff, 0x6aa8ff], up: -5 }

async function playStat(scene: BattleScene, { uid, stages, text }: EventOf<'stat'>): Promise<void> {
  const model = scene.models.get(uid)
  const rises = stages > 0
  if (model) {
    const at = scene.up(model.base, rises ? 0.3 : 2.2)
    scene.fx.emit(rises ? CLIMBING : SINKING, at, 30, { over: 0.35 })
  }
  scene.audio.sfx(rises ? 'levelup' : 'back')
  await scene.log(text, 700)
}

/** Milliseconds for each character of a line that several may share. */
const READING = 25

async function playXp(scene: BattleScene, { uid, text }: EventOf<'xp'>): Promise<void> {
  const m = scene.findMon(uid)
  if (m) void tweenXp(scene, m)
  await scene.log(text, Math.max(600, READING * text.length))
}

async function playStar(scene: BattleScene, { uid, text }: EventOf<'star'>): Promise<void> {
  const model = scene.models.get(uid)
  scene.audio.sfx('levelup')
  if (model) {
    const { fx } = scene
    burst(scene, scene.up(model.base, 0.6), 0xfff0a0, 50, 1.1, 'star', 1.1, 2.8)
    burst(scene, scene.up(model.base, 1.2), 0xffffff, 30, 0.8, 'soft', 0.9, 1.5)
    const ring = { ...SHOCK, colour: [0xffffff, 0xffd860], size: [0.8, 7], life: 0.7 } as const
    fx.emit(ring, scene.up(model.base, 0.05), 3, { over: 0.5 })
    wrapInStarlight(model)
  }
  await scene.log(text, 1200)
}

async function playLevelup(scene: BattleScene, event: EventOf<'levelup'>): Promise<void> {
  const { uid, level: lv, hp, max, text } = event
  const model = scene.models.get(uid)
  const m = scene.findMon(uid)
  scene.audio.sfx('levelup')
  if (model) {
    burst(scene, scene.up(model.base, 0.5), 0xffe080, 40, 0.8, 'star', 1, 2.5)
    scene.fx.emit({ ...SHOCK, colour: [0xffffff, 0xffd860] }, scene.up(model.base, 0.05), 2, { over: 0.3 })
  }
  tell(scene.story, uid, { hp, max, lv, xp: 0 })
  scene.renderHUD()
  if (m) void tweenXp(scene, m)
  await scene.log(text, 1000)
}

/** Milliseconds of a victory that nobody comments on. */
const CHEER = 1200

async function playEnd(scene: BattleScene, { outcome, text = '' }: EventOf<'end'>): Promise<void> {
  const { audio, playerCh, foeCh } = scene
  if (outcome === 'win') {
    audio.play('victory', { restart: true })
    playerCh?.play('cheer', 2.2)
    foeCh?.hold('defeat')
    lookAtPlayer(scene)
    if (!text) await linger(scene, CHEER)
  } else if (outcome === 'lose') playerCh?.hold('defeat')
  await scene.log(text, 1300)
}
