import '../world/fixtures/page.ts'
import { expect, test, vi } from 'vitest'
import { listenToPage } from './boot.ts'
import type { Game } from './game.ts'

test('sound starts with the first event for which the browser allows it, such as a finger that lifts', () => {
  const page = new EventTarget()
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page))
  Object.assign(document, { addEventListener() {} })
  let allowed = false
  let sounds = false
  const game = {
    renderer: { resize() {} },
    audio: { unlock: () => (sounds ||= allowed) },
    radio: { resume() {} },
    ledger: {},
  } as unknown as Game
  listenToPage(game)

  const happen = (type: string, counts: boolean) => {
    allowed = counts
    page.dispatchEvent(new Event(type))
    return sounds
  }
  happen('pointerdown', false)
  expect(happen('pointerup', true)).toBe(true)
  sounds = false
  expect(happen('pointerdown', true)).toBe(true)
})
