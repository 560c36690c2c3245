/*
 * Runs tables of attribute strings through readConfig and tables of button moves through exchange,
 * comparing the plain values they return, so no controller or layer object is needed.
 */
import { expect, test } from 'vitest'
import { readConfig } from './options.ts'
import { exchange } from './remap.ts'

test.each([
  [
    'a=Space/Enter:Feuer_frei@#fire',
    { map: { a: 'Space/Enter' }, labels: { a: 'Feuer frei' }, binds: { a: '#fire' } },
  ],
  ['a=:Los@#go:hover', { map: { a: '' }, labels: { a: 'Los' }, binds: { a: '#go:hover' } }],
  ['b=- up=KeyW', { map: { b: '' }, dpad: ['KeyW', 'ArrowDown', 'ArrowLeft', 'ArrowRight'] }],
  [
    'ls=:Lenken rs=qe dpad=:Fahren',
    { options: { ls: 'none', rs: 'qe' }, labels: { ls: 'Lenken', dpad: 'Fahren' } },
  ],
  [
    'nonav hud=l3 menu=#menu_.list,.shop dlg=off',
    { options: { nav: false, hud: 'l3', menu: '#menu .list,.shop', dlg: false } },
  ],
  ['info a=KeyJ a=KeyK', { options: { info: true, plain: false }, map: { a: 'KeyK' } }],
  ['plain informal', { options: { info: false, plain: false } }],
])('data-pad="%s"', (pad, config) => {
  // Only the fields named in a row are compared, so defaults such as ls=arrows may stay
  // unmentioned.
  expect(readConfig({ pad })).toMatchObject(config)
})

test('in the Windows app only keys and scrolling are left', () => {
  // The app's tokens are read after the page's, so KeyG replaces KeyF; entries without a label are
  // dropped, and underscores stay here, unlike in pad.
  const { options, map, labels } = readConfig({
    pad: 'menu=#menu x=KeyF',
    labels: 'X = Feuer_1 ; a= ; b',
    app: 'plain x=KeyG',
  })
  expect(options).toMatchObject({ plain: true, nav: false, menu: '', hud: 'off', dlg: false, rs: 'scroll' })
  expect([map.x, { ...labels }]).toEqual(['KeyG', { x: 'Feuer_1' }])
})

test.each([
  [{}, 1, 0, { 0: 1, 1: 0 }],
  [{ 0: 1, 1: 0 }, 1, 1, {}],
  [{ 0: 1, 1: 0 }, 2, 1, { 0: 2, 1: 0, 2: 1 }],
  [{}, 4, 4, {}],
])('with %j, moving the action of %i to button %i gives %j', (remap, logical, physical, next) => {
  expect(exchange(remap, logical, physical)).toEqual(next)
})
