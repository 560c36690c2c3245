/** Speaks for the framed pages below this one, whose own speech often stays silent. */
import { attempt } from './speech-attempt.ts'
import type { SpeechEventKind } from './speech-events.ts'
import { longestText, type SpeechMessage } from './speech-messages.ts'

export function hostSpeech(synthesis: SpeechSynthesis, served: readonly string[]): void {
  addEventListener('message', ({ data, source, origin }: MessageEvent<SpeechMessage | null>) => {
    // On a page that stands in no frame, parent is the window itself, so its own messages are
    // passed over as well.
    if (data?.type !== 'lx-tts' || !source || source === parent || !served.includes(origin)) return
    const reply = (message: object) =>
      attempt(() => (source as Window).postMessage({ type: 'lx-tts', ...message }, origin))

    if (data.op === 'hello') reply({ op: 'host' })
    if (data.op === 'cancel') attempt(() => synthesis.cancel())
    if (data.op === 'speak' && data.id) {
      // The frame finds its utterance again by this id, so every report carries it back; a number
      // such as 7 returns as the text "7".
      const id = String(data.id).slice(0, 20)
      const report = (kind: SpeechEventKind, error = '') => reply({ op: 'ev', id, kind, error })
      // A volume such as "loud" becomes NaN, which the utterance refuses by throwing; the frame
      // then hears "invalid-argument" instead of waiting for an end.
      const utterance = attempt(() => readUtterance(data, synthesis.getVoices()))
      if (!utterance) return report('error', 'invalid-argument')
      utterance.onstart = () => report('start')
      utterance.onend = () => report('end')
      utterance.onerror = ({ error }) => report('error', error)
      // looked up only now: this page may itself speak through a host above it
      attempt(() => synthesis.speak(utterance))
    }
  })
}

function readUtterance(message: SpeechMessage, voices: SpeechSynthesisVoice[]): SpeechSynthesisUtterance {
  const utterance = new SpeechSynthesisUtterance(String(message.text ?? '').slice(0, longestText))
  utterance.lang = String(message.lang ?? '').slice(0, 20)
  // Zero, a missing value and text that is no number all become 1; volume below differs, since 0
  // is a valid wish there.
  utterance.rate = Number(message.rate) || 1
  utterance.pitch = Number(message.pitch) || 1
  utterance.volume = Number(message.volume ?? 1)
  // Names must match exactly; otherwise no voice is set and the engine goes by the language.
  const voice = voices.find(({ name }) => name === message.voice)
  if (voice) {
    utterance.voice = voice
    utterance.lang = voice.lang
  }
  return utterance
}
