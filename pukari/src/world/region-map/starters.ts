/** The glass dome of the first region, where the player chooses a first creature. */
import { ballModel, glassDome, podium } from '../../engine/buildings.ts'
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
  const dome = place(site, glassDome(L.dome.r), L.dome, yaw, 0.05)
  const whole = new THREE.Box3().setFromObject(dome)
  // its floor stays
  whole.min.y = dome.position.y
  site.houses.push({ core: whole, whole, kind: 'around' })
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
