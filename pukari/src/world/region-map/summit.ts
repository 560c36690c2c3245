/** What makes a stage of the summit, where the story ends: banners along the way to the hall, and crystals that glow. */

import { REGIONS, SUMMIT, SUMMIT_SITE } from '../../data/regions.ts'
import { TYPES } from '../../data/types.ts'
import { solid } from '../../engine/buildings.ts'
import { times } from '../../engine/colour.ts'
import { Builder, matrix } from '../../engine/geometry.ts'
import { particleTexture } from '../../engine/textures.ts'
import { THREE } from '../../engine/three.ts'
import { heightAt } from '../../logic/layout.ts'
import { hidesPart, type SceneSave, type Site } from './site.ts'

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

const WHITE = new THREE.Color(0xffffff)

export function dressSummit(site: Site): void {
  const { L, palette, still, posts } = site
  if (L.region !== SUMMIT) return
  const cloth = new Builder()
  for (const [i, [x, z]] of BANNERS.entries()) {
    const flag = banner(i % 4 < 2 ? palette.roof : 0x7d4fa3, palette.trim)
    flag.applyMatrix4(matrix(x, heightAt(L, x, z), z))
    hidesPart(site, flag)
    cloth.add(flag, null)
    posts.push({ x, z })
  }
  still.add(solid(cloth))
  lightCrystals(site)
  hangStar(site)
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

/** From the victory on, or in a save that knows only of the end. */
export const isMachineOff = ({ guild, flags }: SceneSave): boolean =>
  guild?.[SUMMIT_SITE] === 'done' || flags?.['summitDone'] === true

/** Over the hall of the league. Its sixteen lights are corners of a star with four long rays; metres. */
const STAR = { x: 0, y: 38, z: -66 }
const RAYS = [14, 6, 11, 6] as const
/** Where they circle in the machine, and how fast; metres, and radians per second. */
const CORE = { x: 0, y: 6, z: -18, r: 2.6, turn: 0.5 }
/** Seconds that each of them takes, by which the last one leaves later than the first, and until the star shines. */
const RISE = 3
const LAST = 2.5
const KINDLE = 1
const SIZE = { core: 1.5, star: 8 }

/** The lights of the sixteen regions, from the moment when the machine has stopped. */
function hangStar({ L, save, root, dynamic, animators }: Site): void {
  const ground = heightAt(L, CORE.x, CORE.z)
  const middle = new THREE.Vector3(STAR.x, ground + STAR.y, STAR.z)
  const corners = REGIONS.map((_, i) => {
    const angle = angleOf(i)
    const r = RAYS[i % RAYS.length]!
    return new THREE.Vector3(r * Math.sin(angle), r * Math.cos(angle), 0).add(middle)
  })
  const lights = regionLights()
  const body = starBody(middle, corners)
  const star = new THREE.Group().add(body, lights)
  root.add(star)

  const places = lights.geometry.getAttribute('position')
  // whoever comes back finds it in its place
  let began = save.flags?.['summitDone'] === true ? Number.NEGATIVE_INFINITY : Number.POSITIVE_INFINITY
  let now = 0
  let arrive = () => {}
  dynamic.push({
    kind: 'star',
    rise() {
      began = now
      return new Promise(done => {
        arrive = done
      })
    },
  })
  animators.push(t => {
    now = t
    if (t >= began + RISE + LAST + KINDLE) arrive()
    star.visible = isMachineOff(save)
    if (!star.visible) return
    for (const [i, corner] of corners.entries()) {
      const part = smooth((t - began - (LAST * i) / corners.length) / RISE)
      const angle = angleOf(i) + CORE.turn * t
      light.set(CORE.x + CORE.r * Math.sin(angle), ground + CORE.y, CORE.z + CORE.r * Math.cos(angle))
      light.lerp(corner, part)
      // first up, then to their places
      light.y += 12 * Math.sin(Math.PI * part)
      places.setXYZ(i, light.x, light.y, light.z)
    }
    places.needsUpdate = true
    const risen = smooth((t - began) / (LAST + RISE))
    const size = SIZE.core + (SIZE.star - SIZE.core) * risen
    lights.material.size = size * (1 + 0.1 * Math.sin(2.1 * t))
    body.material.opacity = smooth((t - began - RISE - LAST) / KINDLE) * (0.85 + 0.1 * Math.sin(1.3 * t))
  })
}

const angleOf = (i: number): number => (i / REGIONS.length) * 2 * Math.PI

const light = new THREE.Vector3()

const smooth = (part: number): number => {
  const held = Math.min(1, Math.max(0, part))
  return held * held * (3 - 2 * held)
}

/** Each in the colour by which its region is known. */
function regionLights(): THREE.Points<THREE.BufferGeometry, THREE.PointsMaterial> {
  const colours = REGIONS.flatMap(({ types }) =>
    new THREE.Color(TYPES[types[0]].color).lerp(WHITE, 0.3).toArray(),
  )
  const geometry = new THREE.BufferGeometry()
  geometry.setAttribute('position', new THREE.Float32BufferAttribute(new Float32Array(colours.length), 3))
  geometry.setAttribute('color', new THREE.Float32BufferAttribute(colours, 3))
  const material = new THREE.PointsMaterial({
    map: particleTexture(),
    size: SIZE.core,
    vertexColors: true,
    transparent: true,
    depthWrite: false,
    blending: THREE.AdditiveBlending,
    fog: false,
  })
  const lights = new THREE.Points(geometry, material)
  // they leave the place where they were measured
  lights.frustumCulled = false
  lights.renderOrder = 1
  return lights
}

/** Brightest in its middle. */
function starBody(
  middle: THREE.Vector3,
  corners: readonly THREE.Vector3[],
): THREE.Mesh<THREE.BufferGeometry, THREE.MeshBasicMaterial> {
  const geometry = new THREE.BufferGeometry().setFromPoints([middle, ...corners])
  const colours = [1, 0.98, 0.85, 1, ...corners.flatMap(() => [1, 0.8, 0.42, 0.6])]
  geometry.setAttribute('color', new THREE.Float32BufferAttribute(colours, 4))
  geometry.setIndex(corners.flatMap((_, i) => [0, 1 + ((i + 1) % corners.length), 1 + i]))
  const material = new THREE.MeshBasicMaterial({
    vertexColors: true,
    transparent: true,
    depthWrite: false,
    fog: false,
    side: THREE.DoubleSide,
  })
  return new THREE.Mesh(geometry, material)
}
