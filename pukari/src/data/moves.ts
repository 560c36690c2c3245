/** The attacks and support moves, what each type learns of them, and the status conditions. */
import { type Catalogue, catalogue, catalogueOf } from './catalogue.ts'
import type { TypeId } from './types.ts'

export type StatusId = 'brand' | 'gift' | 'schlaf' | 'paralyse' | 'frost'
export type StagedStat = 'atk' | 'def' | 'speed'

/** Visual families that the battle scene animates. */
export type MoveFx =
  | 'impact'
  | 'slash'
  | 'flame'
  | 'water'
  | 'leaf'
  | 'spark'
  | 'rock'
  | 'wind'
  | 'shadow'
  | 'ice'
  | 'quake'
  | 'beam'
  | 'buff'
  | 'debuff'
  | 'heal'

interface MoveEffect {
  /** Condition it inflicts: with `chance` after a hit that does damage, always by a move without power. */
  status?: StatusId
  chance?: number
  stat?: StagedStat
  /** Change of `stat`. */
  stages?: number
  /** Whom the change of `stat` or a move without power affects. */
  target?: 'self' | 'foe'
  /** Restored to the user, as a fraction of its maximum HP. */
  heal?: number
  /** Regained by the user, as a fraction of the damage dealt. */
  drain?: number
  /** Taken by the user, as a fraction of the damage dealt. */
  recoil?: number
  /** Moves of a higher priority go first; absent counts 0. */
  priority?: number
  /** Added to the chance of a critical hit. */
  crit?: number
  /** No learnset, disk or tutor offers it. */
  hidden?: true
}

export interface Move extends Readonly<MoveEffect> {
  readonly id: MoveId
  readonly name: string
  readonly type: TypeId
  /** 0: a status or support move, which does no damage. */
  readonly power: number
  /** Chance to hit, 0 to 1; 1 never misses. */
  readonly acc: number
  /** Uses until the creature rests. */
  readonly pp: number
  readonly fx: MoveFx
  readonly kind: 'phys' | 'status'
  readonly desc?: string
}

type MoveRow = readonly [
  name: string,
  type: TypeId,
  power: number,
  acc: number,
  pp: number,
  fx: MoveFx,
  effect?: MoveEffect,
]

// Saves hold these ids: none ever changes, and new moves go to the end.
// biome-ignore format: one move a line
const ROWS = {
  stoss: ['Kugelstoß', 'normal', 40, 1, 35, 'impact'],
  hieb: ['Wirbelhieb', 'normal', 65, 0.95, 20, 'slash'],
  blitzsprung: ['Blitzsprung', 'normal', 40, 1, 25, 'impact', { priority: 1 }],
  ansturm: ['Ansturm', 'normal', 90, 0.9, 12, 'impact', { recoil: 0.25 }],
  bruellen: ['Brüllen', 'normal', 0, 1, 25, 'debuff', { stat: 'atk', stages: -1, target: 'foe' }],
  konzentration: ['Kampfgeist', 'normal', 0, 1, 15, 'buff', { stat: 'atk', stages: 2, target: 'self' }],
  heilgesang: ['Heilgesang', 'normal', 0, 1, 10, 'heal', { heal: 0.5, target: 'self' }],
  verzweiflung: ['Verzweiflung', 'normal', 50, 1, 99, 'impact', { recoil: 0.25, hidden: true }],
  krallenfinte: ['Krallenfinte', 'normal', 60, 1, 20, 'slash', { crit: 0.25 }],
  glut: ['Glutfunken', 'feuer', 45, 1, 25, 'flame', { status: 'brand', chance: 0.1 }],
  flammenrad: ['Glutkreisel', 'feuer', 65, 0.95, 20, 'flame', { status: 'brand', chance: 0.1 }],
  feuersturm: ['Flammenwalze', 'feuer', 90, 0.85, 10, 'flame', { status: 'brand', chance: 0.2 }],
  aufheizen: ['Aufheizen', 'feuer', 0, 1, 20, 'buff', { stat: 'atk', stages: 1, target: 'self' }],
  sonnenflamme: ['Sonnenflamme', 'feuer', 110, 0.9, 5, 'beam', { status: 'brand', chance: 0.3 }],
  spritzer: ['Wasserperlen', 'wasser', 45, 1, 25, 'water'],
  gischtwelle: ['Gischtwelle', 'wasser', 65, 0.95, 20, 'water'],
  flutstrahl: ['Flutstrahl', 'wasser', 90, 0.85, 10, 'water'],
  schaumschild: ['Schaumschild', 'wasser', 0, 1, 20, 'buff', { stat: 'def', stages: 2, target: 'self' }],
  tiefenruf: ['Tiefenruf', 'wasser', 105, 0.9, 5, 'water', { heal: 0.2, target: 'self' }],
  ranke: ['Dornenranke', 'pflanze', 45, 1, 25, 'leaf'],
  blattwirbel: ['Blattwirbel', 'pflanze', 65, 0.95, 20, 'leaf'],
  saugwurzel: ['Saugwurzel', 'pflanze', 60, 1, 15, 'leaf', { drain: 0.5 }],
  sporenwolke: ['Sporenwolke', 'pflanze', 0, 0.75, 15, 'debuff', { status: 'schlaf', chance: 1, target: 'foe' }],
  bluetensturm: ['Blütensturm', 'pflanze', 90, 0.9, 10, 'leaf'],
  funken: ['Funkenschlag', 'elektro', 45, 1, 25, 'spark', { status: 'paralyse', chance: 0.1 }],
  donnerkeil: ['Donnerkeil', 'elektro', 70, 0.95, 15, 'spark', { status: 'paralyse', chance: 0.1 }],
  gewitterzorn: ['Gewitterzorn', 'elektro', 95, 0.8, 10, 'spark', { status: 'paralyse', chance: 0.2 }],
  spannungsfeld: ['Spannungsfeld', 'elektro', 0, 0.9, 20, 'debuff', { status: 'paralyse', chance: 1, target: 'foe' }],
  sturmkrone: ['Sturmkrone', 'elektro', 110, 0.85, 5, 'spark', { status: 'paralyse', chance: 0.3 }],
  stein: ['Brockenwurf', 'gestein', 45, 0.95, 25, 'rock'],
  felssturz: ['Felssturz', 'gestein', 70, 0.9, 15, 'rock'],
  kristallspeer: ['Kristallspeer', 'gestein', 90, 0.85, 10, 'rock', { crit: 0.15 }],
  steinpanzer: ['Steinpanzer', 'gestein', 0, 1, 15, 'buff', { stat: 'def', stages: 2, target: 'self' }],
  fluegel: ['Böenschlag', 'flug', 45, 1, 25, 'wind'],
  sturzflug: ['Falkenstoß', 'flug', 70, 0.95, 15, 'wind'],
  orkan: ['Sturmfront', 'flug', 90, 0.85, 10, 'wind'],
  rueckenwind: ['Aufwind', 'flug', 0, 1, 20, 'buff', { stat: 'speed', stages: 2, target: 'self' }],
  spuk: ['Spukhauch', 'geist', 45, 1, 25, 'shadow'],
  schattenklaue: ['Schattenklaue', 'geist', 70, 0.95, 15, 'shadow', { crit: 0.15 }],
  albtraum: ['Albtraum', 'geist', 90, 0.9, 10, 'shadow'],
  schauderblick: ['Schauderblick', 'geist', 0, 1, 20, 'debuff', { stat: 'def', stages: -2, target: 'foe' }],
  mondschleier: ['Mondschleier', 'geist', 100, 0.9, 5, 'shadow', { stat: 'def', stages: 1, target: 'self' }],
  frosthauch: ['Kältehauch', 'eis', 45, 1, 25, 'ice', { status: 'frost', chance: 0.1 }],
  eissplitter: ['Frostsplitter', 'eis', 65, 0.95, 20, 'ice'],
  blizzard: ['Schneegestöber', 'eis', 90, 0.8, 10, 'ice', { status: 'frost', chance: 0.15 }],
  raureif: ['Raureif', 'eis', 0, 1, 20, 'debuff', { stat: 'speed', stages: -2, target: 'foe' }],
  schlammwurf: ['Schlammwurf', 'erde', 45, 1, 25, 'quake', { status: 'gift', chance: 0.2 }],
  erdstoss: ['Erdstoß', 'erde', 70, 0.95, 15, 'quake'],
  beben: ['Beben', 'erde', 95, 0.9, 10, 'quake'],
  sandschleier: ['Staubschleier', 'erde', 0, 1, 20, 'debuff', { stat: 'atk', stages: -1, target: 'foe' }],
  kratzer: ['Pfotenkratzer', 'normal', 40, 1, 35, 'slash'],
  kopfnuss: ['Stirnstoß', 'normal', 80, 0.95, 15, 'impact'],
  gaehnen: ['Gähnen', 'normal', 0, 0.6, 10, 'debuff', { status: 'schlaf', chance: 1, target: 'foe' }],
  gigastoss: ['Urgewalt', 'normal', 120, 0.85, 5, 'impact', { recoil: 0.25 }],
  flammenbiss: ['Flammenbiss', 'feuer', 60, 1, 20, 'flame', { status: 'brand', chance: 0.1, crit: 0.1 }],
  lavawoge: ['Lavawoge', 'feuer', 105, 0.88, 6, 'flame', { status: 'brand', chance: 0.3 }],
  blubberstrahl: ['Blasenstrahl', 'wasser', 55, 1, 25, 'water'],
  aquaschweif: ['Aquaschweif', 'wasser', 80, 0.95, 12, 'water'],
  springflut: ['Springflut', 'wasser', 110, 0.85, 5, 'water'],
  rasierblatt: ['Klingenblatt', 'pflanze', 55, 0.95, 25, 'leaf', { crit: 0.2 }],
  lichtsammler: ['Lichtsammler', 'pflanze', 0, 1, 10, 'heal', { heal: 0.5, target: 'self' }],
  sonnenspross: ['Sonnenspross', 'pflanze', 110, 0.9, 5, 'leaf'],
  funkenbiss: ['Funkenbiss', 'elektro', 60, 1, 20, 'spark', { status: 'paralyse', chance: 0.15 }],
  magnetfeld: ['Magnetfeld', 'elektro', 0, 1, 20, 'buff', { stat: 'speed', stages: 2, target: 'self' }],
  kieselhagel: ['Kieselhagel', 'gestein', 55, 0.95, 20, 'rock'],
  meteorbrocken: ['Meteorbrocken', 'gestein', 110, 0.85, 5, 'rock'],
  flatterhieb: ['Flatterhieb', 'flug', 55, 1, 25, 'wind'],
  luftschnitt: ['Windklinge', 'flug', 75, 0.95, 15, 'wind', { crit: 0.15 }],
  himmelssturz: ['Himmelssturz', 'flug', 110, 0.85, 5, 'wind', { recoil: 0.2 }],
  nachtschatten: ['Nachtschatten', 'geist', 60, 1, 15, 'shadow'],
  seelenraub: ['Seelenraub', 'geist', 75, 1, 10, 'shadow', { drain: 0.5 }],
  eiszahn: ['Frostbiss', 'eis', 60, 0.95, 20, 'ice', { status: 'frost', chance: 0.1 }],
  gletscherhieb: ['Gletscherhieb', 'eis', 85, 0.9, 12, 'ice'],
  eisschild: ['Eisschild', 'eis', 0, 1, 20, 'buff', { stat: 'def', stages: 2, target: 'self' }],
  sandwirbel: ['Sandstrudel', 'erde', 55, 1, 25, 'quake'],
  erdkralle: ['Erdkralle', 'erde', 75, 0.95, 15, 'quake', { crit: 0.15 }],
  tektonik: ['Tektonik', 'erde', 110, 0.85, 5, 'quake'],
  lichtklinge: ['Lichtklinge', 'normal', 100, 0.95, 8, 'slash', { crit: 0.2 }],
} satisfies Record<string, MoveRow>

export type MoveId = keyof typeof ROWS

const DESCRIPTIONS: Partial<Record<MoveId, string>> = {
  stoss: 'Rollt sich zur Kugel und rumpelt in den Gegner.',
  hieb: 'Dreht sich einmal um sich selbst und haut am Ende zu.',
  blitzsprung: 'Springt los, ehe der andere Luft geholt hat, und trifft fast immer zuerst.',
  ansturm: 'Rennt mit voller Wucht hinein und holt sich dabei selbst eine Beule.',
  bruellen: 'Brüllt so laut, dass dem Gegner die Lust am Angreifen vergeht.',
  konzentration: 'Atmet tief durch und steigert den eigenen Angriff gewaltig.',
  heilgesang: 'Summt ein altes Lied und gewinnt die Hälfte der eigenen KP zurück.',
  verzweiflung: 'Schlägt wild um sich, wenn keine AP mehr da sind, und verletzt sich dabei selbst.',
  krallenfinte: 'Täuscht links an, kratzt rechts und erwischt gern die schwächste Stelle.',
  glut: 'Spuckt ein paar Funken, an denen man sich verbrennen kann.',
  sonnenflamme: 'Holt den Mittag vom Himmel und brennt ihn dem Gegner ins Fell.',
  tiefenruf: 'Ruft die Tiefsee herauf, deren Lied die eigenen Wunden schließt.',
  saugwurzel: 'Zapft dem Gegner Kraft ab und behält die Hälfte davon.',
  mondschleier: 'Wirft dem Gegner Mondlicht über wie ein nasses Tuch und hüllt sich selbst in den Rest.',
  kratzer: 'Ein schneller Kratzer mit der Pfote, schlicht und zuverlässig.',
  kopfnuss: 'Klopft mit der Stirn an und wartet nicht auf ein Herein.',
  gaehnen: 'Gähnt so ansteckend, dass der Gegner mitten im Kampf einschläft.',
  gigastoss: 'Legt alles in einen einzigen Stoß, den man auch selbst noch tagelang spürt.',
  lavawoge: 'Eine träge, glühende Welle, und wer noch träger ist, holt sich Brandblasen.',
  springflut: 'Erst zieht sich das Wasser zurück, dann kommt alles auf einmal.',
  lichtsammler: 'Hält still in der Sonne und füllt die Hälfte der eigenen KP auf.',
  sonnenspross: 'Lässt genau unter dem Gegner einen Riesenkeim durch den Boden schießen.',
  meteorbrocken: 'Bestellt einen Brocken aus dem Weltall, Lieferung frei Haus.',
  seelenraub: 'Nascht an der Lebenskraft des Gegners und heilt sich mit der halben Beute.',
  tektonik: 'Verschiebt die Erdplatten um eine Handbreit, leider genau unter dem Gegner.',
  lichtklinge: 'Eine Klinge aus gebündeltem Licht, die jede Lücke in der Deckung findet.',
}

function move(id: MoveId): Move {
  const [name, type, power, acc, pp, fx, effect]: MoveRow = ROWS[id]
  const desc = DESCRIPTIONS[id]
  const kind = power > 0 ? 'phys' : 'status'
  return { id, name, type, power, acc, pp, fx, kind, ...effect, ...(desc && { desc }) }
}

export const MOVES: Catalogue<MoveId, Move> = catalogueOf(
  (Object.keys(ROWS) as MoveId[]).map(id => [id, move(id)]),
)

/** Four moves of each type: starter, mid, strong, status. */
export const TYPE_MOVESET: Catalogue<TypeId, readonly [MoveId, MoveId, MoveId, MoveId]> = catalogue({
  normal: ['stoss', 'hieb', 'ansturm', 'bruellen'],
  feuer: ['glut', 'flammenrad', 'feuersturm', 'aufheizen'],
  wasser: ['spritzer', 'gischtwelle', 'flutstrahl', 'schaumschild'],
  pflanze: ['ranke', 'blattwirbel', 'bluetensturm', 'sporenwolke'],
  elektro: ['funken', 'donnerkeil', 'gewitterzorn', 'spannungsfeld'],
  gestein: ['stein', 'felssturz', 'kristallspeer', 'steinpanzer'],
  flug: ['fluegel', 'sturzflug', 'orkan', 'rueckenwind'],
  geist: ['spuk', 'schattenklaue', 'albtraum', 'schauderblick'],
  eis: ['frosthauch', 'eissplitter', 'blizzard', 'raureif'],
  erde: ['schlammwurf', 'erdstoss', 'beben', 'sandschleier'],
})

export type LearnStep = readonly [level: number, move: MoveId]

/** What a creature learns through its type, in ascending level. */
// biome-ignore format: one type a line
export const TYPE_LEARN: Catalogue<TypeId, readonly LearnStep[]> = catalogue({
  normal: [[1, 'kratzer'], [6, 'bruellen'], [11, 'hieb'], [17, 'konzentration'], [23, 'kopfnuss'], [31, 'ansturm'], [38, 'gaehnen'], [45, 'gigastoss']],
  feuer: [[1, 'glut'], [6, 'aufheizen'], [10, 'flammenbiss'], [16, 'flammenrad'], [29, 'feuersturm'], [42, 'lavawoge']],
  wasser: [[1, 'spritzer'], [6, 'schaumschild'], [10, 'blubberstrahl'], [16, 'gischtwelle'], [24, 'aquaschweif'], [32, 'flutstrahl'], [44, 'springflut']],
  pflanze: [[1, 'ranke'], [6, 'sporenwolke'], [10, 'rasierblatt'], [16, 'blattwirbel'], [22, 'saugwurzel'], [30, 'bluetensturm'], [36, 'lichtsammler'], [44, 'sonnenspross']],
  elektro: [[1, 'funken'], [6, 'spannungsfeld'], [10, 'funkenbiss'], [17, 'donnerkeil'], [26, 'magnetfeld'], [32, 'gewitterzorn']],
  gestein: [[1, 'stein'], [6, 'steinpanzer'], [10, 'kieselhagel'], [17, 'felssturz'], [29, 'kristallspeer'], [43, 'meteorbrocken']],
  flug: [[1, 'fluegel'], [6, 'rueckenwind'], [10, 'flatterhieb'], [16, 'sturzflug'], [24, 'luftschnitt'], [31, 'orkan'], [44, 'himmelssturz']],
  geist: [[1, 'spuk'], [6, 'schauderblick'], [10, 'nachtschatten'], [17, 'schattenklaue'], [25, 'seelenraub'], [32, 'albtraum']],
  eis: [[1, 'frosthauch'], [6, 'raureif'], [10, 'eiszahn'], [16, 'eissplitter'], [24, 'eisschild'], [28, 'gletscherhieb'], [34, 'blizzard']],
  erde: [[1, 'schlammwurf'], [6, 'sandschleier'], [10, 'sandwirbel'], [17, 'erdstoss'], [24, 'erdkralle'], [32, 'beben'], [44, 'tektonik']],
})

export interface StatusCondition {
  readonly name: string
  /** Three letters for the plates in battle. */
  readonly short: string
  /** CSS colour */
  readonly color: string
}

export const STATUS: Catalogue<StatusId, StatusCondition> = catalogue({
  brand: { name: 'Verbrannt', short: 'BRD', color: '#f07a3e' },
  gift: { name: 'Vergiftet', short: 'GFT', color: '#9b5bd1' },
  schlaf: { name: 'Schläft', short: 'SLF', color: '#8aa0b8' },
  paralyse: { name: 'Paralysiert', short: 'PAR', color: '#e9c43a' },
  frost: { name: 'Eingefroren', short: 'FRS', color: '#7fd6e8' },
})
