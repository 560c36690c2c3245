/** What lies about to be picked up, and what bars the way to some of it. */
import { own } from '../../core/lookup.ts'
import { ballModel, solid } from '../../engine/buildings.ts'
import { Builder, lumpy, matrix } from '../../engine/geometry.ts'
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
  const stone = lumpy(new THREE.DodecahedronGeometry(1.4, 2), 0.4, 4)
  return new Builder().add(stone, colour, matrix(0, 1.1), { shade: 0.3 })
}

function thorns(): Builder {
  const b = new Builder()
  for (let i = 0; i < 9; i++) {
    const at = matrix(
      0.9 * Math.cos(0.7 * i),
      0.8,
      0.9 * Math.sin(0.7 * i),
      0.4 * Math.sin(i),
      i,
      0.4 * Math.cos(i),
    )
    b.add(new THREE.ConeGeometry(0.25, 1.6, 5), 0x5a6a3a, at)
  }
  return b
}
