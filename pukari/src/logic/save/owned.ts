/** The creatures that a save holds, wherever they are. */
import { own } from '../../core/lookup.ts'
import { SPECIES } from '../../data/species.ts'
import { MAX_LEVEL, type Monster, newUid, TEAM_SIZE } from '../monster.ts'
import { cleanMonster } from './creature.ts'
import { entriesOf, isRecord, listOf, recordOf, type Unchecked, wholeOf } from './read.ts'
import { DAYCARE_SLOTS, type DaycareEntry, type DexMark, MANY, type Save } from './record.ts'

type Owned = Pick<Save, 'team' | 'box' | 'daycare' | 'dex' | 'strangers'>

/**
 * Nobody gets lost: whom the team or the daycare can't hold goes to the box, and a species that only a newer
 * edition of the game knows waits among the strangers until this one knows it too.
 */
export function cleanOwned(value: Unchecked): Owned {
  const strangers: unknown[] = []
  const admit = (creature: unknown): Monster[] => {
    const m = cleanMonster(creature)
    if (m) return [m]
    if (isRecord(creature) && typeof creature.id === 'string') strangers.push(creature)
    return []
  }
  const team = listOf(value.team).flatMap(admit)
  const box = listOf(value.box).flatMap(admit)
  const daycare = recordOf(value.daycare)
  const guests = listOf(daycare.mons).flatMap(entry => {
    const { m: creature, steps, startLv } = recordOf(entry)
    return admit(creature).map((m): DaycareEntry => {
      return { m, steps: wholeOf(steps, 0, MANY, 0), startLv: wholeOf(startLv, 1, MAX_LEVEL, m.lv) }
    })
  })
  const known = listOf(value.strangers).flatMap(admit)

  const owned: Owned = {
    team: team.slice(0, TEAM_SIZE),
    box: [...box, ...team.slice(TEAM_SIZE), ...guests.slice(DAYCARE_SLOTS).map(({ m }) => m), ...known],
    daycare: {
      mons: guests.slice(0, DAYCARE_SLOTS),
      steps: wholeOf(daycare.steps, 0, 1_000_000, 0),
      egg: daycare.egg === true,
    },
    dex: entriesOf(value.dex, (mark, id) => (own(SPECIES, id) && isDexMark(mark) ? mark : null)),
    ...(strangers.length > 0 && { strangers }),
  }
  fillTeam(owned)
  for (const { id } of [...owned.team, ...owned.box]) owned.dex[id] = 2
  tellApart(everyone(owned))
  return owned
}

export function everyone({ team, box, daycare }: Pick<Save, 'team' | 'box' | 'daycare'>): Monster[] {
  return [...team, ...box, ...daycare.mons.map(({ m }) => m)]
}

/** Nobody travels alone: the next creature comes from the box, else from the daycare, free of charge. */
export function fillTeam({ team, box, daycare }: Pick<Save, 'team' | 'box' | 'daycare'>): void {
  if (team.length > 0) return
  const next = box.shift() ?? daycare.mons.shift()?.m
  if (next) team.push(next)
}

function isDexMark(value: unknown): value is DexMark {
  return value === 1 || value === 2
}

/** Of several creatures with one uid the first keeps it. */
function tellApart(creatures: readonly Monster[]): void {
  const seen = new Set<string>()
  for (const m of creatures) {
    if (seen.has(m.uid)) m.uid = newUid()
    seen.add(m.uid)
  }
}
