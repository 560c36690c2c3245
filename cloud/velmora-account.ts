/** Keeps one account for the player across the portal, the games, their pages and whoever embeds them. */
import { accountKeys } from './shared/account.ts'
import type { AccountScript } from './shared/account-script.ts'
import { inApp } from './shared/app-mode.ts'
import { standardItems } from './velmora-account/entries.ts'
import { adopt, followParent, tellParent } from './velmora-account/frame.ts'
import { pushSummary } from './velmora-account/home.ts'
import { drawMounts, followPage, mount } from './velmora-account/mount.ts'
import { cloud } from './velmora-account/neighbours.ts'
import { api } from './velmora-account/portal.ts'
import { currentUser, emit, onChange, onRedraw, session, token } from './velmora-account/session.ts'
import { exchangeOnce, login, logout } from './velmora-account/sign-in.ts'

/** Milliseconds until a page that is signed in with the cloud alone asks for the portal's account. */
const exchangeAfter = 1500

function start(): void {
  followPage()
  onRedraw(drawMounts)

  addEventListener('storage', ({ key }) => {
    const changed = (name: string) => key === name || key === null
    if (!changed(accountKeys.portalToken) && !changed(accountKeys.portalUser)) return
    session.changes++
    emit()
    if (changed(accountKeys.portalToken)) cloud()?.refresh()
  })
  addEventListener('velmora-account', () => {
    session.changes++
    if (!token()) tellParent('', null)
    emit()
  })
  addEventListener('velmora-cloud-state', event => {
    // where the cloud-save script signs in, only it knows what went wrong
    if (inApp() || session.login) session.error = (event as CustomEvent<{ error: string }>).detail.error
    drawMounts()
  })

  followParent()
  setTimeout(exchangeOnce, exchangeAfter)

  globalThis.VelmoraAccount = {
    pushSummary,
    standardItems,
    adopt,
    mount,
    user: currentUser,
    token,
    login,
    logout,
    onChange,
    api,
  } satisfies AccountScript
}

if (!globalThis.VelmoraAccount) start()
