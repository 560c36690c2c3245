/** Region 15: islands in the sky, the last before the summit. */
import type { Region } from './region.ts'

/**
 * Describes Himmelskrone as data, with quest givers drawn from two places: "Professorin Astra"
 * matches `professor.title`, not the shorter `professor.name`, while "Wolkenweberin Alva" matches
 * an NPC. `dexCount` carries a `count` but no `type`, and its 80 is spelled out as "achtzig" in
 * `desc`. The puzzle `tip` depends on the ring size. With seven lanterns numbered 0 to 6 and only
 * 0 dark, pressing 0, 1, 6, 3 and 4 flips lantern 0 three times and the others twice, leaving all
 * lit. With five lanterns the same advice would flip each one three times, so recheck the text if
 * the ring changes.
 */
export const himmelskrone: Region = {
  id: 15,
  name: 'Himmelskrone',
  at: 'in Himmelskrone',
  of: 'von Himmelskrone',
  whole: 'Himmelskrone',
  town: 'Wolkenhort',
  types: ['flug', 'feuer'],
  biome: 'sky',
  palette: {
    grass: 0xa9d8b4,
    grass2: 0xd6ecd0,
    dirt: 0xe8dccb,
    rock: 0xbcb8d4,
    sky: [0x8fb8f4, 0xffeaf2],
    fog: 0xf2eefa,
    water: 0x9fd0f2,
    roof: 0x3c5fa8,
    wall: 0xffffff,
    trim: 0xd9b56a,
    accent: 0xffd27a,
  },
  weather: ['clear', 'clouds', 'clear'],
  ambience: 'wind',
  music: 'sky',
  landmark: { kind: 'skybridge', name: 'Wolkenbrücken' },
  professor: {
    title: 'Professorin Astra',
    name: 'Astra',
    focus: 'sechzehn Lichter und ein sehr gutes Fenster',
  },
  gym: {
    leader: 'Großmeisterin Aurelia',
    ace: 'blitzor',
    level: 45,
    mechanic: 'crystals',
    theme: 'Himmelsspiegel-Arena',
    of: 'der Himmelsspiegel-Arena',
    intro:
      'Hier spiegelt sich der ganze Himmel, aber nur ein einziger Strahl gehört zum Kristall. Seit Lichtenau habe ich jeden Spiegel selbst poliert, auch den, in dem ich verloren habe.',
    challenge:
      'Der richtige Strahl hat den Kristall gefunden. Schau in jeden Spiegel, den du magst: Ich stehe in allen und gebe in keinem nach.',
    defeat:
      'Zweimal besiegt, und beim zweiten Mal freue ich mich sogar. Das sechzehnte Siegel gehört dir, und mit ihm steht dir der Weg zur Sternenliga offen.',
  },
  champion: {
    name: 'Himmelsmeisterin Auri',
    ace: 'blitzor',
    intro:
      'Wer bis hierher gekommen ist, hat keine Angst vor dem Fallen. Das trifft sich gut, denn der Altar ist eine Wolke, und sie hat Launen.',
    defeat:
      'Über dir ist jetzt nur noch der Sternengipfel. Geh langsam und dreh dich oft um, denn nirgends sieht man besser, wie weit du gekommen bist.',
  },
  puzzle: {
    kind: 'switches',
    name: 'Wolkenlaternen',
    hint: 'Die Wolkenlaternen schweben im Kreis, und jede schaltet ihre beiden Nachbarn mit. Erst wenn alle leuchten, legen sich die Wolken schlafen.',
    tip: 'Geh im Kreis. Ist eine Laterne dunkel, schalte die nächste daneben. Bleibt nur eine dunkel, schalte sie, ihre beiden Nachbarn und die zwei gegenüber.',
  },
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Wolkenweberin Alva',
      lines: {
        pre: ['Aus Schäfchenwolken webe ich Decken, aus Gewitterwolken webe ich nichts mehr. Die letzte hat mir die Stube geflutet.'],
        post: ['Ich webe dir einen Schal aus Morgenrot, der wärmt bis zum Gipfel. Nur ist jedes Mal, wenn ich fast fertig bin, Mittag.'],
        done: ['Abends sieht man von hier, wie unten die Fenster angehen, eins nach dem anderen. Ich webe sie mit hinein, dann ist das Weiß nicht so allein.'],
      },
    },
    {
      role: 'kind',
      name: 'Kian',
      lines: {
        pre: ['Ich hab einen Kiesel runtergeworfen, und er ist immer noch nicht angekommen. Das war im Frühling.'],
        post: ['Mama sagt, unter den Wolken wohnen auch Leute! Ich hab ihnen ein Bild runtergelassen, damit sie wissen, wie Himmel aussieht.'],
        done: ['Vorhin hat von ganz unten jemand „Aua“ gerufen. Ich glaub, der Kiesel ist da.'],
      },
    },
    {
      role: 'haendler',
      name: 'Himmelshändler Orion',
      lines: {
        pre: ['Ich verkaufe Wolken, und wer keine mag, dem verkaufe ich die Lücke dazwischen. Blauer Himmel, kaum gebraucht!'],
        post: ['Eine Kundin hat ihre Wolke zurückgebracht, die war ihr zu traurig. Ich habe sie ausregnen lassen, jetzt ist sie wie neu.'],
        done: ['Ich habe dir ein Stück Himmel zurückgelegt, genau das über Sonnenhain. Es kostet nichts, es gehört dir ja schon.'],
      },
    },
    {
      role: 'reisender',
      name: 'Pilotin Liv',
      lines: {
        pre: ['Bei mir ist immer ein Fensterplatz für dich frei! Gut, hier oben ist alles Fenster, aber der hat ein Kissen.'],
        post: ['Zum Sternengipfel komme ich nicht durch, bei dem violetten Licht dreht sich mein Kompass im Kreis. Ich bin rückwärts gelandet, zum ersten Mal mit Absicht.'],
        done: ['Weißt du noch, in Windwacht? Da warst du ein kleiner Punkt, der hüpft, und nun schaue ich zu dir hoch, obwohl ich fliege!'],
      },
    },
    {
      role: 'trainer',
      name: 'Himmelsritter Cassian',
      lines: {
        pre: ['Bei meiner Ehre: Alles in dieser Arena fürchtet Gestein, nur Aurelias Gewittrax fürchtet die Erde! Ich selbst fürchte die Höhe, doch davon weiß mein Helm nichts.'],
        post: ['Gegen Auri gilt das alte Ritterlied: „Gestein, Gestein, Gestein und am Ende Erde!“ Es hat vierzig Strophen, und alle gehen so.'],
        done: ['In der Sternenliga gilt keine Regel allein, dort gelten alle auf einmal. Nimm mit, wem du vertraust, das ist die zwölfte Rittertugend, gleich nach dem Helmputzen.'],
      },
    },
    {
      role: 'familie',
      name: 'Familie Zirrus',
      lines: {
        pre: ['Bei uns fällt nichts herunter, es schwebt nur woandershin. Die Butter ist seit Montag beim Nachbarn.'],
        post: ['Die Butter ist wieder da, mit einem Messer und einem schönen Gruß. So lernt man hier oben die Leute kennen.'],
        done: ['Die Kinder haben sechzehn Lichter an die Wand gemalt und dich in die Mitte. Du hast drei Beine, aber du lachst.'],
      },
    },
    {
      role: 'forscher',
      name: 'Professorin Astras Archivar Sirius',
      lines: {
        pre: ['Ich verwahre alles, was je über den Himmel geschrieben wurde. Das meiste ist „Oh!“.'],
        post: ['In einem hundert Jahre alten Brief steht: „Heute sind wir alle zusammen hinausgegangen, und da wurde es heller.“ Mehr nicht, und ich lese ihn trotzdem jeden Abend.'],
        done: ['Ich habe eine neue Mappe angelegt, mit deinem Namen darauf. Es liegt erst ein Blatt darin, und auf dem steht „Oh!“.'],
      },
    },
  ],
  quests: [
    {
      id: 'q15_dex',
      title: 'Chronik der Pukaris',
      giver: 'Professorin Astra',
      kind: 'dexCount',
      count: 80,
      desc: 'Ich schreibe eine Chronik aller Pukaris, aber auf zu vielen Seiten steht nur „flauschig, vermutlich“. Fang achtzig verschiedene Arten, dann wird ein richtiges Buch daraus.',
      reward: { coins: 1000, items: { sternball: 5 } },
    },
    {
      id: 'q15_compass',
      title: 'Der Wolkenkompass',
      giver: 'Wolkenweberin Alva',
      kind: 'find',
      target: 'lostItem',
      desc: 'Mein Wolkenkompass zeigt immer dorthin, wo es am weichsten ist, und nun ist er selbst irgendwo weich gelandet. Das muss bei den Wolkenbrücken gewesen sein.',
      reward: { coins: 600, items: { vitaltrank: 2 } },
    },
  ],
}
