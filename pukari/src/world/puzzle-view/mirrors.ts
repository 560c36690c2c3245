/** Mirrors that lead a beam of light to a crystal. */
import { Builder, matrix } from '../../engine/geometry.ts'
import { envMaterial, glowMaterial } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import { type CrystalPuzzle, rotateMirror, traceBeam } from '../../logic/puzzles.ts'
import { addTiles } from './platform.ts'
import { add, blockCircle, cellCentre, halos, orb, type Pieces, type Site, thingAt, turning } from './site.ts'

const CELL = 2
/** Height of the beam, in metres. */
const BEAM = 1.3
const HIT = 0xfff2a0
const MISSED = 0xffd0a0

export function mirrors(site: Site, state: CrystalPuzzle): Pieces {
  const { w, h, source, target } = state
  const centre = ({ x, y }: { x: number; y: number }) => cellCentre(w, h, [x, y], CELL)
  addTiles(site, w, h, CELL, 0x8c8596)
  addSource(site, ...centre(source))
  const crystal = addTarget(site, ...centre(target))

  // a puzzle may name two mirrors for one cell; the light meets only the first
  const standing = state.mirrors.filter(
    mirror => mirror === state.mirrors.find(({ x, y }) => x === mirror.x && y === mirror.y),
  )
  const places = standing.map(centre)
  for (const [i, [x, z]] of places.entries()) {
    const idx = state.mirrors.indexOf(standing[i]!)
    blockCircle(site, x, z, 0.55)
    site.interact.push(
      thingAt(site, x, z + 1.1, {
        id: `pz:mirror${idx}`,
        act: 'mirror',
        idx,
        r: 1,
        label: 'Spiegel',
        prompt: 'Drehen',
      }),
    )
  }
  const glass = new THREE.MeshPhongMaterial({ vertexColors: true, shininess: 120, specular: 0xffffff })
  const parts: [THREE.BufferGeometry, THREE.Material][] = [
    [standGeometry(), envMaterial()],
    [paneGeometry(), glass],
  ]
  const turn = turning(site, parts, places, i => yawOf(standing[i]!.o))

  const beam = add(site, new THREE.Mesh(new THREE.BufferGeometry(), glowMaterial(MISSED, 0.75)), 0, BEAM)
  function show(): void {
    const { hit, cells, exit } = traceBeam(state)
    const points = [source, ...cells, ...(exit ? [exit] : [])].map(centre)
    beam.geometry.dispose()
    beam.geometry = beamThrough(points)
    beam.material.color.set(hit ? HIT : MISSED)
  }
  show()

  return {
    size: (Math.max(w, h) + 1) * CELL,
    act(entry) {
      rotateMirror(state, entry.idx!)
      show()
      return { sound: 'puzzle' }
    },
    update(dt, t) {
      turn(dt)
      crystal.rotation.y = 0.6 * t
    },
    showSolved() {
      crystal.material.emissiveIntensity = 1.2
    },
  }
}

/** "/" runs from the south-west to the north-east. */
const yawOf = (o: number) => (o === 0 ? Math.PI / 4 : -Math.PI / 4)

function beamThrough(points: readonly (readonly [number, number])[]): THREE.BufferGeometry {
  const b = new Builder()
  for (const [i, [x, z]] of points.entries()) {
    const next = points[i + 1]
    if (!next) break
    const [dx, dz] = [next[0] - x, next[1] - z]
    const ray = new THREE.CylinderGeometry(0.07, 0.07, Math.hypot(dx, dz), 6, 1, true).rotateX(Math.PI / 2)
    b.add(ray, null, matrix(x + dx / 2, 0, z + dz / 2, 0, Math.atan2(dx, dz)))
  }
  return b.build()
}

function addSource(site: Site, x: number, z: number): void {
  const { fixed } = site
  fixed.cyl(0.4, 0.5, 2.2, 0xd8d0c0, x, 1.1, z, 16, { shade: 0.2 })
  fixed.add(new THREE.TorusGeometry(0.5, 0.07, 8, 24), 0xf5cd77, matrix(x, 2.3, z, 0, Math.PI / 2))
  add(site, orb(0.45, 0xfff2a0, 0.95), x, 2.3, z)
  // the light leaves through an eye at the height of the mirrors
  add(site, orb(0.2, 0xfff2a0, 0.9), x + 0.4, BEAM, z)
  halos(site, [[x, 2.3, z]], 3, 0x6a5a30)
  blockCircle(site, x, z, 0.6)
}

function addTarget(
  site: Site,
  x: number,
  z: number,
): THREE.Mesh<THREE.BufferGeometry, THREE.MeshPhongMaterial> {
  site.fixed.cyl(0.5, 0.6, 0.6, 0xd8d0c0, x, 0.3, z, 16)
  site.fixed.cyl(0.56, 0.56, 0.08, 0xf5cd77, x, 0.6, z, 16)
  blockCircle(site, x, z, 0.6)
  const material = new THREE.MeshPhongMaterial({
    color: 0x9ef0ff,
    emissive: 0x3ab0ff,
    emissiveIntensity: 0.2,
    shininess: 100,
    flatShading: true,
  })
  const crystal = new THREE.Mesh(new THREE.OctahedronGeometry(0.6).scale(1, 1.6, 1), material)
  crystal.castShadow = true
  return add(site, crystal, x, 1.4, z)
}

function standGeometry(): THREE.BufferGeometry {
  return new Builder()
    .cyl(0.25, 0.35, 0.8, 0x8a6444, 0, 0.4, 0, 12, { shade: 0.2 })
    .cyl(0.3, 0.3, 0.07, 0xc8a050, 0, 0.72, 0, 12)
    .box(1.4, 1.2, 0.06, 0xc8a050, 0, BEAM, -0.06)
    .build()
}

function paneGeometry(): THREE.BufferGeometry {
  const b = new Builder().box(1.3, 1.1, 0.1, 0xd8f0ff, 0, BEAM, 0)
  for (const x of [-0.3, 0.05])
    b.add(new THREE.BoxGeometry(0.09, 0.9, 0.01), 0xffffff, matrix(x, BEAM, 0.052, 0, 0, -0.5))
  return b.build()
}
