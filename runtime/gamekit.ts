/**
 * What games for several devices share: a television or a large screen shows the game, telephones join as
 * controllers. It also talks to the launcher in whose frame the game runs.
 */
import type { DeviceInfo } from './device/detect.ts'
import { joinCodeOf } from './device/detect.ts'
import { quietly } from './links/embed-share.ts'

type Mode = 'controller' | 'host' | 'solo'

interface Start {
  mode: Mode
  device: DeviceInfo | null
  join: string
  tv: boolean
}

interface Handlers {
  controller?(join: string, start: Start): void
  host?(start: Start): void
  /** Also for the modes that have no handler of their own. */
  solo?(start: Start): void
  any?(mode: Mode, start: Start): void
}

type Request = 'close' | 'menu' | 'next' | 'prev' | 'getDevice'

/** Keys of remote controls and telephones that lead back. */
const BACK_KEYS = ['GoBack', 'BrowserBack', 'XF86Back']
const BACK_CODES = [10009, 461, 4]

const params = quietly(() => new URLSearchParams(location.search)) ?? new URLSearchParams()
const device = (): DeviceInfo | null => globalThis.LudovistaDevice?.get() ?? null
const isTv = (): boolean => params.has('tv') || device()?.type === 'tv'
const mode = (): Mode => (joinCodeOf(params) ? 'controller' : isTv() ? 'host' : 'solo')
const ownAddress = (): string => location.href.split(/[?#]/, 1)[0]!

function tvUrl(parameter: string | null = 'tv', folder = ownFolder()): string {
  const kit = globalThis.LudovistaDevice
  if (kit) return kit.tvUrl(folder && `${folder}/`, parameter)
  return parameter ? `${ownAddress()}?${parameter.replace(/^\?/, '')}` : ownAddress()
}

const ownFolder = (): string =>
  location.pathname
    .replace(/[^/]*$/, '')
    .split('/')
    .findLast(part => part !== '') ?? ''

function joinUrl(room: string, extra = ''): string {
  const query = `?join=${encodeURIComponent(room)}${extra}`
  // whole, since an embedding page is only shared for the game itself
  return globalThis.LudovistaLink?.share(ownAddress() + query) ?? tvUrl(null) + query
}

function start(handlers: Handlers): Mode {
  const record: Start = { mode: mode(), device: device(), join: joinCodeOf(params), tv: isTv() }
  if (record.mode === 'controller' && handlers.controller) handlers.controller(record.join, record)
  else if (record.mode === 'host' && handlers.host) handlers.host(record)
  else handlers.solo?.(record)
  handlers.any?.(record.mode, record)
  return record.mode
}

function post(request: Request): void {
  if (parent === window) return
  quietly(() => parent.postMessage({ type: `ludovista:${request}` }, '*'))
}

function onDevice(callback: (device: DeviceInfo) => void): () => void {
  const now = device()
  if (now) callback(now)
  const stop = globalThis.LudovistaDevice?.on(callback)
  const listen = ({ source, data }: MessageEvent) => {
    if (source === parent && parent !== window && data?.type === 'ludovista:device') callback(data.device)
  }
  addEventListener('message', listen)
  post('getDevice')
  return () => {
    stop?.()
    removeEventListener('message', listen)
  }
}

interface Prefixed {
  webkitFullscreenElement?: Element | null
  webkitRequestFullscreen?(): void
}

/** Touch screens refuse it to the press, and grant it to the release. */
function fullscreenOnInput(element: Element & Prefixed = document.documentElement): void {
  const once = new AbortController()
  const enter = ({ isTrusted }: Event) => {
    // browsers refuse it to presses that a script has made up, such as those of a controller
    if (!isTrusted) return
    once.abort()
    const { fullscreenElement, webkitFullscreenElement } = document as Document & Prefixed
    if (fullscreenElement || webkitFullscreenElement) return
    if (element.requestFullscreen) element.requestFullscreen().catch(() => {})
    else quietly(() => element.webkitRequestFullscreen?.())
  }
  for (const input of ['pointerup', 'keydown']) {
    addEventListener(input, enter, { capture: true, signal: once.signal })
  }
}

function keepAwake(): () => void {
  let lock: WakeLockSentinel | null = null
  let over = false
  const ask = async () => {
    if (over || document.hidden || !('wakeLock' in navigator)) return
    try {
      const granted = await navigator.wakeLock.request('screen')
      if (over) granted.release().catch(() => {})
      else lock = granted
    } catch {
      // the device saves its battery
    }
  }
  document.addEventListener('visibilitychange', ask)
  ask()
  return () => {
    over = true
    document.removeEventListener('visibilitychange', ask)
    lock?.release().catch(() => {})
  }
}

function back(handler: (event: KeyboardEvent) => void): void {
  // the launcher then leaves this key to the game
  Object.assign(globalThis, { __lxBack: true })
  const listen = (event: KeyboardEvent) => {
    if (!BACK_KEYS.includes(event.key) && !BACK_CODES.includes(event.keyCode)) return
    event.preventDefault()
    handler(event)
  }
  addEventListener('keydown', listen, { capture: true })
}

const kit = {
  version: 1,
  get device() {
    return device()
  },
  params,
  tvUrl,
  get joinCode() {
    return joinCodeOf(params)
  },
  get isTv() {
    return isTv()
  },
  get mode() {
    return mode()
  },
  start,
  joinUrl,
  onDevice,
  fullscreenOnInput,
  keepAwake,
  back,
  post,
  close: () => post('close'),
  menu: () => post('menu'),
  next: () => post('next'),
  prev: () => post('prev'),
}

declare global {
  var LudovistaKit: typeof kit | undefined
}

globalThis.LudovistaKit = kit
