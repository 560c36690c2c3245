/*
 * Pins the generated trainers to exact values, so that a change to seeds, levels or names shows up
 * as a failure. Most tests read the registry that is built once on import, through the shared
 * `roster` and the short text form that `team` makes of a trainer's creatures. Rival and rematch
 * teams are made by calls inside the tests instead. No test alters the registry, so they can run
 * in any order.
 */
import { describe, expect, test } from 'vitest'
import { hashString } from '../core/rng.ts'
import { AMBUSHES } from './adventure.ts'
import { SPECIES } from './species.ts'
import {
  baseForm,
  fitSpecies,
  GUILD_BATTLES,
  GUILD_SITES,
  opponentDoes,
  prevLevel,
  regionTrainers,
  rematchTrainer,
  rivalTrainer,
  TRAINERS,
  type Trainer,
  trainerById,
  trainerHeld,
  withTitle,
} from './trainers.ts'

/**
 * Keeps the order of the registry, on which the hash of all teams and the list of veterans depend.
 */
const roster = Object.values(TRAINERS)
/**
 * Turns a team into texts such as 'felsling 8', in battle order. A missing trainer gives undefined
 * instead of throwing, so the comparison fails with a readable message.
 */
const team = (trainer: Trainer | null | undefined) => trainer?.team.map(({ id, lv }) => `${id} ${lv}`)

test('every place has its trainers, each with a name and a last word', () => {
  const kinds: Record<string, number> = {}
  for (const { kind } of roster) kinds[kind] = (kinds[kind] ?? 0) + 1
  // The comparison is exact, so a kind not listed here fails as well. The routes are three single
  // trainers for each of 16 regions plus eight sibling pairs, and the guild's 18 is the sum of the
  // battles at its eight sites. There is no rival, because the registry does not hold him.
  expect(kinds).toEqual({
    route: 3 * 16 + 8,
    gymTrainer: 32,
    leader: 16,
    champion: 16,
    league: 5,
    rematch: 16,
    guild: 18,
    ambush: Object.keys(AMBUSHES).length,
  })
  // Comparing the filtered list with an empty one prints the offenders on failure. This also
  // catches a guild battle without an entry in `GUILD_DEFEATS`, which the `!` in guild.ts hides
  // from the compiler. An empty intro is allowed, as guild trainers have one.
  expect(roster.filter(({ name, defeat }) => !name || !defeat)).toEqual([])
  // Plain objects inherit a `constructor` property, so a careless lookup would return a function
  // here instead of undefined.
  expect(trainerById('constructor')).toBeUndefined()
})

test('players meet the same teams again, whenever and wherever they start', () => {
  expect(team(TRAINERS['leader_0'])).toEqual(['form_10_0 5', 'felsling 8'])
  expect(team(TRAINERS['route_4_0'])).toEqual(['flatterling 15', 'funkli 17'])
  expect(team(TRAINERS['double_9'])).toEqual(['form_5_13 28', 'form_9_4 29', 'form_6_1 30'])
  // The last creature is the one that `brix` in guild.ts appends by hand; only the first two come
  // from `buildTeam`.
  expect(team(TRAINERS['g2_brix'])).toEqual(['schleimi 20', 'form_5_12 21', 'schnurrik 25'])
  const all = roster.map(trainer => [trainer.id, trainer.name, ...team(trainer)!].join(' '))
  // One number for the id, name, species and levels of the whole roster, in order. Rewards, spoken
  // lines and skill are not part of it. An intended change to teams, names or order needs a new
  // number here, while an unintended one means that players would meet different teams.
  expect(hashString(all.join('|'))).toBe(2705175066)
})

test('titles agree with the names behind them', () => {
  const called = (id: string) => `${TRAINERS[id]!.cls} ${TRAINERS[id]!.name}`
  // The titles come in pairs of a masculine and a feminine form, and the first name decides
  // between them. 'Jungschmiedin' shows that the feminine form is looked up and not made with an
  // ending: its partner is 'Schmiedelehrling'.
  expect(['route_0_0', 'route_0_1', 'route_6_1', 'gymtr_0_0', 'gymtr_0_1', 'gymtr_1_0'].map(called)).toEqual([
    'Wanderin Jule',
    'Picknicker Finn',
    'Jungschmiedin Zoe',
    'Arena-Schüler Dario',
    'Arena-Schülerin Olga',
    'Arena-Schülerin Isa',
  ])
})

test('a title that the name already has is not repeated, and pairs take the plural', () => {
  expect(withTitle('Sternenmeisterin', 'Sternenmeisterin Lyra')).toBe('Sternenmeisterin Lyra')
  expect(withTitle('Geschwister', 'Lina & Leo')).toBe('Geschwister Lina & Leo')
  expect(opponentDoes('Lina & Leo', 'ruft', 'rufen')).toBe('Lina & Leo rufen')
})

test('a team has grown as far as its levels allow and brings no line twice', () => {
  for (const { id: trainer, team } of roster) {
    const lines = team.map(({ id }) => baseForm(id))
    // The set drops repeated first forms, so its size equals the team's only if no two creatures
    // share a line. The trainer's id stands on both sides just to name the culprit in a failure.
    expect([trainer, new Set(lines).size]).toEqual([trainer, team.length])
    // `fitSpecies` returns the same id only when the creature has no further form due at its
    // level. The ancient species must not turn up in any team of the roster.
    expect(team.filter(({ id, lv }) => fitSpecies(id, lv) !== id || SPECIES[id].ancient)).toEqual([])
  }
})

// Levels 37 and 38 lie on either side of `ITEM_FORM_LEVEL` in line.ts. `as const` keeps the ids as
// literal types, which `fitSpecies` needs for its parameter.
test.each([
  ['felsling', 21, 'felsling'],
  ['felsling', 50, 'bergkoloss'],
  ['form_1_1', 37, 'form_1_1'],
  ['form_1_1', 38, 'form_1_2'],
  ['form_9_1', 41, 'form_9_2'],
] as const)('%s at level %i is met as %s', (id, level, grown) => {
  expect(fitSpecies(id, level)).toBe(grown)
  // Growing forwards must stay within the line: walking back from the grown form has to end at the
  // same first form.
  expect(baseForm(grown)).toBe(baseForm(id))
})

describe('in the regions', () => {
  // the level a trainer was planned at shows in the reward
  const planned = ({ reward, team }: Trainer) => [(reward - 40) / 12, team.length]

  // Each row holds the region and then, for each of its single trainers, the planned level and the
  // team size. A planned level of 3 shows as a reward of 40 + 12 * 3 = 76.
  test.each([
    [0, [3, 1], [4, 1], [5, 1]],
    [1, [7, 1], [8, 1], [8, 1]],
    [2, [11, 1], [12, 1], [12, 2]],
    [15, [42, 4], [43, 4], [43, 4]],
  ])('the paths of region %i grow harder towards the arena', (region, ...expected) => {
    // Sibling pairs count as route trainers too, and only their `format` tells them apart.
    const single = regionTrainers(region, 'route').filter(trainer => !trainer.format)
    expect(single.map(planned)).toEqual(expected)
  })

  test('trainers of the classic edition kept their names and creatures', () => {
    // Compared with undefined because 0 is a valid legacy id; a plain truth test would lose Jule.
    const veterans = roster.filter(trainer => trainer.legacyId !== undefined)
    expect(veterans.map(({ id, legacyId, name }) => `${legacyId} ${name} ${id}`)).toEqual([
      '0 Jule route_0_0',
      '1 Finn route_0_1',
      '2 Lea route_1_0',
      '3 Ben route_2_0',
      '4 Tina route_3_0',
      '5 Oskar route_4_0',
      '6 Jara route_5_0',
      '7 Nils route_6_0',
    ])
    expect(veterans.map(trainer => team(trainer)?.at(-1))).toEqual([
      ...['flatterling 3', 'quappi 4', 'kaeferli 7', 'felsling 15'],
      ...['knister 19', 'funkli 17', 'geisterchen 19', 'schlummi 21'],
    ])
  })

  test('leaders and champions keep their ace for last', () => {
    // A region starts from the level of the leader before it: 8 and 42 are the levels of the aces
    // of leaders 0 and 14 in the list below. Region 0 has no predecessor and starts from 3.
    expect([prevLevel(0), prevLevel(1), prevLevel(15)]).toEqual([3, 8, 42])
    // Leader and champion alternate, region by region, so each line of the expected list holds two
    // regions at most.
    const bosses = [0, 3, 6, 10, 14].flatMap(r => [TRAINERS[`leader_${r}`]!, TRAINERS[`champ_${r}`]!])
    expect(bosses.map(boss => `${boss.team.length} ${team(boss)?.at(-1)}`)).toEqual([
      ...['2 felsling 8', '3 bluetling 11', '3 bluetling 17', '4 bluetling 20'],
      ...['4 glutdrach 24', '5 glutdrach 27', '5 bluetling 34', '6 florakron 37'],
      ...['6 magmadrach 42', '6 magmadrach 45'],
    ])
  })

  test('the league and the guild’s camps belong to none', () => {
    // Asks for regions 0 to 16, one more than exist. League and site trainers have no `region`, so
    // no number may bring them up.
    const kinds = new Set(
      Array.from({ length: 17 }, (_, r) => regionTrainers(r))
        .flat()
        .map(({ kind }) => kind),
    )
    expect([...kinds].sort()).toEqual(['ambush', 'champion', 'gymTrainer', 'leader', 'rematch', 'route'])
    expect(GUILD_SITES).toEqual([0, 1, 2, 3, 4, 5, 6])
    // Eight sites against seven in `GUILD_SITES`: the last one is the summit, which belongs to no
    // region.
    expect(GUILD_BATTLES.map(battles => battles.length)).toEqual([2, 2, 3, 2, 2, 2, 2, 3])
  })
})

describe('the rival', () => {
  // The levels are in battle order and need not rise: meeting 3 opens with 38 and goes on with 36.
  // Only the last creature has to be the strongest.
  test.each([
    [0, [8, 10]],
    [1, [17, 18, 20]],
    [2, [27, 28, 29, 31]],
    [3, [38, 36, 37, 38, 40]],
    [4, [45, 46, 44, 45, 46, 48]],
  ])('comes to meeting %i with levels %j', (stage, levels) => {
    expect(rivalTrainer(stage, 'glutzahn')?.team.map(({ lv }) => lv)).toEqual(levels)
  })

  test('leads the starter that beats the player’s', () => {
    // The three starters beat each other in a circle. An unknown or missing starter falls back to
    // 'samenling' instead of failing, and 'constructor' again stands for a name that every plain
    // object inherits.
    const starters = ['glutzahn', 'plaetscher', 'samenling', 'constructor', undefined]
    const aces = starters.map(starter => rivalTrainer(0, starter)?.team.at(-1)?.id)
    expect(aces).toEqual(['plaetscher', 'samenling', 'glutzahn', 'samenling', 'samenling'])
    // Meetings run from 0 to 4; a stage outside them gives null and not a trainer.
    expect([rivalTrainer(5, 'glutzahn'), rivalTrainer(-1, 'glutzahn')]).toEqual([null, null])
  })
})

describe('a rematch', () => {
  const veteran = TRAINERS['route_4_0']!

  test('has a larger team near the level of the player', () => {
    const again = rematchTrainer(veteran, 50)
    expect(team(again)).toEqual(['flammaro 47', 'flammaro 47', 'sturmfalk 47', 'flammaro 49'])
    // The id stays that of the first battle while `kind` changes, so `lookKind` has to carry the
    // old kind for the figure's look.
    expect(again).toMatchObject({ id: 'route_4_0', kind: 'rematch', lookKind: 'route', ai: 2, reward: 538 })
    // The veteran is the shared registry entry. A rematch that changed it in place would spoil the
    // teams for later callers.
    expect(team(veteran)).toEqual(['flatterling 15', 'funkli 17'])
  })

  test('is a little harder than before even for a weak player, and ends at level 70', () => {
    // Far below the trainer, the player's level no longer counts: 15 and 17 each rise by two, and
    // the team keeps its size.
    expect(team(rematchTrainer(veteran, 5))).toEqual(['segelfalk 17', 'funkolo 19'])
    const top = rematchTrainer(TRAINERS['gymtr_15_1']!, 100).team.map(({ lv }) => lv)
    expect(Math.max(...top)).toBe(70)
  })
})

describe('held items', () => {
  // Each row gives trainer, seals and items in team order, with the ace's item last. A single seal
  // lifts the first leader from no item to a berry, whereas route trainers are judged by level
  // alone. Selma counts as an ordinary trainer and Varga as a strong one, so only Varga's team
  // carries something here. Items may repeat within a team, as in the league.
  test.each([
    ['leader_0', 0, [null, null]],
    ['leader_0', 1, [null, 'heilbeere']],
    ['route_0_0', 16, [null]],
    ['gymtr_15_0', 16, [null, null, 'heilbeere']],
    ['g4_selma', 16, [null, null, null, null]],
    ['g3_varga', 0, [null, 'klarbeere', 'heilbeere']],
    ['league_4', 16, ['kraftband', 'kraftband', 'klarbeere', null, null, 'fokusband']],
  ])('%s, met with %i seals', (id, badges, items) => {
    expect(trainerHeld(TRAINERS[id]!, badges)).toEqual(items)
  })
})
