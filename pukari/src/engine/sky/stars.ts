/** The stars at night. */
import { THREE } from '../three.ts'
import { type DomeUniforms, LAND_CLOUDS_GLSL } from './dome.ts'

/** White points all over the upper half of the sky, behind the clouds. */
export function makeStars(sky: DomeUniforms): THREE.Points<THREE.BufferGeometry, THREE.PointsMaterial> {
  const places = new Float32Array(700 * 3)
  for (let i = 0; i < places.length; i += 3) {
    const angle = Math.random() * Math.PI * 2
    const y = 0.95 * Math.random() + 0.05
    const r = Math.sqrt(1 - y * y)
    places.set([380 * r * Math.cos(angle), 380 * y, 380 * r * Math.sin(angle)], i)
  }
  const geometry = new THREE.BufferGeometry()
  geometry.setAttribute('position', new THREE.BufferAttribute(places, 3))
  const material = new THREE.PointsMaterial({
    color: 0xffffff,
    size: 2.2,
    sizeAttenuation: false,
    transparent: true,
    opacity: 0,
    depthWrite: false,
    fog: false,
  })
  material.onBeforeCompile = shader => {
    const { tPano, uPano, uPanoRot, uPanoBend } = sky
    Object.assign(shader.uniforms, { tPano, uPano, uPanoRot, uPanoBend })
    shader.vertexShader = `varying float vClear;${LAND_CLOUDS_GLSL}${shader.vertexShader}`.replace(
      '#include <begin_vertex>',
      `#include <begin_vertex>
      vClear = uPano > 0.0 ? 1.0 - landClouds(normalize(position)).x : 1.0;`,
    )
    shader.fragmentShader = `varying float vClear;${shader.fragmentShader}`.replace(
      '#include <map_particle_fragment>',
      `#include <map_particle_fragment>
      diffuseColor.a *= vClear * vClear;`,
    )
  }
  const stars = new THREE.Points(geometry, material)
  stars.frustumCulled = false
  stars.renderOrder = -9
  return stars
}
