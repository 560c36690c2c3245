/** What only some want to read. */
import { element } from '../../cloud/shared/elements.ts'

export const details = (text: string): HTMLElement =>
  element('details', {}, element('summary', {}, 'Details'), element('pre', {}, text))
