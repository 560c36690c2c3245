/** Keeps what players write to each other friendly, and their particulars private. */
import { check, mask, REASON, tidy } from './velmora-chatfilter/rules.ts'
import { setExtra } from './velmora-chatfilter/word-list.ts'

const filter = { check, mask, tidy, setExtra, REASON }

declare global {
  var VelmoraChatFilter: typeof filter | undefined
}

globalThis.VelmoraChatFilter = filter
