/** Which moves a species learns at which level, and which of them a fresh creature knows. */
import { type LearnStep, MOVES, type MoveId, TYPE_LEARN } from '../moves.ts'
import type { TypeId } from '../types.ts'
import { SPECIES } from './dex.ts'
import type { Behavior, Species, SpeciesId } from './record.ts'

/** The type from which a species without a second type learns too. */
const COVERAGE: Record<TypeId, TypeId> = {
  normal: 'erde',
  feuer: 'erde',
  wasser: 'eis',
  pflanze: 'erde',
  elektro: 'eis',
  gestein: 'erde',
  flug: 'gestein',
  geist: 'eis',
  eis: 'gestein',
  erde: 'gestein',
}

const BEHAVIOR_MOVES: Partial<Record<Behavior, LearnStep>> = {
  sleepy: [24, 'heilgesang'],
  aggressive: [20, 'konzentration'],
  playful: [9, 'blitzsprung'],
}

type PowerBand = readonly [from: number, to: number]
const LIGHT: PowerBand = [50, 65]
const MEDIUM: PowerBand = [66, 85]
const HEAVY: PowerBand = [86, 100]

/** What a species learns beyond its types. */
const OWN_MOVES: Partial<Record<SpeciesId, LearnStep>> = {
  schnurrik: [12, 'krallenfinte'],
}

/** At this level the first move of the type whose power lies in the band, if it has one. */
function pick(level: number, type: TypeId, [from, to]: PowerBand): LearnStep[] {
  const step = TYPE_LEARN[type].find(([, id]) => MOVES[id].power >= from && MOVES[id].power <= to)
  return step ? [[level, step[1]]] : []
}

function secondTypeMoves({ type, type2 }: Species): LearnStep[] {
  if (type2) return [...pick(15, type2, LIGHT), ...pick(27, type2, MEDIUM), ...pick(39, type2, HEAVY)]
  const coverage = COVERAGE[type]
  return [...pick(21, coverage, LIGHT), ...pick(33, coverage, MEDIUM)]
}

function build(species: Species): LearnStep[] {
  const behaviorMove = BEHAVIOR_MOVES[species.behavior]
  const ownMove = OWN_MOVES[species.id]
  const steps: LearnStep[] = [
    ...species.moves.map((id): LearnStep => [1, id]),
    ...TYPE_LEARN[species.type],
    ...(species.type === 'normal' ? [] : [[13, 'hieb'] as const]),
    ...secondTypeMoves(species),
    ...(ownMove ? [ownMove] : []),
    ...(behaviorMove ? [behaviorMove] : []),
  ]
  // a move named twice keeps the level of its first mention
  const known = new Set<MoveId>()
  return steps
    .filter(([, id]) => !known.has(id) && known.add(id))
    .sort(([levelA], [levelB]) => levelA - levelB)
}

const built = new Map<string, readonly LearnStep[]>()

/** In ascending level; always the same list for a species, and an empty one for an unknown id. */
export function learnset(id: string): readonly LearnStep[] {
  const ready = built.get(id)
  if (ready) return ready
  const species = SPECIES[id]
  if (!species) return []
  const steps = build(species)
  built.set(id, steps)
  return steps
}

/** At most four: the newest attacks, then the newest support move if there is one. */
export function movesAtLevel(id: string, level: number): MoveId[] {
  const known = learnset(id)
    .filter(([learnedAt]) => learnedAt <= level)
    .map(([, move]) => move)
  const attacks = known.filter(move => MOVES[move].power > 0)
  const support = known.filter(move => MOVES[move].power === 0).slice(-1)
  return [...attacks.slice(support.length - 4), ...support]
}
