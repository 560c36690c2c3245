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
  idiot, vollidiot, hure, hurns, hundesohn, missgeburt, spast, spack, schlampe, wichs, wixer, wixa, arschl, arschg,
  aschloch, scheiss, verpiss, pisser, trottel, volltrottel, dummkopf, schwachkopf, blödmann, mistkerl, miststück,
  drecksa, dreckske, dreckski, drecksschw, fettsack, penner, bastard, behindi,
  arsch=, huso=, hdf=, fresse=, mongo=,
  dumme sau=, fette sau=, blöde sau=, du blöde kuh=, du dumme kuh=,
  halts maul, halt maul., dein maul., halt die klappe., halt die schnauze., du behindert, du bist behindert,
  du opfer., du depp., du loser., du sau., du stinkst., du bist hässlich., du bist fett., du bist dumm.,
  niemand mag dich., keiner mag dich., ich hasse dich.`

const HATE = `
  neger, kanak, kanack, zigeuner, schwucht, schlitzaug, untermensch, judensau, hitler, nazi, hakenkreuz,
  transe=, vergast=,
  sieg heil=, schwule sau=, ausländer raus, juden raus, tod den juden, du jude.`

/** Also what drives others to harm themselves. */
const VIOLENCE = `
  umbring, abknall, vergewaltig, verreck, krepier, amok, selbstmord, suizid, erhäng,
  abstechen=, ritzen=,
  bring dich um., bringe dich um., bring dich um wenn, weiß wo du wohnst, töte dich, stech dich ab, schlag dich tot,
  geh sterben, stirb endlich., häng dich auf`

const SEXUAL = `
  fick, gefickt, verfickt, fotze, votze, porn, pimmel, titten, dildo, orgasm, schwanz lutsch,
  nacktbild, nacktfoto, sexchat, unterwäsche, pädo, gangbang,
  pedo=, sperma=, brüste=, sex=, sexy=, nackt=, penis=, vagina=, muschi=, nutte=, nutten=, bumsen=`

/** What strangers want of children: pictures, their age, where they live, a place without others, a secret. */
const GROOMING = `
  handynum, telefonnum, privatchat, webcam, snap=, nudes=,
  wie alt bist du, wo wohnst du, straße wohnst du, stadt wohnst du, heißt deine straße,
  welche schule gehst du, welcher schule bist du, welche klasse gehst du, heißt deine schule,
  mir deine nummer, mir deine nr=, mir deine nr., ist deine nummer., ist deine nr., deine nummer haben,
  mir deine adresse, ist deine adresse, mir deine straße, mir dein passwort, ist dein passwort,
  bild von dir, foto von dir, pic von dir, video von dir, mir ein foto, was hast du an., zieh dich aus.,
  mir privat, mich privat, privat schreib, bist du allein, sind deine eltern da=,
  nicht deinen eltern, nicht deiner mama, deinen eltern nichts, unser geheimnis,
  in echt treffen, echt treffen=, echten leben treffen`

/** From other languages that are heard in German schools. */
const FOREIGN = `
  fuck, fvck, phuck, motherfuck, bitch, biatch, asshole, nigga, slut, whore, blowjob, dickpic, onlyfans,
  hentai, orospu, siktir,
  amk=, kurwa=, suka=, kys=, stfu=, nigger=, niggers=, pussy=, cock=, shit=,
  kill yourself`

export const STEMS: readonly string[] = [INSULTS, HATE, VIOLENCE, SEXUAL, GROOMING, FOREIGN].flatMap(list)

/** Children are called so, though an entry covers what their names begin with. */
export const NAMES: readonly string[] = list(`
  nazia, nazif, nazifa, nazife, naziha, nazik, nazike, nazila, nazile, nazim, nazima, nazime, nazir, nazira, nazire,
  nazish, nigar, nigara, amoke, dildora, kanaka, kanako, poornima`)
