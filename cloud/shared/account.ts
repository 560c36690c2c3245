/** The records that the cloud-save script, the account script and the community services share. */

/** One mirrored key as the cloud keeps it. */
export interface SaveEntry {
  /** The stored text, or a file's bytes as base64; null says that the key was removed. */
  v: string | null
  /** When it was written, in ms since the epoch; 1 stands for an unknown age. */
  t: number
}

/** A cloud save: local-storage keys (or "idb:" and a file's path) with their entries. */
export type AccountDocument = Record<string, SaveEntry>

/** The identity as which a page reads and writes the cloud. */
export interface CloudUser {
  uid: string
  displayName: string
  email: string
  photoURL: string
  getIdToken(): Promise<string>
  /** The provider's long-lived token; who has only the portal's own token has none. */
  refreshToken?: string
  /** Fetches the profile of an identity that was made from a refresh token. */
  load?(): Promise<CloudUser>
  /** The portal's own account token serves the save store, but not the cloud database. */
  own?: true
}

/** What the community pages get for the signed-in player. */
export interface CloudAccount {
  uid: string
  name: string
  token: string
  project: string
}

/** The portal account's user. */
export interface AccountUser {
  name: string
  picture: string
}

/** Where the sign-in is kept in local storage; the values' forms stand beside who writes them. */
export const accountKeys = {
  wanted: 'velmora-cloud-on',
  refreshToken: 'velmora-cloud-rt',
  portalToken: 'velmora-rating-token',
  portalUser: 'velmora-rating-user',
} as const
