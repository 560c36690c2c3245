/** Region 0: the green valley in which the journey begins. */
import type { Region } from './region.ts'

/**
 * Describes the starting valley as plain data, from colours and weather to speech and errands,
 * with nothing computed and no run-time import. The region's flow is spread over its texts: the
 * millstone runes open the arena, blocks pushed onto plates lead to Fiete, and his seal moves the
 * residents from their first lines to their second. Beating Lin moves them to their last, and her
 * farewell points through the north gate to the Korallküste. Two fields also tie the valley to the
 * classic edition, so that old progress can count here.
 */
export const moostal: Region = {
  id: 0,
  name: 'Moostal',
  at: 'im Moostal',
  of: 'vom Moostal',
  whole: 'das Moostal',
  town: 'Sonnenhain',
  types: ['pflanze', 'normal'],
  biome: 'valley',
  palette: {
    grass: 0x6fb35a,
    grass2: 0x9ccc65,
    dirt: 0xc9a66b,
    rock: 0x8d8f7a,
    sky: [0x7fc4ec, 0xe7f6ff],
    fog: 0xcfeaf2,
    water: 0x4aa6c9,
    roof: 0xd8664e,
    wall: 0xf3e3c3,
    trim: 0x8a5a3c,
    accent: 0xf5cd77,
  },
  weather: ['clear', 'clear', 'rain'],
  ambience: 'birds',
  music: 'moss',
  landmark: { kind: 'mill', name: 'Alte Wassermühle' },
  professor: {
    title: 'Professor Ulme',
    name: 'Ulme',
    focus: 'Freundschaft und Frühstück',
  },
  gym: {
    leader: 'Fels-Fiete',
    ace: 'felsling',
    level: 8,
    mechanic: 'plates',
    theme: 'Moosgarten-Arena',
    of: 'der Moosgarten-Arena',
    intro:
      'In meinem Moosgarten gehört jeder Felsblock auf eine leuchtende Platte, also schieb! Bei mir kannst du dir die Mühe sparen, mich bewegt keiner.',
    challenge: 'Jeder Stein an seinem Platz, schau an! Nur ich stehe noch im Weg, und mich bewegt keiner.',
    defeat: 'Jetzt hast du mich doch bewegt. Nimm das Moos-Siegel und schau kurz weg, meine Augen schwitzen.',
  },
  champion: {
    name: 'Meisterin Lin',
    ace: 'bluetling',
    intro:
      'Mein Blütling und ich haben heute früh eine Stunde lang zusammen geschwiegen. Jetzt sind wir bereit für ein bisschen Lärm.',
    defeat:
      'Das war wunderbar laut! Hinter dem Nordtor liegt die Korallküste: Halt die Nase in den Wind und die Schuhe trocken.',
  },
  puzzle: {
    kind: 'runes',
    name: 'Mühlstein-Runen',
    hint: 'Jeder Mühlstein trägt ein Zeichen, und auf seinem Wandbild steht das richtige. Dreh die Steine, bis sich beide einig sind.',
  },
  villageQuest: 'Moosbach',
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Müller Henrik',
      lines: {
        pre: [
          'Das Mühlrad dreht sich seit dreihundert Jahren, und nie hat sich jemand bei ihm bedankt. Ich mache das, jeden Morgen.',
          'Nachts stehen die Runen an der Mühle manchmal anders als am Abend. Ich sage nichts, ich mahle nur.',
        ],
        post: ['Fiete war hier und hat mir vor lauter Kummer acht Säcke Mehl die Treppe hochgetragen. Von mir aus darfst du ihn gern öfter besiegen.'],
        done: ['Das Brot in deinem Rucksack ist aus meinem Mehl. Ein kleines Stück von dem Sieg gegen Meisterin Lin gehört also der Mühle.'],
      },
    },
    {
      role: 'kind',
      name: 'Pia',
      lines: {
        pre: [
          'In meinem Blumentopf wohnt ein Samenling! Mama sagt, das ist Schnittlauch, aber Schnittlauch kichert nicht.',
          'Professor Ulme hat gefragt, was ich mal werden will, und ich hab gesagt: er. Er ist dann ja schon alt und braucht es nicht mehr.',
        ],
        post: ['Darf ich dein Siegel mal anfassen? Oh, es ist ganz warm, wie ein Ei!'],
        done: ['Der Schnittlauch hat geblüht, und jetzt hat er Augen! Ich hab’s gesagt, ich hab’s allen gesagt!'],
      },
    },
    {
      role: 'familie',
      name: 'Familie Linde',
      lines: {
        pre: ['Wir Lindes haben vier Stühle und neun Mäuler. Wer zuletzt kommt, isst im Stehen, und das ist immer Papa.'],
        post: ['Wir haben dein Siegel durchs Küchenfenster leuchten sehen! Papa ist aufgesprungen vor Freude, und schon war der Stuhl weg.'],
        done: ['Bei uns steht ein zehnter Teller auf dem Tisch. Es ist deiner, und er bleibt stehen, auch wenn du lange weg bist.'],
      },
    },
    {
      role: 'reisender',
      name: 'Wanderin Oda',
      lines: {
        pre: ['Ich bin einmal um die ganze Welt gelaufen und genau hier wieder angekommen. Beim zweiten Mal gehe ich langsamer.'],
        post: ['Riechst du das, dieses Salzige? Das Meer fängt gleich hinter dem Nordtor an, und Meisterin Lin passt auf, dass es dort bleibt.'],
        done: ['Weißt du, was ich beim ersten Mal falsch gemacht habe? Ich bin nie umgekehrt, um jemandem zu erzählen, wie es war.'],
      },
    },
    {
      role: 'trainer',
      name: 'Trainer Kolja',
      lines: {
        pre: ['Ich schreibe ein Buch über Typen. Kapitel eins: Gegen Fietes Felsling helfen Wasser, Pflanze und Erde, gutes Zureden hilft nicht.'],
        post: ['Kapitel zwei: Lins Blütling fürchtet sich vor Feuer, vor Eis und vor allem, was Flügel hat. Das habe ich mit zwölf Taschentüchern bezahlt.'],
        done: ['Kapitel drei, die Korallküste: alles nass oder gefiedert, also Elektro. Schreib mir bitte, ob das stimmt, ich war noch nie woanders.'],
      },
    },
    {
      role: 'haendler',
      name: 'Händlerin Grete',
      lines: {
        pre: ['Ich verkaufe einen Wecker, der klingelt, wann er will, darum kostet er fast nichts. Zwei Kissen zum Drauflegen gibt es dazu.'],
        post: ['Der Wecker hat geklingelt, genau als du Fiete besiegt hast! Ich habe den Preis verdoppelt.'],
        done: ['Und bei Meisterin Lin ging er wieder los, da habe ich mitten im Laden getanzt. Den Wecker gebe ich nicht mehr her.'],
      },
    },
    {
      role: 'forscher',
      name: 'Assistent Jo',
      lines: {
        pre: ['Morgens koche ich dem Professor Tee, abends gieße ich ihn weg. Dazwischen forschen wir.'],
        post: ['Unser Lichtmesser schlägt aus, sobald du mit dem Siegel vorbeigehst. Der Professor hält es für einen Defekt, ich halte es für Freude.'],
        done: ['Das Himmelslicht über Sonnenhain ist einen Strich heller geworden. Wir haben dreimal nachgemessen und dann die guten Kekse aufgemacht.'],
      },
    },
  ],
  quests: [
    {
      id: 'q0_mira',
      title: 'Waldwege bewahren',
      giver: 'Waldhüterin Mira',
      kind: 'catchType',
      type: 'pflanze',
      count: 2,
      legacyKey: 'Moosbach',
      desc: 'Die Pflanzen-Pukaris halten unsere Waldwege offen, aber ich kenne erst die Hälfte von ihnen. Fang zwei verschiedene Arten und stell sie mir vor.',
      reward: { items: { pukariball: 8, trank: 4 } },
    },
    {
      id: 'q0_lost',
      title: 'Der verlorene Mühlenschlüssel',
      giver: 'Müller Henrik',
      kind: 'find',
      target: 'lostItem',
      desc: 'Mein Mühlenschlüssel ist weg, und ohne ihn lässt die Mühle mich nicht herein, da ist sie stur. Er muss irgendwo bei der Alten Wassermühle im Gras liegen.',
      reward: { coins: 150, items: { supertrank: 1 } },
    },
  ],
}
