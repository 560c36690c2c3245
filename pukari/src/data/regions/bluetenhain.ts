/** Region 3: a grove in bloom. */
import type { Region } from './region.ts'

export const bluetenhain: Region = {
  id: 3,
  name: 'Blütenhain',
  at: 'im Blütenhain',
  of: 'vom Blütenhain',
  whole: 'den Blütenhain',
  town: 'Blütenruh',
  types: ['pflanze', 'geist'],
  biome: 'grove',
  palette: {
    grass: 0x8fb878,
    grass2: 0xe6b8c6,
    dirt: 0xcfae98,
    rock: 0x9c8e92,
    sky: [0x9cc4ee, 0xffe6ee],
    fog: 0xf3d9e2,
    water: 0x6fb0c8,
    roof: 0xa8475e,
    wall: 0xfaf0e6,
    trim: 0x5c3b3b,
    accent: 0xff9fc0,
  },
  weather: ['clear', 'petals', 'clear'],
  ambience: 'birds',
  music: 'blossom',
  landmark: { kind: 'shrine', name: 'Schrein der Stillen Blüte' },
  professor: {
    title: 'Professorin Liora',
    name: 'Liora',
    focus: 'Geister, Gärten und gute Manieren',
  },
  gym: {
    leader: 'Blüte',
    ace: 'samenling',
    level: 17,
    mechanic: 'order',
    theme: 'Blütenpavillon',
    of: 'des Blütenpavillons',
    intro:
      'Die Platten im Pavillon öffnen sich wie ein Strauß: zuerst die mit einem Punkt, zuletzt die mit den meisten. Atme dazwischen ruhig einmal ein, es duftet.',
    challenge:
      'Ist der Strauß nicht schön geworden? Atme noch einmal ruhig ein. Jetzt wird es nämlich ein bisschen wild.',
    defeat:
      'Auch eine Blüte fällt, und sieh nur, wie hübsch sie dabei kreiselt. Das Blüten-Siegel ist für dich.',
  },
  champion: {
    name: 'Hüterin Flora',
    ace: 'samenling',
    intro:
      'Jeden Baum hier habe ich selbst gepflanzt, und jeder drückt mir die Zweige. Fang du an, ich bin ein geduldiger Mensch.',
    defeat:
      'Meine Bäume haben für dich gerauscht, die Verräter. Weiter geht es im Käferwald, und grüß dort die alten Eichen, sie sind verwandt.',
  },
  puzzle: {
    kind: 'order',
    name: 'Laternenpfad',
    hint: 'Der Pfad führt über die Platten, von der Säule mit einem Punkt bis zu der mit den meisten. Nach einem falschen Schritt tut er, als hätte er dich nie gesehen.',
  },
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Gärtner Hiro',
      lines: {
        pre: ['Seit dreißig Jahren schneide ich an einem Kirschbaum denselben Zweig ab, und über Nacht wächst er nach. Ich glaube, wir mögen das Spiel beide.'],
        post: ['Nach eurem Kampf hat Blüte drei Stück Zucker in den Tee getan, sonst nimmt sie eins. Sei stolz, aber sei leise dabei.'],
        done: ['Als du Flora besiegt hast, habe ich einen Kirschkern eingepflanzt. Komm in zwanzig Jahren wieder, dann setzen wir uns darunter.'],
      },
    },
    {
      role: 'kind',
      name: 'Suki',
      lines: {
        pre: ['Ich kann so leise gehen, dass mich nicht mal die Geister hören. Einmal ist einer in mich reingelaufen, und wir haben beide geschrien.'],
        post: ['Ich hab einem Geisterchen dein Siegel gemalt. Es hat sich davor verbeugt, oder es ist umgefallen, das sieht man bei denen schlecht.'],
        done: ['Wir spielen jetzt jeden Abend Verstecken, die Geister und ich. Die gewinnen immer, aber sie kichern, also zählt es nicht.'],
      },
    },
    {
      role: 'haendler',
      name: 'Teehändlerin Mei',
      lines: {
        pre: ['Weißer Tee hilft gegen Eile und grüner gegen Angst. Der aus meiner blauen Dose hilft gegen Neugier, und jetzt willst du wissen, was drin ist, stimmt’s?'],
        post: ['Du hast gegen Blüte gewonnen, und deine Tasse zittert kein bisschen. Dann zittere ich für dich mit, das gehört sich so.'],
        done: ['Ich lese nicht die Zukunft aus dem Teesatz, ich spüle nur ab. Aber in deiner Tasse war ein Berg mit einem Fähnchen drauf.'],
      },
    },
    {
      role: 'reisender',
      name: 'Pilger Anselm',
      lines: {
        pre: ['Ich habe ein Jahr lang geschwiegen und mir den ersten Satz gut überlegt. Er lautet: Wo gibt es hier Kuchen?'],
        post: ['Im Schrein ist es so still, dass man sein eigenes Herz hört. Vorhin hörte ich deins, und du warst noch in der Arena.'],
        done: ['Ich pilgere weiter, sobald ich weiß, wohin. Bis dahin pilgere ich zwischen der Bank und dem Kuchen hin und her.'],
      },
    },
    {
      role: 'trainer',
      name: 'Trainer Ren',
      lines: {
        pre: ['Blütes Pflanzen mögen kein Feuer, kein Eis und keinen Schnabel. Und falls dein bester Schlag ins Leere geht, war das ein Geist, die merken normale Attacken gar nicht.'],
        post: ['Flora gibt ihren Pukaris Beeren zu tragen, und die naschen mitten im Kampf. Im Laden gibt es auch welche, dann ist es wieder gerecht.'],
        done: ['Nimm Eis mit in den Käferwald, das mögen weder die Pflanzen noch die Flieger. Ich meine Attacken, nicht Erdbeer.'],
      },
    },
    {
      role: 'familie',
      name: 'Familie Sakura',
      lines: {
        pre: ['Wir fegen jeden Morgen die Blütenblätter vom Weg, und mittags liegen sie wieder da. Früher war das Arbeit, inzwischen ist es unser Hobby.'],
        post: ['Unser Jüngster spielt „Siegel gewinnen“ und besiegt den ganzen Tag den Besen. Der Besen nimmt es sportlich.'],
        done: ['Nach deinem Sieg lagen die Blütenblätter wie ein Stern vor der Tür. Keiner von uns hat es übers Herz gebracht zu fegen.'],
      },
    },
    {
      role: 'forscher',
      name: 'Archivarin Noemi',
      lines: {
        pre: ['Bitte leise, hier schlafen achthundert Jahre Papier. Manche Seiten wachen schon auf, wenn man nur ans Umblättern denkt.'],
        post: ['Ich habe deinen Sieg abgelegt, Regal neun, Fach „Erfreuliches“. Da war noch sehr viel Platz.'],
        done: ['In der ältesten Rolle steht, dass die sechzehn Lichter früher ein einziges waren. Am Rand hat jemand notiert: „Schade eigentlich.“'],
      },
    },
  ],
  quests: [
    {
      id: 'q3_ghost',
      title: 'Lichter im Hain',
      giver: 'Suki',
      kind: 'catchType',
      type: 'geist',
      count: 1,
      desc: 'Abends tanzen hier Lichter, und eins hat „Buh“ gesagt, ganz leise, aber keiner glaubt mir. Fang ein Geist-Pukari, damit ich recht hab.',
      reward: { coins: 150, items: { belebungskraut: 1 } },
    },
    {
      id: 'q3_scroll',
      title: 'Die verlorene Schriftrolle',
      giver: 'Archivarin Noemi',
      kind: 'find',
      target: 'lostItem',
      desc: 'Im Archiv fehlt seit vierzig Jahren eine Schriftrolle, und neulich fiel mir ein, wer sie ausgeliehen hat: ich. Ich muss sie damals beim Schrein der Stillen Blüte liegen gelassen haben.',
      reward: { coins: 200, items: { aetherperle: 1 } },
    },
  ],
}
