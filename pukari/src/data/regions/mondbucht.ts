/** Region 13: a bay in moonlight. */
import type { Region } from './region.ts'

/**
 * Holds the bay as one constant record: its look, its arena and champion, its residents' speech
 * and its two errands. There is no logic here, and the only import is type-only, so loading the
 * module pulls in nothing else at run time. The annotation lets the compiler check the closed
 * sets, such as biome and puzzle kind, and the fixed lengths, such as two types and three weather
 * slots. The texts follow the order of a visit: the pillars in the open, the arena's own puzzle,
 * Lio, then Selene, whose farewell sends the player on to the Sonnenhöhe.
 */
export const mondbucht: Region = {
  id: 13,
  name: 'Mondbucht',
  at: 'an der Mondbucht',
  of: 'von der Mondbucht',
  whole: 'die Mondbucht',
  town: 'Silberbucht',
  types: ['geist', 'wasser'],
  biome: 'bay-night',
  palette: {
    grass: 0x4a6f78,
    grass2: 0x648a92,
    dirt: 0xa9a8bc,
    rock: 0x5f6784,
    sky: [0x26305f, 0x9aa6d8],
    fog: 0x6f7cb2,
    water: 0x2c4f92,
    roof: 0x3c4a7a,
    wall: 0xe4e7f2,
    trim: 0x6a7398,
    accent: 0xe0e6ff,
  },
  weather: ['stars', 'clear', 'rain'],
  ambience: 'sea',
  music: 'moon',
  landmark: { kind: 'moonarch', name: 'Mondbogen' },
  professor: {
    title: 'Professorin Luna',
    name: 'Luna',
    focus: 'Ebbe, Flut und Langschläfer',
  },
  gym: {
    leader: 'Lio der Mondbucht',
    ace: 'funkli',
    level: 40,
    mechanic: 'order',
    theme: 'Gezeiten-Arena',
    of: 'der Gezeiten-Arena',
    intro:
      'Die Flut kommt in kleinen Schritten, erst einer, dann zwei, dann immer mehr. Zähl die Punkte auf den Säulen und geh mit ihr, nie gegen sie.',
    challenge:
      'Du bist mit der Flut gegangen, nie gegen sie. Mal sehen, ob du das auch kannst, wenn ich die Flut bin.',
    defeat:
      'Und nun ist Ebbe. Das Mond-Siegel liegt vor dir im Sand, heb es auf, bevor die nächste Welle es sich anders überlegt.',
  },
  champion: {
    name: 'Mondmeisterin Selene',
    ace: 'geisterchen',
    intro: 'Der Mond hat mir erzählt, dass du kommst. Er erzählt viel, er hat ja sonst niemanden.',
    defeat:
      'Der Mond wird wochenlang von nichts anderem reden als von dir. Geh nun auf die Sonnenhöhe und grüß die Sonne von ihm, die beiden verpassen sich immer.',
  },
  puzzle: {
    kind: 'runes',
    name: 'Mondphasen-Säulen',
    hint: 'Der Mond hat jeder Säule ein Zeichen an die Wand gemalt, und genau das möchte sie tragen. Dreh die Säulen, bis es passt, er hat die ganze Nacht Zeit.',
  },
  legend: 'mondhueter',
  cave: 'Mondhöhle',
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Bootsbauer Emil',
      lines: {
        pre: ['Ich baue ein Boot für eine Fahrt zum Mond. Bei Vollmond liegt er draußen auf dem Wasser, das sind höchstens zwei Stunden.'],
        post: ['Ich war draußen beim Mond, aber als ich ankam, war er ein Stück weiter. Morgen nehme ich mehr Brote mit.'],
        done: ['Dann bin ich einmal gar nicht gerudert, ich saß nur still im Boot. Da kam der Mond von allein heran.'],
      },
    },
    {
      role: 'kind',
      name: 'Ronja',
      lines: {
        pre: ['Ich hab eine Flaschenpost gefunden, da war ein Bild drin und ein Keks! Den Keks hab ich gegessen, der war ganz schön salzig.'],
        post: ['Ich schreib dem Malte gerade zurück, aber dafür brauch ich eine leere Flasche. Mein Bruder trinkt Limo, so schnell er kann.'],
        done: ['Meine Flaschenpost ist unterwegs! Falls du den Malte in Perlenhafen kennst, verrat nichts, er soll sich erschrecken.'],
      },
    },
    {
      role: 'haendler',
      name: 'Perlenhändlerin Marisol',
      lines: {
        pre: ['Jede Perle war früher ein Sandkorn, das genervt hat. Das sage ich auch immer meinem Sohn.'],
        post: ['Komm mal näher mit deinem Siegel, noch näher, ja, so. Siehst du, jetzt tun sogar die unechten so, als ob.'],
        done: ['Ich fädle sechzehn Perlen auf, für jedes Himmelslicht eine. Nachts hänge ich die Kette ans Fenster, falls eins mal Ersatz braucht.'],
      },
    },
    {
      role: 'reisender',
      name: 'Poet Lucian',
      lines: {
        pre: ['O Mond, du stiller, runder … Mond. Es ist noch nicht ganz fertig, aber der Anfang sitzt.'],
        post: ['Ich dichte gerade auf deinen Sieg: „Es rauschte das Meer, da unterlag Lio …“ Was reimt sich auf Lio, außer Trio, und ein Trio war es ja nicht.'],
        done: ['Endlich habe ich ein Gedicht, bei dem alle weinen müssen. Es heißt „Zwiebeln“.'],
      },
    },
    {
      role: 'trainer',
      name: 'Taucherin Ayla',
      lines: {
        pre: ['Lio hält sich eine Glutmähne, direkt am Meer, der hat Nerven. Für die nimmst du Wasser, und für seine Wasser-Pukaris nimmst du Elektro.'],
        post: ['Selenes Phantomfürst ist da und gleich wieder weg, wie meine Luft nach drei Minuten. Schick einen Geist hinterher, alles Normale geht mitten hindurch.'],
        done: ['Auf der Sonnenhöhe gibt es kaum Wasser, also bring welches mit, am besten eins mit Flossen. Gestein hilft da oben auch, aber es schwimmt so schlecht mit.'],
      },
    },
    {
      role: 'familie',
      name: 'Familie Silberstrand',
      lines: {
        pre: ['Bei Ebbe haben wir den größten Garten der Stadt, bei Flut den kleinsten. Unsere Gartenstühle sind vorsichtshalber Boote.'],
        post: ['Nachts hat jemand unsere Suppe gegessen, den Teller gespült und einen Zettel dagelassen: „Entschuldigung, sie roch so gut.“ Unterschrieben ist er mit einer Pfote.'],
        done: ['Die Flut hat uns einen fremden Tisch in den Garten gestellt, fertig gedeckt. Wir haben gegessen und abgewaschen, heute Nacht geht er zurück.'],
      },
    },
    {
      role: 'forscher',
      name: 'Professorin Lunas Gehilfe Theo',
      lines: {
        pre: ['Ich wecke die Professorin jeden Abend mit dem Muschelhorn. Dann wirft sie mit Pantoffeln, und ich bringe sie ihr ans Bett.'],
        post: ['Unser Gezeitenkalender stimmt wieder, die Professorin hatte ihn verkehrt herum aufgehängt. Die zwei Boote im Apfelbaum holen wir morgen.'],
        done: ['Einmal ist die Professorin zuerst aufgewacht und hat mich geweckt, mit dem Muschelhorn. Das mit den Pantoffeln verstehe ich jetzt.'],
      },
    },
  ],
  quests: [
    {
      id: 'q13_moon',
      title: 'Silberne Gezeiten',
      giver: 'Professorin Luna',
      kind: 'catchType',
      type: 'wasser',
      count: 4,
      desc: 'Mit jeder Flut kommen andere Wasser-Pukaris, und ich verschlafe regelmäßig die Hälfte. Fang vier verschiedene Arten, dann hole ich alles beim Frühstück nach.',
      reward: { coins: 450, items: { vitaltrank: 2 } },
    },
    {
      id: 'q13_pearl',
      title: 'Die verlorene Perle',
      giver: 'Perlenhändlerin Marisol',
      kind: 'find',
      target: 'lostItem',
      desc: 'Aus meiner schönsten Kette ist eine Perle gesprungen, und die anderen sehen seitdem so traurig aus. Beim Mondbogen habe ich sie noch klackern hören.',
      reward: { coins: 500, items: { sternsplitter: 1 } },
    },
  ],
}
