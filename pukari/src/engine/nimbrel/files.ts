/** The files that adventurers need: each has a body of its own, and all move alike. */
import type { Urgency } from '../../core/downloads.ts'
import type { NimbrelModel } from '../characters/look.ts'
import { arrivalOf, loadFile, type ModelFile } from '../rigged/file.ts'
import { type ClipSet, clipsOf } from './clips.ts'

const pathOf = (name: string) => `nimbrel/characters/${name}.glb`
const MOVEMENTS = ['Rig_Medium_General', 'Rig_Medium_MovementBasic'].map(pathOf)

let clips: ClipSet | undefined

/** Fails when they don't all come now. */
export async function loadAdventurer(
  model: NimbrelModel,
  urgency?: Urgency,
): Promise<{ file: ModelFile; clips: ClipSet }> {
  const [file, ...movements] = await Promise.all(
    [pathOf(model), ...MOVEMENTS].map(path => loadFile(path, urgency)),
  )
  clips ??= clipsOf(movements)
  return { file: file!, clips }
}

/** Settles when all are here that somebody has asked for. */
export const adventurerArrival = (model: NimbrelModel): Promise<unknown> =>
  Promise.all([pathOf(model), ...MOVEMENTS].map(arrivalOf))
