/**
 * Draws with coloured boxes, balls, cylinders and cones, which end up in one mesh: thousands of shapes of
 * their own would be as many commands to the graphics card in every frame.
 */
import { THREE } from './three.ts'

export type Vec = readonly [x: number, y: number, z: number]

export interface Look {
  /** Radians about each axis. */
  turn?: Vec
  scale?: Vec
  /** Glass, metal and eyes. */
  shiny?: boolean
}

const matte = seeThrough(new THREE.MeshStandardMaterial({ vertexColors: true, roughness: 1 }))
const shiny = seeThrough(new THREE.MeshStandardMaterial({ vertexColors: true, roughness: 0.2 }))

/** Where the player is on the picture, as seen from the camera, and how many metres away. */
export const hero = { value: new THREE.Vector3() }

/** What stands between the camera and the player, such as a tree, opens around the player. */
function seeThrough(material: THREE.Material): THREE.Material {
  material.onBeforeCompile = shader => {
    shader.uniforms['hero'] = hero
    shader.fragmentShader = `uniform vec3 hero;\n${shader.fragmentShader}`.replace(
      '#include <clipping_planes_fragment>',
      `#include <clipping_planes_fragment>
      if (vViewPosition.z < hero.z - 1.6) {
        float away = length(vViewPosition.xy / vViewPosition.z - hero.xy);
        float grain = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584))));
        if (0.9 - 0.9 * smoothstep(0.08, 0.15, away) > grain) discard;
      }`,
    )
  }
  return material
}

const color = new THREE.Color()
const turn = new THREE.Euler()
const rotation = new THREE.Quaternion()
const point = new THREE.Vector3()
const size = new THREE.Vector3()
const matrix = new THREE.Matrix4()
const normals = new THREE.Matrix3()

/** Metres above the ground from which on a shape is in full light. */
const LIT_FROM = 1.4

class Batch {
  readonly positions: number[] = []
  readonly normals: number[] = []
  readonly colors: number[] = []
  readonly index: number[] = []

  add(geometry: THREE.BufferGeometry, place: THREE.Matrix4, hex: number): void {
    const start = this.positions.length / 3
    const position = geometry.getAttribute('position')
    const normal = geometry.getAttribute('normal')
    color.setHex(hex)
    normals.getNormalMatrix(place)
    for (let i = 0; i < position.count; i++) {
      point.fromBufferAttribute(position, i).applyMatrix4(place)
      this.positions.push(point.x, point.y, point.z)
      // near the ground it is a little darker
      const light = 0.82 + 0.18 * Math.min(1, Math.max(0, point.y / LIT_FROM))
      this.colors.push(color.r * light, color.g * light, color.b * light)
      point.fromBufferAttribute(normal, i).applyMatrix3(normals).normalize()
      this.normals.push(point.x, point.y, point.z)
    }
    const index = geometry.getIndex()
    const count = index?.count ?? position.count
    for (let i = 0; i < count; i++) this.index.push(start + (index ? index.getX(i) : i))
  }

  mesh(material: THREE.Material): THREE.Mesh {
    const geometry = new THREE.BufferGeometry()
    geometry.setAttribute('position', new THREE.Float32BufferAttribute(this.positions, 3))
    geometry.setAttribute('normal', new THREE.Float32BufferAttribute(this.normals, 3))
    geometry.setAttribute('color', new THREE.Float32BufferAttribute(this.colors, 3))
    geometry.setIndex(this.index)
    return new THREE.Mesh(geometry, material)
  }
}

/** Few sides have edges; many pass for round. */
function edged(geometry: THREE.BufferGeometry, sides: number): THREE.BufferGeometry {
  if (sides > 8) return geometry
  const flat = geometry.toNonIndexed()
  flat.computeVertexNormals()
  return flat
}

interface Batches {
  matte: Batch
  shiny: Batch
  fine: boolean
}

const newBatches = (fine = false): Batches => ({ matte: new Batch(), shiny: new Batch(), fine })

export class Sketch {
  /** For figures that the camera comes close to. */
  static fine(): Sketch {
    return new Sketch(newBatches(true))
  }

  private readonly batches: Batches
  private readonly place: THREE.Matrix4

  constructor(batches: Batches = newBatches(), place = new THREE.Matrix4()) {
    this.batches = batches
    this.place = place
  }

  /** Draws into the same meshes from another place, turned about the vertical. */
  at(x: number, y: number, z: number, angle = 0, scale = 1): Sketch {
    const place = new THREE.Matrix4().compose(
      new THREE.Vector3(x, y, z),
      new THREE.Quaternion().setFromAxisAngle(new THREE.Vector3(0, 1, 0), angle),
      new THREE.Vector3(scale, scale, scale),
    )
    return new Sketch(this.batches, place.premultiply(this.place))
  }

  shape(geometry: THREE.BufferGeometry, x: number, y: number, z: number, hex: number, look: Look = {}): void {
    rotation.setFromEuler(turn.set(...(look.turn ?? [0, 0, 0])))
    matrix.compose(point.set(x, y, z), rotation, size.set(...(look.scale ?? [1, 1, 1])))
    this.batches[look.shiny ? 'shiny' : 'matte'].add(geometry, matrix.premultiply(this.place), hex)
  }

  /** Centred at the point. */
  box(x: number, y: number, z: number, w: number, h: number, d: number, hex: number, look?: Look): void {
    this.shape(new THREE.BoxGeometry(w, h, d), x, y, z, hex, look)
  }

  ball(x: number, y: number, z: number, r: number, hex: number, look?: Look): void {
    // figures are seen from close by; the land has thousands of small balls
    const [across, up] = this.batches.fine || r > 0.45 ? [14, 10] : r > 0.1 ? [9, 7] : [6, 4]
    this.shape(new THREE.SphereGeometry(r, across, up), x, y, z, hex, look)
  }

  /** `top` and `bottom` are radii. */
  cylinder(
    x: number,
    y: number,
    z: number,
    [top, bottom, height, sides = 9]: readonly [top: number, bottom: number, height: number, sides?: number],
    hex: number,
    look?: Look,
  ): void {
    this.shape(edged(new THREE.CylinderGeometry(top, bottom, height, sides), sides), x, y, z, hex, look)
  }

  cone(
    x: number,
    y: number,
    z: number,
    [radius, height, sides]: readonly [radius: number, height: number, sides: number],
    hex: number,
    look?: Look,
  ): void {
    this.shape(edged(new THREE.ConeGeometry(radius, height, sides), sides), x, y, z, hex, look)
  }

  /** A flat rectangle on the ground. */
  floor(x: number, y: number, z: number, w: number, d: number, hex: number): void {
    this.shape(new THREE.PlaneGeometry(w, d), x, y, z, hex, { turn: [-Math.PI / 2, 0, 0] })
  }

  /** What was drawn, in a mesh for each kind of surface. */
  meshes(): THREE.Mesh[] {
    const { matte: dull, shiny: glossy } = this.batches
    return [
      ...(dull.index.length > 0 ? [dull.mesh(matte)] : []),
      ...(glossy.index.length > 0 ? [glossy.mesh(shiny)] : []),
    ]
  }

  group(): THREE.Group {
    return new THREE.Group().add(...this.meshes())
  }
}

/** Frees what a figure held on the graphics card; its surfaces are everybody's. */
export function discard(group: THREE.Object3D): void {
  group.removeFromParent()
  group.traverse(object => {
    if (object instanceof THREE.Mesh) object.geometry.dispose()
  })
}
