/** Signposts, and the gates to the neighbouring regions. */
import { gate, signpost, solid } from '../../engine/buildings.ts'
import { Builder } from '../../engine/geometry.ts'
import { hides, place, type Site, settle, towards } from './site.ts'

/** Signs and sights face the plaza. */
export const PLAZA = { x: 0, z: 16 }

export function putUpSigns(site: Site): void {
  for (const { x, z, text, hint } of site.L.signs) {
    settle(site, signpost(text), { x, z }, towards({ x, z }, PLAZA))
    const entry = { id: `sign:${text}`, x, z, r: 1.6, text }
    site.interact.push(
      hint
        ? { ...entry, kind: 'pzhint', label: 'Hinweistafel', prompt: 'Tipp lesen' }
        : { ...entry, kind: 'look', label: 'Wegweiser', prompt: 'Lesen' },
    )
  }
}

export function openGates(site: Site): void {
  const { L, palette, interact, dynamic } = site
  for (const { id, x, z, yaw, to, label } of L.gates) {
    hides(site, settle(site, gate(palette, label), { x, z }, yaw), 11, 1)
    const barrier = place(site, solid(barrierParts()), { x, z }, yaw)
    dynamic.push({ kind: 'gateBarrier', gate: id, mesh: barrier, to })
    const inside = id === 'south' ? z - 2 : z + 2
    interact.push({
      kind: 'gate',
      id: `gate:${id}`,
      x,
      z: inside,
      r: 3.4,
      label,
      prompt: 'Reisen',
      to,
      gate: id,
    })
  }
}

function barrierParts(): Builder {
  const wood = 0x5a4636
  const b = new Builder()
  for (let k = -3; k <= 3; k++) b.box(0.16, 4.6, 0.16, wood, 0.9 * k, 2.3, 0)
  for (const y of [3.8, 1.2]) b.box(6.4, 0.2, 0.2, wood, 0, y, 0)
  return b
}
