/** What a German name or title tells of the one who bears it. All but the first names are in lower case. */
const words = (text: string): ReadonlySet<string> => new Set(text.split(' '))

const femaleWords = words(
  'schwester oma frau mutter tante königin lady madame mama großmutter kräuterfrau marktfrau',
)
const maleWords = words(
  'professor opa herr vater onkel könig kapitän käpt’n meister großvater papa nomade pilger poet astronom fotograf gärtner händler torwächter assistent forscher fürst hüter',
)
/** Men's names with the ending of "Forscherin". */
const menInIn = words(
  'valentin kilian benjamin martin merlin kevin erwin edwin konstantin justin quirin robin florin marvin elvin',
)
const womensNames = words(
  'Bela Cora Elif Gesa Isa Kaja Mara Olga Rike Tamara Vera Xenia Zoe Anouk Carla Emma Greta Ilka Jule Lotta Nina Pia Selin Uta Wiebke Lina Merle Paula Tilda Juna Ronja Bea Kiki Lotte Suki Finja Nele Mila Ella Ines Oda Ylva Inka Sanne Mei Wilma Liv Sira Ida Noa Runa Frida Tamsin Leyla Marisol Sabah Edda Flora Sina Elin Ira Nova Auri Lin Iris Mia',
)
/** Whom the rules below would take for women, or leave to chance. */
const mensNames = words(
  'Amon Ari Ben Bruno Dario Detlef Edo Emil Erik Fiete Finn Fritz Gunnar Hanno Henrik Hrolf Jan Jonas Juri Kai Kalle Kian Kilian Lenz Malte Mats Matteo Nico Nils Noah Nox Ole Orvin Oskar Paul Pit Quirin Rasmus Rubin Sirius Sven Tarek Theo Tobrin Ugo Uwe Valentin Wim Yann',
)
const childWords = words('kind junge mädchen geschwister kleine kleiner schüler schülerin')
/** Who is known by nothing but a first name. Their grown namesakes bear a title. */
const children = words('Benno Ella Finja Greta Juri Kalle Kian Lotte Malte Mila Nele Ronja Suki Tarek Zaid')
const oldWords = words('oma opa großmutter großvater ältester älteste großmeisterin großmeister pilger')

/** Nothing where the name leaves it open. */
export function sexOf(names: readonly string[]): 'f' | 'm' | undefined {
  const name = names.at(-1) ?? ''
  // before all titles: "Professorin Lunas Gehilfe Theo"
  if (mensNames.has(name)) return 'm'
  if (names.some(isFemale)) return 'f'
  if (names.some(isMale)) return 'm'
  const last = name.toLowerCase()
  return /[aeiy]$/.test(last) ? 'f' : undefined
}

function isFemale(name: string): boolean {
  const word = name.toLowerCase()
  const ending = word.endsWith('in') && word.length >= 5 && !menInIn.has(word)
  return ending || femaleWords.has(word) || womensNames.has(name)
}

function isMale(name: string): boolean {
  const word = name.toLowerCase()
  return maleWords.has(word) || /(er|or|mann|ant|ent|ist)$/.test(word)
}

export function ageOf(names: readonly string[]): 'kid' | 'old' | undefined {
  if (names.length === 1 && names.some(name => children.has(name))) return 'kid'
  const lower = names.map(name => name.toLowerCase())
  if (lower.some(word => childWords.has(word))) return 'kid'
  return lower.some(word => oldWords.has(word)) ? 'old' : undefined
}
