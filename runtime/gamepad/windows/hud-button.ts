/** Which button the player holds to reach the buttons on the screen. */
import { own } from '../../../pukari/src/core/lookup.ts'
import type { Layer } from '../layer.ts'
import { type Button, isButton } from '../names.ts'

/** Null where all of them have other duties. */
export function hudBtn({ options, map, binds }: Layer): Button | null {
  const { hud, info } = options
  if (info) return nameOf(hud ?? 'select')
  const free = (hud ? [hud] : ['select', 'l3', 'r3']).find(name => !own(map, name) && !own(binds, name))
  return free ? nameOf(free) : null
}

const nameOf = (name: string): Button | null => (isButton(name) ? name : null)
