/** The glass dome of the first region, where the player chooses a first creature. */
import { ballModel, DOME_WALL, glassDome, podium } from '../../engine/buildings.ts'
import { THREE } from '../../engine/three.ts'
import { place, type Site, settle } from './site.ts'

const CAPSULES = [
  { species: 'glutzahn', label: 'Rote Pukari-Kapsel', colour: 0xf1845b },
  { species: 'plaetscher', label: 'Blaue Pukari-Kapsel', colour: 0x64b7e4 },
  { species: 'samenling', label: 'Grüne Pukari-Kapsel', colour: 0x79be88 },
] as const

export function showStarters(site: Site): void {
  const { L, save, interact, animators } = site
  if (!L.dome) return
  const { yaw, podium: stand } = L.dome
  // its panes are drawn after all that stands inside
  surround(site, place(site, glassDome(L.dome.r), L.dome, yaw, 0.05))
  const table = new THREE.Box3().setFromObject(settle(site, podium(), stand, yaw, 0.25))
  // the capsules go with it
  table.max.y += 1
  site.houses.push({ core: table, whole: table, kind: 'piece' })

  for (const [i, { species, label, colour }] of CAPSULES.entries()) {
    const across = 0.8 * (i - 1)
    const capsule = place(site, ballModel(colour, 0.26), stand, yaw, 1.35)
    capsule.position.x += Math.cos(yaw) * across
    capsule.position.z -= Math.sin(yaw) * across
    const { y } = capsule.position
    animators.push(t => {
      capsule.visible = !(save.flags?.['starterChosen'] && save.flags['starter'] === species)
      capsule.position.y = y + 0.04 * Math.sin(2 * t + i)
    })
    const angle = yaw + 0.75 * (i - 1)
    interact.push({
      kind: 'starter',
      id: `starter:${i}`,
      x: stand.x + 2.3 * Math.sin(angle),
      z: stand.z + 2.3 * Math.cos(angle),
      r: 0.9,
      label,
      prompt: 'Untersuchen',
      species,
    })
  }
}

/** Metres from the dome's middle within which only its top goes, for the sake of the capsules. */
const INSIDE = { r: 2.4, h: 2.3 }

/** Whoever stands in the dome or behind it is seen; its floor stays, and the wall around it. */
function surround({ houses }: Site, dome: THREE.Group): void {
  const { x, y, z } = dome.position
  const core = new THREE.Box3().setFromObject(dome)
  core.min.y = y + DOME_WALL + 0.002
  const top = core.clone()
  top.min.y = y + INSIDE.h
  const [west, east, north, south] = [core.clone(), core.clone(), core.clone(), core.clone()]
  west.max.x = x - INSIDE.r
  east.min.x = x + INSIDE.r
  north.max.z = z - INSIDE.r
  south.min.z = z + INSIDE.r
  for (const whole of [top, west, east, north, south]) houses.push({ core, whole, kind: 'around' })
}
