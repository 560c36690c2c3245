/**
 * What nobody has to read in a chat. An entry covers every word that begins with it; with "=" only the word
 * itself; with blanks these words in a row. Entries also match with their double letters written once, so try
 * a new one on harmless words first: as a beginning, "nutte" would hide "Nutella".
 */
const list = (entries: string): string[] => entries.trim().split(/\s*,\s*/)

const GERMAN = `
  arsch, idiot, vollidiot, trottel, dumpfbacke, dummkopf, schwachkopf, hohlkopf, vollpfosten, mistkerl, miststück,
  scheiss, verpiss, kackbratze, wichser, hurensohn, hurenkind, missgeburt, drecksau, dreckskerl, dreckspack,
  schlampe, pissnelke, penner, blödmann, hackfresse, kotzbrocken, saukerl, lackaffe, vollhonk, schwachmat,
  depp=, deppen=, kacke=, pisse=, honk=, lusche=, tussi=, assi=, spacko=,
  halts maul, halt dein maul, halt die fresse, leck mich am`

const HATE = `
  neger, kanake, zigeuner, schwuchtel, untermensch, judensau, hakenkreuz, siegheil, vergewaltig, kameltreiber,
  schlitzauge, amoklauf, nazi=, mongo=,
  heil hitler, juden raus, auslaender raus, blut und ehre, geh sterben, erhaeng dich, krepier endlich,
  verreck doch, ich toete dich, haeng dich auf, ich stech dich ab`

const SEXUAL = `
  fick, fotze, porno, schwanzlutsch, titten, sperma, dildo, orgasmus, gangbang,
  nutte=, hure=, huren=, penis=, vagina=, wixer=, bumsen=`

const ENGLISH = `
  fuck, motherfuck, bitch, asshole, bastard, cunt, dickhead, cocksuck, wanker, slut, whore, nigga, bullshit, shitty,
  jerkoff, handjob, blowjob, dumbass, jackass, douchebag, scumbag, rapist, tranny, pornhub, pedophile, deepthroat,
  nutsack, shemale, shit=, cock=, pussy=, nigger=, retard=, retarded=, rape=, twat=, tits=, chink=, stfu=, milf=,
  kill yourself, white power`

export const STEMS: readonly string[] = [GERMAN, HATE, SEXUAL, ENGLISH].flatMap(list)
