import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { settledSender } from './sender.ts'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

test('what the host says first waits for the channel to settle, and stays in order', () => {
  const sent: object[] = []
  const send = settledSender({ on: () => {}, close: () => {}, send: message => sent.push(message) })
  const state = { t: 'state', hp: 12 }
  send({ t: 'welcome' })
  send(state)
  state.hp = 0
  expect(sent).toEqual([])
  vi.advanceTimersByTime(200)
  send({ t: 'later' })
  expect(sent).toEqual([{ t: 'welcome' }, { t: 'state', hp: 12 }, { t: 'later' }])
})
