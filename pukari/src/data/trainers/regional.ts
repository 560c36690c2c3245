/** The trainers whom a region holds ready: on its paths, in its arena and at the champion's place. */
import { createRng, type Rng } from '../../core/rng.ts'
import { LEGACY_TRAINERS, REGIONS, type Region } from '../regions.ts'
import { FIRST_NAMES, PUPIL, ROUTE_CLASSES, ROUTE_DEFEATS, ROUTE_INTROS, SIBLINGS } from './names.ts'
import { buildTeam } from './team.ts'
import { CHAMPION_TITLE, titleOf } from './title.ts'
import type { TeamEntry, Trainer } from './trainer.ts'

/** How far the trainers on the paths see, in metres. */
const SIGHT = 7

/** The level at which the player arrives: that of the arena before. */
export function prevLevel(region: number): number {
  // Region 0 has none before it, so the lookup at -1 finds nothing and the level falls back to 3.
  return REGIONS[region - 1]?.gym.level ?? 3
}

/**
 * Wraps round at the end of the list, so a whole number from 0 up finds a name, however large. Two
 * trainers can share one.
 */
const firstName = (at: number) => FIRST_NAMES[at % FIRST_NAMES.length]!

export function trainersOf(region: Region): Trainer[] {
  // The three route trainers share this generator, and each draws an intro and then a defeat. One
  // more draw, or another order, changes the lines of those after it. Teams don't depend on it, as
  // `buildTeam` seeds a generator from its own key.
  const rng = createRng(`trainers:${region.id}`)
  // Siblings stand in odd regions only, because their name is looked up at `(r - 1) / 2`: region 1
  // takes pair 0, region 3 pair 1, while an even id would give a half.
  return [
    ...[0, 1, 2].map(i => routeTrainer(region, i, rng)),
    ...(region.id % 2 === 1 ? [siblings(region)] : []),
    pupil(region, 0),
    pupil(region, 1),
    leader(region),
    champion(region),
  ]
}

function routeTrainer({ id: r, types, biome, gym }: Region, i: number, rng: Rng): Trainer {
  // The trainers stand at 30, 55 and 80 percent of the climb between two arenas. From level 10 to
  // 20 that is 13, 15.5 and 18, so 13, 16 and 18 after rounding.
  const before = prevLevel(r)
  // whole percents, so that an exact half rounds up
  const onTheWay = Math.round(before + ((gym.level - before) * (30 + 25 * i)) / 100)
  // Not clamped here: the reward counts with this value even where the team is raised to level 3.
  const lv = onTheWay - (r < 2 ? 2 : 1)
  // Region 3 gives sizes 1, 2 and 2; from region 12 on all three have four.
  const size = 1 + Math.min(3, Math.floor((r + i) / 4))
  const legacy = LEGACY_TRAINERS.filter(trainer => trainer.region === r)[i]
  const name = legacy?.name ?? firstName(3 * r + 7 * i)

  let team: TeamEntry[]
  // A legacy trainer with one creature keeps exactly that species. In a larger team it becomes the
  // ace, which `buildTeam` passes through `fitSpecies`.
  if (legacy && size === 1) {
    // In regions 0 and 1 the old level is a ceiling, later a floor: with an old level of 5 and
    // `lv` 4, region 1 gives 4 and region 2 gives 5.
    const legacyLevel = r < 2 ? Math.min(legacy.level, Math.max(3, lv)) : Math.max(legacy.level, lv)
    team = [{ id: legacy.species, lv: legacyLevel }]
  } else {
    team = buildTeam(`route:${r}:${i}`, { types, size, topLevel: Math.max(3, lv), ace: legacy?.species })
  }

  return {
    id: `route_${r}_${i}`,
    region: r,
    kind: 'route',
    cls: titleOf(ROUTE_CLASSES[biome][i]!, name),
    name,
    team,
    ai: r === 0 ? 0 : r < 5 ? 1 : r < 11 ? 2 : 3,
    reward: 40 + 12 * lv,
    items: {},
    intro: rng.pick(ROUTE_INTROS),
    defeat: rng.pick(ROUTE_DEFEATS),
    ...(legacy && { legacyId: legacy.id }),
    sight: SIGHT,
  }
}

function siblings({ id: r, types, gym }: Region): Trainer {
  const lv = Math.round((prevLevel(r) + gym.level) / 2)
  return {
    id: `double_${r}`,
    region: r,
    kind: 'route',
    format: 'double',
    cls: 'Geschwister',
    name: SIBLINGS[(r - 1) / 2]!,
    team: buildTeam(`double:${r}`, { types, size: r < 9 ? 2 : 3, topLevel: lv }),
    ai: r < 5 ? 1 : 2,
    reward: 80 + 14 * lv,
    items: {},
    intro: 'Zu zweit sind wir unschlagbar! Ein Doppelkampf!',
    defeat: 'Zu zweit verloren … aber zusammen!',
    sight: SIGHT,
  }
}

/**
 * No ace is passed, so the team stays below `lv`: before a leader of level 20, the pupils' best
 * reach at most 15 and 17.
 */
function pupil({ id: r, types, gym }: Region, i: 0 | 1): Trainer {
  const lv = gym.level - 4 + 2 * i
  const name = firstName(5 * r + 11 * i + 3)
  return {
    id: `gymtr_${r}_${i}`,
    region: r,
    kind: 'gymTrainer',
    cls: titleOf(PUPIL, name),
    name,
    team: buildTeam(`gymtr:${r}:${i}`, { types, size: r < 6 ? 1 : r < 12 ? 2 : 3, topLevel: lv }),
    ai: r < 3 ? 1 : r < 12 ? 2 : 3,
    reward: 60 + 15 * lv,
    items: {},
    intro: 'Bevor du zur Leitung kommst, musst du an mir vorbei!',
    defeat: 'Unsere Leitung wird dich trotzdem schlagen!',
  }
}

const leaderTeamSize = (r: number) => (r < 3 ? 2 : r < 6 ? 3 : r < 10 ? 4 : r < 14 ? 5 : 6)

function leader({ id: r, types, gym }: Region): Trainer {
  return {
    id: `leader_${r}`,
    region: r,
    kind: 'leader',
    cls: 'Arenaleitung',
    name: gym.leader,
    team: buildTeam(`leader:${r}`, { types, size: leaderTeamSize(r), topLevel: gym.level, ace: gym.ace }),
    ai: r < 2 ? 1 : r < 8 ? 2 : 3,
    reward: 300 + 30 * gym.level,
    items: r === 0 ? {} : r < 6 ? { trank: 1 } : { supertrank: 2 },
    intro: gym.challenge,
    defeat: gym.defeat,
  }
}

function champion({ id: r, types, gym, champion }: Region): Trainer {
  // One more than the region's leader has, up to the six that leaders reach from region 14 on.
  const size = Math.min(6, leaderTeamSize(r) + 1)
  return {
    id: `champ_${r}`,
    region: r,
    kind: 'champion',
    cls: CHAMPION_TITLE,
    name: champion.name,
    team: buildTeam(`champ:${r}`, { types, size, topLevel: gym.level + 3, ace: champion.ace }),
    ai: r < 4 ? 2 : 3,
    reward: 500 + 35 * gym.level,
    items: { supertrank: r < 8 ? 1 : 2 },
    intro: champion.intro,
    defeat: champion.defeat,
  }
}
