/** What is worth a detour: the landmark, the chest, the star nest, the cave and the shrines. */
import { chestModel, landmark, shrineStone, solid } from '../../engine/buildings.ts'
import { mix } from '../../engine/colour.ts'
import { Builder, lumpy, matrix } from '../../engine/geometry.ts'
import { glowMaterial } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import { softGlow } from '../../engine/townstyle/light.ts'
import { MATERIALS } from '../../engine/vegetation.ts'
import { heightAt, type Layout } from '../../logic/layout.ts'
import { LANDMARK } from '../../logic/walkgrid.ts'
import { caveMouth } from './cave-mouth.ts'
import { hides, place, type Site, settle, towards } from './site.ts'
import { isMachineOff } from './summit.ts'
import { PLAZA } from './ways.ts'

/** Metres from which a landmark can be looked at. */
const LANDMARK_REACH: Readonly<Partial<Record<Layout['landmark']['kind'], number>>> = {
  volcano: 22,
  bigtree: 8,
  windmills: 8,
  observatory: 7.5,
  suntemple: 9.5,
  crystalspires: 6,
  mill: 7,
  lighthouse: 6,
  machine: 8,
  // it stands in the water and is looked at from the beach
  moonarch: 14,
}

export function showLandmark(site: Site): void {
  const { L, palette, animators, interact } = site
  const { x, z, kind, name } = L.landmark
  // through the machine on the summit one looks at the hall behind it, past its arms
  const turn = kind === 'machine' ? Math.PI / 4 : 0
  const model = place(site, landmark(kind, palette), { x, z }, towards({ x, z }, PLAZA) + turn)
  // the volcano brings its own slopes; the arch of the bay stands in the water
  if (kind === 'volcano') model.position.y = 0
  else if (kind === 'moonarch') model.position.y = Math.max(model.position.y, L.waterLevel)
  const solid = LANDMARK[kind]
  if (solid > 0) hides(site, model, solid, solid)
  const animate: Animate | null = model.userData['animate']
  if (animate) animators.push(kind === 'machine' ? untilStopped(site, model, animate) : animate)
  const r = LANDMARK_REACH[kind] ?? 6
  interact.push({ kind: 'landmark', id: 'landmark', x, z, r, label: name, prompt: 'Ansehen' })
}

type Animate = (t: number, night: number) => void

/** The machine runs until the player's victory, and is dark from then on. */
function untilStopped({ save }: Site, { userData }: THREE.Group, run: Animate): Animate {
  const core: THREE.Mesh = userData['core']
  // as it stands when it has stopped
  run(0, 0)
  return (t, night) => {
    core.visible = !isMachineOff(save)
    if (core.visible) run(t, night)
  }
}

export function hideChest(site: Site): void {
  const { L, save, interact } = site
  if (!L.chest) return
  const { x, z } = L.chest
  const open = Boolean(save.chests?.[`region:${L.region}`])
  const mesh = place(site, chestModel(open), { x, z }, towards({ x, z }, { x: 0, z: 10 }))
  interact.push({ kind: 'chest', id: 'chest', x, z, r: 1.8, label: 'Truhe', prompt: 'Öffnen', mesh })
}

/** Where strong creatures gather: crystals around a column of light. */
export function lightNest(site: Site): void {
  const { L, palette, animators, interact } = site
  if (!L.nest) return
  const { x, z } = L.nest
  const crystals = new Builder()
  for (let k = 0; k < 7; k++) {
    const angle = (2 * Math.PI * k) / 7
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)]
    const h = 0.9 + 0.45 * (k % 3)
    const at = matrix(1.25 * cos, 0.5 * h, 1.25 * sin, 0.25 * sin, angle, 0.25 * cos, 0.55, 1.6 * h, 0.55)
    crystals.add(new THREE.OctahedronGeometry(0.42), 0xb58cff, at)
  }
  crystals.cyl(1.5, 1.7, 0.3, 0x6a5a8a, 0, 0, 0, 18)
  // the rock under it reaches into the ground, which may slope
  const rock = lumpy(new THREE.CylinderGeometry(1.7, 2.6, 3.4, 11, 4), 0.16, 5, false)
  crystals.add(rock, mix(palette.rock, 0x5d5470, 0.4), matrix(0, -1.75), { shade: 0.3 })
  settle(site, solid(crystals), { x, z })

  place(site, column(), { x, z }, 0, 4.4)
  const core = place(
    site,
    new THREE.Mesh(new THREE.SphereGeometry(0.5), glowMaterial(0xfff0ff, 0.9)),
    { x, z },
    0,
    0.9,
  )
  animators.push(t => core.scale.setScalar(1 + 0.12 * Math.sin(3 * t)))
  interact.push({ kind: 'raid', id: 'nest', x, z, r: 2.6, label: 'Sternennest', prompt: 'Raid' })
}

/** Light that thins out to both sides and towards the sky. */
function column(): THREE.Mesh {
  const shape = new THREE.CylinderGeometry(0.9, 1.2, 9, 18, 1, true)
  const { count } = shape.getAttribute('position')
  // of its two rings only the lower one, which comes last, shines
  const shine = new Float32Array(3 * count).fill(1, (3 * count) / 2)
  shape.setAttribute('color', new THREE.BufferAttribute(shine, 3))
  const light = softGlow(shape, 0xd8b8ff, 0.7)
  light.material.vertexColors = true
  return light
}

export function openCave(site: Site): void {
  const { L, palette, interact } = site
  if (!L.cave) return
  const { x, z, name } = L.cave
  const yaw = towards({ x, z }, { x: 0, z: 0 })
  const [sin, cos] = [Math.sin(yaw), Math.cos(yaw)]
  // in front of the steep wall that it leads into, or the slope would cover its mouth
  const mouth = { x: x + 3.2 * sin, z: z + 3.2 * cos }
  settle(site, solid(caveMouth(palette.rock), MATERIALS.rock()), mouth, yaw, -0.2)
  interact.push({
    kind: 'door',
    id: 'cave',
    x: mouth.x + 2.5 * sin,
    z: mouth.z + 2.5 * cos,
    r: 2.4,
    label: name,
    prompt: 'Betreten',
    target: 'cave',
  })
}

export function raiseShrines(site: Site): void {
  const { legend, healStation } = site.L
  if (legend) {
    raiseStone(site, legend, 0xd8d0f0)
    const around = new THREE.SphereGeometry(1.3, 20, 14).scale(1, 1.6, 1)
    const light = place(site, softGlow(around, 0xe8dcff, 0.5), legend, 0, 2.2)
    light.visible = false
    const { x, z } = legend
    const label = 'Uralter Schrein'
    const prompt = 'Untersuchen'
    site.interact.push({ kind: 'legend', id: 'legend', x, z: z + 1, r: 3.2, label, prompt, light })
  }
  if (healStation) {
    raiseStone(site, healStation, 0xffd27a)
    const { x, z } = healStation
    site.interact.push({
      kind: 'heal',
      id: 'summitHeal',
      x,
      z,
      r: 2.2,
      label: 'Heilquelle',
      prompt: 'Heilen',
    })
  }
}

function raiseStone({ L, still }: Site, { x, z }: { x: number; z: number }, colour: number): void {
  const stone = new Builder().add(shrineStone(colour), null, matrix(x, heightAt(L, x, z), z))
  still.add(solid(stone))
}
