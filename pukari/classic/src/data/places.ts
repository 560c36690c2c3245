/** Where everything stands: metres on the plane, x to the east and z to the south. */
import type { TypeId } from './moves.ts'
import { REGIONS } from './regions.ts'

export interface Point {
  x: number
  z: number
}

/** Half the side of the square that can be walked on. */
export const EDGE = 60
export const HOME: Point = { x: 0, z: 6 }

export interface Building extends Point {
  label: string
  use: 'lab' | 'heal' | 'shop'
  color: number
}

/** From a building's middle to its wall, at which whoever uses it stands. */
export const BUILDING_RADIUS = 4.3

/** Clear of arenas, roads and routes, so that their doors can be reached. */
export const BUILDINGS: readonly Building[] = [
  { x: 18, z: -5, label: 'Professor Ulmes Labor', use: 'lab', color: 0xe9dfc4 },
  { x: -15, z: -5, label: 'Heilhaus', use: 'heal', color: 0xf6e7dc },
  { x: 10, z: -36, label: 'Fangladen', use: 'shop', color: 0xdde8ee },
]

export const DOME: Point = { x: 0, z: 13 }
export const PROFESSOR: Point = { x: -5, z: 10 }

export const STARTERS = ['glutzahn', 'plaetscher', 'samenling'].map((species, ball) => ({
  species,
  x: DOME.x + 2.35 * (ball - 1),
  z: DOME.z,
}))

export interface Trainer extends Point {
  id: number
  name: string
  species: string
  level: number
}

export const TRAINERS: readonly Trainer[] = [
  { id: 0, name: 'Jule', x: -8, z: 31, species: 'flatterling', level: 7 },
  { id: 1, name: 'Finn', x: 8, z: 27, species: 'quappi', level: 9 },
  { id: 2, name: 'Lea', x: -9, z: -4, species: 'kaeferli', level: 12 },
  { id: 3, name: 'Ben', x: 7, z: -7, species: 'felsling', level: 15 },
  { id: 4, name: 'Tina', x: -9, z: -28, species: 'knister', level: 19 },
  { id: 5, name: 'Oskar', x: 8, z: -44, species: 'funkli', level: 23 },
  { id: 6, name: 'Jara', x: -20, z: -13, species: 'geisterchen', level: 27 },
  { id: 7, name: 'Nils', x: 23, z: -14, species: 'schlummi', level: 32 },
]

export interface Village extends Point {
  /** Also the key of its task in a save. */
  name: string
  color: number
  giver: string
  /** Of whom the giver wants to see two species. */
  type: TypeId
  task: string
}

export const VILLAGES: readonly Village[] = [
  {
    name: 'Moosbach',
    x: -37,
    z: 13,
    color: 0xa4d89d,
    giver: 'Waldhüterin Mira',
    type: 'pflanze',
    task: 'Die Pflanzen-Pukaris bewahren unsere Waldwege. Zeige mir zwei verschiedene Pflanzen-Freunde.',
  },
  {
    name: 'Korallendorf',
    x: 36,
    z: 25,
    color: 0x86c9df,
    giver: 'Fischerin Nele',
    type: 'wasser',
    task: 'Das Meer erzählt Geschichten. Entdecke und fange zwei verschiedene Wasser-Pukaris.',
  },
  {
    name: 'Nebelau',
    x: -37,
    z: -24,
    color: 0xbea6db,
    giver: 'Forscherin Noa',
    type: 'geist',
    task: 'Hier schweben sanfte Geister herum. Bringe zwei verschiedene Geist-Pukaris mit.',
  },
  {
    name: 'Sternental',
    x: 36,
    z: -24,
    color: 0xf9bf91,
    giver: 'Schmiedin Sira',
    type: 'feuer',
    task: 'Unser Schmiedefeuer lebt von Mut. Zeige mir zwei verschiedene Feuer-Pukaris.',
  },
  {
    name: 'Kristallhain',
    x: -8,
    z: 41,
    color: 0x9adcd5,
    giver: 'Bergführer Bruno',
    type: 'gestein',
    task: 'Die Kristalle summen. Finde und fange zwei verschiedene Fels-Pukaris.',
  },
  {
    name: 'Winddorf',
    x: 9,
    z: -50,
    color: 0xe0cc96,
    giver: 'Pilotin Liv',
    type: 'flug',
    task: 'Ich möchte zwei Flug-Pukaris sehen, die über den Hügeln leben.',
  },
]

/** Metres from a house's middle to the outside. */
export const HOUSE_RADIUS = 2.1

/** Three houses around each village's square, which is open to the south. */
export const housesOf = ({ x, z }: Point): Point[] => [
  { x: x - 5, z: z + 2.5 },
  { x, z: z - 5 },
  { x: x + 5, z: z + 2.5 },
]

export interface Cave extends Point {
  /** Also part of its crystals' names in a save. */
  name: string
  crystals: number
  /** Who lives inside. */
  type: TypeId
}

/** Metres from a cave's middle to the outside of its rocks. */
export const CAVE_RADIUS = 5.5

/** Clear of the arenas, whose people would stand in the rocks otherwise. */
export const CAVES: readonly Cave[] = [
  { name: 'Flüsterhöhle', x: -38, z: -3, crystals: 0x73dded, type: 'geist' },
  { name: 'Bernsteingrotte', x: 38, z: -2, crystals: 0xffc072, type: 'gestein' },
  { name: 'Kristallgrotte', x: -34, z: 52, crystals: 0xae96fa, type: 'wasser' },
  { name: 'Mondhöhle', x: 34, z: 52, crystals: 0x98e5cf, type: 'elektro' },
]

/** All caves lead into one hall, far east of the land. */
export const CAVE_HALL = {
  middle: { x: 300, z: 0 },
  entry: { x: 300, z: 20 },
  exit: { x: 300, z: 23 },
  crystals: [
    { x: 286, z: 13 },
    { x: 300, z: -18 },
    { x: 315, z: 12 },
  ],
  halfWidth: 30,
  halfDepth: 24,
} as const

/** Where battles are fought, out of sight of everything else. */
export const STAGE: Point = { x: 180, z: 0 }

export interface Habitat extends Point {
  type: TypeId
}

export const HABITAT_RADIUS = 8

export const HABITATS: readonly Habitat[] = [
  { x: -29, z: -9, type: 'pflanze' },
  { x: 30, z: -9, type: 'wasser' },
  { x: -30, z: 25, type: 'gestein' },
  { x: 31, z: 28, type: 'feuer' },
  { x: -8, z: -42, type: 'flug' },
]

/** Route n ends at arena n. */
export const SIGNPOSTS = REGIONS.map(({ id, x, z }) => ({ route: id + 1, x: x + 5, z: z + 4 }))

/** The road from home to each arena in turn. It keeps to the fronts of the buildings on its way. */
export const ROAD: readonly Point[] = [
  HOME,
  { x: -6, z: -11 },
  ...REGIONS.flatMap(({ id, x, z }) =>
    id === 4
      ? [
          { x: 10, z: -29.5 },
          { x, z },
        ]
      : [{ x, z }],
  ),
]

export interface Pond extends Point {
  rx: number
  rz: number
}

export const PONDS: readonly Pond[] = [
  { x: -27, z: 24, rx: 7, rz: 4 },
  { x: 29, z: 38, rx: 6, rz: 3.5 },
]

export type MarkerKind = 'heal' | 'chest' | 'puzzle'

export interface Marker extends Point {
  kind: MarkerKind
  region: number
  label: string
}

export const MARKERS: readonly Marker[] = REGIONS.flatMap(({ id: region, name, x, z }) => [
  { kind: 'heal', region, x: x - 5, z: z - 5, label: `Heilzentrum ${name}` },
  { kind: 'chest', region, x: x + 6, z: z - 5, label: `Truhe ${name}` },
  { kind: 'puzzle', region, x: x - 6, z: z + 5, label: `Siegelrätsel ${name}` },
])

export interface Resident extends Point {
  region: number
  /** The first of each region's seven is its professor. */
  place: number
  label: string
}

/** Some regions reach into a village. */
function besideHouses({ x, z }: Point): Point {
  const room = HOUSE_RADIUS + 0.7
  for (const house of VILLAGES.flatMap(housesOf)) {
    const distance = Math.hypot(x - house.x, z - house.z)
    if (distance >= room) continue
    return {
      x: house.x + ((x - house.x) * room) / distance,
      z: house.z + ((z - house.z) * room) / distance,
    }
  }
  return { x, z }
}

export const RESIDENTS: readonly Resident[] = REGIONS.flatMap(({ id: region, professor, x, z }) =>
  Array.from({ length: 7 }, (_, place) => {
    const angle = (place * Math.PI * 2) / 7
    const distance = 10 + (place % 2) * 2
    return {
      region,
      place,
      ...besideHouses({ x: x + Math.cos(angle) * distance, z: z + Math.sin(angle) * distance }),
      label: place === 0 ? professor : `Bewohner ${place + 1}`,
    }
  }),
)
