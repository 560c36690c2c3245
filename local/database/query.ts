/** Structured queries over one collection. */

import { own } from '../../pukari/src/core/lookup.ts'
import { invalid, listOf, onlyMembers, recordOf } from './input.ts'
import type { Wanted } from './rules.ts'
import type { Found } from './store.ts'
import { compareTexts, compareValues, fieldPath, rankOf, readValue, type Value } from './value.ts'

interface Order {
  path: string
  /** -1 turns the order round. */
  sign: 1 | -1
}

export interface Query {
  /**
   * Still unchecked here: `collectionIn` refuses an id that is missing or malformed.
   */
  collection: unknown
  filters: Wanted[]
  orders: Order[]
  limit: number
}

/**
 * Each test takes the result of comparing the found value with the wanted one, positive when the
 * found one is greater. The keys are also the list of operators that `readFilters` accepts.
 */
const operators: Record<Wanted['operator'], (order: number) => boolean> = {
  EQUAL: order => order === 0,
  GREATER_THAN: order => order > 0,
  GREATER_THAN_OR_EQUAL: order => order >= 0,
}

export function readQuery(input: unknown): Query {
  const query = recordOf(input, 'structuredQuery')
  onlyMembers(query, ['from', 'where', 'orderBy', 'limit'], 'structuredQuery')
  const from = listOf(query.from, 'from')
  if (from.length !== 1) throw invalid('A query reads exactly one collection.')
  const source = recordOf(from[0], 'from')
  onlyMembers(source, ['collectionId'], 'from')

  const filters = query.where === undefined ? [] : readFilters(query.where)
  const orders = listOf(query.orderBy, 'orderBy').map(readOrder)
  // A range without an explicit order sorts by its own field: `n > 2` alone returns ascending n,
  // with ties by name.
  const ranged = filters.find(({ operator }) => operator !== 'EQUAL')
  if (ranged && orders.length === 0) orders.push({ path: ranged.path, sign: 1 })
  return { collection: source.collectionId, filters, orders, limit: readLimit(query.limit) }
}

function readFilters(input: unknown): Wanted[] {
  const where = recordOf(input, 'where')
  onlyMembers(where, ['fieldFilter', 'compositeFilter'], 'where')
  if (where.compositeFilter !== undefined) {
    const { op, filters } = recordOf(where.compositeFilter, 'compositeFilter')
    if (op !== 'AND') throw invalid(`Unsupported composite operator: ${op}`)
    // Nested ANDs flatten into one list, which works because `select` demands that all filters
    // match. An OR couldn't be expressed that way.
    return listOf(filters, 'filters').flatMap(readFilters)
  }
  const { field, op, value } = recordOf(where.fieldFilter, 'fieldFilter')
  // This check is what makes the cast on the next line true.
  if (!own(operators, op)) throw invalid(`Unsupported filter operator: ${op}`)
  const operator = op as Wanted['operator']
  return [{ path: fieldPath(recordOf(field, 'field').fieldPath), value: readValue(value), operator }]
}

function readOrder(input: unknown): Order {
  const { field, direction = 'ASCENDING' } = recordOf(input, 'orderBy')
  if (direction !== 'ASCENDING' && direction !== 'DESCENDING')
    throw invalid(`Invalid direction: ${direction}`)
  return { path: fieldPath(recordOf(field, 'field').fieldPath), sign: direction === 'ASCENDING' ? 1 : -1 }
}

/**
 * Serves the `limit` of a query and the `pageSize` of a listing, so numbers and text are both
 * taken: '20' gives 20. Nothing given means infinity, which `slice` takes as everything. A query
 * with limit 0 returns no documents.
 */
export function readLimit(input: unknown): number {
  if (input === undefined) return Number.POSITIVE_INFINITY
  const limit = Number(input)
  if (!Number.isInteger(limit) || limit < 0) throw invalid(`Invalid limit: ${input}`)
  return limit
}

/** What the query keeps of a collection's documents. Documents without a field it sorts by drop out. */
export function select({ filters, orders, limit }: Query, documents: Found[]): Found[] {
  // Ties on all orders are settled by name, in the direction of the last order: with n descending,
  // documents a and b of equal n come out as b, a.
  const lastSign = orders.at(-1)?.sign ?? 1
  return documents
    .filter(({ fields }) => filters.every(filter => matches(filter, own(fields, filter.path))))
    .filter(({ fields }) => orders.every(({ path }) => Object.hasOwn(fields, path)))
    .sort((a, b) => {
      // A later order counts only where the earlier ones tie. The `!` below rests on the filter
      // above, which dropped documents lacking a sorted field.
      for (const { path, sign } of orders) {
        const order = compareValues(a.fields[path]!, b.fields[path]!)
        if (order !== 0) return order * sign
      }
      return compareTexts(a.name, b.name) * lastSign
    })
    .slice(0, limit)
}

/** A value of another kind never matches, whichever kind stands first in the order. */
function matches({ value, operator }: Wanted, found: Value | undefined): boolean {
  // The ranks are compared first, so `compareValues` sees only values of one kind here. A missing
  // field fails every operator.
  return (
    found !== undefined && rankOf(found) === rankOf(value) && operators[operator](compareValues(found, value))
  )
}
