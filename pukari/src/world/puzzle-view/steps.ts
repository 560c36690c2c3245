/** Plates to be stepped on in the order of the dots on their pillars. */
import { Builder } from '../../engine/geometry.ts'
import { clueTexture } from '../../engine/textures.ts'
import { THREE } from '../../engine/three.ts'
import { type OrderPuzzle, stepOrder } from '../../logic/puzzles.ts'
import { addTiles } from './platform.ts'
import { add, blockCircle, type Pieces, type Site, thingAt, trace } from './site.ts'

const STONE = 0x8a9aa8
const ALARM = 0xd86a6a
const ZONE = 0.85
/** Seconds for which the plates are red after a wrong step. */
const FLASH = 0.6
const ROW = 1
const PILLARS = ROW - 2.2

export function steps(site: Site, state: OrderPuzzle): Pieces {
  addTiles(site, 6, 6, 2.1, 0x958f84, 0.025)
  const xs = state.dots.map((_, i) => 2.4 * (i - (state.n - 1) / 2))
  const hexagon = new Builder()
    .cyl(0.9, 0.96, 0.12, 0x98a0a8, 0, 0, 0, 6)
    .cyl(0.74, 0.74, 0.02, 0xb4bcc4, 0, 0.06, 0, 6)
    .cyl(0.34, 0.34, 0.02, 0x808890, 0, 0.066, 0, 6)
    .build()
  const plates = xs.map((x, i) => {
    addPillar(site, x, state.dots[i]!, i)
    trace(site.fixed, x, ROW - 0.9, x, PILLARS + 0.35, 0x9ab0c8)
    const material = new THREE.MeshLambertMaterial({
      color: STONE,
      emissive: 0x4080ff,
      emissiveIntensity: 0,
      vertexColors: true,
    })
    const plate = add(site, new THREE.Mesh(hexagon, material), x, 0.22, ROW)
    plate.receiveShadow = true
    return material
  })
  let underfoot = -1
  let flash = 0

  const shine = (intensity: (dots: number) => number) => {
    for (const [i, plate] of plates.entries()) plate.emissiveIntensity = intensity(state.dots[i]!)
  }
  const paint = (colour: number) => {
    for (const plate of plates) plate.color.set(colour)
  }

  return {
    size: 14,
    step(x, z) {
      const now = xs.findIndex(at => Math.hypot(x - at, z - ROW) < ZONE)
      if (now === underfoot) return
      underfoot = now
      if (now < 0) return
      if (stepOrder(state, now).ok) {
        shine(dots => (dots <= state.progress ? 0.8 : 0))
        return { sound: 'puzzle' }
      }
      shine(() => 0)
      paint(ALARM)
      flash = FLASH
      return { sound: 'error', text: 'Die Platten erlöschen wieder.' }
    },
    update(dt) {
      if (flash <= 0) return
      flash -= dt
      if (flash <= 0) paint(STONE)
    },
    showSolved: () => shine(() => 0.9),
  }
}

function addPillar(site: Site, x: number, dots: number, idx: number): void {
  const { fixed } = site
  fixed.box(0.7, 2.2, 0.7, 0xd8d0c0, x, 1.1, PILLARS, 0, { shade: 0.2 })
  for (const [y, w] of [
    [0.24, 0.92],
    [2.24, 0.9],
  ] as const)
    fixed.box(w, 0.16, w, 0xc8bea8, x, y, PILLARS)
  fixed.sphere(0.2, 0xf5cd77, x, 2.46, PILLARS, 1, 0.8, 1, 14)

  const map = clueTexture(pen => {
    pen.fillStyle = '#3a2f2a'
    for (let k = 0; k < dots; k++) {
      pen.beginPath()
      pen.arc(64 + 30 * ((k % 3) - 1), 40 + 34 * Math.floor(k / 3), 11, 0, 2 * Math.PI)
      pen.fill()
    }
  }, `dots ${dots}`)
  const plaque = new THREE.Mesh(new THREE.PlaneGeometry(0.62, 0.62), new THREE.MeshBasicMaterial({ map }))
  add(site, plaque, x, 1.7, PILLARS + 0.36)

  blockCircle(site, x, PILLARS, 0.5)
  site.interact.push(
    thingAt(site, x, PILLARS + 1, {
      id: `pz:pillar${idx}`,
      act: 'look',
      idx,
      r: 0.8,
      label: 'Säule',
      prompt: 'Ansehen',
      hidden: true,
    }),
  )
}
