/** Region 2: plains full of wind wheels. */
import type { Region } from './region.ts'

export const funkenfeld: Region = {
  id: 2,
  name: 'Funkenfeld',
  at: 'im Funkenfeld',
  of: 'vom Funkenfeld',
  whole: 'das Funkenfeld',
  town: 'Voltheim',
  types: ['elektro', 'normal'],
  biome: 'plains',
  palette: {
    grass: 0xa3b855,
    grass2: 0xd0cf6c,
    dirt: 0xc2a06a,
    rock: 0x8f8b7c,
    sky: [0x79b6e6, 0xf6f2d8],
    fog: 0xe3e6cf,
    water: 0x4f9fc4,
    roof: 0x4b5b8f,
    wall: 0xf1e7cb,
    trim: 0x6a5a48,
    accent: 0xffe14d,
  },
  weather: ['clear', 'storm', 'clear'],
  ambience: 'wind',
  music: 'spark',
  landmark: { kind: 'windmills', name: 'Windradfeld' },
  professor: {
    title: 'Professor Volt',
    name: 'Volt',
    focus: 'alles, was knistert, und Erste Hilfe danach',
  },
  gym: {
    leader: 'Käpt’n Watt',
    ace: 'blitzi',
    level: 14,
    mechanic: 'switches',
    theme: 'Generator-Arena',
    of: 'der Generator-Arena',
    intro:
      'Ahoi im Maschinenraum! Jeder Schalter am Generator weckt auch seine Nachbarn, und erst wenn alle Lampen brennen, heißt es: volle Kraft voraus.',
    challenge:
      'Alle Lampen brennen, der Generator schnurrt. Volle Kraft voraus, und wer zuerst flackert, hat verloren!',
    defeat:
      'Sicherung raus, Licht aus, Ruhe im Schiff. Das Funken-Siegel ist das, was da noch leuchtet, nimm es mit.',
  },
  champion: {
    name: 'Donnerfürstin Edda',
    ace: 'blitzor',
    intro: 'Man verneigt sich vor Uns, schon weil die Leitungen hier so tief hängen. Nun denn: Es donnere!',
    defeat:
      'Wir sind geschlagen, und Unsere Frisur ist es auch. Zieh in den Blütenhain, Wir erlauben es, und tritt dort leise auf.',
  },
  puzzle: {
    kind: 'plates',
    name: 'Transformator-Platten',
    hint: 'Strom gibt es erst, wenn auf jeder leuchtenden Platte ein Felsblock liegt. Die Blöcke lassen sich schieben, aber nicht ziehen, da sind sie eigen.',
  },
  guild: 0,
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Elektrikerin Sanne',
      lines: {
        pre: ['Was summt, wird nicht angefasst. Was schnurrt, wird gestreichelt, auch wenn es Funken gibt.'],
        post: ['Als du gegen Käpt’n Watt gewonnen hast, war in ganz Voltheim der Strom weg. Wir haben im Dunkeln gestanden und geklatscht.'],
        done: ['Die Laterne vor meinem Haus flackert, seit du darunter durchgegangen bist. Ich habe alles geprüft, sie ist nur stolz.'],
      },
    },
    {
      role: 'kind',
      name: 'Lotte',
      lines: {
        pre: ['Wenn ich meinen Pulli ganz schnell ausziehe, kommt ein Blitz raus. Heute hatte ich schon neun Pullis an.'],
        post: ['Käpt’n Watt hat gesagt, mit acht darf ich auf den großen Knopf drücken. Ich bin sieben und drei Viertel und steh schon mal in der Schlange.'],
        done: ['Guck mal, meine Haare stehen hoch, ganz ohne Pulli! Professor Volt sagt, das ist Begeisterung, da kann man nichts machen.'],
      },
    },
    {
      role: 'haendler',
      name: 'Kioskbesitzer Ralf',
      lines: {
        pre: ['Die Zeitung ist von gestern, die Limo ist warm, die Batterien sind leer. Aber der Kiosk hat auf.'],
        post: ['Du stehst in der Zeitung: „Jemand besiegt Käpt’n Watt“. Auf dem Foto sieht man deinen linken Schuh.'],
        done: ['Titelseite, mit beiden Schuhen! Ich habe dir eine zurückgelegt, die kostet nichts, und das ist hier noch nie vorgekommen.'],
      },
    },
    {
      role: 'reisender',
      name: 'Fotograf Milo',
      lines: {
        pre: ['Ich will einen Blitz fotografieren. Bisher besitze ich zweihundert Bilder vom Himmel kurz danach.'],
        post: ['Stell dich mal mit dem Siegel dahin, Kinn hoch, Blick in die Ferne! Sehr schön, und morgen lege ich auch einen Film ein.'],
        done: ['Da ist er, der Blitz, und ganz scharf! Er schlägt gerade in Eddas Frisur ein, und sie guckt, als hätte sie ihn bestellt.'],
      },
    },
    {
      role: 'trainer',
      name: 'Trainerin Mel',
      lines: {
        pre: ['Strom tut Erde überhaupt nichts, null Komma null. Nimm also ein Erde-Pukari mit zu Käpt’n Watt, und nimm Ersatzsocken mit, meine haben gequalmt.'],
        post: ['Edda hat ein Zuckoran, und das ist schneller, als man „Zuckoran“ sagen kann. Du musst also nicht schneller sein, nur erdiger.'],
        done: ['Im Blütenhain wohnen Geister, durch die gehen normale Attacken einfach hindurch. Schick einen Geist hin, die nehmen sich gegenseitig ernst.'],
      },
    },
    {
      role: 'familie',
      name: 'Familie Ohm',
      lines: {
        pre: ['Bei uns Ohms gibt es keinen Streit, nur Widerstand. Das war der Familienwitz, bitte lach, Opa wartet.'],
        post: ['Wir haben deinen Sieg nachgerechnet: Mut mal Übung, geteilt durch Angst. Opa hat die Formel auf ein Kissen gestickt.'],
        done: ['Opa hat einen neuen Witz, nur für dich: „Treffen sich zwei Kabel …“ Weiter ist er noch nie gekommen, er muss immer so lachen.'],
      },
    },
    {
      role: 'forscher',
      name: 'Ingenieur Paul',
      lines: {
        pre: ['Windrad drei dreht sich schneller als die anderen, und zwar mit Absicht. Ich habe ihm einen Brief geschrieben.'],
        post: ['Seit die Fanggeräte weg sind, haben wir Strom für zwei Städte. Es gibt hier aber nur eine, also lassen alle das Badezimmerlicht an.'],
        done: ['Windrad drei hat geantwortet, glaube ich. Es hat angehalten, genickt und dreht sich seitdem wie die anderen, nur etwas fröhlicher.'],
      },
    },
  ],
  quests: [
    {
      id: 'q2_sparks',
      title: 'Leuchtende Felder',
      giver: 'Elektrikerin Sanne',
      kind: 'catchType',
      type: 'elektro',
      count: 2,
      desc: 'Früher haben die Felder abends geleuchtet, weil überall Elektro-Pukaris spielten. Fang zwei verschiedene Arten, dann trauen sich die anderen auch wieder heraus.',
      reward: { coins: 220, items: { heilkraut: 3 } },
    },
    {
      id: 'q2_cable',
      title: 'Das verlorene Kabel',
      giver: 'Ingenieur Paul',
      kind: 'find',
      target: 'lostItem',
      desc: 'Mir fehlen vier Meter Kabel, und Kabel laufen nicht weg, außer hier vielleicht. Zuletzt lagen sie im Windradfeld.',
      reward: { coins: 180, items: { angriffsplus: 2 } },
    },
  ],
}
