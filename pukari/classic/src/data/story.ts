/** The chapters, the entries of the adventure journal, and the trials of the star league. */

interface Passage {
  title: string
  text: string
}

/** Each begins with four more seals. */
export const CHAPTERS: readonly Passage[] = [
  {
    title: 'Das Erwachen',
    text: 'In Sonnenhain verblasst das uralte Himmelslicht. Professor Ulme bittet dich, die 16 Licht-Siegel zusammenzuführen.',
  },
  {
    title: 'Die Funken von Moosbach',
    text: 'Ein rätselhaftes Echo wandert durch die Wälder. Die ersten vier Licht-Siegel lassen die Karte des Sternengipfels leuchten.',
  },
  {
    title: 'Das Geheimnis der Höhlen',
    text: 'Kristalle weisen auf eine vergessene Quelle der Pukari-Kraft hin. Acht Siegel eröffnen den zweiten Teil der Reise.',
  },
  {
    title: 'Die Schatten über dem Tal',
    text: 'Zwölf Siegel sind vereint. Die letzten Prüfungen sollen zeigen, ob Mensch und Pukari einander wirklich vertrauen.',
  },
  {
    title: 'Das letzte Licht',
    text: 'Alle sechzehn Siegel leuchten. Bestehe nun die fünf Prüfungen der Sternenliga, um Sternenmeister zu werden.',
  },
]

export const JOURNAL: readonly Passage[] = [
  { title: 'Die ersten Schritte', text: 'Sprich mit Professor Ulme und wähle ein Starter-Pukari.' },
  { title: 'Der erste Fang', text: 'Fange ein wildes Pukari im hohen Gras.' },
  { title: 'Die sechzehn Arenen', text: 'Fordere die 16 Arena-Meister der Reihe nach heraus.' },
  { title: 'Reise durch Sonnenhain', text: 'Entdecke die sechs Dörfer und vier Höhlen.' },
  {
    title: 'Der Sternengipfel',
    text: 'Sammle 16 Licht-Siegel und besiege anschließend alle fünf Prüfungen der Sternenliga.',
  },
]

export interface Trial {
  title: string
  species: string
  level: number
  /** The second creature is two levels lower. */
  second: string
}

export const LEAGUE: readonly Trial[] = [
  { title: 'Hüterin des Waldes', species: 'bluetling', level: 46, second: 'felsling' },
  { title: 'Hüter des Meeres', species: 'panzerlon', level: 49, second: 'geisterchen' },
  { title: 'Hüterin der Berge', species: 'felsling', level: 52, second: 'knister' },
  { title: 'Hüter des Sturms', species: 'blitzor', level: 55, second: 'bluetling' },
  { title: 'Sternenmeisterin Lyra', species: 'glutdrach', level: 58, second: 'blitzor' },
]
