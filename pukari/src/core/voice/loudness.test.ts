import { expect, test } from 'vitest'
import { loudness } from './loudness.ts'

test('a soft low voice seems quieter than a bright high one, and a low vowel swallows less of it', () => {
  const a = { frequency: 850, q: 2.2 }
  const u = { frequency: 360, q: 2.2 }
  const man = loudness('triangle', 105, a)
  expect(loudness('triangle', 370, a) / man).toBeGreaterThan(5)
  expect(loudness('sawtooth', 105, a) / man).toBeGreaterThan(2)
  expect(loudness('triangle', 105, u)).toBeGreaterThan(man)
})
