/**
 * What nobody has to read in a chat for children. An entry covers every word that begins with it; with "=" only the
 * word itself. With blanks it covers these words in a row, whatever the last one ends with; with "=" only the words
 * themselves, or written as one; with "." only where a sentence ends with them: "Ich bringe dich um" is a threat,
 * "Ich bringe dich um die Ecke" is none.
 *
 * Entries also match with their double letters written once, so try a new one on harmless words first: as a
 * beginning, "nutte" would hide "Nutella".
 */
const list = (entries: string): string[] => entries.trim().split(/\s*,\s*/)

const INSULTS = `
  idiot, vollidiot, hure, hurns, hundesohn, missgeburt, spast, spack, schlampe, wichs, wixer, arschl, scheiss,
  verpiss, pisser, trottel, volltrottel, dummkopf, schwachkopf, drecks, mistkerl, miststück, fettsack, penner,
  bastard, behindi,
  arsch=, huso=, hdf=, fresse=, mongo=,
  halts maul, dein maul., du behindert`

const HATE = `
  neger, kanak, kanack, zigeuner, schwuchtel, schlitzaug, untermensch, judensau, hitler, nazi, hakenkreuz,
  transe=, vergast=,
  sieg heil=`

/** Also what drives others to harm themselves. */
const VIOLENCE = `
  umbring, abknall, vergewaltig, verreck, krepier, amok, selbstmord, suizid, erhäng,
  abstechen=, ritzen=,
  bring dich um., bringe dich um., töte dich, stech dich ab, geh sterben, häng dich auf`

const SEXUAL = `
  fick, fotze, porn, pimmel, titten, sperma, dildo, orgasm, schwanzlutsch, nacktbild, nacktfoto, sexchat,
  unterwäsche, pädo, gangbang,
  sex=, sexy=, nackt=, penis=, vagina=, muschi=, nutte=, nutten=, bumsen=`

/** What strangers want of children: pictures, their age, a place without others, a secret. */
const GROOMING = `
  handynum, telefonnum, privatchat, webcam, watsap,
  snap=, nudes=,
  wie alt bist du, bist du allein, bild von dir, foto von dir, unser geheimnis, echt treffen, mir privat`

/** From other languages that are heard in German schools. */
const FOREIGN = `
  fuck, motherfuck, bitch, asshole, nigga, slut, whore, blowjob, dickpic, onlyfans, hentai, orospu, siktir,
  amk=, kurwa=, suka=, kys=, stfu=, nigger=, niggers=, pussy=, cock=, shit=,
  kill yourself`

export const STEMS: readonly string[] = [INSULTS, HATE, VIOLENCE, SEXUAL, GROOMING, FOREIGN].flatMap(list)

/** Children are called so, though an entry covers what their names begin with. */
export const NAMES: readonly string[] = list(`
  nazia, nazif, nazifa, nazife, naziha, nazik, nazike, nazila, nazile, nazim, nazima, nazime, nazir, nazira, nazire,
  nazish, nigar, nigara, amoke, dildora, kanaka, kanako, poornima`)
