/** An impatient child's thumb, for tests and tools. */
import type { Page } from 'playwright-core'

export interface Place {
  x: number
  y: number
}

/** Seconds. */
const PAUSE = 0.25
const CONTACT = 0.06

export async function middleOf(page: Page, selector: string): Promise<Place> {
  const thing = page.locator(selector).first()
  // once it has come to rest; what is only about to move looks so, too
  await thing.evaluate(element => {
    const moves = ({ effect }: Animation) => (effect as KeyframeEffect).target?.contains(element)
    return Promise.allSettled(document.getAnimations().flatMap(one => (moves(one) ? one.finished : [])))
  })
  await thing.hover({ trial: true })
  const { x, y, width, height } = (await thing.boundingBox())!
  return { x: x + width / 2, y: y + height / 2 }
}

/** What a tap brings is there before the next one. */
const drawn = (page: Page): Promise<void> =>
  page.evaluate(async () => {
    for (let i = 0; i < 2; i++) await new Promise(requestAnimationFrame)
  })

/**
 * Taps on one place, or on several in turns, four times a second. The touches themselves say when they were, so a slow
 * machine hurries as well.
 */
export async function hammer(
  page: Page,
  places: Place | readonly Place[],
  times = 5,
  between = drawn,
): Promise<void> {
  const fingers = [places].flat()
  const browser = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchEnd', timestamp: number, finger?: Place) =>
    browser.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: finger ? [finger] : [],
      timestamp,
    })
  const begin = Date.now() / 1000
  for (let i = 0; i < times; i++) {
    const at = begin + i * PAUSE
    await touch('touchStart', at, fingers[i % fingers.length])
    await touch('touchEnd', at + CONTACT)
    await between(page)
  }
  await browser.detach()
  // what is tapped next comes later
  await page.waitForTimeout(Math.max(0, 1000 * (begin + times * PAUSE) - Date.now()))
}
