import { afterEach, expect, test } from 'vitest'
import { createEmbedShare } from './embed-share.ts'
import { createPublicLink } from './public-link.ts'

const GAME = 'https://spiele.example/ludovista/wald/'
const HOST = 'https://zeitung.example/wald.html'

const embed = (query: string, page: { framed?: boolean; referrer?: string } = {}) =>
  createEmbedShare({
    href: GAME + query,
    framed: true,
    referrer: HOST,
    storage: undefined,
    ...page,
  })

afterEach(() => {
  Reflect.deleteProperty(globalThis, '__sdxLive')
  Reflect.deleteProperty(globalThis, 'LUDOVISTA_PUBLIC_BASE')
})

test.each([
  ['the page that shows the game', `?lx_share=${HOST}`, {}, HOST],
  ['outside a frame', `?lx_share=${HOST}`, { framed: false }, null],
  ['no web address', '?lx_share=javascript:alert(1)', {}, null],
  ['a third site', `?lx_share=${HOST}`, { referrer: 'https://boese.example/' }, null],
  ['without a referrer', `?lx_share=${HOST}`, { referrer: '' }, HOST],
])('an embedding address counts only from who embeds: %s', (_, query, page, url) => {
  expect(embed(query, page).url).toBe(url)
})

test('only the game itself is shared as the embedding page', () => {
  const { link } = embed(`?lx_share=${HOST}`)
  expect(link(GAME)).toBe(HOST)
  expect(link(`${GAME}?lx_build=7`)).toBe(HOST)
  for (const other of [`${GAME}?join=ABCDE`, `${GAME}#join=ABCDE`, 'https://spiele.example/ludovista/see/']) {
    expect(link(other)).toBe(other)
  }
})

test('addresses of this device become public ones', () => {
  Object.assign(globalThis, { LUDOVISTA_PUBLIC_BASE: 'https://spiele.example/ludovista' })
  const local = 'http://192.168.0.7:8080/'
  let page = `${local}wald/index.html`
  const { share, home } = createPublicLink({ url: null, link: a => a }, local, () => page)
  expect(home).toBe('https://spiele.example/ludovista/')
  expect(share()).toBe('https://spiele.example/ludovista/wald/index.html')
  page = `${local}wald/?raum=7`
  expect(share()).toBe('https://spiele.example/ludovista/wald/?raum=7')
  expect(share(`${local}wald/#join=ABCDE`)).toBe('https://spiele.example/ludovista/wald/#join=ABCDE')
  expect(share('file:///app/ludovista/wald/?tv')).toBe('https://spiele.example/ludovista/wald/?tv')
  expect(share('https://anderswo.example/x')).toBe('https://anderswo.example/x')

  // a hook that fails counts as no answer
  Object.assign(globalThis, {
    __sdxLive() {
      throw new Error('closed')
    },
  })
  expect(share(`${local}wald/`)).toBe('https://spiele.example/ludovista/wald/')
})
