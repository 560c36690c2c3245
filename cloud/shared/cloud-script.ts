/** What the cloud-save script offers the other scripts and the pages, as the page global `VelmoraCloud`. */
import type { CloudAccount, CloudUser } from './account.ts'

export interface CloudScript {
  /** A fresh token for the portal's API; null while signed out and on any failure. */
  serverToken(): Promise<string | null>
  /** One synchronisation; it never fails. `keep`: the write outlives the page; `full`: with a fresh read. */
  sync(keep?: boolean, full?: boolean): Promise<void>
  restore(): Promise<void>
  restoreOlder(): Promise<void>
  /** The signed-in player for the cloud database; null while signed out and on any failure. */
  account(): Promise<CloudAccount | null>
  /** The page's cloud name. */
  readonly game: string
  /** Base of the cloud database's documents, ending in "/". */
  readonly FS: string
  /** The portal's API. */
  readonly API: string
  /** The key belongs to the page's own saves. */
  mine(key: string): boolean
  /**
   * For a game that follows what another device has played, without a reload: from now on it goes on with what lies
   * under the key. Scripts from before the site's last update don't have it.
   */
  taken?(key: string): void
  /** The running app pairing. */
  pairInfo(): { link: string } | null
  cancelPair(): void
  /** One sign-in for everything; completes with the German text of what went wrong, or empty. */
  signIn(): Promise<string>
  /** To be awaited before a sign-in button can be pressed: its window opens only within the click. It never fails. */
  prepareSignIn(): Promise<void>
  /** The cloud's part of it alone. */
  firebaseSignIn(): Promise<void>
  /** The portal's account changed; `switchAccount` when it was taken over from an embedding page. */
  refresh(switchAccount?: boolean): Promise<void>
  signOut(): Promise<void>
  /** Null while signed out or not yet settled. */
  user(): CloudUser | null
  /** What went wrong last, in German; empty when all went well. Scripts from before the site's last update lack it. */
  readonly problem?: string
  /** The page reloads for saves that were put there, and takes no more of the game's own. */
  readonly leaving: boolean
}

declare global {
  /** Missing where the page asks for no saves, or a live stream plays on its own. */
  var VelmoraCloud: CloudScript | undefined
}
