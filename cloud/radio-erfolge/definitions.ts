/** The radio's achievements. Thresholds, points and ranks are the portal's as well, and change only together. */
import { counted } from '../shared/counted.ts'
import type { RadioStats } from './record.ts'

export interface RadioAchievement {
  id: string
  cat: string
  icon: string
  title: string
  /** "{n}" stands for the next threshold. */
  desc: string
  stat: keyof RadioStats
  /** One threshold for each stage, and a name. */
  thr: readonly number[]
  names: readonly string[]
  /** In place of `desc` while one is enough. */
  first?: string
  fmt(value: number): string
  /** How far one is, with the unit as it follows "1 von 3"; without one, a stage is reached or not. */
  of?: string
}

/** Seconds. */
export const HOUR = 3600

const many =
  (one: string, more = one) =>
  (value: number) =>
    counted(value, one, more)
const hours = (value: number) => `${Math.round(value / HOUR)} Std.`
const done = (value: number) => (value ? 'geschafft' : 'noch nicht')

// biome-ignore format: one achievement a line
export const DEFS: readonly RadioAchievement[] = [
  { id: 'zeit', cat: 'Hören', icon: '🎧', title: 'Hörzeit', stat: 'sec', thr: [1, 5, 10, 25, 50, 100, 250].map(time => time * HOUR), fmt: hours, of: 'Std.', names: ['Reingehört', 'Dabei', 'Dauerhörer', 'Radiofan', 'Funkprofi', 'Radiolegende', 'Fuchs am Regler'], desc: 'Höre insgesamt {n} Radio – auf allen Geräten zusammen.' },
  { id: 'tage', cat: 'Treue', icon: '📅', title: 'Hörtage', stat: 'days', thr: [3, 7, 15, 30, 60, 120, 365], fmt: many('Tag', 'Tage'), of: 'Tagen', names: ['Neugierig', 'Eine Woche', 'Stammgast', 'Ein Monat', 'Zwei Monate', 'Treuer Fuchs', 'Ein ganzes Jahr'], desc: 'Höre an {n} verschiedenen Tagen.' },
  { id: 'serie', cat: 'Treue', icon: '🔥', title: 'Serie', stat: 'streak', thr: [2, 3, 7, 14, 30, 60, 100], fmt: many('Tag', 'Tage'), of: 'Tagen', names: ['Zwei am Stück', 'Dreierpack', 'Wochenserie', 'Zwei Wochen', 'Monatsserie', 'Unaufhaltsam', 'Hundert Tage'], desc: 'Höre {n} Tage in Folge.' },
  { id: 'sender', cat: 'Entdecken', icon: '🧭', title: 'Entdecker', stat: 'stations', thr: [2, 4, 6, 9, 12], fmt: many('Sender'), of: 'Sendern', names: ['Zwei Sender', 'Umschalter', 'Sendersammler', 'Entdecker', 'Alle Frequenzen'], desc: 'Höre {n} verschiedene Sender.' },
  { id: 'nacht', cat: 'Entdecken', icon: '🌙', title: 'Nachteule', stat: 'night', thr: [1], fmt: done, names: ['Nachteule'], desc: 'Höre zwischen 0 und 5 Uhr nachts Radio.' },
  { id: 'frueh', cat: 'Entdecken', icon: '🌅', title: 'Frühaufsteher', stat: 'early', thr: [1], fmt: done, names: ['Frühaufsteher'], desc: 'Höre zwischen 5 und 8 Uhr morgens Radio.' },
  { id: 'favs', cat: 'Sammeln', icon: '⭐', title: 'Lieblingssender', stat: 'favs', thr: [1, 3, 5, 10, 20], fmt: many('Favorit', 'Favoriten'), of: 'Favoriten', names: ['Erster Favorit', 'Dreierrunde', 'Handverlesen', 'Große Auswahl', 'Sammler'], desc: 'Speichere {n} Favoriten.', first: 'Speichere einen Favoriten.' },
  { id: 'shows', cat: 'Sammeln', icon: '🔔', title: 'Show-Fan', stat: 'shows', thr: [1, 3, 5, 10], fmt: many('Sendung', 'Sendungen'), of: 'Sendungen', names: ['Erste Sendung', 'Programmplaner', 'Showkenner', 'Nichts verpasst'], desc: 'Markiere {n} Lieblingssendungen.', first: 'Markiere eine Lieblingssendung.' },
  { id: 'songs', cat: 'Sammeln', icon: '🎵', title: 'Songsammler', stat: 'songs', thr: [1, 10, 25, 50, 100], fmt: many('Song', 'Songs'), of: 'Songs', names: ['Erster Song', 'Playlist', 'Musikbox', 'Plattensammlung', 'Jukebox'], desc: 'Merke dir {n} Songs.', first: 'Merke dir einen Song.' },
  { id: 'karte', cat: 'Mitmachen', icon: '🪪', title: 'Sendercard', stat: 'card', thr: [1], fmt: done, names: ['Kartenmacher'], desc: 'Erstelle deine eigene Sendercard (Konto-Menü).' },
  { id: 'artikel', cat: 'Mitmachen', icon: '✍️', title: 'Magazin-Autor', stat: 'articles', thr: [1, 3, 10], fmt: many('Beitrag', 'Beiträge'), of: 'Beiträgen', names: ['Erster Beitrag', 'Stammautor', 'Redakteur'], desc: 'Reiche {n} Magazin-Beiträge ein.', first: 'Reiche einen Magazin-Beitrag ein.' },
  { id: 'druck', cat: 'Mitmachen', icon: '📰', title: 'Veröffentlicht', stat: 'published', thr: [1, 3, 10], fmt: many('veröffentlicht'), of: 'Beiträgen', names: ['In der Zeitung', 'Hausautor', 'Starautor'], desc: 'Lass {n} Beiträge von der Redaktion veröffentlichen.', first: 'Lass einen Beitrag von der Redaktion veröffentlichen.' },
  { id: 'level', cat: 'Rang', icon: '🏅', title: 'Hörer-Level', stat: 'level', thr: [2, 3, 4, 5], fmt: value => `Level ${value}`, names: ['Hörer', 'Stammhörer', 'Radiofan', 'Radiolegende'], desc: 'Erreiche Level {n}.' },
]

/** Points of a stage, from the first on. */
export const PTS = [10, 20, 30, 50, 80, 120, 200]

export const RANKS: readonly (readonly [points: number, name: string])[] = [
  [0, 'Fuchswelpe'],
  [60, 'Jungfuchs'],
  [160, 'Streuner'],
  [320, 'Schlaufuchs'],
  [560, 'Rudelführer'],
  [900, 'Meisterfuchs'],
  [1400, 'Fuchs-Legende'],
]

/** Seconds from which a listener has each level. */
export const LEVELS = [0, 1, 5, 20, 50].map(time => time * HOUR)
