/** Draws the one glyph that televisions and phones often have no font for. */
import { element } from '../../cloud/shared/elements.ts'

const WINDOWS = '⧉'

/** The character stays there for whoever reads or copies the text. */
export const symbolRules = `
  .windows { position: relative; display: inline-block; width: 1em; height: 1em; vertical-align: -0.12em; overflow: hidden;
    line-height: 1; -webkit-text-fill-color: transparent; }
  .windows::before, .windows::after { content: ''; position: absolute; box-sizing: border-box; width: 0.7em; height: 0.7em;
    border: 0.11em solid currentColor; border-radius: 0.12em; }
  .windows::before { top: 0; left: 0; }
  .windows::after { right: 0; bottom: 0; }
`

export const withSymbols = (text: string): (Node | string)[] =>
  text
    .split(new RegExp(`(${WINDOWS})`))
    .filter(Boolean)
    .map(part => (part === WINDOWS ? element('span', { className: 'windows' }, part) : part))
