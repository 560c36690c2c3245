/** All cheats, in the order of their menu. */
import { type Catalogue, catalogueOf } from '../../data/catalogue.ts'
import { MAX_LEVEL } from '../monster.ts'

/** Of gifted creatures. */
export const CHEAT_LEVEL = 50
/** Up to which the gift fills every item. */
export const ITEM_COUNT = 99
export const CHEAT_COINS = 999_999

export interface CheatDef {
  readonly id: CheatId
  /** A toggle only sets its mark; a gift changes the save. */
  readonly kind: 'toggle' | 'gift'
  readonly group: 'Sammeln' | 'Kampf' | 'Welt' | 'Effekte'
  readonly icon: string
  readonly name: string
  readonly desc: string
  /** What goes off when it is switched on. */
  readonly off?: readonly CheatId[]
}

export type GiftId = 'allmons' | 'maxevo' | 'items'
export type BattleCheatId = 'god' | 'ohko' | 'pp' | 'catch' | 'xp'
export type CheatId =
  | GiftId
  | BattleCheatId
  | 'shiny'
  | 'noenc'
  | 'turbo'
  | 'ghost'
  | 'fly'
  | 'free'
  | 'freeze'
  | 'giant'
  | 'mini'
  | 'disco'
  | 'aura'

// biome-ignore format: one cheat a line
export const CHEATS: readonly CheatDef[] = [
  { id: 'allmons', kind: 'gift', group: 'Sammeln', icon: '📚', name: 'Alle Pukaris freischalten', desc: `Pukaribuch komplett, jedes fehlende Pukari kommt mit Lv ${CHEAT_LEVEL} ins Lager.` },
  { id: 'maxevo', kind: 'gift', group: 'Sammeln', icon: '🧬', name: 'Maximale Entwicklung', desc: `Dein Team erreicht die Endstufe und Lv ${MAX_LEVEL}.` },
  { id: 'items', kind: 'gift', group: 'Sammeln', icon: '🎒', name: 'Alle Items', desc: `Jedes Item ×${ITEM_COUNT} und ${CHEAT_COINS.toLocaleString('de-DE')} Sternmünzen.` },
  { id: 'god', kind: 'toggle', group: 'Kampf', icon: '🛡', name: 'Unbesiegbar', desc: 'Deine Pukaris nehmen keinen Schaden.' },
  { id: 'ohko', kind: 'toggle', group: 'Kampf', icon: '💥', name: 'Ein-Treffer-K.O.', desc: 'Jeder Treffer besiegt den Gegner sofort.' },
  { id: 'pp', kind: 'toggle', group: 'Kampf', icon: '♾', name: 'Unendlich AP', desc: 'Attacken verbrauchen keine AP.' },
  { id: 'catch', kind: 'toggle', group: 'Kampf', icon: '🎯', name: 'Fang-Garantie', desc: 'Jede Kapsel fängt beim ersten Wurf.' },
  { id: 'xp', kind: 'toggle', group: 'Kampf', icon: '📈', name: 'EP ×10', desc: 'Zehnfache Erfahrung nach jedem Sieg.' },
  { id: 'shiny', kind: 'toggle', group: 'Welt', icon: '✨', name: 'Immer schillernd', desc: 'Jedes wilde Pukari ist schillernd.' },
  { id: 'noenc', kind: 'toggle', group: 'Welt', icon: '🚫', name: 'Keine wilden Begegnungen', desc: 'Ruhig durchs hohe Gras laufen.' },
  { id: 'turbo', kind: 'toggle', group: 'Welt', icon: '⚡', name: 'Turbo-Lauf', desc: 'Doppelt so schnell laufen, reiten und surfen.' },
  { id: 'ghost', kind: 'toggle', group: 'Welt', icon: '👻', name: 'Geistmodus', desc: 'Draußen durch Bäume, Felsen und Mauern laufen.' },
  { id: 'fly', kind: 'toggle', group: 'Welt', icon: '🕊', name: 'Fliegen ohne Siegel', desc: 'Jedes Pukari im Team trägt dich zu besuchten Orten.' },
  { id: 'free', kind: 'toggle', group: 'Welt', icon: '🛒', name: 'Gratis einkaufen', desc: 'Alles im Laden kostet 0 Sternmünzen, jedes Sortiment offen.' },
  { id: 'freeze', kind: 'toggle', group: 'Welt', icon: '⏸', name: 'Zeit anhalten', desc: 'Die Tageszeit bleibt stehen.' },
  { id: 'giant', kind: 'toggle', group: 'Effekte', icon: '🗿', name: 'Riesenmodus', desc: 'Deine Figur wird riesig.', off: ['mini'] },
  { id: 'mini', kind: 'toggle', group: 'Effekte', icon: '🐜', name: 'Winzling', desc: 'Deine Figur wird winzig klein.', off: ['giant'] },
  { id: 'disco', kind: 'toggle', group: 'Effekte', icon: '🌈', name: 'Regenbogen-Welt', desc: 'Die ganze Welt schimmert in allen Farben.' },
  { id: 'aura', kind: 'toggle', group: 'Effekte', icon: '🔥', name: 'Sternen-Aura', desc: 'Ein Leuchtring folgt deiner Figur.' },
]

export const CHEAT: Catalogue<CheatId, CheatDef> = catalogueOf(CHEATS.map(cheat => [cheat.id, cheat]))
