/** The native app hands its own sign-in to the pages that it shows. */
import { accountKeys } from '../shared/account.ts'
import type { DeviceStore } from './device-store.ts'

interface NativeBridge {
  SDXNative?: { cloudRt?(): string }
  __sdxCloudRt?: string
}

export function takeNativeSignIn(store: DeviceStore): void {
  const { SDXNative, __sdxCloudRt } = globalThis as NativeBridge
  try {
    const token = SDXNative?.cloudRt?.() || __sdxCloudRt
    if (!token || token === store.get(accountKeys.refreshToken)) return
    store.set(accountKeys.refreshToken, token)
    store.set(accountKeys.wanted, '1')
  } catch {
    // without it the player can still pair the app
  }
}
