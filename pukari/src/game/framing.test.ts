import '../../../lib/three.ts'
import { expect, test } from 'vitest'
import { createRng } from '../core/rng.ts'
import { THREE } from '../engine/three.ts'
import { type Body, type Covered, frame, openingOf } from './framing.ts'

const { next } = createRng('framing')
const WINDOWS: [string, number, Covered][] = [
  ['an upright phone, with words below', 390 / 844, { top: 0.15, bottom: 0.3, side: 0.04 }],
  ['a lying phone, with words below', 844 / 390, { top: 0.05, bottom: 0.45, side: 0.04 }],
  ['a desktop', 16 / 9, { top: 0, bottom: 0, side: 0 }],
]

/** Where the outermost points of the bodies are in the picture: shares from its upper left corner. */
function edgesOf(camera: THREE.Camera, bodies: readonly Body[]) {
  const points = bodies.flatMap(({ x, y, z, r, h }) =>
    Array.from({ length: 64 }, (_, i) => {
      const angle = (i * Math.PI) / 16
      const point = new THREE.Vector3(x + r * Math.cos(angle), i < 32 ? y : y + h, z + r * Math.sin(angle))
      return point.project(camera)
    }),
  )
  const [xs, ys] = [points.map(({ x }) => (1 + x) / 2), points.map(({ y }) => (1 - y) / 2)]
  return { left: Math.min(...xs), right: Math.max(...xs), top: Math.min(...ys), bottom: Math.max(...ys) }
}

test.each(WINDOWS)('%s shows everybody, as large as there is room', (_, aspect, covered) => {
  const camera = new THREE.PerspectiveCamera(52, aspect, 0.1, 900)
  // as the game shifts the picture of upright windows
  if (aspect < 1) camera.setViewOffset(390, 844, 0, -50, 390, 844)
  for (let i = 0; i < 200; i++) {
    const bodies = Array.from({ length: 1 + (i % 3) }, () => {
      return { x: 8 * next(), y: 2 * next(), z: 8 * next(), r: 0.3 + next(), h: 1 + 2 * next() }
    })
    const opening = openingOf(camera.projectionMatrix.elements, covered, {
      left: 0,
      right: 0,
      bottom: 0,
      top: 0,
    })
    const [yaw, pitch] = [6 * next(), next()]
    frame(bodies, opening, yaw, pitch, camera.position)
    camera.rotation.set(-pitch, yaw, 0, 'YXZ')
    camera.updateMatrixWorld()
    const { left, right, top, bottom } = edgesOf(camera, bodies)
    const room = [
      left - covered.side,
      1 - covered.side - right,
      top - covered.top,
      1 - covered.bottom - bottom,
    ]
    expect(Math.min(...room)).toBeGreaterThan(-0.001)
    // the same on both sides, and little of it on one of them
    expect(
      Math.min(left + 1 - right - 2 * covered.side, top + 1 - bottom - covered.top - covered.bottom),
    ).toBeLessThan(0.3)
  }
})
