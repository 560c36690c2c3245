/** Stones that turn, each with four signs, in front of the murals that they have to match. */
import { Builder, matrix } from '../../engine/geometry.ts'
import { envMaterial } from '../../engine/materials.ts'
import { clueTexture } from '../../engine/textures.ts'
import { THREE } from '../../engine/three.ts'
import { type RunePuzzle, rotateRune } from '../../logic/puzzles.ts'
import { addTiles } from './platform.ts'
import { add, blockCircle, type Pieces, type Site, thingAt, trace, turning } from './site.ts'
import { drawSymbol } from './symbols.ts'

const ROW = 0.5
const MURALS = ROW - 3.2
const QUARTER = Math.PI / 2
/** Heights of the signs in metres: on the stones one sees them over one's own head, and the murals over the stones. */
const SIGN = 1.95
const MURAL = 2.5

export function runes(site: Site, state: RunePuzzle): Pieces {
  addTiles(site, 6, 6, 2.1, 0x988b72, 0.025)
  const places = state.current.map((_, i) => [3 * (i - (state.n - 1) / 2), ROW] as const)
  for (const [idx, [x]] of places.entries()) {
    addMural(site, x, state.target[idx]!)
    trace(site.fixed, x, ROW - 0.8, x, MURALS + 0.2, 0x8a7a5a)
    blockCircle(site, x, ROW, 0.7)
    site.interact.push(
      thingAt(site, x, ROW + 1.2, {
        id: `pz:rune${idx}`,
        act: 'rotate',
        idx,
        r: 1.2,
        label: 'Runenstein',
        prompt: 'Drehen',
      }),
    )
  }

  const signs = Array.from({ length: 4 }, (_, symbol): [THREE.BufferGeometry, THREE.Material] => {
    const map = clueTexture(pen => drawSymbol(pen, symbol), `rune ${symbol}`)
    const face = new THREE.PlaneGeometry(0.85, 0.85).translate(0, SIGN, 0.56).rotateY(symbol * QUARTER)
    return [face, new THREE.MeshBasicMaterial({ map })]
  })
  // the sign that counts faces the player, who comes from the south
  const turn = turning(
    site,
    [[pillarGeometry(), envMaterial()], ...signs],
    places,
    i => -state.current[i]! * QUARTER,
  )

  return {
    size: 14,
    act(entry) {
      rotateRune(state, entry.idx!)
      return { sound: 'puzzle' }
    },
    update: turn,
  }
}

/** On a foot that stays square while the stone turns. */
function pillarGeometry(): THREE.BufferGeometry {
  const square = (top: number, foot: number, h: number) =>
    new THREE.CylinderGeometry(top, foot, h, 4).rotateY(Math.PI / 4)
  return new Builder()
    .add(square(0.74, 0.76, 2.42), 0xb8b0a0, matrix(0, 1.21, 0), { shade: 0.2 })
    .add(square(0.84, 0.84, 0.1), 0xa89e8a, matrix(0, 2.45, 0))
    .add(square(0.4, 0.84, 0.12), 0xc8c0b0, matrix(0, 2.56, 0))
    .cyl(0.78, 0.88, 0.2, 0x8a8270, 0, 0.2, 0, 24)
    .build()
}

function addMural(site: Site, x: number, symbol: number): void {
  const { fixed } = site
  fixed.box(1.6, 3.3, 0.3, 0xa89a80, x, 1.65, MURALS, 0, { shade: 0.25 })
  fixed.box(1.9, 0.22, 0.5, 0x8a7e68, x, 3.36, MURALS)
  fixed.box(1.9, 0.24, 0.56, 0x8a7e68, x, 0.22, MURALS)
  const map = clueTexture(pen => {
    pen.fillStyle = '#d8c8a0'
    pen.fillRect(10, 10, 108, 108)
    drawSymbol(pen, symbol)
  }, `mural ${symbol}`)
  const painting = new THREE.Mesh(new THREE.PlaneGeometry(1.2, 1.2), new THREE.MeshBasicMaterial({ map }))
  add(site, painting, x, MURAL, MURALS + 0.16)
  blockCircle(site, x, MURALS, 0.8)
}
