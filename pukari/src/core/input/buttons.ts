/** Which controller buttons raise which actions. Buttons are indices of the browser's standard layout. */
import { ACTIONS, type Action } from './actions.ts'

/** One button or several. */
export type PadBinding = number | readonly number[]

/** An action may have lost its last button to another one. */
export type PadMap = Readonly<Partial<Record<Action, PadBinding>>>

/** `switch` confirms with the right face button, `xbox` with the bottom one. */
export const PAD_LAYOUTS = {
  switch: {
    up: 12,
    down: 13,
    left: 14,
    right: 15,
    confirm: 1,
    back: 0,
    menu: [3, 9],
    run: 2,
    team: 10,
    map: 8,
    camLeft: 6,
    camRight: 7,
    tabPrev: 4,
    tabNext: 5,
    ride: 11,
  },
  xbox: {
    up: 12,
    down: 13,
    left: 14,
    right: 15,
    confirm: 0,
    back: 1,
    menu: 9,
    run: 2,
    team: 3,
    map: 8,
    camLeft: 6,
    camRight: 7,
    tabPrev: 4,
    tabNext: 5,
    ride: 11,
  },
} as const satisfies Record<string, PadMap>

export type PadLayout = keyof typeof PAD_LAYOUTS

export const DEFAULT_PAD: PadMap = PAD_LAYOUTS.switch

export function padButtons(binding: PadBinding | null | undefined): readonly number[] {
  if (typeof binding === 'number') return [binding]
  return binding ?? []
}

/** The button belongs to this action alone from then on, and the action's former buttons are free. */
export function bindButton(pad: PadMap, action: Action, button: number): PadMap {
  const bound: Partial<Record<Action, PadBinding>> = { ...pad }
  for (const each of ACTIONS) {
    const buttons = padButtons(pad[each])
    if (!buttons.includes(button)) continue
    const rest = buttons.filter(other => other !== button)
    if (rest.length === 0) delete bound[each]
    else bound[each] = rest.length === 1 ? rest[0]! : rest
  }
  bound[action] = button
  return bound
}

/**
 * Settings from before the layouts had names: the layout of that time was `xbox`, so whoever never changed
 * it moves on to today's default, and whoever did keeps the own one.
 */
export function migratePad<Stored extends { pad?: PadMap; padLayout?: string }>(data: Stored): Stored {
  if (data.padLayout) return data
  const { pad } = data
  const customised = ACTIONS.some(action => {
    const binding = pad?.[action]
    return binding != null && String(padButtons(binding)) !== String(padButtons(PAD_LAYOUTS.xbox[action]))
  })
  data.padLayout = customised ? 'custom' : 'switch'
  if (!customised) delete data.pad
  return data
}
