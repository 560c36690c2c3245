/** Two devices that talk to each other. */
export { Link } from './net/link.ts'
export type { LinkMessage } from './net/messages.ts'
export { canLink } from './net/peer.ts'
