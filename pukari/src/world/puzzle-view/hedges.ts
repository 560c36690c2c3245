/** A maze of hedges with a golden orb at its end. */
import { Builder, matrix } from '../../engine/geometry.ts'
import { foliageMaterial, glowMaterial } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import { hedgeGeometry, Plant } from '../../engine/vegetation.ts'
import type { Cell, MazePuzzle } from '../../logic/puzzles.ts'
import { addTiles } from './platform.ts'
import { add, blockCircle, cellCentre, halos, orb, type Pieces, type Site, thingAt } from './site.ts'

const CELL = 2.2
const GREEN = 0x3f7a3a
const LENGTH = CELL + 0.4
const THICK = 0.5
const HEIGHT = 1.9
/** How close one gets to a hedge, in metres. */
const KEEP = 0.55

interface Hedge {
  x: number
  z: number
  /** Half of what it keeps the player out of. */
  halfX: number
  halfZ: number
}

export function hedges(site: Site, state: MazePuzzle): Pieces {
  const { w, h } = state
  const centre = (cell: Readonly<Cell>) => cellCentre(w, h, cell, CELL)
  addTiles(site, w, h, CELL, 0xad9a6e)
  const rows = hedgesOf(state, centre)
  const shapes = [1, 2, 3].map(seed => hedgeGeometry(LENGTH, HEIGHT, THICK, GREEN, seed))
  const green = new Plant()
  for (const [i, { x, z, halfX, halfZ }] of rows.entries()) {
    const turn = halfX > halfZ ? 0 : Math.PI / 2
    green.graft(shapes[i % shapes.length]!, matrix(x, 0, z, 0, i % 2 ? turn : turn + Math.PI))
    if (i % 3 === 0)
      site.fixed.sphere(0.07, i % 2 ? 0xffffff : 0xf7a8c0, x + 0.2, HEIGHT + 0.1, z + 0.1, 1, 1, 1, 6)
  }

  for (const shape of shapes) shape.dispose()
  const body = add(site, new THREE.Mesh(green.build(), foliageMaterial({ sway: 0 })))
  body.castShadow = true
  body.receiveShadow = true

  add(site, new THREE.Mesh(leaves(state, centre), glowMaterial(0xc8ff7a, 0.85)))
  halos(
    site,
    state.glow.map(cell => [centre(cell)[0], HEIGHT, centre(cell)[1]]),
    2.2,
    0x4a6a20,
  )
  const [x, z] = centre(state.goal)
  halos(site, [[x, 1.4, z]], 3, 0x7a5a20)
  const seal = add(site, orb(0.35, 0xffe08a, 0.9), x, 1.35, z)
  site.fixed.cyl(0.5, 0.6, 1, 0xd8d0c0, x, 0.5, z, 16, { shade: 0.2 })
  blockCircle(site, x, z, 0.35)
  site.interact.push(
    thingAt(site, x, z, { id: 'pz:goal', act: 'goal', r: 1.3, label: 'Siegelkugel', prompt: 'Berühren' }),
  )

  return {
    size: (w + 1) * CELL,
    act() {
      state.solved = true
      return { sound: 'solve' }
    },
    blocked: (px, pz) =>
      rows.some(({ x, z, halfX, halfZ }) => Math.abs(px - x) < halfX && Math.abs(pz - z) < halfZ),
    update(_, t) {
      seal.position.y = 1.35 + 0.1 * Math.sin(2 * t)
    },
    showSolved: () => seal.scale.setScalar(1.6),
  }
}

/** On every closed side of every cell, but not across the way in. */
function hedgesOf({ w, h, walls, start }: MazePuzzle, centre: (cell: Cell) => [number, number]): Hedge[] {
  const rows: Hedge[] = []
  const half = CELL / 2
  const along = LENGTH / 2 + KEEP
  const across = THICK / 2 + KEEP
  for (let j = 0; j < h; j++) {
    for (let i = 0; i < w; i++) {
      const [x, z] = centre([i, j])
      const closed = walls[`${i},${j}`]!
      const isStart = i === start[0] && j === start[1]
      if (closed.n) rows.push({ x, z: z - half, halfX: along, halfZ: across })
      if (closed.w) rows.push({ x: x - half, z, halfX: across, halfZ: along })
      if (j === h - 1 && closed.s && !isStart) rows.push({ x, z: z + half, halfX: along, halfZ: across })
      if (i === w - 1 && closed.e) rows.push({ x: x + half, z, halfX: across, halfZ: along })
    }
  }
  return rows
}

/** One over every junction of the right way, on the side where it goes on. */
function leaves({ glow, path }: MazePuzzle, centre: (cell: Cell) => [number, number]): THREE.BufferGeometry {
  const b = new Builder()
  for (const cell of glow) {
    const [x, z] = centre(cell)
    const next = path[path.findIndex(([i, j]) => i === cell[0] && j === cell[1]) + 1] ?? cell
    const [dx, dz] = [next[0] - cell[0], next[1] - cell[1]]
    const leaf = new THREE.SphereGeometry(0.22, 14, 8).scale(1, 0.4, 1.6)
    b.add(leaf, null, matrix(x + 0.4 * dx, HEIGHT, z + 0.4 * dz, 0, Math.atan2(dx, dz)))
  }
  return b.empty ? new THREE.BufferGeometry() : b.build()
}
