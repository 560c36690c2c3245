/** The puzzle of mirrors and a beam of light. */
import type { Rng } from '../../core/rng.ts'
import { type Cell, type Dir, type Grid, isInside, STEP, sameCell } from './grid.ts'
import { firstSubset } from './subsets.ts'

/** Mirrors to be turned until the beam of light hits the target. */
export interface CrystalPuzzle extends Grid {
  kind: 'crystals'
  /** Just outside the grid. */
  source: { x: number; y: number; dir: Dir }
  target: { x: number; y: number }
  /** First those that the beam needs, then those that only confuse. */
  mirrors: Mirror[]
  solved: boolean
}

export interface Mirror {
  x: number
  y: number
  o: Orientation
  /** The way it must stand. */
  solution?: Orientation
  decoy?: true
}

/** 0 stands like "/", 1 like "\". */
export type Orientation = 0 | 1

export interface Beam {
  hit: boolean
  /** Every cell that it enters, and the way it goes there. */
  cells: { x: number; y: number; dir: Dir }[]
  /** The first cell outside the grid, when it leaves it. */
  exit?: { x: number; y: number }
}

const REFLECTED: Readonly<Record<Orientation, Readonly<Record<Dir, Dir>>>> = {
  0: { e: 'n', n: 'e', w: 's', s: 'w' },
  1: { e: 's', s: 'e', w: 'n', n: 'w' },
}
const SIDE = 6
/** Mirrors on the beam's way, by difficulty. */
const BENDS = [2, 3, 4, 4]

export function makeCrystals(rng: Rng, difficulty: number): CrystalPuzzle {
  for (let attempt = 0; attempt < 300; attempt++) {
    const puzzle = layBeam(rng, BENDS[difficulty]!)
    if (puzzle && !traceBeam(puzzle).hit) return puzzle
  }
  return {
    kind: 'crystals',
    w: 3,
    h: 3,
    source: { x: -1, y: 1, dir: 'e' },
    target: { x: 1, y: 0 },
    mirrors: [{ x: 1, y: 1, o: 1, solution: 0 }],
    solved: false,
  }
}

/** Leads a beam through the grid, then turns all its mirrors away. Null when the beam gets in its own way. */
function layBeam(rng: Rng, bends: number): CrystalPuzzle | null {
  const grid = { w: SIDE, h: SIDE }
  const start: Cell = [0, rng.int(1, SIDE - 2)]
  const way = [start]
  const mirrors: Mirror[] = []
  let [x, y] = start
  let dir: Dir = 'e'

  const isCrossed = (cell: Cell) => way.some(passed => sameCell(passed, cell))
  const advance = () => {
    x += STEP[dir][0]
    y += STEP[dir][1]
    if (!isInside(grid, x, y) || isCrossed([x, y])) return false
    way.push([x, y])
    return true
  }

  for (let bend = 0; bend < bends; bend++) {
    for (let run = rng.int(1, 3); run > 0; run--) {
      if (!advance()) return null
    }
    const turned: Dir = rng.pick(dir === 'e' || dir === 'w' ? (['n', 's'] as const) : (['e', 'w'] as const))
    const solution = REFLECTED[0][dir] === turned ? 0 : 1
    mirrors.push({ x, y, o: solution === 0 ? 1 : 0, solution })
    dir = turned
  }

  const [dx, dy] = STEP[dir]
  if (!isInside(grid, x + dx, y + dy)) return null
  while (isInside(grid, x + dx, y + dy)) {
    if (!advance()) return null
  }

  for (let decoy = 0; decoy < 2; decoy++) {
    const cell: Cell = [rng.int(0, SIDE - 1), rng.int(0, SIDE - 1)]
    if (isCrossed(cell)) continue
    mirrors.push({ x: cell[0], y: cell[1], o: rng.int(0, 1) as Orientation, decoy: true })
  }
  const source = { x: -1, y: start[1], dir: 'e' as const }
  return { kind: 'crystals', ...grid, source, target: { x, y }, mirrors, solved: false }
}

export function traceBeam(puzzle: CrystalPuzzle): Beam {
  const cells: Beam['cells'] = []
  let { x, y, dir } = puzzle.source
  // mirrors can send the beam round in circles
  for (let step = 0; step < 100; step++) {
    x += STEP[dir][0]
    y += STEP[dir][1]
    if (!isInside(puzzle, x, y)) return { hit: false, cells, exit: { x, y } }
    cells.push({ x, y, dir })
    if (x === puzzle.target.x && y === puzzle.target.y) return { hit: true, cells }
    const mirror = puzzle.mirrors.find(mirror => mirror.x === x && mirror.y === y)
    if (mirror) dir = REFLECTED[mirror.o][dir]
  }
  return { hit: false, cells }
}

/** True when the beam hits the target. */
export function rotateMirror(puzzle: CrystalPuzzle, index: number): boolean {
  const mirror = puzzle.mirrors[index]
  if (mirror) mirror.o = mirror.o === 0 ? 1 : 0
  puzzle.solved = traceBeam(puzzle).hit
  return puzzle.solved
}

/** The mirrors to turn, or null when the beam can't hit. */
export function solveCrystals(puzzle: CrystalPuzzle): number[] | null {
  return firstSubset(puzzle.mirrors.length, turned => {
    const mirrors = puzzle.mirrors.map((mirror, i): Mirror => {
      return turned.includes(i) ? { ...mirror, o: mirror.o === 0 ? 1 : 0 } : mirror
    })
    return traceBeam({ ...puzzle, mirrors }).hit
  })
}
