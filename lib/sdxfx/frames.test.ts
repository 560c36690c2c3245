import { expect, test, vi } from 'vitest'
import { afterEachFrame } from './frames.ts'

function newPage() {
  let frames: ((time: number) => void)[] = []
  const page = {
    requestAnimationFrame: (callback: (time: number) => void) => frames.push(callback),
    cancelAnimationFrame: vi.fn(),
  }
  const tick = (time: number) => {
    const now = frames
    frames = []
    for (const frame of now) frame(time)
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

test('a game that restarts its loop keeps its pace', () => {
  const { page, tick } = newPage()
  const [turns, copies] = [vi.fn(), vi.fn()]
  afterEachFrame(copies, page)
  let id = 0
  const loop = () => {
    turns()
    id = page.requestAnimationFrame(loop)
  }
  for (let level = 0; level < 3; level++) {
    page.cancelAnimationFrame(id)
    loop()
  }
  turns.mockClear()
  for (let frame = 1; frame <= 10; frame++) tick(frame * 16)
  expect([turns, copies].map(({ mock }) => mock.calls.length)).toEqual([10, 10])
})
