/** What the chat and the bug reports send, and what they make of the answers. */
import { expect, test } from 'vitest'
import '../velmora-bug.ts'
import '../velmora-chat.ts'
import type { CatalogEntry } from './catalog.ts'

const chat = globalThis.VelmoraChat!
const bug = globalThis.VelmoraBug!
const FS = 'https://db.example/v1/projects/spiele/databases/(default)/documents/'

const row = (id: string, t: string, x = 'Hallo') => ({
  document: {
    name: `projects/spiele/databases/(default)/documents/chat/lobby/m/${id}`,
    fields: { x: { stringValue: x }, t: { timestampValue: t } },
  },
})

test('messages come in the order in which they were written', () => {
  const rows = [
    row('b', '2027-01-01T10:00:01Z'),
    row('a', '2027-01-01T10:00:01Z'),
    row('c', ''),
    { readTime: 'x' },
  ]
  expect(chat.parse(rows).map(({ id }) => id)).toEqual(['c', 'a', 'b'])
  expect(chat.parse('kaputt')).toEqual([])
})

test('messages are sent only to rooms with a valid name', () => {
  for (const room of ['Lobby', '', 'a/b', 'x'.repeat(41)]) {
    expect(() => chat.sendBody(FS, room, 'u', 'Mara', 'Hallo')).toThrow('Raum')
  }
  const { id, body } = chat.sendBody(FS, 'lobby', 'u', 'Mara', 'Hallo')
  expect(body.writes.map(({ update }) => update.name.split('/documents/')[1])).toEqual([
    `chat/lobby/m/${id}`,
    'chat_last/u',
  ])
})

test("the chat room of a game shows the game's icon and title", () => {
  const games = [
    { title: 'Wald – Das Spiel', icon: '🌲', cloud: { game: 'wald', prefix: '' } },
  ] as CatalogEntry[]
  expect(['lobby', 'g-wald', 'g-see'].map(room => chat.roomTitle(room, games))).toEqual([
    '💬 Allgemein',
    '🌲 Wald',
    '💬 g-see',
  ])
})

const report = { game: 'wald', kind: 'ton', text: 'x', info: '', page: '' }

test('a report is cut to what the database takes, and never through an emoji', () => {
  const text = `${'a'.repeat(999)}🦊`
  const { fields } = bug.sendBody(FS, 'u', { ...report, text }).writes[0]!.update
  expect(fields['x']).toEqual({ stringValue: 'a'.repeat(999) })
  expect(Object.keys(fields)).toEqual(['u', 'g', 'c', 'x'])
  const link = new URL(bug.githubUrl({ ...report, text: `${'a'.repeat(59)}🦊 und\nweiter`, info: '{}' }))
  expect(link.searchParams.get('title')).toBe(`[wald] ${'a'.repeat(59)}`)
  expect(link.searchParams.get('body')).toContain('```json\n{}\n```')
})
