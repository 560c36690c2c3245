/** Region 8: a moor in the fog. */
import type { Region } from './region.ts'

/**
 * Gathers what sets the moor apart in one constant: a foggy look, a ghostly arena, residents who
 * talk about the mist, and two errands. It runs no code of its own; the type annotation checks its
 * shape, and whoever reads the record supplies the behaviour. The way through it starts at the
 * swaying boardwalk, whose plates unseal the arena, goes through Kira's maze to her battle and
 * ends with Nox, who points on to the Frosttal. The residents' speech keeps pace in three stages,
 * before the seal, after it and after Nox, so a line may mention only what has happened by then.
 */
export const nebelmoor: Region = {
  id: 8,
  name: 'Nebelmoor',
  at: 'im Nebelmoor',
  of: 'vom Nebelmoor',
  whole: 'das Nebelmoor',
  town: 'Nebelsteg',
  types: ['geist', 'wasser'],
  biome: 'swamp',
  palette: {
    grass: 0x667a4c,
    grass2: 0x868c58,
    dirt: 0x6a5a44,
    rock: 0x62665a,
    sky: [0x8fa39a, 0xd6dccb],
    fog: 0xb3bfae,
    water: 0x4a6652,
    roof: 0x5c5a40,
    wall: 0xa8977a,
    trim: 0x46402f,
    accent: 0xa8e6b0,
  },
  weather: ['fog', 'rain', 'fog'],
  ambience: 'swamp',
  music: 'mist',
  landmark: { kind: 'boardwalk', name: 'Stelzensteg' },
  professor: {
    title: 'Professor Nebel',
    name: 'Nebel',
    focus: 'Dinge, die im Schlamm stecken, mich eingeschlossen',
  },
  gym: {
    leader: 'Kira vom Nebelpass',
    ace: 'geisterchen',
    level: 30,
    mechanic: 'maze',
    theme: 'Nebelarena',
    of: 'der Nebelarena',
    intro:
      'In meinem Labyrinth siehst du die eigene Hand nicht, aber die leuchtenden Blätter, und mehr brauchst du auch nicht. Ich sehe dich sowieso nicht, ich höre, wie du überlegst.',
    challenge:
      'Ich habe dich kommen hören. Deine Schritte waren mutig, nur dein Magen war ein bisschen laut.',
    defeat:
      'Ich habe dich nicht kommen hören, das passiert mir nie. Das Nebel-Siegel steckt schon in deiner Tasche, schau nach.',
  },
  champion: {
    name: 'Nebelkönig Nox',
    ace: 'geisterchen',
    intro: 'Knie nieder, Fremdling, vor dem König des Nebels! Nein, nicht da, da ist Wasser.',
    defeat:
      'Ein König weiß, wann er verschwinden muss, und darin bin ich sehr gut. Im Frosttal kommt der Nebel übrigens aus dem eigenen Mund, man ist dort sein eigener König.',
  },
  puzzle: {
    kind: 'plates',
    name: 'Stelzenwippen',
    hint: 'Der Steg schwankt, bis auf jeder leuchtenden Platte ein Block liegt. Schieb mit Bedacht, denn herausziehen lässt sich im Moor nichts.',
  },
  villageQuest: 'Nebelau',
  guild: 3,
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Stegbauer Arvid',
      lines: {
        pre: ['Vorn baue ich den Steg an, hinten nimmt ihn das Moor wieder weg. Wir sind ungefähr gleich schnell.'],
        post: ['Du warst bei Kira im Nebel und hast trockene Füße? Das hat bisher nur ein Frosch geschafft, und der hat geschummelt.'],
        done: ['Es ist passiert: Ich war schneller als das Moor, um ein ganzes Brett. Ich habe mich daraufgesetzt und die Beine baumeln lassen.'],
      },
    },
    {
      role: 'kind',
      name: 'Mila',
      lines: {
        pre: ['Im Nebel wohnt eine, die heißt auch Mila und sagt immer dasselbe wie ich. Nur ein bisschen später.'],
        post: ['Die andere Mila hat ganz laut „Hurra“ gerufen, als du gewonnen hast! Ich aber zuerst.'],
        done: ['Heute war kein Nebel, und die andere Mila hat nicht geantwortet. Ich hab ihr einen Zettel hingelegt, damit sie weiß, dass ich da war.'],
      },
    },
    {
      role: 'haendler',
      name: 'Laternenverkäufer Jasper',
      lines: {
        pre: ['Die kleine Laterne reicht für einen Schritt, die große für drei. Weiter sieht hier keiner, und angekommen sind bis jetzt alle.'],
        post: ['Zwölf Laternen hat die Gilde vom Steg geklaut, und elf stehen wieder da, geputzt und mit Schleife. An einer klebten Katzenhaare.'],
        done: ['Ich zünde jeden Abend eine Laterne mehr an, als ich verkaufe. Mein Rechenbuch findet das schrecklich, aber es findet nach Hause.'],
      },
    },
    {
      role: 'reisender',
      name: 'Forscherin Noa',
      lines: {
        pre: ['Ein Geist hat mir den Bleistift geklaut und damit eine viel bessere Karte gezeichnet als ich. Ich tue so, als wäre sie von mir.'],
        post: ['Geister erschrecken uns nur, weil sie sich selbst so erschrecken. Sag mal leise „Guten Abend“, dann antworten sie, manche sogar mit Knicks.'],
        done: ['Mein Buch über die Moorgeister ist fertig, und gleich in der ersten Nacht war ein Exemplar weg. Am Morgen lag es wieder da, mit Korrekturen.'],
      },
    },
    {
      role: 'trainer',
      name: 'Moorläufer Gero',
      lines: {
        pre: ['Elektro gegen Wasser, Geist gegen Geist, und nie auf das Grüne treten. Das Letzte hat mit Kira nichts zu tun, aber es rettet dir die Schuhe.'],
        post: ['Nox schickt am Ende einen Gruselgeist. Wer da normal zuschlägt, haut Löcher in den Nebel, und dann zieht es.'],
        done: ['Im Frosttal nimmst du Feuer für das Eis und Wasser für die Steine. Andersherum gibt es Matsch, und den haben wir selber.'],
      },
    },
    {
      role: 'familie',
      name: 'Familie Rohr',
      lines: {
        pre: ['Unser Haus steht auf Stelzen und macht nachts manchmal einen Schritt. Morgens schauen wir zuerst, wo der Bäcker ist.'],
        post: ['Vor deinem Kampf ist das Haus näher an die Arena gerückt, es wollte wohl auch was sehen. Jetzt wohnen wir neben einem Storch.'],
        done: ['Als Nox verloren hat, ist das Haus gehüpft. Wir haben die Suppe von der Decke gelöffelt, sie war trotzdem gut.'],
      },
    },
    {
      role: 'forscher',
      name: 'Professor Nebels Assistentin Hella',
      lines: {
        pre: ['Der Professor ist hier irgendwo. Wenn du ihn findest, sag ihm, er hat seit gestern Feierabend.'],
        post: ['In den Käfigschlössern aus dem Moor wohnen Schnecken. Der Professor hat ihnen Klingelschilder gemacht.'],
        done: ['Wir haben dem Professor ein Glöckchen an den Hut genäht. Jetzt hören wir ihn überall und finden ihn immer noch nicht.'],
      },
    },
  ],
  quests: [
    {
      id: 'q8_noa',
      title: 'Sanfte Geister',
      giver: 'Forscherin Noa',
      kind: 'catchType',
      type: 'geist',
      count: 2,
      legacyKey: 'Nebelau',
      desc: 'Alle halten die Moorgeister für gefährlich, dabei tragen sie verlorene Gummistiefel nach Hause. Fang zwei verschiedene Geist-Pukaris, dann beweise ich es, mit Stiefeln.',
      reward: { items: { pukariball: 8, trank: 4 } },
    },
    {
      id: 'q8_lantern',
      title: 'Die Mondlaterne',
      giver: 'Laternenverkäufer Jasper',
      kind: 'find',
      target: 'lostItem',
      desc: 'Eine Laterne fehlt mir, die Mondlaterne, und die kann ich nicht nachbauen, die ist von meinem Großvater. Zuletzt hat sie jemand beim Stelzensteg leuchten sehen.',
      reward: { coins: 300, keyItem: 'mondlaterne' },
    },
  ],
}
