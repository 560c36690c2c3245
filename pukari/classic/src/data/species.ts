/**
 * The 214 species. The new edition measures the health of creatures that come from here by these numbers.
 */
import { shiftColor } from '../color.ts'
import { type MoveId, TYPE_MOVE, TYPES, type TypeId } from './moves.ts'

export interface Species {
  name: string
  type: TypeId
  color: number
  hp: number
  atk: number
  def: number
  speed: number
  /** From 0 to 1. */
  catch: number
  moves: readonly [MoveId, MoveId]
  evo?: { into: string; level: number }
  /** A guardian of legend, who never appears in the wild. */
  ancient?: { region: number; bio: string }
}

type Values = [hp: number, atk: number, def: number, speed: number, chance: number]

function species(
  name: string,
  type: TypeId,
  color: number,
  [hp, atk, def, speed, chance]: Values,
  moves: Species['moves'],
): Species {
  return { name, type, color, hp, atk, def, speed, catch: chance, moves }
}

const evolving = (into: string, level: number, from: Species): Species => ({ ...from, evo: { into, level } })

// biome-ignore format: one species a line
const DESIGNED: Readonly<Record<string, Species>> = {
  blitzi: evolving('blitzor', 18, species('Blitzi', 'elektro', 0xffd23e, [40, 55, 40, 90, 0.49], ['stoss', 'funken'])),
  blitzor: species('Blitzor', 'elektro', 0xf9a82e, [65, 90, 55, 110, 0.23], ['funken', 'stoss']),
  fellino: species('Fellino', 'normal', 0xb9825a, [55, 55, 50, 55, 0.5], ['stoss', 'hieb']),
  glutzahn: evolving('glutdrach', 16, species('Glutzahn', 'feuer', 0xf47d3b, [44, 52, 43, 65, 0.44], ['stoss', 'glut'])),
  glutdrach: species('Glutdrach', 'feuer', 0xda532d, [78, 84, 78, 100, 0.23], ['glut', 'hieb']),
  samenling: evolving('bluetling', 16, species('Samenling', 'pflanze', 0x59bfa4, [45, 49, 49, 45, 0.48], ['stoss', 'ranke'])),
  bluetling: species('Blütling', 'pflanze', 0x36bfa0, [80, 82, 83, 80, 0.23], ['ranke', 'hieb']),
  plaetscher: evolving('panzerlon', 16, species('Plätscherchen', 'wasser', 0x5caafa, [44, 48, 65, 43, 0.46], ['stoss', 'spritzer'])),
  panzerlon: species('Panzerlon', 'wasser', 0x367dc9, [79, 83, 100, 78, 0.24], ['spritzer', 'hieb']),
  flatterling: species('Flatterling', 'flug', 0xc5a07c, [40, 45, 40, 56, 0.7], ['stoss', 'fluegel']),
  felsling: species('Felsling', 'gestein', 0x9594a4, [40, 80, 100, 20, 0.6], ['stoss', 'stein']),
  geisterchen: species('Geisterchen', 'geist', 0x9675d8, [30, 50, 35, 80, 0.57], ['spuk', 'stoss']),
  quappi: species('Quappi', 'wasser', 0x478fd6, [40, 50, 40, 90, 0.66], ['spritzer', 'stoss']),
  kaeferli: species('Käferli', 'pflanze', 0x83c64a, [40, 45, 55, 40, 0.7], ['stoss', 'ranke']),
  knister: species('Knister', 'elektro', 0xffdf42, [35, 60, 40, 75, 0.64], ['funken', 'stoss']),
  funkli: species('Funkli', 'feuer', 0xff6d37, [38, 58, 38, 70, 0.64], ['glut', 'stoss']),
  schlummi: species('Schlummi', 'normal', 0x947052, [110, 85, 70, 25, 0.3], ['stoss', 'hieb']),
}

const legend = (region: number, bio: string, from: Species): Species => ({
  ...from,
  ancient: { region, bio },
})

// biome-ignore format: one species a line
const ANCIENTS: Readonly<Record<string, Species>> = {
  auraflamme: legend(14, 'Ein uraltes Pukari des Sonnenfeuers.', species('Auraflamme', 'feuer', 0xff9654, [115, 125, 94, 106, 0.045], ['glut', 'hieb'])),
  tiefenlied: legend(1, 'Wächter der tiefsten Korallenströme.', species('Tiefenlied', 'wasser', 0x478fc7, [120, 105, 114, 91, 0.045], ['spritzer', 'spuk'])),
  sturmkron: legend(11, 'Der sagenumwobene Herrscher des Sturmwinds.', species('Sturmkron', 'elektro', 0xf4d974, [103, 132, 86, 124, 0.04], ['funken', 'fluegel'])),
  mondhueter: legend(13, 'Ein stiller Beschützer des Mondlichts.', species('Mondhüter', 'geist', 0x9a8bd6, [111, 112, 110, 105, 0.04], ['spuk', 'ranke'])),
}

const STEMS = 'Moos Polar Glanz Schatten Korall Sturm Kristall Sonnen Nebel Mond Wald Dünen'.split(' ')
const ENDINGS =
  'ling dorn feder zahn glut wisp pfote horn stern floss wirbel blitz drache golem schweif geist'.split(' ')

/** Five families of three and a single form in each of twelve lineages, all drawn from the designed species. */
function regionalForms(): Record<string, Species> {
  const bases = Object.values(DESIGNED)
  const types = Object.keys(TYPES) as TypeId[]
  const forms: Record<string, Species> = {}
  for (const [lineage, stem] of STEMS.entries()) {
    for (const [form, ending] of ENDINGS.entries()) {
      const base = bases[(form + 3 * lineage) % bases.length]!
      const type = types[(lineage + form) % types.length]!
      const stage = form % 3
      forms[`form_${lineage}_${form}`] = {
        name: stem + ending,
        type,
        color: shiftColor(base.color, ((lineage + 1) % 7) * 0.045 - 0.12, 0.08, (stage - 1) * 0.09),
        hp: base.hp + (lineage % 4) * 3 + stage * 20,
        atk: base.atk + (form % 4) * 2 + stage * 13,
        def: base.def + (form % 5) * 2 + stage * 12,
        speed: base.speed + (lineage % 3) * 3 + stage * 9,
        catch: Math.max(0.12, base.catch - (lineage % 4) * 0.025 - stage * 0.1),
        moves: ['stoss', type === 'normal' ? 'hieb' : TYPE_MOVE[type]],
        ...(form < 14 &&
          stage < 2 && { evo: { into: `form_${lineage}_${form + 1}`, level: 17 + stage * 15 + lineage } }),
      }
    }
  }
  return forms
}

/** In the order of the species book. Ids from outside are looked up with `own`. */
export const SPECIES: Readonly<Record<string, Species>> = {
  ...DESIGNED,
  ...regionalForms(),
  ...ANCIENTS,
  schnurrik: species('Schnurrik', 'normal', 0xd4aa78, [48, 61, 50, 75, 0.24], ['stoss', 'hieb']),
}

export const SPECIES_IDS: readonly string[] = Object.keys(SPECIES)

/** Of an id that the tables or a repaired record gave. */
export function speciesOf({ id }: { id: string }): Species {
  return SPECIES[id]!
}

/** From whom the arena leaders draw their reserves. */
export const WILD = [
  'flatterling',
  'felsling',
  'geisterchen',
  'quappi',
  'kaeferli',
  'knister',
  'funkli',
  'schlummi',
  'fellino',
  'blitzi',
  'glutzahn',
  'samenling',
  'plaetscher',
] as const
