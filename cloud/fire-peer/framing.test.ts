/*
 * Sends values through `frame`, hands the parts straight to a receiver from `createReceiver` and
 * compares what is delivered, so the two halves are checked against each other. Hand-written parts
 * then probe bad heads, bad counts and messages that stay incomplete. Each call of `received`
 * makes a new receiver, so no state is carried over.
 */
import { expect, test } from 'vitest'
import { createReceiver, frame } from './framing.ts'

/** What the other side gets for everything that is put on the channel. */
function received(...parts: unknown[]): unknown[] {
  const values: unknown[] = []
  const receive = createReceiver(value => values.push(value))
  for (const part of parts) receive(typeof part === 'string' ? asSent(part) : part)
  return values
}

/** A channel carries text as UTF-8, which has no half characters. */
const asSent = (text: string) => new TextDecoder().decode(new TextEncoder().encode(text))

const bytes = (length: number) => Uint8Array.from({ length }, (_, i) => i % 251)
/**
 * Two units are left for the quotes that JSON adds.
 */
const text = (length: number) => 'ä'.repeat(length - 2)

// The number is how many parts `frame` makes. The emojis come to 48,002 units with their quotes,
// and the first cut would split a pair, so the pieces are 15,999, 16,000, 16,000 and 3 long. The
// text with separators grows to 108,011 units once escaped, hence 7.
test.each<[string, unknown, number]>([
  ['a record', { t: 'pos', x: [1.5, null] }, 1],
  ['nothing', undefined, 1],
  ['the longest text that fits', text(16_000), 1],
  ['a longer text', text(16_001), 2],
  ['a text that is all emojis', '🪼'.repeat(24_000), 4],
  ['a text of many pieces, with their separators in it', { text: '1,2,\u0001\n'.repeat(9000) }, 7],
  ['the most bytes that fit', bytes(60_000).buffer, 1],
  ['more bytes', bytes(60_001).buffer, 3],
  ['part of some bytes', bytes(1000).subarray(10, 20), 1],
  ['other numbers than bytes', new Uint16Array([7, 8, 9]).subarray(1), 1],
])('%s arrives whole', (_, value, parts) => {
  const framed = frame(value)
  expect(framed).toHaveLength(parts)
  const sent = ArrayBuffer.isView(value)
    ? Uint8Array.from(new Uint8Array(value.buffer, value.byteOffset, value.byteLength)).buffer
    : (value ?? null)
  expect(received(...framed)).toEqual([sent])
})

test('pieces of several long messages may arrive mixed and twice', () => {
  const [a, b] = [frame('a'.repeat(40_000)), frame('b'.repeat(20_000))]
  expect(received(a[0], a[0], b[1], a[2], b[0], a[1])).toEqual(['b'.repeat(20_000), 'a'.repeat(40_000)])
})

test('malformed messages are ignored', () => {
  const strange = [
    'hallo',
    '',
    '{',
    '\u0001',
    '\u0001id,0,0,1',
    '\u0001id,1,1,1',
    '\u0001id,0,4096,1',
    {},
    null,
  ]
  expect(received(...strange, '1')).toEqual([1])
  // an announcement out of range takes back the one before
  expect(received('\u00022', '\u00025000', new ArrayBuffer(1))).toEqual([new ArrayBuffer(1)])
  expect(() => frame(new ArrayBuffer(32_000_001))).toThrow(RangeError)
})

test('messages that never become complete fill no memory', () => {
  // Only eight may wait, so `id8` pushes out `id0`, whose late piece then starts a new message
  // that lacks its beginning.
  const unfinished = Array.from({ length: 10 }, (_, i) => `\u0001id${i},0,2,`)
  expect(received(...unfinished, '\u0001id9,1,2,9', '\u0001id0,1,2,0')).toEqual([9])

  const long = ' '.repeat(16_000)
  const piece = (id: string, index: number, text = long) => `\u0001${id},${index},2001,${text}`
  // 2001 pieces of 16,000 units exceed what may wait. The oldest message goes first, so `b` is
  // lost too, and its second piece no longer makes 42.
  const most = Array.from({ length: 2001 }, (_, index) => piece('a', index))
  expect(received('\u0001b,0,2,4', ...most, '\u0001b,1,2,2', '7')).toEqual([7])
  expect(received(`\u0001a,0,2,${long}${long}`, '\u0001a,1,2,1')).toEqual([])
  // Too many bytes to keep, yet the four slices are still counted down, so the buffer after them
  // is a message of its own.
  const slices = Array.from({ length: 4 }, () => new ArrayBuffer(9_000_000))
  expect(received('\u00024', ...slices, new ArrayBuffer(2))).toEqual([new ArrayBuffer(2)])
})
