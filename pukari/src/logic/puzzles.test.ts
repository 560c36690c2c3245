import { describe, expect, test } from 'vitest'
import { type PuzzleKind, REGIONS } from '../data/regions.ts'
import {
  type Cell,
  type CrystalPuzzle,
  generatePuzzle,
  isSolved,
  type PushPuzzle,
  type Puzzle,
  pressSwitch,
  pushBlock,
  resetPush,
  rotateMirror,
  rotateRune,
  type SwitchPuzzle,
  solveCrystals,
  solveMaze,
  solveOrder,
  solvePush,
  solveRunes,
  solveSwitches,
  stepOrder,
  traceBeam,
} from './puzzles.ts'

const STEPS = { n: [0, -1], s: [0, 1], w: [-1, 0], e: [1, 0] } as const

/** Where the player can get to without pushing anything. */
function walkable(s: PushPuzzle): Set<string> {
  const solid = new Set([...s.walls, ...s.blocks.map(String)])
  const reached = new Set([String(s.player)])
  for (const at of reached) {
    const [x, y] = at.split(',').map(Number) as Cell
    for (const [dx, dy] of Object.values(STEPS)) {
      const next = `${x + dx},${y + dy}`
      if (!solid.has(next)) reached.add(next)
    }
  }
  return reached
}

/** Plays the solver's answer by hand. */
function play(puzzle: Puzzle): void {
  switch (puzzle.kind) {
    case 'plates':
    case 'ice':
      for (const { block, dir } of solvePush(puzzle, 60)!) {
        const [x, y] = puzzle.blocks[block]!
        const [dx, dy] = STEPS[dir]
        expect(walkable(puzzle)).toContain(`${x - dx},${y - dy}`)
        expect(pushBlock(puzzle, block, dir)).toBe(true)
      }
      return
    case 'switches':
      for (const lantern of solveSwitches(puzzle)!) pressSwitch(puzzle, lantern)
      return
    case 'order':
      for (const plate of solveOrder(puzzle)) expect(stepOrder(puzzle, plate).ok).toBe(true)
      return
    case 'runes':
      solveRunes(puzzle).forEach((turns, stone) => {
        for (let turn = 0; turn < turns; turn++) rotateRune(puzzle, stone)
      })
      return
    case 'crystals':
      for (const mirror of solveCrystals(puzzle)!) rotateMirror(puzzle, mirror)
      return
    case 'maze': {
      const way = solveMaze(puzzle)!
      expect([way[0], way.at(-1)]).toEqual([puzzle.start, puzzle.goal])
      way.slice(1).forEach(([x, y], i) => {
        const [fromX, fromY] = way[i]!
        const dir = (['n', 's', 'w', 'e'] as const).find(
          dir => fromX + STEPS[dir][0] === x && fromY + STEPS[dir][1] === y,
        )!
        expect(puzzle.walls[`${fromX},${fromY}`]![dir]).toBe(false)
      })
      puzzle.solved = true
    }
  }
}

const WORLD = REGIONS.flatMap(({ id, puzzle, gym }) => [
  { kind: puzzle.kind, seed: `region:${id}`, difficulty: Math.floor(id / 4) },
  { kind: gym.mechanic, seed: `gym:${id}`, difficulty: Math.floor(id / 4) },
])
const KINDS: PuzzleKind[] = ['plates', 'ice', 'switches', 'order', 'runes', 'crystals', 'maze']

describe('every puzzle can be solved with the moves that the player has', () => {
  test.each(WORLD)('$seed: $kind', ({ kind, seed, difficulty }) => {
    const puzzle = generatePuzzle(kind, seed, difficulty)
    // the player comes from outside
    if ('blocks' in puzzle) expect([...walkable(puzzle)].some(cell => /\b0\b/.test(cell))).toBe(true)
    expect(isSolved(puzzle)).toBe(false)
    play(puzzle)
    expect(isSolved(puzzle)).toBe(true)
  })

  test.each(KINDS)('%s of any seed', kind => {
    for (let seed = 0; seed < 60; seed++) {
      const puzzle = generatePuzzle(kind, seed, seed % 4)
      expect(isSolved(puzzle)).toBe(false)
      if ('w' in puzzle) expect(puzzle.w).toBeGreaterThan(5)
      play(puzzle)
      expect(isSolved(puzzle)).toBe(true)
    }
  })
})

test('a seed always gives the same puzzle, and difficulties end at 0 and 3', () => {
  for (const kind of KINDS) {
    expect(generatePuzzle(kind, 'gym:3', -1)).toEqual(generatePuzzle(kind, 'gym:3'))
    expect(generatePuzzle(kind, 'gym:3', 5)).toEqual(generatePuzzle(kind, 'gym:3', 3))
  }
  expect(() => generatePuzzle('lava' as PuzzleKind, 1)).toThrow('Unknown puzzle kind lava')
  expect(() => generatePuzzle('constructor' as PuzzleKind, 1)).toThrow('Unknown puzzle kind constructor')
})

describe('blocks', () => {
  const board = (kind: PushPuzzle['kind']): PushPuzzle => ({
    kind,
    w: 5,
    h: 3,
    walls: ['4,0'],
    plates: [[3, 0]],
    blocks: [
      [1, 0],
      [1, 2],
    ],
    player: [0, 0],
    start: {
      blocks: [
        [1, 0],
        [1, 2],
      ],
      player: [0, 0],
    },
    moves: 0,
  })

  test('stones move one cell, ice slides until something stops it', () => {
    const stones = board('plates')
    pushBlock(stones, 0, 'e')
    expect(stones).toMatchObject({
      blocks: [
        [2, 0],
        [1, 2],
      ],
      player: [1, 0],
      moves: 1,
    })
    const ice = board('ice')
    pushBlock(ice, 0, 'e')
    expect(ice).toMatchObject({
      blocks: [
        [3, 0],
        [1, 2],
      ],
      player: [1, 0],
      moves: 1,
    })
    expect(isSolved(ice)).toBe(true)
    pushBlock(ice, 1, 'e')
    pushBlock(ice, 1, 'n')
    expect(ice.blocks[1]).toEqual([4, 1])
    resetPush(ice)
    expect(ice).toEqual(board('ice'))
    pushBlock(ice, 0, 's')
    expect(ice.blocks[0]).toEqual([1, 1])
    expect(ice.start).toEqual(board('ice').start)
  })

  test('what stands against a wall, a block or the edge stays', () => {
    const stones = board('plates')
    stones.blocks = [
      [3, 0],
      [3, 1],
    ]
    const before = structuredClone(stones)
    for (const dir of ['n', 'e', 's'] as const) expect(pushBlock(stones, 0, dir)).toBe(false)
    expect(pushBlock(stones, 7, 'w')).toBe(false)
    expect(stones).toEqual(before)
  })

  test("a puzzle has no solution when the player can't get behind the block", () => {
    const stuck = board('plates')
    stuck.blocks = [[0, 0]]
    stuck.player = [1, 1]
    expect(solvePush(stuck)).toBeNull()
    expect(solvePush(board('plates'), 1)).toBeNull()
    expect(solvePush(board('plates'), 2)).toEqual([
      { block: 0, dir: 'e' },
      { block: 0, dir: 'e' },
    ])
  })
})

test('a lantern switches its neighbours, round the ring too', () => {
  const lanterns = (n: number, ring: boolean): SwitchPuzzle => ({
    kind: 'switches',
    n,
    ring,
    lit: Array(n).fill(false),
    solution: [],
  })
  const litAfter = (puzzle: SwitchPuzzle, lantern: number) => {
    pressSwitch(puzzle, lantern)
    return puzzle.lit.flatMap((lit, i) => (lit ? i : []))
  }
  expect(litAfter(lanterns(5, false), 0)).toEqual([0, 1])
  expect(litAfter(lanterns(5, false), 4)).toEqual([3, 4])
  expect(litAfter(lanterns(7, true), 0)).toEqual([0, 1, 6])
})

describe('the tip for lanterns lights them all', () => {
  /** Whatever presses can make of shining lanterns: the same seen from either side, and in a ring from each one. */
  function arrangements(n: number, ring: boolean): SwitchPuzzle[] {
    return Array.from({ length: 2 ** n }, (_, presses) => {
      const puzzle: SwitchPuzzle = { kind: 'switches', n, ring, lit: Array(n).fill(true), solution: [] }
      for (let i = 0; i < n; i++) if (presses & (1 << i)) pressSwitch(puzzle, i)
      return puzzle
    })
  }

  test.each([5, 6])('%i in a row, there and back', n => {
    for (const puzzle of arrangements(n, false)) {
      for (let i = 0; i < n - 1; i++) if (!puzzle.lit[i]) pressSwitch(puzzle, i + 1)
      for (let i = n - 1; i > 0; i--) if (!puzzle.lit[i]) pressSwitch(puzzle, i - 1)
      expect(puzzle.lit).not.toContain(false)
    }
  })

  test('7 in a ring, round it until one is left', () => {
    for (const puzzle of arrangements(7, true)) {
      const dark = () => puzzle.lit.flatMap((lit, i) => (lit ? [] : [i]))
      for (let i = 0; i < 14 && dark().length > 1; i++) {
        if (!puzzle.lit[i % 7]) pressSwitch(puzzle, (i + 1) % 7)
      }
      const [last] = dark()
      if (last !== undefined) for (const away of [0, 1, 6, 3, 4]) pressSwitch(puzzle, (last + away) % 7)
      expect(puzzle.lit).not.toContain(false)
    }
  })
})

test('a wrong plate starts the row again', () => {
  const puzzle = { kind: 'order' as const, n: 3, dots: [2, 1, 3], progress: 0, solved: false }
  expect([1, 0].map(plate => stepOrder(puzzle, plate).ok)).toEqual([true, true])
  expect(stepOrder(puzzle, 1)).toEqual({ ok: false, solved: false })
  expect(puzzle.progress).toBe(0)
})

test('the beam turns at mirrors and ends outside the grid', () => {
  const puzzle: CrystalPuzzle = {
    kind: 'crystals',
    w: 3,
    h: 3,
    source: { x: -1, y: 1, dir: 'e' },
    target: { x: 1, y: 0 },
    mirrors: [{ x: 1, y: 1, o: 1 }],
    solved: false,
  }
  expect(traceBeam(puzzle)).toEqual({
    hit: false,
    cells: [
      { x: 0, y: 1, dir: 'e' },
      { x: 1, y: 1, dir: 'e' },
      { x: 1, y: 2, dir: 's' },
    ],
    exit: { x: 1, y: 3 },
  })
  expect([rotateMirror(puzzle, 0), puzzle.solved]).toEqual([true, true])
})
