/**
 * The material that dresses a body. Clothes are zones of the rest pose, so that they follow every movement; the look
 * lives in uniforms alone, so that all figures share one program.
 */
import type { Color, IUniform, MeshStandardMaterial } from 'three'
import type { FigureLook, ReadColour } from './look.ts'
import type { Measures } from './measure.ts'

/**
 * Tops and bottoms share this table, so numbers repeat across the two groups. The shader tells
 * codes apart at half steps: pants, 2, passes its 1.5 test and drops the trouser edge from 0.31 to
 * 0.065 of the height, while shorts, 1, does not.
 */
const styles: Readonly<Record<string, number>> = { none: 0, tank: 1, tee: 2, long: 3, shorts: 1, pants: 2 }
/**
 * Own keys alone count, so a style named "constructor" can't pick up something inherited. Unknown
 * styles become 0, which the shader draws as bare.
 */
const styleCode = (style: string): number => (Object.hasOwn(styles, style) ? styles[style]! : 0)

/**
 * The weights must stay equal to those in the shader's dot products, which are divided by this
 * value; only then does a pixel of mean skin come out at 1.
 */
const lightOf = ({ r, g, b }: Color): number => 0.3 * r + 0.59 * g + 0.11 * b

export interface BodySkin {
  material: MeshStandardMaterial
  wear(look: FigureLook): void
}

/**
 * Each call makes a material and uniforms of its own, while the measures stay shared between
 * figures and are only read here. Until `wear` runs, all style codes are 0, so no clothes, socks
 * or beard show, though the shoes, which have no code, do.
 */
export function bodySkin(own: MeshStandardMaterial, measures: Measures, colour: ReadColour): BodySkin {
  const { rest, H, head, skin } = measures
  // The colours are clones because `wear` writes into them in place. With the shared `skin` itself
  // in there, dressing one figure would change the mean that the factors of all others are divided
  // by.
  const uniforms = {
    figRest: { value: rest },
    figH: { value: H },
    figFront: { value: head.max.z },
    figLight: { value: lightOf(skin) },
    figFactors: { value: skin.clone() },
    figSkin: { value: skin.clone() },
    figTop: { value: skin.clone() },
    figBottom: { value: skin.clone() },
    figShoes: { value: skin.clone() },
    figBeard: { value: skin.clone() },
    /** Top, bottom, socks, beard. */
    figStyles: { value: [0, 0, 0, 0] },
  } satisfies Record<string, IUniform>

  const material = own.clone()
  // its picture may not have come
  if (!own.map) material.color.copy(skin)
  // By default three.js derives this key from the source text of `onBeforeCompile`. The fixed key
  // holds only as long as the inserted shader text is the same for every look; a variant in the
  // text would need a key of its own.
  material.customProgramCacheKey = () => 'ludofig-body'
  // The shader receives the very uniform objects that `wear` changes later, so a new look needs no
  // recompiling.
  material.onBeforeCompile = shader => {
    Object.assign(shader.uniforms, uniforms)
    // `position` is the stored attribute before skinning, which keeps each point in its zone
    // however the bones move. Every replacement repeats its include, or the library's own chunk
    // would be lost.
    shader.vertexShader = shader.vertexShader
      .replace('#include <common>', `#include <common>\nuniform mat4 figRest;\nvarying vec3 figAt;`)
      .replace(
        '#include <begin_vertex>',
        `#include <begin_vertex>\nfigAt = (figRest * vec4(position, 1.0)).xyz;`,
      )
    // The clothes come after the map chunk because they read `diffuseColor` with the picture
    // already in it, and before the roughness chunk, which needs the `figCloth` they declare.
    shader.fragmentShader = shader.fragmentShader
      .replace('#include <common>', `#include <common>\n${declarations}`)
      .replace('#include <map_fragment>', `#include <map_fragment>\n${clothes}`)
      .replace(
        '#include <roughnessmap_fragment>',
        `#include <roughnessmap_fragment>\nroughnessFactor = mix(roughnessFactor, 0.88, figCloth);`,
      )
  }

  return {
    material,
    // It can be called again at any time; fields missing from the look go back to the usual ones
    // instead of keeping their last value.
    wear(look) {
      const { figSkin, figFactors, figTop, figBottom, figShoes, figBeard, figStyles } = uniforms
      const { r, g, b } = figSkin.value.copy(colour(look.skin, '#e0ac80'))
      // bare skin is lighter than the mean of the picture
      figFactors.value.r = (r / skin.r) * 0.8
      // A wanted 0.6 over a mean of 0.5 gives 0.6 / 0.5 * 0.8 = 0.96. A pixel at the mean then
      // lands on 0.48, and the picture's lighter and darker spots survive around it.
      figFactors.value.g = (g / skin.g) * 0.8
      figFactors.value.b = (b / skin.b) * 0.8
      figTop.value.copy(colour(look.top, '#5b6cff'))
      figBottom.value.copy(colour(look.bottom, '#2c3554'))
      figShoes.value.copy(colour(look.shoes, '#f4f4f8'))
      // Without a beard this still sets a colour, but the fourth style code keeps it unseen.
      figBeard.value.copy(colour(look.beard, '#2a1a12'))
      // The order is that of x, y, z and w in the shader. Long sleeves with pants and no beard
      // give [3, 2, 1, 0]; the socks' 1 then has no effect, since the shader skips them under
      // pants.
      figStyles.value = [
        styleCode(look.topStyle ?? 'tee'),
        styleCode(look.bottomStyle ?? 'shorts'),
        look.socks === false ? 0 : 1,
        look.beard ? 1 : 0,
      ]
    },
  }
}

/**
 * These go outside `main`, where functions may stand. An edge at 0.31 fades from 0 at 0.306 to 1
 * at 0.314, which keeps borders between zones from looking jagged.
 */
const declarations = `
varying vec3 figAt;
uniform float figH, figFront, figLight;
uniform vec3 figFactors, figSkin, figTop, figBottom, figShoes, figBeard;
uniform vec4 figStyles;
float figAbove(float bound, float value) { return smoothstep(bound - 0.004, bound + 0.004, value); }
float figBelow(float bound, float value) { return 1.0 - figAbove(bound, value); }`

/**
 * Heights are shares of the body's height, distances from its middle metres. The arms lie level in the rest pose, so
 * sleeves are bands along x.
 */
const clothes = `
float figCloth;
{
  float h = figAt.y / figH;
  float d = abs(figAt.x);
  bool front = figAt.z >= 0.0;
  bool isTank = figStyles.x > 0.5 && figStyles.x < 1.5;
  float light = dot(diffuseColor.rgb, vec3(0.3, 0.59, 0.11)) / figLight;
  // the upper half of the picture shows all tones without the underwear, which clothes hide
#ifdef USE_MAP
  float bare = dot(texture2D(map, vec2(vMapUv.x, 0.1)).rgb, vec3(0.3, 0.59, 0.11)) / figLight;
#else
  float bare = light;
#endif
  float shade = clamp(bare, 0.55, 1.35);

  float bottom = 0.0;
  if (figStyles.y > 0.5 && d <= 0.3) {
    bottom = figAbove(figStyles.y > 1.5 ? 0.065 : 0.31, h) * figBelow(0.575, h);
  }

  float top = 0.0;
  if (figStyles.x > 0.5) {
    top = figAbove(0.555, h) * figBelow(0.835, h) * figBelow(0.2, d);
    if (d <= 0.072) top *= figBelow(front ? 0.79 : 0.815, h);
    if (isTank) {
      float strap = d >= 0.072 && d < 0.108 ? 1.0 : 0.0;
      float panel = d <= 0.072 ? figBelow(front ? 0.76 : 0.79, h) : 0.0;
      top *= mix(1.0, max(strap, panel) * figBelow(0.135, d), figAbove(0.715, h));
    } else if (h >= 0.74 && d >= 0.17) {
      top = max(top, figBelow(figStyles.x > 2.5 ? 0.66 : 0.34, d));
    }
  }

  float socks = 0.0;
  // they begin inside the shoe
  if (figStyles.y < 1.5) socks = figStyles.z * smoothstep(0.046, 0.05, h) * (1.0 - smoothstep(0.088, 0.092, h));
  float shoes = figBelow(0.058, h);
  float soles = 1.0 - smoothstep(0.012, 0.016, h);

  float wide = d - 1.2 * max(0.0, h - 0.885);
  float beard = figStyles.w * smoothstep(figFront - 0.075, figFront - 0.045, figAt.z) * smoothstep(0.86, 0.87, h)
    * (1.0 - smoothstep(0.905, 0.915, h)) * (1.0 - smoothstep(0.045, 0.06, wide));
  float grain = fract(sin(figAt.x * 4123.1 + figAt.y * 2311.7) * 43758.5);

  float fold = 0.55 + 0.45 * shade;
  vec3 colour = 0.4 * diffuseColor.rgb * figFactors + 0.6 * figSkin * clamp(light, 0.4, 1.4) * 0.72;
  colour = mix(colour, figBottom * fold, bottom);
  colour = mix(colour, figTop * fold, top * (1.0 - bottom));
  colour = mix(colour, vec3(0.92), socks);
  colour = mix(colour, figShoes * (0.7 + 0.3 * shade), shoes);
  colour = mix(colour, vec3(0.95), soles * shoes);
  diffuseColor.rgb = mix(colour, figBeard * (0.7 + 0.3 * grain), beard * 0.9);
  figCloth = max(max(bottom, top), shoes);
}`
