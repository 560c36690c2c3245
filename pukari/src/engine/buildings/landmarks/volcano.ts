/** What fills the crater, runs down the slope and rises above it. The mountain itself is part of the terrain. */
import { CONE, coneHeight } from '../../../logic/layout.ts'
import { Builder, lumpy, matrix } from '../../geometry.ts'
import { patchMaterial } from '../../materials/patch.ts'
import { globalUniforms } from '../../materials.ts'
import { lavaMaterial } from '../../terrain.ts'
import { photoDetail } from '../../textures.ts'
import { THREE } from '../../three.ts'
import type { Landmark } from './site.ts'

/** Metres from the origin, which lies at the foot's height. */
const LAKE = CONE.height - 0.4

/** Angles from the front, how far from the middle the lava gets, and how wide it starts. */
// biome-ignore format: one stream a line
const STREAMS = [
  { angle: 0.12, reach: 21, width: 4.4 },
  { angle: -0.95, reach: 15, width: 2.8 },
  { angle: 2.5, reach: 18, width: 3.4 },
] as const

export const volcano: Landmark = ({ group, b }) => {
  // Lake and streams become one mesh with one material, so the lava looks the same throughout. The
  // disc is made upright and has to be laid flat, facing up.
  const molten = new Builder().add(
    new THREE.CircleGeometry(CONE.rim, 24).rotateX(-Math.PI / 2),
    null,
    matrix(0, LAKE),
  )
  for (const stream of STREAMS) molten.add(lavaStream(stream))
  const heat = lavaMaterial()
  heat.color.setHSL(0.045, 1, 0.55)
  // shines through the haze as far as the town
  heat.fog = false
  group.add(new THREE.Mesh(molten.build(), heat))

  for (let i = 0; i < 15; i++) {
    const angle = (2 * Math.PI * i) / 15 + 0.3
    // Leaves gaps where lava crosses the rim: a cosine above 0.93 means less than about 0.38
    // radians away. The cosine also copes with full turns, so the rock at 5.33 is seen to lie in
    // the stream at -0.95.
    const isInStream = STREAMS.some(stream => Math.cos(angle - stream.angle) > 0.93)
    if (isInStream) continue
    // The seed is the loop's index, so skipped rocks do not change the shape of the others.
    const rock = lumpy(new THREE.DodecahedronGeometry(0.8 + 0.3 * (i % 4), 1), 0.55, i, false)
    const out = CONE.rim + 0.3 * (i % 3)
    const at = matrix(
      out * Math.sin(angle),
      CONE.height - 0.3,
      out * Math.cos(angle),
      0.3 * i,
      i,
      0,
      1,
      0.8,
      1.2,
    )
    b.add(rock, 0x4a3c38, at, { shade: 0.4 })
  }

  const light = new THREE.PointLight(0xff6a2a, 2.4, 46)
  light.position.y = CONE.height + 4
  group.add(light, smokeColumn())
}

/** Clings to the slope: high in its middle, with its edges under the ground. */
function lavaStream({ angle, reach, width }: (typeof STREAMS)[number]): THREE.BufferGeometry {
  const rows = 26
  const columns = 6
  const stream = new THREE.PlaneGeometry(1, 1, columns, rows)
  const position = stream.getAttribute('position')
  for (let i = 0; i < position.count; i++) {
    // The flat grid is used as a pair of coordinates: across runs from -1 to 1 over the width,
    // down from 0 at the crater to 1 at the lower end.
    const across = 2 * position.getX(i)
    const down = 0.5 - position.getY(i)
    const away = 6.5 + (reach - 6.5) * down
    // The bend grows with down, so the stream leaves the crater straight and wanders by up to 0.9
    // at its end. The angle shifts the wave, so the streams do not wind alike.
    const bend = 0.9 * Math.sin(0.55 * away + 3 * angle) * down
    // Narrows to 45 per cent at the end, with a ripple of a fifth either way: a width of 4.4
    // starts near a half width of 2.2 and ends near 0.99.
    const half = (width / 2) * (1 - 0.55 * down) * (1 + 0.2 * Math.sin(1.3 * away))
    const side = across * half + bend
    const [sin, cos] = [Math.sin(angle), Math.cos(angle)]
    const x = away * sin + side * cos
    const z = away * cos - side * sin
    // The middle lies 0.55 above the slope and the edges 0.55 - 0.85 = -0.3, under it. Over the
    // last tenth another 0.45 is taken away, which lets the tongue sink into the ground.
    const swell = 0.55 - 0.85 * across ** 2 - 0.9 * Math.max(0, down - 0.9) * 10 * 0.5
    // Inside the rim the height is held at the lake's level or above before the swell is added.
    // Outside, the comparison yields 0 and the floor is plain zero.
    position.setXYZ(i, x, Math.max(coneHeight(Math.hypot(x, z)), LAKE * Number(away < CONE.rim)) + swell, z)
  }
  // The corners have left the plane, so its old normals no longer fit.
  stream.computeVertexNormals()
  return stream
}

const PUFFS = 34
/** Corners of the two triangles that show a puff. */
const CORNERS = [
  [-0.5, -0.5],
  [0.5, -0.5],
  [0.5, 0.5],
  [-0.5, -0.5],
  [0.5, 0.5],
  [-0.5, 0.5],
] as const

/** Puffs that rise, grow and drift apart, lit from below by the lava. They move by the time alone. */
function smokeColumn(): THREE.Mesh {
  // Births are spread evenly over one life, i / 34, so that the column shows puffs of every age at
  // any moment.
  const puffs = Array.from({ length: PUFFS }, (_, i) => i / PUFFS)
  const geometry = new THREE.BufferGeometry()
  // The three attributes must list the corners in the same order, six to a puff, or 34 * 6 = 204
  // entries. All positions are one point in the lake; the shader does the spreading.
  const attribute = (name: string, size: number, values: number[]) =>
    geometry.setAttribute(name, new THREE.Float32BufferAttribute(values, size))
  attribute(
    'position',
    3,
    puffs.flatMap(() => CORNERS.flatMap(() => [0, LAKE, 0])),
  )
  attribute(
    'corner',
    2,
    puffs.flatMap(() => CORNERS.flat()),
  )
  attribute(
    'birth',
    1,
    puffs.flatMap(birth => CORNERS.map(() => birth)),
  )
  // Set by hand, because a sphere worked out from the positions would shrink to that single point.
  // The smoke would then vanish whenever the crater left the view.
  geometry.boundingSphere = new THREE.Sphere(new THREE.Vector3(0, LAKE + 28, 0), 50)
  return new THREE.Mesh(
    geometry,
    smoking(new THREE.MeshBasicMaterial({ transparent: true, depthWrite: false, fog: false })),
  )
}

/**
 * An age runs from 0 to 1 in 1 / 0.016 = 62.5 units of uTime and starts again. The puff fades in
 * until 0.04 and out from 0.45 to 1, so the jump back to the crater is invisible. Meanwhile it
 * grows from 9 to 30 across. The inverse model matrix cancels the landmark's own turn, so the
 * smoke drifts the same way however the volcano stands. The glow is strongest on young puffs and
 * at their lower edge.
 */
function smoking(material: THREE.MeshBasicMaterial): THREE.MeshBasicMaterial {
  return patchMaterial(material, {
    name: 'smoke',
    uniforms: () => ({
      uTime: globalUniforms.uTime,
      uHorizon: globalUniforms.uHorizon,
      rock: photoDetail('rock'),
    }),
    vertex: {
      declare: `
        uniform float uTime;
        attribute float birth;
        attribute vec2 corner;
        varying float vAge, vBirth;
        varying vec2 vCorner;`,
      position: `{
        vBirth = birth;
        vAge = fract(birth + 0.016 * uTime);
        vCorner = corner;
        float turn = 6.28 * fract(birth * 7.31);
        vec3 drift = vec3(cos(turn), 0.0, sin(turn)) * (1.5 + 3.5 * vAge) + vec3(16.0, 0.0, -5.0) * vAge * vAge;
        drift.y = 54.0 * pow(vAge, 0.85) - 1.0;
        // faces the camera, but stays upright
        vec3 right = vec3(viewMatrix[0][0], viewMatrix[1][0], viewMatrix[2][0]);
        vec3 spread = (right * vCorner.x + vec3(0.0, vCorner.y, 0.0)) * mix(9.0, 30.0, vAge);
        transformed += inverse(mat3(modelMatrix)) * (drift + spread);
      }`,
    },
    fragment: {
      declare: `
        uniform vec3 uHorizon;
        uniform sampler2D rock;
        varying float vAge, vBirth;
        varying vec2 vCorner;`,
      diffuse: `{
        float tufts = texture2D(rock, 0.42 * vCorner + 7.0 * vBirth + 0.05 * vAge).r;
        float body = smoothstep(0.15, 0.5, (1.0 - 2.0 * length(vCorner)) * (0.4 + 1.3 * tufts));
        vec3 smoke = mix(vec3(0.09, 0.07, 0.08), uHorizon, 0.3) * (0.75 + 0.35 * vCorner.y + 0.5 * tufts);
        float glow = exp(-3.2 * vAge) * (0.8 - 0.9 * vCorner.y);
        diffuseColor.rgb = smoke + vec3(1.0, 0.34, 0.08) * glow;
        diffuseColor.a = 0.92 * body * smoothstep(0.0, 0.04, vAge) * (1.0 - smoothstep(0.45, 1.0, vAge));
      }`,
    },
  })
}
