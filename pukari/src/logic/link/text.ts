/** Names and lines that other players send. */
import { visible } from '../../../../cloud/shared/visible.ts'
import { mask } from '../../../../cloud/velmora-chatfilter/rules.ts'

/** A text from a peer may end up in a page: no angle brackets, no blanks around it, no more than fits. */
export function peerText(value: unknown, length: number): string {
  return typeof value === 'string' ? visible(value).replace(/[<>]/g, '').trim().slice(0, length) : ''
}

/**
 * What somebody calls themselves or a creature; empty when no child should read it. Random trades bring strangers
 * together, and a name is the only thing that they can write.
 */
export function peerName(value: unknown, length: number): string {
  const name = peerText(value, length)
  return mask(name) === name ? name : ''
}
