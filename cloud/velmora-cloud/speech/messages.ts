/**
 * What a framed page and the page around it say to each other about speech. Pages of others take part, so
 * every field but the type may be missing or of any kind.
 *
 * The frame greets with "hello" and is answered "host"; then it sends "speak" and "cancel" and hears of each
 * utterance by "ev".
 */
export interface SpeechMessage {
  type: 'lx-tts'
  op?: unknown
  id?: unknown
  text?: unknown
  lang?: unknown
  /** The name of the voice. */
  voice?: unknown
  rate?: unknown
  pitch?: unknown
  volume?: unknown
  /** Of "ev": "start", "end" or "error". */
  kind?: unknown
  /** The engine's error text. */
  error?: unknown
}

export const longestText = 1500
