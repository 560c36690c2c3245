/** Who fights for the shadow guild, and whom the player has to beat at each of its sites. */
import { AMBUSHES } from '../adventure.ts'
import { REGIONS } from '../regions.ts'
import { GUILD_DEFEATS } from './guild-defeats.ts'
import { buildTeam, type TeamPlan } from './team.ts'
import { GUILD_TITLE } from './title.ts'
import type { GuildMemberId, TeamEntry, Trainer } from './trainer.ts'

export interface GuildMember {
  /**
   * May stand for two people, as in 'Kett & Kora', who are one member.
   */
  name: string
  /** The figure's look. */
  look: string
}

/**
 * `ofGuild` copies the name from here into each trainer. The look is a value of its own and can
 * differ from the key: `kett` looks like 'twins'.
 */
export const GUILD_MEMBERS: Readonly<Record<GuildMemberId, GuildMember>> = {
  varga: { name: 'Kommandantin Varga', look: 'varga' },
  selma: { name: 'Selma', look: 'selma' },
  brix: { name: 'Brix', look: 'brix' },
  kett: { name: 'Kett & Kora', look: 'twins' },
  grunt: { name: 'Gildenhelfer', look: 'grunt' },
}

/**
 * The part of a trainer that differs from battle to battle. `siteTrainers` spreads it into a
 * `Trainer`, so its field names have to match those there.
 */
export interface GuildBattle {
  /**
   * Also the key of the last words in `GUILD_DEFEATS`, so a new battle needs an entry there under
   * the same id.
   */
  id: string
  member: GuildMemberId
  format?: 'double'
  team: readonly TeamEntry[]
}

/** The sites that lie in a region. One more waits at the summit. */
export const GUILD_SITES: readonly number[] = REGIONS.flatMap(region => region.guild ?? [])

/**
 * Levels are tied to the gyms, so raising a gym's level lifts the guild battles planned from it.
 * The region must exist.
 */
const gymLevel = (region: number) => REGIONS[region]!.gym.level

/**
 * The team key is separate from the battle's id and need not follow the fighting order:
 * `g2_grunt2` uses 'g2c' although it comes before Brix with 'g2b'. The team is built under this
 * key, so changing it can change the creatures.
 */
const single = (id: string, member: GuildMemberId, teamKey: string, plan: TeamPlan): GuildBattle => ({
  id,
  member,
  team: buildTeam(`guild:${teamKey}`, plan),
})

const double = (...battle: Parameters<typeof single>): GuildBattle => ({
  ...single(...battle),
  format: 'double',
})

/** Two creatures from his workshop, and the cat, who came along by itself. */
function brix(): GuildBattle {
  const plan: TeamPlan = { types: ['elektro', 'gestein'], size: 2, topLevel: gymLevel(6) - 1 }
  const battle = single('g2_brix', 'brix', 'g2b', plan)
  // Appended after `buildTeam` has finished, so the cat is independent of the plan's types and
  // size. With a gym level of 24 it comes at 25, and its last place makes it the ace for
  // `trainerHeld`.
  return { ...battle, team: [...battle.team, { id: 'schnurrik', lv: gymLevel(6) + 1 }] }
}

/** By site, in the order in which they are fought. */
// biome-ignore format: one battle a line
export const GUILD_BATTLES: readonly (readonly GuildBattle[])[] = [
  [
    single('g0_grunt', 'grunt', 'g0a', { types: ['normal', 'elektro'], size: 1, topLevel: gymLevel(2) - 3 }),
    double('g0_twins', 'kett', 'g0b', { types: ['elektro', 'normal'], size: 2, topLevel: gymLevel(2) - 1 }),
  ],
  [
    single('g1_grunt', 'grunt', 'g1a', { types: ['flug', 'normal'], size: 2, topLevel: gymLevel(4) - 3 }),
    single('g1_selma', 'selma', 'g1b', { types: ['flug', 'pflanze'], size: 2, topLevel: gymLevel(4), ace: 'flatterling' }),
  ],
  [
    single('g2_grunt', 'grunt', 'g2a', { types: ['feuer', 'normal'], size: 2, topLevel: gymLevel(6) - 2 }),
    single('g2_grunt2', 'grunt', 'g2c', { types: ['gestein', 'feuer'], size: 2, topLevel: gymLevel(6) - 1 }),
    brix(),
  ],
  [
    single('g3_grunt', 'grunt', 'g3a', { types: ['geist', 'wasser'], size: 2, topLevel: gymLevel(8) - 2 }),
    single('g3_varga', 'varga', 'g3b', { types: ['geist', 'eis', 'erde'], size: 3, topLevel: gymLevel(8) + 1 }),
  ],
  [
    single('g4_grunt', 'grunt', 'g4a', { types: ['pflanze', 'normal'], size: 2, topLevel: gymLevel(10) - 2 }),
    single('g4_selma', 'selma', 'g4b', { types: ['flug', 'feuer'], size: 4, topLevel: gymLevel(10) + 1, ace: 'form_5_2' }),
  ],
  [
    single('g5_grunt', 'grunt', 'g5a', { types: ['gestein', 'erde'], size: 3, topLevel: gymLevel(12) - 2 }),
    double('g5_twins', 'kett', 'g5b', { types: ['elektro', 'gestein', 'erde'], size: 4, topLevel: gymLevel(12) + 1 }),
  ],
  [
    single('g6_grunt', 'grunt', 'g6a', { types: ['feuer', 'flug'], size: 3, topLevel: gymLevel(14) - 1 }),
    single('g6_selma', 'selma', 'g6b', { types: ['flug', 'feuer', 'geist'], size: 5, topLevel: gymLevel(14) + 1, ace: 'form_5_2' }),
  ],
  [
    double('g7_grunts', 'grunt', 'g7a', { types: ['normal', 'geist'], size: 4, topLevel: gymLevel(15) + 3 }),
    double('g7_twins', 'kett', 'g7b', { types: ['elektro', 'erde', 'eis'], size: 4, topLevel: gymLevel(15) + 4 }),
    single('g7_varga', 'varga', 'g7c', { types: ['geist', 'eis', 'erde', 'feuer'], size: 6, topLevel: gymLevel(15) + 6 }),
  ],
]

/**
 * Becomes the trainer's `ai` at the sites. Ambushes do not use it; there the region decides.
 */
const SKILL: Readonly<Record<GuildMemberId, number>> = { grunt: 1, kett: 2, selma: 2, brix: 2, varga: 3 }

/** What all of them share. Before a battle the scene speaks for them. */
const ofGuild = (id: string, member: GuildMemberId) => ({
  id,
  member,
  cls: GUILD_TITLE,
  name: GUILD_MEMBERS[member].name,
  intro: '',
  defeat: GUILD_DEFEATS[id]!,
})

/**
 * `site` and `order` are positions in `GUILD_BATTLES`, so moving a battle changes its reward: the
 * first one pays 120, the third at the last site 120 + 240 + 420 = 780. No `region` is set, which
 * keeps these trainers out of `regionTrainers`.
 */
export const siteTrainers: readonly Trainer[] = GUILD_BATTLES.flatMap((battles, site) =>
  battles.map(
    (battle, order): Trainer => ({
      ...ofGuild(battle.id, battle.member),
      ...battle,
      kind: 'guild',
      site,
      order,
      ai: SKILL[battle.member],
      reward: 120 + 120 * order + 60 * site,
      items: battle.member === 'varga' ? { supertrank: 2 } : {},
    }),
  ),
)

/** They wait on the paths of the regions without a site. */
export const ambushers: readonly Trainer[] = REGIONS.flatMap(({ id, types, gym }) => {
  const scene = AMBUSHES[id]
  // An empty array makes `flatMap` leave the region out.
  if (!scene) return []
  const { member, format } = scene
  // Region 0 has one creature, regions 1 to 4 have two, 5 to 9 three, and from 10 on the cap holds
  // it at four.
  const size = id === 0 ? 1 : Math.min(4, 2 + Math.floor(id / 5))
  // The ambush stays below the region's gym, by four levels in region 0 and by two elsewhere, but
  // never under 4: a gym level of 7 would give 4, not 3.
  const topLevel = Math.max(4, gym.level - (id === 0 ? 4 : 2))
  // Unlike the site trainers, this one has a `region`, so `regionTrainers` finds it. Spreading an
  // undefined `format` adds no field, which leaves a single battle.
  const trainer: Trainer = {
    ...ofGuild(`amb_${id}`, member),
    ...(format && { format }),
    region: id,
    kind: 'ambush',
    lookKind: 'guild',
    team: buildTeam(`guild:amb${id}`, { types: [...types, 'normal'], size, topLevel }),
    ai: id < 2 ? 1 : 2,
    reward: 150 + 60 * id,
    items: {},
  }
  return [trainer]
})
