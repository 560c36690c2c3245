/**
 * The page's 3D library, with the rules that everything drawn here relies on: colours reach the screen as
 * they are written, and lights add up so that a surface in full daylight shows its own colour.
 */
import type * as Library from './library.d.ts'

const library = (globalThis as { THREE?: typeof Library }).THREE
if (!library) throw new Error('Die 3D-Bibliothek konnte nicht geladen werden.')

export const THREE = library

THREE.ColorManagement.enabled = false

/** At noon sun and sky sum up to nearly 1.4: without this, grass would glare and every wall turn white. */
const EXPOSURE = 'PI * 0.95'

/** The library measures light physically, which leaves matte surfaces darker by π and lets lamps fade within a metre. */
THREE.ShaderChunk.lights_pars_begin = THREE.ShaderChunk.lights_pars_begin
  .replace(/vec3 irradiance = (.+);/g, `vec3 irradiance = ${EXPOSURE} * ( $1 );`)
  .replace(/light\.color = (\w+)\.color/g, `light.color = ${EXPOSURE} * $1.color`)
  .replace('hemiSpecularWeight ) * RECIPROCAL_PI', 'hemiSpecularWeight )')
  .replace(
    /(float getDistanceAttenuation\(.+\) \{)/,
    '$1\nif ( cutoffDistance <= 0.0 ) return 1.0;\nreturn pow2( saturate( 1.0 - lightDistance / cutoffDistance ) );\n',
  )

// of a gradient map's colours the library takes only the red
THREE.ShaderChunk.gradientmap_pars_fragment = THREE.ShaderChunk.gradientmap_pars_fragment.replace(
  /vec3\( (textureLod\(.+?\))\.r \)/,
  '$1.rgb',
)
