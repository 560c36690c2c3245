/** What is said at the shadow guild's camps. */
import type { StoryScene } from './dialogue.ts'

/**
 * Speaker name for the two scenes in which she talks, the fourth at the stilt walkway and the last
 * at the summit; the other speakers are written out in each line. It stands above the table
 * because the array is built as soon as the module loads, and a `const` declared further down
 * could not be read yet. Changing it changes the speaker of her own lines only. Her name is also
 * spelled out inside the texts, for example "Befehl von Kommandantin Varga!" in the first scene
 * and "Ich bin Kommandantin Varga" in the fourth, so a new name or rank has to be carried over
 * there by hand.
 */
const varga = 'Kommandantin Varga'

/** The index is the guild site: the seven camps in the order of their regions, then the summit. */
// biome-ignore format: one line of dialogue a line
export const GUILD_SCENES: readonly StoryScene[] = [
  {
    title: 'Fangnetze im Windradfeld',
    intro: [
      { who: 'Kett', mood: 'surprised', text: 'Halt, stehen bleiben! Hier ist Sperrgebiet! Seit … Kora, seit wann?' },
      { who: 'Kora', mood: 'angry', text: 'Seit du vergessen hast, das Schild aufzustellen! Alle Pukaris hier gehören jetzt der Schattengilde. Befehl von Kommandantin Varga!' },
      { who: 'Kett', mood: 'talk', text: 'Genau. Also geh bitte noch mal zurück bis zum Baum. Wir holen das Schild, und dann kommst du wieder und erschrickst.' },
    ],
    win: [
      { who: 'Kora', mood: 'angry', text: 'Ich habe „links“ gerufen! Links! Und wohin springst du?' },
      { who: 'Kett', mood: 'angry', text: 'Nach links! Du standest mir gegenüber, da ist dein Links mein Rechts! Ach, ab in den Ballon, das klären wir oben!' },
      { who: 'Erzähler', mood: 'talk', text: 'Man hört die beiden noch streiten, als der Ballon schon hinter den Hügeln ist. Du klappst das Fanggerät auf. Erst kommt eine Nase heraus, dann der Rest. Dann noch elf Nasen.' },
    ],
  },
  {
    title: 'Käfige im Unterholz',
    intro: [
      { who: 'Selma', mood: 'happy', text: 'Ah, Publikum! Endlich! Ich bin Selma, Sammlerin des Seltenen, Königin des Glitzerns. Klatschen bitte erst nach der Verbeugung.' },
      { who: 'Selma', mood: 'talk', text: 'Diese Flügel! Diese reizenden Nester! Viel zu schön für einen Wald, in dem bloß Käfer zuschauen. Die Gilde schenkt ihnen eine Bühne. Gut, sie hat Gitterstäbe.' },
    ],
    win: [
      { who: 'Selma', mood: 'angry', text: 'Ausgebuht! Von einem Wald! Aber das war nur der erste Akt, mein Schatz. Und in der Pause bekommst du keinen Keks!' },
      { who: 'Erzähler', mood: 'talk', text: 'Selma rauscht davon, ihre Schleppe bleibt in den Brombeeren hängen. Du öffnest die Käfige. Oben in den Ästen wird es laut: Da kommt jemand nach Hause.' },
    ],
  },
  {
    title: 'Die Forschungsstation',
    intro: [
      { who: 'Brix', mood: 'worried', text: 'Oh. Besuch. Bitte nicht auf den roten Knopf lehnen. Und nicht auf den blauen. Entschuldigung. Ich bin Brix, und das ist … also, das ist meine Maschine.' },
      { who: 'Brix', mood: 'sad', text: 'Sie speichert Licht in Kristallen, damit es nie mehr ausgeht. Dafür braucht sie die Kraft von Hunderten Pukaris. So war das nicht geplant. Am Anfang war es eine Nachttischlampe.' },
      { who: 'Brix', mood: 'worried', text: 'Ich darf dich hier nicht durchlassen. Guck nicht so, Schnurrik, ich weiß es ja selbst. Können wir … könnten wir bitte ganz vorsichtig kämpfen?' },
    ],
    win: [
      { who: 'Brix', mood: 'sad', text: 'Nach jedem Treffer hast du zuerst nach deinem Pukari geschaut. Nicht nach mir. Nicht danach, wer vorn liegt. So habe ich das früher auch gemacht.' },
      { who: 'Brix', mood: 'talk', text: 'Also gut. Roter Knopf, blauer Knopf … aus. Hör mal, wie still das ist! Komm, Schnurrik, wir gehen. Und falls jemand fragt: Die Sicherung war’s.' },
      { who: 'Erzähler', mood: 'talk', text: 'Der Vulkan hört auf zu summen. Eine Klappe nach der anderen springt auf, und die gefangenen Pukaris drängen ins Freie. Es sind so viele, dass sie sich an der Tür anstellen.' },
    ],
  },
  {
    title: 'Begegnung am Stelzensteg',
    intro: [
      { who: varga, mood: 'angry', text: 'Zwei Lager, eine Station, einundsechzig Netze! So viel hast du mich bisher gekostet. Ich bin Kommandantin Varga. Ich zähle immer nach.' },
      { who: varga, mood: 'talk', text: 'Die Lichter sterben. Jedes Jahr sind sie ein wenig schwächer. Alle könnten es sehen, und alle schauen weg. Ich tue, was nötig ist.' },
      { who: varga, mood: 'angry', text: 'Du hältst mich für grausam. Warte, bis du einmal eine Nacht erlebst, die nicht aufhört. Dann reden wir weiter.' },
    ],
    win: [
      { who: varga, mood: 'talk', text: 'Du kämpfst gut. Schade, dass du für die Dunkelheit kämpfst und es nicht einmal merkst. Brix! Kristalle einpacken, wir fliegen. … Brix?' },
      { who: varga, mood: 'angry', text: 'Du bleibst? Wie du willst. Einen Tüftler kann ich ersetzen. Ein Licht nicht. Leinen los!' },
      { who: 'Erzähler', mood: 'talk', text: 'Der Ballon verschwindet im Nebel. Brix schaut ihm nach, dann auf seine Schuhe. Er flüstert den Käfigen etwas zu, legt dir die Schlüssel hin und läuft davon.' },
      { who: 'Erzähler', mood: 'happy', text: 'Du schließt einen Käfig nach dem anderen auf. Im letzten flackert ein Laternchen, fast schon aus. An seinem Bändchen steht in Kinderschrift: „Gehört zu Rian“. Du sagst ihm, dass Rian es sucht. Da wird es so hell, dass der Nebel Platz macht.' },
    ],
  },
  {
    title: 'Der Ballon im Weltenbaum',
    intro: [
      { who: 'Selma', mood: 'angry', text: 'Nicht lachen! Ich hing da oben nicht fest, ich schwebte dramatisch! Wer stellt denn auch einen Baum mitten in den Himmel?' },
      { who: 'Selma', mood: 'talk', text: 'Nun ja, wenn ich schon einmal hier bin, nehme ich die Nester eben mit. Zweiter Akt: Selma und das Gold der Wipfel. Ruhe im Parkett!' },
    ],
    win: [
      { who: 'Selma', mood: 'sad', text: 'Genug für heute. Ich habe Harz in den Haaren und ein Nest auf dem Hut, und das Nest ist bewohnt. Hör zu, einmal ohne Theater: Varga hat etwas vor, oben am Sternengipfel. Und das gefällt nicht einmal mir.' },
      { who: 'Erzähler', mood: 'talk', text: 'Der Ballon reißt sich los und hoppelt über die Wipfel davon. Alle Nester kommen zurück an ihren Ast. In einem knackt gerade ein Ei. Was da herausschaut, hält dich für seine Mutter.' },
    ],
  },
  {
    title: 'Das versteckte Lager',
    intro: [
      { who: 'Kett', mood: 'surprised', text: 'Wie hast du uns gefunden? Das Lager ist geheim! Es steht sogar draußen dran!' },
      { who: 'Kora', mood: 'angry', text: 'Du hast „Geheimes Lager“ an die Tür gemalt? Kett! Hier liegt das ganze Licht, das Varga für den Sternengipfel braucht!' },
      { who: 'Kett', mood: 'angry', text: 'Und du hast gerade „Sternengipfel“ gesagt! Laut! Jetzt müssen wir kämpfen, sonst ist hier überhaupt nichts mehr geheim!' },
    ],
    win: [
      { who: 'Kora', mood: 'surprised', text: 'Alles verloren und alles verraten, und es ist noch nicht mal Mittag. Das ist sogar für uns ein Rekord. Lauf, Kett! Nein, nimm die Tür! Die Tür!' },
      { who: 'Erzähler', mood: 'talk', text: 'Zwischen den leuchtenden Kisten sitzen die Pukaris, die sie bewachen mussten. Du machst ihre Leinen los. Keines rennt weg. Sie rücken erst einmal ganz nah an dich heran.' },
    ],
  },
  {
    title: 'Brix’ Entscheidung',
    intro: [
      { who: 'Brix', mood: 'worried', text: 'Du bist es! Gut! Ich bin raus aus der Gilde. Ich habe einen Zettel hingelegt, auf dem „Entschuldigung“ steht. Jetzt soll Selma mich zurückholen. Sie hat ein Seil dabei. Und Scheinwerfer.' },
      { who: 'Selma', mood: 'angry', text: 'Letzter Akt! Der Verräter kehrt heim, das Publikum schluchzt, der Vorhang fällt! Und wer latscht mir wieder mitten durchs Bühnenbild? Du!' },
    ],
    win: [
      { who: 'Selma', mood: 'sad', text: 'Kein Applaus. Nicht einmal von mir. Weißt du was? Ich höre auf. Ich mache ein Theater auf, ein richtiges, mit Stühlen statt Käfigen. Und auf die Bühne darf nur, wer will.' },
      { who: 'Brix', mood: 'happy', text: 'Sie hat das Seil dagelassen. Und mich! Hier, das ist für dich, meine Zugangskarte. Damit geht die Sperre am Sternengipfel auf. Auf dem Foto sieht man fast nur Schnurrik, aber der Tür ist das egal.' },
      { who: 'Brix', mood: 'worried', text: 'Beeil dich bitte. Varga will alle sechzehn Lichter in ihre Maschine leiten, alle auf einmal. Ich habe es dreimal nachgerechnet. Danach ist es überall dunkel, nur in der Maschine nicht.' },
    ],
  },
  {
    title: 'Die Maschine am Sternengipfel',
    intro: [
      { who: varga, mood: 'talk', text: 'Sechzehn Siegel, und du bist den ganzen Weg gelaufen. Das hätte ich nicht erwartet. Sieh hin, solange du noch etwas siehst: sechzehn Kristalle. Für jedes Licht ein Platz, an dem ihm nichts passiert.' },
      { who: varga, mood: 'angry', text: 'Als ich sieben war, ging unser Licht aus. Ich saß am Fenster und zählte. Bei zehntausend kam immer noch niemand. Das soll keinem Kind mehr passieren. Keinem!' },
      { who: varga, mood: 'angry', text: 'Ein Hebel noch, dann geht nie wieder ein Licht aus, weil ich es nicht erlaube. Du stehst vor diesem Hebel. Geh zur Seite!' },
    ],
    win: [
      { who: varga, mood: 'surprised', text: 'Die Maschine steht. Aber die Lichter … sie werden heller. Heller als in jedem meiner Kristalle. Das kann nicht sein. Ich habe doch alles gemessen!' },
      { who: 'Professor Ulme', mood: 'talk', text: 'Und du hast richtig gemessen, Varga. Sie leuchten, wenn Menschen und Pukaris einander vertrauen. Mit jedem Käfig wurde es dunkler. Du hast mir damals geschrieben, und ich habe dir einen Kalender geschickt. Ich hätte kommen sollen. Jetzt bin ich da.' },
      { who: 'Brix', mood: 'happy', text: 'Roter Knopf, blauer Knopf. Aus, für immer! Und, Varga? Den allerersten Plan habe ich noch. Die Nachttischlampe. Ich baue sie dir, wenn du magst.' },
      { who: varga, mood: 'sad', text: 'In dem Herbst, bevor es dunkel wurde, hatte unser Dorf die Pukaris fortgejagt. Ich zähle alles, und das habe ich nie zusammengezählt. Ich habe mich geirrt. Die Schattengilde gibt es nicht mehr. Macht die Käfige auf.' },
      { who: 'Kora', mood: 'sad', text: 'Wir helfen mit. Wir bringen jedes Pukari zurück, genau dahin, wo wir es geklaut haben. Kett hat alles aufgeschrieben. Kett? Wo ist der Zettel?' },
      { who: 'Professorin Astra', mood: 'happy', text: 'Schaut nach oben! Sechzehn Lichter, und zusammen sind sie ein Stern. So hat ihn seit hundert Jahren niemand gesehen. Und da drüben öffnet sich das Tor der Sternenliga. Ich glaube, es meint dich.' },
    ],
  },
]
