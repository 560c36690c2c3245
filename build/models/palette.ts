/**
 * The colours of adventurers and their gear: fields of one small picture. The game recolours a trainer's outfit by what
 * a field looks like, so each colour must stay in the class that it stands in here.
 */
export const palette = {
  /** Takes the trainer's skin. */
  skin: { skin: 0xeacaac, blush: 0xf0b49c },
  /** Takes the colour of the outfit: greys and metal, and greens. */
  outfit: {
    silver: 0xc6cad0,
    steel: 0x9ea4ac,
    iron: 0x7a8088,
    slate: 0x596173,
    linen: 0xccccc4,
    leaf: 0x7ab85a,
    pine: 0x2f6c38,
  },
  /** Takes the accent colour: strong reds and blues. */
  accent: { red: 0xd2383c, wine: 0x94262e, blue: 0x3c66c8, navy: 0x2a458c },
  /** Stays as it is. */
  kept: {
    white: 0xf8f6f0,
    black: 0x121218,
    coal: 0x302a2c,
    bone: 0xf0e4c8,
    gold: 0xe8b23a,
    bronze: 0xb07a34,
    blond: 0xe2b466,
    chestnut: 0x7a4a28,
    brown: 0x684024,
    ebony: 0x33241c,
    leather: 0x95602f,
    tan: 0xc08c54,
    hide: 0x6c4426,
    wood: 0xa8743e,
    sprout: 0xa8b83c,
    fur: 0x845c3c,
    copper: 0xb8652e,
    coral: 0xd8826a,
    cream: 0xf6ead2,
  },
} as const satisfies Record<string, Record<string, number>>

type Fields = (typeof palette)[keyof typeof palette]
export type Dye = Fields extends infer F ? (F extends unknown ? keyof F : never) : never
