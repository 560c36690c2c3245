/** A page in a frame has the account of the page around it, and the other way round. */
import { installation } from '#installation'
import { type AccountUser, accountKeys } from '../shared/account.ts'
import { outer } from '../shared/sign-in-way.ts'
import { remove } from './kept.ts'
import { cloud } from './neighbours.ts'
import { accountUser, emit, forgetSession, session, startSession, token } from './session.ts'

const framed = outer !== window

/** The token that the page around has too: when it signs out there, it is over here. */
let shared = ''

/** The origins that may hear of the account; browsers that name the parent's spare us the others. */
function listeningOrigins(): readonly string[] {
  const around = location.ancestorOrigins?.[0]
  return installation.trustedOrigins.filter(origin => !around || origin === around)
}

export function tellParent(newToken: string, user: AccountUser | null): void {
  if (!framed) return
  shared = newToken
  for (const origin of listeningOrigins()) {
    outer.postMessage({ type: 'velmora-account', token: newToken, user }, origin)
  }
}

export function followParent(): void {
  if (!framed) return
  addEventListener('message', ({ source, origin, data }) => {
    if (source !== outer || !installation.trustedOrigins.includes(origin)) return
    if (data?.type !== 'velmora-account') return
    if (data.token && typeof data.token === 'string') {
      if (data.user?.name) adopt(data.token, data.user)
    } else if (token()) leave()
  })
  outer.postMessage({ type: 'velmora-account-hello' }, '*')
}

/** Takes over an account from outside. */
export function adopt(newToken: string, user: unknown): void {
  if (!newToken) return
  shared = newToken
  if (newToken !== token()) startSession(newToken, accountUser(user), true)
}

function leave(): void {
  if (token() === shared) {
    // the cloud's own sign-in may have been made from this very account, so it goes too
    forgetSession()
    emit()
    cloud()?.refresh(true)
    return
  }
  remove(accountKeys.portalToken, accountKeys.portalUser)
  session.changes++
  emit()
  cloud()?.refresh()
}
