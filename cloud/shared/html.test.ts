import { expect, test } from 'vitest'
import { html } from './html.ts'

test('values in a template are escaped, even objects that look like markup', () => {
  const foreign = JSON.parse('["<i>", [{ "markup": "<script>" }], { "markup": "<script>" }]')
  for (const value of foreign) expect(html`<b>${value}</b>`.markup).not.toMatch(/<(?!\/?b>)/)
  expect(html`<ul>${['a', '&'].map(text => html`<li>${text}</li>`)}</ul>`.markup).toBe(
    '<ul><li>a</li><li>&amp;</li></ul>',
  )
})
