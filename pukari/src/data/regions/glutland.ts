/** Region 6: volcanic land with rivers of lava. */
import type { Region } from './region.ts'

/**
 * Holds Glutland as one plain object literal with no logic, tied together by matching strings. A
 * quest's `giver` repeats an NPC's `name` exactly ("Schmiedin Sira", "Händler Kasim"), and the
 * `legacyKey` of `q6_sira` equals `villageQuest`, so rename both sides together. Names also recur
 * inside speech: "Glutkegel" and "Bernsteingrotte" are spoken by Tilda, and the hammer quest
 * places its loss behind the Glutkegel. Numbers are repeated in prose too: `count: 2` is "zwei
 * verschiedene" in `desc`, so raising one leaves the other stale. Colours are 0xRRGGBB; water
 * 0xff6a2a is red 255, green 106, blue 42, an orange that suits lava.
 */
export const glutland: Region = {
  id: 6,
  name: 'Glutland',
  at: 'im Glutland',
  of: 'vom Glutland',
  whole: 'das Glutland',
  town: 'Essenfeld',
  types: ['feuer', 'gestein'],
  biome: 'volcanic',
  palette: {
    grass: 0x9a8a5a,
    grass2: 0xb89a62,
    dirt: 0x7a5a48,
    rock: 0x4f4646,
    sky: [0xd08a5c, 0xf6d6b0],
    fog: 0xd6a888,
    water: 0xff6a2a,
    roof: 0x5a3a32,
    wall: 0xc9a483,
    trim: 0x2e2222,
    accent: 0xff7a2f,
  },
  weather: ['embers', 'clear', 'embers'],
  ambience: 'lava',
  music: 'ember',
  landmark: { kind: 'volcano', name: 'Glutkegel' },
  professor: {
    title: 'Professor Ignis',
    name: 'Ignis',
    focus: 'Vulkane, von innen und von weit weg',
  },
  gym: {
    leader: 'Kapitän Rumo',
    ace: 'glutzahn',
    level: 24,
    mechanic: 'plates',
    theme: 'Schmiede-Arena',
    of: 'der Schmiede-Arena',
    intro:
      'In meiner Schmiede liegt jeder Moosfindling auf seiner Platte, sonst gibt es blaue Zehen. Schieb die Brocken zurecht, und dann schauen wir, was in deinem Team für Eisen steckt!',
    challenge:
      'Kein Findling auf keinem Zeh, so mag ich das. Und jetzt schauen wir, was in deinem Team für Eisen steckt!',
    defeat:
      'Gutes Eisen, sehr gutes Eisen. Das Glut-Siegel kommt frisch aus dem Feuer, also bitte erst pusten, dann einstecken.',
  },
  champion: {
    name: 'Glutkönigin Sina',
    ace: 'glutdrach',
    intro:
      'Königin wurde ich, weil sonst keiner auf dem heißen Thron sitzen konnte. Mal sehen, wie lange du es hier im Stehen aushältst!',
    defeat:
      'Du hast die Glutkönigin abgekühlt, das schaffte bisher nur die Badewanne. In der Sternenau ist immer Nacht, und der Boden bleibt kalt, du wirst es lieben.',
  },
  puzzle: {
    kind: 'runes',
    name: 'Schmiedesiegel',
    hint: 'Jedes Schmiedesiegel gibt es zweimal, einmal als Stein und einmal als Bild an der Wand. Dreh die Steine, bis sie zu ihren Bildern passen.',
  },
  villageQuest: 'Sternental',
  cave: 'Bernsteingrotte',
  guild: 2,
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Schmiedin Sira',
      lines: {
        pre: ['Ich habe ein Schwert geschmiedet, das ist so schön, dass keiner damit kämpfen will. Jetzt schneidet es Kuchen.'],
        post: ['Rumo hat nach eurem Kampf gegen einen Amboss getreten. Dem Amboss geht es gut.'],
        done: ['Eisen wird nicht vom Feuer hart, sondern davon, dass man es rechtzeitig herausnimmt. Schlaf dich also mal aus.'],
      },
    },
    {
      role: 'kind',
      name: 'Tarek',
      lines: {
        pre: ['Der Boden ist Lava! Nein, wirklich, hinterm Haus.'],
        post: ['Ich hab auf einem Stein ein Ei gebraten, dann noch eins und dann meinen Schuh. Der Schuh war keine Absicht.'],
        done: ['Wenn ich groß bin, werd ich Vulkan. Papa sagt, das geht nicht, aber Papa ist auch nur Bäcker.'],
      },
    },
    {
      role: 'haendler',
      name: 'Händler Kasim',
      lines: {
        pre: ['Geregnet hat es hier noch nie, und letzte Woche hat es plötzlich Schirme geregnet. Ich verkaufe sie gegen Funken, sie gehen weg wie warme Semmeln.'],
        post: ['Ein Schirm ist übrig, der rote, den zu verkaufen bringe ich nicht übers Herz. Auf dem Griff steht „Für Wendel“.'],
        done: ['Du kennst den Wendel, von der Sturmklippe? Dann sag ihm, sein Schirm steht bei mir im Schatten, und ich mache ihn jeden Abend einmal auf.'],
      },
    },
    {
      role: 'reisender',
      name: 'Geologin Tilda',
      lines: {
        pre: ['Mein Lieblingsstein ist vier Millionen Jahre alt. Sag es ihm bitte nicht, er fühlt sich jünger.'],
        post: ['Der Glutkegel summt nicht mehr, er brummt wieder, tief und zufrieden. Ich habe mein Ohr an ihn gelegt und trage die Haare seitdem links kürzer.'],
        done: ['In der Bernsteingrotte wachsen Kristalle, und mit so einem Splitter wächst manches Pukari über sich hinaus. Klopf aber vorher an, dahinter schläft immer jemand.'],
      },
    },
    {
      role: 'trainer',
      name: 'Feuerspucker Tobrin',
      lines: {
        pre: ['Feuer und Gestein halten hier zusammen, aber vor Wasser rennen sie beide weg. Ich gurgle auch nicht gern.'],
        post: ['Sinas Glutdrach spuckt weiter als ich, das sitzt tief. Mach es bitte nass, ja?'],
        done: ['In der Sternenau triffst du Normal-Pukaris, und die haben gar keinen wunden Punkt. Da gewinnt, wer die meiste Puste hat, also tief einatmen, aber bitte nicht in meine Richtung ausatmen.'],
      },
    },
    {
      role: 'familie',
      name: 'Familie Asch',
      lines: {
        pre: ['Wir saugen hier nicht Staub, wir schaufeln. Sonntags schaufelt Oma, die ist am schnellsten.'],
        post: ['In der Asche wachsen die süßesten Tomaten der Welt. Man muss sie nur essen, bevor sie Ketchup sind.'],
        done: ['Unsere Wäsche war weiß, einen ganzen Vormittag lang! Die Nachbarn haben Stühle mitgebracht.'],
      },
    },
    {
      role: 'forscher',
      name: 'Assistent Fenno',
      lines: {
        pre: ['Der Professor hält Thermometer in die Lava, und ich bestelle neue Thermometer. Wir sind bei Nummer vierhundert.'],
        post: ['Dem Professor wachsen die Augenbrauen nach, alle beide! Verrat es ihm nicht, sonst schaut er damit gleich wieder in den Krater.'],
        done: ['Wir wollten dir zum Abschied etwas schenken und haben lange beraten. Magst du Thermometer?'],
      },
    },
  ],
  quests: [
    {
      id: 'q6_sira',
      title: 'Mut des Schmiedefeuers',
      giver: 'Schmiedin Sira',
      kind: 'catchType',
      type: 'feuer',
      count: 2,
      legacyKey: 'Sternental',
      desc: 'Mein Schmiedefeuer ist schüchtern geworden, seit der Berg so komisch gesummt hat. Fang zwei verschiedene Feuer-Pukaris, die sollen ihm ein bisschen Mut vorflackern.',
      reward: { items: { pukariball: 8, trank: 4 } },
    },
    {
      id: 'q6_hammer',
      title: 'Der Hammer des Meisters',
      giver: 'Händler Kasim',
      kind: 'find',
      target: 'lostItem',
      desc: 'Der Hammer des alten Meisters lag auf meinem Karren, und hinter dem Glutkegel lag er nicht mehr drauf. Er ist schwer, er ist berühmt, und er gehört mir eigentlich gar nicht.',
      reward: { coins: 300, items: { sternsplitter: 1 } },
    },
  ],
}
