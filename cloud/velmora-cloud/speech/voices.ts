/**
 * The order of the voice list. Many games take its first German voice for their presenter, who is a man;
 * a game that looks for a woman's voice still finds one further down.
 */
const male =
  /\b(x-deg|smtm\d*|stefan|conrad|killian|florian|kasper|markus|yannick|viktor|martin|reed|grandpa|rocko|eddy|ralf|jonas|bernd|klaus|hans|male|männlich|mann)\b/i
const female =
  /female|weiblich|\bfrau\b|anna|petra|helena|hedda|katja|amala|seraphina|marlene|vicki|sandy|shelley|grandma|louisa|elke|ingrid|gisela|tanja|ilse|katharina|maja|sabine|leni|hanna/i
const novelty = /grandpa|rocko|eddy|reed/i
const natural = /natural|neural|online|premium|enhanced/i

const german = /^de([-_]|$)/i

/** What stands at the end of the list and is never chosen for a game. */
const others = 3

function rank({ lang, name }: SpeechSynthesisVoice): number {
  if (!german.test(lang) || !male.test(name) || female.test(name)) return others
  if (novelty.test(name)) return 2
  return natural.test(name) ? 0 : 1
}

export function sortedVoices(voices: readonly SpeechSynthesisVoice[]): SpeechSynthesisVoice[] {
  const ranked = voices.map(voice => ({ voice, rank: rank(voice) }))
  return ranked.sort((a, b) => a.rank - b.rank).map(({ voice }) => voice)
}

/**
 * Gives a German utterance the best man's voice, unless its caller chose one or asked for a high pitch,
 * and makes voice and language agree, without which some engines stay silent.
 */
export function settleVoice(
  utterance: SpeechSynthesisUtterance,
  voices: readonly SpeechSynthesisVoice[],
): void {
  const language = utterance.lang || document.documentElement.lang || 'de'
  if (!utterance.voice && utterance.pitch <= 1.05 && german.test(language)) {
    const [best] = voices
    if (best && rank(best) < others) utterance.voice = best
  }
  const spoken = utterance.voice?.lang
  if (spoken && (!utterance.lang || sameLanguage(utterance.lang, spoken))) utterance.lang = spoken
}

const sameLanguage = (a: string, b: string) => a.slice(0, 2).toLowerCase() === b.slice(0, 2).toLowerCase()
