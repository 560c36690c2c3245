/** The one material of all windows and lamps, which light up together at night. */
import { markShared } from './dispose.ts'
import { patchMaterial } from './materials/patch.ts'
import { THREE } from './three.ts'

/** Windows shine like warm rooms. What `inOwnColour` has marked shines in its own colour. */
export const windowMaterial = markShared(
  patchMaterial(
    new THREE.MeshLambertMaterial({ vertexColors: true, emissive: 0xffc56b, emissiveIntensity: 0 }),
    {
      name: 'own light',
      uniforms: () => ({}),
      fragment: {
        diffuse: 'diffuseColor.rgb = abs(diffuseColor.rgb);',
        // the windows' light is full of red, which tells its strength; moonlight on top would bleach a lamp
        emissive: `
          if (vColor.r < 0.0) {
            totalEmissiveRadiance = emissive.r * diffuseColor.rgb;
            diffuseColor.rgb *= 1.0 - 0.6 * emissive.r;
          }`,
      },
    },
  ),
)

/** Turns the colours negative, which tells lamps from windows where one draw call shows both. */
export function inOwnColour(lamps: THREE.BufferGeometry): THREE.BufferGeometry {
  const { array } = lamps.getAttribute('color')
  for (let i = 0; i < array.length; i++) array[i]! *= -1
  return lamps
}

/** `glow` is 0 by day and nearly 1 at full night. */
export function setNightGlow(glow: number): void {
  windowMaterial.emissiveIntensity = 0.9 * glow
}
