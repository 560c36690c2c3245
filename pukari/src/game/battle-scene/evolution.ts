/** A creature becomes another before the player's eyes. */
import { MOVES } from '../../data/moves.ts'
import { SPECIES, type SpeciesId } from '../../data/species.ts'
import { type Creature, createCreature, displayScale } from '../../engine/creatures.ts'
import { freeFigure } from '../../engine/dispose.ts'
import { loadSpeciesModel, modelReady } from '../../engine/models.ts'
import type { Grain } from '../../engine/particles.ts'
import { THREE } from '../../engine/three.ts'
import { evolve, type Monster, species } from '../../logic/monster.ts'
import { nameOf } from '../common.ts'
import type { StageModel } from './actors.ts'
import { SHOCK } from './attacks/attack.ts'
import type { BattleScene } from './base.ts'
import { removeCapsule } from './capsule.ts'
import { FX_COLORS } from './colours.ts'
import { burst } from './particles.ts'
import { atMost, PATIENCE } from './prepare.ts'
import { lookAtMiddle } from './shots.ts'
import { leave } from './story.ts'

const FACING = 0.4
const PULSES = 14
/** Milliseconds for which the white waits for the new creature's shaders. */
const COMPILING = 1500

/** Light that climbs in a spiral around the creature. */
const SPIRAL: Grain = {
  shape: 'soft',
  colour: [0xffffff, 0xffffff],
  size: [0.34, 0.1],
  life: 1.3,
  around: 1.7,
  out: 0,
  up: 3.4,
  swirl: 4.5,
  stretch: 0.05,
}
const PILLAR: Grain = {
  shape: 'streak',
  colour: [0xffffff, 0xffffff],
  size: [0.2, 0.1],
  life: 0.9,
  around: 1.2,
  out: 0,
  up: 13,
  stretch: 0.22,
}

export async function evolutionSequence(scene: BattleScene, m: Monster, to: SpeciesId): Promise<void> {
  const { ui, audio, game } = scene
  const from = m.id
  const ready = loadSpeciesModel(to, 'now').catch(() => undefined)
  const model = takeStage(scene, m, to)
  audio.stopMusic()
  const question = `Nanu? ${nameOf(m)} entwickelt sich!`
  const answers = ['Entwicklung zulassen', 'Abbrechen']
  const answer = await ui.ask([question], answers, { cancelIndex: 1 })
  if (answer !== 0) {
    await ui.say([`${nameOf(m)} hat sich nicht entwickelt.`])
    return
  }
  audio.sfx('evolve')
  await glow(scene, m, model)
  await atMost(PATIENCE, ready)
  await ui.fade(true, true)
  const { learned, offers } = evolve(m, to)
  game.save.dex[to] = 2
  game.dexRewards()
  try {
    await showNew(scene, m, from)
  } finally {
    // whatever goes wrong, the player must see the game again
    await ui.fade(false, true)
  }
  await rejoice(scene, m)

  const { name } = SPECIES[to]
  await ui.say([`Glückwunsch! Dein ${SPECIES[from].name} hat sich zu ${name} entwickelt!`])
  for (const move of learned) await ui.say([`${nameOf(m)} hat ${MOVES[move].name} gelernt!`])
  for (const move of offers) await game.offerMove(m, move)
}

/** Alone in the middle. */
function takeStage(scene: BattleScene, m: Monster, to: SpeciesId): StageModel {
  for (const uid of [...scene.models.keys()]) scene.removeModel(uid)
  for (const { figure } of scene.trainers) figure.root.visible = false
  scene.trainers = []
  removeCapsule(scene)
  for (const [uid, plate] of scene.huds) {
    plate.remove()
    leave(scene.story, uid)
  }
  scene.huds.clear()
  for (const bar of scene.partyEls) bar.remove()
  scene.partyEls = []
  scene.menuEl?.remove()
  scene.menuEl = scene.logEl = scene.actEl = null
  const size = Math.max(1, displayScale(m.id) / 1.3, displayScale(to) / 1.3)
  lookAtMiddle(scene, size)
  return placeInMiddle(scene, m)
}

function placeInMiddle(scene: BattleScene, m: Monster): StageModel {
  const model = scene.spawnModel(m, 0, 0, false)
  model.base.copy(scene.up(new THREE.Vector3(), 0))
  model.c.root.position.copy(model.base)
  model.c.root.rotation.y = FACING
  return model
}

/** It turns to light that beats faster and faster. */
async function glow(scene: BattleScene, m: Monster, { c, scale, base }: StageModel): Promise<void> {
  const { fx, clock } = scene
  const floor = scene.up(base, 0.05)
  const heart = scene.up(base, 1)
  const colour = [0xffffff, FX_COLORS[species(m).type]] as const
  for (let i = 0; i < PULSES; i++) {
    c.setTint(1, 1, 1)
    c.root.scale.setScalar(scale * (1 + Math.sin(0.9 * i) * 0.15))
    burst(scene, heart, 0xffffff, 10, 1.2, 'star', 0.8)
    fx.emit({ ...SPIRAL, colour }, floor, 6 + i, { over: 0.15 })
    if (i % 3 === 0) fx.emit({ ...SHOCK, colour, size: [5, 1], life: 0.5 }, floor)
    if (i > 8) fx.emit({ ...PILLAR, colour }, floor, 24, { over: 0.12 })
    await clock.wait(Math.max(60, 180 - 8 * i))
  }
}

/** While nobody can see it. */
async function showNew(scene: BattleScene, m: Monster, from: SpeciesId): Promise<void> {
  const { c } = placeInMiddle(scene, m)
  c.setTint(0.6, 0.6, 0.6)
  if (!modelReady(m.id)) keepShape(c, from, displayScale(from) / displayScale(m.id))
  const { renderer, world } = scene.game
  const stage = scene.inWorld ? world.scene : scene.scene
  await atMost(COMPILING, renderer.precompile(stage, scene.camera))
}

/** Nobody vanishes: until the new figure has come, the light keeps the shape of the old one. */
function keepShape({ root, ready }: Creature, from: SpeciesId, scale: number): void {
  const shape = createCreature(from, { outline: false })
  shape.setTint(1, 1, 1)
  shape.root.scale.setScalar(scale)
  root.add(shape.root)
  void ready?.then(() => freeFigure(shape))
}

async function rejoice(scene: BattleScene, m: Monster): Promise<void> {
  const model = scene.models.get(m.uid)
  if (!model) return
  const { fx, clock, audio } = scene
  const { c, base } = model
  for (let i = 0; i < 10; i++) {
    const light = 0.6 - 0.06 * i
    c.setTint(light, light, light)
    await clock.wait(60)
  }
  c.setTint(0, 0, 0)
  audio.sfx('catch')
  c.play('happy', 1.2)
  burst(scene, scene.up(base, 1.2), 0xffe080, 60, 1.6, 'star', 1.4, 2)
  const colour = [0xffffff, FX_COLORS[species(m).type]] as const
  fx.emit({ ...SHOCK, colour, life: 0.7 }, scene.up(base, 0.05), 3, { over: 0.4 })
  fx.emit({ ...SPIRAL, colour, life: 1.8 }, scene.up(base, 0.05), 40, { over: 0.8 })
}
