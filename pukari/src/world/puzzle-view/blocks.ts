/** Boulders, or blocks of ice, that are pushed onto plates. */
import { Builder, hewn, matrix } from '../../engine/geometry.ts'
import { foliageMaterial } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import { mossBoulder } from '../../engine/vegetation.ts'
import { type Cell, type Dir, type PushPuzzle, pushBlock, resetPush } from '../../logic/puzzles.ts'
import { softBox } from '../interiors/soft-box.ts'
import type { PuzzleResult, PuzzleThing } from '../types.ts'
import { addTiles } from './platform.ts'
import { add, blockCircle, cellCentre, eased, type Pieces, type Site, thingAt } from './site.ts'

const CELL = 2
/** Half the side of the square that a block keeps the player out of. */
const HALF_BLOCK = 1.15

export function blocks(site: Site, state: PushPuzzle): Pieces {
  const { w, h } = state
  const ice = state.kind === 'ice'
  const size = (Math.max(w, h) + 1) * CELL
  const centre = (cell: Readonly<Cell>) => cellCentre(w, h, cell, CELL)

  addTiles(site, w, h, CELL, ice ? 0x98c4da : 0x968e7a)
  addRocks(site, state)
  addLever(site, size / 2 + 1.4)

  const disc = plateGeometry()
  const plates = state.plates.map(cell => {
    const material = new THREE.MeshLambertMaterial({
      color: ice ? 0x9fe0ff : 0x6a8a9a,
      emissive: 0x2a6080,
      vertexColors: true,
    })
    const [x, z] = centre(cell)
    const plate = add(site, new THREE.Mesh(disc, material), x, 0.2, z)
    plate.receiveShadow = true
    return plate
  })

  const geometry = ice ? iceGeometry() : mossBoulder(0.95, site.palette.rock ?? 0x8a8f86, 0x6a9a4a)
  const material = ice
    ? new THREE.MeshPhongMaterial({
        vertexColors: true,
        shininess: 90,
        specular: 0xffffff,
        transparent: true,
        opacity: 0.88,
      })
    : foliageMaterial({ sway: 0 })
  const bodies = state.blocks.map(cell => {
    const [x, z] = centre(cell)
    const body = add(site, new THREE.Mesh(geometry, material), x, ice ? 0.9 : 0.85, z)
    body.castShadow = true
    return body
  })

  function showPlates(): void {
    for (const [i, [x, y]] of state.plates.entries()) {
      const held = state.blocks.some(([bx, by]) => bx === x && by === y)
      plates[i]!.material.emissiveIntensity = held ? 1 : 0.3
    }
  }
  showPlates()

  function push(idx: number, x: number, z: number): PuzzleResult {
    const [bx, bz] = centre(state.blocks[idx]!)
    if (!pushBlock(state, idx, directionOf(bx - x, bz - z))) {
      return { sound: 'error', text: 'Der Stein bewegt sich nicht – dahinter ist etwas im Weg.' }
    }
    showPlates()
    return { sound: 'push' }
  }

  return {
    size,
    act(entry, x, z) {
      if (entry.act === 'push') return push(entry.idx!, x, z)
      resetPush(state)
      showPlates()
      return { sound: 'puzzle', text: 'Alles wurde in die Ausgangslage zurückgesetzt.' }
    },
    dynamic: (): PuzzleThing[] =>
      state.blocks.map((cell, idx) =>
        thingAt(site, ...centre(cell), {
          id: `pz:block${idx}`,
          act: 'push',
          idx,
          r: 2,
          label: ice ? 'Eisblock' : 'Moosfindling',
          prompt: 'Schieben',
        }),
      ),
    blocked: (x, z) =>
      state.blocks.some(cell => {
        const [bx, bz] = centre(cell)
        return Math.abs(x - bx) < HALF_BLOCK && Math.abs(z - bz) < HALF_BLOCK
      }),
    update(dt) {
      for (const [i, { position }] of bodies.entries()) {
        const [x, z] = centre(state.blocks[i]!)
        const rate = ice ? 6 : 10
        position.x = eased(position.x, x, rate, dt)
        position.z = eased(position.z, z, rate, dt)
      }
    },
    showSolved() {
      for (const { material } of plates) material.emissiveIntensity = 1
    },
  }
}

/** From the player towards the block. */
function directionOf(dx: number, dz: number): Dir {
  if (Math.abs(dx) > Math.abs(dz)) return dx > 0 ? 'e' : 'w'
  return dz > 0 ? 's' : 'n'
}

/** Rocks that nothing moves. */
function addRocks(site: Site, { w, h, walls }: PushPuzzle): void {
  for (const key of walls) {
    const [i, j] = key.split(',').map(Number) as Cell
    if (i < 0 || i >= w || j < 0 || j >= h) continue
    const [x, z] = cellCentre(w, h, [i, j], CELL)
    const rock = hewn(new THREE.IcosahedronGeometry(0.92, 3), 0.92, 0.28, 7 * i + j)
    site.fixed.add(rock, site.palette.rock ?? 0x8a8f86, matrix(x, 0.7, z, 0, i + j, 0, 1, 1.1, 1), {
      shade: 0.3,
    })
    blockCircle(site, x, z, 0.9)
  }
}

function addLever(site: Site, x: number): void {
  const { fixed } = site
  fixed.box(0.6, 0.5, 0.6, 0x5a5d66, x, 0.25, 0)
  fixed.box(0.5, 0.04, 0.16, 0xf5cd77, x, 0.51, 0)
  fixed.add(new THREE.CylinderGeometry(0.07, 0.07, 1.2, 8), 0x8a6444, matrix(x, 0.9, 0))
  fixed.sphere(0.15, 0xd84a3a, x, 1.5, 0, 1, 1, 1, 14)
  blockCircle(site, x, 0, 0.5)
  site.interact.push(
    thingAt(site, x, 0, {
      id: 'pz:lever',
      act: 'reset',
      r: 1.5,
      label: 'Rücksetzhebel',
      prompt: 'Zurücksetzen',
    }),
  )
}

/** A disc with a ring and a square in it, the place for one block. */
function plateGeometry(): THREE.BufferGeometry {
  const b = new Builder()
    .cyl(0.85, 0.9, 0.1, 0x98a0a8, 0, 0, 0, 32)
    .cyl(0.72, 0.72, 0.02, 0xc4ccd2, 0, 0.05, 0, 32)
    .cyl(0.6, 0.6, 0.02, 0x808c94, 0, 0.056, 0, 32)
  b.add(new THREE.BoxGeometry(0.56, 0.02, 0.56), 0xd8e0e4, matrix(0, 0.062, 0, 0, Math.PI / 4))
  return b.build()
}

function iceGeometry(): THREE.BufferGeometry {
  const b = new Builder().add(softBox(1.5, 1.5, 1.5, 0.12), 0xcff0ff)
  // veins of frost on its faces
  for (let i = 0; i < 6; i++) {
    const face = matrix(0, 0, 0, i > 3 ? (i - 4.5) * Math.PI : 0, i < 4 ? (i * Math.PI) / 2 : 0)
    for (let k = 0; k < 3; k++) {
      const vein = new THREE.BoxGeometry(0.5 + 0.2 * k, 0.035, 0.01)
      b.add(vein, 0xffffff, matrix(0.2 * (k - 1), 0.35 * (k - 1), 0.752, 0, 0, 0.7).premultiply(face))
    }
  }
  return b.build()
}
