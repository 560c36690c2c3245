/** Stands in for what nobody has built yet: says so once and lets everything else go on. */
import type { Figure } from '../../engine/characters/figure.ts'
import { THREE } from '../../engine/three.ts'

const told = new Set<string>()

export function notBuilt(what: string): void {
  if (told.has(what)) return
  told.add(what)
  console.warn(`PUKARI: ${what} is not built yet`)
}

/** A post that stands where a person is going to be. */
export function post(): Figure {
  const root = new THREE.Mesh(
    new THREE.CapsuleGeometry(0.3, 1.1).translate(0, 0.85, 0),
    new THREE.MeshLambertMaterial({ color: 0xd06040 }),
  )
  const idle = () => {}
  return {
    root,
    dims: { legLen: 0.8 },
    speed: 0,
    target: 'idle',
    hold: idle,
    play: idle,
    setLocomotion: idle,
    setTalking: idle,
    update: idle,
  }
}
