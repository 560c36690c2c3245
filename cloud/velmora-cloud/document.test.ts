import { randomBytes } from 'node:crypto'
import { expect, test } from 'vitest'
import type { AccountDocument } from '../shared/account.ts'
import { pack, unpack } from './document.ts'

const ofLength = (length: number): AccountDocument => {
  const frame = JSON.stringify({ k: { v: '', t: 1 } }).length
  return { k: { v: 'ä'.repeat(length - frame), t: 1 } }
}

test('a document is packed from its limit on, and both forms are read', async () => {
  for (const [length, packed] of [
    [19_999, false],
    [20_000, true],
  ] as const) {
    const document = ofLength(length)
    const text = await pack(document)
    expect(text.startsWith('z:')).toBe(packed)
    expect(await unpack(text)).toEqual(document)
  }
})

test('what stays too long even packed is refused', async () => {
  const document = { k: { v: randomBytes(700_000).toString('hex'), t: 1 } }
  await expect(pack(document)).rejects.toThrow('Spielstand zu groß für die Cloud')
})

test.each([
  ['no JSON', '{"k":', {}],
  ['no object', '[1]', {}],
  [
    'foreign entries',
    '{"a":{"v":"x","t":2},"b":{"v":1,"t":2},"c":null,"d":{"v":null,"t":"3"}}',
    { a: { v: 'x', t: 2 } },
  ],
])('%s', async (_, text, document) => {
  expect(await unpack(text)).toEqual(document)
})

test('a packed text that was cut short fails instead of passing for an empty save', async () => {
  const text = await pack(ofLength(30_000))
  await expect(unpack(text.slice(0, text.length - 8))).rejects.toThrow()
})
