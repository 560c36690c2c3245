import '../../../lib/three.ts'
import { expect, test } from 'vitest'
import { createRng } from '../core/rng.ts'
import { THREE } from '../engine/three.ts'
import { frame, newSubject, type Part, see, standAt, standBack } from './framing.ts'

const { next } = createRng('framing')
const WHOLE: Part = { left: 0, right: 1, top: 0, bottom: 1 }

test.each<[string, number, Part[]]>([
  ['an upright phone, with words below', 390 / 844, [{ left: 0.04, right: 0.96, top: 0.15, bottom: 0.7 }]],
  ['a lying phone, with words below', 844 / 390, [{ left: 0.04, right: 0.96, top: 0.05, bottom: 0.55 }]],
  ['a desktop', 16 / 9, [WHOLE]],
  [
    'a fight, in which each has a plate of its own',
    2,
    [
      { ...WHOLE, left: 0.3 },
      { ...WHOLE, top: 0.3 },
    ],
  ],
])('%s shows everybody where there is room, and large', (_, aspect, parts) => {
  const camera = new THREE.PerspectiveCamera(52, aspect, 0.1, 900)
  // as the game shifts the picture of upright windows
  if (aspect < 1) camera.setViewOffset(390, 844, 0, -50, 390, 844)
  for (let i = 0; i < 200; i++) {
    const subjects = Array.from({ length: 1 + (i % 3) }, (_, k) => {
      const subject = newSubject()
      standAt(subject, { x: 8 * next(), y: 2 * next(), z: 8 * next() }, 0.3 + next(), 1 + 2 * next())
      see(camera.projectionMatrix.elements, parts[k] ?? parts[0]!, subject.opening)
      return subject
    })
    const [yaw, pitch] = [6 * next(), next()]
    frame(subjects, yaw, pitch, camera.position)
    camera.rotation.set(-pitch, yaw, 0, 'YXZ')
    camera.updateMatrixWorld()
    // what is left of its part beside each of them
    const room = subjects.map(({ corners }, k) => {
      const { left, right, top, bottom } = parts[k] ?? parts[0]!
      const points = corners.map(({ x, y, z }) => new THREE.Vector3(x, y, z).project(camera))
      const [xs, ys] = [points.map(({ x }) => (1 + x) / 2), points.map(({ y }) => (1 - y) / 2)]
      return [
        Math.min(...xs) - left,
        right - Math.max(...xs),
        Math.min(...ys) - top,
        bottom - Math.max(...ys),
      ]
    })
    expect(Math.min(...room.flat())).toBeGreaterThan(-0.001)
    const least = [0, 1, 2, 3].map(side => Math.min(...room.map(sides => sides[side]!)))
    expect(Math.min(least[0]! + least[1]!, least[2]! + least[3]!)).toBeLessThan(0.3)
  }
})

test('who stands back keeps everybody in place, and comes no closer', () => {
  const eye = { x: 0, y: 2, z: 2 }
  standBack(eye, { x: 0, y: 0, z: 0 }, Math.SQRT2 * 4)
  expect(eye.z).toBeCloseTo(4)
  standBack(eye, { x: 0, y: 0, z: 0 }, 1)
  expect(eye.y).toBeCloseTo(4)
})
