/** Figures in their movements. */
import { own } from '../../core/lookup.ts'
import { SPECIES } from '../../data/species.ts'
import type { Look } from '../../engine/characters/look.ts'
import { createCharacter, lookForRole, PLAYER_PRESETS } from '../../engine/characters.ts'
import type { CreatureAction } from '../../engine/creatures/creature.ts'
import { createCreature, displayScale } from '../../engine/creatures.ts'
import { arrival, layGround, type Stage } from './stage.ts'
// who comes from model files
import '../../engine/models.ts'
import '../../engine/nimbrel.ts'

/** Degrees from which a figure at rest is looked at. */
const SIDES = [25, 90, 155, 180]
// biome-ignore format: one row of pictures each
const ACTIONS: readonly CreatureAction[] = ['attack', 'special', 'hit', 'faint', 'happy', 'cry', 'sleep', 'appear']
// biome-ignore format: one row of pictures each
const CLIPS = ['walk', 'run', 'talk', 'interact', 'throw', 'cheer', 'defeat', 'wave', 'look', 'sad', 'ride']
const STEP = 1 / 60
/** Metres between two figures. */
const GAP = { x: 1.9, z: 2.6 }

/**
 * Figures one by one, a row each, stopped in the middle of what they do. `who` lists species ("miezo"), roles with a
 * name ("leader:Mira"), players ("player:w") or looks as JSON, parted by ";". Without `acts` they only turn round.
 * `at` is the moment, 0 to 1.
 */
export async function showPoses({ scene, camera, info }: Stage, query: URLSearchParams): Promise<void> {
  const who = (query.get('who') ?? 'miezo').split(';')
  const moment = Number(query.get('at') ?? 0.5)
  const acts = query.get('acts')
  layGround(scene)
  let columns = 0
  const rows = who.map(name => {
    const isCreature = own(SPECIES, name) !== undefined
    const all: readonly string[] = isCreature ? ACTIONS : CLIPS
    const shown = acts === null ? [] : acts === '' ? all : acts.split(',')
    const row = [...SIDES.map(side => ({ side, act: '' })), ...shown.map(act => ({ side: 25, act }))]
    columns = Math.max(columns, row.length)
    return row.map(({ side, act }) => (isCreature ? creature(name, side, act) : person(name, side, act)))
  })
  for (const [z, row] of rows.entries()) {
    for (const [x, { model }] of row.entries()) {
      model.root.position.set((x - (columns - 1) / 2) * GAP.x, 0, -z * GAP.z)
      scene.add(model.root)
    }
  }
  const all = rows.flat()
  await Promise.all(all.map(({ model }) => arrival(model)))
  for (const { begin, model } of all) {
    // a second of rest first, so that it blends from standing as in the game
    for (let t = 0; t < 1; t += STEP) model.update(STEP)
    begin?.()
    for (let t = 0; t < moment; t += STEP) model.update(STEP)
  }
  // from afar, so that all stand nearly as in a drawing
  const width = columns * GAP.x
  const depth = (rows.length - 1) * GAP.z
  const away = 2.2 * Math.max(width / camera.aspect, 2.4 + 0.5 * depth)
  camera.fov = 26
  camera.updateProjectionMatrix()
  camera.position.set(0, 0.7 + 0.28 * away, away - depth / 2)
  camera.lookAt(0, 0.7, -depth / 2)
  info.textContent = who.join('\n')

  function creature(id: string, side: number, act: string) {
    const model = createCreature(id, { shiny: query.has('shiny') })
    model.root.scale.setScalar(0.62 * displayScale(id, 'battle'))
    model.root.rotation.y = (side * Math.PI) / 180
    return { model, begin: act ? () => model.play(act as CreatureAction, 1) : undefined }
  }

  function person(name: string, side: number, act: string) {
    const model = createCharacter(lookNamed(name), { outline: true })
    model.root.rotation.y = (side * Math.PI) / 180
    const begin = () => {
      if (act === 'walk') model.setLocomotion(2)
      else if (act === 'run') model.setLocomotion(6)
      else if (act === 'talk') model.setTalking(true)
      else if (act === 'ride' || act === 'defeat' || act === 'sad') model.hold(act)
      else model.play(act, 1)
    }
    return { model, begin: act ? begin : undefined }
  }
}

function lookNamed(name: string): Look {
  if (name.startsWith('{')) return JSON.parse(name)
  const [role = '', of = ''] = name.split(':')
  return role === 'player' ? (own(PLAYER_PRESETS, of) ?? PLAYER_PRESETS.m) : lookForRole(role, of)
}
