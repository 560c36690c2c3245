/** A text from a peer may end up in a page: no angle brackets, no blanks around it, no more than fits. */
export function peerText(value: unknown, length: number): string {
  return typeof value === 'string' ? value.replace(/[<>]/g, '').trim().slice(0, length) : ''
}
