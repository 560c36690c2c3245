/** A message of the chat, as its readers get it. */

export interface ChatMessage {
  id: string
  /** The author. */
  u: string
  n: string
  x: string
  /** The database's own writing of the time, to ask for what came after. */
  ts: string
  /** Milliseconds; 0 when unknown. */
  t: number
}
