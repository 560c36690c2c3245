/** Who waits at the end of the journey: the star league, and the champions once more. */
import { REGIONS, STAR_LEAGUE } from '../regions.ts'
import { buildTeam } from './team.ts'
import { REMATCH_TITLE } from './title.ts'
import type { Trainer } from './trainer.ts'

/**
 * The final entry gets its own title and last words, so a trial appended to `STAR_LEAGUE` takes
 * over that role.
 */
const LAST_TRIAL = STAR_LEAGUE.length - 1

/**
 * The position sets id, title, team size and reward: the first two trials have five creatures, the
 * later ones six, and the reward climbs by 500 from 1500. No `region` is set, so the league does
 * not appear among any region's trainers.
 */
export const leagueTrainers: readonly Trainer[] = STAR_LEAGUE.map(
  ({ name, types, level, ace, intro }, i): Trainer => ({
    id: `league_${i}`,
    kind: 'league',
    cls: i === LAST_TRIAL ? 'Sternenmeisterin' : `Meisterprüfung ${i + 1}`,
    name,
    team: buildTeam(`league:${i}`, { types, size: i < 2 ? 5 : 6, topLevel: level, ace }),
    ai: 3,
    reward: 1500 + 500 * i,
    items: { vitaltrank: 2 },
    intro,
    defeat:
      i === LAST_TRIAL
        ? 'Die sechzehn Lichter haben richtig gewählt. Du bist Sternenmeister.'
        : 'Du darfst zur nächsten Prüfung weitergehen.',
  }),
)

/**
 * One for each region, beside the champion's first battle and under an id of its own. The top
 * level climbs slowly with rounding: regions 1 and 2 both plan 56, region 15 plans 55 + 9 = 64.
 * The kind 'rematch' counts as strong in held.ts, so these teams get the better items.
 */
export const championRematches: readonly Trainer[] = REGIONS.map(
  ({ id, types, champion }): Trainer => ({
    id: `rematch_${id}`,
    region: id,
    kind: 'rematch',
    cls: REMATCH_TITLE,
    name: champion.name,
    team: buildTeam(`rematch:${id}`, {
      types,
      size: 6,
      topLevel: 55 + Math.round(0.6 * id),
      ace: champion.ace,
    }),
    ai: 3,
    reward: 2000 + 100 * id,
    items: { vitaltrank: 2 },
    intro: 'Seit unserem letzten Kampf habe ich hart trainiert. Diesmal gehe ich aufs Ganze!',
    defeat: 'Du bist wirklich ein Sternenmeister.',
  }),
)
