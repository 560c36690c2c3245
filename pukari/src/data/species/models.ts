/** The species whose figures are model files, line by line from first to last stage. */
import { TYPE_MOVESET } from '../moves.ts'
import type { TypeId } from '../types.ts'
import { BIOS } from './bios.ts'
import type { Behavior, SpeciesDraft, SpeciesId } from './record.ts'

const MODEL_COLOR = {
  mushnub: 0xd9534f,
  mushnub2: 0xc94a4a,
  mushking: 0xb03a48,
  alpaking: 0xf2e6d0,
  alpaking2: 0xe8d8b8,
  armabee: 0xf5c242,
  armabee2: 0xe0a830,
  glub: 0x6ec6e8,
  glub2: 0x4aa0d8,
  goleling: 0x9a9a9a,
  goleling2: 0x7a7a80,
  dragon: 0xd8542e,
  dragon2: 0xb83a24,
  ghost: 0xe8ecf4,
  ghostskull: 0xd8d8d0,
  greenblob: 0x78c850,
  spikyblob: 0x58a840,
  pinkblob: 0xf09ab8,
  cactoro: 0x6aa84f,
  cactoro2: 0x4f8f3a,
  fish: 0x5aa8e0,
  fish2: 0x3a88c8,
  yeti: 0xf0f4f8,
  yeti2: 0xdde6f0,
  alien: 0x8ad058,
  alien2: 0x6ab848,
  demon: 0xd84a3a,
  demon2: 0xb83a2e,
  bluedemon: 0x4a7ad8,
  ninja: 0x3a3a4a,
  ninja2: 0x2a2a3a,
  orc: 0x7aa858,
  orc2: 0x5a8840,
  pigeon: 0x9aa4b8,
  birb: 0x6ab0e8,
  chicken: 0xf4f0e8,
  cat: 0xe8a858,
  bunny: 0xf0e0d0,
  frog: 0x68b848,
  dino: 0x58a858,
  hywirl: 0x9ad0f0,
  monkroose: 0xb08858,
  squidle: 0xc88ad8,
  tribal: 0xa8683a,
  wizard: 0x6a58c8,
}

type Entry = readonly [
  id: keyof typeof BIOS,
  name: string,
  types: readonly [TypeId, TypeId?],
  behavior: Behavior,
  model: keyof typeof MODEL_COLOR,
  size: number,
  /** Hue in degrees of a later stage that shares the model of its first. */
  tint?: number,
]

// biome-ignore format: one species a line
const LINES: readonly (readonly Entry[])[] = [
  [['hutzel', 'Hutzel', ['pflanze'], 'shy', 'mushnub', 0.7],
   ['hutzelhut', 'Hutzelhut', ['pflanze'], 'curious', 'mushnub2', 1],
   ['pilzkoenig', 'Pilzkönig', ['pflanze', 'geist'], 'sleepy', 'mushking', 1.45]],
  [['alpuff', 'Alpuff', ['flug', 'eis'], 'playful', 'alpaking', 0.8],
   ['alpakron', 'Alpakron', ['flug', 'eis'], 'curious', 'alpaking2', 1.3]],
  [['brummsel', 'Hummlo', ['flug', 'pflanze'], 'playful', 'armabee', 0.65],
   ['brummritter', 'Brummritter', ['flug', 'gestein'], 'aggressive', 'armabee2', 1.1]],
  [['glubbi', 'Glubbi', ['wasser'], 'curious', 'glub', 0.7],
   ['glubbadon', 'Glubbadon', ['wasser', 'geist'], 'sleepy', 'glub2', 1.25]],
  [['kieselchen', 'Kieselchen', ['gestein'], 'shy', 'goleling', 0.75],
   ['felsgoliath', 'Felsgoliath', ['gestein', 'erde'], 'sleepy', 'goleling2', 1.55]],
  [['drakelino', 'Drakelino', ['feuer'], 'playful', 'dragon', 0.9],
   ['drakoflamm', 'Drakoflamm', ['feuer', 'flug'], 'aggressive', 'dragon2', 1.6]],
  [['huschel', 'Huschel', ['geist'], 'shy', 'ghost', 0.7],
   ['schaedelspuk', 'Schädelspuk', ['geist'], 'aggressive', 'ghostskull', 1.1]],
  [['schleimi', 'Schleimi', ['pflanze'], 'playful', 'greenblob', 0.6],
   ['stachelschleim', 'Stachelschleim', ['pflanze', 'gestein'], 'aggressive', 'spikyblob', 1]],
  [['glibber', 'Glibber', ['wasser'], 'playful', 'pinkblob', 0.6],
   ['glibberella', 'Glibberella', ['wasser', 'geist'], 'curious', 'pinkblob', 1.05, 330]],
  [['kaktino', 'Kaktino', ['pflanze'], 'shy', 'cactoro', 0.7],
   ['kaktoron', 'Kaktoron', ['pflanze', 'erde'], 'aggressive', 'cactoro2', 1.25]],
  [['flossi', 'Flossi', ['wasser'], 'playful', 'fish', 0.65],
   ['flossbert', 'Flossbert', ['wasser'], 'curious', 'fish2', 1.2]],
  [['zottelchen', 'Zottelchen', ['eis'], 'curious', 'yeti', 0.8],
   ['frostzottel', 'Frostzottel', ['eis', 'normal'], 'sleepy', 'yeti2', 1.45]],
  [['sternling', 'Sternling', ['elektro'], 'curious', 'alien', 0.7],
   ['kosmolino', 'Kosmolino', ['elektro', 'geist'], 'playful', 'alien2', 1.2]],
  [['funkobold', 'Funkobold', ['feuer'], 'playful', 'demon', 0.75],
   ['feuerkobold', 'Feuerkobold', ['feuer', 'geist'], 'aggressive', 'demon2', 1.3]],
  [['eiskobold', 'Eiskobold', ['eis', 'geist'], 'playful', 'bluedemon', 0.95],
   ['frostkobold', 'Frostkobold', ['eis', 'geist'], 'aggressive', 'bluedemon', 1.35, 200]],
  [['ninjo', 'Ninjo', ['normal'], 'shy', 'ninja', 0.7],
   ['schattenninjo', 'Schattenninjo', ['normal', 'flug'], 'aggressive', 'ninja2', 1.2]],
  [['grunzel', 'Grunzel', ['erde'], 'aggressive', 'orc', 0.8],
   ['grunzbrocken', 'Grunzbrocken', ['erde', 'gestein'], 'aggressive', 'orc2', 1.45]],
  [['gurri', 'Gurri', ['flug'], 'curious', 'pigeon', 0.6],
   ['piepgurr', 'Piepgurr', ['flug', 'elektro'], 'playful', 'birb', 1]],
  [['gackel', 'Krähgockel', ['normal'], 'playful', 'chicken', 0.6],
   ['goldgackel', 'Goldgackel', ['normal', 'flug'], 'aggressive', 'chicken', 1.05, 45]],
  [['miezo', 'Miezo', ['normal'], 'sleepy', 'cat', 0.65],
   ['mieztiger', 'Mieztiger', ['normal', 'feuer'], 'aggressive', 'cat', 1.15, 28]],
  [['hoppla', 'Hopsemaus', ['normal'], 'playful', 'bunny', 0.75],
   ['hopplord', 'Hüpfkönig', ['normal', 'erde'], 'aggressive', 'bunny', 1.3, 290]],
  [['quakon', 'Quakon', ['wasser', 'pflanze'], 'sleepy', 'frog', 0.75],
   ['quakkoenig', 'Quakkönig', ['wasser', 'pflanze'], 'curious', 'frog', 1.3, 150]],
  [['rexi', 'Rexi', ['erde'], 'playful', 'dino', 0.8],
   ['rexodon', 'Rexodon', ['erde', 'feuer'], 'aggressive', 'dino', 1.5, 10]],
  [['wirbelchen', 'Wirbelchen', ['flug', 'elektro'], 'playful', 'hywirl', 0.7],
   ['sturmwirbel', 'Orkanwirbel', ['flug', 'elektro'], 'aggressive', 'hywirl', 1.25, 60]],
  [['mungolo', 'Mungolo', ['erde'], 'curious', 'monkroose', 0.75],
   ['mungoroo', 'Mungoroo', ['erde', 'gestein'], 'aggressive', 'monkroose', 1.3, 25]],
  [['tintel', 'Tintel', ['wasser', 'geist'], 'shy', 'squidle', 0.7],
   ['tintoktopus', 'Tintoktopus', ['wasser', 'geist'], 'sleepy', 'squidle', 1.3, 260]],
  [['maskerl', 'Maskerl', ['geist', 'feuer'], 'curious', 'tribal', 0.75],
   ['maskerado', 'Maskerado', ['geist', 'feuer'], 'aggressive', 'tribal', 1.3, 0]],
  [['zauberwicht', 'Zauberwicht', ['geist', 'elektro'], 'curious', 'wizard', 0.7],
   ['erzzauberer', 'Erzzauberer', ['geist', 'elektro'], 'sleepy', 'wizard', 1.25, 275]],
]

/** Base values in hundredths of the stage's total. */
const STAT_SHAPE: Record<Behavior, readonly [hp: number, atk: number, def: number, speed: number]> = {
  shy: [24, 22, 28, 26],
  curious: [25, 25, 25, 25],
  playful: [23, 25, 22, 30],
  aggressive: [23, 31, 23, 23],
  sleepy: [30, 22, 30, 18],
}

interface Stage {
  total: number
  catch: number
  /** Level at which the next stage comes. */
  evolves?: number
}

const TWO_STAGES: readonly Stage[] = [
  { total: 300, catch: 0.42, evolves: 26 },
  { total: 470, catch: 0.12 },
]
const THREE_STAGES: readonly Stage[] = [
  { total: 300, catch: 0.42, evolves: 18 },
  { total: 440, catch: 0.2, evolves: 34 },
  { total: 520, catch: 0.12 },
]

function draft(entry: Entry, stage: Stage, next: SpeciesId | undefined): SpeciesDraft {
  const [id, name, [type, type2], behavior, model, size, hue] = entry
  const [hp, atk, def, speed] = STAT_SHAPE[behavior]
  // multiplied before the division, since only whole numbers keep an exact half
  const stat = (share: number) => Math.round((stage.total * share) / 100)
  const color = MODEL_COLOR[model]
  return {
    id,
    name,
    type,
    ...(type2 && { type2 }),
    color,
    hp: stat(hp),
    atk: stat(atk),
    def: stat(def),
    speed: stat(speed),
    catch: stage.catch,
    moves: [TYPE_MOVESET[type][0], type2 ? TYPE_MOVESET[type2][0] : 'stoss'],
    ...(next && stage.evolves && { evo: { to: next, level: stage.evolves } }),
    look: {
      plan: 'model',
      model,
      ...(hue !== undefined && { tint: { hue, glow: true } }),
      colors: [color, 0x333333, 0xf4eee2],
      features: {},
      size,
    },
    bio: BIOS[id],
    behavior,
  }
}

export const modelSpecies: readonly SpeciesDraft[] = LINES.flatMap(line => {
  const stages = line.length === 3 ? THREE_STAGES : TWO_STAGES
  return line.map((entry, at) => draft(entry, stages[at]!, line[at + 1]?.[0]))
})
