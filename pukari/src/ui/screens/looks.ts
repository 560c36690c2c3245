/** What can be chosen for each kind of figure. */
import type { ClassicLook, NimbrelLook } from '../../engine/characters/look.ts'
import {
  HAIR_COLORS,
  NIMBREL_ACCENTS,
  NIMBREL_BAGS,
  NIMBREL_SKIN_SWATCH,
  OUTFIT_COLORS,
  SKIN_TONES,
  TRAINER_COLORS,
} from '../../engine/characters/look-tables.ts'
import { type Draft, modelsFor } from './draft.ts'

export { GENDERS } from '../../engine/characters/look-tables.ts'

type Value = string | number | boolean | null

/** With a name a chip, else a swatch of a colour; null is none. */
interface Option {
  value: Value
  name?: string
  colour: number | null
}

export type Row = { heading: string } | { label: string; field: string; options: readonly Option[] }

const CAP_COLORS = [0xd8483a, 0x3a7fd0, 0x2fa07a, 0xf0a030, 0x7d4fa3, 0xe86aa0, 0x2a2d36, 0xf2efe6]
const PANT_COLORS = [0x34465f, 0x2f3e55, 0x4a3a2a, 0x5a5a62, 0x2a2d36, 0x6a4a3a, 0x3a5a3a, 0xc8b490]
const GLOVE_COLORS = [null, 0x2fa07a, 0xd8483a, 0x3a7fd0, 0x2a2d36, 0xf2efe6, 0xf0a030]
const BAG_COLORS = [0xf09a3a, 0xf2c94a, 0x3a7fd0, 0x2fa07a, 0xd8483a, 0x7d4fa3]
const LENS_COLORS = [0x8ff0ff, 0xffc86a, 0x9af0a0, 0xff9ac8, 0xc8b0ff, 0xf2efe6]
const SHOE_COLORS = [0x3a3330, 0xd8483a, 0x3a7fd0, 0xf2efe6, 0x2fa07a, 0xe86aa0]

/** Tops with something on them that has a colour of its own. */
const ACCENTED: readonly unknown[] = ['trainer', 'jacket', 'vest', 'uniform']

type Field = keyof NimbrelLook | keyof ClassicLook

const colours = (label: string, field: Field, table: readonly (number | null)[]): Row => ({
  label,
  field,
  options: table.map(colour => ({ value: colour, colour })),
})

/** The look keeps the place in the table. */
const tones = (label: string, field: Field, table: readonly number[]): Row => ({
  label,
  field,
  options: table.map((colour, value) => ({ value, colour })),
})

const chips = (
  label: string,
  field: Field,
  table: readonly (readonly [value: Value, name: string])[],
): Row => ({
  label,
  field,
  options: table.map(([value, name]) => ({ value, name, colour: null })),
})

export function rowsFor({ look, gender }: Draft): Row[] {
  if (look.fenro) return []
  if (look.nimbrel) {
    return [
      { heading: 'Trainer-Typ' },
      chips(
        'Typ',
        'nimbrel',
        modelsFor(gender).map(([model, label]) => [model, label]),
      ),
      tones('Haut', 'skin', NIMBREL_SKIN_SWATCH),
      { heading: 'Outfit' },
      colours('Kleidung', 'outfit', TRAINER_COLORS),
      colours('Akzent', 'accent', NIMBREL_ACCENTS),
      colours('Brille', 'cap', [...TRAINER_COLORS, null]),
      colours('Rucksack', 'backpack', [...NIMBREL_BAGS, null]),
    ]
  }
  const { hat, top } = look
  const band = hat === 'trainercap'
  const jacket = top === 'trainer'
  const legs = top !== 'dress'
  return [
    { heading: 'Aussehen' },
    tones('Haut', 'skin', SKIN_TONES),
    chips('Frisur', 'hair', [
      ['short', 'Kurz'],
      ['spiky', 'Stachelig'],
      ['ponytail', 'Zopf'],
      ['long', 'Lang'],
      ['bun', 'Dutt'],
      ['bob', 'Bob'],
      ['curly', 'Locken'],
      ['twin', 'Zöpfe'],
    ]),
    tones('Haarfarbe', 'hairColor', HAIR_COLORS),
    chips('Augen', 'lashes', [
      [false, 'Schlicht'],
      [true, 'Wimpern'],
    ]),
    { heading: 'Outfit' },
    chips('Kopf', 'hat', [
      ['trainercap', 'Abenteuerbrille'],
      ['cap', 'Kappe'],
      ['beanie', 'Mütze'],
      ['beret', 'Barett'],
      ['sunhat', 'Sonnenhut'],
      [null, 'Keine'],
    ]),
    ...when(hat, colours(band ? 'Stirnband' : 'Kappenfarbe', 'hatColor', CAP_COLORS)),
    ...when(band, colours('Brillengläser', 'capFront', LENS_COLORS)),
    chips('Oberteil', 'top', [
      ['trainer', 'Abenteuerjacke'],
      ['jacket', 'Jacke'],
      ['hoodie', 'Hoodie'],
      ['vest', 'Weste'],
      ['tshirt', 'Shirt'],
      ['dress', 'Kleid'],
    ]),
    tones('Farbe', 'topColor', OUTFIT_COLORS),
    ...when(ACCENTED.includes(top), colours(jacket ? 'Schultern & Kragen' : 'Akzent', 'accent', CAP_COLORS)),
    ...when(jacket, colours('Shirt', 'inner', CAP_COLORS)),
    ...when(
      legs,
      chips('Unten', 'bottom', [
        ['pants', 'Hose'],
        ['shorts', 'Shorts'],
        ['skirt', 'Rock'],
      ]),
    ),
    ...when(legs, colours('Hosenfarbe', 'bottomColor', PANT_COLORS)),
    colours('Handschuhe', 'gloves', GLOVE_COLORS),
    colours('Schuhe', 'shoes', SHOE_COLORS),
    chips('Gürtel', 'belt', [
      [0x5a4030, 'Braun'],
      [0x2a2d36, 'Schwarz'],
      [0x3a3048, 'Lila'],
      [null, 'Keiner'],
    ]),
    colours('Rucksack', 'backpack', [...BAG_COLORS, null]),
  ]
}

const when = (shown: unknown, row: Row): Row[] => (shown ? [row] : [])
