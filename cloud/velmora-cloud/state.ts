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
  /** A press can open the sign-in window: what it needs is there, or couldn't be had. */
  signInReady: boolean
  /** The player has signed out; what was played last still has a moment to reach the cloud. */
  signingOut: boolean

  /** German text of the last failure; empty when all went well. */
  lastError: string
  /** When the last pass succeeded, in ms; 0 before the first. */
  lastOk: number

  /** The next pass is the first since the page or its sign-in changed: it reads the cloud and may reload the page. */
  first: boolean
  /** The cloud document as last read or written; null while unknown. */
  cloudCopy: CloudCopy | null

  /** Keys whose newer values from the cloud found no room on this device, with the times of these. */
  readonly behind: Map<string, number>

  /** Loaded values wait for the page to go: nothing may overwrite or push them any more. */
  leaving: boolean

  /** Redraws the panel and tells the account menu; called after every change of what stands above. */
  render(): void
}

/** A document always travels with its own version: a newer version beside older content would lose saves. */
export interface CloudCopy {
  document: AccountDocument
  /** Empty when the cloud had no document. */
  version: string
  /** Bytes on the line. */
  size: number
}

export function createState(options: TagOptions): CloudState {
  return {
    options,
    identity: null,
    signIns: 0,
    pairing: null,
    signInReady: false,
    signingOut: false,
    lastError: '',
    lastOk: 0,
    first: true,
    cloudCopy: null,
    behind: new Map(),
    leaving: false,
    render() {},
  }
}

/** Every change of who is signed in passes here, so that nothing of the former player stays. */
export function changeSignIn(state: CloudState, identity: CloudUser | null): void {
  state.signIns++
  state.identity = identity
  state.signingOut = false
  state.lastError = ''
  state.lastOk = 0
  state.first = true
  state.cloudCopy = null
  state.behind.clear()
}
