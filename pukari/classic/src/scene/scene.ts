/** Shows the game as it is: where the player stands, who follows, who fights. Nobody has to tell it. */
import { STAGE } from '../data/places.ts'
import { first } from '../rules/creature.ts'
import type { Tree } from '../rules/forest.ts'
import type { Controls } from '../save/controls.ts'
import { $ } from '../shell.ts'
import type { Game } from '../state.ts'
import { caveHall } from './hall.ts'
import { land } from './land.ts'
import { hero as heroInView } from './sketch.ts'
import { Stage } from './stage.ts'
import { THREE } from './three.ts'
import { Follower, Hero } from './walkers.ts'

const FIELD = { sky: 0x83b7d4, fog: 0xb4e1e7, density: 0.009, sun: 1.12 * 1.8, air: 0.85 * 1.8 }
const CAVE = { sky: 0x151b33, fog: 0x263149, density: 0.014, sun: 0.5, air: 1.5 }

/** From the player to the camera, and how far north of the player it looks. */
const VIEWS = {
  follow: { offset: new THREE.Vector3(6.5, 9, 11), ahead: 4 },
  classic: { offset: new THREE.Vector3(12, 19, 18), ahead: 3.5 },
}
/** A narrow picture shows what lies beside and before the player only from above. */
const UPRIGHT_VIEWS = {
  follow: { offset: new THREE.Vector3(-3, 20, 17.5), ahead: -2 },
  classic: { offset: new THREE.Vector3(-4, 27, 23.5), ahead: -2 },
}
const BATTLE_VIEW = new THREE.Vector3(STAGE.x + 11, 9, STAGE.z + 17)

/** A step further away, from where the camera comes closer. */
const BATTLE_ENTRANCE = new THREE.Vector3(STAGE.x + 20, 14, STAGE.z + 24)

export interface Scene {
  /** `time` and `dt` in seconds. */
  draw(game: Game, time: number, dt: number): void
}

export function createScene(forest: readonly Tree[]): Scene {
  const scene = new THREE.Scene()
  const sky = new THREE.Color()
  const fog = new THREE.FogExp2(FIELD.fog, FIELD.density)
  scene.background = sky
  scene.fog = fog

  const renderer = new THREE.WebGLRenderer({ antialias: true, powerPreference: 'high-performance' })
  renderer.toneMapping = THREE.ACESFilmicToneMapping
  renderer.toneMappingExposure = 0.8
  renderer.shadowMap.enabled = true
  // only the land casts shadows, and it stands still
  renderer.shadowMap.autoUpdate = false
  renderer.shadowMap.needsUpdate = true
  renderer.domElement.addEventListener('webglcontextrestored', () => {
    renderer.shadowMap.needsUpdate = true
  })
  document.body.prepend(renderer.domElement)

  const camera = new THREE.PerspectiveCamera(57, 1, 0.5, 190)
  const air = new THREE.HemisphereLight(0xe9f9ff, 0x7b9864)
  const sun = new THREE.DirectionalLight(0xfff3d3)
  sun.position.set(28, 46, 20)
  sun.castShadow = true
  sun.shadow.mapSize.set(2048, 2048)
  sun.shadow.normalBias = 0.1
  Object.assign(sun.shadow.camera, { left: -75, right: 75, top: 75, bottom: -75, far: 160 })

  const country = land(forest)
  const hall = caveHall()
  const stage = new Stage()
  const hero = new Hero()
  const follower = new Follower()
  scene.add(air, sun, country.root, hall.root, stage.root, hero.root, follower.root)

  /** Share of the picture, from above, that no panel covers. */
  let uncovered = 1

  /** Brings the middle of the view into the uncovered part, and as close as the fighters fit into it. */
  function frame(share: number): void {
    if (Math.abs(share - uncovered) < 0.001) return
    uncovered = share
    if (share === 1) {
      camera.zoom = 1
      camera.clearViewOffset()
      return
    }
    camera.zoom = Math.min(1.6, Math.max(0.8, Math.min(3.6 * share, 2.1 * camera.aspect)))
    const covered = ((1 - share) * innerHeight) / 2
    camera.setViewOffset(innerWidth, innerHeight, 0, covered, innerWidth, innerHeight)
  }

  let isPlaced = false
  const goal = new THREE.Vector3()

  function resize(): void {
    camera.aspect = innerWidth / innerHeight
    camera.updateProjectionMatrix()
    renderer.setSize(innerWidth, innerHeight)
  }
  addEventListener('resize', resize)
  resize()

  function light({ cave, combat, booted, player }: Game): void {
    const mood = cave ? CAVE : FIELD
    sky.setHex(mood.sky)
    fog.color.setHex(mood.fog)
    fog.density = mood.density
    sun.intensity = mood.sun
    air.intensity = mood.air
    country.root.visible = !cave && !combat
    country.plates.visible = booted
    // those beside the camera would cover the view
    for (const plate of country.plates.children) plate.visible = plate.position.z < player.z + 2
    hall.root.visible = !!cave && !combat
    if (!cave) return
    hall.crystals.color.setHex(cave.crystals)
    hall.crystals.emissive.setHex(cave.crystals)
  }

  function look({ combat, player, controls }: Game, dt: number): void {
    if (combat) {
      if (camera.position.distanceTo(BATTLE_VIEW) > 40) camera.position.copy(BATTLE_ENTRANCE)
      camera.position.lerp(BATTLE_VIEW, Math.min(1, 4 * dt))
      camera.lookAt(STAGE.x, 1.5, STAGE.z)
      const share = $('card').getBoundingClientRect().top / innerHeight
      frame(uncovered + (share - uncovered) * Math.min(1, 6 * dt))
      return
    }
    frame(1)
    const { offset, ahead } = (camera.aspect < 1 ? UPRIGHT_VIEWS : VIEWS)[controls.camera]
    goal.set(player.x, 0, player.z).add(offset)
    // whoever comes from afar doesn't fly over the land
    const isFar = !isPlaced || camera.position.distanceTo(goal) > 40
    camera.position.lerp(goal, isFar ? 1 : Math.min(1, 3.5 * dt))
    camera.lookAt(player.x, 1.35, player.z - ahead)
    isPlaced = true
  }

  function openView({ combat, player }: Game): void {
    const { value } = heroInView
    if (combat) {
      value.setScalar(0)
      return
    }
    camera.updateMatrixWorld()
    value.set(player.x, 1.1, player.z).applyMatrix4(camera.matrixWorldInverse).negate()
    value.x /= value.z
    value.y /= value.z
  }

  return {
    draw(game, time, dt) {
      const { combat, player, save, controls } = game
      const ratio = pixelRatio(controls.graphics)
      if (renderer.getPixelRatio() !== ratio) renderer.setPixelRatio(ratio)
      light(game)
      stage.update(combat, first(save.team), time)
      hero.update(player)
      follower.update(save.team[0], player, time, dt)
      hero.root.visible = !combat
      if (combat) follower.root.visible = false
      look(game, dt)
      openView(game)
      renderer.render(scene, camera)
    },
  }
}

function pixelRatio(graphics: Controls['graphics']): number {
  if (graphics === 'performance') return 1
  if (graphics === 'quality') return Math.min(devicePixelRatio, 2)
  return Math.min(devicePixelRatio, matchMedia('(pointer: coarse)').matches ? 1.35 : 1.7)
}
