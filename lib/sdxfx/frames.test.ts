import { expect, test, vi } from 'vitest'
import { afterEachFrame } from './frames.ts'

function newPage() {
  let frame: ((time: number) => void) | undefined
  const page = {
    requestAnimationFrame: (callback: (time: number) => void) => {
      frame = callback
      return 1
    },
    cancelAnimationFrame: vi.fn(),
  }
  const tick = (time: number) => {
    const now = frame
    frame = undefined
    now?.(time)
  }
  return { page, tick }
}

test('the copy is made after the last callback of a frame, once, and not for cancelled ones', () => {
  const { page, tick } = newPage()
  const cancel = page.cancelAnimationFrame
  const log: string[] = []
  vi.stubGlobal('reportError', () => log.push('error'))
  afterEachFrame(time => log.push(`copy ${time}`), page)

  page.requestAnimationFrame(() => {
    log.push('physics')
    page.requestAnimationFrame(() => log.push('next frame'))
    throw new Error('a mistake of the game')
  })
  const dropped = page.requestAnimationFrame(() => log.push('never'))
  page.requestAnimationFrame(() => log.push('drawing'))
  page.cancelAnimationFrame(dropped)
  tick(16)
  expect(log.splice(0)).toEqual(['physics', 'error', 'drawing', 'copy 16'])
  tick(32)
  expect(log.splice(0)).toEqual(['next frame', 'copy 32'])

  page.cancelAnimationFrame(page.requestAnimationFrame(() => log.push('never')))
  tick(48)
  expect(log).toEqual([])
  // asked for before this script came
  page.cancelAnimationFrame(7)
  expect(cancel).toHaveBeenCalledWith(7)
})
