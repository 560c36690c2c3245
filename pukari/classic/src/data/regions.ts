/** The sixteen regions with their arenas, professors and champions, and the sites of the shadow guild. */
import type { TypeId } from './moves.ts'

export interface Region {
  /** From 0. Winning the arena gives seal `id` + 1. */
  id: number
  name: string
  /** Who leads the arena, with the creature and its level. */
  leader: string
  species: string
  level: number
  /** The arena is the middle of its region. */
  x: number
  z: number
  /** The first one prevails. */
  types: readonly [TypeId, TypeId]
  /** Title and name. */
  professor: string
  champion: string
  championSpecies: string
}

type Row = [
  name: string,
  leader: string,
  species: string,
  level: number,
  types: Region['types'],
  professor: string,
  champion: string,
  championSpecies: string,
]

// biome-ignore format: one region a line
const ROWS: readonly Row[] = [
  ['Moostal', 'Fels-Fiete', 'felsling', 8, ['pflanze', 'normal'], 'Professor Ulme', 'Meisterin Lin', 'bluetling'],
  ['Korallküste', 'Perla', 'quappi', 11, ['wasser', 'flug'], 'Professorin Marea', 'Kapitän Marek', 'quappi'],
  ['Funkenfeld', 'Käpt’n Volt', 'blitzi', 14, ['elektro', 'normal'], 'Professor Volt', 'Donnerfürstin Edda', 'blitzor'],
  ['Blütenhain', 'Blüte', 'samenling', 17, ['pflanze', 'geist'], 'Professorin Liora', 'Hüterin Flora', 'samenling'],
  ['Käferwald', 'Forscher Nilo', 'kaeferli', 19, ['pflanze', 'flug'], 'Professor Bork', 'Waldmeister Rian', 'kaeferli'],
  ['Sturmklippe', 'Jette vom Team Funke', 'knister', 21, ['flug', 'elektro'], 'Professorin Aeris', 'Sturmmeister Taro', 'flatterling'],
  ['Glutland', 'Kapitän Rumo', 'glutzahn', 24, ['feuer', 'gestein'], 'Professor Ignis', 'Glutkönigin Sina', 'glutdrach'],
  ['Sternenau', 'Meisterin Aurelia', 'blitzor', 27, ['geist', 'normal'], 'Professorin Nova', 'Sternenhüter Aven', 'funkli'],
  ['Nebelmoor', 'Kira vom Nebelpass', 'geisterchen', 30, ['geist', 'wasser'], 'Professor Nebel', 'Nebelkönig Nox', 'geisterchen'],
  ['Frosttal', 'Rokko vom Gletscher', 'panzerlon', 32, ['wasser', 'gestein'], 'Professorin Fjella', 'Frostmeisterin Elin', 'panzerlon'],
  ['Wipfelreich', 'Taro vom Waldturm', 'bluetling', 34, ['pflanze', 'flug'], 'Professorin Linde', 'Wipfelmeister Fynn', 'bluetling'],
  ['Donnersteppe', 'Mira vom Sturmfeld', 'knister', 36, ['elektro', 'feuer'], 'Professorin Tessa', 'Donnerkönigin Ira', 'knister'],
  ['Kristallberg', 'Nona der Kristallhöhle', 'felsling', 38, ['gestein', 'geist'], 'Professor Granit', 'Kristallhüter Kai', 'felsling'],
  ['Mondbucht', 'Lio der Mondbucht', 'funkli', 40, ['geist', 'wasser'], 'Professorin Luna', 'Mondmeisterin Nova', 'geisterchen'],
  ['Sonnenhöhe', 'Sora vom Sonnenplateau', 'glutdrach', 42, ['feuer', 'flug'], 'Professor Solan', 'Sonnenmeister Sol', 'glutzahn'],
  ['Himmelskrone', 'Großmeisterin Aurelia', 'blitzor', 45, ['flug', 'feuer'], 'Professorin Astra', 'Himmelsmeisterin Auri', 'blitzor'],
]

export const REGIONS: readonly Region[] = ROWS.map(
  ([name, leader, species, level, types, professor, champion, championSpecies], id) => ({
    id,
    name,
    leader,
    species,
    level,
    x: -51 + (id % 4) * 34,
    z: -51 + Math.floor(id / 4) * 31,
    types,
    professor,
    champion,
    championSpecies,
  }),
)

/** Where the shadow guild has moored its balloons: always beside an arena. */
export const GUILD_SITES = [2, 6, 10, 14].map((region, id) => ({
  id,
  region,
  x: REGIONS[region]!.x + 10,
  z: REGIONS[region]!.z - 8,
}))
