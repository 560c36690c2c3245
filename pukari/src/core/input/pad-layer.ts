/**
 * What the page's controller layer does to the pads. The game's buttons are places on the pad, while the layer hands
 * out A and B exchanged where the confirming button lies on the right, and moves buttons as the player wishes.
 */
import type { PadApi } from '../../../../runtime/gamepad/api.ts'
import type { PadNormal } from '../../../../runtime/gamepad/normal.ts'
import type { Action } from './actions.ts'
import { type PadMap, padButtons } from './buttons.ts'

/** Only on pages that include the layer. */
interface PadPage {
  LudovistaPadNormal?: Pick<PadNormal, 'swapped' | 'remap'> | undefined
  LudovistaPad?: Pick<PadApi, 'labels' | 'map'> | undefined
}

export const padPage = (page: Window): PadPage => page as PadPage

/** Where the list of pads has the button of a place; the other way round it is the same. */
export const listedAt = (exchanged: boolean, place: number): number =>
  exchanged && place < 2 ? 1 - place : place

/** The place of the button that the player presses for the game's one. */
export function pressedAt({ LudovistaPadNormal: layer }: PadPage, place: number): number {
  const exchanged = layer?.swapped() ?? false
  const listed = listedAt(exchanged, place)
  return listedAt(exchanged, layer?.remap()[listed] ?? listed)
}

/** As short as the layer's legend needs them. */
const WORDS: Readonly<Partial<Record<Action, string>>> = {
  confirm: 'Bestätigen',
  back: 'Zurück',
  menu: 'Menü',
  run: 'Sprinten',
  team: 'Team',
  map: 'Karte',
  camLeft: 'Kamera links',
  camRight: 'Kamera rechts',
  tabPrev: 'Reiter links',
  tabNext: 'Reiter rechts',
  ride: 'Reiten',
}

/** Tells the layer what each button does in the game, for its legend and its remap window. */
export function nameButtons({ LudovistaPad: layer }: PadPage, pad: PadMap, exchanged: boolean): void {
  if (!layer) return
  const { labels, map } = layer
  for (const [index, name] of Object.keys(map).entries()) {
    const place = listedAt(exchanged, index)
    const action = (Object.keys(WORDS) as Action[]).find(action => padButtons(pad[action]).includes(place))
    if (action) labels[name] = WORDS[action]!
    else delete labels[name]
  }
}
