/** Speaks for the framed pages below this one, whose own speech often stays silent. */
import { attempt } from './attempt.ts'
import type { SpeechEventKind } from './events.ts'
import { longestText, type SpeechMessage } from './messages.ts'

/** Milliseconds between two looks whether the frames that speak are still there. */
const lookEvery = 500

export function hostSpeech(synthesis: SpeechSynthesis, served: readonly string[]): void {
  /** Whose utterances aren't over. */
  const speakers = new Map<SpeechSynthesisUtterance, Window>()
  let watching: ReturnType<typeof setInterval> | undefined

  function cancel(): void {
    speakers.clear()
    attempt(() => synthesis.cancel())
  }

  /** A frame that is taken off the page says nothing more. */
  function look(): void {
    if ([...speakers.values()].some(({ closed }) => closed)) cancel()
    if (speakers.size) return
    clearInterval(watching)
    watching = undefined
  }

  function speak(data: SpeechMessage, frame: Window, reply: (message: object) => void): void {
    const id = String(data.id).slice(0, 20)
    const report = (kind: SpeechEventKind, error = '') => reply({ op: 'ev', id, kind, error })
    const utterance = attempt(() => readUtterance(data, synthesis.getVoices()))
    if (!utterance) {
      report('error', 'invalid-argument')
      return
    }
    utterance.onstart = () => report('start')
    utterance.onend = () => {
      speakers.delete(utterance)
      report('end')
    }
    utterance.onerror = ({ error }) => {
      speakers.delete(utterance)
      report('error', error)
    }
    speakers.set(utterance, frame)
    watching ??= setInterval(look, lookEvery)
    // looked up only now: this page may itself speak through a host above it
    attempt(() => synthesis.speak(utterance))
  }

  addEventListener('message', ({ data, source, origin }: MessageEvent<SpeechMessage | null>) => {
    if (data?.type !== 'lx-tts' || source === parent || !served.includes(origin)) return
    // the last word of a page that is gone comes from nobody
    if (data.op === 'cancel') cancel()
    if (!source) return
    const frame = source as Window
    const reply = (message: object) =>
      attempt(() => frame.postMessage({ type: 'lx-tts', ...message }, origin))
    if (data.op === 'hello') reply({ op: 'host' })
    if (data.op === 'speak' && data.id) speak(data, frame, reply)
  })
}

function readUtterance(message: SpeechMessage, voices: SpeechSynthesisVoice[]): SpeechSynthesisUtterance {
  const utterance = new SpeechSynthesisUtterance(String(message.text ?? '').slice(0, longestText))
  utterance.lang = String(message.lang ?? '').slice(0, 20)
  utterance.rate = Number(message.rate) || 1
  utterance.pitch = Number(message.pitch) || 1
  utterance.volume = Number(message.volume ?? 1)
  const voice = voices.find(({ name }) => name === message.voice)
  if (voice) {
    utterance.voice = voice
    utterance.lang = voice.lang
  }
  return utterance
}
