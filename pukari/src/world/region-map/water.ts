/** The surfaces of lakes, rivers, seas and clouds. */

import type { Point } from '../../core/noise.ts'
import { createRng } from '../../core/rng.ts'
import { solid } from '../../engine/buildings.ts'
import { matrix } from '../../engine/geometry.ts'
import { waterMaterial } from '../../engine/materials.ts'
import {
  addShallows,
  cloudSeaMaterial,
  iceMaterial,
  lavaMaterial,
  waterfallMaterial,
} from '../../engine/terrain.ts'
import { cloudBankTexture } from '../../engine/textures.ts'
import { THREE } from '../../engine/three.ts'
import { MATERIALS } from '../../engine/vegetation.ts'
import {
  type Bay,
  bodyWithin,
  CELL,
  type Clouds,
  HALF,
  heightAt,
  type Layout,
  type Sea,
  type Spot,
  type Stream,
  streamLevel,
  type Water,
} from '../../logic/layout.ts'
import { caveMouth } from './cave-mouth.ts'
import type { Site } from './site.ts'

const ICE_LEVEL = -0.25

export function pourWater(site: Site): void {
  pourLakes(site)
  for (const body of site.L.water) {
    switch (body.kind) {
      case 'river':
      case 'lava':
        pourStream(site, body)
        break
      case 'sea':
      case 'bay':
        pourSea(site, body)
        break
      case 'clouds':
        spreadClouds(site, body)
    }
  }
}

/** Water over the region's ground. */
function overBed({ bed }: Site, color: number, opacity?: number, surf = 0): THREE.Material {
  return addShallows(waterMaterial(color, opacity === undefined ? {} : { opacity }), bed, surf)
}

/** Lies flat at a height; the ground hides what reaches beneath it. */
function lay({ root }: Site, mesh: THREE.Mesh, x: number, y: number, z: number): THREE.Mesh {
  mesh.position.set(x, y, z)
  mesh.receiveShadow = true
  root.add(mesh)
  return mesh
}

/** All lakes of a region lie level and may touch: they share one surface, or two layers of water would show. */
function pourLakes(site: Site): void {
  const { L, palette, surfaces } = site
  const frozen = L.water.filter(body => body.kind === 'ice')
  if (frozen.length) lay(site, new THREE.Mesh(lakeSurface(frozen), iceMaterial(site.bed)), 0, ICE_LEVEL, 0)
  const lakes = L.water.filter(body => body.kind === 'lake')
  if (!lakes.length) return
  const isSwamp = L.cfg.water === 'swamp'
  const material = overBed(site, isSwamp ? 0x4f7a5a : palette.water)
  surfaces.push(lay(site, new THREE.Mesh(lakeSurface(lakes), material), 0, L.waterLevel, 0))
}

/** Squares wherever there is a lake, and a little beyond its edge, where the ground hides them. */
function lakeSurface(lakes: readonly Water[]): THREE.BufferGeometry {
  const shore = 2
  const positions: number[] = []
  for (let z = -HALF; z < HALF; z += CELL) {
    for (let x = -HALF; x < HALF; x += CELL) {
      if (!lakes.some(lake => bodyWithin(lake, x + CELL / 2, z + CELL / 2, shore))) continue
      const [east, south] = [x + CELL, z + CELL]
      positions.push(x, 0, z, x, 0, south, east, 0, z, east, 0, z, x, 0, south, east, 0, south)
    }
  }
  const surface = new THREE.BufferGeometry()
  surface.setAttribute('position', new THREE.Float32BufferAttribute(positions, 3))
  surface.computeVertexNormals()
  return surface
}

function pourStream(site: Site, stream: Stream): void {
  const { L, palette, surfaces, animators } = site
  const ribbon = ribbonAlong(L, stream)
  leaveByCave(site, stream, 0)
  if (stream.kind === 'river') {
    surfaces.push(lay(site, new THREE.Mesh(ribbon, overBed(site, palette.water)), 0, 0, 0))
    fallIn(site, stream)
    return
  }
  leaveByCave(site, stream, -1)
  const lava = lavaMaterial()
  lay(site, new THREE.Mesh(ribbon, lava), 0, 0, 0)
  animators.push(t => lava.color.setHSL(0.04 + 0.01 * Math.sin(2 * t), 1, 0.5 + 0.05 * Math.sin(3 * t)))
}

/** Follows the stream between its banks and a little under them. */
function ribbonAlong(L: Layout, stream: Stream): THREE.BufferGeometry {
  const { pts, width } = stream
  const half = width / 2 + 2.5
  const positions: number[] = []
  const index: number[] = []
  for (const [i, [x, z]] of pts.entries()) {
    const [fromX, fromZ] = pts[i - 1] ?? [x, z]
    const [toX, toZ] = pts[i + 1] ?? [x, z]
    const length = Math.hypot(toX - fromX, toZ - fromZ) || 1
    const acrossX = (toZ - fromZ) / length
    const acrossZ = (fromX - toX) / length
    const y = streamLevel(L, stream, i)
    positions.push(x + acrossX * half, y, z + acrossZ * half, x - acrossX * half, y, z - acrossZ * half)
    const a = 2 * i
    if (i > 0) index.push(a - 2, a - 1, a, a - 1, a + 1, a)
  }
  const geometry = new THREE.BufferGeometry()
  geometry.setAttribute('position', new THREE.Float32BufferAttribute(positions, 3))
  geometry.setIndex(index)
  geometry.computeVertexNormals()
  return geometry
}

/** Where a stream meets the hills that close the region, and the yaw from there along its bed. */
function endOf({ pts }: Stream, end: 0 | -1): Spot & { yaw: number } {
  const edge = HALF - 2.6
  const isInside = ([x, z]: Point) => Math.max(Math.abs(x), Math.abs(z)) < edge
  const [x, z] = end === 0 ? pts.find(isInside)! : pts.findLast(isInside)!
  const [outerX, outerZ] = pts.at(end)!
  const share =
    (edge - Math.max(Math.abs(x), Math.abs(z))) / Math.max(Math.abs(outerX - x), Math.abs(outerZ - z))
  const at = { x: x + (outerX - x) * share, z: z + (outerZ - z) * share }
  return {
    ...at,
    yaw: Math.abs(at.x) > Math.abs(at.z) ? -Math.sign(at.x) * (Math.PI / 2) : at.z > 0 ? Math.PI : 0,
  }
}

function leaveByCave({ L, palette, still }: Site, stream: Stream, end: 0 | -1): void {
  const { x, z, yaw } = endOf(stream, end)
  const y = streamLevel(L, stream, end === 0 ? 0 : stream.pts.length - 1)
  const mouth = solid(caveMouth(palette.rock), MATERIALS.rock())
  mouth.position.set(x, y, z)
  mouth.rotation.y = yaw
  still.add(mouth)
}

/** A river comes down the hills that close the region. */
function fallIn({ L, root }: Site, stream: Stream): void {
  const { x, z, yaw } = endOf(stream, -1)
  const foot = streamLevel(L, stream, stream.pts.length - 1)
  const [sin, cos] = [Math.sin(yaw), Math.cos(yaw)]
  const top = heightAt(L, x - 2.6 * sin, z - 2.6 * cos)
  const fall = new THREE.PlaneGeometry(stream.width - 1, top - foot, 1, 8)
  // clings to the wall, which leans back, and curls over its edge
  const position = fall.getAttribute('position')
  for (let i = 0; i < position.count; i++) {
    const up = position.getY(i) / (top - foot) + 0.5
    position.setZ(i, 0.9 - 1.6 * up - 0.9 * up ** 8)
  }
  fall.computeVertexNormals()
  const mesh = new THREE.Mesh(fall, waterfallMaterial(foot))
  mesh.position.set(x, (top + foot) / 2, z)
  mesh.rotation.y = yaw
  root.add(mesh)
}

function pourSea(site: Site, body: Sea | Bay): void {
  const { L, palette, surfaces } = site
  const belowCliffs = body.kind === 'sea' && body.cliff
  const plane = new THREE.PlaneGeometry(600, 600).rotateX(-Math.PI / 2)
  const mesh = new THREE.Mesh(plane, overBed(site, palette.water, 0.9, 1))
  surfaces.push(lay(site, mesh, 0, L.waterLevel - (belowCliffs ? 6 : 0), 0))
}

const BANKS = 54
const NIGHT_BANK = new THREE.Color(0x3c4470)
const DAY_BANK = new THREE.Color(0xffffff)

/** A sea of clouds under the island, with banks that rise out of it around the edge. */
function spreadClouds(site: Site, { radius }: Clouds): void {
  const floor = new THREE.Mesh(new THREE.PlaneGeometry(900, 900).rotateX(-Math.PI / 2), cloudSeaMaterial())
  floor.position.y = -26
  const material = new THREE.MeshBasicMaterial({
    map: cloudBankTexture(),
    transparent: true,
    depthWrite: false,
    fog: false,
  })
  const ring = new THREE.InstancedMesh(new THREE.PlaneGeometry(46, 23), material, BANKS)
  ring.count = 0
  const hasRoutes = site.L.gates.some(gate => Math.abs(gate.z) > radius)
  const { next } = createRng(`banks:${site.L.region}`)
  for (let i = 0; i < BANKS; i++) {
    // the far ones come first: each is drawn over those behind it
    const near = i / BANKS
    const angle = 2.39996 * i
    const distance = radius + 14 + 62 * (1 - near)
    const [x, z] = [distance * Math.cos(angle), distance * Math.sin(angle)]
    // the routes to the neighbours stay clear
    if (hasRoutes && Math.abs(x) < 34) continue
    const y = -6 + 6 * next()
    ring.setMatrixAt(
      ring.count++,
      matrix(x, y, z, 0, Math.atan2(-x, -z), 0, (0.6 + 0.5 * next()) * (2 - near)),
    )
  }
  // seen from everywhere on the island
  ring.frustumCulled = false
  site.root.add(floor, ring)
  site.animators.push((t, night) => {
    ring.rotation.y = 0.03 * Math.sin(0.04 * t)
    material.color.copy(DAY_BANK).lerp(NIGHT_BANK, night)
  })
}
