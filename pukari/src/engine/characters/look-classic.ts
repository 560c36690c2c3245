/** The procedural person's look: completed to concrete colours, and made up from a role and a name. */
import { createRng, type Rng } from '../../core/rng.ts'
import type { ClassicLook } from './look.ts'
import { HAIR_COLORS, HAIR_STYLES, OUTFIT_COLORS, SKIN_TONES } from './look-tables.ts'

/** Nothing left open: every colour is 0xRRGGBB, and null means that the thing isn't worn. */
export interface ResolvedLook {
  body: string
  skin: number
  hair: string
  hairColor: number
  top: string
  topColor: number
  accent: number
  bottom: string
  bottomColor: number
  shoes: number
  hat: string | null
  hatColor: number
  /** Lenses of the explorer goggles. */
  capFront: number
  glasses: boolean
  goggles: boolean
  mask: boolean
  /** True: in the colour of the hair. */
  beard: boolean | number
  feather: number | null
  backpack: number | null
  bag: number | null
  scarf: number | null
  apron: number | null
  gloves: number | null
  belt: number | null
  /** Shirt under the explorer jacket. */
  inner: number
  lashes: boolean
  /** Null: one that goes with the hair. */
  eyeColor: number | null
}

export function resolveLook(look: ClassicLook = {}): ResolvedLook {
  return {
    body: look.body || 'adult',
    skin: colourOf(SKIN_TONES, look.skin ?? 1),
    hair: look.hair || 'short',
    hairColor: colourOf(HAIR_COLORS, look.hairColor ?? 0),
    top: look.top || 'tshirt',
    topColor: colourOf(OUTFIT_COLORS, look.topColor ?? 1),
    accent: look.accent ?? 0xf2efe6,
    bottom: look.bottom || 'pants',
    bottomColor: look.bottomColor ?? 0x34465f,
    shoes: look.shoes ?? 0x3a3330,
    hat: look.hat || null,
    hatColor: look.hatColor ?? 0xd8483a,
    capFront: look.capFront ?? 0xf2efe6,
    glasses: look.glasses ?? false,
    goggles: look.goggles ?? false,
    mask: look.mask ?? false,
    beard: (look.beard === true ? look.beardColor : look.beard) ?? look.beard ?? false,
    feather: look.feather ?? null,
    backpack: look.backpack ?? null,
    bag: look.bag ?? null,
    scarf: look.scarf ?? null,
    apron: look.apron ?? null,
    gloves: look.gloves ?? null,
    belt: look.belt ?? null,
    inner: look.inner ?? 0x2a2d36,
    lashes: look.lashes ?? false,
    eyeColor: look.eyeColor ?? null,
  }
}

/** Looks hold colours or small numbers that point into a table; no colour anybody wears is that dark a blue. */
const colourOf = (table: readonly number[], value: number) => table[value] ?? value

export function classicLookForRole(role: string, name = ''): ClassicLook {
  const rng = createRng(`look:${name}:${role}`)
  const base: ClassicLook = {
    hair: rng.pick(HAIR_STYLES),
    skin: rng.int(0, 4),
    hairColor: rng.int(0, 7),
    topColor: rng.int(0, 7),
    bottomColor: rng.pick([0x34465f, 0x4a3a2a, 0x2f3e55, 0x5a5a62, 0x6a4a3a]),
    body: rng.pick(['adult', 'adult', 'slim', 'stocky']),
  }
  return storyLook(role, name) ?? { ...base, ...roleClothes(role, rng) }
}

function roleClothes(role: string, rng: Rng): ClassicLook {
  const chance = (p: number) => rng.next() < p
  const outfitColour = () => rng.pick(OUTFIT_COLORS)
  switch (role) {
    case 'kind':
      return {
        body: 'child',
        top: rng.pick(['tshirt', 'hoodie', 'dress']),
        bottom: rng.pick(['shorts', 'pants']),
        hat: chance(0.4) ? 'cap' : null,
        hatColor: OUTFIT_COLORS[rng.int(0, 5)]!,
      }
    case 'forscher':
      return { top: 'labcoat', glasses: chance(0.7), bag: chance(0.5) ? 0x8a6a4a : null }
    case 'haendler':
      return {
        top: 'tshirt',
        apron: rng.pick([0x7a5a3a, 0x3a7fd0, 0x2fa07a]),
        body: rng.pick(['stocky', 'adult']),
      }
    case 'trainer':
      return {
        top: rng.pick(['jacket', 'trainer']),
        gloves: chance(0.4) ? outfitColour() : null,
        hat: rng.pick(['cap', 'cap', 'beanie', null]),
        hatColor: outfitColour(),
        backpack: rng.pick([0xf09a3a, 0x3a7fd0, 0x7d4fa3]),
      }
    case 'reisender':
      return {
        top: 'coat',
        hat: rng.pick(['sunhat', 'beret', null]),
        hatColor: 0x8a6a4a,
        bag: 0x7a5a3a,
        scarf: chance(0.5) ? outfitColour() : null,
      }
    case 'familie':
      return {
        body: rng.pick(['adult', 'elder', 'stocky']),
        top: rng.pick(['tshirt', 'vest', 'dress', 'coat']),
        beard: chance(0.3),
      }
    case 'handwerker':
      return {
        top: 'overalls',
        body: rng.pick(['stocky', 'adult']),
        gloves: 0x8a6a4a,
        hat: chance(0.4) ? 'beanie' : null,
        hatColor: 0x6a5a4a,
      }
    case 'professor':
      return {
        body: rng.pick(['adult', 'elder', 'slim']),
        top: 'labcoat',
        glasses: chance(0.6),
        beard: chance(0.35),
        accent: outfitColour(),
      }
    case 'nurse':
      return {
        top: 'dress',
        topColor: 0xf4a6b8,
        accent: 0xffffff,
        hat: 'nursecap',
        hatColor: 0xffffff,
        hair: 'bun',
        body: 'adult',
      }
    case 'clerk':
      return { top: 'vest', topColor: 0x3a7fd0, apron: 0x3a7fd0, body: 'adult' }
    case 'leader':
      return { top: 'uniform', accent: 0xf5cd77, body: rng.pick(['adult', 'slim', 'stocky']) }
    case 'champion':
      return { top: 'coat', accent: 0xf5cd77, scarf: 0xf5cd77, body: rng.pick(['adult', 'slim']) }
    case 'grunt':
      return {
        top: 'uniform',
        topColor: 0x5e3a7c,
        accent: 0xf0974f,
        bottomColor: 0x2a2232,
        hat: 'cap',
        hatColor: 0x3a2a4a,
        mask: true,
        scarf: 0xf0974f,
      }
    default:
      return { top: rng.pick(['tshirt', 'vest', 'hoodie', 'coat']) }
  }
}

function storyLook(role: string, name: string): ClassicLook | undefined {
  switch (role) {
    case 'varga':
      return {
        body: 'slim',
        skin: 0,
        hair: 'bun',
        hairColor: 7,
        top: 'coat',
        topColor: 0x4a2a6a,
        accent: 0xf0974f,
        bottomColor: 0x241a30,
        shoes: 0x1a1420,
        scarf: 0xf0974f,
        glasses: false,
      }
    case 'selma':
      return {
        body: 'slim',
        skin: 2,
        hair: 'long',
        hairColor: 9,
        top: 'dress',
        topColor: 0x8a4fa3,
        accent: 0xf0974f,
        hat: 'sunhat',
        hatColor: 0x5e3a7c,
        feather: 0xf0974f,
      }
    case 'brix':
      return {
        body: 'teen',
        skin: 1,
        hair: 'curly',
        hairColor: 2,
        top: 'overalls',
        topColor: 0x5e3a7c,
        accent: 0xf0974f,
        goggles: true,
        gloves: 0xf0974f,
        backpack: 0x5a5d66,
      }
    case 'twin':
      return {
        body: 'teen',
        skin: 1,
        hair: name.includes('Kora') ? 'twin' : 'spiky',
        hairColor: 3,
        top: 'jacket',
        topColor: 0x5e3a7c,
        accent: 0xf0974f,
        bottom: 'shorts',
        bottomColor: 0x2a2232,
        hat: 'cap',
        hatColor: 0xf0974f,
      }
    case 'lyra':
      return {
        body: 'slim',
        skin: 0,
        hair: 'long',
        hairColor: 7,
        top: 'robe',
        topColor: 0x3c5fa8,
        accent: 0xffd27a,
        scarf: 0xffd27a,
      }
    default:
      return undefined
  }
}
