/** Looks that came from a save, a file or a peer: only what a look may hold comes through. */
import { isRecord, type Unchecked } from '../../logic/save/read.ts'
import { type ClassicLook, type Look, NIMBREL_MODELS, type NimbrelLook } from './look.ts'

/** Metres: nobody towers over the houses or vanishes in the grass. */
const LEAST_HEIGHT = 1
const GREATEST_HEIGHT = 2
const BELOW_IS_CHILD = 1.3
const USUAL_HEIGHT = 1.74

const MAX_TEXT = 24

/**
 * `read` parses these words: the start names the type, and a closing "or null" lets null through.
 * `satisfies` makes the compiler ask for an entry here whenever `ClassicLook` gains a key.
 */
const CLASSIC_KINDS = {
  body: 'text',
  skin: 'colour',
  hair: 'text',
  hairColor: 'colour',
  top: 'text',
  topColor: 'colour',
  accent: 'colour',
  bottom: 'text',
  bottomColor: 'colour',
  shoes: 'colour',
  hat: 'text or null',
  hatColor: 'colour',
  capFront: 'colour',
  glasses: 'flag',
  goggles: 'flag',
  mask: 'flag',
  beard: 'flag or colour',
  beardColor: 'colour',
  feather: 'colour or null',
  backpack: 'colour or null',
  bag: 'colour or null',
  scarf: 'colour or null',
  apron: 'colour or null',
  gloves: 'colour or null',
  belt: 'colour or null',
  inner: 'colour',
  lashes: 'flag',
  eyeColor: 'colour or null',
} as const satisfies Record<Exclude<keyof ClassicLook, 'nimbrel' | 'fenro'>, string>

/**
 * A sound look of an unchecked record. A procedural person takes what is missing from `base`; adventurers are
 * complete in themselves, and one whose model doesn't exist becomes a procedural person in the same colours.
 */
export function safeLook(value: unknown, base: ClassicLook = {}): Look {
  const look = isRecord(value) ? value : {}
  if (typeof look['nimbrel'] === 'string' && look['nimbrel'] !== '') {
    const adventurer = safeNimbrel(look)
    return NIMBREL_MODELS.includes(adventurer.nimbrel) ? adventurer : classicStandIn(adventurer)
  }
  const body = textOf(look['body'])
  if (look['fenro'] === true) return { fenro: true, ...(body ? { body } : {}) }

  const sound: Unchecked = { ...base }
  // Runs over the table and not over the keys that came in, so that an incoming key without an
  // entry is dropped.
  for (const [key, kind] of Object.entries(CLASSIC_KINDS)) {
    const entry = read(kind, look[key])
    // undefined means unusable and leaves the value from `base`; null is an answer and takes, say,
    // the hat off.
    if (entry !== undefined) sound[key] = entry
  }
  return sound as ClassicLook
}

/**
 * 900 becomes 2 and 0.01 becomes 1, but NaN would pass through both calls, so `safeNimbrel` asks
 * for a finite number first.
 */
const withinReason = (height: number) => Math.min(GREATEST_HEIGHT, Math.max(LEAST_HEIGHT, height))

/** The procedural person who takes the place of an adventurer without a model. */
export function classicStandIn(look: Partial<NimbrelLook>): ClassicLook {
  // A height of 1.1 lies below 1.3 and gives "child"; without a height 1.74 counts, which gives
  // "adult".
  return {
    skin: Math.min(4, Math.max(0, Math.trunc(look.skin ?? 0))),
    topColor: look.outfit ?? 0x3a7fd0,
    ...(look.accent === undefined ? {} : { accent: look.accent }),
    backpack: look.backpack ?? null,
    body: (look.height ?? USUAL_HEIGHT) < BELOW_IS_CHILD ? 'child' : 'adult',
  }
}

function safeNimbrel(look: Unchecked): NimbrelLook {
  const colour = (key: keyof NimbrelLook) => colourOf(look[key])
  const flag = (key: keyof NimbrelLook) => look[key] === true
  const { skin, height } = look
  const body = textOf(look['body'])
  const lens = colour('lens')
  const apron = colour('apron')
  const nursecap = colour('nursecap')
  // Keys that a `NimbrelLook` must have get a fallback; optional ones are left out altogether
  // instead of being set to undefined or false.
  return {
    nimbrel: look['nimbrel'] as NimbrelLook['nimbrel'],
    outfit: colour('outfit') ?? 0x3a7fd0,
    accent: colour('accent') ?? 0xf2efe6,
    skin: typeof skin === 'number' && Number.isFinite(skin) ? Math.min(4, Math.max(0, Math.trunc(skin))) : 0,
    cap: colour('cap') ?? null,
    backpack: colour('backpack') ?? null,
    belt: flag('belt'),
    ...(lens === undefined ? {} : { lens }),
    ...(apron === undefined ? {} : { apron }),
    ...(nursecap === undefined ? {} : { nursecap }),
    ...(flag('glasses') ? { glasses: true } : {}),
    ...(flag('cape') ? { cape: true } : {}),
    ...(flag('hood') ? { hood: true } : {}),
    ...(typeof height === 'number' && Number.isFinite(height) ? { height: withinReason(height) } : {}),
    ...(body ? { body } : {}),
  }
}

function read(kind: string, value: unknown): string | number | boolean | null | undefined {
  if (value === null) return kind.endsWith('or null') ? null : undefined
  if (kind.startsWith('text')) return textOf(value)
  if (kind.startsWith('flag') && typeof value === 'boolean') return value
  // A "flag or colour" gets here with whatever isn't a boolean, so a beard can be true or
  // 0xe8e4dc; a plain flag given a number ends as undefined.
  return kind.includes('colour') ? colourOf(value) : undefined
}

const textOf = (value: unknown) => (typeof value === 'string' ? value.slice(0, MAX_TEXT) : undefined)

function colourOf(value: unknown): number | undefined {
  // `isInteger` is false for strings, fractions and NaN and converts nothing. Small numbers pass
  // too, since a classic look uses them as places in the tables.
  return Number.isInteger(value) && (value as number) >= 0 && (value as number) <= 0xffffff
    ? (value as number)
    : undefined
}
