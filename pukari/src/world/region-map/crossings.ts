/** The bridges and boardwalks that carry roads over water and swamp. */
import { boardwalkSegment, bridge } from '../../engine/buildings.ts'
import { Builder, matrix } from '../../engine/geometry.ts'
import { heightAt } from '../../logic/layout.ts'
import { addSolid, type Site, settle } from './site.ts'

/** Top of the planks at a bridge's ends above the model's origin. */
const DECK = 0.43

export function buildBridges(site: Site): void {
  for (const { x, y, z, yaw, len, width } of site.L.bridges) {
    settle(site, bridge(len, width), { x, z }, yaw).position.y = y - DECK
  }
}

export function layBoardwalks(site: Site): void {
  const { L } = site
  for (const { pts, width } of L.roads.filter(road => road.kind === 'boardwalk')) {
    const planks = new Builder()
    for (let i = 1; i < pts.length; i += 2) {
      const [fromX, fromZ] = pts[i - 1]!
      const [toX, toZ] = pts[Math.min(i + 1, pts.length - 1)]!
      const length = Math.hypot(toX - fromX, toZ - fromZ)
      if (length < 0.5) continue
      const x = (fromX + toX) / 2
      const z = (fromZ + toZ) / 2
      const y = Math.max(heightAt(L, x, z), L.waterLevel + 0.15)
      const along = matrix(x, y, z, 0, Math.atan2(toX - fromX, toZ - fromZ))
      planks.add(boardwalkSegment(length + 0.4, width), null, along)
    }
    addSolid(site, planks)
  }
}
