import { expect, test, vi } from 'vitest'
import { Emitter } from './emitter.ts'
import { own } from './lookup.ts'
import { createRng, hashString } from './rng.ts'

test('seeded sequences stay what released saves were made with', () => {
  expect([hashString(''), hashString('a'), hashString('summit'), hashString('Grün')]).toEqual([
    2166136261, 3826002220, 3940056450, 574768106,
  ])
  const rng = createRng('region:0')
  expect([rng.next(), rng.int(1, 6), rng.int(1, 6), rng.pick(['a', 'b', 'c'])]).toEqual([
    0.7257767077535391,
    6,
    1,
    'b',
  ])
  const list = [1, 2, 3, 4, 5, 6]
  expect(rng.shuffle(list)).toBe(list)
  expect(list).toEqual([4, 1, 5, 6, 3, 2])
  expect(createRng(7).next()).toBe(0.011704753153026104)
})

test('whole numbers reach both ends and nothing beyond', () => {
  const rng = createRng(1)
  const seen = new Set(Array.from({ length: 200 }, () => rng.int(-1, 2)))
  expect([...seen].sort((a, b) => a - b)).toEqual([-1, 0, 1, 2])
})

test('the other listeners are called after one throws or unsubscribes', () => {
  const silenced = vi.spyOn(console, 'error').mockImplementation(() => {})
  const emitter = new Emitter<{ change: [key: string] }>()
  const heard: string[] = []
  const off = emitter.on('change', key => {
    heard.push(`first ${key}`)
    off()
    throw new Error('broken listener')
  })
  emitter.on('change', key => heard.push(`second ${key}`))
  emitter.emit('change', 'a')
  emitter.emit('change', 'b')
  expect(heard).toEqual(['first a', 'second a', 'second b'])
  silenced.mockRestore()
})

test('a look-up finds own entries only, not "constructor" or "__proto__"', () => {
  const table = { fenro: 1 }
  expect([own(table, 'fenro'), own(table, 'constructor'), own(table, '__proto__'), own(table, 3)]).toEqual([
    1,
    undefined,
    undefined,
    undefined,
  ])
})
