/**
 * A battle on its own stage, with the stand-in's team. `region`, `night` (0 to 1), `weather`, `format`, `indoor`
 * and `trainer` set the scene, `raid` sends today's giant; `menu` shows nothing but plates and the menu of actions.
 */
import type { SpeciesId } from '../../data/species.ts'
import { lookForRole } from '../../engine/characters.ts'
import { Renderer } from '../../engine/renderer.ts'
import { Sky } from '../../engine/sky.ts'
import { THREE } from '../../engine/three.ts'
import { type BattleGame, type BattleRequest, BattleScene } from '../../game/battle-scene.ts'
import { createBattle } from '../../logic/battle.ts'
import { healMonster, makeMonster } from '../../logic/monster.ts'
import { makeBoss, makeHelper, raidOf } from '../../logic/raid.ts'
import type { StandIn } from './stand-in.ts'

export function showBattle(game: StandIn, query: URLSearchParams) {
  const renderer = new Renderer(game.renderer.canvas, query.get('profile') ?? 'medium')
  const sky = new Sky(new THREE.Scene(), renderer.profile)
  sky.night = Number(query.get('night') ?? 0)
  const scene = new BattleScene({
    ...game,
    quality: renderer.profile,
    renderer,
    sky,
    world: { ...game.world, current: null, weather: query.get('weather') },
  } as unknown as BattleGame)
  ;(globalThis as { __battle?: BattleScene }).__battle = scene
  // Three.js uses a new aspect only after `updateProjectionMatrix`. The handler is set before
  // `resize` is first called.
  renderer.onResize = (width, height) => {
    scene.camera.aspect = width / height
    scene.camera.updateProjectionMatrix()
  }
  renderer.resize()

  for (const m of game.save.team) healMonster(m)
  const request = requestFrom(game, query)
  if (query.has('menu')) showMenu(scene, request)
  else {
    // Not awaited, since the page starts its frames only once this function has returned, and the
    // battle needs those frames to advance.
    scene.run(request).then(
      ({ outcome }) => game.ui.toast(outcome, '🏁'),
      error => console.error(error),
    )
  }
  return {
    update(dt: number): void {
      scene.update(dt)
      if (scene.active) renderer.render(scene.scene, scene.camera, 'battle')
    },
  }
}

function requestFrom(game: StandIn, query: URLSearchParams): BattleRequest {
  if (query.has('raid')) return raidRequest(game, Number(query.get('region') ?? 0))
  const { rng } = game
  const double = query.get('format') === 'double'
  // A comma-separated list of species ids, taken as they are: spaces aren't trimmed and ids aren't
  // checked.
  const foes = (query.get('foes') ?? (double ? 'gezeitenlon,samenling' : 'gezeitenlon')).split(',')
  const level = Number(query.get('level') ?? 24)
  const trainer = query.get('trainer')
  // Without a trainer's name the spread below adds nothing and the battle is a wild one. `trainer`
  // without a value counts as no name.
  return {
    kind: trainer ? 'trainer' : 'wild',
    foeTeam: foes.map(id => makeMonster(id as SpeciesId, level, rng)),
    format: double ? 'double' : 'single',
    region: Number(query.get('region') ?? 0),
    indoor: query.has('indoor'),
    pair: double,
    ...(trainer && {
      trainerName: trainer,
      trainerTitle: 'Leiterin',
      trainerLook: lookForRole('leader', trainer),
      reward: 1200,
      defeatText: 'Was für ein Kampf!',
    }),
  }
}

/**
 * The helper is put second: a team of A, B, C becomes A, helper, B, C, against a single boss. The
 * save's team must hold at least one monster.
 */
function raidRequest({ save, rng }: StandIn, region: number): BattleRequest {
  const raid = raidOf(save, region)
  const { name, m } = makeHelper(raid, save, rng)
  const [first, ...others] = save.team
  return {
    kind: 'wild',
    format: 'double',
    foeTeam: [makeBoss(raid, rng)],
    playerTeam: [first!, m, ...others],
    region,
    canRun: true,
    canCatch: false,
    exhibition: true,
    allyName: name,
    allyLook: lookForRole('trainer', name),
  }
}

/**
 * Takes the place of `scene.run`: it fills in the request and the battle state itself, then builds
 * the HUD and asks for the first action. The promise of that choice is dropped, so picking an
 * action plays no turn.
 */
function showMenu(scene: BattleScene, request: BattleRequest): void {
  const { save, rng } = scene.game
  scene.opts = request
  scene.b = createBattle({
    rng,
    kind: request.kind,
    format: request.format ?? 'single',
    starUnlocked: true,
    player: { team: save.team, bag: save.bag },
    foe: { team: request.foeTeam },
  })
  scene.buildHUD()
  void scene.chooseAction(0, true)
}
