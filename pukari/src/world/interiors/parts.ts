/** What the things in a place are drawn into, and how a thing gets to where it stands. */
import { Builder, matrix } from '../../engine/geometry.ts'
import { THREE } from '../../engine/three.ts'
import { Plant } from '../../engine/vegetation.ts'
import { softBox } from './soft-box.ts'

export interface Parts {
  /** Lit by the place's lamps, and merged into one mesh. */
  solid: Builder
  /** The same for what has leaves. */
  leafy: Plant
  /** Shows its own colours in any light: screens, flames, the view from a window. */
  bright: Builder
  /** Light in the air, added to what lies behind it. */
  haze: Builder
  lamps: Lamp[]
  /** Where each thing is that was placed as one. */
  pieces: THREE.Box3[]
}

/** Its light is painted onto what stands around it when the place is built. */
export interface Lamp {
  x: number
  y: number
  z: number
  colour: number
  power: number
  /** Metres. */
  range: number
}

/** Draws a thing that stands on the origin and faces +z. */
export type Prop = (parts: Parts) => void

export function newParts(prop?: Prop): Parts {
  const parts: Parts = {
    solid: new Builder(),
    leafy: new Plant(),
    bright: new Builder(),
    haze: new Builder(),
    lamps: [],
    pieces: [],
  }
  prop?.(parts)
  return parts
}

const LAYERS = ['solid', 'bright', 'haze'] as const

export function place(into: Parts, prop: Prop, x: number, z: number, ry = 0, y = 0, scale = 1): void {
  const own = newParts(prop)
  const frame = matrix(x, y, z, 0, ry, 0, scale)
  const piece = new THREE.Box3()
  for (const layer of LAYERS) {
    if (own[layer].empty) continue
    const shape = own[layer].build().applyMatrix4(frame)
    into[layer].add(shape)
    if (layer !== 'haze') include(piece, shape)
  }
  if (!own.leafy.empty) {
    const leaves = own.leafy.build()
    into.leafy.graft(leaves, frame)
    include(piece, leaves.applyMatrix4(frame))
  }
  into.pieces.push(piece)
  for (const lamp of own.lamps) {
    const at = new THREE.Vector3(lamp.x, lamp.y, lamp.z).applyMatrix4(frame)
    into.lamps.push({ ...lamp, x: at.x, y: at.y, z: at.z })
  }
}

function include(box: THREE.Box3, shape: THREE.BufferGeometry): void {
  shape.computeBoundingBox()
  box.union(shape.boundingBox!)
}

/** A box with soft edges, centred on (x, y, z) like the builder's own. */
export function block(
  b: Builder,
  w: number,
  h: number,
  d: number,
  colour: number,
  x: number,
  y: number,
  z: number,
  ry = 0,
  bevel = 0.05,
): void {
  b.add(softBox(w, h, d, bevel), colour, matrix(x, y, z, 0, ry))
}

/** Colours a shape from its highest to its lowest point. */
export function toned(geometry: THREE.BufferGeometry, top: number, bottom: number): THREE.BufferGeometry {
  geometry.computeBoundingBox()
  const { min, max } = geometry.boundingBox!
  const position = geometry.getAttribute('position')
  const [high, low, tone] = [new THREE.Color(top), new THREE.Color(bottom), new THREE.Color()]
  const colours = new Float32Array(position.count * 3)
  for (let i = 0; i < position.count; i++) {
    const share = (position.getY(i) - min.y) / (max.y - min.y || 1)
    tone
      .copy(low)
      .lerp(high, share)
      .toArray(colours, 3 * i)
  }
  return geometry.setAttribute('color', new THREE.BufferAttribute(colours, 3))
}

/** Stands on the origin and faces +z. */
export const pane = (w: number, h: number, top: number, bottom: number): THREE.BufferGeometry =>
  toned(new THREE.PlaneGeometry(w, h).translate(0, h / 2, 0), top, bottom)
