import { afterEach, expect, test, vi } from 'vitest'
import { detectProfile, PROFILES } from './profiles.ts'

afterEach(() => vi.unstubAllGlobals())

function onDevice(coarse: boolean, deviceMemory?: number, hardwareConcurrency?: number) {
  vi.stubGlobal('matchMedia', () => ({ matches: coarse }))
  vi.stubGlobal('navigator', { deviceMemory, hardwareConcurrency })
}

test.each([
  ['a small phone', true, 3, 8, 'low'],
  ['a phone with few cores', true, 8, 4, 'low'],
  ['a good phone', true, 4, 8, 'medium'],
  ['an iPhone, which reports 4 cores however many it has', true, undefined, 4, 'medium'],
  ['a large computer', false, 8, 8, 'high'],
  ['a computer with few cores', false, 8, 4, 'medium'],
  ['a computer that tells nothing', false, undefined, undefined, 'medium'],
] as const)('%s starts with the profile that it can draw', (_, coarse, memory, cores, profile) => {
  onDevice(coarse, memory, cores)
  expect(detectProfile()).toBe(profile)
})

test('touch screens get lighter profiles of the same names', async () => {
  onDevice(true)
  vi.resetModules()
  const { PROFILES: touch } = await import('./profiles.ts')
  expect(touch.low).toEqual(PROFILES.low)
  expect(touch.medium).toMatchObject({ label: 'Ausgewogen', pixelRatio: 1.25, shadows: 512, postLite: true })
  expect(touch.high).toMatchObject({ label: 'Qualität', pixelRatio: 1.6, shadows: 2048, postLite: true })
  expect(PROFILES.high.postLite).toBeUndefined()
})
