import { expect, test } from 'vitest'
import { MOVES, type Move, type MoveId, TYPE_LEARN, TYPE_MOVESET } from './moves.ts'
import { TYPE_IDS } from './types.ts'

const moves = Object.values(MOVES)
const idsWhere = (holds: (move: Move) => unknown) => moves.filter(holds).map(move => move.id)

test('only moves with power do damage, and no two share a name', () => {
  expect(idsWhere(move => move.kind === 'phys')).toEqual(idsWhere(move => move.power > 0))
  expect(new Set(moves.map(move => move.name)).size).toBe(moves.length)
})

test('a move without power says whom it affects', () => {
  expect(idsWhere(move => move.power === 0 && !move.target)).toEqual([])
  expect(idsWhere(move => (move.stat === undefined) !== (move.stages === undefined))).toEqual([])
  expect(idsWhere(move => (move.status === undefined) !== (move.chance === undefined))).toEqual([])
})

test('no species learns the move that is left when all others are used up', () => {
  expect(MOVES.verzweiflung).toMatchObject({ pp: 99, power: 50, recoil: 0.25, hidden: true })
  const taught: MoveId[] = TYPE_IDS.flatMap(type => [
    ...TYPE_MOVESET[type],
    ...TYPE_LEARN[type].map(([, id]) => id),
  ])
  expect(taught).not.toContain('verzweiflung')
})

test('each type teaches its own moves in ascending level', () => {
  for (const type of TYPE_IDS) {
    const steps = TYPE_LEARN[type]
    expect(steps.map(([, id]) => MOVES[id].type)).toEqual(steps.map(() => type))
    expect(steps.map(([level]) => level)).toEqual(steps.map(([level]) => level).sort((a, b) => a - b))
  }
})

test('no two moves share a description', () => {
  const texts = moves.flatMap(move => move.desc ?? [])
  expect(texts).not.toEqual([])
  expect(new Set(texts).size).toBe(texts.length)
})
