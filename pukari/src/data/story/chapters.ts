/** The story's outline: the slides before it and its chapters. */
import type { StorySlide } from './dialogue.ts'

/** Shown one after another when a new adventure starts. */
export const INTRO_SLIDES: readonly StorySlide[] = [
  {
    title: 'Die Welt der Pukaris',
    text: 'Sechzehn Regionen gibt es, und über jeder steht ein Licht am Himmel. Darunter leben Menschen und Pukaris zusammen, seit Jahrhunderten schon. Sie teilen sich Wiesen, Häfen und die sonnigsten Fensterbänke.',
  },
  {
    title: 'Die Licht-Siegel',
    text: 'In jeder Region hütet eine Arena ein Licht-Siegel. Man kann es nicht kaufen, nicht finden und nicht erben, nur gewinnen. Wer alle sechzehn trägt, darf die Sternenliga herausfordern.',
  },
  {
    title: 'Ein Schatten zieht auf',
    text: 'Doch die Lichter flackern. Über den Feldern wurde ein Ballon gesehen, violett und orange. Niemand hat ihn landen hören. Am nächsten Morgen fehlten die Pukaris.',
  },
  {
    title: 'Sonnenhain',
    text: 'Deine Reise beginnt zu Hause, in Sonnenhain im Moostal. Professor Ulme wartet vor seiner Glaskuppel auf dich. Er hat Tee gekocht und ihn schon wieder vergessen.',
  },
]

/**
 * The index is the chapter. A professor tells each text once, after "Neuigkeiten: ", and the quest book
 * keeps it: it must sound right from all sixteen of them.
 */
export const CHAPTERS: readonly StorySlide[] = [
  {
    title: 'Das Erwachen',
    text: 'Das uralte Himmelslicht über Sonnenhain verblasst. Aus dem Labor dort kommt eine Bitte an dich: Bring die sechzehn Licht-Siegel zusammen! Die Schattengilde stiehlt in jeder Region Pukaris, und Rian will unbedingt vor dir am Ziel sein.',
  },
  {
    title: 'Funken im Feld',
    text: 'Im Funkenfeld bist du zum ersten Mal mitten in ein Lager der Schattengilde geraten. Jetzt ist klar, was ihre Fanggeräte tun: Sie saugen wilden Pukaris die Kraft ab, bis nur noch Müdigkeit übrig ist.',
  },
  {
    title: 'Die Station im Glutkegel',
    text: 'In der Forschungsstation im Glutland hat der Tüftler Brix eine Maschine gebaut, die Licht speichert. Brix entschuldigt sich dafür bei jeder Schraube. Kommandantin Varga entschuldigt sich bei niemandem. Sie treibt das Projekt voran.',
  },
  {
    title: 'Risse im Nebel',
    text: 'Brix zweifelt. Varga nicht: Sie will alle sechzehn Lichter in Kristalle sperren und über sie bestimmen. Die Professoren arbeiten jetzt zusammen, zum ersten Mal seit dem Streit um die Kaffeekasse. Und Rian hat selbst erlebt, wie weit die Gilde geht.',
  },
  {
    title: 'Der Weg zum Sternengipfel',
    text: 'Brix hat dir seine Zugangskarte gegeben. Mit ihr öffnet sich die Sperre am Sternengipfel. Dort oben wartet Varga, und ihre Maschine läuft schon warm.',
  },
  {
    title: 'Die Sternenliga',
    text: 'Die Lichter leuchten wieder, und in allen sechzehn Regionen stehen die Leute im Schlafanzug auf der Straße und schauen hoch. Für dich geht es weiter: In der Sternenliga warten fünf Meisterprüfungen.',
  },
  {
    title: 'Sternenmeister',
    text: 'Alle fünf Prüfungen bestanden: Du bist Sternenmeister! Ausruhen kannst du später. Von den vier uralten Wächtern gibt es bisher nur Legenden, die Champions trainieren heimlich, und ein ganz volles Pukaribuch hat noch nie jemand gesehen.',
  },
]
