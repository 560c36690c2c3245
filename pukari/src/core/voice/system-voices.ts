/** The device's German voices, and which of them speaks for whom. */
import type { VoiceProfile } from './profile.ts'

export interface SystemVoices {
  /** All German voices, the best first. */
  all: SpeechSynthesisVoice[]
  f: SpeechSynthesisVoice[]
  m: SpeechSynthesisVoice[]
}

const female =
  /anna|petra|helena|hedda|katja|amala|seraphina|marlene|vicki|sandy|shelley|grandma|gisela|elke|ingrid|female|frau|weiblich|louisa|tanja|ludmilla|klara|maja|leni/i
const male =
  /markus|yannick|stefan|conrad|killian|hans|florian|eddy|reed|rocko|grandpa|jonas|daniel|klaus|male|mann|männlich|bernd|ralf|kasper|christoph/i

const isFemale = ({ name }: SpeechSynthesisVoice) => female.test(name)
const isMale = ({ name }: SpeechSynthesisVoice) => male.test(name.replace(/female/gi, ''))

function quality({ name }: SpeechSynthesisVoice): number {
  if (/natural|neural|online|premium|enhanced/i.test(name)) return 0
  return /google/i.test(name) ? 1 : 2
}

export function sortVoices(voices: readonly SpeechSynthesisVoice[]): SystemVoices {
  const all = voices.filter(({ lang }) => /^de([-_]|$)/i.test(lang)).sort((a, b) => quality(a) - quality(b))
  return {
    all,
    f: all.filter(voice => isFemale(voice) && !isMale(voice)),
    m: all.filter(voice => isMale(voice) && !isFemale(voice)),
  }
}

/** The same voice for the same speaker each time; none where the device has no German one. */
export function voiceFor(
  { sex, slot }: VoiceProfile,
  voices: SystemVoices,
): SpeechSynthesisVoice | undefined {
  const own = sex === 'n' ? [] : voices[sex]
  const list = own.length ? own : voices.all
  return list[slot % list.length]
}
