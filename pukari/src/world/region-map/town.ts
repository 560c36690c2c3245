/** What makes a town's plaza its own: the piece in the middle, lamps, benches, flower beds and pennants. */

import { REGIONS, SUMMIT } from '../../data/regions.ts'
import { townOf } from '../../data/towns.ts'
import { bench, fountain, lampLight, solid, streetLamp } from '../../engine/buildings.ts'
import type { House } from '../../engine/covers.ts'
import { Builder, matrix, mergeGeometries } from '../../engine/geometry.ts'
import { glowMaterial } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import { bunting, centrepiece, townDecor, townLamp } from '../../engine/townstyle.ts'
import { CELL, HALF, heightAt, type Layout, type Spot } from '../../logic/layout.ts'
import { addSolid, enliven, type Site } from './site.ts'

export function dressTown(site: Site): void {
  const { L, palette, still, houses } = site
  if (L.region === SUMMIT) return
  const style = townOf(L.region)
  enliven(site, centrepiece(style.centre, palette, fountain), L.plaza)
  describeCentre(site)

  const parts = new Builder()
  const posts = new Builder()
  const lights = new Builder()
  const lamp = townLamp(style.lamp, streetLamp)
  let beds = 0
  for (const { kind, x, z, a = 0 } of L.props) {
    const y = heightAt(L, x, z)
    if (kind === 'lamp') {
      posts.add(lamp.geo, null, matrix(x, y, z))
      lights.add(lamp.glow, null, matrix(x, y, z))
      houses.push(pieceAt(matrix(x, y, z), lamp.geo, lamp.glow))
    }
    if (kind === 'bench') {
      const seat = bench()
      const frame = matrix(x, y, z, 0, 1.5 * Math.PI - a)
      parts.add(seat, null, frame)
      houses.push(pieceAt(frame, seat))
    }
    if (kind === 'flowerbed') townDecor(style.decor, beds++, parts, lights, x, y, z, a)
  }
  lamp.geo.dispose()
  lamp.glow.dispose()
  if (style.bunting) hangPennants(site, parts, style.bunting)

  addSolid(site, parts)
  const lampPosts = solid(posts)
  lampPosts.receiveShadow = false
  still.add(lampPosts, lampLight(lights))
  lightGround(site)
}

function pieceAt(frame: THREE.Matrix4, ...parts: THREE.BufferGeometry[]): House {
  const whole = new THREE.Box3()
  for (const part of parts) {
    part.computeBoundingBox()
    whole.union(part.boundingBox!)
  }
  whole.applyMatrix4(frame)
  return { core: whole, whole, kind: 'piece' }
}

/** How far a lamp's light reaches, in metres. */
const REACH = 5.5

/** Light as it lies on the ground: a sheet of the ground's own triangles, which fades away from the lamp. */
function lightUnder(L: Layout, lamp: Spot): THREE.BufferGeometry {
  const cells = 2 * Math.ceil(REACH / CELL + 0.5)
  const sheet = new THREE.PlaneGeometry(cells * CELL, cells * CELL, cells, cells).rotateX(-Math.PI / 2)
  const snap = (metres: number) => Math.round((metres + HALF) / CELL) * CELL - HALF
  sheet.translate(snap(lamp.x), 0, snap(lamp.z))
  const place = sheet.getAttribute('position')
  const light = new Float32Array(place.count * 3)
  for (let i = 0; i < place.count; i++) {
    const [x, z] = [place.getX(i), place.getZ(i)]
    place.setY(i, heightAt(L, x, z) + 0.06)
    const near = Math.max(0, 1 - Math.hypot(x - lamp.x, z - lamp.z) / REACH)
    light.fill(near * near * (3 - 2 * near), 3 * i, 3 * i + 3)
  }
  return sheet.setAttribute('color', new THREE.BufferAttribute(light, 3))
}

/** Warm pools of light under the lamps, which come up with the night. */
function lightGround(site: Site): void {
  const { L, animators, root } = site
  const lamps = L.props.filter(prop => prop.kind === 'lamp')
  const glow = glowMaterial(0xffb45c)
  glow.vertexColors = true
  const pools = new THREE.Mesh(mergeGeometries(lamps.map(lamp => lightUnder(L, lamp))), glow)
  root.add(pools)
  animators.push((_, night) => {
    glow.opacity = 0.34 * Math.max(0, night - 0.25)
    pools.visible = glow.opacity > 0
  })
}

function hangPennants({ L }: Site, parts: Builder, colours: readonly number[]): void {
  const lamps = L.props.filter(prop => prop.kind === 'lamp')
  const top = ({ x, z }: Spot) => [x, heightAt(L, x, z) + 3.3, z] as const
  for (const [i, lamp] of lamps.entries()) {
    bunting(parts, colours, ...top(lamp), ...top(lamps[(i + 1) % lamps.length]!), 0.9)
  }
}

function describeCentre({ L, interact }: Site): void {
  const { town } = REGIONS[L.region]!
  const { centre, centreName } = townOf(L.region)
  const sight =
    centre === 'fountain'
      ? 'Das Wasser des Brunnens glitzert im Licht.'
      : `${centreName} – das Wahrzeichen von ${town}.`
  const text = `${sight} Eine Inschrift: „${town} – gegründet von Menschen und Pukaris.“`
  const { x, z } = L.plaza
  interact.push({ kind: 'look', id: 'fountain', x, z, r: 4.2, label: centreName, text })
}
