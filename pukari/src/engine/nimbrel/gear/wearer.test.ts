/*
 * Lays a band round a squashed ball and checks that every spot stays near its surface and that the
 * tilt puts the back lower than the front.
 */
import '../../../../../lib/three.ts'
import { expect, test } from 'vitest'
import { THREE } from '../../three.ts'
import { roundAbout } from './wearer.ts'

test('a strap lies on the hair all round, also where that has only large triangles', () => {
  const hair = new THREE.IcosahedronGeometry(1, 1).scale(1, 0.9, 1.1)
  const corners = new THREE.BufferGeometry().setAttribute('position', hair.getAttribute('position'))
  // The ball comes without an index, but roundAbout reads one, so each corner simply gets its own
  // number.
  corners.setIndex(Array.from({ length: hair.getAttribute('position').count }, (_, i) => i))
  const spots = roundAbout([corners], new THREE.Vector3(0, 0.1, 0), 0.3, 0.02)

  const far = spots.map(({ at }) => Math.hypot(at.x, at.y / 0.9, at.z / 1.1))
  expect(Math.min(...far)).toBeGreaterThan(0.9)
  expect(Math.max(...far)).toBeLessThan(1.1)
  const [front, behind] = [spots[0]!.at, spots[spots.length / 2]!.at]
  expect(front.z).toBeGreaterThan(0.9)
  expect(behind.y).toBeLessThan(front.y - 0.4)
})
