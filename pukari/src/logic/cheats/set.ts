/** Switches cheats on and off. */
import type { Rng } from '../../core/rng.ts'
import type { Save } from '../save.ts'
import { give, takeBack } from './gifts.ts'
import { ensure, isOn } from './switches.ts'
import { CHEAT } from './table.ts'

export type Switched = { changed: false } | { changed: true; on: boolean }

export function set(save: Save, id: string, on: boolean, rng?: Rng): Switched {
  const cheat = CHEAT[id]
  const { on: marks, undo } = ensure(save)
  if (!cheat || isOn(save, id) === on) return { changed: false }
  if (on) {
    for (const other of cheat.off ?? []) set(save, other, false)
    give(save, cheat.id, undo, rng)
    marks[id] = true
  } else {
    takeBack(save, cheat.id, undo)
    delete marks[id]
  }
  return { changed: true, on }
}

export function toggle(save: Save, id: string, rng?: Rng): Switched {
  return set(save, id, !isOn(save, id), rng)
}

/** The last one first, so that each gift finds the save as it left it. */
export function allOff(save: Save): void {
  for (const id of Object.keys(ensure(save).on).reverse()) set(save, id, false)
}
