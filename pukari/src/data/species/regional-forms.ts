/** The 192 regional forms: twelve lineages, each with the same sixteen endings. */
import { TYPE_MOVESET } from '../moves.ts'
import type { TypeId } from '../types.ts'
import type {
  Behavior,
  BodyPlan,
  Crest,
  EvoRule,
  LookFeatures,
  RegionalFormId,
  SpeciesDraft,
} from './record.ts'

interface Lineage {
  prefix: string
  /** Base hue in degrees. */
  hue: number
  /** One for each family: five lines of three stages, then the lone ending. */
  types: readonly [TypeId, TypeId, TypeId, TypeId, TypeId, TypeId]
  /** Goes on after the creature's name in its bio. */
  habitat: string
}

const LINEAGE_ROWS: readonly Lineage[] = [
  {
    prefix: 'Moos',
    hue: 118,
    types: ['pflanze', 'normal', 'pflanze', 'wasser', 'erde', 'geist'],
    habitat: 'schläft auf Mooskissen an Bächen, die zu leise sind, um einen Namen zu haben',
  },
  {
    prefix: 'Raureif',
    hue: 195,
    types: ['eis', 'eis', 'normal', 'wasser', 'gestein', 'geist'],
    habitat: 'haust in Schneehöhlen und horcht, wie nachts das Eis der Seen singt',
  },
  {
    prefix: 'Glanz',
    hue: 52,
    types: ['elektro', 'feuer', 'normal', 'elektro', 'gestein', 'geist'],
    habitat: 'sonnt sich auf glitzernden Felsen, bis es selbst ein wenig funkelt',
  },
  {
    prefix: 'Schatten',
    hue: 268,
    types: ['geist', 'feuer', 'normal', 'wasser', 'erde', 'geist'],
    habitat: 'wechselt in der Dämmerung von Baumschatten zu Baumschatten und lässt das Helle dazwischen aus',
  },
  {
    prefix: 'Korall',
    hue: 186,
    types: ['wasser', 'feuer', 'normal', 'wasser', 'gestein', 'flug'],
    habitat: 'lebt in warmen Küstenriffen und kennt dort jede Koralle beim Vornamen',
  },
  {
    prefix: 'Sturm',
    hue: 205,
    types: ['flug', 'elektro', 'flug', 'wasser', 'gestein', 'geist'],
    habitat: 'wohnt an Steilklippen, wo der Aufwind so kräftig ist, dass man sich hineinlehnen kann',
  },
  {
    prefix: 'Kristall',
    hue: 172,
    types: ['gestein', 'feuer', 'gestein', 'eis', 'erde', 'geist'],
    habitat: 'folgt den Kristalladern tief in den Berg, bis dahin, wo noch nie eine Laterne war',
  },
  {
    prefix: 'Sonnen',
    hue: 32,
    types: ['feuer', 'feuer', 'flug', 'wasser', 'erde', 'feuer'],
    habitat: 'liegt mittags auf heißen Hochebenen, wenn alle anderen längst Schatten suchen',
  },
  {
    prefix: 'Nebel',
    hue: 220,
    types: ['wasser', 'geist', 'normal', 'wasser', 'gestein', 'geist'],
    habitat: 'zieht mit den Nebelbänken über stille Moore und kommt selten da heraus, wo es hineinging',
  },
  {
    prefix: 'Mond',
    hue: 250,
    types: ['geist', 'eis', 'normal', 'wasser', 'gestein', 'flug'],
    habitat: 'erscheint bei Vollmond in stillen Buchten und ist vor dem ersten Hahnenschrei wieder fort',
  },
  {
    prefix: 'Wald',
    hue: 95,
    types: ['pflanze', 'feuer', 'pflanze', 'pflanze', 'erde', 'flug'],
    habitat: 'lebt im Unterholz alter Wälder, wo der Regen erst einen Tag später ankommt',
  },
  {
    prefix: 'Dünen',
    hue: 38,
    types: ['erde', 'feuer', 'normal', 'wasser', 'erde', 'elektro'],
    habitat: 'gräbt Tunnel unter windigen Dünen und sucht jeden Morgen von Neuem den Eingang',
  },
]

export const LINEAGES: readonly string[] = LINEAGE_ROWS.map(lineage => lineage.prefix)

interface Ending {
  name: string
  /** Tenths, in the order hp, atk, def, speed. */
  weights: readonly [number, number, number, number]
  features: LookFeatures
  /** The crest follows the form's first type. */
  typeCrest?: true
  /** Second type, unless the form has it already. */
  type2?: TypeId
  /** Closes the bio. */
  trait: string
}

const ENDINGS: readonly Ending[] = [
  {
    name: 'ling',
    weights: [10, 10, 10, 11],
    features: { eyes: 'big' },
    trait: 'Es ist jung und neugierig und folgt Reisenden, bis einer von beiden Hunger bekommt.',
  },
  {
    name: 'dorn',
    weights: [10, 11, 12, 9],
    features: { spikes: 5, eyes: 'big' },
    trait:
      'Bei Gefahr stellt es harte Dornen auf, und wer es dann noch streicheln will, lernt etwas fürs Leben.',
  },
  {
    name: 'feder',
    weights: [10, 11, 9, 13],
    features: { spikes: 3, wings: 'feather' },
    typeCrest: true,
    type2: 'flug',
    trait: 'Seine leichten Flügel tragen es weiter, als es am Morgen vorhatte.',
  },
  {
    name: 'zahn',
    weights: [9, 13, 9, 11],
    features: { fangs: true, ears: 'pointy', tail: 'bushy', eyes: 'sharp' },
    trait: 'Mit seinen starken Zähnen knackt es jede Nuss, auch die, die eigentlich ein Kiesel war.',
  },
  {
    name: 'glut',
    weights: [10, 13, 9, 11],
    features: { fangs: true, ears: 'pointy', glow: true, tail: 'bushy' },
    typeCrest: true,
    trait: 'Sobald es kämpfen will, glüht es von innen, und das Versteckspielen ist für diesen Tag vorbei.',
  },
  {
    name: 'wisp',
    weights: [9, 13, 8, 13],
    features: { ears: 'pointy', glow: true, tail: 'wisp', aura: true, eyes: 'sharp' },
    typeCrest: true,
    type2: 'geist',
    trait: 'Es schwebt lautlos und wird halb durchsichtig, wenn jemand seinen Namen ruft.',
  },
  {
    name: 'pfote',
    weights: [11, 10, 10, 10],
    features: { ears: 'round', tail: 'thin', eyes: 'big', pattern: 'spots' },
    trait: 'Seine weichen Pfoten hinterlassen kaum eine Spur, nur der Proviant ist hinterher weniger.',
  },
  {
    name: 'horn',
    weights: [11, 12, 11, 8],
    features: { ears: 'round', horns: 2, tail: 'thin', pattern: 'spots' },
    trait:
      'Mit den Hörnern ritzt es die Bäume seines Reviers an, und wo keine wachsen, müssen Wegweiser herhalten.',
  },
  {
    name: 'stern',
    weights: [11, 11, 11, 11],
    features: { horns: 2, crest: 'star', tail: 'bushy', mane: true, glow: true },
    trait: 'Der Stern auf seiner Stirn wird heller, wenn es an jemanden denkt, der fort ist.',
  },
  {
    name: 'floss',
    weights: [10, 9, 10, 12],
    features: { crest: 'fin', tail: 'fin', eyes: 'big' },
    trait: 'Mit seinen breiten Flossen schwimmt es allen davon und wartet dann höflich am Ufer.',
  },
  {
    name: 'wirbel',
    weights: [11, 11, 10, 11],
    features: { crest: 'fin', tail: 'fin', pattern: 'stripes' },
    trait:
      'Es bewegt sich nur in Spiralen und kommt deshalb spät, aber aus einer Richtung, mit der keiner rechnet.',
  },
  {
    name: 'blitz',
    weights: [10, 13, 9, 13],
    features: { crest: 'spark', tail: 'fin', glow: true, pattern: 'stripes', eyes: 'sharp' },
    type2: 'elektro',
    trait: 'Bei Gewitter lädt es sich auf und kann danach drei Nächte lang nicht schlafen.',
  },
  {
    name: 'drache',
    weights: [10, 12, 10, 10],
    features: { horns: 2, tail: 'spike', eyes: 'big' },
    trait: 'Es stellt sich jedem in den Weg, der größer ist, und merkt erst dort, wie viel größer.',
  },
  {
    name: 'golem',
    weights: [12, 11, 14, 6],
    features: { horns: 2, crystal: true, shell: true, eyes: 'sleepy' },
    type2: 'gestein',
    trait: 'In diesem Alter trägt es einen dicken Panzer, so wie andere schlechte Laune tragen.',
  },
  {
    name: 'schweif',
    weights: [11, 13, 11, 11],
    features: { horns: 2, wings: 'bat', tail: 'spike', eyes: 'sharp', glow: true },
    typeCrest: true,
    trait: 'Sein langer Schweif hält beim Springen das Gleichgewicht und im Streit den Abstand.',
  },
  {
    name: 'geist',
    weights: [9, 12, 9, 13],
    features: { eyes: 'sharp', glow: true, aura: true, crest: 'halo' },
    trait: 'Es hütet die Erinnerungen seiner Heimat, auch die, die sonst keiner mehr haben wollte.',
  },
]

const TYPE_CREST: Record<TypeId, Crest> = {
  normal: 'tuft',
  feuer: 'flame',
  wasser: 'fin',
  pflanze: 'leaf',
  elektro: 'spark',
  gestein: 'crystal',
  flug: 'feather',
  geist: 'halo',
  eis: 'crystal',
  erde: 'horn',
}

const BEHAVIORS: readonly Behavior[] = ['shy', 'curious', 'playful', 'aggressive', 'sleepy']

const LONE_FAMILY = 5

/** 0xRRGGBB from whole degrees and per cents; in whole numbers, so that an exact half rounds up. */
function hsl(hue: number, saturation: number, lightness: number): number {
  const reach = saturation * Math.min(lightness, 100 - lightness)
  const channel = (offset: number) => {
    const angle = (hue + offset) % 360
    const slope = Math.max(-30, Math.min(angle - 90, 270 - angle, 30))
    return Math.round((255 * (3000 * lightness - reach * slope)) / 300_000)
  }
  return (channel(0) << 16) | (channel(240) << 8) | channel(120)
}

function plan(lineage: number, family: number, stage: number, type: TypeId): BodyPlan {
  if (family === LONE_FAMILY) return 'wisp'
  if (family === 3) return stage === 0 ? 'fish' : 'serpent'
  if (family === 4) return stage === 1 ? 'golem' : 'quad'
  if (lineage === 10 && (family === 0 || family === 2)) return 'insect'
  if (family === 0) return type === 'pflanze' ? 'sprout' : type === 'flug' ? 'bird' : 'biped'
  if (family === 2 && type === 'flug') return 'bird'
  return lineage === 3 && family === 1 ? 'biped' : 'quad'
}

function evolution(lineage: number, index: number, stage: number): EvoRule | undefined {
  if (stage === 2 || index === ENDINGS.length - 1) return undefined
  const to = `form_${lineage}_${index + 1}` as RegionalFormId
  const level = 17 + 15 * stage + lineage
  if (stage === 1 && lineage === 6) return { to, item: 'kristallsplitter' }
  if (stage === 1 && lineage === 1) return { to, item: 'eiskristall' }
  if (stage === 1 && lineage === 9) return { to, level, night: true }
  return { to, level }
}

function draft(lineage: number, index: number): SpeciesDraft {
  const { prefix, hue, types, habitat } = LINEAGE_ROWS[lineage]!
  const ending = ENDINGS[index]!
  const family = Math.floor(index / 3)
  const lone = family === LONE_FAMILY
  const stage = lone ? 1 : index % 3
  const type = types[family]!
  const name = prefix + ending.name

  const total = 280 + 95 * stage + 2 * lineage + (lone ? 60 : 0)
  const weightSum = ending.weights.reduce((sum, weight) => sum + weight)
  const [hp, atk, def, speed] = ending.weights.map(weight => Math.round((total * weight) / weightSum))
  const catchPercent = 58 - 20 * stage - 2 * (lineage % 4) - (lone ? 20 : 0)

  const mainHue = hue + 23 * family
  const main = hsl(mainHue, 52 + 6 * stage, 58 - 6 * stage)
  const accent = hsl(mainHue + 140 + 7 * lineage, 60, 45 - 4 * stage)
  const belly = hsl(mainHue + 20, 45, 86)
  const evo = evolution(lineage, index, stage)

  return {
    id: `form_${lineage}_${index}` as RegionalFormId,
    name,
    type,
    ...(ending.type2 && ending.type2 !== type && { type2: ending.type2 }),
    color: main,
    hp: hp!,
    atk: atk!,
    def: def!,
    speed: speed!,
    catch: Math.max(12, catchPercent) / 100,
    moves: ['stoss', type === 'normal' ? 'hieb' : TYPE_MOVESET[type][0]],
    ...(evo && { evo }),
    look: {
      plan: plan(lineage, family, stage, type),
      colors: [main, accent, belly],
      features: ending.typeCrest ? { ...ending.features, crest: TYPE_CREST[type] } : ending.features,
      size: (62 + 30 * stage + (ending.name === 'golem' ? 10 : 0)) / 100,
    },
    bio: `${name} ${habitat}. ${ending.trait}`,
    behavior: BEHAVIORS[(7 * lineage + 3 * index) % BEHAVIORS.length]!,
    lineage,
    family: 6 * lineage + family,
    stage,
  }
}

export const regionalForms: readonly SpeciesDraft[] = LINEAGE_ROWS.flatMap((_, lineage) =>
  ENDINGS.map((_, index) => draft(lineage, index)),
)
