/** The words and signs of a rules file. */
export interface Token {
  kind: 'name' | 'text' | 'number' | 'sign' | 'end'
  text: string
  line: number
}

/**
 * Earlier alternatives win, so comments stand before the single slash and two-character signs
 * before their first characters.
 */
const pattern =
  /\s+|\/\/.*|(?<name>[A-Za-z_]\w*)|'(?<text>[^'\\\n]*)'|(?<number>\d+)|(?<sign>&&|\|\||[=!<>]=|\$\(|[-+*/!<>=.,:;(){}[\]])/y

export function tokensOf(source: string): Token[] {
  const tokens: Token[] = []
  let line = 1
  // All calls share the pattern, and its position still stands at the end of the text read last.
  pattern.lastIndex = 0
  while (pattern.lastIndex < source.length) {
    const at = pattern.lastIndex
    const match = pattern.exec(source)
    if (!match) throw new SyntaxError(`Line ${line} of the rules: unexpected ${source.slice(at, at + 20)}`)
    // Spaces and comments match no group and leave kind undefined.
    const [kind, text] = Object.entries(match.groups!).find(([, found]) => found !== undefined) ?? []
    if (kind) tokens.push({ kind: kind as Token['kind'], text: text!, line })
    line += match[0].split('\n').length - 1
  }
  tokens.push({ kind: 'end', text: 'the end', line })
  return tokens
}
