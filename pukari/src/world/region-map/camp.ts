/** The shadow guild's camp, and its machine on the summit. */

import { REGIONS, SUMMIT, SUMMIT_SITE } from '../../data/regions.ts'
import { cage, captureDevice, guildBalloon, solid, tent } from '../../engine/buildings.ts'
import { Builder, matrix } from '../../engine/geometry.ts'
import { envMaterial } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import { hidesPart, place, type Site } from './site.ts'

export function pitchCamp(site: Site): void {
  const { L, save, interact, dynamic } = site
  if (L.region === SUMMIT) {
    const label = 'Vargas Maschine'
    const entry = { id: 'summitMachine', x: 0, z: -12, r: 7, label, prompt: 'Eingreifen' }
    interact.push({ kind: 'guild', ...entry, site: SUMMIT_SITE })
    return
  }
  const number = REGIONS[L.region]!.guild
  if (!L.guild || number === undefined) return

  const camp = place(site, new THREE.Group(), L.guild)
  // the game looks for the balloon in the first place
  const balloon = guildBalloon()
  balloon.position.z = -4
  balloon.visible = save.guild?.[number] !== 'done'
  const device = captureDevice()
  device.position.set(-6, 0, -3)
  const gear = solid(campGear(site, camp.position), envMaterial({ side: THREE.DoubleSide }))
  gear.receiveShadow = false
  camp.add(balloon, gear, device)
  dynamic.push({ kind: 'guildCamp', group: camp })
  stir(site, balloon, device)

  const { x, z } = L.guild
  const isLeft = () => save.guild?.[number] === 'done'
  interact.push({
    kind: 'guild',
    id: 'guild',
    x,
    z: z + 2,
    r: 7,
    site: number,
    // the map stays while the guild is driven out
    get label() {
      return isLeft() ? 'Verlassenes Lager' : 'Schattengilde'
    },
    get prompt() {
      return isLeft() ? 'Ansehen' : 'Eingreifen'
    },
  })
}

function campGear(site: Site, camp: THREE.Vector3): Builder {
  const b = new Builder()
  const add = (part: THREE.BufferGeometry, at: THREE.Matrix4) => {
    b.add(part, null, at)
    hidesPart(site, part.applyMatrix4(at).translate(camp.x, camp.y, camp.z))
  }
  add(tent(), matrix(-5, 0, 2))
  add(tent(0xf0974f), matrix(5, 0, 1, 0, 0.6))
  for (const x of [-3, 0, 3]) add(cage(), matrix(x, 0, 5.5))
  for (let i = 0; i < 4; i++) {
    const [x, z] = i < 2 ? [6, -2] : [7.1, -2.3]
    b.box(0.9, 0.9, 0.9, 0x6a4a3a, x, 0.45 + 0.9 * (i % 2), z, 0.3 * i)
  }
  return b
}

function stir({ animators }: Site, { userData }: THREE.Group, device: THREE.Group): void {
  const balloon: THREE.Group = userData['balloon']
  const flame: THREE.Mesh = balloon.userData['flame']
  const light: THREE.Mesh<THREE.BufferGeometry, THREE.MeshBasicMaterial> = device.userData['light']
  animators.push(t => {
    balloon.position.y = 0.3 * Math.sin(0.8 * t)
    balloon.rotation.y = 0.1 * Math.sin(0.3 * t)
    flame.scale.setScalar(0.8 + 0.4 * Math.random())
    light.material.opacity = 0.5 + 0.4 * Math.sin(6 * t)
  })
}
