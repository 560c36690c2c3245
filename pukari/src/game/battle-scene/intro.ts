/** How a battle opens: first looks, greetings, and the creatures called into the field. */
import { SPECIES } from '../../data/species.ts'
import { challengeOf, opponentDoes } from '../../data/trainers.ts'
import { activeList, type SideIndex } from '../../logic/battle.ts'
import { BATTLE_WEATHER, battleWeatherText } from '../../logic/battle-weather.ts'
import type { Monster } from '../../logic/monster.ts'
import { nameOf, wait } from '../common.ts'
import type { StageModel } from './actors.ts'
import type { BattleScene } from './base.ts'
import { cut } from './camera.ts'
import { comeOut } from './figures.ts'
import { atMost, lineUp } from './prepare.ts'
import { lookAtFoes, lookAtTrainer, watchThrow } from './shots.ts'

/** Milliseconds after which the shaders have to be ready by themselves. */
const COMPILING = 4000
/** Milliseconds until a thrown capsule leaves the hand. */
const THROWING = 380

/** Yaw from which the opponent's creatures are seen first, and then. */
const FIRST_LOOK = 0.7
const SECOND_LOOK = 0.3

export async function introduce(scene: BattleScene, onReady: () => void): Promise<void> {
  scene.buildHUD()
  scene.menuArea([])
  showPlates(scene, false)
  const own = lineUp(scene, 0)
  const foes = lineUp(scene, 1)
  await warmUp(scene)

  const { kind } = scene.opts
  for (const { c } of kind === 'wild' ? own : [...own, ...foes]) c.root.visible = false
  if (kind === 'wild') lookOver(scene, foes)
  else lookAtTrainer(scene)
  onReady()
  const screen = scene.skipScreen()
  tellOfSky(scene)
  if (kind === 'wild') await meetWild(scene, foes)
  else await meetTrainer(scene, foes)
  await sendOut(scene, own)
  showPlates(scene, true)
  scene.defaultCam()
  scene.ui.pop(screen)
}

/** Draws everything once while nobody can see it, so that no later frame has to load anything. */
async function warmUp(scene: BattleScene): Promise<void> {
  const { renderer, world } = scene.game
  scene.defaultCam()
  cut(scene)
  await atMost(COMPILING, renderer.precompile(scene.inWorld ? world.scene : scene.scene, scene.camera))
  for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame)
}

/** The opponent's creatures, around which the camera glides slowly. */
function lookOver(scene: BattleScene, foes: readonly StageModel[]): void {
  lookAtFoes(scene, foes, FIRST_LOOK, 1)
  cut(scene)
  lookAtFoes(scene, foes, SECOND_LOOK, 1.2)
}

function tellOfSky({ b, opts, ui, audio }: BattleScene): void {
  const text = battleWeatherText(b.weather)
  if (text) ui.toast(text, BATTLE_WEATHER[b.weather ?? '']?.icon)
  if (opts.kind !== 'wild' || !activeList(b, 1).some(({ m }) => m.shiny)) return
  ui.toast('Ein schillerndes Pukari! Fang es, solange du kannst!', '✨')
  audio.sfx('item')
}

async function meetWild(scene: BattleScene, foes: readonly StageModel[]): Promise<void> {
  for (const { c } of foes) c.play('appear', 0.4)
  const [first, second] = fighters(scene, 1)
  scene.cry([first, second])
  const company = second ? ` Und ${speciesName(second)}!` : ''
  await scene.log(`Ein wildes ${speciesName(first!)} erscheint!${company}`, 1100)
}

async function meetTrainer(scene: BattleScene, foes: readonly StageModel[]): Promise<void> {
  const { name } = scene.b.sides[1]
  scene.foeCh?.play('wave', 1.2)
  await scene.log(challengeOf(scene.opts.trainerTitle ?? '', name), 1200)
  lookOver(scene, foes)
  callIn(scene, 1, foes)
  const names = fighters(scene, 1).map(speciesName).join(' und ')
  await scene.log(`${opponentDoes(name, 'schickt', 'schicken')} ${names} in den Kampf!`, 900)
}

async function sendOut(scene: BattleScene, own: readonly StageModel[]): Promise<void> {
  watchThrow(scene)
  scene.playerCh?.play('throw', 0.8)
  await wait(THROWING)
  scene.audio.sfx('throw')
  callIn(scene, 0, own)
  await scene.log(`Los, ${fighters(scene, 0).map(nameOf).join(' und ')}!`, 700)
}

function callIn(scene: BattleScene, side: SideIndex, models: readonly StageModel[]): void {
  for (const model of models) comeOut(scene, model)
  scene.audio.sfx('ballOpen')
  scene.cry(fighters(scene, side), 0.25)
}

const fighters = ({ b }: BattleScene, side: SideIndex): Monster[] => activeList(b, side).map(({ m }) => m)

const speciesName = ({ id }: Monster): string => SPECIES[id].name

function showPlates(scene: BattleScene, visible: boolean): void {
  scene.hudHidden = !visible
  for (const element of [...scene.huds.values(), ...scene.partyEls]) element.hidden = !visible
}
