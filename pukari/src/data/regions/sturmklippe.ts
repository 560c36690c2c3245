/** Region 5: cliffs in the wind. */
import type { Region } from './region.ts'

/**
 * `villageQuest` and the `legacyKey` of `q5_liv` hold the same string, `Winddorf`, so change them
 * together or not at all. That quest's reward has no `coins`, so code paying out rewards must cope
 * with a missing amount. NPC lines follow progress: `post` texts speak of Jette as beaten while
 * Arno still gives tips against Arvid, and his `done` text already advises on the Glutland.
 * Arvid's `defeat` points there too, so moving this region in the journey means rewriting those
 * lines. Arno's hints also depend on the aces and their types, and go stale if either changes.
 */
export const sturmklippe: Region = {
  id: 5,
  name: 'Sturmklippe',
  at: 'an der Sturmklippe',
  of: 'von der Sturmklippe',
  whole: 'die Sturmklippe',
  town: 'Windwacht',
  types: ['flug', 'elektro'],
  biome: 'cliffs',
  palette: {
    grass: 0x7d9c6a,
    grass2: 0xa5b684,
    dirt: 0xa3957c,
    rock: 0x7f868c,
    sky: [0x6d9cc6, 0xdfe9f0],
    fog: 0xc4d3dd,
    water: 0x35719a,
    roof: 0x4f6478,
    wall: 0xd9dbd6,
    trim: 0x46525c,
    accent: 0x9fd7ff,
  },
  weather: ['wind', 'storm', 'clear'],
  ambience: 'wind',
  music: 'storm',
  landmark: { kind: 'windtower', name: 'Windwacht-Turm' },
  professor: {
    title: 'Professorin Aeris',
    name: 'Aeris',
    focus: 'Wind! Und was er schon alles mitgenommen hat',
  },
  gym: {
    leader: 'Jette vom Team Funke',
    ace: 'knister',
    level: 21,
    mechanic: 'switches',
    theme: 'Windkanal-Arena',
    of: 'der Windkanal-Arena',
    intro:
      'Jeder Hebel im Windkanal schaltet auch die Lampen links und rechts von sich. Leuchten alle, puste ich dich persönlich um!',
    challenge: 'Alle Lampen leuchten? Versprochen ist versprochen: Jetzt puste ich dich persönlich um!',
    defeat: 'Umgepustet, und zwar ich! Halt das Sturm-Siegel gut fest, das letzte liegt im Meer.',
  },
  champion: {
    name: 'Sturmmeister Arvid',
    ace: 'flatterling',
    intro: 'In diesem Steinkreis hat noch niemand seinen Hut behalten. Ich hatte einmal vierzig.',
    defeat:
      'Du stehst ja immer noch da, sogar mit Frisur! Im Glutland weht kein Lüftchen, da wirst du mich vermissen.',
  },
  puzzle: {
    kind: 'crystals',
    name: 'Spiegel der Windwacht',
    hint: 'Der Wind hat die Spiegel verdreht, und das Licht scheint ins Leere. Dreh sie zurück, bis der Strahl den Kristall trifft.',
  },
  villageQuest: 'Winddorf',
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Seilerin Kaja',
      lines: {
        pre: ['In Windwacht binden wir alles fest: Stühle, Hühner, Gäste. Die Gäste merken es meistens erst beim Aufstehen.'],
        post: ['Aus den fremden Seilen von der Klippe knüpfe ich Schaukeln. Die Knoten darin waren eine Frechheit.'],
        done: ['Ein Seil ist nichts als ein Haufen dünner Fäden, die sich aneinander festhalten. Ich musste an dein Team denken.'],
      },
    },
    {
      role: 'kind',
      name: 'Benno',
      lines: {
        pre: ['Wenn ich hochspringe, komm ich woanders runter! Ich war heute schon zweimal beim Bäcker und wollte gar nicht.'],
        post: ['Ich hab geübt, wie du zu gewinnen. Erst guckt man ernst, dann reißt man die Arme hoch, und dann ist die Mütze weg.'],
        done: ['Der Wind hat noch nie frei gehabt, nicht mal am Geburtstag. Ich hab ihm die Tür aufgemacht, damit er sich mal hinsetzen kann, und jetzt ist der Tisch im Garten.'],
      },
    },
    {
      role: 'haendler',
      name: 'Krämer Wendel',
      lines: {
        pre: ['Schirme führe ich nicht mehr. Ich hatte hundert Stück, dann kam eine Bö, und jetzt hat sie das Glutland.'],
        post: ['Ich verkaufe nur noch schwere Sachen: Ambosse, Bratpfannen und den Kuchen meiner Schwester.'],
        done: ['Wenn du im Glutland an hundert Schirmen vorbeikommst, dann schau bitte nach einem roten. Der war nicht zum Verkaufen, der war von meinem Vater.'],
      },
    },
    {
      role: 'reisender',
      name: 'Pilotin Liv',
      lines: {
        pre: ['Landen ist leicht, das erledigt die Erde ganz von allein. Oben bleiben, das ist der Beruf.'],
        post: ['Ich habe von oben gesehen, wie du aus der Arena kamst: ein kleiner Punkt, der hüpft. Da habe ich mit den Flügeln gewackelt.'],
        done: ['Irgendwann fliege ich bis Himmelskrone, wo die Wolken so dick sind, dass man darauf parken kann. Wer zuerst oben ist, hält einen Fensterplatz frei, abgemacht?'],
      },
    },
    {
      role: 'trainer',
      name: 'Gleitflieger Arno',
      lines: {
        pre: ['Jettes Knistrion lässt jede Erdattacke unter sich durchrauschen und lacht. Bei Gestein und Eis lacht es nicht mehr.'],
        post: ['Arvids Segelfalk ist schneller weg als meine Mütze. Elektro holt ihn herunter, mich leider auch, also warte bitte, bis ich gelandet bin.'],
        done: ['Im Glutland löscht Wasser fast alles, was dich angreift. Gleiten kann man dort wunderbar, die Luft ist warm, nur das Landen will gut überlegt sein.'],
      },
    },
    {
      role: 'familie',
      name: 'Leuchtwärter Brandt',
      lines: {
        pre: ['Meine Frau hat immer gesagt: Das Licht muss brennen, auch wenn keiner kommt. Seit sie nicht mehr da ist, brennt es für sie mit.'],
        post: ['Nachts kam ein Ballon auf uns zu, hat mein Licht gesehen und ist umgekehrt. Dabei hatte ich nur Öl nachgefüllt.'],
        done: ['Ich lasse das Licht heute eine Stunde länger an, damit du gut nach Norden findest. Meine Frau hätte gesagt: zwei.'],
      },
    },
    {
      role: 'forscher',
      name: 'Meteorologe Kurt',
      lines: {
        pre: ['Morgen wird es windig. Das sage ich seit elf Jahren, und ich habe mich noch nie geirrt.'],
        post: ['Für heute hatte ich Wind angekündigt und einen Sieg für Jette. Das war mein erster Fehler, und er steht am Ortsschild.'],
        done: ['Heute früh war es drei Sekunden lang windstill. Alle sind umgefallen.'],
      },
    },
  ],
  quests: [
    {
      id: 'q5_liv',
      title: 'Über den Hügeln',
      giver: 'Pilotin Liv',
      kind: 'catchType',
      type: 'flug',
      count: 2,
      legacyKey: 'Winddorf',
      desc: 'Ich fliege jeden Tag dieselbe Strecke und winke immer denselben Wolken. Fang zwei verschiedene Flug-Pukaris, dann habe ich da oben endlich Gesellschaft.',
      reward: { items: { pukariball: 8, trank: 4 } },
    },
    {
      id: 'q5_kite',
      title: 'Bennos Drachen',
      giver: 'Benno',
      kind: 'find',
      target: 'lostItem',
      desc: 'Mein Drachen ist abgehauen, dabei hab ich ihm extra ein nettes Gesicht gemalt! Er ist zum Windwacht-Turm geflogen, und da darf ich nicht allein hin.',
      reward: { coins: 220, items: { supertrank: 2 } },
    },
  ],
}
