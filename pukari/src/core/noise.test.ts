import { expect, test } from 'vitest'
import { createNoise, distToPolyline, distToSegment, smoothPath, smoothstep } from './noise.ts'

test('a seed always gives the same noise, and numbers wrap at 32 bits', () => {
  const spot = (seed: string | number) => createNoise(seed).value(3.3, -7.1)
  expect(spot(2 ** 32 + 1)).toBe(spot(1))
  expect(spot(-1)).toBe(spot(2 ** 32 - 1))
  expect(spot('terrain:1')).not.toBe(spot('terrain:0'))
  // regions that players know are drawn with these
  const noise = createNoise('terrain:0')
  expect([noise.value(12, 5), noise.value(0.25, 0.75), noise.fbm(-3.4, 8.1)]).toMatchInlineSnapshot(`
    [
      0.6186491250991821,
      0.46830776167917065,
      0.5327420358786663,
    ]
  `)
})

test('noise runs smoothly over cell borders, repeats every 256 units and stays from 0 to 1', () => {
  const noise = createNoise('any')
  for (const border of [-1, 0, 7, 255, 256]) {
    expect(noise.value(border - 1e-9, 3.25)).toBeCloseTo(noise.value(border, 3.25), 6)
    expect(noise.value(3.25, border - 1e-9)).toBeCloseTo(noise.value(3.25, border), 6)
  }
  expect(noise.value(256.5, 3.25)).toBe(noise.value(0.5, 3.25))
  expect(noise.value(-0.5, 3.25)).toBe(noise.value(255.5, 3.25))
  expect(noise.fbm(5.5, 6.5, 1)).toBe(noise.value(5.5, 6.5))
  for (let i = 0; i < 500; i++) {
    const height = noise.fbm(i * 0.37 - 90, i * 1.7)
    expect(height).toBeGreaterThanOrEqual(0)
    expect(height).toBeLessThanOrEqual(1)
  }
})

test('the ramp is flat outside its edges', () => {
  expect([-3, 8, 20].map(x => smoothstep(0, 16, x))).toEqual([0, 0.5, 1])
  expect(smoothstep(-3, 3, 0)).toBe(0.5)
})

test('distances reach the nearest point of a line, ends included', () => {
  expect(distToSegment(3, 4, 0, 0, 0, 0)).toBe(5)
  expect(distToSegment(5, 2, 0, 0, 10, 0)).toBe(2)
  expect(distToSegment(13, 4, 0, 0, 10, 0)).toBe(5)
  const corner = [
    [0, 0],
    [10, 0],
    [10, 10],
  ] as const
  expect(distToPolyline(12, 5, corner)).toBe(2)
  expect(distToPolyline(0, 0, [[1, 1]])).toBe(Number.POSITIVE_INFINITY)
})

test('smoothing keeps every given point', () => {
  expect(
    smoothPath(
      [
        [0, 0],
        [6, 0],
        [12, 0],
      ],
      3,
    ),
  ).toEqual([
    [0, 0],
    [2.625, 0],
    [6, 0],
    [9.375, 0],
    [12, 0],
  ])
  const ends = [
    [1, 2],
    [30, 4],
  ] as const
  expect(smoothPath(ends)).toEqual(ends)
  expect(smoothPath(ends)[0]).not.toBe(ends[0])
})
