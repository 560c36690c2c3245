import { expect, test } from 'vitest'
import { PROFILES } from '../../core/profiles.ts'
import { judgeSecond, newPace } from './pace.ts'

const { high, low } = PROFILES
const SLOW = 30
const STEADY = 55
const FAST = 70

/** The scale after each second. */
const run = (seconds: number[], profile = high, pace = newPace()) =>
  seconds.map(fps => {
    judgeSecond(pace, fps, profile)
    return pace.scale
  })

test('two slow seconds in a row lower the scale, five fast ones raise it', () => {
  expect(run([SLOW, SLOW, SLOW, SLOW, SLOW])).toEqual([1, 0.9, 0.9, 0.85, 0.85])
  expect(run([SLOW, STEADY, SLOW, STEADY, SLOW])).toEqual([1, 1, 1, 1, 1])
  expect(run([SLOW, SLOW, FAST, FAST, FAST, FAST, FAST]).at(-1)).toBe(0.95)
  expect(run([SLOW, SLOW, FAST, FAST, FAST, FAST, STEADY, FAST]).at(-1)).toBe(0.9)
})

test('the smallest scale is met exactly', () => {
  const slow = Array.from({ length: 8 }, () => 10)
  expect(run(slow, low)).toEqual([1, 0.9, 0.9, 0.8, 0.8, 0.7, 0.7, 0.6])
})

test('post-processing goes once the smallest scale is too slow as well, and stays off', () => {
  const pace = newPace()
  run([SLOW, SLOW, SLOW, SLOW], high, pace)
  run([SLOW, SLOW], high, pace)
  expect(pace.plain).toBe(false)
  run([SLOW], high, pace)
  expect(pace.plain).toBe(true)
  run([FAST, FAST, FAST, FAST, FAST], high, pace)
  expect(pace).toMatchObject({ plain: true, scale: 0.9 })
})
