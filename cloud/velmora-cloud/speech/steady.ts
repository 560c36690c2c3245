/** Works around what makes the browsers' speech engines fall silent. */
import { attempt } from './attempt.ts'
import { deliver } from './events.ts'
import { settleVoice, sortedVoices } from './voices.ts'

/** Some engines swallow what is said sooner after a cancel; milliseconds. */
const breath = 260
/** Online voices stop after some 15 seconds unless they are nudged; milliseconds. */
const nudgeEvery = 9000

export function steadySpeech(synthesis: SpeechSynthesis): void {
  const speakNow = synthesis.speak.bind(synthesis)
  const cancelNow = synthesis.cancel.bind(synthesis)
  const listVoices = synthesis.getVoices.bind(synthesis)

  /** Some engines drop an utterance that nothing else holds any more. */
  const live = new Set<SpeechSynthesisUtterance>()
  let waiting: SpeechSynthesisUtterance[] = []
  let breathing: ReturnType<typeof setTimeout> | undefined
  let nudging: ReturnType<typeof setInterval> | undefined
  let canceledAt = Number.NEGATIVE_INFINITY

  function getVoices(): SpeechSynthesisVoice[] {
    const voices = listVoices()
    return attempt(() => sortedVoices(voices)) ?? voices
  }

  function speak(utterance: SpeechSynthesisUtterance): void {
    if (!utterance) {
      speakNow(utterance)
      return
    }
    attempt(() => settleVoice(utterance, getVoices()))
    live.add(utterance)
    attempt(() => {
      utterance.addEventListener('end', leave)
      utterance.addEventListener('error', leave)
    })
    const wait = breath - (performance.now() - canceledAt)
    if (wait > 0 || waiting.length) {
      waiting.push(utterance)
      breathing ??= setTimeout(startWaiting, Math.max(0, wait))
    } else {
      start(utterance)
    }
  }

  function startWaiting(): void {
    breathing = undefined
    const starting = waiting
    waiting = []
    starting.forEach(start)
  }

  function start(utterance: SpeechSynthesisUtterance): void {
    attempt(() => synthesis.paused && synthesis.resume())
    attempt(() => speakNow(utterance))
    // on Android a pause ends the announcement
    if (nudging || utterance.voice?.localService !== false || /Android/i.test(navigator.userAgent)) return
    nudging = setInterval(() => attempt(nudge), nudgeEvery)
  }

  function nudge(): void {
    if (!synthesis.speaking || synthesis.paused) return
    synthesis.pause()
    synthesis.resume()
  }

  function leave({ target }: Event): void {
    live.delete(target as SpeechSynthesisUtterance)
    if (!live.size) stopNudging()
  }

  function stopNudging(): void {
    clearInterval(nudging)
    nudging = undefined
  }

  function cancel(): void {
    canceledAt = performance.now()
    clearTimeout(breathing)
    breathing = undefined
    const dropped = waiting
    waiting = []
    live.clear()
    stopNudging()
    // the engine never heard of these, so nobody else tells their callers
    for (const utterance of dropped) queueMicrotask(() => deliver(utterance, 'error', 'canceled'))
    attempt(cancelNow)
  }

  attempt(() => Object.assign(synthesis, { getVoices, speak, cancel }))
  // who asks whether there is something to cancel must hear of those that wait here
  const enginePending = () => Reflect.get(Object.getPrototypeOf(synthesis), 'pending', synthesis) === true
  attempt(() =>
    Object.defineProperty(synthesis, 'pending', {
      configurable: true,
      get: () => waiting.length > 0 || enginePending(),
    }),
  )
}
