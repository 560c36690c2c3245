/** Region 9: a valley of snow and ice. */
import type { Region } from './region.ts'

export const frosttal: Region = {
  id: 9,
  name: 'Frosttal',
  at: 'im Frosttal',
  of: 'vom Frosttal',
  whole: 'das Frosttal',
  town: 'Reifenstein',
  types: ['eis', 'gestein'],
  biome: 'snow',
  palette: {
    grass: 0xe6eef2,
    grass2: 0xcfe0e6,
    dirt: 0xb9b4ae,
    rock: 0x8797a4,
    sky: [0x8fc1e8, 0xf4fbff],
    fog: 0xe4eff5,
    water: 0x7fc4dc,
    roof: 0x3f5f80,
    wall: 0xeae6dd,
    trim: 0x5f4a3c,
    accent: 0xbfe9ff,
  },
  weather: ['snow', 'snow', 'clear'],
  ambience: 'wind',
  music: 'frost',
  landmark: { kind: 'frozenlake', name: 'Spiegelsee' },
  professor: {
    title: 'Professorin Fjella',
    name: 'Fjella',
    focus: 'Schnee, vor allem leiser',
  },
  gym: {
    leader: 'Rokko vom Gletscher',
    ace: 'panzerlon',
    level: 32,
    mechanic: 'ice',
    theme: 'Gletscher-Arena',
    of: 'der Gletscher-Arena',
    intro:
      'Meine Eisblöcke rutschen, bis sie irgendwo anstoßen, also schau vorher, wo das ist. Ich mache es genauso, nur ohne Schauen.',
    challenge:
      'Das Eis hat dich bis zu mir gelassen? Dann bist du entweder klug oder sehr gut ausgerutscht. Finden wir es heraus!',
    defeat:
      'Jetzt bin ich bis vor die Tür gerutscht. Da hast du das Frost-Siegel, und schiebst du mich bitte wieder rein?',
  },
  champion: {
    name: 'Frostmeisterin Elin',
    ace: 'panzerlon',
    intro:
      'Meine Schwester Sina bekam den heißen Thron und ich den kalten. Lange sitzen kann man auf beiden nicht, also lass uns anfangen.',
    defeat:
      'Mir ist warm geworden, das hatte ich seit Jahren nicht. Im Wipfelreich taust du auch wieder auf, nur der Nacken bleibt steif vom vielen Hochschauen.',
  },
  puzzle: {
    kind: 'ice',
    name: 'Rutschende Eisblöcke',
    hint: 'Ein Eisblock hält erst an, wenn ihm etwas im Weg steht. Such ihm einen Felsen, vor dem er genau auf der Frostplatte liegen bleibt.',
  },
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Eisschnitzerin Runa',
      lines: {
        pre: ['Jeden Winter schnitze ich einen Schwan, und jeden Frühling schwimmt er davon.'],
        post: ['Für deinen Sieg mache ich dir eine Skulptur, aber du musst sie bald ansehen. Das gilt eigentlich für alles.'],
        done: ['Ein Kind hat meinen Schwan umarmt, und nun hat er eine Delle in Umarmungsform. Die bleibt drin.'],
      },
    },
    {
      role: 'kind',
      name: 'Kalle',
      lines: {
        pre: ['Meine Zunge war heut am Laternenpfahl fest, und ich hab trotzdem weitererzählt. Keiner hat was verstanden, aber es war spannend. Mach das nicht nach, das tut drei Tage weh.'],
        post: ['Rokko hat mir gezeigt, wie man auf Eis nicht hinfällt: Man fällt einfach schon vorher.'],
        done: ['Wenn du mal wieder in Perlenhafen bist, sag Oma Hedda, mir ist warm. Und dass ich heute erst einen Fäustling verloren hab.'],
      },
    },
    {
      role: 'haendler',
      name: 'Pelzhändler Gunnar',
      lines: {
        pre: ['Bei mir gibt es nur Fell, das von allein ausgefallen ist. Im Frühling bin ich reich, im Winter friere ich.'],
        post: ['Ein Frostzottel hat mir sein altes Winterfell gebracht, ordentlich gefaltet. Ich habe ihm einen Schal dafür gegeben, und wir haben beide gesagt, das wäre doch nicht nötig gewesen.'],
        done: ['Für dich habe ich Ohrenwärmer, die schnurren. Halt sie gut fest, abends laufen sie heim.'],
      },
    },
    {
      role: 'reisender',
      name: 'Bergsteigerin Frida',
      lines: {
        pre: ['Ich war auf vierzehn Gipfeln, und oben denke ich jedes Mal dasselbe: Hoffentlich ist der Herd aus.'],
        post: ['Bei klarem Wetter sieht man von hier den Sternengipfel. Da oben brennt neuerdings ein violettes Licht, und wer macht da abends den Herd aus?'],
        done: ['Ich war zu Hause und habe nachgesehen, der Herd war aus. Jetzt weiß ich gar nicht, woran ich auf dem fünfzehnten Gipfel denken soll.'],
      },
    },
    {
      role: 'trainer',
      name: 'Skifahrer Lasse',
      lines: {
        pre: ['Feuer taut das Eis seiner Schüler, Wasser höhlt Rokkos Steine, aber sein Krustomar lacht über beides. Dem fährst du mit Elektro in die Parade, hui!'],
        post: ['Elin fährt dieselbe Spur wie Rokko, nur steiler, und das Krustomar kommt bei ihr auch zuletzt. Heb dir also einen Blitz auf!'],
        done: ['Im Wipfelreich ist alles grün oder fliegt, und beides bekommt von Eis eine Gänsehaut. Die Skier kannst du hierlassen, ich habe da mal einen Baum kennengelernt.'],
      },
    },
    {
      role: 'familie',
      name: 'Familie Frost',
      lines: {
        pre: ['Wir schlafen alle in einem Bett, sechs Menschen und ein Zottelchen. Das Zottelchen liegt in der Mitte, darauf konnten wir uns einigen.'],
        post: ['Wer zuerst aufsteht, muss den Ofen anmachen. Heute ist es Mittag geworden.'],
        done: ['Tante Else hat uns deinen Kampf erzählt, mit Armen und Beinen und allen Geräuschen. Den Ofen haben wir an dem Abend nicht gebraucht.'],
      },
    },
    {
      role: 'forscher',
      name: 'Glaziologe Mats',
      lines: {
        pre: ['Unser Gletscher bewegt sich einen Zentimeter im Jahr. Gestern habe ich es ganz genau gesehen. Aber nein, das war ich.'],
        post: ['Seit der Bohrer kaputt ist, schnarcht es unter dem Eis wieder gleichmäßig. Ich habe meinen Schreibtisch danebengestellt, allein arbeitet man so schlecht.'],
        done: ['Unter dem Eis hat sich jemand umgedreht und „Champion“ gemurmelt. Es kann auch „Schinken“ gewesen sein.'],
      },
    },
  ],
  quests: [
    {
      id: 'q9_ice',
      title: 'Kristallklar',
      giver: 'Professorin Fjella',
      kind: 'catchType',
      type: 'eis',
      count: 2,
      desc: 'Eis-Pukaris atmen im Takt des Gletschers, jede Art ein wenig anders. Fang zwei Arten, mehr sage ich nicht, sonst überhören wir es.',
      reward: { coins: 350, items: { eiskristall: 1, vitaltrank: 1 } },
    },
    {
      id: 'q9_glove',
      title: 'Kalles Handschuh',
      giver: 'Kalle',
      kind: 'find',
      target: 'lostItem',
      desc: 'Ich hab einen Fäustling verloren, und Oma Hedda strickt schon den Ersatz vom Ersatz! Beim Spiegelsee war er noch da, ich hab mir nämlich selbst gewinkt.',
      reward: { coins: 250, items: { heilkraut: 4 } },
    },
  ],
}
