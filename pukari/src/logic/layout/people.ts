/** Where residents and trainers of a region stand. */
import type { Region } from '../../data/regions.ts'
import type { Layout, Spot } from './record.ts'

const HOMES = new Set(['house', 'shop', 'lab'])

/** Gives every resident a place on the plaza and a day: mornings and evenings there, a stroll, a night at home. */
export function settleResidents(layout: Layout, region: Region): void {
  const { plaza } = layout
  const around = (angle: number, distance: number): Spot => ({
    x: plaza.x + Math.cos(angle) * distance,
    z: plaza.z + Math.sin(angle) * distance,
  })
  const homes = layout.buildings.filter(b => HOMES.has(b.kind))
  region.npcs.forEach(({ role, name }, idx) => {
    const angle = (2 * Math.PI * idx) / region.npcs.length + 0.4
    // inside the ring of benches
    const day = around(angle, plaza.r - 5.5)
    const stroll = around(angle + 0.6, plaza.r + 4)
    const home = homes[idx % homes.length]!
    const out = Math.hypot(home.door.x - home.x, home.door.z - home.z)
    const night = {
      x: home.door.x + (1.6 * (home.door.x - home.x)) / out,
      z: home.door.z + (1.6 * (home.door.z - home.z)) / out,
    }
    const schedule = [
      { from: 360, to: 720, at: day },
      { from: 720, to: 1080, at: stroll },
      { from: 1080, to: 1320, at: day },
      { from: 1320, to: 360, at: night },
    ]
    layout.npcs.push({ idx, role, name, ...day, schedule })
  })
}

export function postTrainers(layout: Layout): void {
  const post = (id: string, x: number, z: number, ry: number) => {
    layout.trainers.push({ id, x: layout.mirror * x, z, ry: layout.mirror * ry })
  }
  post(`route_${layout.region}_0`, 9, 76, -Math.PI / 2)
  post(`route_${layout.region}_1`, -9, -60, Math.PI / 2)
  post(`route_${layout.region}_2`, 24, -50, Math.PI)
  if (layout.region % 2 === 1) post(`double_${layout.region}`, -8, -86, Math.PI / 2)
}
