/** Where the cloud's services answer. */
import { installation } from '#installation'

declare global {
  /** Base addresses of local emulators, set by a test. */
  var FIRE_PEER_EMU: { auth: string; fs: string } | undefined
}

const { cloud } = installation

const emulated = (host: string) => globalThis.FIRE_PEER_EMU && `${globalThis.FIRE_PEER_EMU.auth}/${host}`

export const refreshUrl = (): string =>
  `${emulated('securetoken.googleapis.com') ?? cloud.secureToken}/v1/token?key=${cloud.apiKey}`

export const signUpUrl = (): string =>
  `${emulated('identitytoolkit.googleapis.com') ?? cloud.identityToolkit}/v1/accounts:signUp?key=${cloud.apiKey}`

/** Where the documents lie, as their names begin. */
export const documentsPath = `projects/${cloud.projectId}/databases/(default)/documents`

export const documentsUrl = (): string =>
  `${globalThis.FIRE_PEER_EMU?.fs ?? cloud.firestore}/v1/${documentsPath}`
