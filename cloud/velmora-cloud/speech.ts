/** Makes speech dependable on every page and lets it pass through the frames that pages stand in. */
import { installation } from '#installation'
import { attempt } from './speech/attempt.ts'
import { hostSpeech } from './speech/host.ts'
import { relaySpeech } from './speech/relay.ts'
import { steadySpeech } from './speech/steady.ts'

/** Several copies of the script may run on a page; the marks tell the later ones that the work is done. */
interface Marks {
  __lxFix?: boolean
  __lxTtsHost?: boolean
}

export function installSpeech(): void {
  const synthesis = globalThis.speechSynthesis as (SpeechSynthesis & Marks) | undefined
  if (!synthesis?.speak || synthesis.__lxFix) return
  attempt(() => {
    synthesis.__lxFix = true
  })
  steadySpeech(synthesis)

  const page = globalThis as Marks
  if (!page.__lxTtsHost && 'SpeechSynthesisUtterance' in globalThis) {
    page.__lxTtsHost = true
    hostSpeech(synthesis, [location.origin, new URL(installation.publicBase).origin])
  }
  if (parent !== window && topIsForeign()) relaySpeech(synthesis)
}

function topIsForeign(): boolean {
  // only a page of our own origin tells its address
  return attempt(() => top?.location.href) === undefined
}
