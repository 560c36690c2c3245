/** Rian, who is always a little ahead, and what he says at each meeting. */
import type { DialogueLine } from './dialogue.ts'

/** The rival's lines carry no speaker: the game names him. */
type RivalLine = Omit<DialogueLine, 'who'>

/**
 * One encounter with the rival, told from the player's side: `win` is what he says when he has
 * been beaten, `lose` when he has won. That is why the first meeting has an angry `win` and a
 * happy `lose`. All three parts are required lists, since a part may take more than one line, as
 * `win` does in the fifth meeting. Because a lost meeting comes round again, `before` and `lose`
 * have to make sense when they are read a second time.
 */
export interface RivalMeeting {
  before: readonly RivalLine[]
  /** After the player has won. */
  win: readonly RivalLine[]
  /** After the player has lost; the meeting is repeated on the next visit. */
  lose: readonly RivalLine[]
}

/**
 * Keeps everything the rival needs in one record. `ulme` is a full `DialogueLine` with its own
 * speaker, because it is the professor who talks there, whereas the lines in `stages` leave the
 * speaker out and rely on `name`. Moving a line from one to the other therefore means adding or
 * removing `who`.
 */
export interface Rival {
  /**
   * The one place that names the speaker of the lines in `stages`. It does not reach the running
   * text: the professor's announcement says "Rian war eben hier", and the tag on the Laternchen in
   * the guild scenes reads "Gehört zu Rian", so both would keep the old name after a change here.
   */
  name: string
  /** The home professor announces him. */
  ulme: DialogueLine
  /**
   * The order is the order of the plot, so entries cannot be swapped or inserted freely. In the
   * third meeting he misses his Laternchen, in the fourth he thanks the player for freeing it,
   * which happens in the `win` part of the guild scene at index 3; the fourth meeting only makes
   * sense after that victory. The texts also count on the player's progress: after a defeat in the
   * first meeting he says fifteen seals are still to go, which fits a player who holds one of the
   * sixteen.
   */
  stages: readonly RivalMeeting[]
}

/**
 * The stolen Laternchen is not the creature from his capsule, which fights in every meeting. It joins his
 * team at the fourth, and by then it has grown into a Sternlaterne.
 */
// biome-ignore format: one line of dialogue a line
export const RIVAL: Rival = {
  name: 'Rian',
  ulme: { who: 'Professor Ulme', mood: 'happy', text: 'Ach ja, Rian war eben hier, mein anderer Schützling. Er hat sich aus meiner Manteltasche die Kapsel geschnappt, deren Pukari gegen deins im Vorteil ist. Reiner Zufall, sagt er. Er will alle Siegel vor dir haben. Ihr lauft euch bestimmt über den Weg!' },
  stages: [
    {
      before: [
        { mood: 'happy', text: 'Da bist du ja! Ich stehe hier schon so lange, dass mich zwei Touristen mit einem Wegweiser verwechselt haben.' },
        { mood: 'talk', text: 'Rate, welche Kapsel ich genommen habe! Genau, die gegen deine gewinnt. Ich habe extra gewartet, was du nimmst. Los, wer verliert, zahlt das Eis!' },
      ],
      win: [{ mood: 'angry', text: 'Glück! Das war Glück, und außerdem hat die Sonne geblendet! Im Käferwald treffen wir uns wieder. Da ist Schatten!' }],
      lose: [{ mood: 'happy', text: 'Einmal Erdbeere, bitte! Und guck nicht so. Dir fehlen nur noch fünfzehn Siegel, das holst du doch locker auf. In hundert Jahren.' }],
    },
    {
      before: [
        { mood: 'worried', text: 'Pst! Hörst du das? Nein, eben nicht. Hier müsste es überall piepsen. Die Nester sind leer, und in den Büschen hängt violettes Garn. Das war die Schattengilde.' },
        { mood: 'talk', text: 'Die nehme ich mir vor, und zwar allein. Aber erst muss ich wissen, ob mein Team so weit ist. Also streng dich an, ja? Höflich sein kannst du morgen.' },
      ],
      win: [{ mood: 'sad', text: 'Nein. Noch nicht so weit. Pass auf dich auf, wenn du die Gilde triffst. Die kämpfen nicht fair. Die sagen vorher nicht mal „Achtung, fertig, los“.' }],
      lose: [{ mood: 'happy', text: 'Wir sind so weit! Hast du den letzten Angriff gesehen? Ruh dich aus, ich rette inzwischen den Wald. Wenn ich zum Abendessen nicht zurück bin, heb mir was auf.' }],
    },
    {
      before: [
        { mood: 'sad', text: 'Die Gilde hat mein Laternchen. Mein allererstes Pukari, von lange vor den Kapseln. Es hat neben meinem Bett geleuchtet, als ich klein war und Angst im Dunkeln hatte. Jetzt sitzt es selbst im Dunkeln, und ich bin nicht da.' },
        { mood: 'angry', text: 'Ich hole es zurück! Aber wenn mein Team zu schwach ist, verliere ich es zum zweiten Mal. Also prüf uns. Und wehe, du schonst mich!' },
      ],
      win: [{ mood: 'sad', text: 'Es reicht nicht. Du bist stärker als ich. Das sage ich nur einmal, und nur hier, wo einen im Nebel keiner sieht. Bring es mir zurück. Bitte.' }],
      lose: [{ mood: 'talk', text: 'Gut. Wir sind stark genug. Aber falls du es vor mir findest: Sing ihm was vor, das beruhigt es. Du musst dafür nicht singen können. Ich kann es auch nicht.' }],
    },
    {
      before: [
        { mood: 'happy', text: 'Es ist wieder da! Mitten in der Nacht war mein Zelt taghell, und da saß es! Du hast es am Stelzensteg aus dem Käfig geholt. Ich habe überhaupt nicht geweint. Frag nicht nach!' },
        { mood: 'happy', text: 'Und weißt du, was dann passiert ist? Es hat mich angeguckt und ist gewachsen. Eine Sternlaterne! Wir wollen uns bei dir bedanken, und im Reden sind wir beide schlecht. Also machen wir es mit allem, was wir haben!' },
      ],
      win: [{ mood: 'happy', text: 'Verloren, und ich grinse trotzdem. Ist das normal? Komm, das Eis geht auf mich. Mein Laternchen nimmt Zitrone. Es heißt weiter Laternchen, da ist es eigen.' }],
      lose: [{ mood: 'surprised', text: 'Moment. Wir haben gewonnen? Gegen dich? Hat das jemand gesehen? Irgendwer? Der Kristall da zählt nicht als Zeuge, oder?' }],
    },
    {
      before: [
        { mood: 'worried', text: 'Da oben ist er, der Gipfel. Ich habe kein Auge zugemacht. Nicht wegen der Höhe. Na gut, auch wegen der Höhe.' },
        { mood: 'angry', text: 'Varga hätte mein Laternchen ausgehen lassen. Wir halten sie auf, du und ich! Aber vorher ein letzter Kampf. Ohne Ausreden. Diesmal darf sogar die Sonne blenden.' },
      ],
      win: [
        { mood: 'happy', text: 'Die Sonne hat nicht geblendet. Der Wind kam auch nicht von der falschen Seite. Du bist einfach richtig gut. Puh, jetzt ist es raus. Tut gar nicht weh!' },
        { mood: 'happy', text: 'Geh du hoch. Ich bleibe hier und passe auf Himmelskrone auf, falls die Gilde Ärger macht. Und nimm meine Ausrüstung mit, alles. Nur das Eis essen wir zusammen, wenn du wieder unten bist. Versprochen?' },
      ],
      lose: [{ mood: 'worried', text: 'He, nicht schlappmachen! Gegen mich darfst du verlieren, gegen Varga nicht. Iss was, schlaf dich aus, und dann noch mal. Ich gehe nicht weg.' }],
    },
  ],
}
