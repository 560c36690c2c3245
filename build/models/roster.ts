/** The files that the game asks for. */

export interface CreatureEntry {
  /** 0xRRGGBB of the main colour. */
  colour: number
  /** Flies or floats: other clips, and no walking. */
  hovers?: boolean
  /** Also serves an evolved form in another hue, so a large second colour must be clearly saturated. */
  recoloured?: boolean
}

/**
 * `satisfies` checks the entries against `CreatureEntry` yet keeps the exact keys, which an
 * annotation of `Record<string, CreatureEntry>` would widen to `string`. The flags belong to a
 * single entry, not to a family: `dragon` walks while `dragon2` hovers, so set them anew for a
 * second form.
 */
export const creatures = {
  mushnub: { colour: 0xd9534f },
  mushnub2: { colour: 0xc94a4a },
  mushking: { colour: 0xb03a48 },
  alpaking: { colour: 0xf2e6d0 },
  alpaking2: { colour: 0xe8d8b8 },
  armabee: { colour: 0xf5c242, hovers: true },
  armabee2: { colour: 0xe0a830, hovers: true },
  glub: { colour: 0x6ec6e8, hovers: true },
  glub2: { colour: 0x4aa0d8, hovers: true },
  goleling: { colour: 0x9a9a9a },
  goleling2: { colour: 0x7a7a80 },
  dragon: { colour: 0xd8542e },
  dragon2: { colour: 0xb83a24, hovers: true },
  ghost: { colour: 0xe8ecf4, hovers: true },
  ghostskull: { colour: 0xd8d8d0, hovers: true },
  greenblob: { colour: 0x78c850 },
  spikyblob: { colour: 0x58a840 },
  pinkblob: { colour: 0xf09ab8, recoloured: true },
  cactoro: { colour: 0x6aa84f },
  cactoro2: { colour: 0x4f8f3a },
  fish: { colour: 0x5aa8e0, hovers: true },
  fish2: { colour: 0x3a88c8, hovers: true },
  yeti: { colour: 0xf0f4f8 },
  yeti2: { colour: 0xdde6f0 },
  alien: { colour: 0x8ad058 },
  alien2: { colour: 0x6ab848 },
  demon: { colour: 0xd84a3a },
  demon2: { colour: 0xb83a2e },
  bluedemon: { colour: 0x4a7ad8, recoloured: true },
  ninja: { colour: 0x3a3a4a },
  ninja2: { colour: 0x2a2a3a },
  orc: { colour: 0x7aa858 },
  orc2: { colour: 0x5a8840 },
  pigeon: { colour: 0x9aa4b8, hovers: true },
  birb: { colour: 0x6ab0e8 },
  chicken: { colour: 0xf4f0e8, recoloured: true },
  cat: { colour: 0xe8a858, recoloured: true },
  bunny: { colour: 0xf0e0d0, recoloured: true },
  frog: { colour: 0x68b848, recoloured: true },
  dino: { colour: 0x58a858, recoloured: true },
  hywirl: { colour: 0x9ad0f0, hovers: true, recoloured: true },
  monkroose: { colour: 0xb08858, recoloured: true },
  squidle: { colour: 0xc88ad8, hovers: true, recoloured: true },
  tribal: { colour: 0xa8683a, recoloured: true },
  wizard: { colour: 0x6a58c8, recoloured: true },
} satisfies Record<string, CreatureEntry>

/**
 * Follows from the keys above, so a new creature joins the union by its entry alone, and a removed
 * one turns its uses into type errors.
 */
export type CreatureName = keyof typeof creatures

/**
 * Spread into both lists below, so a name added here is expected of walkers and hoverers alike.
 */
const actions = ['Weapon', 'Jump', 'HitReact', 'Death', 'Dance', 'No']
/**
 * Four clips of its own and the six shared ones make ten.
 */
export const walkerClips = ['Idle', 'Walk', 'Run', 'Punch', ...actions]
/**
 * Two flying clips stand in for Idle, Walk and Run, and Headbutt for Punch, which makes nine with
 * the shared ones.
 */
export const hovererClips = ['Flying_Idle', 'Fast_Flying', 'Headbutt', ...actions]

/** The meshes of each adventurer, beside its `_Head` and `_Body`. */
export const adventurers = {
  Knight: ['Knight_Cape', 'Knight_Helmet', 'Knight_HelmetVisor'],
  Barbarian: ['Barbarian_Cape', 'Barbarian_BearHat'],
  Ranger: ['Ranger_Cape', 'Ranger_Quiver'],
  Mage: ['Mage_Cape', 'Mage_Hat'],
  Rogue: ['Rogue_Cape'],
  Rogue_Hooded: ['RogueHooded_Cape', 'RogueHooded_Mask'],
} as const

/**
 * Trainer gear is hung on `head`, `chest` and `hips` by these very names, and that lookup has no
 * fallback for a missing bone.
 */
export const adventurerBones = ['hips', 'spine', 'chest', 'head', 'handslotl', 'handslotr']

/** The adventurers' clips; each stands in one of the two rig files. */
export const rigs = ['Rig_Medium_General', 'Rig_Medium_MovementBasic'] as const
/**
 * Plain strings without `as const`, so the compiler does not notice a misspelt clip.
 */
export const rigClips = [
  'Idle_A',
  'Idle_B',
  'Walking_A',
  'Running_A',
  'Riding_A',
  'Interact',
  'Use_Item',
  'PickUp',
  'Hit_A',
  'Death_A',
  'Throw',
  'Jump_Full_Short',
]

/**
 * `as const` keeps the names as literals. The table in `sheet/costumes.ts` repeats some of them as
 * plain strings, so a rename here must be carried over there by hand.
 */
export const items = [
  'shield_A',
  'shield_B',
  'shield_C',
  'axe_A',
  'sword_A',
  'sword_C',
  'hammer_A',
  'spear_A',
  'halberd',
  'staff_A',
  'bow_A_withString',
  'dagger_A',
] as const
