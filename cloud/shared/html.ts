/** Markup in which every value is text, unless it is markup itself. */
import { visible } from './visible.ts'

export class Html {
  constructor(readonly markup: string) {}
}

type Value = string | number | null | undefined | Html | readonly Html[]

export function html(texts: TemplateStringsArray, ...values: Value[]): Html {
  const parts = values.map((value, i) => render(value) + texts[i + 1])
  return new Html(texts[0] + parts.join(''))
}

const ENTITIES: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
}

function render(value: Value): string {
  if (value instanceof Html) return value.markup
  // a list from outside can hold anything
  if (Array.isArray(value)) return value.map(render).join('')
  return visible(String(value ?? '')).replace(/[&<>"']/g, sign => ENTITIES[sign]!)
}
