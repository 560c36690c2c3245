/*
 * Checks which materials are shared between scenes, which ones can share a compiled program, and
 * how patches change shader text. No renderer is needed: cache keys are read directly, the compile
 * hook is called by hand, and the library's shader chunks are searched as strings.
 */
import '../../../lib/three.ts'
import { expect, test } from 'vitest'
import { envMaterial, modernToon, waterMaterial } from './materials.ts'
import { THREE } from './three.ts'

test('scenes share a material for each set of settings', () => {
  expect(envMaterial({ scale: 0.6, side: THREE.FrontSide })).toBe(envMaterial())
  expect(envMaterial({ side: THREE.DoubleSide })).not.toBe(envMaterial())
  // Water is made anew at each call, even for the same colour.
  expect(waterMaterial(0x5fb3d6)).not.toBe(waterMaterial(0x5fb3d6))
})

test('materials that only differ in numbers share a program', () => {
  // The renderer of three.js uses this key to tell programs apart, so numbers have to travel as
  // uniforms and stay out of it.
  const program = (material: THREE.Material) => material.customProgramCacheKey()
  expect(program(waterMaterial(0x5fb3d6))).toBe(program(waterMaterial(0xff0000, { opacity: 0.5 })))
  expect(program(envMaterial({ scale: 1 }))).toBe(program(envMaterial()))
  expect(program(envMaterial({ kind: 'rock' }))).not.toBe(program(envMaterial()))
  expect(program(envMaterial({ detail: false }))).not.toBe(program(envMaterial()))
})

test('a patch runs after what the material already did to its shader', () => {
  const toon = new THREE.MeshToonMaterial()
  toon.onBeforeCompile = shader => {
    shader.fragmentShader += '// mine'
  }
  // The spread makes a copy, so the hook's edits to the text do not reach the library's own toon
  // shader. The empty uniforms are there for the patch to fill.
  const shader = {
    ...THREE.ShaderLib.toon,
    uniforms: {},
  } as unknown as THREE.WebGLProgramParametersWithUniforms
  modernToon(toon, { rim: 0.2 }).onBeforeCompile(shader, undefined as never)
  expect(shader.fragmentShader).toContain('// mine')
  // The rim has to come after the include that writes the output colour, or it would be
  // overwritten.
  expect(shader.fragmentShader.indexOf('* rim')).toBeGreaterThan(
    shader.fragmentShader.indexOf('<opaque_fragment>'),
  )
  expect(shader.uniforms['rim']!.value).toBe(0.2)
})

test("the library's shaders take our exposure, lamps that fade at their reach, and coloured toon steps", () => {
  // these are edits of the library's own text, which a new version may word differently
  const { lights_pars_begin: lights, gradientmap_pars_fragment: gradient } = THREE.ShaderChunk
  const exposed = lights.match(/PI \* [\d.]+ \* \(? ?(ambientLightColor|mix|directionalLight|pointLight)/g)
  expect(exposed).toHaveLength(4)
  // A dot matches no line break, so the cutoff test must be the very first statement of the
  // function.
  expect(lights).toMatch(/getDistanceAttenuation\(.+\) \{\nif \( cutoffDistance/)
  expect(gradient).toContain('0.0 ).rgb')
})
