/** Region 12: a mountain of crystals. */
import type { Region } from './region.ts'

/**
 * Describes Kristallberg, where 'plates' is the puzzle's `kind` and 'crystals' the gym's
 * `mechanic`, so the two fields have to be read separately. The hint warns that blocks have no
 * reverse gear: one pushed against a wall cannot be pulled back, which is why the player is told
 * to plan the whole route first. Both givers, Bruno and Kurt, match NPC names letter for letter,
 * and "Kristallhain" must stay equal in `villageQuest` and `legacyKey`. The lamp quest tells the
 * player to search by the "Kristallspitzen", so renaming the landmark means editing that `desc`.
 * `sky` takes a pair of colours where the other palette entries take one.
 */
export const kristallberg: Region = {
  id: 12,
  name: 'Kristallberg',
  at: 'am Kristallberg',
  of: 'vom Kristallberg',
  whole: 'den Kristallberg',
  town: 'Glimmerstadt',
  types: ['gestein', 'geist'],
  biome: 'crystal',
  palette: {
    grass: 0x8a83b0,
    grass2: 0xaaa0cc,
    dirt: 0x877b94,
    rock: 0x6e6590,
    sky: [0x8a8fdc, 0xeee2fb],
    fog: 0xcbbfe6,
    water: 0x6a86d8,
    roof: 0x5a4a8a,
    wall: 0xdcd6e8,
    trim: 0x4a4068,
    accent: 0xc79bff,
  },
  weather: ['clear', 'sparkle', 'clear'],
  ambience: 'cave',
  music: 'crystal',
  landmark: { kind: 'crystalspires', name: 'Kristallspitzen' },
  professor: {
    title: 'Professor Granit',
    name: 'Granit',
    focus: 'Steine, auch die, die zurückschauen',
  },
  gym: {
    leader: 'Nona der Kristallhöhle',
    ace: 'felsling',
    level: 38,
    mechanic: 'crystals',
    theme: 'Kristallgrotten-Arena',
    of: 'der Kristallgrotten-Arena',
    intro:
      'Dreh die Spiegel, Schätzchen, bis das Licht beim großen Kristall ankommt. Lass dir Zeit, ich habe schon auf Tropfsteine gewartet.',
    challenge:
      'Da ist ja das Licht, Schätzchen, und da bist du. Setz dich doch. Ach nein, jetzt wird erst gekämpft.',
    defeat:
      'Das ging ja schneller als jeder Tropfstein. Hier, das Kristall-Siegel, und iss mal was, du bist ganz durchsichtig um die Nase.',
  },
  champion: {
    name: 'Kristallhüter Kai',
    ace: 'felsling',
    intro:
      'Sieh dich um: In jedem Kristall stehen wir beide noch einmal. Tausend gegen tausend, das wird eng hier oben.',
    defeat:
      'Tausendmal verloren, und ich durfte bei jedem Mal zusehen. Geh weiter zur Mondbucht, Wasser spiegelt freundlicher.',
  },
  puzzle: {
    kind: 'plates',
    name: 'Erzloren',
    hint: 'Die Loren sind fort, ihre Felsblöcke liegen noch da. Auf jede leuchtende Platte gehört einer. Einen Rückwärtsgang haben sie nicht, also denk dir erst die ganze Strecke aus.',
  },
  villageQuest: 'Kristallhain',
  cave: 'Kristallgrotte',
  guild: 5,
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Bergführer Bruno',
      lines: {
        pre: ['Beim Führen gehe ich voran. Beim Verlaufen auch.'],
        post: ['Der Berg hat die ganze Nacht gebrummt wie ein zufriedener Bär. Das macht er nur, wenn Nona gelacht hat.'],
        done: ['Ich habe eine neue Route eröffnet, den Champion-Steig, und er endet leider in meinem Keller. Bring Kuchen mit, es kommen ständig Leute vorbei.'],
      },
    },
    {
      role: 'kind',
      name: 'Greta',
      lines: {
        pre: ['In jedem Kristall steckt ein Regenbogen, aber rauslassen muss man ihn selber. Ich hab schon vier befreit.'],
        post: ['Ein Regenbogen wollte unbedingt zu dir. Da, er sitzt auf deinem Ärmel!'],
        done: ['Einen hab ich behalten, der wohnt in meinem Wasserglas. Ich trink immer um ihn herum.'],
      },
    },
    {
      role: 'haendler',
      name: 'Edelsteinhändler Rubin',
      lines: {
        pre: ['Ich heiße Rubin, meine Frau heißt Smaragda, und unsere Tochter heißt Perle. Unser Pukari ist ein Kieselchen, das hat ein wenig Kummer deswegen.'],
        post: ['Als Fachmann sage ich: Dein Siegel ist mehr wert als mein ganzer Laden. Als Mensch sage ich: Steck es weg, ich fange an zu sabbern.'],
        done: ['Das Wertvollste hier ist der graue Stein neben der Kasse. Den hat mir meine Tochter geschenkt, da war sie vier.'],
      },
    },
    {
      role: 'reisender',
      name: 'Bergsteiger Henk',
      lines: {
        pre: ['Ich trainiere für den Sternengipfel, aber der Weg dorthin ist gesperrt. Also besteige ich jeden Morgen eine Parkbank.'],
        post: ['Die Kisten der Gilde stehen offen, und das gestohlene Licht ist einfach nach Hause geflogen. Mich hat es im Vorbeifliegen kurz gewärmt.'],
        done: ['Wenn du auf dem Sternengipfel stehst, leg einen kleinen Stein für mich dazu. Ich komme nach, sobald ich mit der Bank fertig bin.'],
      },
    },
    {
      role: 'trainer',
      name: 'Bergmann Kurt',
      lines: {
        pre: ['Nonas Felsfürst ist Stein und Erde, da wirken Wasser und Pflanze vierfach. Hab ich mir auf den Helm geschrieben, bloß seh ich den ja nicht.'],
        post: ['Kai hat den gleichen Felsfürsten, nur dicker. Wasser drauf, Deckel zu, Feierabend.'],
        done: ['An der Mondbucht ist alles Geist oder nass. Elektro für die Nassen, Geist für die Geister, und zieh die Stiefel aus, bevor du ins Watt gehst, meine stecken noch.'],
      },
    },
    {
      role: 'familie',
      name: 'Familie Quarz',
      lines: {
        pre: ['Bei uns glitzert sogar der Staub, deshalb wischen wir nie. Besuch hält uns für reich.'],
        post: ['Seit die Kristalle wieder richtig summen, schnarcht Papa in der passenden Tonart. Wir haben extra die Türen aufgelassen.'],
        done: ['Abends stellen wir eine Kerze ans Fenster, und der ganze Berg leuchtet mit. Eine einzige Kerze!'],
      },
    },
    {
      role: 'forscher',
      name: 'Professor Granits Assistentin Opal',
      lines: {
        pre: ['Der Professor ist hart, aber herzlich. Das zweite Wort flüstere ich, sonst wird er rot, und wir halten es wieder für Erzvorkommen.'],
        post: ['Er hat dich „brauchbar“ genannt! Bei mir hat er sechs Jahre gebraucht, und dann meinte er den Stuhl.'],
        done: ['Der Professor erzählt den schlafenden Felsen von dir, damit sie etwas Schönes träumen. Von mir weißt du das nicht.'],
      },
    },
  ],
  quests: [
    {
      id: 'q12_bruno',
      title: 'Summende Kristalle',
      giver: 'Bergführer Bruno',
      kind: 'catchType',
      type: 'gestein',
      count: 2,
      legacyKey: 'Kristallhain',
      desc: 'Die Kristalle summen nur dann richtig, wenn Gestein-Pukaris den Takt halten. Fang zwei verschiedene Arten, und wir stimmen den Berg.',
      reward: { items: { pukariball: 8, trank: 4 } },
    },
    {
      id: 'q12_lamp',
      title: 'Die Grubenlampe',
      giver: 'Bergmann Kurt',
      kind: 'find',
      target: 'lostItem',
      desc: 'Meine Grubenlampe ist weg, und ohne die geh ich nicht in den Schacht, ich hab nämlich Angst im Dunkeln. Sie steht bestimmt noch bei den Kristallspitzen, wo ich Brotzeit gemacht hab.',
      reward: { coins: 400, items: { kristallsplitter: 1 } },
    },
  ],
}
