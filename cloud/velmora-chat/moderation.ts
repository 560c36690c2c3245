/** What players tell the operator of each other, and what the operator does about it. */
import { type Commit, docName, flag, guarded, rid, text, type Write, write } from '../shared/firestore.ts'
import type { ChatMessage } from './message.ts'

/**
 * `proven` has the database compare the report with the message. It refuses when the author has taken the message
 * back meanwhile: such a report is sent without.
 */
export function reportBody(
  fs: string,
  room: string,
  { id, u, x }: ChatMessage,
  reporter: string,
  proven = true,
): Commit {
  const fields = { room: text(room), m: text(id), u: text(u), x: text(x), r: text(reporter), v: flag(proven) }
  return guarded(fs, `chat_reports/${rid()}`, fields, `report_last/${reporter}`)
}

/** Also takes away where others would still read the player's name. */
export const banBody = (fs: string, uid: string): { writes: (Write | { delete: string })[] } => ({
  writes: [
    write(fs, `chat_ban/${uid}`, {}, { stamp: 't' }),
    { delete: docName(fs, `chat_online/${uid}`) },
    { delete: docName(fs, `profiles/${uid}`) },
  ],
})
