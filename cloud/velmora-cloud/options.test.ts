import { expect, test } from 'vitest'
import { readTag } from './options.ts'

const tag = (attributes: Record<string, string>, src = 'https://site.test/spiele/cloud/velmora-cloud.js?3') =>
  readTag({ src, getAttribute: name => attributes[`${name.slice(5)}`] ?? null })

test('a tag without attributes asks for the defaults', () => {
  expect(tag({})).toMatchObject({
    game: 'spiel',
    prefixes: [],
    files: null,
    ui: true,
    sync: true,
    board: true,
    accountSource: 'https://site.test/spiele/cloud/velmora-account.js',
    links: {
      account: 'https://site.test/spiele/konto.html',
      bug: 'https://site.test/spiele/bug.html?game=spiel',
    },
  })
})

test('names and lists are cleaned', () => {
  expect(
    tag({ game: 'Burg Möwe!', prefix: ' a. ,, b', idb: '/userfs', 'idb-files': 'godot/,' }),
  ).toMatchObject({
    game: 'BurgMwe',
    prefixes: ['a.', 'b'],
    files: { database: '/userfs', starts: ['godot/'] },
  })
  expect(tag({ game: 'x'.repeat(50) }).game).toHaveLength(40)
})

test('the panel leads nowhere from the account page, and where the pages lie elsewhere', () => {
  expect(tag({ game: 'konto' }).links).toBeNull()
  expect(tag({}, 'https://site.test/js/velmora-cloud.js').links).toBeNull()
})
