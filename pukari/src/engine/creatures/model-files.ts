/** The files of the species that have one. */

import type { Urgency } from '../../core/downloads.ts'
import { own } from '../../core/lookup.ts'
import { type ModelLook, SPECIES } from '../../data/species.ts'
import { arrivalOf, loadedFile, loadFile, type ModelFile } from '../rigged/file.ts'

/** Milliseconds for which a file that fails holds up those behind it. */
const DROPOUT = 30_000

const pathOf = (model: string) => `models/${model}.glb`

export const loadModel = (model: string, urgency?: Urgency): Promise<ModelFile> =>
  loadFile(pathOf(model), urgency)
export const modelArrival = (model: string): Promise<ModelFile> => arrivalOf(pathOf(model))
export const loadedModel = (model: string): ModelFile | undefined => loadedFile(pathOf(model))

export function modelLookOf(speciesId: string): ModelLook | undefined {
  const look = own(SPECIES, speciesId)?.look
  return look?.plan === 'model' ? look : undefined
}

export const isModelSpecies = (speciesId: string): boolean => modelLookOf(speciesId) !== undefined

/** Whether the species can be shown at once: its file has come, or it needs none. */
export function modelReady(speciesId: string): boolean {
  const look = modelLookOf(speciesId)
  return !look || loadedModel(look.model) !== undefined
}

/** Null for species that need no file. It fails when the file doesn't come now; figures get their body later. */
export async function loadSpeciesModel(speciesId: string, urgency?: Urgency): Promise<ModelFile | null> {
  const look = modelLookOf(speciesId)
  return look ? loadModel(look.model, urgency) : null
}

/** Asks for the species' file, if it needs one. */
export function sendForCreature(speciesId: string, urgency: Urgency): void {
  loadSpeciesModel(speciesId, urgency).catch(() => {})
}

/** Loads all files one after the other, so that the page stays responsive. */
export async function preloadModels(): Promise<void> {
  const models = new Set(Object.keys(SPECIES).flatMap(id => modelLookOf(id)?.model ?? []))
  for (const model of models) {
    try {
      await loadModel(model, 'ahead')
    } catch (error) {
      console.warn('Modell', model, error)
      // without a line, the others would only fail too
      await Promise.race([modelArrival(model), new Promise(done => setTimeout(done, DROPOUT))])
    }
  }
}
