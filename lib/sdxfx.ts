/**
 * Lays a sharper, smoother copy over the picture of a game that draws with WebGL. A page needs no change for it;
 * where the device is too slow, it steps aside.
 */
import { watchContexts } from './sdxfx/contexts.ts'
import { afterEachFrame } from './sdxfx/frames.ts'
import { Overlay, type Status } from './sdxfx/overlay.ts'

declare global {
  var __sdxFx: Status | undefined
  var __sdxFxOff: unknown
}

function unwanted(): boolean {
  if (globalThis.__sdxFxOff || new URLSearchParams(location.search).get('fx') === '0') return true
  try {
    return localStorage.getItem('sdxFx') === '0'
  } catch {
    return false
  }
}

if (!globalThis.__sdxFx) {
  const status: Status = { state: 'aus', frames: 0, offs: 0, reason: '', _t: 0 }
  globalThis.__sdxFx = status
  if (!unwanted()) {
    status.state = 'warte'
    const overlay = new Overlay(status, watchContexts())
    afterEachFrame(time => overlay.pass(time))
  }
}
