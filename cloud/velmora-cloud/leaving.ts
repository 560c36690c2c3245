/** What happens to the page once newer saves were loaded under the game that runs in it. */

import type { DeviceStore } from './device-store.ts'
import type { CloudState } from './state.ts'

/** Milliseconds in which a game's page reloads itself or asks to at most once. */
const pause = 600_000

/** Milliseconds in which nobody plays yet, after all scripts that a page waits for have run. */
const beginning = 2_000

const signsOfPlay = ['keydown', 'pointerdown', 'touchstart', 'gamepadconnected', 'ludovista:pad']

export interface Leaving {
  /** "reload" while nobody plays yet, "ask" a player, "stay" when that happened a short while ago. */
  afterLoading(): 'reload' | 'ask' | 'stay'
  /** The game gets to save what it holds, while that is still taken. */
  announce(): void
  /** Call it with `state.leaving` set. */
  leave(): void
}

export function createLeaving(state: CloudState, store: DeviceStore): Leaving {
  const lastKey = `velmora-cloud-rl:${state.options.game}`
  let played = comesLate()
  for (const sign of signsOfPlay) {
    addEventListener(sign, () => (played = true), { capture: true, passive: true, once: true })
  }

  return {
    afterLoading() {
      const now = Date.now()
      if (Math.abs(now - Number(store.get(lastKey))) < pause) return 'stay'
      // without the note, a page could reload for ever
      const noted = store.tryToSet(lastKey, String(now))
      return noted && !played ? 'reload' : 'ask'
    },

    announce: () => void dispatchEvent(new Event('velmora-cloud-leave')),

    leave() {
      silenceQuestions()
      location.reload()
    },
  }
}

/** A page may do without this script until it comes; what was pressed before then, nobody has told. */
function comesLate(): boolean {
  const [page] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  const ready = page?.domContentLoadedEventEnd ?? 0
  return ready > 0 && performance.now() > ready + beginning
}

/** A game's "Really leave?" could keep the page, whose saves nobody takes any more. */
function silenceQuestions(): void {
  window.onbeforeunload = null
  Object.defineProperties(BeforeUnloadEvent.prototype, {
    preventDefault: { value() {} },
    returnValue: { get: () => '', set() {} },
  })
}
