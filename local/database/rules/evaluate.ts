/**
 * Works out conditions. Anything unforeseen (a missing field, a type that doesn't fit, an unknown name)
 * throws `Undecidable`. Unlike the live database, an `||` doesn't rescue a side that failed: rules that
 * pass here don't rest on that.
 */
import { callNative, namespaces } from './functions.ts'
import type { Expression, Operator, RuleFunction } from './parse.ts'
import { AtLeast, Moment, Path, type RuleValue, Span, typeOf, Undecidable } from './value.ts'

/**
 * Scopes form a chain through `outer`, one for each matched block or function call, ending in the
 * global one whose `outer` is null.
 */
export interface Scope {
  variables: ReadonlyMap<string, RuleValue>
  functions: ReadonlyMap<string, RuleFunction>
  outer: Scope | null
  /** `get`, `getAfter` and `exists`. */
  lookups: ReadonlyMap<string, (path: Path) => RuleValue>
}

export function evaluate(expression: Expression, scope: Scope): RuleValue {
  switch (expression.kind) {
    case 'literal':
      return expression.value
    case 'name':
      return variable(expression.name, scope)
    case 'member':
      return member(evaluate(expression.of, scope), expression.name)
    case 'list':
      return evaluateAll(expression.items, scope)
    // Each segment must come out as a string; a number in a path is undecidable, not converted.
    case 'path':
      return new Path(evaluateAll(expression.segments, scope).map(text))
    case 'call':
      return call(expression.name, evaluateAll(expression.values, scope), scope)
    case 'method':
      return method(expression, scope)
    // `truth` throws for a failed operand, so a `!` can't turn a failure into permission.
    case 'not':
      return !truth(expression.of, scope)
    // The right side is evaluated only if the left is true, so a guard on the left keeps a missing
    // field on the right from throwing.
    case 'both':
      return truth(expression.left, scope) && truth(expression.right, scope)
    case 'either':
      return truth(expression.left, scope) || truth(expression.right, scope)
    case 'is':
      return isA(expression.type, evaluate(expression.of, scope))
    case 'binary':
      return compute(expression.operator, evaluate(expression.left, scope), evaluate(expression.right, scope))
  }
}

const evaluateAll = (expressions: Expression[], scope: Scope): RuleValue[] =>
  expressions.map(expression => evaluate(expression, scope))

export function truth(expression: Expression, scope: Scope): boolean {
  const value = evaluate(expression, scope)
  if (typeof value !== 'boolean') throw new Undecidable(`${typeOf(value)} where a condition is expected`)
  return value
}

function text(value: RuleValue): string {
  if (typeof value !== 'string') throw new Undecidable(`${typeOf(value)} in a path`)
  return value
}

/**
 * Looks from the innermost scope outwards. Null is a value in its own right, such as
 * `request.auth` without a token, so only undefined moves the search on.
 */
function variable(name: string, scope: Scope | null): RuleValue {
  if (!scope) throw new Undecidable(`Nothing known about ${name}`)
  const value = scope.variables.get(name)
  return value === undefined ? variable(name, scope.outer) : value
}

/**
 * A field holding null is returned, while an absent one throws. So `request.auth.uid` without a
 * token refuses the request, as null isn't a map.
 */
function member(of: RuleValue, name: string): RuleValue {
  const value = of instanceof Map ? of.get(name) : undefined
  if (value === undefined) throw new Undecidable(`No ${name} in ${typeOf(of)}`)
  return value
}

function method({ of, name, values }: Expression & { kind: 'method' }, scope: Scope): RuleValue {
  const rest = evaluateAll(values, scope)
  // A namespace isn't a variable, so it must be recognised before `of` is evaluated:
  // `duration.value(1, 'm')` calls the native `duration.value`. Otherwise the receiver's type
  // picks the function and the receiver goes first: 'Text' with `.matches('T')` becomes
  // `string.matches` of 'Text' and 'T'.
  if (of.kind === 'name' && namespaces.includes(of.name)) return callNative(`${of.name}.${name}`, rest)
  const receiver = evaluate(of, scope)
  return callNative(`${typeOf(receiver)}.${name}`, [receiver, ...rest])
}

/** A function sees the names around the place where it stands, not those of its caller. */
function call(name: string, values: RuleValue[], from: Scope): RuleValue {
  // Lookups take precedence over functions of the same name, but only when the first argument is a
  // path.
  const lookup = from.lookups.get(name)
  const [path] = values
  if (lookup && path instanceof Path) return lookup(path)

  let home: Scope | null = from
  while (home && !home.functions.has(name)) home = home.outer
  const called = home?.functions.get(name)
  if (!called) return callNative(name, values)
  // The count must match before the parameters are bound, since `values[i]!` below relies on it.
  if (called.parameters.length !== values.length) throw new Undecidable(`No such function ${name}`)
  const variables = new Map(called.parameters.map((parameter, i) => [parameter, values[i]!]))
  // The chain continues at `home`, where the function was declared, not at `from`. The arguments
  // were already worked out in the caller's scope.
  const scope: Scope = { variables, functions: new Map(), outer: home, lookups: from.lookups }
  return evaluate(called.result, scope)
}

/**
 * `number` covers whole numbers and fractions. An unknown type throws instead of giving false, so
 * negating the test doesn't allow anything.
 */
function isA(type: string, value: RuleValue): boolean {
  if (type === 'number') return isNumber(value)
  if (!['int', 'string', 'timestamp'].includes(type)) throw new Undecidable(`Unknown type ${type}`)
  return typeOf(value) === type
}

function compute(operator: Operator, left: RuleValue, right: RuleValue): RuleValue {
  // With `above` set the value lies strictly over its bound, so an equal bound is enough: a
  // listing that asks for n > 2 meets the rule `n > 2`, one that asks for n >= 2 doesn't.
  if (left instanceof AtLeast && operator === '>') {
    const [least, other] = comparable(left.value, right)
    return least > other || (left.above && least === other)
  }
  if (operator === '==') return equal(left, right)
  if (operator === '!=') return !equal(left, right)
  if (operator === '+') return add(left, right)
  if (operator === '-') return subtract(left, right)
  if (operator === '*') return multiply(left, right)
  if (operator === 'in') {
    if (!Array.isArray(right)) throw new Undecidable(`"in" ${typeOf(right)}`)
    return right.some(item => equal(left, item))
  }
  // A value known only by its lower bound throws here, so `<`, `<=` and `>=` on it refuse the
  // listing.
  const [a, b] = comparable(left, right)
  switch (operator) {
    case '<':
      return a < b
    case '<=':
      return a <= b
    case '>':
      return a > b
    case '>=':
      return a >= b
  }
}

function equal(left: RuleValue, right: RuleValue): boolean {
  if (left instanceof AtLeast || right instanceof AtLeast) throw new Undecidable('It may or may not be equal')
  // Different types are simply unequal, not undecidable, so `request.auth != null` is true for a
  // signed-in user. Whole numbers and fractions are the exception and go on to be compared by
  // value.
  if (typeOf(left) !== typeOf(right) && !(isNumber(left) && isNumber(right))) return false
  if (left === null || typeof left === 'boolean' || typeof left === 'string') return left === right
  // Two maps or two lists get this far and throw, as only numbers and moments can be compared.
  const [a, b] = comparable(left, right)
  // biome-ignore lint/suspicious/noDoubleEquals: a whole number equals the same number with a fraction
  return a == b
}

function add(left: RuleValue, right: RuleValue): RuleValue {
  if (typeof left === 'string' && typeof right === 'string') return left + right
  if (typeof left === 'bigint' && typeof right === 'bigint') return left + right
  // The moment must stand on the left; a span plus a moment is undecidable.
  if (left instanceof Moment && right instanceof Span) {
    return new Moment(left.microseconds + right.microseconds)
  }
  throw new Undecidable(`${typeOf(left)} + ${typeOf(right)}`)
}

function multiply(left: RuleValue, right: RuleValue): RuleValue {
  if (typeof left === 'bigint' && typeof right === 'bigint') return left * right
  throw new Undecidable(`${typeOf(left)} * ${typeOf(right)}`)
}

function subtract(left: RuleValue, right: RuleValue): RuleValue {
  if (left instanceof Moment && right instanceof Span) {
    return new Moment(left.microseconds - right.microseconds)
  }
  throw new Undecidable(`${typeOf(left)} - ${typeOf(right)}`)
}

const isNumber = (value: RuleValue): value is bigint | number =>
  typeof value === 'bigint' || typeof value === 'number'

/**
 * Whole numbers are bigints and fractions numbers; JavaScript orders the two by value without
 * converting, so 2n < 2.5 holds. Strings have no order here, and comparing them throws.
 */
function comparable(left: RuleValue, right: RuleValue): [bigint | number, bigint | number] {
  if (left instanceof Moment && right instanceof Moment) return [left.microseconds, right.microseconds]
  if (isNumber(left) && isNumber(right)) return [left, right]
  throw new Undecidable(`${typeOf(left)} compared with ${typeOf(right)}`)
}
