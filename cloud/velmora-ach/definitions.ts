/** The achievements over all games, in the order in which they are shown. */
import { installation } from '#installation'

export interface AchievementDef {
  id: string
  icon: string
  /** What it measures. */
  stat: string
  /** One threshold for each stage, and a name. */
  thr: readonly number[]
  names: readonly string[]
  /** "{n}" stands for the next threshold. */
  desc: string
  /** In place of `desc` while one is enough. */
  first?: string
  unit?: string
  /** Only earned while streaming: a bonus beyond the ranks' measure. */
  tiktok?: true
}

// biome-ignore format: one achievement a line
const GENERAL: readonly AchievementDef[] = [
  { id: 'explore', icon: '🧭', stat: 'played', thr: [1, 5, 10, 20, 35], names: ['Erster Schritt', 'Entdecker', 'Spielkind', 'Weltenbummler', 'Arcade-Legende'], desc: 'Spiele {n} verschiedene Spiele.', first: 'Spiele dein erstes Spiel.' },
  { id: 'genres', icon: '🎨', stat: 'genres', thr: [3, 5, 7], names: ['Vielseitig', 'Allrounder', 'Alleskönner'], desc: 'Spiele Spiele aus {n} verschiedenen Kategorien (Abenteuer, Action, Puzzle, Quiz, Simulation, Tisch, Musik).' },
  { id: 'complete', icon: '🌍', stat: 'pct', thr: [50, 90, 100], names: ['Halbzeit', 'Fast alles', 'Komplettist'], desc: 'Spiele {n} % aller Spiele.', unit: '%' },
  { id: 'daily', icon: '📅', stat: 'days', thr: [2, 5, 10, 30, 100], names: ['Wiederkehrer', 'Stammgast', 'Dauergast', 'Fester Bestandteil', 'Inventar'], desc: 'Spiele an {n} verschiedenen Tagen.' },
  { id: 'streak', icon: '🔥', stat: 'streak', thr: [3, 7, 14, 30], names: ['Dranbleiber', 'Wochenserie', 'Zwei Wochen am Stück', 'Monatsserie'], desc: 'Spiele {n} Tage hintereinander.' },
  { id: 'veteran', icon: '🎖️', stat: 'age', thr: [30, 100, 365], names: ['Monatsspieler', 'Urgestein', 'Ein Jahr dabei'], desc: 'Spiele seit {n} Tagen bei ludovista.', unit: 'Tage' },
  { id: 'marathon', icon: '🏃', stat: 'marathon', thr: [3, 6, 10], names: ['Dreisprung', 'Spielemarathon', 'Arcade-Nacht'], desc: 'Spiele {n} verschiedene Spiele an einem Tag.' },
  { id: 'records', icon: '🏆', stat: 'bests', thr: [1, 5, 10, 20], names: ['Erster Rekord', 'Rekordjäger', 'Bestenjagd', 'Rekordmaschine'], desc: 'Sammle Bestwerte in {n} Spielen.', first: 'Stelle in einem Spiel einen Bestwert auf.' },
  { id: 'stars', icon: '⭐', stat: 'stars', thr: [10, 100, 1000, 10000], names: ['Sternschnuppe', 'Sternesammler', 'Sternenhimmel', 'Galaxie'], desc: 'Sammle insgesamt {n} Sterne in allen Spielen.' },
  { id: 'wins', icon: '🥇', stat: 'wins', thr: [1, 10, 50, 250], names: ['Erster Sieg', 'Siegertyp', 'Serienmeister', 'Unbesiegbar'], desc: 'Gewinne insgesamt {n} Partien.', first: 'Gewinne eine Partie.' },
  { id: 'speed', icon: '⏱️', stat: 'times', thr: [1, 3, 6], names: ['Zeitfahrer', 'Speedrunner', 'Zeitreisender'], desc: 'Stelle Bestzeiten in {n} Spielen auf.', first: 'Stelle in einem Spiel eine Bestzeit auf.' },
  { id: 'team', icon: '🤝', stat: 'multi', thr: [1, 3, 6], names: ['Mitspieler', 'Teamplayer', 'Partykönig'], desc: 'Spiele {n} Mehrspieler-Spiele.', first: 'Spiele ein Mehrspieler-Spiel.' },
  { id: 'ownach', icon: '🎯', stat: 'ownach', thr: [1, 10, 25, 50, 100], names: ['Erster Spiel-Erfolg', 'Erfolgsjäger', 'Trophäensammler', 'Medaillenregen', 'Hall of Fame'], desc: 'Schalte {n} Erfolge in den Spielen selbst frei (siehe unten).', first: 'Schalte in einem Spiel einen Erfolg frei (siehe unten).' },
  { id: 'allgame', icon: '💯', stat: 'allgame', thr: [1, 3, 5], names: ['Perfektionist', 'Komplettierer', 'Meister aller Klassen'], desc: 'Schalte in {n} Spielen alle Spiel-Erfolge frei.', first: 'Schalte in einem Spiel alle Spiel-Erfolge frei.' },
  { id: 'challenge', icon: '🎯', stat: 'challenge', thr: [1, 7, 30, 100], names: ['Tagesheld', 'Wochenheld', 'Monatsheld', 'Dauerbrenner'], desc: 'Trage dich an {n} Tagen bei der Tagesherausforderung ein (Seite „Heute“).', first: 'Trage dich bei der Tagesherausforderung ein (Seite „Heute“).' },
  { id: 'owl', icon: '🌙', stat: 'owl', thr: [1], names: ['Nachteule'], desc: 'Spiele zwischen Mitternacht und 5 Uhr.' },
  { id: 'early', icon: '🌅', stat: 'early', thr: [1], names: ['Frühaufsteher'], desc: 'Spiele zwischen 5 und 8 Uhr morgens.' },
  { id: 'weekend', icon: '🎉', stat: 'weekend', thr: [1], names: ['Wochenend-Held'], desc: 'Spiele am Samstag oder Sonntag.' },
  { id: 'app', icon: '📱', stat: 'app', thr: [1], names: ['App-Spieler'], desc: 'Spiele in einer ludovista- oder Sandorix-App.' },
  { id: 'tv', icon: '📺', stat: 'tv', thr: [1], names: ['Sofa-Held'], desc: 'Spiele auf dem Fernseher.' },
  { id: 'pad', icon: '🎮', stat: 'pad', thr: [1], names: ['Controller-Profi'], desc: 'Spiele mit einem Gamecontroller.' },
  { id: 'cloud', icon: '☁️', stat: 'cloud', thr: [1], names: ['Wolkenspieler'], desc: 'Melde dich mit Google an und sichere deine Spielstände.' },
  { id: 'board', icon: '📣', stat: 'board', thr: [1], names: ['Ranglisten-Star'], desc: 'Gib deine Bestwerte für die Ranglisten frei.' },
  { id: 'medals', icon: '🎖️', stat: 'medals', thr: [5, 25, 60, 120, 200], names: ['Medaillen-Sammler', 'Medaillen-Regen', 'Vitrinen-Füller', 'Trophäenwand', 'Ehrenhalle'], desc: 'Sammle {n} Spiel-Medaillen (in jedem Spiel möglich, siehe unten).' },
  { id: 'regular', icon: '💛', stat: 'regular', thr: [1, 3, 5, 10], names: ['Lieblingsspiel', 'Stammspiele', 'Treue Seele', 'Spiele-Familie'], desc: 'Spiele {n} Spiele an mindestens 3 verschiedenen Tagen.', first: 'Spiele ein Spiel an mindestens 3 verschiedenen Tagen.' },
  { id: 'devoted', icon: '🔁', stat: 'devoted', thr: [1, 3, 5], names: ['Dranbleiber', 'Dauerspieler', 'Spiele-Veteran'], desc: 'Spiele {n} Spiele an mindestens 10 verschiedenen Tagen.', first: 'Spiele ein Spiel an mindestens 10 verschiedenen Tagen.' },
  { id: 'wingames', icon: '🏅', stat: 'wingames', thr: [1, 3, 6, 12], names: ['Siegerspiel', 'Sieger-Trio', 'Siegesserie', 'Allround-Sieger'], desc: 'Gewinne in {n} verschiedenen Spielen mindestens eine Partie.', first: 'Gewinne in einem Spiel mindestens eine Partie.' },
  { id: 'stargames', icon: '🌟', stat: 'stargames', thr: [1, 3, 6, 12], names: ['Sternenspiel', 'Sternen-Trio', 'Sternenregen', 'Sternenmeer'], desc: 'Sammle in {n} verschiedenen Spielen Sterne.', first: 'Sammle in einem Spiel Sterne.' },
]

// biome-ignore format: one achievement a line
const STREAMING: readonly AchievementDef[] = [
  { id: 'tt-live', icon: '📡', stat: 'ttdays', thr: [1, 5, 20, 50], names: ['Live-Debüt', 'Streamer', 'Dauer-Streamer', 'TikTok-Legende'], desc: 'Streame ludovista an {n} Tagen mit TikTok-Steuerung.', first: 'Streame ludovista an einem Tag mit TikTok-Steuerung.', tiktok: true },
  { id: 'tt-games', icon: '🕹️', stat: 'ttgames', thr: [1, 5, 15], names: ['Stream-Spiel', 'Stream-Vielfalt', 'Stream-Sortiment'], desc: 'Streame {n} verschiedene Spiele mit TikTok-Steuerung.', first: 'Streame ein Spiel mit TikTok-Steuerung.', tiktok: true },
  { id: 'tt-gifts', icon: '🎁', stat: 'ttgifts', thr: [1, 50, 500, 5000], names: ['Erstes Geschenk', 'Geschenkeregen', 'Geschenkeflut', 'Schatzkammer'], desc: 'Deine Zuschauer lösen {n} Geschenk-Aktionen aus.', first: 'Deine Zuschauer lösen eine Geschenk-Aktion aus.', tiktok: true },
  { id: 'tt-diam', icon: '💎', stat: 'ttdiam', thr: [100, 1000, 10000, 100000], names: ['Diamantenfund', 'Diamantenmine', 'Diamantenkönig', 'Diamanten-Imperium'], desc: 'Erhalte {n} Diamanten im Stream.', tiktok: true },
  { id: 'tt-likes', icon: '❤️', stat: 'ttlikes', thr: [100, 1000, 10000, 100000], names: ['Gefällt mir', 'Herzchenregen', 'Like-Lawine', 'Herz-Tsunami'], desc: 'Sammle {n} Likes im Stream.', tiktok: true },
  { id: 'tt-fans', icon: '🙋', stat: 'ttfollows', thr: [1, 10, 100, 1000], names: ['Neuer Fan', 'Fanclub', 'Fangemeinde', 'Fan-Armee'], desc: 'Gewinne {n} neue Follower im Stream.', first: 'Gewinne einen neuen Follower im Stream.', tiktok: true },
  { id: 'tt-chat', icon: '💬', stat: 'ttcmds', thr: [10, 100, 1000], names: ['Chat am Steuer', 'Schwarmsteuerung', 'Zuschauer-Armee'], desc: 'Dein Chat steuert das Spiel {n}-mal per Befehl.', tiktok: true },
  { id: 'tt-trolls', icon: '😈', stat: 'tttrolls', thr: [1, 25, 250], names: ['Erster Streich', 'Chaos-Stifter', 'Oberchaot'], desc: 'Deine Zuschauer spielen dir {n} Streiche.', first: 'Deine Zuschauer spielen dir einen Streich.', tiktok: true },
  { id: 'tt-bomb', icon: '💣', stat: 'ttbomb', thr: [1, 10], names: ['Bombenentschärfer', 'Sprengmeister'], desc: 'Dein Chat entschärft {n}-mal die Bombe.', first: 'Dein Chat entschärft einmal die Bombe.', tiktok: true },
]

// biome-ignore format: one kind of game a line
const GENRE_ROWS = [
  { key: 'abenteuer', label: 'Abenteuerspiel', icon: '🗺️', thr: [1, 3, 5], names: ['Abenteurer', 'Weltentdecker', 'Heldenreise'] },
  { key: 'action', label: 'Actionspiel', icon: '💥', thr: [1, 4, 8], names: ['Draufgänger', 'Actionheld', 'Adrenalin-Junkie'] },
  { key: 'denken', label: 'Puzzlespiel', icon: '🧩', thr: [1, 3, 5], names: ['Knobler', 'Denksportler', 'Meisterhirn'] },
  { key: 'quiz', label: 'Quizspiel', icon: '❓', thr: [1, 4, 8], names: ['Rater', 'Quizprofi', 'Allwissend'] },
  { key: 'sim', label: 'Simulationsspiel', icon: '🏙️', thr: [1, 3, 6], names: ['Aufbauer', 'Stadtplaner', 'Simulations-Mogul'] },
  { key: 'tisch', label: 'Tischspiel', icon: '🎲', thr: [1, 3, 5], names: ['Brettspieler', 'Tischrunde', 'Spieleabend-König'] },
  { key: 'musik', label: 'Musikspiel', icon: '🎵', thr: [1, 2], names: ['Taktgefühl', 'Rhythmus-Profi'] },
] as const

/** By kind of game the cloud names of those that belong to it. */
export const GENRES: Readonly<Record<string, readonly string[]>> = Object.fromEntries(
  GENRE_ROWS.map(({ key }) => {
    const others = Object.hasOwn(installation.genres, key) ? installation.genres[key]! : []
    return [key, key === 'abenteuer' ? ['pukari', ...others] : others]
  }),
)

export const GENRE_OF: Readonly<Record<string, string>> = Object.fromEntries(
  Object.entries(GENRES).flatMap(([genre, games]) => games.map(game => [game, genre])),
)

export const DEFS: readonly AchievementDef[] = [
  ...GENERAL,
  ...STREAMING,
  ...GENRE_ROWS.map(({ key, label, icon, thr, names }) => ({
    id: `gn-${key}`,
    icon,
    stat: `gn-${key}`,
    thr,
    names,
    desc: `Spiele {n} verschiedene ${label}e.`,
    first: `Spiele ein ${label}.`,
  })),
]

/** Points of a stage, from the first on. */
export const PTS = [10, 20, 40, 80, 150]

export const pointsOf = (stages: number): number =>
  PTS.slice(0, stages).reduce((sum, points) => sum + points, 0)

const most = DEFS.reduce((sum, { thr, tiktok }) => sum + (tiktok ? 0 : pointsOf(thr.length)), 0)

const FRACTIONS = [
  ['Neuling', 0],
  ['Spielkind', 0.03],
  ['Zocker', 0.1],
  ['Profi', 0.22],
  ['Meister', 0.4],
  ['Champion', 0.62],
  ['Legende', 0.85],
] as const

/** They grow with the achievements that there are. */
export const RANKS: readonly (readonly [points: number, name: string])[] = FRACTIONS.map(
  ([name, fraction]) => [Math.round(most * fraction), name],
)

/** For each game, by the days on which it was played. */
export const MEDALS = [
  { id: 'm-play', icon: '🥉', title: 'Gespielt', desc: 'Starte das Spiel.', days: 0 },
  { id: 'm-3', icon: '🥈', title: 'Stammgast', desc: 'Spiele es an 3 verschiedenen Tagen.', days: 3 },
  { id: 'm-10', icon: '🥇', title: 'Dauerspieler', desc: 'Spiele es an 10 verschiedenen Tagen.', days: 10 },
  { id: 'm-30', icon: '🏆', title: 'Veteran', desc: 'Spiele es an 30 verschiedenen Tagen.', days: 30 },
] as const
