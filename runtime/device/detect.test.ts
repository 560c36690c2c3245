import { expect, test } from 'vitest'
import { detect, type Signs } from './detect.ts'

const FINE = ['(pointer: fine)', '(hover: hover)']
const COARSE = ['(pointer: coarse)']

function device(
  agent: string,
  {
    media = [] as string[],
    touchPoints = 0,
    size = [1280, 720],
    query = '',
    forced = null as 'tv' | null,
  } = {},
) {
  const [width = 0, height = 0] = size
  const signs: Signs = {
    agent,
    query: new URLSearchParams(query),
    touchPoints,
    touchEvents: touchPoints > 0,
    media: text => media.includes(text),
    pads: 0,
    inner: { width, height },
    screen: { width, height },
    dpr: 2,
    standalone: false,
    fullscreen: true,
  }
  const { type, os, role, how } = detect(signs, forced)
  return [type, os, role, how].join(' ')
}

const phone = { media: COARSE, touchPoints: 5 }
const ANDROID = 'Mozilla/5.0 (Linux; Android 14)'
const TV = 'Mozilla/5.0 (Linux; Android 12; BRAVIA 4K)'
const IPAD = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15)'

test.each([
  ['a phone', device(ANDROID, { ...phone, size: [360, 599] }), 'phone android controller auto'],
  ['a small tablet', device(ANDROID, { ...phone, size: [600, 960] }), 'tablet android both auto'],
  [
    'a tablet that says it is a desktop',
    device(IPAD, { ...phone, size: [1024, 768] }),
    'tablet ipados both auto',
  ],
  ['a desktop', device('X11; Linux x86_64', { media: FINE }), 'desktop linux both auto'],
  ['a television', device(TV), 'tv androidtv host auto'],
  ['a large screen without any pointer', device('X11; Linux', { size: [1200, 700] }), 'tv linux host auto'],
  ['a smaller one', device('X11; Linux', { size: [1199, 700] }), 'desktop linux both auto'],
  ['a television asked to be none', device(TV, { query: 'tv=0' }), 'desktop androidtv both auto'],
  [
    'a television asked to be a phone',
    device(TV, { query: 'device=phone' }),
    'phone androidtv controller override',
  ],
  [
    'a desktop that the game made a television',
    device('Windows', { media: FINE, forced: 'tv' }),
    'tv windows host override',
  ],
])('recognises %s', (_, found, expected) => {
  expect(found).toBe(expected)
})
