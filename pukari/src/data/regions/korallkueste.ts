/** Region 1: a coast with a lighthouse. */
import type { Region } from './region.ts'

/**
 * Sets up Korallküste, where the hints must agree with the mechanic they explain: `order` is
 * described by Perla as going from the smallest heap of pearls to the largest, with a restart for
 * whoever jumps ahead, and `switches` as sluices that move their neighbours too. Do not assume a
 * `giver` can be found among `npcs`: "Fischerin Nele" is neither there nor the professor, and her
 * quest shares "Korallendorf" between `legacyKey` and `villageQuest`. Her reward holds only items
 * while the flag quest adds coins, so code reading `reward` must cope with absent `coins`. The
 * flag's `desc` repeats the landmark name.
 */
export const korallkueste: Region = {
  id: 1,
  name: 'Korallküste',
  at: 'an der Korallküste',
  of: 'von der Korallküste',
  whole: 'die Korallküste',
  town: 'Perlenhafen',
  types: ['wasser', 'flug'],
  biome: 'coast',
  palette: {
    grass: 0x86bf6a,
    grass2: 0xb7d98a,
    dirt: 0xe8d3a2,
    rock: 0x9aa3a0,
    sky: [0x5fb8ee, 0xe9f8ff],
    fog: 0xc9e9f4,
    water: 0x2f9fc9,
    roof: 0x3d7fb5,
    wall: 0xf7f0e0,
    trim: 0x5b7f99,
    accent: 0xff8f7a,
  },
  weather: ['clear', 'clear', 'wind'],
  ambience: 'sea',
  music: 'coast',
  landmark: { kind: 'lighthouse', name: 'Leuchtturm Perlenlicht' },
  professor: {
    title: 'Professorin Marea',
    name: 'Marea',
    focus: 'Meeresrauschen und alle, die darin wohnen',
  },
  gym: {
    leader: 'Perla',
    ace: 'quappi',
    level: 11,
    mechanic: 'order',
    theme: 'Muschel-Arena',
    of: 'der Muschel-Arena',
    intro:
      'Zähl die Perlen auf meinen Muschelsäulen und geh vom kleinsten Häufchen zum größten. Wer drängelt, fängt von vorn an, und das gilt bei mir auch im Kampf!',
    challenge:
      'Alle Perlen gezählt, und keine fehlt? Dann darfst du jetzt ins tiefe Wasser. Aber nicht drängeln!',
    defeat:
      'Erst kam die Welle, dann kamst du, dann kam lange nichts. Hier ist das Wellen-Siegel, du bist an der Reihe.',
  },
  champion: {
    name: 'Kapitän Marek',
    ace: 'quappi',
    intro:
      'An Deck gilt mein Wort, und mein Wort heißt: Angriff! Dass dieses Deck noch nie gefahren ist, tut nichts zur Sache.',
    defeat:
      'Der Kapitän geht zuletzt von Bord, also bitte nach dir. Kurs Nord, auf das Funkenfeld zu, und fass dort keine Türklinken an!',
  },
  puzzle: {
    kind: 'switches',
    name: 'Gezeitenschleusen',
    hint: 'Jede Schleuse zieht ihre Nachbarinnen mit, auf oder zu. Wenn überall die Lampen leuchten, kommt die Flut durch.',
  },
  villageQuest: 'Korallendorf',
  legend: 'tiefenlied',
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Netzflickerin Ylva',
      lines: {
        pre: [
          'Ein Netz besteht aus Löchern, und ich werde dafür bezahlt, sie zu reparieren. Erklär das mal einem Kind.',
          'Neulich wollte ein Fremder dreihundert Netze, alle in Violett. Ich habe gefragt, wofür, da hatte er es plötzlich eilig.',
        ],
        post: ['Perla zählt schon wieder ihre Perlen, das macht sie immer, wenn sie verloren hat. Es sind jedes Mal gleich viele, und das tröstet sie.'],
        done: ['Kapitän Marek hat ein Netz bestellt, in das er sich hineinlegen kann. Eine Hängematte, wenn du mich fragst, aber er nennt es Rettungsgerät.'],
      },
    },
    {
      role: 'kind',
      name: 'Malte',
      lines: {
        pre: ['Ich hab eine Flaschenpost losgeschickt, mit einem Bild und einem Keks. Das ist schon zwei Wackelzähne her.'],
        post: ['Ich hab dir beim Kämpfen zugeguckt, durchs Schlüsselloch! Am spannendsten war die Stelle, wo ich niesen musste.'],
        done: ['Wenn du irgendwo am Meer jemanden triffst, der meinen Keks gegessen hat: Ich heiße Malte, und wir haben noch mehr.'],
      },
    },
    {
      role: 'haendler',
      name: 'Fischhändler Bo',
      lines: {
        pre: ['Frischer Fisch, frischer Fisch! Das rufe ich nur aus Gewohnheit, ich verkaufe Seetang, die Fische sind meine Freunde.'],
        post: ['Wer das Wellen-Siegel hat, bekommt den Seetang zum halben Preis. Alle anderen übrigens auch, den will ja keiner.'],
        done: ['Ich habe ein Gericht nach dir benannt: Seetang, aber mit Schwung. Ein Gast hat es sogar aufgegessen!'],
      },
    },
    {
      role: 'reisender',
      name: 'Seglerin Inka',
      lines: {
        pre: ['Wenn nachts etwas singt, weit draußen, dann hör zu. Meine Mutter hat dieses Lied einmal mitten durch einen Sturm nach Hause gebracht.'],
        post: ['Der Schrein hinter der Muschel-Arena ist älter als der Hafen. Wer darin schläft, wacht nur für Leute auf, die den Champion besiegt haben.'],
        done: ['Du darfst jetzt am Schrein rufen, aber lass dir Zeit damit. Was da antwortet, ist uralt und sehr stark, und man bekommt schon beim ersten Ton weiche Knie.'],
      },
    },
    {
      role: 'trainer',
      name: 'Schwimmer Tobi',
      lines: {
        pre: ['Perlas Pukaris sind nass oder haben Flügel, und gegen beides hilft Elektro. Du selbst solltest vorher aus dem Wasser steigen.'],
        post: ['Marek kämpft mit demselben Wasser wie Perla, nur lauter. Nimm wieder Elektro und, wenn du hast, etwas Grünes.'],
        done: ['Im Funkenfeld brauchst du Erde, da läuft der Strom einfach hinein und kommt nicht wieder. Schwimmen kann man dort leider nicht, ich habe es versucht, es ist eine Wiese.'],
      },
    },
    {
      role: 'familie',
      name: 'Oma Hedda',
      lines: {
        pre: ['Mein Enkel Kalle wohnt oben im Frosttal, dem stricke ich Fäustlinge. Einen verliert er immer, deshalb stricke ich drei.'],
        post: ['Ich habe dir die Daumen gedrückt, in Fäustlingen. So halten sie länger.'],
        done: ['So weit in den Norden willst du? Dann grüß mir den Kalle und setz eine Mütze auf, ich merke das bis hierher.'],
      },
    },
    {
      role: 'forscher',
      name: 'Biologe Erik',
      lines: {
        pre: ['Ich zähle Kaulchen, aber bei hundert fangen sie an zu singen, und dann höre ich lieber zu. Der Bericht ist seit April fällig.'],
        post: ['Seit du gewonnen hast, schwimmen die Kaulchen im Kreis, alle rechtsherum. Wir Fachleute nennen das eine Party.'],
        done: ['Fertig, es sind genau einhundertzwölf Kaulchen! Moment, da kommt noch eins, das hat verschlafen.'],
      },
    },
  ],
  quests: [
    {
      id: 'q1_nele',
      title: 'Geschichten des Meeres',
      giver: 'Fischerin Nele',
      kind: 'catchType',
      type: 'wasser',
      count: 2,
      legacyKey: 'Korallendorf',
      desc: 'Jedes Wasser-Pukari kennt eine andere Geschichte, und meine hat hier jeder schon dreimal gehört. Fang zwei verschiedene Arten und lass sie am Hafen ein bisschen plaudern.',
      reward: { items: { pukariball: 8, trank: 4 } },
    },
    {
      id: 'q1_flag',
      title: 'Die Signalflagge',
      giver: 'Netzflickerin Ylva',
      kind: 'find',
      target: 'lostItem',
      desc: 'Der Wind hat mir die Signalflagge vom Mast gepflückt, und jetzt winken wir den Schiffen mit einer Tischdecke. Gelandet ist sie beim Leuchtturm Perlenlicht.',
      reward: { coins: 200, items: { superball: 3 } },
    },
  ],
}
