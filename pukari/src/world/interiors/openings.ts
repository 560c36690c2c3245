/** Doors, windows and pictures: what hangs on walls. Each faces +z, with the wall behind it. */
import { css, mix, times } from '../../engine/colour.ts'
import { type Builder, matrix } from '../../engine/geometry.ts'
import { signTexture } from '../../engine/textures.ts'
import { THREE } from '../../engine/three.ts'
import { isNightAt } from '../../logic/daytime.ts'
import type { Draft, Visit } from './draft.ts'
import { block, type Parts, type Prop, pane, place } from './parts.ts'

const door =
  (colour = 0x6a4a32): Prop =>
  ({ solid, bright, lamps }) => {
    const frame = times(colour, 0.8)
    block(solid, 2.2, 2.6, 0.15, frame, 0, 1.3, 0)
    block(solid, 1.8, 2.4, 0.18, colour, 0, 1.2, 0.02)
    for (const x of [-0.42, 0.42]) {
      for (const y of [0.6, 1.65]) block(solid, 0.6, 0.8, 0.05, times(colour, 1.15), x, y, 0.12, 0, 0.03)
    }
    solid.sphere(0.07, 0xf2c46a, 0.72, 1.1, 0.18, 1, 1, 1, 10)
    // the light of the outside above the door
    const fan = new THREE.CircleGeometry(0.7, 16, 0, Math.PI)
    solid.add(
      new THREE.CylinderGeometry(0.86, 0.86, 0.14, 20, 1, false, Math.PI / 2, Math.PI),
      frame,
      matrix(0, 2.6, 0.02, Math.PI / 2, 0, 0),
    )
    bright.add(fan, 0xffe2a8, matrix(0, 2.66, 0.11))
    lamps.push({ x: 0, y: 2.8, z: 0.8, colour: 0xffe2a8, power: 0.3, range: 4.5 })
  }

const mat: Prop = ({ solid }) => {
  block(solid, 2.6, 0.05, 1.6, 0xb84a4a, 0, 0.025, 0, 0, 0.02)
  block(solid, 2.3, 0.05, 1.3, 0xc95c54, 0, 0.032, 0, 0, 0.02)
}

/** A door in the wall at `z`, with its mat. */
export function doorway(into: Parts, z: number, colour?: number): void {
  place(into, door(colour), 0, z - 0.1, Math.PI)
  place(into, mat, 0, z - 1.1)
}

/** The wall that one comes through. The camera often looks along it, so that nothing may stick out. */
export function entrance(d: Draft, visit: Visit, colour?: number): void {
  const z = d.place.d / 2
  doorway(d, z, colour)
  for (const side of [-1, 1]) place(d, picture(visit, side), 2.8 * side, z - 0.04, Math.PI, 1.55)
}

/** What one sees outside: the region's own sky and hills, by day or by night. */
export interface View {
  sky: number
  horizon: number
  hills: number
  near: number
  night: boolean
}

export function viewFor({ region: { biome, palette }, save }: Visit): View {
  const minute = save?.worldTime ?? 600
  const night = isNightAt(minute) || biome === 'meadow-night' || biome === 'bay-night'
  const [sky, horizon] = palette.sky
  if (!night) return { sky, horizon, hills: palette.grass2, near: palette.grass, night }
  return {
    sky: mix(sky, 0x0c1436, 0.88),
    horizon: mix(horizon, 0x2a3a78, 0.8),
    hills: mix(palette.grass2, 0x141e40, 0.75),
    near: mix(palette.grass, 0x0c1430, 0.8),
    night,
  }
}

/** Its sill is at y = 0. By day the sun falls in, down to the floor when the `sill` has a height. */
export const windowOn =
  (view: View, w: number, h: number, frame: number, curtain?: number, sill = 0): Prop =>
  ({ solid, bright, haze, lamps }) => {
    bright.add(pane(w, h, view.sky, view.horizon), null, matrix(0, 0, 0.03))
    outdoors(bright, view, w, h)
    for (const side of [-1, 1]) block(solid, 0.12, h + 0.1, 0.16, frame, (side * w) / 2, h / 2, 0.06)
    block(solid, w + 0.2, 0.14, 0.2, frame, 0, h + 0.02, 0.07)
    block(solid, w + 0.4, 0.09, 0.36, times(frame, 1.1), 0, -0.03, 0.14)
    block(solid, 0.06, h, 0.08, frame, 0, h / 2, 0.06)
    block(solid, w, 0.06, 0.08, frame, 0, 0.58 * h, 0.06)
    if (curtain !== undefined) curtains(solid, curtain, w, h)
    lamps.push({
      x: 0,
      y: h / 2,
      z: 0.5,
      colour: view.night ? 0x5a7ad0 : 0xfff0cc,
      power: view.night ? 0.2 : 0.42,
      range: 5,
    })
    if (!view.night && sill) sunPatch(haze, w, h, sill)
  }

function outdoors(b: Builder, { hills, near, night }: View, w: number, h: number): void {
  const hill = (r: number, colour: number, x: number, z: number) => {
    const width = Math.min(r, w / 2 - Math.abs(x))
    b.add(new THREE.CircleGeometry(1, 20, 0, Math.PI).scale(width, 0.42 * r, 1), colour, matrix(x, 0, z))
  }
  hill(0.8 * h, hills, -0.16 * w, 0.034)
  hill(0.5 * h, near, 0.2 * w, 0.038)
  const light = new THREE.CircleGeometry(0.08 * h, 14)
  b.add(light, night ? 0xf4f0d8 : 0xfff6cc, matrix(0.27 * w, 0.8 * h, 0.036))
  if (!night) return
  for (let i = 0; i < 9; i++) {
    const x = (((i * 0.37) % 1) - 0.5) * 0.86 * w
    b.add(
      new THREE.CircleGeometry(0.012 + 0.006 * (i % 3), 5),
      0xffffff,
      matrix(x, h * (0.55 + 0.4 * ((i * 0.61) % 1)), 0.035),
    )
  }
}

function curtains(b: Builder, colour: number, w: number, h: number): void {
  b.add(
    new THREE.CylinderGeometry(0.03, 0.03, w + 0.9, 8),
    0x8a6444,
    matrix(0, h + 0.2, 0.24, 0, 0, Math.PI / 2),
  )
  for (const side of [-1, 1]) {
    b.sphere(0.06, 0x8a6444, side * (w / 2 + 0.46), h + 0.2, 0.24)
    for (let fold = 0; fold < 4; fold++) {
      const x = side * (w / 2 + 0.34 - 0.12 * fold)
      const tone = fold % 2 ? colour : times(colour, 0.88)
      b.add(new THREE.CylinderGeometry(0.075, 0.085, h + 0.45, 8), tone, matrix(x, h / 2 + 0.02, 0.22))
    }
  }
}

/** Sunlight on the floor, with the shadow of the bars. `sill` is the window's height. */
function sunPatch(b: Builder, w: number, h: number, sill: number): void {
  for (const side of [-1, 1]) {
    for (const [from, to] of [
      [0.04, 0.55],
      [0.61, 0.98],
    ] as const) {
      const [near, far] = [from, to].map(share => 0.75 * (sill + share * h)) as [number, number]
      const patch = new THREE.PlaneGeometry(w / 2 - 0.08, far - near).rotateX(-Math.PI / 2)
      // the sun stands a little to the side
      const slant = new THREE.Matrix4().makeShear(0, 0, 0, 0, 0.35, 0)
      b.add(patch, 0x332a16, matrix((side * w) / 4, 0.05 - sill, (near + far) / 2).premultiply(slant))
    }
  }
}

/** A lettered board. */
export function poster(
  { place }: Draft,
  text: string,
  x: number,
  y: number,
  z: number,
  ry = 0,
  background = 0x2f4c66,
): void {
  const map = signTexture(text, { bg: css(background), font: 46 })
  const sign = new THREE.Mesh(
    new THREE.PlaneGeometry(2.4, 0.6),
    new THREE.MeshBasicMaterial({ map, alphaTest: 0.5 }),
  )
  sign.position.set(x, y, z)
  sign.rotation.y = ry
  place.group.add(sign)
}

/** The region in a frame, as its people see their home; `side` -1 shows it from the other side. */
export const picture =
  ({ region: { palette } }: Visit, side = 1, w = 1.2, h = 0.8): Prop =>
  ({ solid, bright }) => {
    block(solid, w + 0.16, h + 0.16, 0.08, 0xb8863f, 0, h / 2, 0.03)
    const [sky, horizon] = palette.sky
    bright.add(pane(w, h, mix(sky, 0x6a5a4a, 0.15), mix(horizon, 0x6a5a4a, 0.15)), null, matrix(0, 0, 0.08))
    const hill = (r: number, colour: number, x: number, z: number) =>
      bright.add(
        new THREE.CircleGeometry(1, 18, 0, Math.PI).scale(r, 0.55 * r, 1),
        times(colour, 0.88),
        matrix(side * x, 0, z),
      )
    hill(0.3 * w, palette.grass2, -0.18 * w, 0.083)
    hill(0.26 * w, palette.grass, 0.22 * w, 0.086)
    bright.add(
      new THREE.PlaneGeometry(0.16 * w, 0.1 * w).translate(0, 0.05 * w, 0),
      palette.wall,
      matrix(side * -0.05 * w, 0.1 * h, 0.089),
    )
    const roof = new THREE.CircleGeometry(0.12 * w, 3).rotateZ(Math.PI / 2).scale(1, 0.7, 1)
    bright.add(roof, palette.roof, matrix(side * -0.05 * w, 0.1 * h + 0.14 * w, 0.09))
    bright.add(
      new THREE.CircleGeometry(0.06 * h, 14),
      palette.accent,
      matrix(side * 0.3 * w, 0.78 * h, 0.085),
    )
  }
