/** Puts the parts of the cloud-save script together and publishes `VelmoraCloud`. */
import type { AccountScript } from '../shared/account-script.ts'
import { documentsBase, portalApi } from '../shared/addresses.ts'
import type { CloudScript } from '../shared/cloud-script.ts'
import { lastSave } from '../shared/last-save.ts'
import { EMPTIED } from '../shared/local-store.ts'
import { byProviderWindow } from '../shared/sign-in-way.ts'
import type { CloudActions } from './actions.ts'
import { createDevice } from './device.ts'
import { openDeviceStore, pageStorage } from './device-store.ts'
import { isFileKey, openEngineFiles } from './engine-files.ts'
import { withSoundTimes } from './file-times.ts'
import { createIdentities } from './identities.ts'
import { keepStorage } from './lasting.ts'
import { createLeaving } from './leaving.ts'
import { takeNativeSignIn } from './native-sign-in.ts'
import { readTag } from './options.ts'
import { openOwners } from './owners.ts'
import { showPairCode } from './pairing/code.ts'
import { showPairOverlay } from './pairing/overlay.ts'
import { createPairing, pairingCode, pairPage, preparePairing } from './pairing.ts'
import { createPanel } from './panel.ts'
import { createRestoring } from './restore.ts'
import { loadScript } from './sibling.ts'
import { createSignIn } from './sign-in.ts'
import { openStamps } from './stamps.ts'
import { createState } from './state.ts'
import { hookStorage } from './storage-hook.ts'
import { streamRuns } from './stream-guard.ts'
import { createSync } from './sync.ts'
import { watchFiles, watchPage } from './triggers.ts'
import { webClient } from './web-client.ts'

/** Milliseconds that a game gets to write after a click on its save button. */
const gameWrites = 800

export function startCloud(tag: HTMLScriptElement, app: boolean): void {
  const options = readTag(tag)
  if (!options.prefixes.length && !options.files) return

  const match = (key: string) => options.prefixes.some(prefix => key.startsWith(prefix))
  const storage = pageStorage()
  const store = openDeviceStore(storage)
  if (streamRuns(store, options.game, match)) return

  const state = createState(options)
  const stamps = openStamps(store, options.game)
  const files = withSoundTimes(openEngineFiles(options.files), store, options.game)
  const leaving = createLeaving(state, store)
  if (app) takeNativeSignIn(store)

  const mine = (key: string) => (isFileKey(key) ? options.files !== null : match(key))
  const owners = openOwners(store, options.game, mine)
  const device = createDevice(store, stamps, files, match, state.behind, owners)
  const identities = createIdentities(state, store, app)
  const sync = createSync(state, identities, device, owners, leaving)
  const { restore, restoreOlder } = createRestoring(state, identities, device, owners, sync, leaving)
  const { startPair, pairInfo, cancelPair } = createPairing(state, store, identities, sync)
  async function signInByPhone(): Promise<void> {
    const over = startPair()
    const close = showPairCode(pairInfo()!.link, options.codeSource, cancelPair)
    await over
    close()
  }

  const signIns = createSignIn(state, store, identities, sync, app, startPair, signInByPhone)
  const { firebaseSignIn, keepSignIn, refresh, signOut } = signIns

  const user = () => (identities.wanted() && !state.signingOut ? state.identity : null)

  let loadingAccount: Promise<unknown> | undefined

  async function withAccount(): Promise<AccountScript | undefined> {
    if (!globalThis.VelmoraAccount) {
      loadingAccount ??= loadScript(options.accountSource).finally(() => {
        loadingAccount = undefined
      })
      await loadingAccount
    }
    return globalThis.VelmoraAccount
  }

  async function signIn(): Promise<string> {
    const account = await withAccount()
    await (account ? account.login() : firebaseSignIn())
    return state.lastError
  }

  let preparation: Promise<void> | undefined

  function prepareSignIn(): Promise<void> {
    preparation ??= loadSignIn()
      .catch(() => {
        // the sign-in tries again, and says what is wrong
      })
      .then(() => {
        state.signInReady = true
        state.render()
      })
    return preparation
  }

  async function loadSignIn(): Promise<void> {
    if (app) return
    const account = await withAccount()
    if (!account || byProviderWindow()) await webClient()
  }

  const actions: CloudActions = {
    user,
    signIn,
    prepareSignIn,
    async signOut() {
      state.signingOut = true
      state.render()
      await lastSave(sync)
      await signOut()
      // whoever is handed the device next may be too small to tell whose game is offered
      if (panel.onTitle()) await sync.giveBack()
    },
    saveNow() {
      state.first = false
      // after a pass that runs just now, this one follows without a pause
      sync.sync(true)
    },
    saveSoon() {
      if (identities.wanted()) setTimeout(sync.sync, gameWrites)
    },
    restore,
    restoreOlder,
    pairInfo,
    cancelPair,
  }
  const panel = createPanel(state, actions)
  state.render = panel.render

  function boot(): void {
    panel.boot()
    if (app) return
    if (window !== window.top || identities.wanted() || options.ui) withAccount()
    const code = pairingCode(location.hash)
    if (code) showPairOverlay(preparePairing(identities), known => pairPage(code, known, keepSignIn))
  }

  if (storage) {
    hookStorage(storage, {
      mirrored: match,
      closed: () => state.leaving,
      read: device.read,
      written(key) {
        device.written(key)
        keepStorage()
        sync.queue()
      },
    })
    const beginAnew = () => {
      if (state.leaving) return
      state.leaving = true
      leaving.leave()
    }
    addEventListener('storage', event => {
      if (event.storageArea !== storage) return
      stamps.forget(event.key)
      if (event.key === EMPTIED || owners.changed(event.key).some(device.replaced)) beginAnew()
    })
    const emptied = store.get(EMPTIED)
    addEventListener('pageshow', ({ persisted }) => {
      // a page to which its player goes back has slept, and heard of nothing
      if (persisted && store.get(EMPTIED) !== emptied) beginAnew()
    })
  }
  addEventListener('velmora-account-changed', event => {
    if (identities.wanted()) return
    state.lastError = (event as CustomEvent<{ error: string }>).detail.error
    state.render()
  })
  watchPage(sync)
  if (options.files) watchFiles(files, sync)

  if (document.body) boot()
  else document.addEventListener('DOMContentLoaded', boot)
  if (options.sync) sync.sync()
  else if (identities.wanted()) identities.loadSdk().then(state.render, state.render)

  globalThis.VelmoraCloud = {
    serverToken: identities.serverToken,
    sync: sync.sync,
    restore,
    restoreOlder,
    account: identities.account,
    game: options.game,
    FS: documentsBase,
    API: portalApi,
    mine: device.mine,
    taken: sync.taken,
    pairInfo,
    cancelPair,
    signIn,
    prepareSignIn,
    firebaseSignIn,
    refresh,
    signOut,
    user,
    get problem() {
      return state.lastError
    },
    get leaving() {
      return state.leaving
    },
  } satisfies CloudScript
  // its failures must never disturb the saves
  if (options.board) loadScript(options.boardSource)
}
