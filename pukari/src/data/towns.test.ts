/*
 * Checks that the tables of towns, champions' places and adventurers agree with each other, and
 * pins a few of their values. The towns are compared with the regions and with the venue kinds by
 * position, because the region id is the index that ties these tables together. The solids are
 * read as circles of x, z and radius, first for their number and position, then for the space they
 * leave. The adventurers are checked for who visits a region and for the placeholders in their
 * lines. The tests only read the shared tables, so they can run in any order.
 */
import { describe, expect, test } from 'vitest'
import { REGIONS } from './regions.ts'
import { ADVENTURERS, adventurersFor, TOWNS, townOf, VENUE_SOLIDS, venueName } from './towns.ts'

test('every region has a town with a champion’s place of its own', () => {
  expect(TOWNS).toHaveLength(REGIONS.length)
  // `Object.keys` lists string keys in the order in which they were written, so this holds the two
  // tables to the same order and also proves that each kind belongs to exactly one town.
  expect(TOWNS.map(town => town.venue.kind)).toEqual(Object.keys(VENUE_SOLIDS))
  expect([venueName(0), venueName(15)]).toEqual(['Champion-Pavillon', 'Wolkenaltar'])
  // Ids past the end and below zero find no entry and fall back to the first town. `toBe` asks for
  // the very same object, not a copy that looks alike.
  for (const region of [16, 99, -1]) expect(townOf(region)).toBe(TOWNS[0])
})

describe('champions’ places', () => {
  const { menhirs, colosseum, icethrone } = VENUE_SOLIDS
  // Cuts the results of the circle arithmetic to two decimals so that they can be compared
  // exactly. An index without a solid gives undefined, which fails the comparison instead of
  // throwing here.
  const rounded = (solid: readonly number[] | undefined) => solid?.map(value => Math.round(value * 100) / 100)

  test('block the ground that their solid parts cover', () => {
    const counts = Object.values(VENUE_SOLIDS).map(solids => solids.length)
    // One count for each venue, in the order of the table; adding or removing a solid means
    // changing its number here.
    expect(counts).toEqual([4, 13, 4, 9, 6, 8, 5, 4, 6, 12, 11, 16, 10, 8, 6, 2])
    expect(rounded(menhirs[0])).toEqual([4.13, 3, 0.7])
    expect(rounded(colosseum[0])).toEqual([3.74, 4.69, 1.4])
    // Entries 0, 5 and 10 lie a quarter turn apart on a circle of radius 5.1. Adding 0 turns a
    // rounded -0 into 0, because `toEqual` tells the two apart.
    expect([0, 5, 10].map(at => rounded(icethrone[at])?.map(value => value + 0))).toEqual([
      [5.1, 0, 0.6],
      [0, -5.1, 0.6],
      [-5.1, 0, 0.6],
    ])
  })

  test('leave room for the champion', () => {
    // Distance from the point x = 0, z = -1.5 to the edge of each solid. For the ice throne's
    // entry [0, -5.1, 0.6] that is 3.6 - 0.6 = 3. A negative gap would mean that the point lies
    // inside a solid.
    const gaps = Object.values(VENUE_SOLIDS)
      .flat()
      .map(([x, z, r]) => Math.hypot(x, z + 1.5) - r)
    // The tightest gap over all venues. `toBeCloseTo` compares to two decimals by default, so the
    // test also fails when the closest solid moves away, not just when it comes nearer.
    expect(Math.min(...gaps)).toBeCloseTo(1.3)
  })
})

describe('adventurers', () => {
  test.each([
    [0, 'Ritterin Alva', 'Schatzsucher Rasko'],
    [1, 'Magier Orvin', 'Kundschafterin Saja'],
    [15, 'Schatzsucher Rasko', 'Ritterin Elske'],
  ])('region %i is visited by %s and %s', (region, ...names) => {
    const visitors = adventurersFor(region)
    // `names.entries()` yields [0, first name] and [1, second name], so this checks the order of
    // the visitors, that there are exactly two, and that `idx` counts from 0 within the region.
    expect(visitors.map(visitor => [visitor.idx, visitor.name])).toEqual([...names.entries()])
  })

  test('speak of places that the game can fill in', () => {
    // Reduces each line to its placeholders. Sorting makes their order in the sentence irrelevant:
    // a line with {venue} before {champion} still gives "{champion},{venue}". `match` returns null
    // for a line without any, which becomes an empty string.
    const blanks = ADVENTURERS.map(({ lines }) =>
      lines.map(
        line =>
          line
            .match(/\{\w+\}/g)
            ?.sort()
            .join() ?? '',
      ),
    )
    // One row for each adventurer, one entry for each line. A new placeholder fails here until it
    // is listed, which is the moment to check that the game can fill it in.
    expect(blanks).toEqual([
      ['{next}', '{champion},{venue}', ''],
      ['', '{landmark}', ''],
      ['{town}', '', '{next}'],
      ['', '{landmark}', ''],
      ['', '{town}', ''],
      ['{champion}', '', '{town}'],
    ])
  })
})
