/** What makes a stage of the summit, where the story ends: banners along the way to the hall, and crystals that glow. */

import { SUMMIT } from '../../data/land-colours.ts'
import { solid } from '../../engine/buildings.ts'
import { times } from '../../engine/colour.ts'
import { Builder, matrix } from '../../engine/geometry.ts'
import { particleTexture } from '../../engine/textures.ts'
import { THREE } from '../../engine/three.ts'
import { heightAt } from '../../logic/layout.ts'
import type { Site } from './site.ts'

/** Both sides of the way from the gate, past the plaza and the machine to the hall. */
const BANNERS: readonly (readonly [x: number, z: number])[] = [
  [-6, 55],
  [8.5, 55],
  [-6, 44],
  [12, 43],
  [-6, 33],
  [9, 32],
  [-5.2, -5.5],
  [5.2, -5.5],
  [-5.2, -29],
  [5.2, -29],
  [-5.2, -37],
  [5.2, -37],
]

export function dressSummit(site: Site): void {
  const { L, palette, still, posts } = site
  if (L.region !== SUMMIT) return
  const cloth = new Builder()
  for (const [i, [x, z]] of BANNERS.entries()) {
    cloth.add(
      banner(i % 4 < 2 ? palette.roof : 0x7d4fa3, palette.trim),
      null,
      matrix(x, heightAt(L, x, z), z),
    )
    posts.push({ x, z })
  }
  still.add(solid(cloth))
  lightCrystals(site)
}

/** A long cloth with a star, on a pole of 5 metres. */
function banner(colour: number, gold: number): THREE.BufferGeometry {
  const b = new Builder()
    .cyl(0.32, 0.42, 0.4, times(gold, 0.7), 0, 0.2, 0, 8)
    .cyl(0.06, 0.08, 5, gold, 0, 2.7, 0, 8)
    .sphere(0.16, gold, 0, 5.3, 0, 1, 1, 1, 10)
    .box(1.5, 0.08, 0.08, gold, 0, 4.95, 0.1)
  const drape = new THREE.PlaneGeometry(1.3, 3.4, 6, 8).translate(0, 3.2, 0)
  const position = drape.getAttribute('position')
  for (let i = 0; i < position.count; i++) {
    const [x, y] = [position.getX(i), position.getY(i)]
    // folds grow towards the swallowtail
    const fall = (4.9 - y) / 3.4
    position.setZ(i, 0.14 + 0.1 * fall * Math.sin(5 * x + 3 * fall))
    if (fall > 0.95) position.setY(i, y + 0.5 - 0.75 * Math.abs(x))
  }
  drape.computeVertexNormals()
  const star = new THREE.CircleGeometry(0.46, 10, Math.PI / 2)
  const corners = star.getAttribute('position')
  for (let i = 2; i < corners.count; i += 2) corners.setXY(i, 0.42 * corners.getX(i), 0.42 * corners.getY(i))
  star.translate(0, 3.7, 0.26)
  for (const side of [0, Math.PI]) {
    const turn = matrix(0, 0, side ? 0.28 : 0, 0, side)
    b.add(drape, colour, turn, { shade: 0.25 }).add(star, gold, turn)
  }
  return b.build()
}

/** A soft light around each crystal, stronger by night. */
function lightCrystals({ L, palette, root, animators }: Site): void {
  const crystals = L.rocks.filter(rock => rock.kind === 'crystal')
  const lights = new THREE.BufferGeometry()
  const places = crystals.flatMap(({ x, y, z, s }) => [x, y + 0.9 * s, z])
  lights.setAttribute('position', new THREE.Float32BufferAttribute(places, 3))
  const material = new THREE.PointsMaterial({
    map: particleTexture(),
    color: palette.accent,
    size: 9,
    transparent: true,
    depthWrite: false,
    blending: THREE.AdditiveBlending,
  })
  root.add(new THREE.Points(lights, material))
  animators.push((t, night) => {
    material.opacity = 0.34 + 0.3 * night + 0.04 * Math.sin(1.3 * t)
  })
}
