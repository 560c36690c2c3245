/** Whether somebody is signed in, as far as the device knows: the page's scripts take a while to know who it is. */
import { accountKeys } from '../../cloud/shared/account.ts'
import { stored } from '../../cloud/shared/local-store.ts'

export const isSignedIn = (): boolean =>
  stored(accountKeys.wanted) === '1' || Boolean(stored(accountKeys.portalToken))
