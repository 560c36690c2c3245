/** Region 14: red heights in the sun. */
import type { Region } from './region.ts'

/**
 * Defines the sunlit heights as a single typed constant that other code reads and that does no
 * work itself. Light runs through both its challenges and its speech: a sunbeam led by mirrors
 * unseals the arena, and stones on plates set Sora's sundial right before she fights. Sol comes
 * after her, and his farewell leads up to Himmelskrone. Around this main path lie an ancient
 * guardian's shrine and a site of the shadow guild, which the residents hint at in their lines.
 * Changing one of these parts therefore usually means reading the speech through as well.
 */
export const sonnenhoehe: Region = {
  id: 14,
  name: 'Sonnenhöhe',
  at: 'auf der Sonnenhöhe',
  of: 'von der Sonnenhöhe',
  whole: 'die Sonnenhöhe',
  town: 'Sonnfeste',
  types: ['feuer', 'flug'],
  biome: 'mesa',
  palette: {
    grass: 0xc79a58,
    grass2: 0xe0b46c,
    dirt: 0xc9804a,
    rock: 0xb0603c,
    sky: [0x62a8dc, 0xffe2b4],
    fog: 0xf2cda0,
    water: 0x3fa6a8,
    roof: 0xc4562c,
    wall: 0xf0cfa0,
    trim: 0x8a4426,
    accent: 0xffb83a,
  },
  weather: ['clear', 'clear', 'embers'],
  ambience: 'wind',
  music: 'sun',
  landmark: { kind: 'suntemple', name: 'Sonnentempel' },
  professor: {
    title: 'Professor Solan',
    name: 'Solan',
    focus: 'Sonnenlicht und wo es Schatten gibt',
  },
  gym: {
    leader: 'Sora vom Sonnenplateau',
    ace: 'glutdrach',
    level: 42,
    mechanic: 'plates',
    theme: 'Sonnenuhr-Arena',
    of: 'der Sonnenuhr-Arena',
    intro:
      'Schieb die Steine auf ihre Platten, dann geht meine Sonnenuhr wieder richtig. Im Moment zeigt sie Mittwoch und Ärger.',
    challenge:
      'Meine Sonnenuhr geht wieder! Sie sagt, es ist genau die richtige Zeit, um gegen mich zu verlieren. Vielleicht geht sie auch vor.',
    defeat:
      'Zeit zu verlieren, und ich hatte die Uhr selbst gestellt. Das Sonnen-Siegel gehört dir, es wärmt auch nachts.',
  },
  champion: {
    name: 'Sonnenmeister Sol',
    ace: 'glutzahn',
    intro: 'Ich stehe jeden Morgen vor der Sonne auf, sie hat noch nicht ein Mal gewonnen. Und jetzt zu dir!',
    defeat:
      'Die Sonne lacht, und zwar über mich, das hat sie sich lange gewünscht. Steig hinauf nach Himmelskrone, dort kannst du ihr auf die Schulter klopfen.',
  },
  puzzle: {
    kind: 'crystals',
    name: 'Sonnenstrahl des Tempels',
    hint: 'Der Tempel fängt jeden Morgen einen Sonnenstrahl und weiß dann nicht, wohin damit. Zeig ihm mit den Spiegeln den Weg zum Kristall.',
  },
  legend: 'auraflamme',
  guild: 6,
  // biome-ignore format: one line of speech a line
  npcs: [
    {
      role: 'handwerker',
      name: 'Töpferin Ines',
      lines: {
        pre: ['Einen Ofen brauche ich nicht, ich stelle die Krüge mittags vor die Tür. Fass lieber keinen an, es ist gerade Mittag.'],
        post: ['Ich habe aus Versehen einen Krug mit beiden Henkeln auf derselben Seite gemacht. Den wollen alle, die nicht gern allein tragen.'],
        done: ['Vor Freude über deinen Sieg ist mir ein Krug heruntergefallen. Ich habe ihn mit Gold geklebt, jetzt sieht man ihm an, was für ein Tag das war.'],
      },
    },
    {
      role: 'kind',
      name: 'Juri',
      lines: {
        pre: ['Mittags ist mein Schatten ganz klein, da muss ich auf ihn aufpassen. Abends ist er der Große.'],
        post: ['Ich hab meinem Schatten beigebracht, ein Siegel hochzuhalten! Wir haben beide keins, aber bei ihm sieht es echt aus.'],
        done: ['Heute waren wir genau gleich groß, mein Schatten und ich. Da haben wir einfach gespielt.'],
      },
    },
    {
      role: 'haendler',
      name: 'Marktfrau Sabah',
      lines: {
        pre: ['Melonen, kalte Melonen! Na gut: Melonen.'],
        post: ['Zu deinem Siegel schenke ich dir eine Melone. Tragen musst du sie selbst, so weit geht die Liebe nicht.'],
        done: ['Heute rufe ich mal nichts und schaue nur zu, wie das Licht über die Dächer geht. Die Melonen sind übrigens kalt geworden, das hat auch keiner gedacht.'],
      },
    },
    {
      role: 'reisender',
      name: 'Brix (ehem. Schattengilde)',
      lines: {
        pre: ['Ich tauche hier unter, ganz unauffällig. Dass „ehem. Schattengilde“ auf meinem Schild steht, war Schnurriks Idee, er findet, man soll ehrlich sein.'],
        post: ['Ich repariere den Leuten hier die Sonnenschirme. Dann sagen sie Danke, und ich weiß jedes Mal nicht, wohin mit den Händen.'],
        done: ['Abends zähle ich die Käfige, die ich gebaut habe, und streiche die durch, die du aufgemacht hast. Die Liste ist fast ganz durchgestrichen, sie ist das Schönste, was ich besitze.'],
      },
    },
    {
      role: 'trainer',
      name: 'Falknerin Dina',
      lines: {
        pre: ['Soras Magmadrach fliegt und brennt, und Gestein trifft es vierfach. Wirf aus der Schulter, nicht aus dem Handgelenk!'],
        post: ['Sol hat auch ein Magmadrach, und die beiden streiten seit Jahren, wer es zuerst hatte. Nimm wieder Gestein, dann haben sie endlich etwas gemeinsam.'],
        done: ['In Himmelskrone geht Erde meistens ins Leere, weil fast alles fliegt. Aurelias Gewittrax aber bleibt am Boden, also heb dir einen guten Wurf Erde auf.'],
      },
    },
    {
      role: 'familie',
      name: 'Familie Sonnberg',
      lines: {
        pre: ['Im Sommer schlafen wir auf dem Dach, alle nebeneinander, und Opa erklärt die Sterne. Er kennt nur drei, aber die jeden Abend anders.'],
        post: ['Opa hat einen vierten Stern entdeckt, er war ganz aufgeregt! Es war dein Siegel, du kamst gerade die Straße herauf.'],
        done: ['Über dem Tempel kreist nachts etwas Helles, und Opa sagt, das ist Stern Nummer fünf. Wir lassen ihn in dem Glauben, auch wenn Sterne sonst nicht mit den Flügeln schlagen.'],
      },
    },
    {
      role: 'forscher',
      name: 'Professor Solans Assistentin Nia',
      lines: {
        pre: ['Ich bringe dem Professor jede Stunde ein Glas Wasser, und er gießt damit jede Stunde seinen Kaktus. Der Kaktus kann inzwischen schwimmen.'],
        post: ['Im Tempel habe ich ein altes Wandbild freigelegt: ein Vogel aus Feuer und davor ein Mensch mit einer Kapsel. Die Schuhe kommen mir bekannt vor, heb mal den Fuß.'],
        done: ['Neulich saß der Professor die halbe Nacht allein am Schrein und hat ihm von seiner Großmutter erzählt. Als er nach Hause ging, wurde es hinter ihm ein bisschen heller.'],
      },
    },
  ],
  quests: [
    {
      id: 'q14_flight',
      title: 'Feuervögel',
      giver: 'Professor Solan',
      kind: 'catchType',
      type: 'flug',
      count: 4,
      desc: 'Meine Großmutter sagte, der Feuervogel zeigt sich nur, wenn genug Flügel in der Luft sind. Fang vier verschiedene Flug-Pukaris, ich möchte so gern, dass sie recht hatte.',
      reward: { coins: 500, items: { sternball: 3 } },
    },
    {
      id: 'q14_jug',
      title: 'Der Sonnenkrug',
      giver: 'Töpferin Ines',
      kind: 'find',
      target: 'lostItem',
      desc: 'Mein Sonnenkrug hält das Wasser kalt, und genau deshalb trägt ihn ständig jemand weg. Diesmal steht er irgendwo beim Sonnentempel, ich höre ihn fast gluckern.',
      reward: { coins: 450, items: { aetherperle: 2 } },
    },
  ],
}
