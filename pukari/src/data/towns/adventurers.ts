/** Six travellers of the world; two of them rest at the edge of every town's plaza. */
export interface Adventurer {
  /** The figure model that the adventurer wears. */
  model: 'Knight' | 'Mage' | 'Ranger' | 'Rogue' | 'Rogue_Hooded' | 'Barbarian'
  /**
   * The bare title, without a personal name. Each entry of `names` repeats it in front, as in
   * 'Ritterin Alva', so joining the two would say it twice.
   */
  title: string
  /**
   * Exactly three, because `adventurersFor` picks one with `% 3`. A longer list would leave its
   * later names unused.
   */
  names: readonly [string, string, string]
  /** The caller fills in {town}, {landmark}, {venue}, {champion} and {next}. */
  lines: readonly [string, string, string]
}

/**
 * An adventurer as placed in one town. It keeps the full `names` list beside the one `name` chosen
 * for this town.
 */
export interface TownAdventurer extends Adventurer {
  name: string
  /** Which of the plaza's two places. */
  idx: 0 | 1
}

/**
 * The order decides who meets whom: `adventurersFor` pairs each entry with the one three places
 * further on, so the Knight shares a plaza with the Rogue, the Mage with Rogue_Hooded and the
 * Ranger with the Barbarian. Moving or adding an entry changes the pairs in the towns.
 */
export const ADVENTURERS: readonly Adventurer[] = [
  {
    model: 'Knight',
    title: 'Ritterin',
    names: ['Ritterin Alva', 'Ritterin Brunhild', 'Ritterin Elske'],
    lines: [
      'Ich bewache den Weg Richtung {next}. Niemand hat mich darum gebeten, aber irgendwer muss ja streng gucken.',
      'Drei Tage habe ich {champion} zugesehen, dort oben: {venue}. Seitdem poliere ich meine Rüstung doppelt so gründlich.',
      'Mein Pferd? Ein Pukari hat es zum Lachen gebracht, und seitdem wohnen die beiden zusammen auf einer Wiese.',
    ],
  },
  {
    model: 'Mage',
    title: 'Magier',
    names: ['Magier Orvin', 'Magier Selius', 'Magier Thamo'],
    lines: [
      'Siehst du die Lichtsäulen auf deiner Karte? Ich behaupte gern, sie seien von mir.',
      'Nachts summt es dort, ganz leise: {landmark}. Ich habe zurückgesummt. Es kannte die zweite Stimme.',
      'Wahre Magie ist, wenn ein wildes Pukari im Gras dich ansieht und einfach bleibt. Alles andere ist Rauch und ein weiter Ärmel.',
    ],
  },
  {
    model: 'Ranger',
    title: 'Waldläuferin',
    names: ['Waldläuferin Kira', 'Waldläuferin Fenja', 'Waldläuferin Ylvi'],
    lines: [
      'Um {town} kenne ich jeden Busch. Die meisten kennen inzwischen auch mich und rascheln höflich.',
      'Geh im hohen Gras langsam. Wer rennt, trifft auch Pukaris – aber nur die, die gern erschrecken.',
      'Der Wind kommt heute aus Richtung {next}. Er riecht nach Abenteuer und ein bisschen nach nassem Fell.',
    ],
  },
  {
    model: 'Rogue',
    title: 'Schatzsucher',
    names: ['Schatzsucher Pim', 'Schatzsucher Rasko', 'Schatzsucher Juri'],
    lines: [
      'Wo der Weg aufhört, fängt der Schatz an. Oder der Sumpf. Man erfährt es immer erst am Schluss.',
      'Leute verlieren ständig etwas, wo es schön ist, weil sie nach oben gucken. Such mal hier: {landmark}!',
      'Ich habe einmal eine Truhe gefunden, in der nur ein Zettel lag: „Zu spät.“ Den Zettel habe ich noch.',
    ],
  },
  {
    model: 'Rogue_Hooded',
    title: 'Kundschafterin',
    names: ['Kundschafterin Nira', 'Kundschafterin Saja', 'Kundschafterin Tove'],
    lines: [
      'Leise. Die Schattengilde hat Ohren, und die meisten davon sitzen an einem Kater namens Schnurrik.',
      'In {town} gibt es die beste Suppe der ganzen Strecke. Das ist eine vertrauliche Information.',
      'Ein Ballon in Violett und Orange. Wer heimlich sein will, sollte wirklich mal mit jemandem über Farben reden.',
    ],
  },
  {
    model: 'Barbarian',
    title: 'Recke',
    names: ['Recke Bodo', 'Recke Hrolf', 'Recke Gunnar'],
    lines: [
      '{champion} hat mich besiegt. Danach haben wir beide geweint. Es war ein sehr guter Kampf!',
      'Meine Axt ist nur für Brennholz. Mein Pukari hat Angst im Dunkeln, da brauchen wir abends ein Feuer.',
      'BEI ALLEN STÜRMEN! … Verzeihung. Ich wollte nur sagen, dass die Teigtaschen in {town} hervorragend sind.',
    ],
  },
]

/** The two adventurers of a town. Neighbouring towns show different pairs. */
export function adventurersFor(region: number): TownAdventurer[] {
  return ([0, 1] as const).map(idx => {
    // The offset of 3 is half the list, so the two places never show the same figure, and regions
    // r and r + 1 have no figure in common. Region 5 gives 5 and 8 % 6 = 2, the Barbarian and the
    // Ranger. `region` must be a whole number from 0 up, since a negative one can give an index
    // that the `!` would hide.
    const adventurer = ADVENTURERS[(region + 3 * idx) % ADVENTURERS.length]!
    // The name moves on every second region and differs between the places: region 5 gives (2 + 0)
    // % 3 = 2, 'Recke Gunnar', and (2 + 1) % 3 = 0, 'Waldläuferin Kira'. The spread copies only
    // the top level, so `names` and `lines` are still the arrays of the table.
    return { ...adventurer, name: adventurer.names[(Math.floor(region / 2) + idx) % 3]!, idx }
  })
}
