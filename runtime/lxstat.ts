/** Reports once for each visit which game was played and for how long. It knows nobody and stores nothing. */
import { installation } from '#installation'
import { gameOf, hide, newVisit, platformOf, show } from './lxstat/visit.ts'

interface Flags {
  __lxStat?: 1
  LUDOVISTA_NO_STATS?: unknown
  LUDOVISTA_STATS_URL?: string
  doNotTrack?: string
}

const flags = globalThis as Flags

if (!flags.__lxStat && 'sendBeacon' in navigator) {
  flags.__lxStat = 1
  const unwanted =
    flags.LUDOVISTA_NO_STATS ||
    new URLSearchParams(location.search).has('nostats') ||
    navigator.doNotTrack === '1' ||
    flags.doNotTrack === '1'
  const script = (document.currentScript as HTMLScriptElement | null)?.src
  // the script lies in a folder of the collection's root
  const game = unwanted ? null : gameOf(location.href, script ? new URL('..', script).href : '')
  if (game) watch(game)
}

function watch(game: string): void {
  const visit = newVisit()
  const platform = platformOf(location, navigator.userAgent, installation.appHosts)
  const address = flags.LUDOVISTA_STATS_URL || installation.statsUrl

  const leave = () => {
    const seconds = hide(visit, performance.now())
    if (seconds === null) return
    const report = { g: game, s: seconds, p: platform, c: visit.pad ? 1 : 0 }
    try {
      navigator.sendBeacon(address, JSON.stringify(report))
    } catch {
      // it never disturbs the game
    }
  }
  const turn = () => (document.hidden ? leave() : show(visit, performance.now()))
  document.addEventListener('visibilitychange', turn)
  addEventListener('pagehide', leave)
  addEventListener('gamepadconnected', () => {
    visit.pad = true
  })
  addEventListener('ludovista:pad', event => {
    const { detail } = event as CustomEvent<{ on?: boolean } | undefined>
    if (detail?.on) visit.pad = true
  })
  if (!document.hidden) show(visit, performance.now())
}
