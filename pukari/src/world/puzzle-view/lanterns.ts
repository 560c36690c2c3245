/** Lanterns of which each switches its neighbours too. */
import { Builder, matrix } from '../../engine/geometry.ts'
import { THREE } from '../../engine/three.ts'
import { pressSwitch, type SwitchPuzzle } from '../../logic/puzzles.ts'
import { addTiles } from './platform.ts'
import { add, blockCircle, halos, type Pieces, type Site, thingAt, trace } from './site.ts'

const RADIUS = 4.6
/** Shows in any light. */
const GLOW = 0xffe49a
const DARK = 0x6a6a70
const IRON = 0x4a505c

export function lanterns(site: Site, state: SwitchPuzzle): Pieces {
  addTiles(site, 6, 6, 2.1, 0x9c917c, 0.025)
  const places = Array.from({ length: state.n }, (_, i) => placeOf(state, i))
  const glass = new Builder().add(new THREE.BoxGeometry(0.6, 0.7, 0.6)).build()

  const glow = halos(
    site,
    places.map(([x, z]) => [x, 1.85, z]),
    3.4,
    0,
  )
  const lamps = places.map(([x, z], idx) => {
    addPost(site.fixed, x, z)
    const next = places[idx + 1] ?? (state.ring ? places[0] : undefined)
    // neighbours are joined by a line in the floor
    if (next) trace(site.fixed, x, z, ...next, 0xd8b04a)
    blockCircle(site, x, z, 0.45)
    site.interact.push(
      thingAt(site, x, z, {
        id: `pz:lamp${idx}`,
        act: 'press',
        idx,
        r: 1.4,
        label: `Laterne ${idx + 1}`,
        prompt: 'Schalten',
      }),
    )
    const material = new THREE.MeshLambertMaterial({ emissive: GLOW })
    add(site, new THREE.Mesh(glass, material), x, 1.85, z)
    return material
  })

  function show(): void {
    for (const [i, lamp] of lamps.entries()) {
      const lit = state.lit[i]!
      lamp.color.set(lit ? 0 : DARK)
      lamp.emissiveIntensity = lit ? 1 : 0
      glow(i, lit ? 0x8a5a20 : 0)
    }
  }
  show()

  return {
    size: 14,
    act(entry) {
      pressSwitch(state, entry.idx!)
      show()
      return { sound: 'puzzle' }
    },
  }
}

/** In a circle, or in an arc whose middle lies to the north. */
function placeOf({ n, ring }: SwitchPuzzle, i: number): [x: number, z: number] {
  if (ring) {
    const angle = (2 * Math.PI * i) / n
    return [RADIUS * Math.sin(angle), RADIUS * Math.cos(angle)]
  }
  const angle = Math.PI + (i / (n - 1) - 0.5) * 0.9 * Math.PI
  return [RADIUS * Math.sin(angle), 0.55 * RADIUS * Math.cos(angle) + 1.5]
}

function addPost(b: Builder, x: number, z: number): void {
  b.cyl(0.3, 0.4, 1.4, 0x8a8f99, x, 0.7, z, 12, { shade: 0.25 })
  b.cyl(0.5, 0.55, 0.2, 0x7a7f89, x, 0.22, z, 12)
  b.box(0.8, 0.12, 0.8, 0x5a5d66, x, 1.45, z)
  for (const dx of [-0.32, 0.32]) {
    for (const dz of [-0.32, 0.32]) b.box(0.07, 0.74, 0.07, IRON, x + dx, 1.85, z + dz)
  }
  b.add(new THREE.ConeGeometry(0.62, 0.4, 4).rotateY(Math.PI / 4), IRON, matrix(x, 2.4, z))
  b.add(new THREE.TorusGeometry(0.1, 0.025, 6, 14), IRON, matrix(x, 2.68, z))
}
