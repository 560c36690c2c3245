/** The material of figures from model files. */
import { patchMaterial } from '../materials/patch.ts'
import { modernToon, type ToonLight } from '../materials/toon.ts'
import { THREE } from '../three.ts'

const EDGE_COLOUR = 0x202638

export interface Surface extends ToonLight {
  /** Colours the pieces that have none of their own. */
  map?: THREE.Texture | null
  /** Width of the dark edge, as a share of half the picture's height. */
  edge: number
  /** Share of its own colour that the surface gives off. */
  glow?: number
}

/** Stepped shading for a `Skin`, whose dark edge is equally wide at any distance. */
export function skinMaterial({ map = null, edge, glow = 0, ...light }: Surface): THREE.MeshToonMaterial {
  const material = modernToon(new THREE.MeshToonMaterial({ vertexColors: true, map }), light)
  return patchMaterial(material, {
    name: 'skin',
    uniforms: () => ({
      edge: { value: edge },
      edgeColour: { value: new THREE.Color(EDGE_COLOUR) },
      glow: { value: glow },
    }),
    vertex: {
      declare: 'uniform float edge;',
      world: `
        if (color.a < 0.25) {
          float aspect = projectionMatrix[1][1] / projectionMatrix[0][0];
          gl_Position.xy += vNormal.xy * vec2(1.0 / aspect, 1.0) * edge * gl_Position.w;
        }`,
    },
    fragment: {
      declare: 'uniform vec3 edgeColour; uniform float glow;',
      diffuse: 'if (vColor.a < 0.75) diffuseColor.rgb = vColor.rgb;',
      emissive: 'totalEmissiveRadiance += diffuseColor.rgb * glow;',
      // in full sun a colour grows paler than its strongest part allows, and orange would turn yellow
      output: `
        vec3 lit = gl_FragColor.rgb - totalEmissiveRadiance;
        float peak = max(max(lit.r, lit.g), lit.b);
        if (peak > 0.75) lit *= (1.0 - 0.25 * exp(4.0 * (0.75 - peak))) / peak;
        gl_FragColor.rgb = vColor.a < 0.25 ? edgeColour : lit + totalEmissiveRadiance;`,
    },
  })
}
