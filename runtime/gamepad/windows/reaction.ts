/** Tests whether the game reacts to the controller in a window, before anybody else steers it. */
import type { Layer } from '../layer.ts'
import { CROSS, DIRECTIONS } from '../names.ts'
import type { Candidate } from '../owner.ts'
import { pressed } from '../pads.ts'

const REMEMBERED = 30

/** Milliseconds that a game gets to react. */
const PATIENCE_MS = 220

/** Games that read the controller before the layer have reacted a little before it saw the press. */
const EARLIER_MS = 60

/** What was changing anyway so shortly before proves nothing. */
const UNREST_MS = 500

/** In some games the first press only wakes the controls. */
const MISSES = 2

/** Something else than the window may show the selection, such as a list beside it. */
const MARKS = ['class', 'aria-selected', 'aria-current', 'data-sel']

export function candSet(layer: Layer, element: Element | null): void {
  if (layer.candidate?.element === element) return
  layer.candidate?.observer.disconnect()
  layer.candidate = element && watch(element)
}

function watch(element: Element): Candidate {
  const changes: number[] = []
  const observer = new MutationObserver(() => {
    changes.push(performance.now())
    if (changes.length > REMEMBERED) changes.shift()
  })
  observer.observe(document.body, { subtree: true, attributes: true, attributeFilter: MARKS })
  observer.observe(element, { subtree: true, childList: true, characterData: true })
  return { element, steered: false, changes, observer, misses: 0, test: null }
}

/** Whether a press was answered by changes that would not have come without it. */
export function answers(changes: readonly number[], press: number): boolean {
  const since = press - EARLIER_MS
  return changes.some(at => at > since) && !changes.some(at => at <= since && at >= since - UNREST_MS)
}

/** To be called every frame. True once the game has left the player alone with the window. */
export function isForsaken(layer: Layer): boolean {
  const { candidate, time } = layer
  if (!candidate || candidate.steered || layer.takeover) return false
  const { test, element, changes } = candidate
  const { activeElement: focused } = document
  if (!test) {
    if (pressesAnything(layer)) candidate.test = { at: time, focused }
    return false
  }
  if (time < test.at + PATIENCE_MS) return false
  candidate.test = null
  if (focused !== test.focused || !element.isConnected || answers(changes, test.at)) candidate.steered = true
  else candidate.misses++
  return !candidate.steered && candidate.misses >= MISSES
}

const pressesAnything = (layer: Layer): boolean =>
  pressed(layer, 'a') ||
  DIRECTIONS.some(way => layer.now.buttons[CROSS + way] && !layer.before.buttons[CROSS + way])
