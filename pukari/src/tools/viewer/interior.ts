/** The inside of a building. */
import { globalUniforms } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import type { InteriorKind } from '../../logic/layout.ts'
import { newSave } from '../../logic/save.ts'
import { buildInterior, lightInterior } from '../../world/interiors.ts'
import { buildPuzzleView } from '../../world/puzzle-view.ts'
import type { Stage } from './stage.ts'

/**
 * The inside of a building, with its puzzle: `kind` names it and `region` its place. With `solved` the player has
 * opened every gate.
 */
export function showInterior(stage: Stage, query: URLSearchParams): void {
  const { scene, camera, sky, moving, info, renderer } = stage
  const kind = (query.get('kind') ?? 'house') as InteriorKind
  const region = Number(query.get('region') ?? 0)
  const solved = query.has('solved')
  // The time falls back to minute 600, which is 10:00.
  const save = { ...newSave(), worldTime: Number(query.get('time') ?? 600) }
  if (solved)
    Object.assign(save, { league: 4, puzzles: { [`gym:${region}`]: true }, flags: { firstQuest: true } })

  const began = performance.now()
  const interior = buildInterior(kind, region, save)
  const title = `${kind} ${region} build ${Math.round(performance.now() - began)}ms`
  lightInterior(interior, sky.sun.castShadow)
  scene.add(interior.group)
  // In Three.js an invisible light doesn't shine, so this leaves the room to its own lights.
  // `castShadow` on the sun is a separate flag, which was passed on above.
  for (const part of [sky.dome, sky.stars, sky.clouds, sky.hemi, sky.sun]) part.visible = false
  const air = interior.dark ? 0x0a0e18 : 0x2a2f3a
  scene.background = new THREE.Color(air)
  // The fog has the colour of the background, so distant parts of a dark room fade into it.
  scene.fog = interior.dark ? new THREE.Fog(air, 8, 34) : null
  stage.grade = 'indoor'

  const { puzzleArea, w, d, h } = interior
  // Rises by one every four regions: 0 to 3 give 0, 4 to 7 give 1, and 16 gives 4.
  const difficulty = Math.floor(region / 4)
  const puzzle = puzzleArea && buildPuzzleView(puzzleArea, 0, { seed: puzzleArea.key, difficulty, solved })
  if (puzzle) scene.add(puzzle.group)
  // A camera given in the query is left as it is. Otherwise a room with `d` of 10 is seen from z
  // 4.5 towards z -1.5.
  if (!query.has('cam')) {
    camera.position.set(0.2 * w, 0.9 * h, d / 2 - 0.5)
    camera.lookAt(0, 0.2 * h, -0.15 * d)
  }
  // The puzzle gets the time since the last frame, the room's animators the running total. The
  // build time in the title was measured once; the counts are read anew each frame.
  moving.push(dt => {
    puzzle?.update(dt)
    for (const animate of interior.animators) animate(globalUniforms.uTime.value)
    const { calls, tris } = renderer.stats
    info.textContent = `${title}\ncalls ${calls} tris ${tris}`
  })
}
