/** A folded text under the word "Details". */
import { element } from '../../cloud/shared/elements.ts'

export const details = (text: string): HTMLElement =>
  element('details', {}, element('summary', {}, 'Details'), element('pre', {}, text))
