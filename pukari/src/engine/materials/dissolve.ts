/**
 * Lets what stands before those whom the picture is about dissolve. A shader that may leave pixels out is slower on
 * phones for everything that it draws, so materials have twins for it, which only what is in the way should wear.
 */
import { THREE } from '../three.ts'
import { patchMaterial, type ShaderPatch } from './patch.ts'

/** So many houses and pieces of furniture go at once; hardly more stand in one line. */
export const GONE = 8
/** Metres above the floor up to which something belongs to it. */
export const STEP = 0.4
/** Metres before the group in which nothing goes. */
export const BEFORE = 0.9
/** How wide the view opens right before the camera, as a part of its width at the group. */
export const NARROWEST = 0.4

/** What all twins read, seen from the camera: metres along the axes of the world. */
export const shown = {
  /** The two ends of the group that the picture shows, and how far around it the view has to be clear. */
  uShown: { value: [new THREE.Vector4(), new THREE.Vector4()] },
  /** Height of the floor, which stays. */
  uFloor: { value: 0 },
  /** Houses that go as a whole: their middles, and half of what they cover, along x and z. */
  uGone: { value: Array.from({ length: GONE }, () => new THREE.Vector4()) },
  /** How far each of them is gone, from 0 to 1; from which height up to which; up to how far from the camera. */
  uGoing: { value: Array.from({ length: GONE }, () => new THREE.Vector4()) },
}

const grain = `
  float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));`

/** Houses go as a whole, since nobody wants to look through a hole in a wall. All else opens around the group. */
const THINGS: ShaderPatch = {
  name: 'dissolve',
  uniforms: () => shown,
  vertex: {
    declare: 'varying vec3 vSpot;',
    world: 'vSpot = mvPosition.xyz * mat3(viewMatrix);',
  },
  fragment: {
    declare: `
      uniform vec4 uShown[2];
      uniform float uFloor;
      uniform vec4 uGone[${GONE}];
      uniform vec4 uGoing[${GONE}];
      varying vec3 vSpot;`,
    output: `{${grain}
      float depth = -(mat3(viewMatrix) * vSpot).z;
      for (int i = 0; i < ${GONE}; i++) {
        vec4 going = uGoing[i];
        vec2 inside = uGone[i].zw - abs(vSpot.xz - uGone[i].xy);
        bool isPart = min(inside.x, inside.y) > 0.0 && vSpot.y > going.y && vSpot.y < going.z;
        if (isPart && going.x * smoothstep(0.0, 0.3, going.w - depth) > grain) discard;
      }
      // where the line of sight to the group passes closest
      vec3 group = uShown[1].xyz - uShown[0].xyz;
      vec3 sight = normalize(vSpot);
      vec3 aside = group - dot(group, sight) * sight;
      vec3 first = uShown[0].xyz - dot(uShown[0].xyz, sight) * sight;
      float share = clamp(-dot(first, aside) / max(dot(aside, aside), 1e-4), 0.0, 1.0);
      vec3 heart = uShown[0].xyz + share * group;
      float away = dot(heart, sight);
      float clear = uShown[0].w * mix(${NARROWEST.toFixed(1)}, 1.0, length(vSpot) / away);
      float off = distance(heart, away * sight) * length(vSpot) / away;
      if (vSpot.y > uFloor + ${STEP} && length(vSpot) < away - ${BEFORE} && smoothstep(0.7, 1.0, off / clear) < 1.0 - grain) discard;
    }`,
  },
}

/** Metres around a group from which on more plants go than those that hide its middle. */
export const WIDE = 1.6

/** A plant goes as a whole too, the further the closer it stands to the line of sight. */
const PLANTS: Omit<ShaderPatch, 'uniforms'> = {
  name: 'dissolve plant',
  vertex: {
    declare: 'uniform vec4 uShown[2];\nuniform vec2 uCrown;\nvarying float vGone;',
    world: `
      #ifdef USE_INSTANCING
        vec3 foot = (modelMatrix * instanceMatrix[3]).xyz - cameraPosition;
        vec2 crown = uCrown * length(instanceMatrix[1].xyz);
        vGone = 0.0;
        for (int i = 0; i < 3; i++) {
          vec3 heart = mix(uShown[0].xyz, uShown[1].xyz, 0.5 * float(i));
          // what stands right behind them hides nobody
          vec3 sight = heart * (1.0 - 1.0 / length(heart));
          float along = clamp(dot(foot.xz, sight.xz) / dot(sight.xz, sight.xz), 0.0, 1.0);
          // of a wide group the outermost are to be seen, too
          float off = distance(foot.xz, along * sight.xz) - crown.x - along * max(0.0, uShown[0].w - ${WIDE});
          // behind the trunk the line of sight comes further down, into a wide crown
          float behind = min(1.0, along + crown.x / length(sight.xz));
          float lowest = min(along * sight.y, behind * sight.y);
          if (lowest < foot.y + crown.y) vGone = max(vGone, 1.0 - smoothstep(0.3, 0.9, off));
        }
      #endif`,
  },
  fragment: {
    declare: 'varying float vGone;',
    output: `{${grain}
      if (vGone > grain) discard;
    }`,
  },
}

/** Lets a whole figure go, as far as its uniform says, from 0 to 1. */
const figurePatch = (uFigureGone: { value: number }): ShaderPatch => ({
  name: 'dissolve figure',
  uniforms: () => ({ uFigureGone }),
  fragment: {
    declare: 'uniform float uFigureGone;',
    output: `{${grain}
      if (uFigureGone > grain) discard;
    }`,
  },
})

/** How far the creature that follows the player is gone, from 0 to 1. There is one at most. */
export const companionGone = { value: 0 }

/** Lets the whole figure go with `companionGone`. Call it before the figure is first seen. */
export function dissolveAsCompanion(root: THREE.Object3D): void {
  root.traverse(part => {
    const { material } = part as Partial<THREE.Mesh>
    // others wear what is shared
    if (material instanceof THREE.MeshToonMaterial && !material.userData['shared']) {
      patchMaterial(material, figurePatch(companionGone))
    }
  })
}

/** Somebody, or several who go together. People share their materials, so each such group needs twins of them. */
export class Leaving {
  /** How far they are gone, from 0 to 1. */
  readonly gone = { value: 0 }
  readonly #twins = new WeakMap<THREE.Material, THREE.Material>()
  readonly #plain = new WeakMap<THREE.Material, THREE.Material>()

  add(person: THREE.Object3D): void {
    change(person, material => {
      if (material.transparent || this.#plain.has(material)) return material
      const twin = this.#twins.get(material) ?? patchMaterial(twinOf(material), figurePatch(this.gone))
      this.#twins.set(material, twin)
      this.#plain.set(twin, material)
      return twin
    })
  }

  remove(person: THREE.Object3D): void {
    change(person, material => this.#plain.get(material) ?? material)
  }
}

function change(person: THREE.Object3D, to: (material: THREE.Material) => THREE.Material): void {
  person.traverse(part => {
    if (part instanceof THREE.Mesh && !Array.isArray(part.material)) part.material = to(part.material)
  })
}

const twins = new WeakMap<THREE.Material, THREE.Material>()

/** The twin of a material for houses and things. */
export function dissolving(material: THREE.Material): THREE.Material {
  const known = twins.get(material)
  if (known) return known
  const twin = patchMaterial(twinOf(material), THINGS)
  twins.set(material, twin)
  return twin
}

/** The twin of a material for plants of one kind, whose crown reaches so far to the side and up at a scale of 1. */
export function dissolvingPlant(material: THREE.Material, width: number, height: number): THREE.Material {
  const uCrown = { value: new THREE.Vector2(width, height) }
  return patchMaterial(twinOf(material), { ...PLANTS, uniforms: () => ({ uShown: shown.uShown, uCrown }) })
}

/** What may change while a thing stands there: windows light up, plates turn red, and shadows are switched off. */
const CHANGES = ['color', 'emissive', 'emissiveIntensity', 'opacity', 'version']

/** Whoever changes a thing may have either of the two in hand, and it shows on both. */
function twinOf(material: THREE.Material): THREE.Material {
  const twin = material.clone()
  twin.onBeforeCompile = material.onBeforeCompile
  twin.customProgramCacheKey = material.customProgramCacheKey
  for (const part of CHANGES) {
    if (!(part in material)) continue
    Object.defineProperty(twin, part, {
      get: () => Reflect.get(material, part),
      set: value => Reflect.set(material, part, value),
    })
  }
  return twin
}
