import '../../../../lib/three.ts'
import { expect, test } from 'vitest'
import { THREE } from '../three.ts'
import { cloudDrift, daylight, duskGlow, lightDirection } from './daylight.ts'

test.each([
  { hour: 0, day: 0, dusk: 0 },
  { hour: 6, day: 0.15, dusk: 0.58 },
  { hour: 6.5, day: 0.33, dusk: 1 },
  { hour: 12, day: 1, dusk: 0 },
  { hour: 17.5, day: 0.33, dusk: 0.92 },
  { hour: 19, day: 0, dusk: 1 },
  { hour: 21, day: 0, dusk: 0 },
])('at $hour o’clock the day stands at $day and the dusk at $dusk', ({ hour, day, dusk }) => {
  expect(daylight(hour)).toBeCloseTo(day, 2)
  expect(duskGlow(hour)).toBeCloseTo(dusk, 2)
})

test('lands of lasting night are no brighter than dusk, and the moon lights them at noon', () => {
  const day = daylight(12, true)
  expect(day).toBe(0.25)
  expect(daylight(0, true)).toBe(0)
  const moon = lightDirection(12, 1 - day, new THREE.Vector3())
  expect(moon.x).toBeLessThan(0)
  expect(lightDirection(12, 0, new THREE.Vector3()).y).toBeGreaterThan(0.9)
})

test('the sun never sinks so low that shadows grow without end', () => {
  for (let hour = 6.4; hour < 17.6; hour += 0.1) {
    expect(lightDirection(hour, 0, new THREE.Vector3()).y).toBeGreaterThan(0.1)
  }
})

test('clouds drift with the sun and never jump, not even at sunrise', () => {
  const sun = lightDirection(10, 0, new THREE.Vector3())
  expect(cloudDrift(10)).toBeCloseTo(Math.atan2(sun.z, sun.x) / (2 * Math.PI), 5)
  for (let minute = 0; minute < 1440; minute++) {
    const step = cloudDrift(((minute + 1) % 1440) / 60) - cloudDrift(minute / 60)
    // a whole turn changes nothing
    expect(step - Math.round(step)).toBeGreaterThan(0)
    expect(step - Math.round(step)).toBeLessThan(0.002)
  }
})
