/** Region 7: meadows under a lasting night, with an observatory. */
import type { Region } from './region.ts'

/**
 * German articles change with case, so `at`, `of` and `whole` spell out full phrases instead of
 * being built from `name`. Prose repeats data and must change with it: `q7_stars` has `count: 30`
 * and its text says "dreißig", while `q7_lens` names the landmark. Each `giver` repeats a string
 * exactly, Nova's the professor's `title` and Benedikt's his NPC `name`. The gym speeches describe
 * turning mirrors for `crystals`, the puzzle hint describes lanterns that switch their neighbours
 * for `switches`. `weather` holds `stars` twice, so treating it as a set would lose the two-to-one
 * weighting in the list.
 */
export const sternenau: Region = {
  id: 7,
  name: 'Sternenau',
  at: 'in der Sternenau',
  of: 'von der Sternenau',
  whole: 'die Sternenau',
  town: 'Lichtenau',
  types: ['geist', 'normal'],
  biome: 'meadow-night',
  palette: {
    grass: 0x4f7a6a,
    grass2: 0x6f8f8a,
    dirt: 0x8d84a0,
    rock: 0x6c6a86,
    sky: [0x3a4c8f, 0xc7b8e8],
    fog: 0x8f8cc0,
    water: 0x3f5fa8,
    roof: 0x47407a,
    wall: 0xe6e0f0,
    trim: 0x5a4f7e,
    accent: 0xfff0a0,
  },
  weather: ['stars', 'clear', 'stars'],
  ambience: 'night',
  music: 'stars',
  landmark: { kind: 'observatory', name: 'Sternwarte Lichtenau' },
  professor: {
    title: 'Professorin Nova',
    name: 'Nova',
    focus: 'Sterne zählen, ohne dabei einzuschlafen',
  },
  gym: {
    leader: 'Meisterin Aurelia',
    ace: 'blitzor',
    level: 27,
    mechanic: 'crystals',
    theme: 'Planetarium-Arena',
    of: 'der Planetarium-Arena',
    intro:
      'Im Planetarium reist das Licht von Spiegel zu Spiegel, bis es den Kristall gefunden hat. Dreh ihm die Spiegel zurecht, und dann finde du mal mich.',
    challenge:
      'Das Licht hat den Kristall gefunden. Jetzt finde du mal mich: Ich stehe direkt vor dir, das verwirrt die meisten.',
    defeat:
      'Ein neuer Stern, und ausgerechnet ich habe ihn übersehen. Nimm das Stern-Siegel und merk dir mein Gesicht, ich steige nämlich auch noch auf.',
  },
  champion: {
    name: 'Sternenhüter Aven',
    ace: 'funkli',
    intro: 'Jede Nacht passe ich auf, dass kein Stern herunterfällt. Kurz können sie das auch mal allein.',
    defeat:
      'Keiner ist heruntergefallen, ich habe eben nachgezählt. Im Nebelmoor kannst du die Sterne nicht sehen, aber sie dich.',
  },
  puzzle: {
    kind: 'switches',
    name: 'Sternbild-Steine',
    hint: 'Jede Laterne ist ein Stern, und schaltest du einen, blinzeln seine Nachbarn mit. Fertig ist das Sternbild, wenn keiner mehr die Augen zuhat.',
  },
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Linsenschleifer Benedikt',
      lines: {
        pre: ['Durch meine beste Linse sieht alles zehnmal so groß aus, auch die Rechnung. Deshalb kauft sie keiner.'],
        post: ['Ich habe dein Siegel unter der Lupe gehabt: kein Kratzer, nur ein Fingerabdruck. Der ist jetzt von mir.'],
        done: ['Seit vierzig Jahren schleife ich Gläser, damit andere weit sehen können. Erzählst du mir mal, was hinter dem Nebel liegt?'],
      },
    },
    {
      role: 'kind',
      name: 'Nele',
      lines: {
        pre: ['Andere müssen ins Bett, wenn es dunkel wird, und hier ist es immer dunkel. Ich hab Mama gefragt, ob ich dann nie muss, und jetzt gibt es eine Uhr.'],
        post: ['Bei deinem Kampf hat es so gefunkelt, da hab ich mir was gewünscht. Verrat ich nicht, aber es hat vier Pfoten.'],
        done: ['Mein Wunsch ist da, er schläft in Papas Pantoffel! Papa wünscht sich einen neuen Pantoffel.'],
      },
    },
    {
      role: 'haendler',
      name: 'Nachtmarkt-Händlerin Ida',
      lines: {
        pre: ['Sternschnuppen im Glas, ein Wunsch pro Stück! Bitte erst daheim öffnen, die letzte ging mir über dem Käsestand los.'],
        post: ['Für dein Siegel gebe ich dir drei Gläser und meinen Schwager. Überleg es dir, er kann kochen.'],
        done: ['Neulich hat mir eine Schnuppe selbst etwas gewünscht, und zwar eine gute Nacht. Seitdem lasse ich die Deckel offen.'],
      },
    },
    {
      role: 'reisender',
      name: 'Astronom Pavel',
      lines: {
        pre: ['Ich habe einen Stern entdeckt und ihn nach meiner Frau benannt. Nun fragt sie jeden Abend, ob er noch da ist, und ich traue mich nicht in den Urlaub.'],
        post: ['Das Rauschen im Teleskop ist weg, dafür höre ich jemanden schnarchen. Der Richtung nach ist es der Mond.'],
        done: ['Ich war mit meiner Frau auf dem Hügel, ganz ohne Fernrohr. Ihr Stern war da, und wir haben beide gewinkt, das merkt ja keiner.'],
      },
    },
    {
      role: 'trainer',
      name: 'Trainerin Selin',
      lines: {
        pre: ['Aurelias Geister spüren normale Attacken nicht, und ihre Normal-Pukaris spüren keine Geister. Misch dein Team gut durch, dann merkt jeder mal was.'],
        post: ['Avens Liebling ist ein Funkolo, das brennt sogar nachts. Nimm Wasser, Erde oder Gestein, aber puste nicht, davon wird es größer.'],
        done: ['Im Nebelmoor hilft Elektro gegen alles, was nass ist, und nass ist dort alles. Du auch, also bitte nicht in der Pfütze jubeln.'],
      },
    },
    {
      role: 'familie',
      name: 'Familie Mondwald',
      lines: {
        pre: ['Wir frühstücken um Mitternacht und gehen mittags schlafen. Es klappt wunderbar, nur der Briefträger weint manchmal.'],
        post: ['Unsere Oma hat zum ersten Mal seit Jahren das Fernrohr aufgeklappt, um deinen Kampf zu sehen. Danach hat sie es zum Himmel gedreht, und keiner hat sie gestört.'],
        done: ['Oma sagt, eines der großen Lichter hat ihr zugezwinkert. Sie hat zurückgezwinkert und sich dann die Haare gemacht.'],
      },
    },
    {
      role: 'forscher',
      name: 'Professorin Novas Teleskop-Assistent Edo',
      lines: {
        pre: ['Ich putze das Teleskop, und die Professorin zählt. Einmal habe ich einen Fussel weggewischt, den hatte sie schon als Kometen gemeldet.'],
        post: ['Sie war schon bei neuntausend! Dann kam ich mit dem Tee herein, und nun sprechen wir nicht.'],
        done: ['Ich lerne auch Sternezählen, aber von hinten. Irgendwann treffen wir uns in der Mitte, die Professorin und ich.'],
      },
    },
  ],
  quests: [
    {
      id: 'q7_stars',
      title: 'Nachtlichter',
      giver: 'Professorin Nova',
      kind: 'dexCount',
      count: 30,
      desc: 'Ich habe siebentausend Sterne gezählt, aber kein einziges Pukari. Fang dreißig verschiedene Arten, dann habe ich zum Einschlafen auch mal etwas Weiches.',
      reward: { coins: 400, items: { sternball: 2 } },
    },
    {
      id: 'q7_lens',
      title: 'Die Linse',
      giver: 'Linsenschleifer Benedikt',
      kind: 'find',
      target: 'lostItem',
      desc: 'Mir ist die beste Linse meines Lebens aus der Hand gerollt, und ohne sie sehe ich nicht gut genug, um sie zu suchen. Sie muss bei der Sternwarte Lichtenau liegen.',
      reward: { coins: 250, items: { aetherperle: 2 } },
    },
  ],
}
