/** The species with records and bodies of their own: the first ones, the legends and the later families. */
import type { MoveId } from '../moves.ts'
import type { TypeId } from '../types.ts'
import { BIOS } from './bios.ts'
import { type HandmadeId, lookOf } from './looks.ts'
import type { Behavior, Species, SpeciesDraft, SpeciesId } from './record.ts'

type Row = readonly [
  name: string,
  types: readonly [TypeId, TypeId?],
  stats: readonly [hp: number, atk: number, def: number, speed: number],
  catchRate: number,
  startMoves: readonly MoveId[],
  behavior: Behavior,
  evolution?: readonly [to: SpeciesId, level: number],
]

type Rows = Partial<Record<HandmadeId, Row>>

// biome-ignore format: one species a line
const CORE: Rows = {
  blitzi: ['Zuckli', ['elektro'], [40, 55, 40, 90], 0.49, ['stoss', 'funken'], 'playful', ['blitzor', 18]],
  blitzor: ['Zuckoran', ['elektro'], [65, 90, 55, 110], 0.23, ['funken', 'stoss'], 'aggressive', ['donnarion', 36]],
  fellino: ['Pelzlo', ['normal'], [55, 55, 50, 55], 0.5, ['stoss', 'hieb'], 'curious', ['fellisto', 18]],
  glutzahn: ['Glutzahn', ['feuer'], [44, 52, 43, 65], 0.44, ['stoss', 'glut'], 'playful', ['glutdrach', 16]],
  glutdrach: ['Glutdrach', ['feuer'], [78, 84, 78, 100], 0.23, ['glut', 'hieb'], 'aggressive', ['magmadrach', 36]],
  samenling: ['Samenling', ['pflanze'], [45, 49, 49, 45], 0.48, ['stoss', 'ranke'], 'shy', ['bluetling', 16]],
  bluetling: ['Blütling', ['pflanze'], [80, 82, 83, 80], 0.23, ['ranke', 'hieb'], 'curious', ['florakron', 36]],
  plaetscher: ['Plätscherchen', ['wasser'], [44, 48, 65, 43], 0.46, ['stoss', 'spritzer'], 'curious', ['panzerlon', 16]],
  panzerlon: ['Krustomar', ['wasser'], [79, 83, 100, 78], 0.24, ['spritzer', 'hieb'], 'aggressive', ['gezeitenlon', 36]],
  flatterling: ['Flatterling', ['flug'], [40, 45, 40, 56], 0.7, ['stoss', 'fluegel'], 'shy', ['segelfalk', 17]],
  felsling: ['Felsling', ['gestein'], [40, 80, 100, 20], 0.6, ['stoss', 'stein'], 'sleepy', ['felsbrock', 22]],
  geisterchen: ['Geisterchen', ['geist'], [30, 50, 35, 80], 0.57, ['spuk', 'stoss'], 'playful', ['gruselgeist', 20]],
  quappi: ['Kaulchen', ['wasser'], [40, 50, 40, 90], 0.66, ['spritzer', 'stoss'], 'shy', ['quappor', 18]],
  kaeferli: ['Käferli', ['pflanze'], [40, 45, 55, 40], 0.7, ['stoss', 'ranke'], 'shy', ['kaeferon', 12]],
  knister: ['Knister', ['elektro'], [35, 60, 40, 75], 0.64, ['funken', 'stoss'], 'playful', ['knistrion', 20]],
  funkli: ['Funkli', ['feuer'], [38, 58, 38, 70], 0.64, ['glut', 'stoss'], 'curious', ['funkolo', 18]],
  schlummi: ['Schlafmütze', ['normal'], [110, 85, 70, 25], 0.3, ['stoss', 'hieb'], 'sleepy', ['schlummkoloss', 40]],
}

// biome-ignore format: one species a line
const EXPANSION: Rows = {
  magmadrach: ['Magmadrach', ['feuer', 'flug'], [95, 118, 92, 112], 0.1, ['glut', 'fluegel'], 'aggressive'],
  gezeitenlon: ['Gezeitenlon', ['wasser', 'eis'], [100, 98, 125, 84], 0.1, ['spritzer', 'frosthauch'], 'aggressive'],
  florakron: ['Florakron', ['pflanze', 'erde'], [100, 102, 106, 88], 0.1, ['ranke', 'schlammwurf'], 'curious'],
  donnarion: ['Gewittrax', ['elektro'], [85, 120, 72, 132], 0.1, ['funken', 'blitzsprung'], 'aggressive'],
  fellisto: ['Fellisto', ['normal'], [70, 72, 62, 74], 0.3, ['stoss', 'hieb'], 'curious', ['fellmajor', 34]],
  fellmajor: ['Fellmajor', ['normal'], [95, 98, 82, 95], 0.12, ['hieb', 'ansturm'], 'aggressive'],
  segelfalk: ['Segelfalk', ['flug', 'normal'], [62, 65, 58, 82], 0.3, ['fluegel', 'stoss'], 'curious', ['sturmfalk', 35]],
  sturmfalk: ['Sturmfalk', ['flug', 'normal'], [83, 90, 75, 118], 0.12, ['sturzflug', 'hieb'], 'aggressive'],
  felsbrock: ['Felsbrock', ['gestein', 'erde'], [60, 95, 115, 35], 0.3, ['stein', 'schlammwurf'], 'sleepy', ['bergkoloss', 38]],
  bergkoloss: ['Felsfürst', ['gestein', 'erde'], [85, 118, 140, 42], 0.1, ['felssturz', 'erdstoss'], 'sleepy'],
  gruselgeist: ['Gruselgeist', ['geist'], [48, 72, 50, 98], 0.3, ['spuk', 'schauderblick'], 'playful', ['phantomfuerst', 38]],
  phantomfuerst: ['Phantomfürst', ['geist'], [70, 112, 72, 120], 0.1, ['schattenklaue', 'albtraum'], 'aggressive'],
  quappor: ['Kaulor', ['wasser'], [62, 70, 60, 105], 0.3, ['spritzer', 'gischtwelle'], 'playful', ['strudelquapp', 34]],
  strudelquapp: ['Strudelquapp', ['wasser', 'normal'], [88, 95, 82, 122], 0.12, ['gischtwelle', 'blitzsprung'], 'aggressive'],
  kaeferon: ['Käferon', ['pflanze', 'gestein'], [55, 60, 80, 42], 0.35, ['ranke', 'stein'], 'shy', ['panzerkaefer', 26]],
  panzerkaefer: ['Panzerkäfer', ['pflanze', 'gestein'], [78, 95, 120, 55], 0.12, ['blattwirbel', 'felssturz'], 'aggressive'],
  knistrion: ['Knistrion', ['elektro', 'flug'], [55, 80, 55, 92], 0.3, ['funken', 'fluegel'], 'playful', ['voltrion', 36]],
  voltrion: ['Stromhorn', ['elektro', 'flug'], [75, 108, 70, 118], 0.1, ['donnerkeil', 'sturzflug'], 'aggressive'],
  funkolo: ['Funkolo', ['feuer'], [58, 80, 55, 88], 0.3, ['glut', 'blitzsprung'], 'playful', ['flammaro', 34]],
  flammaro: ['Glutmähne', ['feuer', 'normal'], [80, 112, 72, 108], 0.12, ['flammenrad', 'hieb'], 'aggressive'],
  doesi: ['Dösi', ['normal'], [80, 55, 45, 15], 0.55, ['stoss', 'heilgesang'], 'sleepy', ['schlummi', 20]],
  schlummkoloss: ['Schlummkoloss', ['normal', 'erde'], [150, 112, 92, 30], 0.1, ['hieb', 'erdstoss'], 'sleepy'],
  floeckchen: ['Flöckchen', ['eis'], [45, 50, 45, 60], 0.5, ['stoss', 'frosthauch'], 'playful', ['frostpfote', 20]],
  frostpfote: ['Frostpfote', ['eis'], [65, 75, 62, 82], 0.25, ['frosthauch', 'krallenfinte'], 'curious', ['gletscherloewe', 38]],
  gletscherloewe: ['Gletscherlöwe', ['eis', 'gestein'], [92, 110, 90, 102], 0.1, ['eissplitter', 'kristallspeer'], 'aggressive'],
  buddelmaus: ['Buddelmaus', ['erde'], [45, 55, 50, 50], 0.55, ['stoss', 'schlammwurf'], 'shy', ['grabolin', 18]],
  grabolin: ['Grabolin', ['erde'], [65, 80, 72, 62], 0.28, ['schlammwurf', 'krallenfinte'], 'curious', ['erdbrecher', 36]],
  erdbrecher: ['Erdbrecher', ['erde', 'gestein'], [90, 115, 100, 70], 0.1, ['erdstoss', 'felssturz'], 'aggressive'],
  wollini: ['Wuschelschaf', ['normal'], [55, 40, 55, 40], 0.6, ['stoss', 'bruellen'], 'curious', ['wollmond', 16]],
  wollmond: ['Wollmond', ['normal', 'flug'], [72, 58, 72, 58], 0.3, ['hieb', 'fluegel'], 'sleepy', ['wolkenwidder', 32]],
  wolkenwidder: ['Wolkenwidder', ['normal', 'flug'], [95, 85, 95, 80], 0.12, ['ansturm', 'orkan'], 'curious'],
  glimmstein: ['Glimmstein', ['gestein', 'feuer'], [45, 55, 70, 30], 0.45, ['stein', 'glut'], 'sleepy', ['lavabrocken', 24]],
  lavabrocken: ['Lavabrocken', ['gestein', 'feuer'], [65, 82, 95, 38], 0.25, ['felssturz', 'flammenrad'], 'aggressive', ['vulkanit', 40]],
  vulkanit: ['Vulkanit', ['gestein', 'feuer'], [90, 115, 125, 45], 0.1, ['kristallspeer', 'feuersturm'], 'sleepy'],
  troepfli: ['Tröpfli', ['wasser'], [50, 45, 45, 55], 0.55, ['stoss', 'spritzer'], 'playful', ['wellenspringer', 20]],
  wellenspringer: ['Wellenspringer', ['wasser'], [70, 68, 62, 85], 0.28, ['gischtwelle', 'blitzsprung'], 'curious', ['ozeanwal', 40]],
  ozeanwal: ['Ozeanwal', ['wasser', 'eis'], [140, 95, 100, 60], 0.08, ['flutstrahl', 'blizzard'], 'sleepy'],
  laternchen: ['Laternchen', ['geist', 'feuer'], [40, 55, 40, 60], 0.45, ['spuk', 'glut'], 'playful', ['irrlicht', 22]],
  irrlicht: ['Dämmerfunk', ['geist', 'feuer'], [58, 78, 55, 88], 0.25, ['schattenklaue', 'flammenrad'], 'curious', ['sternlaterne', 38]],
  sternlaterne: ['Sternlaterne', ['geist', 'feuer'], [78, 108, 75, 110], 0.1, ['albtraum', 'feuersturm'], 'sleepy'],
  summsel: ['Summbit', ['elektro'], [40, 50, 40, 70], 0.55, ['stoss', 'funken'], 'playful', ['brummblitz', 16]],
  brummblitz: ['Brummblitz', ['elektro', 'flug'], [55, 70, 52, 90], 0.28, ['funken', 'fluegel'], 'aggressive', ['gewitterhummel', 32]],
  gewitterhummel: ['Gewitterhummel', ['elektro', 'flug'], [80, 102, 75, 112], 0.1, ['gewitterzorn', 'sturzflug'], 'aggressive'],
  pilzling: ['Pilzling', ['pflanze'], [55, 45, 55, 30], 0.55, ['stoss', 'sporenwolke'], 'shy', ['hutpilz', 18]],
  hutpilz: ['Schirmling', ['pflanze', 'geist'], [70, 65, 75, 40], 0.28, ['saugwurzel', 'spuk'], 'sleepy', ['sporenfuerst', 34]],
  sporenfuerst: ['Sporenfürst', ['pflanze', 'geist'], [95, 90, 100, 55], 0.1, ['bluetensturm', 'albtraum'], 'curious'],
}

// biome-ignore format: one species a line
const ANCIENTS: Rows = {
  auraflamme: ['Auraflamme', ['feuer', 'flug'], [115, 125, 94, 106], 0.045, ['glut', 'hieb', 'sonnenflamme'], 'sleepy'],
  tiefenlied: ['Tiefenlied', ['wasser'], [120, 105, 114, 91], 0.045, ['spritzer', 'spuk', 'tiefenruf'], 'sleepy'],
  sturmkron: ['Sturmkron', ['elektro', 'flug'], [103, 132, 86, 124], 0.04, ['funken', 'fluegel', 'sturmkrone'], 'sleepy'],
  mondhueter: ['Mondhüter', ['geist'], [111, 112, 110, 105], 0.04, ['spuk', 'ranke', 'mondschleier'], 'sleepy'],
}

/** The region whose shrine holds the ancient. */
const SHRINES: Partial<Record<HandmadeId, number>> = {
  auraflamme: 14,
  tiefenlied: 1,
  sturmkron: 11,
  mondhueter: 13,
}

const GUILD_CAT: Row = ['Schnurrik', ['normal'], [48, 61, 50, 75], 0.24, ['stoss', 'hieb'], 'curious']

const GUEST_FOX: Row = [
  'Fenro',
  ['normal', 'feuer'],
  [108, 122, 92, 118],
  0.045,
  ['hieb', 'glut', 'lichtklinge'],
  'curious',
]

function draft(id: HandmadeId, row: Row, extra: Partial<Species> = {}): SpeciesDraft {
  const [name, [type, type2], [hp, atk, def, speed], catchRate, moves, behavior, evolution] = row
  const look = lookOf(id)
  return {
    id,
    name,
    type,
    ...(type2 && { type2 }),
    color: look.colors[0],
    hp,
    atk,
    def,
    speed,
    catch: catchRate,
    moves,
    ...(evolution && { evo: { to: evolution[0], level: evolution[1] } }),
    look,
    bio: BIOS[id],
    behavior,
    ...extra,
  }
}

function drafts(rows: Rows, extra?: (id: HandmadeId) => Partial<Species>): SpeciesDraft[] {
  return (Object.entries(rows) as [HandmadeId, Row][]).map(([id, row]) => draft(id, row, extra?.(id)))
}

export const coreSpecies = drafts(CORE)
export const ancients = drafts(ANCIENTS, id => ({ ancient: true, region: SHRINES[id]! }))
export const guildCat = draft('schnurrik', GUILD_CAT, {
  color: 0xd4aa78,
  story: true,
  origin: 'Begleiter der Schattengilde',
})
export const expansion = drafts(EXPANSION)
export const guestFox = draft('fenro', GUEST_FOX, {
  ancient: true,
  origin: 'Sonnenhain – Professor Ulmes Experiment',
})
