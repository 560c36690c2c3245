import { expect, test } from 'vitest'
import { html } from './html.ts'

test('only what was written as markup is markup, whatever form a value from outside has', () => {
  const foreign = JSON.parse('["<i>", [{ "markup": "<script>" }], { "markup": "<script>" }]')
  for (const value of foreign) expect(html`<b>${value}</b>`.markup).not.toMatch(/<(?!\/?b>)/)
  expect(html`<ul>${['a', '&'].map(text => html`<li>${text}</li>`)}</ul>`.markup).toBe(
    '<ul><li>a</li><li>&amp;</li></ul>',
  )
})
