/** A dark line round a figure, equally wide from near and far. */
import { cachedMaterial } from '../materials/cache.ts'
import { patchMaterial } from '../materials/patch.ts'
import { THREE } from '../three.ts'

const INK = 0x1b2333
/** As a part of half the picture's height. */
const WIDTH = 0.0045
/** Metres: from afar the line would swallow the figure. */
const GREATEST_WIDTH = 0.012
/** Metres from which on nobody misses the line. */
const SEEN_FROM = 20

/** Only the far side of a copy is drawn, pushed out along its normals. */
const inkMaterial = () =>
  cachedMaterial('skin outline', {}, () =>
    patchMaterial(new THREE.MeshBasicMaterial({ color: INK, side: THREE.BackSide }), {
      name: 'skin outline',
      uniforms: () => ({}),
      vertex: {
        // the library has turned the normal, since it is the back that is drawn
        world: `
          vec2 outward = -normalize(transformedNormal).xy;
          float lineWidth = min(${WIDTH} * gl_Position.w, ${GREATEST_WIDTH} * projectionMatrix[1][1]);
          gl_Position.xy += outward * lineWidth * vec2(projectionMatrix[0][0] / projectionMatrix[1][1], 1.0);`,
      },
    }),
  )

/** The line of a mesh that is bound to its skeleton. */
export function outlined(mesh: THREE.SkinnedMesh): THREE.Object3D {
  const line = new THREE.SkinnedMesh(mesh.geometry, inkMaterial())
  line.bind(mesh.skeleton, mesh.bindMatrix)
  line.boundingSphere = mesh.boundingSphere
  const near = new THREE.LOD()
  near.addLevel(line, 0)
  near.addLevel(new THREE.Object3D(), SEEN_FROM)
  return near
}
