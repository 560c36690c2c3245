/** Creatures side by side. */
import { SPECIES_IDS } from '../../data/species.ts'
import { createCreature, displayScale } from '../../engine/creatures.ts'
import { arrival, layGround, type Stage } from './stage.ts'
// who comes from model files
import '../../engine/models.ts'

const COLUMNS = 6

/** `count` creatures in the order of the dex, from index `start` on. */
export async function showCreatures(
  { scene, camera, moving, info }: Stage,
  query: URLSearchParams,
): Promise<void> {
  const start = Number(query.get('start') ?? 0)
  const count = Number(query.get('count') ?? 24)
  layGround(scene)
  const creatures = SPECIES_IDS.slice(start, start + count).map((id, i) => {
    const creature = createCreature(id)
    creature.root.scale.setScalar(0.8 * displayScale(id, 'battle'))
    creature.root.position.set(((i % COLUMNS) - 2.5) * 3.2, 0, -Math.floor(i / COLUMNS) * 3.6)
    scene.add(creature.root)
    moving.push(dt => creature.update(dt))
    return creature
  })
  camera.position.set(0, 9, 12)
  camera.lookAt(0, 0.5, -5)
  info.textContent = `Pukaris ${start}–${start + count - 1}`
  await Promise.all(creatures.map(arrival))
}
