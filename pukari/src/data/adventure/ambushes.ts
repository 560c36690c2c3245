/** Where the shadow guild waits beside the road, and what is said there. */
import type { StoryScene } from '../story/dialogue.ts'

/**
 * The guild waits on a path with a creature that it has just caught; "{mon}" stands for its name. It may
 * have neither legs nor feathers: the region's pool decides who it is.
 */
export interface AmbushScene extends StoryScene {
  /** Key of the guild's members. */
  member: 'grunt' | 'kett'
  format?: 'double'
  /** Name of the path. */
  where: string
}

const varga = 'Kommandantin Varga'

/** By region id: every region without a guild camp has one. */
// biome-ignore format: one line of dialogue a line
export const AMBUSHES: Readonly<Record<number, AmbushScene>> = {
  0: {
    title: 'Hilferufe am Südpfad',
    member: 'grunt',
    where: 'Südpfad',
    intro: [
      { who: 'Erzähler', mood: 'surprised', text: 'Im hohen Gras zuckt ein Netz. {mon} zappelt darin und ruft, so laut es kann.' },
      { who: 'Gildenhelfer', mood: 'angry', text: '… einhundertvier, einhundertfünf … Ruhe im Netz! Kommandantin Varga will jedes Pukari im Tal, gezählt und verpackt. {mon} ist Nummer einhundertsechs.' },
      { who: 'Gildenhelfer', mood: 'angry', text: 'Und was wird das? Ein Kind mit einer Kapsel! Uuuh, meine Knie schlottern. Warte, nein, das ist nur der Wind.' },
    ],
    win: [
      { who: 'Gildenhelfer', mood: 'sad', text: 'Besiegt. Von einem Kind mit einer Kapsel. Das kommt nicht in den Bericht.' },
      { who: varga, mood: 'angry', text: 'Krrk! Varga hier, am Funkgerät. Warum höre ich Kampflärm? Du solltest zählen.' },
      { who: 'Gildenhelfer', mood: 'worried', text: 'Das, äh, das war mein Magen, Kommandantin! Ich komme sofort zurück! Ich renne sogar!' },
      { who: 'Erzähler', mood: 'talk', text: 'Ein Ballon gleitet lautlos nach Norden davon, violett und orange. {mon} schüttelt sich die Halme aus dem Gesicht, stupst dich an und hüpft zurück ins Gras.' },
    ],
  },
  1: {
    title: 'Netze im Hafen',
    member: 'kett',
    format: 'double',
    where: 'Hafenweg',
    intro: [
      { who: 'Kett', mood: 'happy', text: 'Zappel du nur, {mon}! Damit haben wir von Vargas Liste schon …' },
      { who: 'Kora', mood: 'surprised', text: '… eins. Wir haben eins, Kett. Von dreihundert. Und da steht jemand und guckt!' },
      { who: 'Kett', mood: 'angry', text: 'Dann guck gut hin, du! Vor dir stehen Kett und Kora! Einzeln sind wir so mittel, aber zusammen sind wir unschlagbar!' },
    ],
    win: [
      { who: 'Kora', mood: 'angry', text: 'Unschlagbar, hat er gesagt! Zusammen, hat er gesagt! Und wer hat mittendrin einer Möwe nachgeschaut?' },
      { who: 'Kett', mood: 'sad', text: 'Es war eine sehr große Möwe. Lass das Netz fallen, Kora, und lauf!' },
      { who: 'Erzähler', mood: 'talk', text: 'Die Zwillinge rennen los, jeder in eine andere Richtung, und stoßen am Ende des Stegs wieder zusammen. {mon} kriecht aus dem Netz und schüttelt sich, dass es nur so spritzt.' },
    ],
  },
  3: {
    title: 'Geisterfang unter Kirschblüten',
    member: 'grunt',
    where: 'Kirschweg',
    intro: [
      { who: 'Gildenhelfer', mood: 'happy', text: 'Wie schön du leuchtest, {mon}! Ein echter kleiner Geist für Selmas Sammlung. Dafür gibt sie mir bestimmt ein Autogramm. Ein zweites!' },
      { who: 'Gildenhelfer', mood: 'angry', text: 'He, dich kenne ich doch! Dein Bild hängt bei uns in der Küche. Jemand hat dir einen Schnurrbart gemalt, aber du bist es!' },
    ],
    win: [
      { who: 'Gildenhelfer', mood: 'worried', text: 'Bitte sag Selma nichts davon. Wenn sie wütend ist, singt sie. Und sie kennt so viele Strophen.' },
      { who: 'Erzähler', mood: 'talk', text: 'Die Maschen gehen auf. {mon} schwebt zwischen den Blüten davon, wird blasser und blasser und ist fort. Nur eine Blüte hüpft noch ein Stück durch die Luft, als säße sie auf einem Kopf.' },
    ],
  },
  5: {
    title: 'Eierdiebe an der Klippe',
    member: 'grunt',
    format: 'double',
    where: 'Klippenpfad',
    intro: [
      { who: 'Gildenhelfer', mood: 'talk', text: 'Vorsichtig einpacken, die Nester! Für alles, was fliegt, gibt Varga doppelte Punkte. Noch zwei, und ich kriege den Toaster.' },
      { who: 'Gildenhelferin', mood: 'angry', text: 'Den Toaster kriege ich! Und du da, Hände weg, das sind unsere Punkte!' },
    ],
    win: [
      { who: 'Gildenhelferin', mood: 'sad', text: 'Null Punkte. Weißt du eigentlich, wie lange ich schon kaltes Brot esse?' },
      { who: 'Erzähler', mood: 'happy', text: 'Du trägst die Nester zurück auf ihre Felsvorsprünge, eins nach dem anderen. {mon} schaut in jedes hinein, zählt nach und nickt zufrieden.' },
    ],
  },
  7: {
    title: 'Störsender unter den Sternen',
    member: 'grunt',
    where: 'Sternenweg',
    intro: [
      { who: 'Gildenhelfer', mood: 'talk', text: 'Antenne steht, {mon} sitzt im Kasten und macht Strom. Jetzt rauscht es im Teleskop, und keiner merkt, wie das Licht flackert.' },
      { who: 'Brix', mood: 'worried', text: 'Ähm. Hallo. Hier, hinter dem Busch. In den Kasten gehört eine Batterie! Da darf doch niemand drinsitzen!' },
      { who: 'Gildenhelfer', mood: 'angry', text: 'Batterien waren alle! Und seit wann können Büsche … Moment, wer bist denn du? Finger weg von meiner Antenne!' },
    ],
    win: [
      { who: 'Brix', mood: 'sad', text: 'Danke. Ich hätte den Kasten selbst aufmachen müssen. Ich kann fast alles reparieren, nur das mit dem Mut klemmt.' },
      { who: 'Erzähler', mood: 'talk', text: 'Als du hinter den Busch schaust, ist da nur Dunkelheit. {mon} schlüpft aus dem Kasten und streckt sich unter den Sternen. In der Sternwarte ruft jemand: „Ich sehe wieder was!“' },
    ],
  },
  9: {
    title: 'Der Eisbohrer',
    member: 'kett',
    format: 'double',
    where: 'Frostpfad',
    intro: [
      { who: 'Kora', mood: 'talk', text: 'Noch zwei Meter, dann sind wir durch. Unter dem Eis schlafen Pukaris, die sind bis obenhin voll mit Kälte. Genau die braucht Varga.' },
      { who: 'Kett', mood: 'worried', text: 'Ich bin auch bis obenhin voll mit Kälte. Ich spüre meine Nase nicht mehr. Kora, habe ich noch eine Nase?' },
      { who: 'Kora', mood: 'angry', text: 'Ja, und sie läuft! Hättest du die Mützen eingepackt! Und da kommt auch noch unser Dauergast. Bohrer auf volle Kraft!' },
    ],
    win: [
      { who: 'Kett', mood: 'sad', text: 'Verloren. Und festgefroren. Zieh mal, Kora. Fester. … Das war nur der Schuh.' },
      { who: 'Erzähler', mood: 'talk', text: 'Der Bohrer hustet und bleibt stehen. Aus dem Loch kommt {mon}, blinzelt in den Schnee und gähnt so lange, dass du mitgähnen musst. Dann zieht es los und sucht sich ein neues Bett.' },
    ],
  },
  11: {
    title: 'Blitzfalle in der Steppe',
    member: 'grunt',
    format: 'double',
    where: 'Steppenweg',
    intro: [
      { who: 'Gildenhelfer', mood: 'happy', text: 'Achtundneunzig Prozent! Zappel noch mal kräftig, {mon}, dann ist die Batterie für den Gipfel voll, und wir haben Feierabend!' },
      { who: varga, mood: 'angry', text: 'Noch nicht. Dreht euch um. Ja, ich sehe euch, ich bin das Lichtbild über der Batterie. Dieses Bild kostet Strom, also nur vier Worte: Haltet das Kind auf.' },
    ],
    win: [
      { who: varga, mood: 'talk', text: 'Zwei Prozent haben gefehlt. Zwei. Du kämpfst wie jemand, der noch nie im Dunkeln saß. Ich gönne es dir, weißt du das?' },
      { who: 'Erzähler', mood: 'happy', text: 'Das Lichtbild erlischt. Die Batterie macht „fump“ und verpufft zu tausend Funken, die nicht einmal kitzeln. {mon} jagt ihnen hinterher, quer durch die Steppe.' },
    ],
  },
  13: {
    title: 'Jagd auf einen Verräter',
    member: 'grunt',
    format: 'double',
    where: 'Gezeitenweg',
    intro: [
      { who: 'Gildenhelfer', mood: 'talk', text: 'Der Plan ist genial. {mon} sitzt da und guckt traurig. Brix kann traurige Pukaris nicht aushalten. Also kommt er angerannt, und zack, haben wir den Verräter!' },
      { who: 'Gildenhelferin', mood: 'angry', text: 'Da kommt wer! Das ist aber nicht Brix. Brix ist länger und entschuldigt sich mehr. He, du! Du stehst auf unserer Falle!' },
    ],
    win: [
      { who: 'Gildenhelferin', mood: 'worried', text: 'Und was sagen wir jetzt Varga? Wir sagen, es war die Flut. Die Flut nimmt ständig irgendwas mit.' },
      { who: 'Erzähler', mood: 'talk', text: '{mon} guckt kein bisschen traurig mehr. Weit draußen im Watt steht ein Mann mit einer Katze auf der Schulter und winkt. Du blinzelst, und da ist nur noch Mondlicht.' },
    ],
  },
  15: {
    title: 'Vorhut vor dem Gipfel',
    member: 'kett',
    format: 'double',
    where: 'Wolkenweg',
    intro: [
      { who: 'Kora', mood: 'worried', text: 'Kannst du nicht einfach vorbeigehen? Varga braucht {mon} für ihre Maschine. Sie hat gesagt, es tut nicht weh. Sie hat dabei nur so komisch aus dem Fenster geschaut.' },
      { who: 'Kett', mood: 'angry', text: 'Niemand geht hier vorbei! Diesmal haben wir an alles gedacht! Netz, Mützen, sogar das Schild!' },
    ],
    win: [
      { who: 'Kora', mood: 'sad', text: 'Fünfmal verloren, Kett. Fünfmal! Und wenn das gar kein Pech ist? Wenn wir einfach auf der falschen Seite stehen?' },
      { who: 'Kett', mood: 'sad', text: 'Das würde eine Menge erklären. Mach das Netz auf. Ich gucke so lange weg, dann war es keiner.' },
      { who: 'Erzähler', mood: 'talk', text: 'Kora macht das Netz auf. {mon} sieht die beiden lange an, als wollte es sich ihre Gesichter merken. Dann läuft es los, mitten in die Wolken, und Kett guckt doch.' },
    ],
  },
}
