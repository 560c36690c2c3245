/** What the game puts on adventurers: weapons for travellers, colours and gear for trainers. */

/** Things in the right and the left hand. */
export const carried: Record<string, readonly string[]> = {
  Knight: ['sword_A', 'shield_A'],
  Barbarian: ['axe_A', 'shield_C'],
  Ranger: ['bow_A_withString'],
  Mage: ['staff_A'],
  Rogue: ['dagger_A', 'dagger_A'],
  Rogue_Hooded: ['dagger_A'],
}

/** Colours as 0xRRGGBB; `skin` is a number from 0 to 4. */
export interface Costume {
  outfit: number
  accent: number
  skin: number
  cap?: number
  backpack?: number
  belt?: boolean
  glasses?: boolean
  apron?: number
  nursecap?: number
  cape?: boolean
  hood?: boolean
}

export const costumes: Record<string, Costume> = {
  player: { outfit: 0x3a7fd0, accent: 0xf2efe6, skin: 1, cap: 0x3a4a5a, backpack: 0xf09a3a, belt: true },
  trainer: { outfit: 0xe86aa0, accent: 0x2a2d36, skin: 3, cap: 0xf0a030, backpack: 0x2fa07a, belt: true },
  champion: { outfit: 0x7d4fa3, accent: 0xf5cd77, skin: 2, belt: true, cape: true },
  professor: { outfit: 0xeef0ee, accent: 0xeef0ee, skin: 0, glasses: true },
  merchant: { outfit: 0x2fa07a, accent: 0x2a2d36, skin: 4, apron: 0x7a5a3a },
  nurse: { outfit: 0xf4a6b8, accent: 0xffffff, skin: 0, nursecap: 0xe86aa0 },
  grunt: { outfit: 0x5e3a7c, accent: 0xf0974f, skin: 2, hood: true },
}
