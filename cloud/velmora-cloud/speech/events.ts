/** Tells an utterance's caller what became of it, as the speech engine itself would. */
import { attempt } from './attempt.ts'

export type SpeechEventKind = 'start' | 'end' | 'error'

export function deliver(utterance: SpeechSynthesisUtterance, kind: SpeechEventKind, error = ''): void {
  try {
    utterance.dispatchEvent(speechEvent(utterance, kind, error))
  } catch {
    const event = { type: kind, utterance, error }
    attempt(() => utterance[`on${kind}`]?.(event as unknown as SpeechSynthesisErrorEvent))
  }
}

function speechEvent(utterance: SpeechSynthesisUtterance, kind: SpeechEventKind, error: string): Event {
  try {
    if (kind !== 'error') return new SpeechSynthesisEvent(kind, { utterance })
    return new SpeechSynthesisErrorEvent(kind, { utterance, error: error as SpeechSynthesisErrorCode })
  } catch {
    // an engine without these events, or an error text that it doesn't know
    return Object.assign(new Event(kind), { utterance, error })
  }
}
