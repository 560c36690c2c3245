/** Collects coloured primitives and merges them, so that one draw call shows a whole house or tree. */
import { THREE } from '../three.ts'
import { matrix } from './matrix.ts'
import { mergeGeometries } from './merge.ts'

export interface PartOptions {
  /** How far the corners' brightness strays from the colour. */
  jitter?: number
  /** How much darker the part's lowest point is than its top. */
  shade?: number
}

export class Builder {
  readonly #parts: THREE.BufferGeometry[] = []

  get empty(): boolean {
    return this.#parts.length === 0
  }

  /** Adds a coloured copy of `geometry`. Without a colour a built geometry keeps its own, another turns white. */
  add(
    geometry: THREE.BufferGeometry,
    colour?: THREE.ColorRepresentation | null,
    transform?: THREE.Matrix4 | null,
    { jitter = 0, shade = 0 }: PartOptions = {},
  ): this {
    const part = geometry.index ? geometry.toNonIndexed() : geometry.clone()
    if (transform) part.applyMatrix4(transform)
    if (colour != null || !part.hasAttribute('color')) paint(part, colour ?? 0xffffff, jitter)
    if (shade) darkenDownwards(part, shade)
    if (!part.hasAttribute('normal')) part.computeVertexNormals()
    part.deleteAttribute('uv').deleteAttribute('uv1')
    this.#parts.push(part)
    return this
  }

  /** Centred on (x, y, z) and turned by `ry` about the vertical. */
  box(
    w: number,
    h: number,
    d: number,
    colour: THREE.ColorRepresentation,
    x: number,
    y: number,
    z: number,
    ry = 0,
    options?: PartOptions,
  ): this {
    return this.add(new THREE.BoxGeometry(w, h, d), colour, matrix(x, y, z, 0, ry), options)
  }

  /** A cylinder or truncated cone, centred on (x, y, z). */
  cyl(
    top: number,
    bottom: number,
    h: number,
    colour: THREE.ColorRepresentation,
    x: number,
    y: number,
    z: number,
    segments = 8,
    options?: PartOptions,
  ): this {
    return this.add(new THREE.CylinderGeometry(top, bottom, h, segments), colour, matrix(x, y, z), options)
  }

  sphere(
    r: number,
    colour: THREE.ColorRepresentation,
    x: number,
    y: number,
    z: number,
    sx = 1,
    sy = 1,
    sz = 1,
    segments = 8,
    options?: PartOptions,
  ): this {
    const ball = new THREE.SphereGeometry(r, segments, Math.max(4, segments - 2))
    return this.add(ball, colour, matrix(x, y, z, 0, 0, 0, sx, sy, sz), options)
  }

  /** The merged geometry, which belongs to the caller. */
  build(): THREE.BufferGeometry {
    return mergeGeometries(this.#parts.splice(0))
  }
}

const tone = new THREE.Color()

function paint(part: THREE.BufferGeometry, colour: THREE.ColorRepresentation, jitter: number): void {
  const count = part.getAttribute('position').count
  const colours = new Float32Array(count * 3)
  tone.set(colour)
  for (let i = 0; i < count; i++) {
    const factor = 1 + (noise(7.13 * i + count) - 0.5) * jitter
    colours[i * 3] = Math.min(1, tone.r * factor)
    colours[i * 3 + 1] = Math.min(1, tone.g * factor)
    colours[i * 3 + 2] = Math.min(1, tone.b * factor)
  }
  part.setAttribute('color', new THREE.BufferAttribute(colours, 3))
}

function noise(x: number): number {
  const value = Math.sin(12.9898 * x) * 43758.5453
  return value - Math.floor(value)
}

function darkenDownwards(part: THREE.BufferGeometry, shade: number): void {
  part.computeBoundingBox()
  const { min, max } = part.boundingBox!
  const height = Math.max(0.001, max.y - min.y)
  const position = part.getAttribute('position')
  const colour = part.getAttribute('color')
  for (let i = 0; i < position.count; i++) {
    const factor = 1 - shade * (1 - (position.getY(i) - min.y) / height)
    colour.setXYZ(i, colour.getX(i) * factor, colour.getY(i) * factor, colour.getZ(i) * factor)
  }
}
