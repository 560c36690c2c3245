/** Hands this framed page's speech to the page around it, once that offers to speak. */
import { attempt } from './attempt.ts'
import { deliver } from './events.ts'
import { longestText, type SpeechMessage } from './messages.ts'

export function relaySpeech(synthesis: SpeechSynthesis): void {
  const sent = new Map<string, SpeechSynthesisUtterance>()
  let hosted = false
  let count = 0

  const post = (message: object) => attempt(() => parent.postMessage({ type: 'lx-tts', ...message }, '*'))
  const greet = () => post({ op: 'hello' })

  function speak(utterance: SpeechSynthesisUtterance): void {
    const id = `u${++count}`
    sent.set(id, utterance)
    post({
      op: 'speak',
      id,
      text: utterance.text.slice(0, longestText),
      lang: utterance.lang || '',
      voice: utterance.voice?.name ?? '',
      rate: utterance.rate || 1,
      pitch: utterance.pitch || 1,
      volume: utterance.volume ?? 1,
    })
  }

  function cancel(): void {
    const canceled = [...sent.values()]
    sent.clear()
    post({ op: 'cancel' })
    for (const utterance of canceled) deliver(utterance, 'error', 'canceled')
  }

  function speakThroughHost(): void {
    hosted = true
    // what began before the host answered is still spoken here
    const cancelHere = synthesis.cancel.bind(synthesis)
    const replaced = {
      speak: { value: speak },
      cancel: {
        value() {
          cancelHere()
          cancel()
        },
      },
      pause: { value() {} },
      resume: { value() {} },
      speaking: { get: () => sent.size > 0 },
      pending: { get: () => sent.size > 1 },
      paused: { get: () => false },
    }
    for (const [name, property] of Object.entries(replaced)) {
      attempt(() => Object.defineProperty(synthesis, name, { configurable: true, ...property }))
    }
  }

  function hear({ id, kind, error }: SpeechMessage): void {
    const utterance = sent.get(String(id))
    if (!utterance) return
    if (kind !== 'start') sent.delete(String(id))
    if (kind === 'start' || kind === 'end') deliver(utterance, kind)
    else deliver(utterance, 'error', String(error ?? ''))
  }

  addEventListener('message', ({ data, source }: MessageEvent<SpeechMessage | null>) => {
    if (source !== parent || data?.type !== 'lx-tts') return
    if (data.op === 'host' && !hosted) speakThroughHost()
    if (data.op === 'ev') hear(data)
  })
  // a host must not go on talking for a game that was closed
  addEventListener('pagehide', () => {
    if (!sent.size) return
    sent.clear()
    post({ op: 'cancel' })
  })
  greet()
  // the page around may have been slower to load than this one
  addEventListener('load', () => hosted || greet())
}
