/** Which creatures grow out of each other. */
import { SPECIES, type SpeciesId } from '../../data/species.ts'

const LAST_STAGE = 4

let formerForms: Map<string, SpeciesId> | undefined

/** What a species was before it evolved. */
function formerForm(id: string): SpeciesId | undefined {
  formerForms ??= new Map(Object.values(SPECIES).flatMap(({ id, evo }) => (evo ? [[evo.to, id]] : [])))
  return formerForms.get(id)
}

interface Place {
  /** 1 for a form that nothing evolves into, at most 4. */
  stage: number
  /** The first form of its line. */
  root: string
}

export function placeInLine(id: string): Place {
  let stage = 1
  let root = id
  for (let former = formerForm(id); former && stage < LAST_STAGE; former = formerForm(root)) {
    stage++
    root = former
  }
  return { stage, root }
}

export const stageOf = (id: string): number => placeInLine(id).stage
