/** The access rules: whether a request may do what it asks for. Whatever no rule allows is refused. */
import type { Claims } from '../claims.ts'
import { type Scope, truth } from './rules/evaluate.ts'
import { type Block, type Expression, type Method, parseRules } from './rules/parse.ts'
import {
  AtLeast,
  fromField,
  fromJson,
  momentOf,
  type Path,
  type RuleValue,
  resourceOf,
  Undecidable,
} from './rules/value.ts'
import type { Fields, Value } from './value.ts'

export interface Access {
  method: Method
  /** Segments below "documents"; a listing names the collection. */
  segments: readonly string[]
  claims: Claims | null
  time: string
  before: Fields | null
  /** What a write leaves behind. */
  after: Fields | null
  /** What a listing asks of the documents, which is all that its rule knows of them. */
  wanted?: readonly Wanted[]
  /** Other documents as they stand before the request, and as they would stand after it. */
  find: (segments: readonly string[]) => Fields | null
  findAfter: (segments: readonly string[]) => Fields | null
}

export interface Wanted {
  path: string
  operator: 'EQUAL' | 'GREATER_THAN' | 'GREATER_THAN_OR_EQUAL'
  value: Value
}

export type Rules = (access: Access) => boolean

export function createRules(source: string): Rules {
  const service = parseRules(source)
  return access => {
    const path = ['databases', '(default)', 'documents', ...access.segments]
    // a listing is allowed for whatever document it may find, so its rule can't know which one
    if (access.method === 'list') path.push(anyDocument)
    return allowedIn(service, path, globals(access), access.method)
  }
}

const anyDocument = ''

function globals({ method, claims, time, before, after, wanted = [], find, findAfter }: Access): Scope {
  const auth =
    claims &&
    new Map([
      ['uid', fromJson(claims.uid)],
      ['token', fromJson(claims)],
    ])
  const request = new Map<string, RuleValue>([
    ['auth', auth],
    ['time', momentOf(time)],
    ['resource', resourceOf(after)],
  ])
  const variables = new Map<string, RuleValue>([['request', request]])
  variables.set('resource', method === 'list' ? resourceWith(wanted) : resourceOf(before))
  const below = ({ segments }: Path) => segments.slice(3)
  const lookups = new Map<string, (path: Path) => RuleValue>([
    ['get', path => resourceOf(find(below(path)))],
    ['getAfter', path => resourceOf(findAfter(below(path)))],
    ['exists', path => find(below(path)) !== null],
  ])
  return { variables, functions: new Map(), outer: null, lookups }
}

function resourceWith(wanted: readonly Wanted[]): RuleValue {
  const fields = wanted.map(({ path, operator, value }) => {
    const known = fromField(value)
    return [path, operator === 'EQUAL' ? known : new AtLeast(known, operator === 'GREATER_THAN')] as const
  })
  return new Map([['data', new Map(fields)]])
}

function allowedIn(block: Block, path: readonly string[], outer: Scope, method: Method): boolean {
  const variables = new Map<string, RuleValue>()
  for (const [i, { wildcard, name }] of block.pattern.entries()) {
    const segment = path[i]
    if (segment === undefined || (!wildcard && segment !== name)) return false
    if (wildcard && segment !== anyDocument) variables.set(name, segment)
  }
  const scope: Scope = { ...outer, variables, functions: block.functions, outer }
  const rest = path.slice(block.pattern.length)
  if (rest.length > 0) return block.blocks.some(inner => allowedIn(inner, rest, scope, method))
  return block.allows.some(({ methods, condition }) => methods.includes(method) && holds(condition, scope))
}

function holds(condition: Expression, scope: Scope): boolean {
  try {
    return truth(condition, scope)
  } catch (error) {
    if (error instanceof Undecidable) return false
    throw error
  }
}
