/** Reads a rules file: as much of the language as our file speaks, anything else is an error. */
import { type Token, tokensOf } from './tokens.ts'

/**
 * Turns the text of a rules file into a tree of blocks, whose conditions and function results are
 * expressions. The parser descends recursively over the list of tokens, and its inner functions
 * share one position that only moves forward. Each level of precedence has its own function, which
 * calls the next tighter one for its operands, from "or" down to single values. The first token
 * that doesn't fit ends the reading with a SyntaxError that names its line.
 */
export type Expression =
  | { kind: 'literal'; value: string | bigint | boolean | null }
  | { kind: 'name'; name: string }
  | { kind: 'member'; of: Expression; name: string }
  | { kind: 'list'; items: Expression[] }
  | { kind: 'path'; segments: Expression[] }
  | { kind: 'call'; name: string; values: Expression[] }
  | { kind: 'method'; of: Expression; name: string; values: Expression[] }
  | { kind: 'not'; of: Expression }
  | { kind: 'is'; of: Expression; type: string }
  | { kind: 'both' | 'either'; left: Expression; right: Expression }
  | { kind: 'binary'; operator: Operator; left: Expression; right: Expression }

/**
 * The order is free: the tokenizer delivers <= as one token, so < can't match its first half.
 */
const comparisons = ['==', '!=', '<', '<=', '>', '>=', 'in'] as const
const sums = ['+', '-'] as const
export type Operator = (typeof comparisons)[number] | (typeof sums)[number] | '*'

/**
 * A body is a single returned expression; there are no local variables.
 */
export interface RuleFunction {
  parameters: string[]
  result: Expression
}

export const methods = ['get', 'list', 'create', 'update', 'delete'] as const
export type Method = (typeof methods)[number]

/** A `match` with what stands in its braces. */
export interface Block {
  /**
   * For /games/{id} this holds games with wildcard false, then id with wildcard true.
   */
  pattern: { wildcard: boolean; name: string }[]
  functions: Map<string, RuleFunction>
  allows: { methods: readonly Method[]; condition: Expression }[]
  blocks: Block[]
}

/**
 * Shorthands and single methods go through the same lookup, so an allow ends up with plain methods
 * only.
 */
const granted = new Map<string, readonly Method[]>([
  ['read', ['get', 'list']],
  ['write', ['create', 'update', 'delete']],
  ...methods.map(method => [method, [method]] as const),
])

export function parseRules(source: string): Block {
  const tokens = tokensOf(source)
  let next = 0

  const peek = (): Token => tokens[next]!
  const take = (): Token => tokens[next++]!
  // The return type never lets a call stand where a value is due, as after ?? or in a conditional.
  const fail = (token: Token, expected: string): never => {
    throw new SyntaxError(`Line ${token.line} of the rules: ${expected} expected, not ${token.text}`)
  }
  /** A quoted text is no sign and no word of the language, whatever it says. */
  const at = (text: string): boolean => peek().text === text && /name|sign/.test(peek().kind)
  // Moves on only if the token matches. As find stops at the first match, passing this to find
  // takes one operator at most.
  const accept = (text: string): boolean => at(text) && take() !== undefined
  const expect = (text: string): void => {
    if (!accept(text)) fail(peek(), text)
  }
  const name = (): string => (peek().kind === 'name' ? take().text : fail(peek(), 'a name'))

  // The opening sign must already be taken. The end may follow at once, which gives an empty list,
  // but not after a comma: there item meets the end sign and fails.
  function listUntil<T>(end: string, item: () => T): T[] {
    const items: T[] = []
    while (!accept(end)) {
      if (items.length > 0) expect(',')
      items.push(item())
    }
    return items
  }

  // Calls itself for each nested match. Arguments are evaluated from left to right, so a pattern
  // or a function's name is read before its body. A function defined twice in one block keeps the
  // later definition.
  function block(pattern: Block['pattern']): Block {
    const made: Block = { pattern, functions: new Map(), allows: [], blocks: [] }
    expect('{')
    while (!accept('}')) {
      if (accept('match')) made.blocks.push(block(matchPattern()))
      else if (accept('function')) made.functions.set(name(), ruleFunction())
      else if (accept('allow')) made.allows.push(allow())
      else fail(peek(), 'match, function or allow')
    }
    return made
  }

  function matchPattern(): Block['pattern'] {
    const pattern: Block['pattern'] = []
    // The brace that opens the block has no slash before it, so the loop leaves it for block to
    // take.
    while (accept('/')) {
      const wildcard = accept('{')
      pattern.push({ wildcard, name: name() })
      if (wildcard) expect('}')
    }
    return pattern
  }

  function allow(): Block['allows'][number] {
    const named: Method[] = []
    do {
      // Kept for the error, since name has already moved past the word when the lookup fails.
      // "read, delete" yields get, list and delete.
      const word = peek()
      named.push(...(granted.get(name()) ?? fail(word, 'read, write or one of their methods')))
    } while (accept(','))
    expect(':')
    expect('if')
    const condition = expression()
    expect(';')
    return { methods: named, condition }
  }

  function ruleFunction(): RuleFunction {
    expect('(')
    const parameters = listUntil(')', name)
    expect('{')
    expect('return')
    const result = expression()
    expect(';')
    expect('}')
    return { parameters, result }
  }

  // Binds loosest: a || b && c becomes either(a, both(b, c)).
  function expression(): Expression {
    let left = conjunction()
    while (accept('||')) left = { kind: 'either', left, right: conjunction() }
    return left
  }

  function conjunction(): Expression {
    let left = comparison()
    while (accept('&&')) left = { kind: 'both', left, right: comparison() }
    return left
  }

  // Takes one comparison at most. In a < b < c the second sign is left over, and whoever expects
  // the next sign reports it.
  function comparison(): Expression {
    const left = sum()
    if (accept('is')) return { kind: 'is', of: left, type: name() }
    const operator = comparisons.find(accept)
    return operator ? { kind: 'binary', operator, left, right: sum() } : left
  }

  function sum(): Expression {
    let left = product()
    // Wrapping the left side anew in each round groups from the left: a - b - c is (a - b) - c. A
    // minus needs a left side, so -1 is an error.
    for (let operator = sums.find(accept); operator; operator = sums.find(accept)) {
      left = { kind: 'binary', operator, left, right: product() }
    }
    return left
  }

  function product(): Expression {
    let left = negation()
    while (accept('*')) left = { kind: 'binary', operator: '*', left, right: negation() }
    return left
  }

  // Binds tighter than comparisons but looser than a dot: !a == b compares the negation of a,
  // while !a.b negates the member.
  function negation(): Expression {
    return accept('!') ? { kind: 'not', of: negation() } : postfix()
  }

  // Each round wraps what was read so far, so a.b(c).d is the member d of the result of the method
  // b.
  function postfix(): Expression {
    let of = primary()
    while (accept('.')) {
      const member = name()
      of = accept('(')
        ? { kind: 'method', of, name: member, values: listUntil(')', expression) }
        : { kind: 'member', of, name: member }
    }
    return of
  }

  function primary(): Expression {
    // Only looks at the slash, because path takes one before each segment itself.
    if (at('/')) return path()
    if (accept('[')) return { kind: 'list', items: listUntil(']', expression) }
    if (accept('(')) {
      const inner = expression()
      expect(')')
      return inner
    }
    const token = take()
    // Must come before the tests for words, or the quoted text 'true' would turn into a boolean.
    if (token.kind === 'text') return { kind: 'literal', value: token.text }
    if (token.kind === 'number') return { kind: 'literal', value: BigInt(token.text) }
    if (token.kind !== 'name') return fail(token, 'a value')
    if (token.text === 'true' || token.text === 'false')
      return { kind: 'literal', value: token.text === 'true' }
    if (token.text === 'null') return { kind: 'literal', value: null }
    if (accept('(')) return { kind: 'call', name: token.text, values: listUntil(')', expression) }
    return { kind: 'name', name: token.text }
  }

  // In /users/$(uid) the first segment is a literal and the second an expression, to be worked out
  // later.
  function path(): Expression {
    const segments: Expression[] = []
    while (accept('/')) {
      if (accept('$(')) {
        segments.push(expression())
        expect(')')
      } else segments.push({ kind: 'literal', value: name() })
    }
    return { kind: 'path', segments }
  }

  expect('rules_version')
  expect('=')
  if (take().text !== '2') fail(peek(), "version '2'")
  expect(';')
  expect('service')
  for (const part of ['cloud', '.', 'firestore']) expect(part)
  const service = block([])
  // A second service or stray text after the closing brace would otherwise be ignored silently.
  if (peek().kind !== 'end') fail(peek(), 'the end')
  return service
}
