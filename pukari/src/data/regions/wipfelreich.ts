/** Region 10: a town at the foot of a tree so large that people live on it. */
import type { Region } from './region.ts'

/**
 * Quest ids start with `q` and the region's `id`, here `q10_`, which keeps them distinct from
 * those of other regions. `q10_nest` pays coins and a `keyItem` where `q10_hat` pays coins and
 * `items`, so neither of the latter two can be taken for granted. The "Professor" in Bastian's
 * name is intended although Linde's title is "Professorin": his `pre` line jokes about the short
 * spelling, and correcting it would spoil the joke. Leader and champion share the ace `bluetling`,
 * but just the gym entry states a level. The gym intro says lanterns affect neighbours all round
 * the crown, so its text assumes a closed ring.
 */
export const wipfelreich: Region = {
  id: 10,
  name: 'Wipfelreich',
  at: 'im Wipfelreich',
  of: 'vom Wipfelreich',
  whole: 'das Wipfelreich',
  town: 'Kronendorf',
  types: ['pflanze', 'flug'],
  biome: 'canopy',
  palette: {
    grass: 0x5fa048,
    grass2: 0x9cc65a,
    dirt: 0x94744c,
    rock: 0x7c7a5e,
    sky: [0x86cbe6, 0xf0f8d8],
    fog: 0xcfe6bc,
    water: 0x45a396,
    roof: 0x5b8a3a,
    wall: 0xd8b583,
    trim: 0x6b4a2c,
    accent: 0xd6f07a,
  },
  weather: ['clear', 'leaves', 'rain'],
  ambience: 'forest',
  music: 'canopy',
  landmark: { kind: 'bigtree', name: 'Weltenbaum' },
  professor: {
    title: 'Professorin Linde',
    name: 'Linde',
    focus: 'Baumkronen und wie man wieder herunterkommt',
  },
  gym: {
    leader: 'Taro vom Waldturm',
    ace: 'bluetling',
    level: 34,
    mechanic: 'switches',
    theme: 'Baumkronen-Arena',
    of: 'der Baumkronen-Arena',
    intro:
      'Zieh an einer Laterne, und ihre Nachbarn schaukeln mit, einmal rund um die Krone. Wenn alle leuchten, spring ich zu dir runter!',
    challenge:
      'Alle Laternen leuchten, also spring ich runter, wie versprochen. Uff! Das sah früher eleganter aus.',
    defeat:
      'Autsch, falscher Ast. Nimm das Wipfel-Siegel ruhig mit, ich bleib noch liegen, von hier unten sieht man auch mal was Neues.',
  },
  champion: {
    name: 'Wipfelmeister Fynn',
    ace: 'bluetling',
    intro:
      'Ich bin im Weltenbaum geboren und stand immer nur auf Holz, noch nie auf dem Boden. Er soll ziemlich hart sein, aber das sagt man von dir ja auch.',
    defeat:
      'Weißt du, jetzt will ich ihn doch mal kennenlernen, den Boden. In der Donnersteppe soll besonders viel davon herumliegen, schau ihn dir schon mal an.',
  },
  puzzle: {
    kind: 'crystals',
    name: 'Sonnenstrahlen der Krone',
    hint: 'Durch das Blätterdach fällt ein einziger Sonnenstrahl. Dreh die Spiegel, bis er beim Kristall ankommt.',
  },
  guild: 4,
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Brückenbauer Joris',
      lines: {
        pre: ['Über unseren Fluss will keiner, alle wollen auf den Weltenbaum. Also habe ich dort die Treppe gebaut, und sie wackelt nicht, sie tanzt.'],
        post: ['Als Taro verloren hat, sind alle auf dem obersten Balkon vom Weltenbaum gehüpft, im selben Takt. Ich bin in der Zeit um ein Jahr gealtert.'],
        done: ['Jetzt baue ich doch noch eine Brücke, und zwar zum Haus meiner Schwester. Wir reden seit neun Jahren nicht miteinander, aber sie hat auf ihrer Seite auch schon angefangen.'],
      },
    },
    {
      role: 'kind',
      name: 'Ella',
      lines: {
        pre: ['Woanders fallen die Äpfel vom Baum, bei uns fallen sie ins Dorf. Wer einen auf den Kopf kriegt, darf sich was wünschen.'],
        post: ['Taro hat gesagt, er fällt nie runter, und da hab ich „Buh“ gemacht. Er hängt noch.'],
        done: ['Ich hab dem Weltenbaum ins Ohr gesagt, dass du Champion bist. Bäume hören mit dem Astloch, das weiß doch jeder.'],
      },
    },
    {
      role: 'haendler',
      name: 'Saftverkäuferin Tamsin',
      lines: {
        pre: ['Apfel, Birne, Wipfelbeere! Der Krug kommt am Seil aus dem Weltenbaum herunter, und du legst die Münze hinein, aber bitte erst nach dem Trinken.'],
        post: ['Taro ertränkt seinen Kummer in Birnensaft. Er ist beim neunten Glas, und der Kummer kann anscheinend schwimmen.'],
        done: ['Mein Seil reicht jetzt bis in die Spitze vom Weltenbaum. Da saß jemand, der hatte noch nie Wipfelbeere getrunken, und seitdem lassen wir ihn herunter.'],
      },
    },
    {
      role: 'reisender',
      name: 'Vogelkundlerin Ines',
      lines: {
        pre: ['Heute früh saß auf dem zweiten Ast mein Pausenbrot. Ich habe es eine Stunde lang beobachtet, denn sonst sitzt dort ein Segelfalk.'],
        post: ['Alle Nester sind zurück, und ich habe jedes wiedererkannt. In einem war noch Glitzer, und die Bewohner haben sich bei mir beschwert.'],
        done: ['Dreißig Jahre lang habe ich Vögel beobachtet, und auf einmal beobachtet einer mich. Er macht sich sogar Notizen.'],
      },
    },
    {
      role: 'trainer',
      name: 'Kletterer Bruno',
      lines: {
        pre: ['Hier wächst alles oder es fliegt, und beides hasst Eis. Feuer geht auch, aber wir sitzen auf Holz, ja?'],
        post: ['Gegen Fynns Florakron wirkt Eis vierfach, ich habe es an den Fingern abgezählt. Festgehalten habe ich mich solange mit den Zähnen.'],
        done: ['In der Donnersteppe nimmst du Erde gegen die Blitze und Wasser gegen die Flammen. Mir wird dort immer schwindlig, weil es nichts zum Festhalten gibt.'],
      },
    },
    {
      role: 'familie',
      name: 'Familie Ast',
      lines: {
        pre: ['Unser Baby klettert, seit es auf der Welt ist. Laufen lernt es später, auf dem Weltenbaum kommt man damit sowieso nur bis zum Geländer.'],
        post: ['Am Seil hing ein Autogramm von dieser Selma, mit Kussmund und Parfüm. Das Baby hat es gegessen.'],
        done: ['Das Baby hat sein erstes Wort gesagt: „Runter!“ Wir sind entsetzt, aber wir packen schon mal den Picknickkorb.'],
      },
    },
    {
      role: 'forscher',
      name: 'Professor Lindes Gehilfe Bastian',
      lines: {
        pre: ['Auf meinem Namensschild steht „Professor“, dabei ist sie Professorin. Man bezahlt so ein Schild nach Buchstaben, und wir sparen auf eine Leiter.'],
        post: ['Die Leiter ist da, aber sie reicht nur bis zum ersten Ast. Jetzt sparen wir auf einen kleineren Baum.'],
        done: ['Die Professorin hat mir selbst ein neues Schild geschnitzt, mit allen Buchstaben. Ich trage es innen in der Jacke, damit es keinen Kratzer bekommt.'],
      },
    },
  ],
  quests: [
    {
      id: 'q10_nest',
      title: 'Nester im Weltenbaum',
      giver: 'Vogelkundlerin Ines',
      kind: 'catchType',
      type: 'pflanze',
      count: 3,
      desc: 'Die Nester im Weltenbaum polstern sich nicht von allein, das machen Pflanzen-Pukaris. Fang drei verschiedene Arten, dann frage ich sie, welches Kissen von wem ist.',
      reward: { coins: 350, keyItem: 'kletterhaken' },
    },
    {
      id: 'q10_hat',
      title: 'Ellas Hut',
      giver: 'Ella',
      kind: 'find',
      target: 'lostItem',
      desc: 'Mein Hut ist vom Weltenbaum gesegelt, und zwar von ganz, ganz oben! Er liegt bestimmt noch unten am Stamm, aber allein darf ich da erst hin, wenn ich groß bin.',
      reward: { coins: 300, items: { superball: 5 } },
    },
  ],
}
