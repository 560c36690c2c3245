/** Tells a game on what kind of device it runs, and whenever that changes. */
import { type DeviceInfo, type DeviceType, detect, isDeviceType, type Signs } from './device/detect.ts'
import { quietly } from './links/embed-share.ts'
import { installEmbedShare } from './links/install.ts'
import { publicBase } from './links/public-link.ts'

export interface LudovistaDevice {
  readonly version: 1
  get(): DeviceInfo
  is(type: string): boolean
  /** Returns the function that takes the listener off again. */
  on(listener: (device: DeviceInfo) => void): () => void
  /** Anything but a type goes back to finding it out. */
  set(type?: string | null): void
  readonly joinCode: string
  readonly publicBase: string
  tvUrl(path: string, parameter?: unknown): string
  gameLink(path: string): string
}

declare global {
  var LudovistaDevice: LudovistaDevice | undefined
}

const CLASSES = [
  'lx-tv',
  'lx-phone',
  'lx-tablet',
  'lx-desktop',
  'lx-portrait',
  'lx-landscape',
  'lx-gamepad',
  'lx-app',
]

const embed = installEmbedShare()
const listeners = new Set<(device: DeviceInfo) => void>()
let forced: DeviceType | null = null
let current = detect(signs(), forced)
let written = ''

function signs(): Signs {
  const media = (query: string) => quietly(() => matchMedia(query).matches) ?? false
  const { userAgent, maxTouchPoints = 0 } = navigator
  const { fullscreenEnabled, webkitFullscreenEnabled } = document as Document & {
    webkitFullscreenEnabled?: boolean
  }
  return {
    agent: userAgent,
    query: new URLSearchParams(location.search),
    touchPoints: maxTouchPoints,
    touchEvents: 'ontouchstart' in globalThis,
    media,
    pads: quietly(() => Array.from(navigator.getGamepads()).filter(Boolean).length) ?? 0,
    inner: { width: innerWidth, height: innerHeight },
    screen: { width: globalThis.screen?.width ?? 0, height: globalThis.screen?.height ?? 0 },
    dpr: devicePixelRatio,
    standalone:
      (navigator as { standalone?: boolean }).standalone === true || media('(display-mode: standalone)'),
    fullscreen: Boolean(fullscreenEnabled || webkitFullscreenEnabled),
  }
}

function refresh(always = false): void {
  const device = detect(signs(), forced)
  const text = JSON.stringify(device)
  if (text === written && !always) return
  written = text
  current = device
  markPage(device)
  for (const listener of [...listeners]) {
    try {
      listener(device)
    } catch (error) {
      console.error(error)
    }
  }
}

function markPage({ type, orientation, gamepad, app }: DeviceInfo): void {
  const { classList, dataset } = document.documentElement
  classList.remove(...CLASSES)
  classList.add(`lx-${type}`, `lx-${orientation}`)
  if (gamepad) classList.add('lx-gamepad')
  if (app) classList.add('lx-app')
  dataset['lxDevice'] = type
}

globalThis.LudovistaDevice = {
  version: 1,
  get: () => current,
  is: type => current.type === type,
  on(listener) {
    listeners.add(listener)
    return () => listeners.delete(listener)
  },
  set(type) {
    forced = isDeviceType(type) ? type : null
    refresh(true)
  },
  get joinCode() {
    return current.join
  },
  get publicBase() {
    return publicBase()
  },
  tvUrl(path, parameter) {
    const address = new URL(path, publicBase()).href
    if (!parameter) return address
    return `${address}?${typeof parameter === 'string' ? parameter.replace(/^\?/, '') : 'tv'}`
  },
  gameLink: path => embed.link(new URL(path, publicBase()).href),
}

refresh()
for (const event of ['resize', 'orientationchange', 'gamepadconnected', 'gamepaddisconnected']) {
  addEventListener(event, () => refresh())
}
