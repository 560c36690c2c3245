/** Looks that hold on any page, whatever its own rules say of buttons, of images or of everything. */
import { element } from './elements.ts'

/**
 * Puts rules on the page once. Important rules in a layer win over all of the page's, even over its
 * important ones, so each declaration is made one; it has to end with a semicolon.
 */
export function addStyles(id: string, rules: string): void {
  if (document.getElementById(id)) return
  const important = rules.replaceAll(';', ' !important;')
  // iPhones of early 2022 know no layers, and would leave out all that stands in one
  const textContent = 'CSSLayerBlockRule' in globalThis ? `@layer ${id} {${important}}` : important
  document.head.append(element('style', { id, textContent }))
}

/** Frees the elements that match `roots`, and all inside them, from the page's looks. */
export const untouched = (roots: string): string => `
  :where(${roots}) { all: initial; box-sizing: border-box; font: 400 14px/1.4 ${typeface}; -webkit-text-size-adjust: 100%; }
  :where(${roots}) :where(*) { all: revert; box-sizing: border-box; }
  :where(${roots})::before, :where(${roots})::after,
  :where(${roots}) :where(*)::before, :where(${roots}) :where(*)::after { all: revert; }
  :where(${roots}) :where(a, button) {
    font: inherit; color: inherit; text-decoration: none; cursor: pointer;
    touch-action: manipulation; -webkit-tap-highlight-color: transparent;
  }
`

const typeface = `system-ui, -apple-system, 'Segoe UI', Roboto, 'Noto Sans', sans-serif`
