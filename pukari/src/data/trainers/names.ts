/** What the trainers on the paths are called and what they say. */
import type { Biome } from '../regions.ts'

/** One title for each of a region's three. */
export const ROUTE_CLASSES: Readonly<Record<Biome, readonly [string, string, string]>> = {
  valley: ['Wanderer', 'Picknickerin', 'Jungtrainer'],
  coast: ['Schwimmerin', 'Fischer', 'Seglerin'],
  plains: ['Bastlerin', 'Radfahrer', 'Elektrikerlehrling'],
  grove: ['Pilgerin', 'Gärtner', 'Teemeisterin'],
  forest: ['Käfersammler', 'Pilzsammlerin', 'Försterin'],
  cliffs: ['Gleitfliegerin', 'Bergsteiger', 'Drachenläufer'],
  volcanic: ['Feuerspucker', 'Schmiedelehrling', 'Geologin'],
  'meadow-night': ['Sternguckerin', 'Nachtwanderer', 'Laternenträgerin'],
  swamp: ['Moorläufer', 'Irrlichtjägerin', 'Stegbauer'],
  snow: ['Skifahrerin', 'Eisangler', 'Bergführerin'],
  canopy: ['Kletterer', 'Vogelkundlerin', 'Seilbahnerin'],
  savanna: ['Steppenreiter', 'Karawanenhüterin', 'Trommler'],
  crystal: ['Bergmann', 'Edelsteinsucherin', 'Höhlenforscher'],
  'bay-night': ['Taucherin', 'Muschelsammler', 'Poetin'],
  mesa: ['Falknerin', 'Töpfer', 'Sonnenläufer'],
  sky: ['Himmelsritterin', 'Wolkenweber', 'Ballonfahrerin'],
}

// biome-ignore format: sixteen names a line
export const FIRST_NAMES: readonly string[] = [
  'Ari', 'Bela', 'Cora', 'Dario', 'Elif', 'Fritz', 'Gesa', 'Hanno', 'Isa', 'Jonas', 'Kaja', 'Lenz', 'Mara', 'Nico', 'Olga', 'Paul',
  'Quirin', 'Rike', 'Sven', 'Tamara', 'Ugo', 'Vera', 'Wim', 'Xenia', 'Yann', 'Zoe', 'Anouk', 'Bruno', 'Carla', 'Detlef', 'Emma', 'Fiete',
  'Greta', 'Henrik', 'Ilka', 'Jule', 'Kilian', 'Lotta', 'Matteo', 'Nina', 'Ole', 'Pia', 'Rasmus', 'Selin', 'Theo', 'Uta', 'Valentin', 'Wiebke',
]

/** They fight side by side, in the regions with odd numbers. */
export const SIBLINGS: readonly string[] = [
  'Lina & Leo',
  'Mats & Merle',
  'Pit & Paula',
  'Tom & Tilda',
  'Jan & Juna',
  'Rik & Ronja',
  'Ben & Bea',
  'Kai & Kiki',
]

export const ROUTE_INTROS: readonly string[] = [
  'Unsere Blicke haben sich getroffen – das heißt Kampf!',
  'Ich trainiere hier jeden Tag. Zeig mal, was du kannst!',
  'Hey! Lust auf ein ehrliches Duell?',
  'Mein Team ist bereit. Und deins?',
  'Endlich ein Gegner! Los geht’s!',
]

export const ROUTE_DEFEATS: readonly string[] = [
  'Wow, du bist richtig gut!',
  'Na gut, du hast gewonnen. Fair ist fair.',
  'Ich muss wohl noch mehr trainieren …',
  'Was für ein Kampf!',
]
