/** Region 11: dry grassland under thunderclouds. */
import type { Region } from './region.ts'

export const donnersteppe: Region = {
  id: 11,
  name: 'Donnersteppe',
  at: 'in der Donnersteppe',
  of: 'von der Donnersteppe',
  whole: 'die Donnersteppe',
  town: 'Grollhagen',
  types: ['elektro', 'feuer'],
  biome: 'savanna',
  palette: {
    grass: 0xc2a550,
    grass2: 0xdcc374,
    dirt: 0xb57f4b,
    rock: 0x94705a,
    sky: [0x6fa4d0, 0xfbe7bd],
    fog: 0xead6ac,
    water: 0x4b93a8,
    roof: 0xa8452f,
    wall: 0xe6c795,
    trim: 0x6a3f28,
    accent: 0xffd24a,
  },
  weather: ['clear', 'storm', 'storm'],
  ambience: 'wind',
  music: 'thunder',
  landmark: { kind: 'stormtowers', name: 'Blitzableiter-Kreis' },
  professor: {
    title: 'Professorin Tessa',
    name: 'Tessa',
    focus: 'Donner und die drei Sekunden davor',
  },
  gym: {
    leader: 'Mira vom Sturmfeld',
    ace: 'knister',
    level: 36,
    mechanic: 'crystals',
    theme: 'Blitzleiter-Arena',
    of: 'der Blitzleiter-Arena',
    intro:
      'Dreh die Spiegel, bis der Strahl den Kristall trifft, und steh ihm dabei nicht im Weg. Mir übrigens auch nicht, das merkst du gleich!',
    challenge:
      'Der Strahl trifft den Kristall, und du stehst ihm nicht im Weg. Mir allerdings schon, und das merkst du gleich!',
    defeat:
      'Es hat gekracht, und ich dachte, das bin ich. Steck das Donner-Siegel schnell ein, bevor es einschlägt.',
  },
  champion: {
    name: 'Donnerkönigin Ira',
    ace: 'knister',
    intro:
      'Ich spreche leise, das Laute übernimmt der Himmel für mich. Hörst du, er sagt, du sollst anfangen.',
    defeat:
      'Der Himmel ist sprachlos, das habe ich noch nie erlebt. Geh weiter zum Kristallberg, dort hallt jeder deiner Schritte eine Woche lang nach.',
  },
  puzzle: {
    kind: 'order',
    name: 'Trommeln der Steppe',
    hint: 'Die Platten sind die Trommeln, und die Säulen dahinter zeigen das Lied: erst ein Punkt, dann immer mehr. Wer sich vertritt, spielt es noch einmal von vorn.',
  },
  legend: 'sturmkron',
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Kupferschmied Amon',
      lines: {
        pre: ['Ich baue Blitzableiter, und jeder einzelne wurde schon getroffen. Andere Handwerker warten ihr Leben lang auf so ein Lob.'],
        post: ['Aus den alten Kabeln der Gilde mache ich Kochtöpfe. Die Suppe wird darin von allein warm, ich frage lieber nicht, warum.'],
        done: ['Ich habe deinen Namen in den höchsten Blitzableiter graviert. So gut beleuchtet war hier noch keiner.'],
      },
    },
    {
      role: 'kind',
      name: 'Zaid',
      lines: {
        pre: ['Ich zähle immer, wie weit das Gewitter weg ist. Ich kann aber nur bis zwölf, danach ist es dann eben zwölf.'],
        post: ['Bei deinem Kampf hab ich mitgezählt, wie oft es gekracht hat, und jetzt kann ich bis siebzehn!'],
        done: ['Gestern hab ich bis hundert gezählt, und es kam gar kein Donner mehr. Da war ich ein bisschen stolz und ein bisschen allein.'],
      },
    },
    {
      role: 'haendler',
      name: 'Karawanenhändlerin Leyla',
      lines: {
        pre: ['Mein schönster Teppich hebt bei Gewitter ein Stück vom Boden ab. Fliegen kann er nicht, er erschrickt nur.'],
        post: ['Der Teppich hat dir beim Kämpfen zugesehen und sich vor Spannung eingerollt. Ich krieg ihn nicht mehr auf.'],
        done: ['Den Teppich habe ich behalten, nachts liegt er auf mir drauf, wenn es donnert. Wir zittern zu zweit, das ist nur halb so schlimm.'],
      },
    },
    {
      role: 'reisender',
      name: 'Nomade Tariq',
      lines: {
        pre: ['Ich wohne da, wo ich mein Zelt aufschlage, und diesmal ist es die falsche Stelle. Unter mir wohnt eine Buddelmaus, sie hat schon zweimal geklopft.'],
        post: ['Siehst du, wie die Blitze um den Schrein hinter dem Steppenring einen Bogen machen? Meine Großmutter sagte, so grüßt man einen König.'],
        done: ['Jetzt dürftest du Sturmkron rufen, so steht es am Schrein. Nimm alles mit, was du an Stärke hast, ruf nur einmal, und zieh vorher den Hut.'],
      },
    },
    {
      role: 'trainer',
      name: 'Steppenreiterin Kima',
      lines: {
        pre: ['Miras Blitze versickern in der Erde, nur ihr Stromhorn und ihr Orkanwirbel fliegen oben drüber. Denen wirfst du Steine hinterher, hü!'],
        post: ['Ira hält ihr Stromhorn bis zuletzt zurück, genau wie Mira. Gestein oder Eis, und es steigt vom Himmel ab wie mein Vetter vom Pferd: schnell und überrascht.'],
        done: ['Am Kristallberg wäschst du die Steine mit Wasser weg, und gegen Geister schickst du einen Geist. Weglaufen bringt nichts, die kennen die Abkürzung.'],
      },
    },
    {
      role: 'familie',
      name: 'Familie Grollmann',
      lines: {
        pre: ['WIR REDEN SO LAUT, WEIL ES HIER IMMER DONNERT! Oh, Verzeihung, gerade donnert es ja gar nicht.'],
        post: ['Bei uns versteht beim Abendessen keiner ein Wort, also reicht jeder alles weiter. Am Ende hat noch immer der Richtige das Salz.'],
        done: ['Am Sonntag war es so still, dass wir uns zum ersten Mal richtig unterhalten haben. Tante Gerda heißt eigentlich Berta!'],
      },
    },
    {
      role: 'forscher',
      name: 'Wetterforscherin Zara',
      lines: {
        pre: ['Kein Blitz riecht wie der andere. Der eben war Zitrone mit ein bisschen Zaun.'],
        post: ['Es blitzt wieder bis ganz hinunter, seit die große Batterie geplatzt ist. Die Feuer-Pukaris haben schon ihre Decken ausgebreitet.'],
        done: ['Ich kann ausrechnen, wo der nächste Blitz einschlägt: genau hier, in vier, drei, zwei … Gut, dass ich so schlecht rechne.'],
      },
    },
  ],
  quests: [
    {
      id: 'q11_fire',
      title: 'Funken und Flammen',
      giver: 'Professorin Tessa',
      kind: 'catchType',
      type: 'feuer',
      count: 3,
      desc: 'Nach jedem Einschlag sitzen Feuer-Pukaris um das Loch und wärmen sich die Füße. Fang drei verschiedene Arten, dann finde ich heraus, wer den besten Platz bekommt.',
      reward: { coins: 400, items: { sternball: 2 } },
    },
    {
      id: 'q11_bell',
      title: 'Die Steppenglocke',
      giver: 'Kupferschmied Amon',
      kind: 'find',
      target: 'lostItem',
      desc: 'Meine Steppenglocke ist fort, und seitdem kommt in Grollhagen keiner mehr pünktlich zum Essen. Der Sturm hat sie mir beim Blitzableiter-Kreis vom Gürtel gerissen.',
      reward: { coins: 350, items: { vitaltrank: 1 } },
    },
  ],
}
