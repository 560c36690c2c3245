/**
 * What keys, buttons and fingers can ask of the game, in the order in which the options list it and controllers are
 * read.
 */
export const ACTIONS = [
  'up',
  'down',
  'left',
  'right',
  'confirm',
  'back',
  'menu',
  'run',
  'team',
  'map',
  'camLeft',
  'camRight',
  'tabPrev',
  'tabNext',
  'ride',
] as const

export type Action = (typeof ACTIONS)[number]

export const DIRECTIONS = ['up', 'down', 'left', 'right'] as const satisfies readonly Action[]

export type Direction = (typeof DIRECTIONS)[number]

export const isDirection = (action: Action): action is Direction => DIRECTIONS.some(way => way === action)

export const ACTION_LABELS: Readonly<Record<Action, string>> = {
  up: 'Hoch / Vorwärts',
  down: 'Runter / Zurück',
  left: 'Links',
  right: 'Rechts',
  confirm: 'Bestätigen / Aktion',
  back: 'Zurück / Abbrechen',
  menu: 'Menü',
  run: 'Sprinten (halten)',
  team: 'Team',
  map: 'Karte',
  camLeft: 'Kamera links',
  camRight: 'Kamera rechts',
  tabPrev: 'Reiter links',
  tabNext: 'Reiter rechts',
  ride: 'Reiten / Absteigen',
}
