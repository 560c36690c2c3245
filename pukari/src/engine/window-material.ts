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
        // The windows' light is full of red, which tells its strength. Moonlight on top would bleach a lamp; what makes
        // it round is the flame in it, which shines through where the glass faces the eye.
        emissive: `
          if (vColor.r + vColor.g + vColor.b < 0.0) {
            float flame = 0.8 * pow(abs(dot(normal, normalize(vViewPosition))), 4.0);
            vec3 heart = max(diffuseColor.rgb, vec3(1.0, 0.9, 0.6));
            totalEmissiveRadiance = emissive.r * mix(diffuseColor.rgb, heart, flame);
            diffuseColor.rgb *= 1.0 - emissive.r;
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
