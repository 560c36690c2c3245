import { beforeEach, expect, test } from 'vitest'
import { REGIONS } from '../../pukari/src/data/regions.ts'
import '../velmora-chatfilter.ts'

const { check, mask, setExtra, tidy } = globalThis.VelmoraChatFilter!
beforeEach(() => setExtra(null))

const reason = (text: string, max?: number) => check(text, max).reason

/** Every sentence that somebody in the creature game says. */
function sentences(value: unknown): string[] {
  if (typeof value === 'string') return value.split(/(?<=[.!?])\s+/).filter(text => text.includes(' '))
  return typeof value === 'object' && value !== null ? Object.values(value).flatMap(sentences) : []
}

test('friendly words pass, however many', () => {
  const friendly = [
    ...sentences(REGIONS),
    'Hat jemand Nutella dabei?',
    'Im Depot liegt noch ein Trank',
    'Ich nehme Shiitake-Pilze',
    'Mein Titan hat Level 40',
    'Wer spielt Fagott?',
    'Die Titelmusik ist schön',
    'Ich habe 10000 Punkte',
  ]
  expect(friendly.length).toBeGreaterThan(200)
  expect(friendly.filter(text => mask(text) !== text)).toEqual([])
  expect(friendly.filter(text => reason(text) === 'bad')).toEqual([])
})

test.each([
  'Du Idiot',
  'du 1d10t',
  'Iiiidiooooot!',
  'i d i o t',
  'i.d-i*o_t',
  'idiót',
  'idio\u0301t',
  'Volidiot',
  'Halts Maul',
])('"%s" is not friendly', text => {
  expect(reason(text)).toBe('bad')
})

const hostile = `
  Du Hurensohn | du hur3ns0hn | H u r e n s o h n | Hurrrrensohn | deine Mutter ist eine Hure | geh weg du huso
  Du Wichser! | w1xxer | Arschloch | a.r.s.c.h.l.o.c.h | Fresse jetzt | hdf | Halt endlich dein Maul!
  Bist du behindert? | du Spasti | Mi$$geburt | FICK DICH | f1ck d1ch | fiiiick dich | 𝕱𝖎𝖈𝖐 dich | fuck you | b!tch du Bitch
  amk geh off | siktir lan | du Neger | scheiß Kanacke | Schwuchtel | Heil Hitler | ihr gehört vergast
  Ich bring dich um | Ich bringe dich um! | ich bringe dich um 😡 | Morgen bringe ich dich um, ich schwöre: ich töte dich
  Ich stech dich ab | ich werde dich abstechen | Ich will dich umbringen | geh sterben | Häng dich auf | kys
  Sieg Heil | Sieg-Heil, Leute | Siiieg Heil ihr alle | siegheil | Niggers | ihr Niggas | Nazi88 | Du Nazischwein
  Nazisau | Dummkopf | du Schwachkopf | Mistkerl | Miststück | d'Idioten | deine Mudda is ne Hure's
  ar'schloch | Ar’schloch | Ars\u200bchloch | Idi\u2066ot | Vollidi\u3164ot | Hu\u{e0020}rensohn
  bring dich um. Keiner mag dich | begeh Selbstmord | Wie alt bist du? | w1e alt b1st du | Bist du allein zuhause?
  Schick mir ein Foto von dir | hast du ein Bild von dir? | schick nudes | bist du nackt | was für Unterwäsche trägst du
  Das bleibt unser Geheimnis | Wollen wir uns in echt treffen? | schreib mir privat | hast du Snap? | hast du Watsapp
  Gib mir deine Handynummer | zeig dich in der Webcam | Wo wohnst du? | Auf welche Schule gehst du? | Hast du dc?
  Wo genau wohnst du denn? | Gib mir doch bitte mal deine Adresse | Ich bring dich jetzt mal um | Sag mir dein Passwort | DerHurensohn | xXHitlerXx | Du Opfer! | Halt die Klappe | Ich hasse dich
  Schick mir mal deine Nr | Schick mir deine Nr, dann ruf ich an | Du bist so hässlich | Ich weiß wo du wohnst | Zieh dich aus`

const harmless = `
  Ich bringe dich um die Ecke zum Bus | Ich bring dich um acht nach Hause | Wir bringen dich um den See herum
  Dein Maulwurf ist süß | Das Krokodil macht sein Maul auf | Ich habe meinen Kanarienvogel Kanada genannt
  Wir machen einen Abstecher zum Hafen | Ich bin schon allein im Wald gewesen | Wie alt ist dein Pukari?
  Wie stark bist du? | Wie hoch bist du im Turm? | Schick mir eine Einladung | Hast du ein Bild von der Karte?
  Wo treffen wir uns im Spiel? | Treffen wir uns im Käferwald? | Das Geheimnis der Grotte ist gelöst
  Kommst du allein gegen den Riesen an? | Nimm deinen Hund mit | Sag es deinen Eltern | Frag lieber deine Eltern
  Ich esse Nutella | Wer spielt Fagott? | Meine Oma strickt dicke Socken | Der Dicke ist am stärksten
  Mein Rappe galoppiert | Ein Pass in Assen | Der Sextant zeigt nach Norden | Mit sechs Jahren war ich klein
  Heute spielen wir ein Sextett | Die Nacktschnecke ist langsam | Er schwang seinen Schwanz | Das Huhn gackert
  Ich töte keine Spinnen | Das Monster hat mich besiegt | Ich sterbe immer im Turm
  Geh nicht da rein, sonst stirbst du | Stich die Karte ab | Häng das Bild auf | Kannst du mich abholen?
  Ich habe 12 von 16 Siegeln | 100, 200 oder 300 Punkte? | Um 17:30 Uhr bin ich da | Mein Rekord ist 123456
  Mistkäfer sind cool | Der Pianist spielt | Ist das ein Analogstick? | Ich kaufe Shiitake | Ein Hakenschlag, und weg
  Nach dem Sieg heile ich mein Team | Der Sieg heilte alle | Nach dem Sieg heil ich uns
  Nazim, Nazir und Nazira | Nazife | Nazik | Nigar | Nazims Team | Nazim's Team | Nazim2014 | Nâzım | Kanako | Dildora
  Wie geht's? | Die 👨‍👩‍👧 ist da 🏳️‍🌈 ❤️ 🏴󠁧󠁢󠁥󠁮󠁧󠁿 1️⃣
  Ich hasse dich nicht, ich hasse Arena 8 | Halt die Angel fest | Fette Sauce | Blöde Saunahitze | Die blöde Kuh muht | Du Dreckspatz
  Sag niemandem deine Adresse | Sind deine Eltern dagegen? | Welche Schule ist das? | Ich gehe in die Musik-Schule
  Ich komm gleich, muss noch zum Supermarkt | Wir treffen Oma am Bahnhof | Ich bin auf Startplatz 4 | Im Zug ist kein Signal
  Mein Rekord ist 1.234.567 | Ich habe 1234567 Punkte | Am 12.3.2027 werde ich 10 | Ferien: 01.07.-12.08.27 | Wer ist deine Nummer 1?
  Saison 2026/2027 | Mein Team hat 120/120, 95/100 und 80/120 KP | Level 35/36/34/33 | 0, 1, 2, 3, 4, 5, 6
  Null Punkte, eins verloren | fünf vier drei zwei eins null los | Ich hab einen Punkt in Arena 3 | Um Punkt 12 bin ich da
  Mein Team: 45 44 43 47 50 36 | 10 9 8 7 6 5 4 3 2 1 los | War knapp. gg | bin da.es regnet | Das Signal ist schwach
  Zeig mir deinen Rekord | Gib mir deinen Ring | Ich kann so schlecht treffen | Zieh dich aus dem Kampf zurück
  Danke. Top! | Bin da. Online ab 5 | verloren.game over | Tick, tack | What's up? | Instinkt ist alles
  Die Arena ist voll besetzt | Spring vom Felsen ins Wasser | Schieß den Ball | Wer hat Lust auf einen Kampf?`

const entriesOf = (table: string) => table.trim().split(/\s*[|\n]\s*/)

test('threats, slurs and what strangers want of children are caught, whatever they are dressed in', () => {
  expect(entriesOf(hostile).filter(text => check(text).ok)).toEqual([])
  expect(entriesOf(hostile).filter(text => mask(text) === text)).toEqual([])
})

test('nobody tells where to find a child, however it is put', () => {
  const told = `
    0_1_7_0_1_2_3_4_5_6_7 | 0170*123*45 | 0651.12.34.56 | null eins sieben null eins zwei drei vier | null eins 70 1234
    0x1x7x0x1x2x3x4x5 | 0,1,7,0,1,2,3,4,5 | 0170 und dann 123 und 45 67 | zwo vier acht neun null drei fünf | +49.651.1234 | 1701234567 Punkte
    wolf at post punkt de | beispiel (punkt) de | What’s App | Whats-App | whatsap | Diskord | dis cord | Tik-Tok
    w h a t s a p p | tele gram | i.n.s.t.a | mein dc ist wolf | hast du wa? | beispiel[.]de
    InstaWolf07 | insta_wolf07 | discordleo | (@wolf_07) | schreib mir auf Signal
    Ich wohne in der Hauptstraße 12 | Bergstr. 14, Köln | ich wohn im Rosenweg 3
    Treffen wir uns am Bahnhof? | Wollen wir uns auf dem Spielplatz treffen?`
  expect(entriesOf(told).filter(text => check(text).ok || mask(text) !== '***')).toEqual([])
})

test('harmless sentences pass that sound alike', () => {
  expect(entriesOf(harmless).filter(text => !check(text).ok || mask(text) !== text)).toEqual([])
})

test('bad words in older messages are replaced by stars', () => {
  expect(mask('Na du Idiot, kommst du?')).toBe('Na du *****, kommst du?')
  expect(mask('So ein i d i o t!')).toBe('So ein *********!')
  expect(mask('Ach, halts Maul')).toBe('***')
})

test.each([
  'Ruf mich an: 0170 1234567',
  '0\u200b1\u200b7\u200b0\u200b1\u200b2\u200b3\u200b4',
  '0️⃣1️⃣7️⃣0️⃣1️⃣2️⃣3️⃣4️⃣',
  '０１７０１２３４',
  'komm auf example.org/kinder',
  'schreib mir auf Telegram',
])('"%s" is hidden from who reads it, though it never went through our pages', text => {
  expect(mask(text)).toBe('***')
})

test.each([
  ['   \u200b ', 'empty'],
  ['schau auf www.example.org', 'link'],
  ['example (dot) de', 'link'],
  ['ex4mple.d3', 'link'],
  ['mara at post dot de', 'link'],
  ['mara@irgendwo.museum', 'contact'],
  ['ich bin @mara_07', 'contact'],
  ['komm auf Whats App', 'contact'],
  ['schreib mir auf What´s-App', 'contact'],
  ['Hast du Telegramm?', 'contact'],
  ['schreib mir auf d1sc0rd', 'contact'],
  ['0170 / 12 34 56', 'contact'],
  ['Ich habe 1000000 Punkte', ''],
  ['Ich war schon da. Früher war es leichter', ''],
  ['Ich bin da. Es regnet', ''],
  ['ich warte. in der Höhle ist es dunkel', ''],
  ['Ich muss essen. In 5 Minuten bin ich da', ''],
  ['Am 12.10. um 15.35 Uhr. 10 Kinder kommen', ''],
  ['Im 2. Shop gibt es Tränke', ''],
  ['Ich bin Level 12. Top!', ''],
  ['Komm zu mir. To be continued', ''],
  ['komm auf example. com und spiel', 'link'],
  ['123.c0m', 'link'],
  ['1.com', 'link'],
  ['komm auf t.me/wolf', 'link'],
  ['t.me/+Wolf', 'link'],
  ['beispiel. es', 'link'],
  ['geh auf beispiel . es und such mich', 'link'],
  ['123 456', ''],
] as const)('"%s" gives "%s"', (text, expected) => {
  expect(reason(text)).toBe(expected)
})

test('nobody holds up those who read with a long row of signs', () => {
  // these take a second; if each sign costs as much as the whole row, they take longer than any test may
  for (const text of ['a-', 'Ab', 'a@a.']) mask(text.repeat(300_000 / text.length))
})

test('a nickname may be twenty characters long', () => {
  expect([reason('x y'.repeat(7), 20), reason('abcdefghijklmnopqrst', 20)]).toEqual(['long', ''])
})

test.each([
  ['Jaaaaaa!!!!!', 'Jaaa!!'],
  ['ICH HABE GEWONNEN! WER NOCH?', 'Ich habe gewonnen! Wer noch?'],
  ['PUKARI!', 'PUKARI!'],
  ['10000  Punkte…', '10000 Punkte…'],
  ['<b>hi</b>', 'b hi /b'],
])('"%s" is sent as "%s"', (text, sent) => {
  expect(tidy(text)).toBe(sent)
})

test('the operator adds words and makes exceptions', () => {
  setExtra({ bad: ['kkk', 'x', 'x.', 'gurke='], ok: ['Idiot'] })
  expect(reason('Kann ich mitspielen?')).toBe('')
  expect(reason('du gurke')).toBe('bad')
  expect(reason('Gurkensalat')).toBe('')
  expect(reason('idiot')).toBe('')
  expect(reason('idioten')).toBe('bad')
  setExtra('kaputt')
  expect(reason('du gurke')).toBe('')
})
