/** What the parts of the cloud-save script know in common; there is one of it on a page. */
import type { AccountDocument, CloudUser } from '../shared/account.ts'
import type { TagOptions } from './options.ts'

export interface CloudState {
  readonly options: TagOptions

  /** The identity once it is settled; null while nobody is signed in. */
  identity: CloudUser | null
  /** Rises with every sign-in, switch and sign-out: what began under an older count keeps no results. */
  signIns: number
  pairing: { code: string; until: number } | null

  /** German text of the last failure; empty when all went well. */
  lastError: string
  /** When the last pass succeeded, in ms; 0 before the first. */
  lastOk: number

  /** The next pass is the first of this sign-in: it backs up what it replaces and may reload the page. */
  first: boolean
  /** The cloud document as last read or written; null while unknown. */
  baseRemote: AccountDocument | null
  /** Its version; empty when there was no document. */
  baseVersion: string

  /** Loaded values wait for the page to go: nothing may overwrite or push them any more. */
  leaving: boolean

  /** Redraws the panel and tells the account menu; called after every change of what stands above. */
  render(): void
}
