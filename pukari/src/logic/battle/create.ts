/** Begins a battle. */
import type { Monster } from '../monster.ts'
import type { Bag } from '../save.ts'
import {
  activeList,
  type BattleCheats,
  type BattleState,
  type Dice,
  enterField,
  FOE,
  markParticipants,
  PLAYER,
  type Side,
} from './state.ts'

interface SideSource {
  team: Monster[]
  name?: string
  title?: string
  ai?: number
  items?: Bag
  trainer?: boolean
}

export interface BattleOptions {
  /**
   * Source of chance for the whole battle. The rules compare next() with chances from 0 to 1.
   */
  rng: Dice
  kind?: 'wild' | 'trainer'
  /** Anything but "double" is a single battle. */
  format?: string
  /** Running and catching are allowed where the kind was given as "wild". */
  canRun?: boolean
  canCatch?: boolean
  /**
   * The bag becomes the battle's own supply by reference, so items used in battle disappear from
   * the object handed in.
   */
  player: SideSource & { bag?: Bag }
  foe: SideSource & { star?: boolean }
  night?: boolean
  dark?: boolean
  weather?: string | null
  starUnlocked?: boolean
  expShare?: boolean
  pvp?: boolean
  noXp?: boolean
  cheat?: BattleCheats | null
}

/**
 * The team array is kept, not copied: damage, experience and status reach the caller's creatures
 * directly.
 */
function createSide(source: SideSource, isPlayer: boolean, slots: number): Side {
  const { team, name = '', title = '', ai = 1, items = {}, trainer = false } = source
  // Indices into the team, not creatures. With health 0, 20 and 15 this is [1, 2], so a fainted
  // leader is passed over.
  const healthy = [...team.keys()].filter(i => team[i]!.hp > 0)
  // One entry a slot, null where no healthy creature is left: a double battle with just index 1
  // healthy starts with [1, null].
  const active = Array.from({ length: slots }, (_, slot) => healthy[slot] ?? null)
  return { isPlayer, name, title, team, active, ai, items, trainer }
}

/** The table inherits nothing, since uids come from saves and peers: one might be "constructor". */
const byUid = <T>(): Record<string, T> => Object.create(null)

export function createBattle(options: BattleOptions): BattleState {
  const { rng, kind, player, foe, pvp = false } = options
  const format = options.format === 'double' ? 2 : 1
  // Battles between players force two rules whatever the options say: no experience and no cheats.
  // The side order must match PLAYER and FOE, which index `sides`, and `star` has one entry for
  // each of them.
  const battle: BattleState = {
    rng,
    kind: kind ?? 'wild',
    format,
    turnNo: 0,
    phase: 'choose',
    result: null,
    canRun: options.canRun ?? kind === 'wild',
    canCatch: options.canCatch ?? kind === 'wild',
    sides: [createSide(player, true, format), createSide(foe, false, format)],
    bag: player.bag ?? {},
    vol: byUid(),
    participants: byUid(),
    runAttempts: 0,
    pendingEvolutions: [],
    learnRequests: [],
    night: options.night ?? false,
    dark: options.dark ?? false,
    weather: options.weather ?? null,
    starUnlocked: options.starUnlocked ?? false,
    expShare: options.expShare ?? true,
    pvp,
    noXp: pvp || (options.noXp ?? false),
    cheat: pvp ? null : (options.cheat ?? null),
    star: [null, null],
    foeStar: foe.star ?? false,
    needReplace: [],
    foeReplace: [],
    fainted: new Set(),
  }
  // Needs the finished state, as activeList looks up the active slots of both sides in it. The
  // participants are marked last, when everyone has entered; awardXp later reads that table by the
  // foe's uid.
  for (const side of [PLAYER, FOE] as const) {
    for (const { m } of activeList(battle, side)) enterField(battle, m)
  }
  markParticipants(battle)
  return battle
}
