/** Dresses a loaded figure as the game does: flat colours in soft steps, a warm rim, a dark outline. */
import {
  BackSide,
  Color,
  DataTexture,
  type Material,
  type Mesh,
  MeshToonMaterial,
  NearestFilter,
  NoColorSpace,
  type Object3D,
  SkinnedMesh,
} from 'three'

const steps = new DataTexture(
  new Uint8Array([118, 112, 122, 255, 172, 168, 174, 255, 222, 220, 222, 255, 255, 255, 255, 255]),
  4,
  1,
)
steps.minFilter = NearestFilter
steps.magFilter = NearestFilter
// A data texture reaches the graphics card only after this flag is set.
steps.needsUpdate = true

/** Evolved forms that share their first stage's file wear its colours in one hue. */
function tinted(colour: Color, hue: number | undefined): Color {
  const { s, l } = colour.getHSL({ h: 0, s: 0, l: 0 })
  // Nearly grey colours keep their look. Otherwise lightness stays and saturation grows by a
  // tenth: 0.5 becomes 0.55. This changes the given colour in place, so callers pass a clone.
  return hue === undefined || s <= 0.12 ? colour : colour.setHSL(hue / 360, Math.min(1, s * 1.1), l)
}

function toon(source: Material, hue: number | undefined): MeshToonMaterial {
  const { color, map, userData } = source as MeshToonMaterial
  // the game shows the palette's colours as they are written
  if (map) map.colorSpace = NoColorSpace
  // White leaves a map's colours unchanged, so `hue` has no effect on textured figures.
  const material = new MeshToonMaterial({
    color: map ? 0xffffff : userData['isPlain'] ? color : tinted(color.clone().convertLinearToSRGB(), hue),
    map,
    gradientMap: steps,
  })
  // The rim starts where the normal's dot product with the view falls below 0.45 and reaches 0.26
  // at the edge.
  material.onBeforeCompile = shader => {
    shader.fragmentShader = shader.fragmentShader.replace(
      '#include <tonemapping_fragment>',
      `{
        vec3 n = normalize(normal);
        vec3 eye = normalize(vViewPosition);
        gl_FragColor.rgb += vec3(1.0, 0.97, 0.9) * smoothstep(0.55, 1.0, 1.0 - clamp(dot(n, eye), 0.0, 1.0)) * 0.26;
        float h = pow(max(dot(n, normalize(normalize(vec3(0.35, 0.75, 0.55)) + eye)), 0.0), 48.0);
        gl_FragColor.rgb += smoothstep(0.35, 0.9, h) * 0.15;
      }
      #include <tonemapping_fragment>`,
    )
  }
  return material
}

function outline(): MeshToonMaterial {
  const material = new MeshToonMaterial({ color: 0, emissive: new Color(0x202638), side: BackSide })
  material.onBeforeCompile = shader => {
    // Multiplying by `w` cancels the perspective division, so the line is as thick far away as
    // near.
    shader.vertexShader = shader.vertexShader.replace(
      '#include <project_vertex>',
      `#include <project_vertex>
      gl_Position.xy += normalize(normalMatrix * objectNormal).xy * 0.006 * gl_Position.w;`,
    )
  }
  return material
}

export function dress(figure: Object3D, hue?: number): void {
  // Collected first, because shells added during the walk would be visited and dressed as well.
  const meshes: Mesh[] = []
  figure.traverse(node => {
    if ((node as Mesh).isMesh) meshes.push(node as Mesh)
  })
  for (const mesh of meshes) {
    mesh.material = toon(mesh.material as Material, hue)
    mesh.frustumCulled = false
    if (!(mesh instanceof SkinnedMesh)) continue
    const shell = new SkinnedMesh(mesh.geometry, outline())
    shell.bind(mesh.skeleton, mesh.bindMatrix)
    shell.frustumCulled = false
    // Copied once, so parts must be hidden before this call or their outlines would remain.
    shell.visible = mesh.visible
    mesh.parent!.add(shell)
  }
}
