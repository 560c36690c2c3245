import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { PREFIX } from './keys.ts'

const read = (path: string) => readFileSync(new URL(`../../../../${path}`, import.meta.url), 'utf8')
const prefixIn = (page: string) => /data-prefix="(.*?)"/.exec(read(page))?.[1]

test('both editions and the list of games name the saves that the cloud mirrors', () => {
  const { games } = JSON.parse(read('sync/catalog.json'))
  const { prefix } = games.find(({ id }: { id: string }) => id === 'pukari').cloud
  expect(prefix.split(',')).toContain(PREFIX)
  expect(prefixIn('pukari/index.html')).toBe(prefix)
  expect(prefixIn('pukari/classic/index.html')).toBe(PREFIX)
})
