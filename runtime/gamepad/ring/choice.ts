/** Chooses where the ring goes next. */
import type { Layer } from '../layer.ts'
import { type Direction, DOWN, UP } from '../names.ts'
import { aside, closeness, distance, type Point, readingOrder } from './distance.ts'
import { asWideAsList, nextEntry } from './entries.ts'
import { strayed } from './stray.ts'
import { baseOf, controlsIn, pressable, side, spotOf, type Target, usable } from './targets.ts'

type Fits = (element: Element) => boolean

const anything: Fits = () => true

/**
 * The fitting target with the smallest score. Boxes are cheap to look at, what lies on the screen is not: so that is
 * asked from the best on downwards.
 */
function best(
  spots: readonly Target[],
  score: (spot: Target) => number,
  fits: Fits = anything,
): Target | null {
  const scored = spots.flatMap(spot => {
    const value = score(spot)
    return value < Number.POSITIVE_INFINITY ? { spot, value } : []
  })
  scored.sort((a, b) => a.value - b.value)
  for (const { spot } of scored) {
    const target = fits(spot.element) ? pressable(spot) : null
    if (target) return target
  }
  return null
}

const spotsOf = (controls: readonly Element[]): Target[] => controls.flatMap(control => spotOf(control) ?? [])

/** Among those that fit. The ring's own target if there is nothing in that direction. */
export function pick(
  layer: Layer,
  direction: Direction,
  fits: Fits = anything,
  controls: readonly Element[] = controlsIn(baseOf(layer)),
): Target | null {
  const ring = layer.ring && baseOf(layer).contains(layer.ring) ? layer.ring : null
  const current = ring && usable(ring)
  const lost = ring && !current ? strayed(ring) : null
  const spots = spotsOf(controls)
  if (current) return nextTo(current, spots, direction, fits)
  return lost ? best(spots, spot => closeness(lost, spot), fits) : first(spots)
}

function nextTo(current: Target, spots: readonly Target[], direction: Direction, fits: Fits): Target {
  const { element } = current
  const entry = nextEntry(element, direction)
  if (entry) {
    const isIn: Fits = other => entry.contains(other) && fits(other)
    // one that is out of sight has to be scrolled to
    return best(spots, spot => aside(current, spot), isIn) ?? current
  }
  const upright = direction === UP || direction === DOWN
  const score = (spot: Target) => distance(current, upright ? asWideAsList(spot, element) : spot, direction)
  return (
    best(spots, score, other => !other.contains(element) && !element.contains(other) && fits(other)) ??
    // a card at the edge may have buttons of its own
    best(spots, score, other => other !== element && element.contains(other)) ??
    current
  )
}

export const nearest = (from: Point, base: Element): Target | null =>
  best(spotsOf(controlsIn(base)), spot => closeness(from, spot))

/** Where one starts: at the first button that belongs to the game. */
export const firstIn = (base: Element): Target | null => first(spotsOf(controlsIn(base)))

const first = (spots: readonly Target[]): Target | null =>
  best(spots, readingOrder, element => element.matches('[data-pad-first]')) ??
  best(spots, readingOrder, isMajor) ??
  best(spots, readingOrder, element => !side(element)) ??
  best(spots, readingOrder)

function isMajor(element: Element): boolean {
  if (element.matches('input, select, textarea, a, canvas') || side(element)) return false
  return !/google/i.test(`${element.textContent} ${element.getAttribute('aria-label')}`)
}
