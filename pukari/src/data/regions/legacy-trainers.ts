/** Trainers whom only old saves know. */
import type { SpeciesId } from '../species.ts'

/** A route trainer of the classic edition. Old saves name them by number. */
export interface LegacyTrainer {
  id: number
  name: string
  species: SpeciesId
  level: number
  region: number
}

export const LEGACY_TRAINERS: readonly LegacyTrainer[] = [
  { id: 0, name: 'Jule', species: 'flatterling', level: 7, region: 0 },
  { id: 1, name: 'Finn', species: 'quappi', level: 9, region: 0 },
  { id: 2, name: 'Lea', species: 'kaeferli', level: 12, region: 1 },
  { id: 3, name: 'Ben', species: 'felsling', level: 15, region: 2 },
  { id: 4, name: 'Tina', species: 'knister', level: 19, region: 3 },
  { id: 5, name: 'Oskar', species: 'funkli', level: 23, region: 4 },
  { id: 6, name: 'Jara', species: 'geisterchen', level: 27, region: 5 },
  { id: 7, name: 'Nils', species: 'schlummi', level: 32, region: 6 },
]
