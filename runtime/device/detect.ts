/** What kind of device runs the page, told from what the browser says of itself. */

export const TYPES = ['tv', 'phone', 'tablet', 'desktop'] as const
export type DeviceType = (typeof TYPES)[number]

export interface DeviceInfo {
  type: DeviceType
  how: 'override' | 'auto'
  /** The part it would best play among several devices. */
  role: 'host' | 'controller' | 'both'
  os: string
  input: string[]
  touch: boolean
  coarse: boolean
  hover: boolean
  gamepad: boolean
  /** CSS pixels. */
  width: number
  height: number
  screen: { width: number; height: number }
  dpr: number
  orientation: 'landscape' | 'portrait'
  app: boolean
  webview: boolean
  standalone: boolean
  fullscreen: boolean
  /** Code of the game that this device was invited to. */
  join: string
  joined: boolean
}

/** What the browser tells. */
export interface Signs {
  agent: string
  query: URLSearchParams
  touchPoints: number
  touchEvents: boolean
  media(query: string): boolean
  pads: number
  inner: { width: number; height: number }
  screen: { width: number; height: number }
  dpr: number
  standalone: boolean
  fullscreen: boolean
}

const TV =
  /SmartTV|Smart-TV|Tizen|Web0S|WebOS|NetCast|HbbTV|AFTS|AFTM|AFTB|AFTT|AFTN|Android TV|GoogleTV|AppleTV|BRAVIA|CrKey|Viera|Roku|VIDAA|PhilipsTV|Hisense|Fire TV|FireTV/i

/** CSS pixels of the shorter side from which a touch screen is a tablet. */
const TABLET = 600
/** CSS pixels of a screen that can only be a television when nobody can point at it. */
const LARGE_SCREEN = 1200

export const isDeviceType = (value: unknown): value is DeviceType => TYPES.some(type => type === value)

export function joinCodeOf(query: URLSearchParams): string {
  return (query.get('join') ?? '')
    .toUpperCase()
    .replace(/[^A-Z0-9]/g, '')
    .slice(0, 6)
}

export function detect(signs: Signs, forced: DeviceType | null = null): DeviceInfo {
  const { agent, query, inner, pads, dpr, standalone, fullscreen } = signs
  const touch = signs.touchPoints > 0 || signs.touchEvents
  const coarse = signs.media('(pointer: coarse)')
  const fine = signs.media('(pointer: fine)')
  const hover = signs.media('(hover: hover)')
  const asked = query.get('device')
  const override = isDeviceType(asked) ? asked : query.get('tv') === '1' ? 'tv' : forced
  const type = override ?? guess(signs, { touch, coarse, fine, hover })
  const webview = /; wv\)|\bwv\b/.test(agent) || (/iPhone|iPod|iPad/.test(agent) && !agent.includes('Safari'))
  const join = joinCodeOf(query)
  const input = [
    touch && 'touch',
    type === 'tv' ? 'remote' : (fine || hover) && 'mouse',
    type === 'desktop' && 'keyboard',
    pads > 0 && 'gamepad',
  ].filter(way => way !== false)
  return {
    type,
    how: override ? 'override' : 'auto',
    role: type === 'tv' ? 'host' : type === 'phone' ? 'controller' : 'both',
    os: osOf(agent, signs.touchPoints),
    input,
    touch,
    coarse,
    hover,
    gamepad: pads > 0,
    width: inner.width || signs.screen.width,
    height: inner.height || signs.screen.height,
    screen: { width: signs.screen.width || inner.width, height: signs.screen.height || inner.height },
    dpr: dpr || 1,
    orientation: inner.width >= inner.height ? 'landscape' : 'portrait',
    app: webview || standalone,
    webview,
    standalone,
    fullscreen,
    join,
    joined: join !== '',
  }
}

type Pointing = Record<'touch' | 'coarse' | 'fine' | 'hover', boolean>

function guess({ agent, query, inner, screen }: Signs, { touch, coarse, fine, hover }: Pointing): DeviceType {
  const maybeTv = query.get('tv') !== '0'
  if (maybeTv && TV.test(agent)) return 'tv'
  if (touch && (coarse || !fine)) {
    const side = Math.min(screen.width || inner.width, screen.height || inner.height)
    return side > 0 && side < TABLET ? 'phone' : 'tablet'
  }
  const pointless = !touch && !hover && !fine
  if (maybeTv && pointless && Math.max(screen.width, inner.width) >= LARGE_SCREEN) return 'tv'
  return 'desktop'
}

function osOf(agent: string, touchPoints: number): string {
  const names: readonly (readonly [RegExp, string])[] = [
    [/Tizen/i, 'tizen'],
    [/Web0S|WebOS|NetCast/i, 'webos'],
    [/Android/i, TV.test(agent) ? 'androidtv' : 'android'],
    [/iPhone|iPod/i, 'ios'],
    [touchPoints > 1 ? /iPad|Macintosh/i : /iPad/i, 'ipados'],
    [/CrOS/i, 'chromeos'],
    [/Windows/i, 'windows'],
    [/Mac OS X|Macintosh/i, 'macos'],
    [/Linux/i, 'linux'],
  ]
  return names.find(([pattern]) => pattern.test(agent))?.[1] ?? 'other'
}
