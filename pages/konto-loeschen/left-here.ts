/** What becomes of the saves that stay on this device when their account is deleted. */
import { markKey } from '../../cloud/velmora-cloud/account-mark.ts'
import { openDeviceStore, pageStorage } from '../../cloud/velmora-cloud/device-store.ts'
import { openOwners } from '../../cloud/velmora-cloud/owners.ts'

/** Otherwise each of them would count as somebody's who has it in the cloud, and give way to a sibling's for good. */
export function leaveToGuests(identities: readonly string[]): void {
  const store = openDeviceStore(pageStorage())
  for (const key of store.keys()) {
    const [name, game] = key.split(':')
    if (name === markKey && game) openOwners(store, game, () => true).forget(identities)
  }
}
