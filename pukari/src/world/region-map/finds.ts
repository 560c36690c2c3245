/** Items to be picked up, and the boulders and thorns in the way of some. */
import { own } from '../../core/lookup.ts'
import { createRng } from '../../core/rng.ts'
import { ballModel, solid } from '../../engine/buildings.ts'
import { Builder, hewn, matrix } from '../../engine/geometry.ts'
import { particleTexture } from '../../engine/textures.ts'
import { THREE } from '../../engine/three.ts'
import { MATERIALS } from '../../engine/vegetation.ts'
import type { HiddenItem } from '../../logic/layout.ts'
import { place, type Site } from './site.ts'

export function scatterItems(site: Site): void {
  const { L, interact, animators } = site
  if (!L.items.length) return
  const material = new THREE.SpriteMaterial({
    map: particleTexture('star'),
    color: 0xfff2a0,
    blending: THREE.AdditiveBlending,
    depthWrite: false,
  })
  animators.push(t => {
    material.opacity = 0.55 + 0.35 * Math.sin(4 * t)
    material.rotation = t
  })
  for (const item of L.items) {
    const mesh = place(site, new THREE.Sprite(material), item, 0, 0.45)
    mesh.scale.set(0.6, 0.6, 1)
    mesh.visible = !isTaken(site, item)
    const { id, x, z } = item
    const label = item.flag === undefined ? 'Glitzern' : item.label
    interact.push({ kind: 'item', id: `item:${id}`, x, z, r: 1.4, label, prompt: 'Aufheben', item, mesh })
  }
}

function isTaken({ save }: Site, { id, flag }: HiddenItem): boolean {
  return Boolean(own(save.found ?? {}, id) || (flag && own(save.flags ?? {}, flag)))
}

export function blockTheWay(site: Site): void {
  const { L, save, interact } = site
  const { obstacle } = L
  if (!obstacle) return
  const { x, z, kind, reward } = obstacle
  const isBoulder = kind === 'boulder'
  const model = isBoulder ? solid(boulder(site.palette.rock), MATERIALS.rock()) : solid(thorns())
  const mesh = place(site, model, { x, z })
  mesh.visible = !own(save.found ?? {}, `obstacle:${L.region}`)
  const label = isBoulder ? 'Großer Felsbrocken' : 'Dorniges Gestrüpp'
  interact.push({
    kind: 'obstacle',
    id: 'obstacle',
    x,
    z,
    r: 2.6,
    label,
    prompt: 'Untersuchen',
    obstacle,
    mesh,
  })

  const capsule = place(site, ballModel(0xf0c040, 0.22), reward, 0, 0.25)
  capsule.visible = !own(save.found ?? {}, reward.id)
  interact.push({
    kind: 'gatedItem',
    id: 'gatedItem',
    x: reward.x,
    z: reward.z,
    r: 1.4,
    label: 'Gegenstand',
    prompt: 'Aufheben',
    reward,
    mesh: capsule,
  })
}

function boulder(colour: number): Builder {
  const stone = hewn(new THREE.IcosahedronGeometry(1.5, 4), 1.5, 0.26, 4)
  return new Builder().add(stone, colour, matrix(0, 1.1), { shade: 0.3 })
}

/** Canes that arch over each other, with thorns as long as fingers. */
function thorns(): Builder {
  const b = new Builder()
  const { next } = createRng('thorns')
  for (let i = 0; i < 26; i++) {
    const from = 2.39996 * i
    const to = from + 0.7 + 1.3 * next()
    const [near, far, high] = [0.3 + 0.8 * next(), 0.7 + 0.6 * next(), 1 + 1.3 * next()]
    const cane = new THREE.CubicBezierCurve3(
      new THREE.Vector3(near * Math.cos(from), -0.1, near * Math.sin(from)),
      new THREE.Vector3(1.5 * near * Math.cos(from), high, 1.5 * near * Math.sin(from)),
      new THREE.Vector3(1.6 * far * Math.cos(to), high, 1.6 * far * Math.sin(to)),
      new THREE.Vector3(far * Math.cos(to), -0.1, far * Math.sin(to)),
    )
    b.add(new THREE.TubeGeometry(cane, 10, 0.045, 5), i % 3 ? 0x5a6a3a : 0x6e4e3c)
    for (let k = 1; k < 10; k++) {
      const { x, y, z } = cane.getPoint(k / 10)
      const leans = matrix(x, y, z, 3 * next() - 1.5, 0, 3 * next() - 1.5)
      b.add(new THREE.ConeGeometry(0.04, 0.22, 4).translate(0, 0.11, 0), 0x8a7a50, leans)
      if (k % 2) b.add(new THREE.OctahedronGeometry(0.16), 0x4f7a3a, leans.scale(FLAT))
    }
  }
  return b
}

/** Of a leaf. */
const FLAT = new THREE.Vector3(1, 0.15, 0.6)
