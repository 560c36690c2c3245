/** Steady speech, cloud saves and one sign-in for the page whose tag loads this script. */
import { installation } from '#installation'
import { inApp } from './shared/app-mode.ts'
import { installSpeech } from './velmora-cloud/speech.ts'
import { startCloud } from './velmora-cloud/start.ts'

// known only while the script runs for the first time
const tag = document.currentScript
try {
  installSpeech()
} finally {
  if (tag instanceof HTMLScriptElement && installation.cloud.projectId && !globalThis.VelmoraCloud) {
    startCloud(tag, inApp())
  }
}
