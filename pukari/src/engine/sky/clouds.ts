/** The clouds of the sky until its photo has loaded. */
import { particleTexture } from '../textures.ts'
import { THREE } from '../three.ts'

/** Soft banks of cloud all around, which stand in until the sky photo has arrived. */
export function makeClouds(): { clouds: THREE.Group; material: THREE.SpriteMaterial } {
  const r = Math.random
  const material = new THREE.SpriteMaterial({
    map: particleTexture('soft'),
    color: 0xffffff,
    opacity: 0.85,
    depthWrite: false,
    fog: false,
  })
  const clouds = new THREE.Group()
  for (let i = 0; i < 14; i++) {
    const bank = new THREE.Group()
    for (let k = 0; k < 5; k++) {
      const puff = new THREE.Sprite(material)
      puff.scale.set(60 + 40 * r(), 30 + 15 * r(), 1)
      puff.position.set((k - 2) * 28 + 10 * r(), 8 * r(), 10 * r())
      bank.add(puff)
    }
    const angle = 2 * Math.PI * r()
    const distance = 200 + 120 * r()
    bank.position.set(distance * Math.cos(angle), 90 + 50 * r(), distance * Math.sin(angle))
    clouds.add(bank)
  }
  return { clouds, material }
}
