/** A town full of people and creatures. */
import { SPECIES_IDS } from '../../data/species.ts'
import { createCharacter, lookForRole } from '../../engine/characters.ts'
import { createCreature, displayScale } from '../../engine/creatures.ts'
import { buildLayout, footingAt, type Layout } from '../../logic/layout.ts'
import { showMap } from './map.ts'
import { arrival, type Stage } from './stage.ts'
// who comes from model files
import '../../engine/models.ts'
import '../../engine/nimbrel.ts'

const PACE = { people: 1.4, creatures: 2 }

/**
 * A region whose plaza is full of life: `people` and `creatures` say how many walk there. With `tour` the camera looks
 * around from all over the plaza, and the info says what the figures cost.
 */
export async function showTown(stage: Stage, query: URLSearchParams): Promise<void> {
  const people = Number(query.get('people') ?? 16)
  const creatures = Number(query.get('creatures') ?? 6)
  await showMap(stage, query)
  const L = buildLayout(Number(query.get('region') ?? 0))
  const { plaza } = L

  const walkers = [
    ...Array.from({ length: people }, (_, i) => {
      const resident = L.npcs[i]
      const look = resident ? lookForRole(resident.role, resident.name) : lookForRole('trainer', `Gast ${i}`)
      const figure = createCharacter(look, { outline: true })
      const walks = i % 2 === 0
      if (walks) figure.setLocomotion(PACE.people)
      else if (i % 4 === 1) figure.setTalking(true)
      return {
        figure,
        speed: walks ? PACE.people : 0,
        angle: (2 * Math.PI * i) / people,
        away: 5 + (i % 3) * 3.5,
      }
    }),
    ...Array.from({ length: creatures }, (_, i) => {
      // from all over the dex, with and without model files
      const id = SPECIES_IDS[(i * 53 + 7) % SPECIES_IDS.length]!
      const figure = createCreature(id)
      figure.root.scale.setScalar(displayScale(id, 'world'))
      figure.setMoving(PACE.creatures)
      return { figure, speed: PACE.creatures, angle: 2.4 * i, away: plaza.r + 2 + 2 * i }
    }),
  ]
  for (const { figure } of walkers) stage.scene.add(figure.root)

  const step = (dt: number) => {
    for (const walker of walkers) {
      const { figure, speed, away } = walker
      walker.angle += (speed * dt) / away
      const x = plaza.x + Math.cos(walker.angle) * away
      const z = plaza.z + Math.sin(walker.angle) * away
      figure.root.position.set(x, footingAt(L, x, z), z)
      figure.root.rotation.y = -walker.angle
      figure.update(dt)
    }
  }
  if (!query.has('tour')) {
    stage.moving.push(step)
    return
  }
  await Promise.all(walkers.map(({ figure }) => arrival(figure)))
  const { calls, tris } = dearestView(
    stage,
    L,
    step,
    walkers.map(({ figure }) => figure.root),
  )
  // the quickest of many rounds: others may be working beside us
  const rounds = Array.from({ length: 40 }, () => {
    const began = performance.now()
    for (let i = 0; i < 25; i++) for (const { figure } of walkers) figure.update(1 / 60)
    return (performance.now() - began) / 25
  })
  const text = `figures calls ${calls} tris ${tris} ms ${Math.min(...rounds).toFixed(2)}`
  stage.moving.push(() => {
    stage.info.textContent += `\n${text}`
  })
}

/** The most calls and triangles that the figures add to any view from the plaza. */
function dearestView(
  { scene, camera, renderer, moving }: Stage,
  L: Layout,
  step: (dt: number) => void,
  figures: readonly THREE.Object3D[],
): { calls: number; tris: number } {
  const { plaza } = L
  const most = { calls: 0, tris: 0 }
  const count = (visible: boolean) => {
    for (const figure of figures) figure.visible = visible
    renderer.render(scene, camera)
    return { ...renderer.stats }
  }
  for (const away of [0, 0.5, 0.95]) {
    for (let angle = 0; angle < 2 * Math.PI; angle += Math.PI / 4) {
      const x = plaza.x + Math.cos(angle) * away * plaza.r
      const z = plaza.z + Math.sin(angle) * away * plaza.r
      const y = footingAt(L, x, z) + 1.7
      // outwards from the middle, else across the plaza
      const ahead = away === 0 ? 10 : -10
      camera.position.set(x, y, z)
      camera.lookAt(x + Math.cos(angle) * ahead, y - 0.8, z + Math.sin(angle) * ahead)
      step(0.5)
      for (const move of moving) move(0)
      const [full, bare] = [count(true), count(false)]
      most.calls = Math.max(most.calls, full.calls - bare.calls)
      most.tris = Math.max(most.tris, full.tris - bare.tris)
    }
  }
  for (const figure of figures) figure.visible = true
  return most
}
