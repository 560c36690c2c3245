/** Adds code to the library's own shaders at fixed steps, so that our surfaces keep its lights, shadows and fog. */

/** The chunk of the library's shader after which each step's code runs. */
const VERTEX_STEPS = {
  declare: 'common',
  /** May replace `objectNormal`. */
  normal: 'beginnormal_vertex',
  /** May move `transformed`, the vertex in its own frame. */
  position: 'begin_vertex',
  /** Everything about the vertex is known. */
  world: 'worldpos_vertex',
} as const

const FRAGMENT_STEPS = {
  declare: 'common',
  /** May change `diffuseColor`. */
  diffuse: 'color_fragment',
  /** May replace `normal`, which is relative to the camera. */
  normal: 'normal_fragment_maps',
  /** May add to `totalEmissiveRadiance`. */
  emissive: 'emissivemap_fragment',
  /** May change `gl_FragColor`; only the fog follows. */
  output: 'opaque_fragment',
} as const

export interface ShaderPatch {
  /** Materials whose patches have the same names share one program, each with its own uniforms. */
  name: string
  /** Made when the shader is compiled, since textures need a page. */
  uniforms(): Record<string, THREE.IUniform>
  vertex?: Partial<Record<keyof typeof VERTEX_STEPS, string>>
  fragment?: Partial<Record<keyof typeof FRAGMENT_STEPS, string>>
}

/** Patches add up, and run in the order in which they were added. */
export function patchMaterial<T extends THREE.Material>(material: T, patch: ShaderPatch): T {
  const before = material.onBeforeCompile
  const key = `${material.customProgramCacheKey()} ${patch.name}`
  material.onBeforeCompile = (shader, renderer) => {
    before.call(material, shader, renderer)
    Object.assign(shader.uniforms, patch.uniforms())
    shader.vertexShader = insert(shader.vertexShader, VERTEX_STEPS, patch.vertex)
    shader.fragmentShader = insert(shader.fragmentShader, FRAGMENT_STEPS, patch.fragment)
  }
  material.customProgramCacheKey = () => key
  return material
}

function insert(
  shader: string,
  steps: Readonly<Record<string, string>>,
  code: Readonly<Record<string, string>> = {},
): string {
  for (const [step, text] of Object.entries(code)) {
    // the mark keeps the place behind the code of earlier patches
    const mark = `// after ${steps[step]}\n`
    const include = `#include <${steps[step]}>`
    if (!shader.includes(mark)) shader = shader.replace(include, `${include}\n${mark}`)
    shader = shader.replace(mark, () => `${text}\n${mark}`)
  }
  return shader
}
