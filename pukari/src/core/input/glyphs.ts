/** What is printed on a controller's buttons. */
export type PadType = 'playstation' | 'nintendo' | 'xbox' | 'generic'

/** Vendor numbers and names as they stand in a controller's id; the first family that matches counts. */
const SIGNS: readonly [PadType, readonly string[]][] = [
  // first, since one of them calls itself a wireless controller too
  ['xbox', ['045e', 'xbox', 'xinput']],
  ['playstation', ['054c', 'playstation', 'dualshock', 'dualsense', 'wireless controller']],
  ['nintendo', ['057e', 'nintendo', 'switch', 'pro controller', 'joy-con']],
]

export function detectPadType(id: string): PadType {
  const name = id.toLowerCase()
  return SIGNS.find(([, signs]) => signs.some(sign => name.includes(sign)))?.[0] ?? 'generic'
}

/** For whoever can't know the family, and for buttons that all families name alike. */
export const PAD_NAMES: readonly string[] = [
  'A / ✕',
  'B / ◯',
  'X / ▢',
  'Y / △',
  'LB / L1',
  'RB / R1',
  'LT / L2',
  'RT / R2',
  'Select',
  'Start',
  'L3',
  'R3',
  '↑',
  '↓',
  '←',
  '→',
  'Home',
]

const XBOX = ['A', 'B', 'X', 'Y', 'LB', 'RB', 'LT', 'RT', 'View', 'Menu']

const GLYPHS: Readonly<Record<PadType, Readonly<Record<number, string>>>> = {
  playstation: ['✕', '◯', '▢', '△', 'L1', 'R1', 'L2', 'R2', 'Share', 'Options'],
  nintendo: {
    ...['B', 'A', 'Y', 'X', 'L', 'R', 'ZL', 'ZR', '−', '+', 'L-Stick drücken', 'R-Stick drücken'],
    16: 'Home',
  },
  xbox: XBOX,
  generic: XBOX,
}

export const glyph = (type: PadType, index: number): string =>
  GLYPHS[type][index] ?? PAD_NAMES[index] ?? `Taste ${index}`
