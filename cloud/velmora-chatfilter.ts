/** Keeps what players write to each other friendly, and their particulars private. */
import { check, REASON, tidy } from './velmora-chatfilter/rules.ts'
import { mask, setExtra } from './velmora-chatfilter/word-list.ts'

const filter = { check, mask: (text: unknown) => mask(String(text ?? '')), tidy, setExtra, REASON }

declare global {
  var VelmoraChatFilter: typeof filter | undefined
}

globalThis.VelmoraChatFilter = filter
