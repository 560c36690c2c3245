/** What gives each town its own face, and where its region's champion waits. */
import type { VenueKind } from './towns/venue-solids.ts'

export { ADVENTURERS, type Adventurer, adventurersFor, type TownAdventurer } from './towns/adventurers.ts'
export { VENUE_SOLIDS, type VenueKind, type VenueSolid } from './towns/venue-solids.ts'

/** The piece in the middle of the plaza. */
export type CentreKind =
  | 'fountain'
  | 'anchor'
  | 'coil'
  | 'sakura'
  | 'stump'
  | 'vane'
  | 'brazier'
  | 'globe'
  | 'well'
  | 'icesculpt'
  | 'roots'
  | 'thunderstone'
  | 'crystal'
  | 'moonpool'
  | 'sundisc'
  | 'wings'

/**
 * Unlike the centre pieces, of which each town has its own, lamps are shared: 'crystal' lights
 * four towns and 'torch' three, so changing the look of one kind changes several towns at once.
 * The value 'crystal' also occurs in `CentreKind`, where it means the piece on the plaza; the two
 * unions are independent.
 */
export type LampKind = 'iron' | 'lantern' | 'paper' | 'torch' | 'crystal' | 'shell'

/** What stands in the flower beds around the plaza. */
export type DecorKind =
  | 'flowers'
  | 'harbour'
  | 'tech'
  | 'blossom'
  | 'forest'
  | 'wind'
  | 'forge'
  | 'stars'
  | 'swamp'
  | 'snow'
  | 'market'
  | 'crystals'
  | 'desert'
  | 'sky'

/**
 * Twelve styles serve sixteen towns: 'plaster' is used by three, 'timber' and 'stone' by two each,
 * the others by one. 'snow' is a value of `DecorKind` too, and Reifenstein uses both, but the two
 * are chosen separately.
 */
export type HouseStyle =
  | 'timber'
  | 'plaster'
  | 'log'
  | 'treehouse'
  | 'stone'
  | 'basalt'
  | 'stilts'
  | 'snow'
  | 'hut'
  | 'pagoda'
  | 'adobe'
  | 'dome'

/** The champion's place. */
export interface Venue {
  /**
   * Also the key into `VENUE_SOLIDS`, which holds the ground this place blocks. The tests require
   * the kinds of `TOWNS` to match the keys of that table in the same order, so a kind can't be
   * used twice, and reordering one table means reordering the other.
   */
  kind: VenueKind
  /**
   * The bare name, without article or preposition. German needs a different form for each place,
   * "im", "am", "auf dem" or "auf der", so the phrase can't be built from this and is written out
   * in `at`; a renamed place has to be changed in both.
   */
  name: string
  /** Where the champion waits, in a sentence: "auf dem Kapitänsdeck". */
  at: string
  /** Height of the hill that is raised under it, in metres. */
  hill: number
}

/**
 * Everything in which one town differs from another, as plain data. The town's own name is not a
 * field; in `TOWNS` it stands only in the comment above each entry, so the position in the list is
 * what links a style to its region.
 */
export interface TownStyle {
  centre: CentreKind
  /**
   * The German name that belongs to `centre`. It is written by hand and not derived from the kind,
   * as 'coil' with "Blitzsäule" shows, so the two have to be changed together.
   */
  centreName: string
  /** 0xRRGGBB, the paving's base colour. */
  cobble: number
  lamp: LampKind
  /**
   * Fourteen kinds for sixteen towns: 'harbour' serves Perlenhafen and Silberbucht, 'forest'
   * serves Waldsaum and Kronendorf.
   */
  decor: DecorKind
  /** Pennant colours of the garlands between the street lamps; null hangs none. */
  bunting: readonly number[] | null
  house: HouseStyle
  venue: Venue
}

/** The index is the region id. */
export const TOWNS: readonly TownStyle[] = [
  // Sonnenhain
  {
    centre: 'fountain',
    centreName: 'Brunnen',
    cobble: 0xbdb4a4,
    lamp: 'iron',
    decor: 'flowers',
    bunting: [0xf47a8a, 0xffd25a, 0x79be88],
    house: 'timber',
    venue: { kind: 'pavilion', name: 'Champion-Pavillon', at: 'im Champion-Pavillon', hill: 4.5 },
  },
  // Perlenhafen
  {
    centre: 'anchor',
    centreName: 'Ankerdenkmal',
    cobble: 0xe6dcc6,
    lamp: 'shell',
    decor: 'harbour',
    bunting: [0x3d8bc1, 0xffffff, 0xff8f7a],
    house: 'plaster',
    venue: { kind: 'pier', name: 'Kapitänsdeck', at: 'auf dem Kapitänsdeck', hill: 1.2 },
  },
  // Voltheim
  {
    centre: 'coil',
    centreName: 'Blitzsäule',
    cobble: 0xb8b0a0,
    lamp: 'iron',
    decor: 'tech',
    bunting: [0xffe14d, 0x4b5b8f],
    house: 'timber',
    venue: { kind: 'tesla', name: 'Hochspannungsring', at: 'im Hochspannungsring', hill: 3 },
  },
  // Blütenruh
  {
    centre: 'sakura',
    centreName: 'Alter Kirschbaum',
    cobble: 0xe2cfc2,
    lamp: 'paper',
    decor: 'blossom',
    bunting: null,
    house: 'pagoda',
    venue: { kind: 'torii', name: 'Kirschblütenschrein', at: 'am Kirschblütenschrein', hill: 4.5 },
  },
  // Waldsaum
  {
    centre: 'stump',
    centreName: 'Ahnenstumpf',
    cobble: 0x9a8a72,
    lamp: 'lantern',
    decor: 'forest',
    bunting: [0xb6e05a, 0x7a5a3a],
    house: 'log',
    venue: { kind: 'totems', name: 'Lichtung der Ahnen', at: 'auf der Lichtung der Ahnen', hill: 1.5 },
  },
  // Windwacht
  {
    centre: 'vane',
    centreName: 'Wetterfahne',
    cobble: 0xa9adb0,
    lamp: 'lantern',
    decor: 'wind',
    bunting: [0x9fd7ff, 0xffffff, 0x5c7da0],
    house: 'stone',
    venue: { kind: 'menhirs', name: 'Sturmkreis', at: 'im Sturmkreis', hill: 7 },
  },
  // Essenfeld
  {
    centre: 'brazier',
    centreName: 'Glutschale',
    cobble: 0x6a5a56,
    lamp: 'torch',
    decor: 'forge',
    bunting: null,
    house: 'basalt',
    venue: { kind: 'forge', name: 'Schmiedering', at: 'im Schmiedering', hill: 3 },
  },
  // Lichtenau
  {
    centre: 'globe',
    centreName: 'Sternglobus',
    cobble: 0xc8c2d8,
    lamp: 'crystal',
    decor: 'stars',
    bunting: [0xfff0a0, 0x47407a],
    house: 'plaster',
    venue: { kind: 'orrery', name: 'Sternenplateau', at: 'auf dem Sternenplateau', hill: 4.5 },
  },
  // Nebelsteg
  {
    centre: 'well',
    centreName: 'Nebelbrunnen',
    cobble: 0x8a8672,
    lamp: 'lantern',
    decor: 'swamp',
    bunting: null,
    house: 'stilts',
    venue: { kind: 'stiltdeck', name: 'Laternensteg', at: 'auf dem Laternensteg', hill: 0.6 },
  },
  // Reifenstein
  {
    centre: 'icesculpt',
    centreName: 'Eisskulptur',
    cobble: 0xd6dde2,
    lamp: 'crystal',
    decor: 'snow',
    bunting: [0xbfe9ff, 0x3f5f80],
    house: 'snow',
    venue: { kind: 'icethrone', name: 'Eisthron', at: 'am Eisthron', hill: 5 },
  },
  // Kronendorf
  {
    centre: 'roots',
    centreName: 'Wurzelquelle',
    cobble: 0xa58e6a,
    lamp: 'lantern',
    decor: 'forest',
    bunting: [0xd6f07a, 0x5b8a3a],
    house: 'treehouse',
    venue: { kind: 'treetop', name: 'Wipfelbühne', at: 'auf der Wipfelbühne', hill: 2 },
  },
  // Grollhagen
  {
    centre: 'thunderstone',
    centreName: 'Donnerstein',
    cobble: 0xd2b88c,
    lamp: 'torch',
    decor: 'market',
    bunting: [0xa8452f, 0xffd24a],
    house: 'hut',
    venue: { kind: 'colosseum', name: 'Steppenring', at: 'im Steppenring', hill: 2 },
  },
  // Glimmerstadt
  {
    centre: 'crystal',
    centreName: 'Glimmerkristall',
    cobble: 0xa8a4bc,
    lamp: 'crystal',
    decor: 'crystals',
    bunting: null,
    house: 'stone',
    venue: { kind: 'crystalcrown', name: 'Kristallkrone', at: 'auf der Kristallkrone', hill: 6 },
  },
  // Silberbucht
  {
    centre: 'moonpool',
    centreName: 'Mondbecken',
    cobble: 0xd8dae6,
    lamp: 'shell',
    decor: 'harbour',
    bunting: [0xe0e6ff, 0x3c4a7a],
    house: 'plaster',
    venue: { kind: 'moontemple', name: 'Mondtempel', at: 'im Mondtempel', hill: 3 },
  },
  // Sonnfeste
  {
    centre: 'sundisc',
    centreName: 'Sonnenobelisk',
    cobble: 0xe0b886,
    lamp: 'torch',
    decor: 'desert',
    bunting: [0xd85a2a, 0xffb83a, 0xffffff],
    house: 'adobe',
    venue: { kind: 'ziggurat', name: 'Sonnenterrasse', at: 'auf der Sonnenterrasse', hill: 4.5 },
  },
  // Wolkenhort
  {
    centre: 'wings',
    centreName: 'Flügelstatue',
    cobble: 0xf2eef6,
    lamp: 'crystal',
    decor: 'sky',
    bunting: [0x3c5fa8, 0xffd27a, 0xffffff],
    house: 'dome',
    venue: { kind: 'cloudaltar', name: 'Wolkenaltar', at: 'am Wolkenaltar', hill: 3 },
  },
]

/** The style of a region's town. Places without a town, such as the summit, borrow the first one's. */
export function townOf(region: number): TownStyle {
  // An index outside the list, such as 16 or -1, gives undefined, and `??` then picks Sonnenhain.
  // The `!` only satisfies the type checker; it relies on the list having at least one entry. The
  // caller gets the shared record itself, not a copy.
  return TOWNS[region] ?? TOWNS[0]!
}

/**
 * Goes through `townOf`, so a region without a town gets a name as well: `venueName(15)` is
 * "Wolkenaltar", `venueName(16)` the borrowed "Champion-Pavillon".
 */
export function venueName(region: number): string {
  return townOf(region).venue.name
}

/** Where a region's champion waits: "auf dem Kapitänsdeck". */
export function venueAt(region: number): string {
  // `professorLines` sets this in the middle of a sentence, between the champion's name and "auf
  // dich", so the phrase has to start in lower case and carry no full stop. For region 1 the
  // sentence ends "… auf dem Kapitänsdeck auf dich."
  return townOf(region).venue.at
}
