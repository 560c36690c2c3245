/** Materials of trees, bushes, grass and flowers, which sway in the wind. */
import { leafTexture } from '../textures/leaves.ts'
import { THREE } from '../three.ts'
import { cachedMaterial } from './cache.ts'
import { addDetail } from './detail.ts'
import { patchMaterial } from './patch.ts'
import { globalUniforms } from './uniforms.ts'

/** Where the plant stands tells its phase, so that neighbours don't move in step. */
const foot = `
  vec3 foot = vec3(0.0);
  #ifdef USE_INSTANCING
    foot.xz = instanceMatrix[3].xz;
  #endif
  float height = max(0.0, transformed.y);`

/** Leaves and blades are thin: seen from behind, they would turn dark in the middle of a sunny crown. */
const litFromBothSides = { normal: 'normal = normalize(vNormal);' }

/** Light falls through a crown: its underside is lit like its sides. */
const litThrough = {
  normal: `
    normal = normalize(vNormal);
    vec3 skywards = mat3(viewMatrix) * vec3(0.0, 1.0, 0.0);
    normal = normalize(normal + skywards * max(0.0, 0.5 - dot(normal, skywards)));`,
}

/** Leaves are cut out of a texture; whatever has no texture coordinates stays whole. */
const leafMaterial = () =>
  new THREE.MeshLambertMaterial({
    vertexColors: true,
    side: THREE.DoubleSide,
    map: leafTexture(),
    alphaTest: 0.4,
    alphaToCoverage: true,
  })

/** For trees and bushes: their crowns sway in the wind while the trunks stay. */
export function foliageMaterial({ sway = 1, detail = true } = {}): THREE.MeshLambertMaterial {
  return cachedMaterial('foliage', { sway, detail }, () => {
    const material = leafMaterial()
    patchMaterial(material, {
      name: 'sway',
      uniforms: () => ({ ...globalUniforms, sway: { value: sway } }),
      vertex: {
        declare: 'uniform float uTime, uWind, sway;',
        position: `{${foot}
          float phase = 0.37 * foot.x + 0.29 * foot.z;
          float swing = 0.5 * sin(1.7 * uTime + phase) + 0.18 * sin(3.1 * uTime + 1.7 * phase);
          float bend = height * height * sway * uWind;
          transformed.x += swing * 0.012 * bend;
          transformed.z += cos(1.3 * uTime + phase) * 0.008 * bend;
        }`,
      },
      fragment: litThrough,
    })
    return detail ? addDetail(material, 'foliage', 0.9, 0.3) : material
  })
}

/** For flowers, whose instances colour the petals alone. */
export function flowerMaterial(): THREE.MeshLambertMaterial {
  return cachedMaterial('flower', {}, () => {
    const material = new THREE.MeshLambertMaterial({ vertexColors: true, side: THREE.DoubleSide })
    return patchMaterial(material, {
      name: 'flower',
      uniforms: () => ({ ...globalUniforms }),
      vertex: {
        declare: 'uniform float uTime, uWind;',
        normal: 'if (color.g > 1.1 * color.r) vColor.rgb = color.rgb;',
        position: `{${foot}
          float phase = 0.5 * foot.x + 0.43 * foot.z;
          transformed.x += sin(2.3 * uTime + phase) * height * 0.12 * uWind;
        }`,
      },
      fragment: litFromBothSides,
    })
  })
}

/** For grass. Blades carry upward normals, so that they are lit like the ground. */
export function grassMaterial(): THREE.MeshLambertMaterial {
  return cachedMaterial('grass', {}, () => {
    const material = new THREE.MeshLambertMaterial({ vertexColors: true, side: THREE.DoubleSide })
    return patchMaterial(material, {
      name: 'grass',
      uniforms: () => ({ ...globalUniforms }),
      vertex: {
        declare: 'uniform float uTime, uWind; uniform vec3 uTrodden;',
        position: `{${foot}
          float away = distance(foot.xz, uTrodden.xy) / max(uTrodden.z, 0.01);
          // tall grass bends the most
          transformed.y /= 1.0 + 1.6 * height * (1.0 - smoothstep(0.6, 1.0, away));
          float phase = 0.5 * foot.x + 0.43 * foot.z;
          transformed.x += sin(2.3 * uTime + phase) * height * 0.18 * uWind;
          transformed.z += cos(1.9 * uTime + 1.3 * phase) * height * 0.12 * uWind;
        }`,
      },
      fragment: litFromBothSides,
    })
  })
}
