/** A puzzle that is played in place: what it looks like, where one can't walk, and what the player's actions do. */

import type { Palette } from '../data/land-colours.ts'
import { envMaterial } from '../engine/materials.ts'
import { THREE } from '../engine/three.ts'
import { generatePuzzle, isSolved, type Puzzle } from '../logic/puzzles.ts'
import { blocks } from './puzzle-view/blocks.ts'
import { hedges } from './puzzle-view/hedges.ts'
import { lanterns } from './puzzle-view/lanterns.ts'
import { mirrors } from './puzzle-view/mirrors.ts'
import { addPlatform, addPosts, addSeal, platformHeight } from './puzzle-view/platform.ts'
import { runes } from './puzzle-view/runes.ts'
import { newSite, type Pieces, type Site } from './puzzle-view/site.ts'
import { arrangeSolved } from './puzzle-view/solved.ts'
import { steps } from './puzzle-view/steps.ts'
import type { PuzzleArea, PuzzleResult, PuzzleView } from './types.ts'

export interface PuzzleOptions {
  /** The same seed makes the same puzzle. */
  seed: string | number
  /** 0 to 3. */
  difficulty?: number
  /** Solved on an earlier visit. */
  solved?: boolean
  palette?: Partial<Palette>
}

/** Room between the player's middle and what stands in the way, in metres. */
const BODY = 0.35

/** `y` is the height of the ground under the middle. */
export function buildPuzzleView(
  area: PuzzleArea,
  y: number,
  { seed, difficulty = 0, solved = false, palette = {} }: PuzzleOptions,
): PuzzleView {
  const state = generatePuzzle(area.kind, seed, difficulty)
  if (solved) arrangeSolved(state)

  const site = newSite(area, palette)
  const { group, fixed, blockers } = site
  const pieces = furnish(site, state)
  const { size } = pieces
  addPlatform(site, size, area.kind === 'ice' ? 0xcfe8f4 : 0xb8b0a0)
  // hedges reach the edge, and leave no room to pass a post beside them
  addPosts(site, area.kind === 'maze' ? size / 2 - 1.1 : size / 2 + 0.1)
  const seal = addSeal(site, size)
  const stone = fixed.build()
  const colours = stone.getAttribute('color').array
  for (let i = 0; i < colours.length; i++) colours[i] = colours[i]! * (area.light ?? 1)
  const body = new THREE.Mesh(stone, envMaterial())
  body.castShadow = true
  body.receiveShadow = true
  group.add(body)
  group.position.set(area.x, y, area.z)

  function showSolved(): void {
    seal.material.opacity = 0.95
    pieces.showSolved?.()
  }
  if (solved) showSolved()

  /** Sees whether the action has solved the puzzle. */
  function checked(result: PuzzleResult): PuzzleResult {
    if (!isSolved(state)) return result
    view.solved = true
    showSolved()
    return { sound: 'solve', solved: true }
  }

  let t = 0
  const view: PuzzleView = {
    area,
    key: area.key,
    kind: area.kind,
    state,
    solved,
    group,
    interact: site.interact,
    dynamicInteract: () => (view.solved ? [] : (pieces.dynamic?.() ?? [])),
    blocked(x, z) {
      if (blockers.some(blocker => Math.hypot(x - blocker.x, z - blocker.z) < blocker.r + BODY)) return true
      return pieces.blocked?.(x - area.x, z - area.z) ?? false
    },
    height: (x, z) => y + platformHeight(size, x - area.x, z - area.z),
    act(entry, player) {
      if (entry.act === 'look') return { text: 'Auf der Säule sind Punkte eingemeißelt.' }
      if (view.solved) return { text: 'Das Rätsel ist bereits gelöst.' }
      return checked(pieces.act?.(entry, player.x - area.x, player.z - area.z) ?? {})
    },
    step(x, z) {
      if (view.solved) return
      const result = pieces.step?.(x - area.x, z - area.z)
      return result && checked(result)
    },
    update(dt) {
      t += dt
      seal.rotation.z += (view.solved ? 2 : 0.3) * dt
      pieces.update?.(dt, t)
    },
  }
  return view
}

function furnish(site: Site, state: Puzzle): Pieces {
  switch (state.kind) {
    case 'plates':
    case 'ice':
      return blocks(site, state)
    case 'switches':
      return lanterns(site, state)
    case 'order':
      return steps(site, state)
    case 'runes':
      return runes(site, state)
    case 'crystals':
      return mirrors(site, state)
    case 'maze':
      return hedges(site, state)
  }
}
