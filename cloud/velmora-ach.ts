/** Achievements for playing across the whole collection. */
import type { AchScript } from './shared/ach.ts'
import { DEFS, GENRE_OF, GENRES, MEDALS, PTS, RANKS } from './velmora-ach/definitions.ts'
import { evaluate, statsOf } from './velmora-ach/evaluate.ts'
import { merge, sameState, streak } from './velmora-ach/state.ts'
import { collect, loadState, markChallenge, pushGame, run, sync } from './velmora-ach/sync.ts'

const script: AchScript & Record<string, unknown> = {
  DEFS,
  MEDALS,
  RANKS,
  PTS,
  GENRES,
  GENRE_OF,
  streak,
  merge,
  sameState,
  statsOf,
  evaluate,
  loadState,
  collect,
  run,
  sync,
  pushGame,
  markChallenge,
}

globalThis.VelmoraAch = script
