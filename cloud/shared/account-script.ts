/** What the account script offers the pages and the other scripts, as the page global `VelmoraAccount`. */
import type { Entry } from '../velmora-account/entries.ts'
import type { Mount, MountOptions } from '../velmora-account/mount.ts'
import type { AccountUser } from './account.ts'

export interface AccountScript {
  /** Writes a small value that the account's other devices read. It never fails. */
  pushSummary(key: string, value: string): Promise<void>
  /** The menu entries that every page has; `base` is the folder of the collection's pages. */
  standardItems(base?: string): Entry[]
  /** Takes over a portal token from outside. */
  adopt(token: string, user: AccountUser): void
  /** Puts the account button into an element of the page; null when there is none. */
  mount(target: Element | string, options?: MountOptions): Mount | null
  user(): AccountUser | null
  /** The portal account's token, or empty. */
  token(): string
  /** These two never fail. */
  login(): Promise<void>
  logout(): Promise<void>
  /** The callback gets what `user` gives, after every change. */
  onChange(callback: (user: AccountUser | null) => void): void
  /** Address of the portal's API. */
  readonly api: string
}

declare global {
  /** Missing inside the app, and until the cloud-save script has loaded it. */
  var VelmoraAccount: AccountScript | undefined
}
