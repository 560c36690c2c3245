/** What the panel, the save buttons' labels and the overlays may ask of the cloud-save script. */
import type { CloudUser } from '../shared/account.ts'

export interface CloudActions {
  /** The signed-in player, for the connected view; null while signed out or not yet settled. */
  user(): CloudUser | null
  signIn(): void
  /** Brings `signInReady` about. */
  prepareSignIn(): void
  signOut(): void

  /** "Jetzt in Google speichern". */
  saveNow(): void
  /** After a click on one of the game's own save buttons, once the game has written. */
  saveSoon(): void
  /** Both ask the player first, say what went wrong, and reload the page. */
  restore(): void
  restoreOlder(): void

  /** The link of the running app pairing. */
  pairInfo(): { link: string } | null
  cancelPair(): void
}
