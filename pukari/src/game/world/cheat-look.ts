/** Cheats that only change how the player looks. */
import { freeFigure } from '../../engine/dispose.ts'
import { globalUniforms, glowMaterial } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import { isOn } from '../../logic/cheats.ts'
import type { World } from './base.ts'

const GIANT = 2.6
const MINI = 0.4
const RINGS = [
  { radius: 0.75, color: 0xffd34d },
  { radius: 0.97, color: 0x7fd8ff },
  { radius: 1.19, color: 0xff7ad9 },
]

type Ring = THREE.Mesh<THREE.TorusGeometry, THREE.MeshBasicMaterial>

export function cheatLook(world: World, dt: number): void {
  const { save, player, cheatAura } = world
  if (!player) return
  const size = isOn(save, 'giant') ? GIANT : isOn(save, 'mini') ? MINI : 1
  const missing = size - player.root.scale.x
  if (Math.abs(missing) > 0.001) player.root.scale.setScalar(size - missing * (1 - Math.min(1, 6 * dt)))

  if (!isOn(save, 'aura')) {
    if (cheatAura) freeFigure({ root: cheatAura })
    world.cheatAura = null
    return
  }
  const aura = cheatAura ?? makeAura()
  world.cheatAura = aura
  // new clothes are a new figure
  if (aura.parent !== player.root) player.root.add(aura)
  climb(aura, globalUniforms.uTime.value)
}

function makeAura(): THREE.Group {
  const aura = new THREE.Group()
  for (const { radius, color } of RINGS) {
    const ring = new THREE.Mesh(new THREE.TorusGeometry(radius, 0.05, 8, 40), glowMaterial(color, 0.75))
    ring.rotation.x = Math.PI / 2
    aura.add(ring)
  }
  return aura
}

/** One after another the rings rise from the feet and fade. */
function climb(aura: THREE.Group, t: number): void {
  for (const [i, ring] of (aura.children as Ring[]).entries()) {
    const risen = (0.6 * t + i / RINGS.length) % 1
    ring.position.y = 0.15 + 1.9 * risen
    ring.rotation.z = 1.5 * t * (i % 2 ? -1 : 1)
    ring.material.opacity = 0.8 * (1 - risen)
  }
}
