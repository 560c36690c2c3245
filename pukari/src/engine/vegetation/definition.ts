/** What a field of instances is told: its types, and how far they are seen. */

export interface InstanceDefinition {
  high: THREE.BufferGeometry
  /** For far away; without one the high level serves everywhere. */
  low?: THREE.BufferGeometry
  material: THREE.Material
  castShadow?: boolean
  receiveShadow?: boolean
  /** Share of the field's draw distance at which the type vanishes. */
  far?: number
  /** Metres by which an instance reaches further than a common tree. */
  extent?: number
}

export interface FieldOptions {
  /** Edge of a chunk in metres. */
  chunk?: number
  /** Metres within which the high level is drawn. */
  lodDistance?: number
  /** Metres beyond which nothing is drawn. */
  drawDistance?: number
}
