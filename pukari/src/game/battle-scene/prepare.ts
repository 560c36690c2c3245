/** Everything that has to be there before a battle can be seen. */
import { profileFor } from '../../core/voice.ts'
import { twoOf } from '../../data/trainers.ts'
import { lookForRole, safeLook } from '../../engine/characters.ts'
import { loadSpeciesModel } from '../../engine/models.ts'
import { nextFrame } from '../../engine/pace.ts'
import { activeList, type BattleState, createBattle, type SideIndex } from '../../logic/battle.ts'
import { battleFlags } from '../../logic/cheats.ts'
import { wait } from '../common.ts'
import type { Actor, StageModel } from './actors.ts'
import type { BattleScene } from './base.ts'
import { shapeAhead } from './figures.ts'
import { readyEffects } from './particles.ts'
import type { BattleRequest } from './request.ts'
import { buildWorldStage } from './world-stage.ts'

/** Milliseconds for which a battle or an evolution waits for its models. */
export const PATIENCE = 4000

/** Metres by which companions stand beside the trainer whom they help. */
const ALLY_AT = [-1.5, -1.3] as const
const PARTNER_AT = [1.4, 1.2] as const

export async function prepare(scene: BattleScene, request: BattleRequest): Promise<BattleState> {
  const { game } = scene
  const own = request.playerTeam ?? game.save.team
  scene.active = true
  scene.skip = false
  scene.booked = false
  scene.opts = request
  forgetLast(scene)
  // those who fight first come first
  const everybody = [...own.entries(), ...request.foeTeam.entries()].toSorted(([a], [b]) => a - b)
  await atMost(PATIENCE, Promise.allSettled(everybody.map(([, { id }]) => loadSpeciesModel(id, 'now'))))
  await shapeAhead([...own, ...request.foeTeam])
  await buildSurroundings(scene, request)
  readyEffects(scene, request.indoor ?? false)
  scene.b = createState(scene, request)
  for (const { id } of request.foeTeam) game.save.dex[id] ??= 1
  castPeople(scene, request)
  await nextFrame()
  return scene.b
}

/** A battle that broke off may have left something. */
function forgetLast(scene: BattleScene): void {
  for (const uid of [...scene.models.keys()]) scene.removeModel(uid)
  scene.trainers = []
  scene.menuEl = scene.logEl = scene.actEl = null
}

export async function atMost(ms: number, work: Promise<unknown>): Promise<void> {
  await Promise.race([work, wait(ms)])
}

async function buildSurroundings(scene: BattleScene, request: BattleRequest): Promise<void> {
  const { current, player } = scene.game.world
  const { indoor = false, region = 0, online, exhibition, raidShare } = request
  const onTheSpot = !indoor && current?.type === 'region' && player && !online && !exhibition && !raidShare
  if (onTheSpot) buildWorldStage(scene, request)
  else await scene.buildStage(region, indoor)
}

function createState({ game }: BattleScene, request: BattleRequest): BattleState {
  const { save, world, rng } = game
  const { kind, format, pair, canRun, canCatch, indoor = false, online, noXp } = request
  const { foeTeam, ai = 0, trainerName = '', items = {}, foeStar = false } = request
  const { playerTeam: team = save.team, playerBag: bag = save.bag } = request
  return createBattle({
    rng,
    kind,
    ...(format && { format }),
    ...(canRun !== undefined && { canRun }),
    ...(canCatch !== undefined && { canCatch }),
    ...(noXp && { noXp }),
    pvp: online !== undefined,
    night: game.isNight(),
    dark: indoor,
    weather: indoor ? null : world.weather,
    starUnlocked: save.badges >= 1,
    cheat: online ? null : battleFlags(save),
    // a list of its own: whoever is caught joins the saved one before the battle is over
    player: { team: [...team], bag, name: save.player.name },
    foe: {
      team: foeTeam,
      ai,
      trainer: kind === 'trainer',
      name: pair && format === 'double' ? twoOf(trainerName) : trainerName,
      items: { ...items },
      star: foeStar,
    },
  })
}

function castPeople(scene: BattleScene, request: BattleRequest): void {
  const { player } = scene.game.save
  scene.playerCh = seatedPlayer(scene) ?? scene.spawnTrainer(safeLook(player.look), 0, player.name)
  scene.foeCh = null
  const { kind, allyLook, allyName = '', trainerName = '', format, pair } = request
  if (allyLook) standBeside(scene, scene.spawnTrainer(allyLook, 0, allyName), ALLY_AT)
  if (kind !== 'trainer') return
  const look = request.trainerLook ?? lookForRole('trainer', trainerName)
  scene.foeCh = scene.spawnTrainer(look, 1, trainerName)
  if (!pair || format !== 'double') return
  // a pair looks like the sister; beside her stands the brother
  const brother = trainerName.split(' & ').find(name => profileFor(name).sex === 'm')
  const { role } = request.trainerLookDef ?? {}
  const partnerLook = role && brother ? lookForRole(role, brother) : look
  standBeside(scene, scene.spawnTrainer(partnerLook, 1, trainerName), PARTNER_AT)
}

/** Whoever rides or swims stays in the saddle, whatever happens. */
function seatedPlayer({ mounted, game }: BattleScene): Actor | null {
  const { player } = game.world
  if (!mounted || !player) return null
  const stay = () => {}
  return { root: player.root, play: stay, hold: stay, setTalking: stay }
}

function standBeside(scene: BattleScene, { root }: Actor, [dx, dz]: readonly [number, number]): void {
  const { position } = root
  position.x += dx
  position.z += dz
  position.y = scene.floorAt(position.x, position.z)
}

/** Places the side's first creatures. */
export function lineUp(scene: BattleScene, side: SideIndex): StageModel[] {
  return activeList(scene.b, side).map(({ slot, m }) => scene.spawnModel(m, side, slot, false))
}
