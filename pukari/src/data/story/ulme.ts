/** What Professor Ulme says while the journey begins. */
import type { DialogueLine } from './dialogue.ts'

/**
 * The keys of `ULME`. As the table is a `Record` over this union, the type checker rejects a
 * script without lines as well as a misspelled key, so a new script has to be added in both
 * places. The texts assume a fixed course: `greet` sends the player to the pedestal, `reminder`
 * repeats that while no capsule has been chosen, `afterStarter` leads into the fight in the flower
 * bed, and `afterBattle` looks back on it. The last one also names a gift in figures, five
 * capsules, two care capsules and three healing drops, so the words must be kept in step with what
 * the player is really given.
 */
type Script = 'greet' | 'reminder' | 'afterStarter' | 'afterBattle'

/**
 * Named exactly like the field of `DialogueLine`, so that each line below can use the shorthand `{
 * who, mood, text }`; under another name the shorthand would create the wrong property. The same
 * speaker is written out separately in the finale, the guild scenes and the rival's announcement,
 * and a change here does not reach those.
 */
const who = 'Professor Ulme'

/** What the home professor says while the adventure opens, in the order of the scripts. */
// biome-ignore format: one line of dialogue a line
export const ULME: Readonly<Record<Script, readonly DialogueLine[]>> = {
  greet: [
    { who, mood: 'happy', text: 'Willkommen in Sonnenhain! Ich weiß, du wohnst hier, aber heute muss das sein. Ich bin Professor Ulme und erforsche, was Menschen und Pukaris verbindet. Ergebnis nach vierzig Jahren: meistens das Frühstück.' },
    { who, mood: 'talk', text: 'Pukaris leben überall. Im Gras, im Bach, in meiner linken Manteltasche. Und das hier ist eine Kapsel. Sie ist kein Käfig, merk dir das. Sie ist eine Einladung: Komm mit, wenn du magst.' },
    { who, mood: 'worried', text: 'Aber schau mal nach oben. Die sechzehn Himmelslichter werden schwächer, unseres auch. Und eine Bande, die sich Schattengilde nennt, fängt überall wilde Pukaris. Mir gefällt beides nicht. Beides zusammen gefällt mir überhaupt nicht.' },
    { who, mood: 'talk', text: 'Jemand muss durch alle Regionen reisen, die Licht-Siegel sammeln und herausfinden, was die Gilde vorhat. Ich kann nicht. Ich habe zwei schlechte Knie und einen sehr guten Sessel. Aber du hast gute Schuhe.' },
    { who, mood: 'happy', text: 'Unter meiner Glaskuppel liegen drei Kapseln auf dem Podest. Sieh dir jede an, ganz in Ruhe. Und dann lass den Kopf mal Pause machen und wähl mit dem Herzen.' },
  ],
  reminder: [
    { who, mood: 'talk', text: 'Das Podest steht unter der Glaskuppel. Untersuch ruhig alle drei Kapseln, die beißen nicht. Was drin ist, beißt höchstens ein bisschen.' },
  ],
  afterStarter: [
    { who, mood: 'happy', text: 'Ach, ihr zwei! Ihr passt zusammen, das sehe ich sogar ohne Brille. Ihr habt denselben Blick: neugierig und ein wenig hungrig.' },
    { who, mood: 'surprised', text: 'Nanu, da raschelt es im Beet vor der Kuppel! Ein wildes Pukari! Schnell, zeigt mir, wie ihr zusammen kämpft. Und Vorsicht, die Tulpen sind neu!' },
  ],
  afterBattle: [
    { who, mood: 'happy', text: 'Habt ihr das gemerkt? Ihr habt aufeinander gehört! Das ist das Schwerste, und ihr könnt es schon. Alles andere ist Übung. Und Tulpen wachsen nach.' },
    { who, mood: 'talk', text: 'Hier, für unterwegs: fünf Pukari-Kapseln, zwei Pflegekapseln, drei Heiltropfen und die Pfadkarte. Im Laden bekommst du Nachschub, und mit mehr Siegeln stehen dort neue Sorten Kapseln im Regal.' },
    { who, mood: 'talk', text: 'Geh zuerst auf den Siegelplatz vor der Arena und löse das Rätsel dort. Vorher macht Fels-Fiete seine Arena nicht auf. Der heißt nicht umsonst Fels. Und fang unterwegs Pukaris für dein Pukaribuch!' },
    { who, mood: 'happy', text: 'Wenn ihr müde seid, geht ins Heilzentrum, das kostet nichts. Wenn etwas fehlt, geht in den Laden. Und wenn ihr Heimweh habt, kommt zu mir. Ich habe immer Tee. Er ist immer kalt.' },
  ],
}
