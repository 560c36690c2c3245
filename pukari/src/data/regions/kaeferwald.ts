/** Region 4: a forest of beetles and giant mushrooms. */
import type { Region } from './region.ts'

/**
 * Defines Käferwald, whose name is stored in several German forms because the article changes with
 * the case: `at` gives "im Käferwald", `of` gives "vom Käferwald" and `whole` gives the accusative
 * "den Käferwald", so text cannot be built from `name` alone. `q4_carving` sets `thing` because
 * its title is a sentence, "Ole verliert ein Messer", and does not name the knife as an item.
 * Speech is held in arrays per stage, even for one line; Finja has two under `pre`. Bork's quest
 * uses his `professor.title` as `giver`, and its `type` of 'flug' is also one of the region's
 * `types`.
 */
export const kaeferwald: Region = {
  id: 4,
  name: 'Käferwald',
  at: 'im Käferwald',
  of: 'vom Käferwald',
  whole: 'den Käferwald',
  town: 'Waldsaum',
  types: ['pflanze', 'flug'],
  biome: 'forest',
  palette: {
    grass: 0x4c8a45,
    grass2: 0x79a84e,
    dirt: 0x86684a,
    rock: 0x6f7466,
    sky: [0x7fb8c9, 0xdcefdc],
    fog: 0xb4d0b4,
    water: 0x3f8a8c,
    roof: 0x6b4a30,
    wall: 0xc8a678,
    trim: 0x4a3524,
    accent: 0xb6e05a,
  },
  weather: ['clear', 'rain', 'fog'],
  ambience: 'forest',
  music: 'forest',
  landmark: { kind: 'mushrooms', name: 'Riesenpilzlichtung' },
  professor: {
    title: 'Professor Bork',
    name: 'Bork',
    focus: 'Nester. Und Ruhe',
  },
  gym: {
    leader: 'Forscher Nilo',
    ace: 'kaeferli',
    level: 19,
    mechanic: 'maze',
    theme: 'Heckenlabyrinth',
    of: 'des Heckenlabyrinths',
    intro:
      'Folge im Heckenlabyrinth den leuchtenden Blättern, die kennen den Weg. Ich bin einmal den Käfern gefolgt, das hat zwei Tage gedauert und war herrlich!',
    challenge:
      'Da bist du ja, und ganz ohne zwei Tage Umweg! Warte, ich setze nur noch schnell den Käfer ab.',
    defeat:
      'Notiz an mich: Verlieren kribbelt in den Ohren. Ich tausche das Wald-Siegel gegen einen Abdruck deiner Schuhsohlen, einverstanden?',
  },
  champion: {
    name: 'Waldmeister Hagen',
    ace: 'kaeferli',
    intro:
      'Die Ahnen in den Pfählen haben ihre guten Gesichter aufgesetzt. Zeig ihnen etwas, sie haben seit hundert Jahren nicht gelacht.',
    defeat:
      'Hörst du das Knarzen in den Pfählen? So klatschen die Ahnen, und jetzt ab mit dir zur Sturmklippe, bevor sie eine Zugabe wollen.',
  },
  puzzle: {
    kind: 'maze',
    name: 'Wurzelpfad',
    hint: 'Zwischen den Wurzeln führt nur ein Weg ans Ziel. Wo er sich gabelt, glimmt auf der richtigen Seite ein Blatt.',
  },
  cave: 'Flüsterhöhle',
  guild: 1,
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Holzschnitzer Ole',
      lines: {
        pre: ['Ich schnitze nur heraus, was schon im Holz steckt. Bisher war es jedes Mal ein Löffel.'],
        post: ['Endlich steckte mal ein Siegel im Holz, ganz rund und mit Blättern! Dann musste ich niesen, und nun ist es ein Löffel.'],
        done: ['Für dich habe ich mir etwas ganz Besonderes vorgenommen, drei Nächte lang. Man kann Suppe damit essen.'],
      },
    },
    {
      role: 'kind',
      name: 'Finja',
      lines: {
        pre: [
          'Ich bin gar nicht Finja, ich bin ein Käferli und wohne unter dem Küchentisch. Nicht weitersagen.',
          'Wenn es regnet, ziehen Käferlis um und nehmen ihre Möbel mit. Ich hab zwei Kiesel und eine Feder, mehr braucht man nicht.',
        ],
        post: ['Du darfst mit unter meinen Tisch. Wer das Wald-Siegel hat, muss nicht mal die Schuhe ausziehen.'],
        done: ['Heute bin ich wieder Finja, weil es Pfannkuchen gibt. Käferlis kriegen keine.'],
      },
    },
    {
      role: 'haendler',
      name: 'Kräuterfrau Wilma',
      lines: {
        pre: ['Gegen Husten hilft Salbei, gegen Kummer hilft Salbei, und gegen Salbei hilft nichts. Ich habe leider sehr viel davon.'],
        post: ['Nilo besiegt und keine einzige Schramme? Reib dich trotzdem ein, mit Salbei, der muss weg.'],
        done: ['Zu so einem Sieg gehört ein Kranz, und ich habe dir einen gebunden. Dreimal darfst du raten, woraus.'],
      },
    },
    {
      role: 'reisender',
      name: 'Pilzsammler Gustav',
      lines: {
        pre: ['Einen Pilz pflückt man erst, wenn man ihn gegrüßt hat und er nicht zurückgrüßt. Gestern hat einer den Hut gehoben.'],
        post: ['Ich bin dem Pilzkönig begegnet, er saß auf einem Baumstumpf und schnarchte. Ich habe mich verbeugt und bin rückwärts gegangen, bis in den Bach.'],
        done: ['Mein Korb ist seit drei Wochen leer, dafür bin ich inzwischen mit jedem Pilz per Du. Meine Frau sagt, davon wird man nicht satt, aber sie fragt jeden Abend, wie es ihnen geht.'],
      },
    },
    {
      role: 'trainer',
      name: 'Käfersammler Timo',
      lines: {
        pre: ['Nilos Käferon hat sich Steine auf den Panzer geklebt, da richtet nicht mal Feuer viel aus. Nimm Eis, das kriecht in jede Ritze.'],
        post: ['Hagen hat auch ein Käferon, und er glaubt, ich wüsste nicht, von wem er sich das abgeguckt hat. Also: Eis, und schönen Gruß von mir.'],
        done: ['An der Sturmklippe hat fast alles Flügel, da saust Erde drunter durch. Wirf lieber mit Gestein, und halt deine Mütze fest.'],
      },
    },
    {
      role: 'familie',
      name: 'Förstersfamilie Eich',
      lines: {
        pre: ['Abends zählen wir die Bäume durch, bevor wir das Licht ausmachen. Manchmal fehlt einer, der kommt dann spät und raschelt.'],
        post: ['Die Nester sind wieder bewohnt! Sie sind um fünf Uhr früh eingezogen, alle gleichzeitig, und jeder hat erzählt, wo er war.'],
        done: ['Beim Durchzählen haben alle Bäume geantwortet, jeder einzelne. Wir haben das Licht trotzdem angelassen, falls noch jemand nach Hause möchte.'],
      },
    },
    {
      role: 'forscher',
      name: 'Assistentin Lu',
      lines: {
        pre: ['Professor Bork hat heute schon vier Wörter gesagt. Das fünfte kommt meistens gegen Abend.'],
        post: ['Als der Professor von deinem Sieg hörte, hat er „Hm!“ gesagt, mit Ausrufezeichen. Das letzte Mal war bei einem Kometen.'],
        done: ['Der Professor hat einen ganzen Satz über dich gesagt, mit Komma! Ich habe ihn einrahmen lassen, den Satz.'],
      },
    },
  ],
  quests: [
    {
      id: 'q4_wings',
      title: 'Flügel im Blätterdach',
      giver: 'Professor Bork',
      kind: 'catchType',
      type: 'flug',
      count: 2,
      desc: 'Elf Nester, und ich weiß nicht, wer wo wohnt. Fang zwei Arten Flug-Pukaris.',
      reward: { coins: 240, items: { superball: 4 } },
    },
    {
      id: 'q4_carving',
      title: 'Ole verliert ein Messer',
      giver: 'Holzschnitzer Ole',
      kind: 'find',
      thing: 'Oles Schnitzmesser',
      target: 'lostItem',
      desc: 'Jeden Dienstag verliere ich mein Schnitzmesser, und gestern war leider Dienstag. Meistens liegt es bei der Riesenpilzlichtung, da kann ich so gut nachdenken.',
      reward: { coins: 200, items: { heilkraut: 3 } },
    },
  ],
}
