/** What the trainers on the paths are called and what they say. */
import type { Biome } from '../regions.ts'
import type { Title } from './title.ts'

/** One title for each of a region's three. */
// biome-ignore format: one region a line
export const ROUTE_CLASSES: Readonly<Record<Biome, readonly [Title, Title, Title]>> = {
  valley: [['Wanderer', 'Wanderin'], ['Picknicker', 'Picknickerin'], ['Jungtrainer', 'Jungtrainerin']],
  coast: [['Schwimmer', 'Schwimmerin'], ['Fischer', 'Fischerin'], ['Segler', 'Seglerin']],
  plains: [['Bastler', 'Bastlerin'], ['Radfahrer', 'Radfahrerin'], ['Elektrikerlehrling', 'Jungelektrikerin']],
  grove: [['Pilger', 'Pilgerin'], ['Gärtner', 'Gärtnerin'], ['Teemeister', 'Teemeisterin']],
  forest: [['Käfersammler', 'Käfersammlerin'], ['Pilzsammler', 'Pilzsammlerin'], ['Förster', 'Försterin']],
  cliffs: [['Gleitflieger', 'Gleitfliegerin'], ['Bergsteiger', 'Bergsteigerin'], ['Drachenläufer', 'Drachenläuferin']],
  volcanic: [['Feuerspucker', 'Feuerspuckerin'], ['Schmiedelehrling', 'Jungschmiedin'], ['Geologe', 'Geologin']],
  'meadow-night': [['Sterngucker', 'Sternguckerin'], ['Nachtwanderer', 'Nachtwanderin'], ['Laternenträger', 'Laternenträgerin']],
  swamp: [['Moorläufer', 'Moorläuferin'], ['Irrlichtjäger', 'Irrlichtjägerin'], ['Stegbauer', 'Stegbauerin']],
  snow: [['Skifahrer', 'Skifahrerin'], ['Eisangler', 'Eisanglerin'], ['Bergführer', 'Bergführerin']],
  canopy: [['Kletterer', 'Kletterin'], ['Vogelkundler', 'Vogelkundlerin'], ['Seilbahner', 'Seilbahnerin']],
  savanna: [['Steppenreiter', 'Steppenreiterin'], ['Karawanenhüter', 'Karawanenhüterin'], ['Trommler', 'Trommlerin']],
  crystal: [['Bergmann', 'Bergfrau'], ['Edelsteinsucher', 'Edelsteinsucherin'], ['Höhlenforscher', 'Höhlenforscherin']],
  'bay-night': [['Taucher', 'Taucherin'], ['Muschelsammler', 'Muschelsammlerin'], ['Poet', 'Poetin']],
  mesa: [['Falkner', 'Falknerin'], ['Töpfer', 'Töpferin'], ['Sonnenläufer', 'Sonnenläuferin']],
  sky: [['Himmelsritter', 'Himmelsritterin'], ['Wolkenweber', 'Wolkenweberin'], ['Ballonfahrer', 'Ballonfahrerin']],
}

/**
 * Masculine form first, then feminine, as in the pairs of `ROUTE_CLASSES`. The order matters
 * because the form has to agree with the first name: 'Arena-Schüler Dario', but 'Arena-Schülerin
 * Olga'.
 */
export const PUPIL: Title = ['Arena-Schüler', 'Arena-Schülerin']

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

/**
 * Without placeholders, names or titles, so that a sentence fits whoever says it, man or woman, in
 * any region. A new one should leave the speaker just as open. The wording is not part of the hash
 * over the roster in trainers.test.ts, which covers only ids, names and teams, so rephrasing a
 * sentence leaves that number alone.
 */
export const ROUTE_INTROS: readonly string[] = [
  'Unsere Blicke haben sich getroffen – das heißt Kampf!',
  'Ich trainiere hier jeden Tag. Zeig mal, was du kannst!',
  'Hey! Lust auf ein ehrliches Duell?',
  'Mein Team ist bereit. Und deins?',
  'Endlich ein Gegner! Los geht’s!',
]

/**
 * Spoken after the player has won. None of them may be empty, because the tests require a last
 * word of every trainer in the registry. Like the intros, they mention no creature, place or name,
 * so they hold for any team and any course of the battle.
 */
export const ROUTE_DEFEATS: readonly string[] = [
  'Wow, du bist richtig gut!',
  'Na gut, du hast gewonnen. Fair ist fair.',
  'Ich muss wohl noch mehr trainieren …',
  'Was für ein Kampf!',
]
