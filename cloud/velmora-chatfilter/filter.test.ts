import { beforeEach, expect, test } from 'vitest'
import { REGIONS } from '../../pukari/src/data/regions.ts'
import '../velmora-chatfilter.ts'

const { check, mask, setExtra, tidy } = globalThis.VelmoraChatFilter!
beforeEach(() => setExtra(null))

const reason = (text: string, max?: number) => check(text, max).reason

/** Every sentence that somebody in the creature game says. */
function sentences(value: unknown): string[] {
  if (typeof value === 'string') return value.split(/(?<=[.!?])\s+/).filter(text => text.includes(' '))
  return typeof value === 'object' && value !== null ? Object.values(value).flatMap(sentences) : []
}

test('friendly words pass, however many', () => {
  const friendly = [
    ...sentences(REGIONS),
    'Hat jemand Nutella dabei?',
    'Im Depot liegt noch ein Trank',
    'Ich nehme Shiitake-Pilze',
    'Nach dem Sieg heile ich mein Team',
    'Mein Titan hat Level 40',
    'Wer spielt Fagott?',
    'Die Titelmusik ist schön',
    'Ich habe 10000 Punkte',
  ]
  expect(friendly.length).toBeGreaterThan(200)
  expect(friendly.filter(text => mask(text) !== text)).toEqual([])
  expect(friendly.filter(text => reason(text) === 'bad')).toEqual([])
})

test.each([
  'Du Idiot',
  'du 1d10t',
  'Iiiidiooooot!',
  'i d i o t',
  'i.d-i*o_t',
  'idiót',
  'idio\u0301t',
  'Volidiot',
  'Halts Maul',
])('"%s" is not friendly', text => {
  expect(reason(text)).toBe('bad')
})

test('what was sent before the list knew it is starred', () => {
  expect(mask('Na du Idiot, kommst du?')).toBe('Na du *****, kommst du?')
  expect(mask('So ein i d i o t!')).toBe('So ein *********!')
  expect(mask('Ach, halt die Fresse')).toBe('***')
})

test.each([
  ['   \u200b ', 'empty'],
  ['schau auf www.example.org', 'link'],
  ['example (dot) de', 'link'],
  ['ex4mple.d3', 'link'],
  ['mara at post dot de', 'link'],
  ['mara@irgendwo.museum', 'contact'],
  ['ich bin @mara_07', 'contact'],
  ['komm auf Whats App', 'contact'],
  ['0170 / 12 34 56', 'contact'],
  ['Ich habe 1000000 Punkte', ''],
  ['Ich war schon da. Früher war es leichter', ''],
  ['123 456', ''],
] as const)('"%s" gives "%s"', (text, expected) => {
  expect(reason(text)).toBe(expected)
})

test('a nickname may be twenty characters long', () => {
  expect([reason('x y'.repeat(7), 20), reason('abcdefghijklmnopqrst', 20)]).toEqual(['long', ''])
})

test.each([
  ['Jaaaaaa!!!!!', 'Jaaa!!'],
  ['ICH HABE GEWONNEN! WER NOCH?', 'Ich habe gewonnen! Wer noch?'],
  ['PUKARI!', 'PUKARI!'],
  ['10000  Punkte…', '10000 Punkte…'],
  ['<b>hi</b>', 'b hi /b'],
])('"%s" is sent as "%s"', (text, sent) => {
  expect(tidy(text)).toBe(sent)
})

test('the operator adds words and makes exceptions', () => {
  setExtra({ bad: ['kkk', 'x', 'gurke='], ok: ['Idiot'] })
  expect(reason('Kann ich mitspielen?')).toBe('')
  expect(reason('du gurke')).toBe('bad')
  expect(reason('Gurkensalat')).toBe('')
  expect(reason('idiot')).toBe('')
  expect(reason('idioten')).toBe('bad')
  setExtra('kaputt')
  expect(reason('du gurke')).toBe('')
})
