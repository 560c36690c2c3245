/** The houses of a region, and what their doors lead to. */
import { REGIONS } from '../../data/regions.ts'
import { townOf } from '../../data/towns.ts'
import { TYPES } from '../../data/types.ts'
import { arena, healCenter, house, lab, leagueHall, shop, station } from '../../engine/buildings.ts'
import type { Pace } from '../../engine/pace.ts'
import { venue } from '../../engine/townstyle.ts'
import type { Building } from '../../logic/layout.ts'
import { footprint } from '../../logic/walkgrid.ts'
import { enliven, hides, type Site, settle } from './site.ts'

export async function raiseBuildings(site: Site, pace: Pace): Promise<void> {
  let houses = 0
  for (const building of site.L.buildings) {
    await pace()
    const { kind, yaw } = building
    if (kind === 'pavilion') {
      openVenue(site, building)
      continue
    }
    const model =
      kind === 'house' ? house(site.palette, townOf(site.L.region).house, houses++) : build(site, kind)
    if (!model) continue
    const { hw, hd } = footprint(building)
    hides(site, settle(site, model, building, yaw), hw, hd)
    openDoor(site, building)
  }
}

function build({ L, palette }: Site, kind: Building['kind']): THREE.Group | undefined {
  switch (kind) {
    case 'heal':
      return healCenter(palette)
    case 'shop':
      return shop(palette)
    case 'lab':
      return lab(palette)
    case 'arena':
      return arena(palette, typeColour(L.region), TYPES[REGIONS[L.region]!.types[0]].icon)
    case 'station':
      return station()
    case 'league':
      return leagueHall()
    default:
      return
  }
}

function typeColour(region: number): number {
  return Number.parseInt(TYPES[REGIONS[region]!.types[0]].color.slice(1), 16)
}

function openDoor({ interact }: Site, { id, kind, door: { x, z }, label, enter }: Building): void {
  if (enter) {
    interact.push({ kind: 'door', id: `door:${id}`, x, z, r: 1.9, label, prompt: 'Betreten', target: enter })
  } else if (kind === 'house') {
    interact.push({ kind: 'knock', id: `knock:${id}`, x, z, r: 1.6, label, prompt: 'Klopfen' })
  }
}

/** The champion's place is open to all sides. */
function openVenue(site: Site, building: Building): void {
  const { L, palette, interact } = site
  enliven(site, venue(building.venue, palette, typeColour(L.region)), building, building.yaw)
  const { x, z } = building
  const label = REGIONS[L.region]!.champion.name
  interact.push({ kind: 'champion', id: 'champion', x, z, r: 3.5, label, prompt: 'Champion' })
}
