/** A puzzle. */
import type { PuzzleKind } from '../../data/regions.ts'
import { buildPuzzleView } from '../../world/puzzle-view.ts'
import { layGround, type Stage } from './stage.ts'

/** A puzzle in the open: `kind`, the `seed` that makes it, its `difficulty` of 0 to 3, and whether it is `solved`. */
export function showPuzzle({ scene, camera, moving }: Stage, query: URLSearchParams): void {
  const kind = (query.get('kind') ?? 'plates') as PuzzleKind
  const seed = query.get('seed') ?? 'region:0'
  const difficulty = Number(query.get('difficulty') ?? 0)
  const area = { x: 0, z: 0, kind, key: seed }
  const view = buildPuzzleView(area, 0, { seed, difficulty, solved: query.has('solved') })
  layGround(scene)
  scene.add(view.group)
  moving.push(view.update)
  if (query.has('cam')) return
  camera.position.set(0, 10, 15)
  camera.lookAt(0, 0, 0)
}
