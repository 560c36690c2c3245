/** Paints a region's ground, seen from above with north at the top. */
import { createNoise } from '../../core/noise.ts'
import type { Palette } from '../../data/land-colours.ts'
import { HALF, type Layout, type Road, SIZE } from '../../logic/layout.ts'
import { footprint } from '../../logic/walkgrid.ts'
import { css, mix, times } from '../colour.ts'
import { atOnce, type Pace } from '../pace.ts'
import { type Pen, painted } from '../textures/canvas.ts'
import { THREE } from '../three.ts'
import { colourSoil, SOIL_SIZE } from './soil.ts'

/** The texture's canvas stays readable: what grows on the ground takes its colour from it. */
export async function paintTerrain(
  L: Layout,
  palette: Palette,
  resolution = 1024,
  pace: Pace = atOnce,
): Promise<THREE.CanvasTexture<HTMLCanvasElement>> {
  const soil = await colourSoil(L, palette, pace)
  await pace()
  const putSoil = (pen: Pen) => pen.putImageData(new ImageData(soil, SOIL_SIZE, SOIL_SIZE), 0, 0)
  const small = painted(SOIL_SIZE, SOIL_SIZE, putSoil)
  await pace()
  const enlarge = (pen: Pen) => pen.drawImage(small, 0, 0, resolution, resolution)
  const canvas = painted(resolution, resolution, enlarge)
  const pen = canvas.getContext('2d')!
  // from here on everything is drawn in metres
  pen.scale(resolution / SIZE, resolution / SIZE)
  pen.translate(HALF, HALF)
  for (const paint of [paintShadows, paintRoads, paintPlaces]) {
    await pace()
    paint(pen, L, palette)
  }
  const texture = new THREE.CanvasTexture(canvas)
  texture.anisotropy = 8
  return texture
}

function disc(pen: Pen, x: number, z: number, r: number): void {
  pen.beginPath()
  pen.arc(x, z, r, 0, 2 * Math.PI)
}

/** Soft contact shadows, a little to the south-east of what throws them. */
function paintShadows(pen: Pen, L: Layout): void {
  pen.fillStyle = 'rgba(20,30,15,0.18)'
  for (const tree of L.trees) {
    if (tree.hidden) continue
    disc(pen, tree.x + 0.6, tree.z + 0.6, (tree.type === 'giant' ? 6 : 1.9) * tree.s)
    pen.fill()
  }
  pen.fillStyle = 'rgba(25,25,20,0.22)'
  for (const building of L.buildings) {
    const { hw, hd } = footprint(building)
    pen.fillRect(building.x - hw - 0.4, building.z - hd - 0.2, 2 * hw + 1.6, 2 * hd + 1.6)
  }
}

function stroke(pen: Pen, { pts }: Road, width: number, colour: string, alpha = 1): void {
  pen.lineCap = 'round'
  pen.lineJoin = 'round'
  pen.lineWidth = width
  pen.strokeStyle = colour
  pen.save()
  pen.globalAlpha *= alpha
  pen.beginPath()
  for (const [x, z] of pts) pen.lineTo(x, z)
  pen.stroke()
  pen.restore()
}

/** Snow that many feet have trodden: bare earth would be yellow streaks in it. */
const TRODDEN = 0x7a8ca6

function paintRoads(pen: Pen, L: Layout, palette: Palette): void {
  const { cobble } = palette
  const dirt = L.cfg.ground === 'snow' ? mix(palette.dirt, TRODDEN, 0.85) : palette.dirt
  const tracks = L.roads.filter(road => road.kind !== 'cobble')
  for (const road of tracks) {
    stroke(pen, road, road.width + 1.6, css(times(dirt, 0.8)), 0.35)
    stroke(pen, road, road.width, css(dirt), 0.92)
    stroke(pen, road, 0.45 * road.width, css(times(dirt, 1.1)), 0.55)
  }
  strewPebbles(pen, L, dirt)
  const paving = css(pavingColour(cobble))
  const paved = L.roads.filter(road => road.kind === 'cobble')
  // first all edges, or some would run across other paving
  for (const road of paved) stroke(pen, road, road.width + 0.8, 'rgba(70,60,50,0.4)')
  const { x, z, r } = L.plaza
  disc(pen, x, z, r + 0.6)
  pen.fillStyle = 'rgba(70,60,50,0.45)'
  pen.fill()
  for (const road of paved) pave(pen, () => stroke(pen, road, road.width, paving))
}

/** Draws something twice: in its colour, and a little less opaque, by which the ground's material knows paving. */
function pave(pen: Pen, draw: () => void): void {
  draw()
  pen.save()
  pen.globalCompositeOperation = 'destination-out'
  pen.globalAlpha = 0.1
  draw()
  pen.restore()
}

/** White stones would glare in the sun. */
function pavingColour(cobble = 0xbdb4a4): number {
  const brightest = Math.max(cobble >> 16, (cobble >> 8) & 255, cobble & 255)
  return times(cobble, Math.min(0.92, 182 / brightest))
}

function strewPebbles(pen: Pen, L: Layout, dirt: number): void {
  const noise = createNoise(`pebbles${L.region}`)
  pen.globalAlpha = 0.6
  for (const { width, pts } of L.roads.filter(road => road.kind === 'dirt')) {
    for (const [i, [x, z]] of pts.entries()) {
      for (let k = 0; k < 3; k++) {
        const dx = (noise.value(3.1 * i + k, 1) - 0.5) * width
        const dz = (noise.value(1.7 * i, 4.3 * k) - 0.5) * width
        pen.fillStyle = css(times(dirt, noise.value(i, k) > 0.5 ? 0.78 : 1.18))
        disc(pen, x + dx, z + dz, 0.13)
        pen.fill()
      }
    }
  }
  pen.globalAlpha = 1
}

function paintPlaces(pen: Pen, L: Layout, { cobble }: Palette): void {
  paintPlaza(pen, L.plaza, css(pavingColour(cobble)))
  if (L.puzzle) {
    const { x, z, size } = L.puzzle
    pen.fillStyle = 'rgba(110,100,85,0.35)'
    pen.fillRect(x - size / 2 - 1, z - size / 2 - 1, size + 2, size + 2)
  }
}

function paintPlaza(pen: Pen, { x, z, r }: Layout['plaza'], paving: string): void {
  disc(pen, x, z, r)
  pen.fillStyle = paving
  pave(pen, () => pen.fill())
  pen.strokeStyle = 'rgba(255,245,220,0.35)'
  pen.lineWidth = 0.5
  for (const ring of [0.45, 0.8]) {
    disc(pen, x, z, ring * r)
    pen.stroke()
  }
}
