import { SPECIES_IDS } from '../../data/species.ts'
import { createCharacter, lookForRole } from '../../engine/characters.ts'
import { createCreature, displayScale } from '../../engine/creatures.ts'
import { buildLayout, footingAt } from '../../logic/layout.ts'
import { showMap } from './map.ts'
import type { Stage } from './stage.ts'
// who comes from model files
import '../../engine/models.ts'
import '../../engine/nimbrel.ts'

const PACE = { people: 1.4, creatures: 2 }

/** A region whose plaza is full of life: `people` and `creatures` say how many walk there. */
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

  let cost = 0
  stage.moving.push(dt => {
    for (const walker of walkers) {
      const { figure, speed, away } = walker
      walker.angle += (speed * dt) / away
      const x = plaza.x + Math.cos(walker.angle) * away
      const z = plaza.z + Math.sin(walker.angle) * away
      figure.root.position.set(x, footingAt(L, x, z), z)
      figure.root.rotation.y = -walker.angle
    }
    const began = performance.now()
    for (const { figure } of walkers) figure.update(dt)
    // a mean that follows slowly, since the clock is coarse
    cost += 0.02 * (performance.now() - began - cost)
    stage.info.textContent += `\nfigures ${cost.toFixed(2)} ms`
  })
}
