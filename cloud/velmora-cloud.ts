/** Cloud saves and sign-in for the page whose tag loads this script. */
import { installation } from '#installation'
import { inApp } from './shared/app-mode.ts'
import { startCloud } from './velmora-cloud/start.ts'

// known only while the script runs for the first time
const tag = document.currentScript
if (tag instanceof HTMLScriptElement && installation.cloud.projectId && !globalThis.VelmoraCloud) {
  startCloud(tag, inApp())
}
