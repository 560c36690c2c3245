/** Makes any page playable by controller. */
import { type PadApi, padApi } from './gamepad/api.ts'
import { createLayer } from './gamepad/layer.ts'
import { run } from './gamepad/loop.ts'
import { installPadNormal } from './gamepad/normal.ts'
import { readConfig } from './gamepad/options.ts'

declare global {
  var LudovistaPad: PadApi | undefined
  /** More wishes of the app that shows the page, in the words of `data-pad`. */
  var LUDOVISTA_PAD: string | undefined
  /** Set by apps for games that read the controller themselves. */
  var LUDOVISTA_PAD_NORMAL_ONLY: unknown
}

if (typeof navigator.getGamepads === 'function') {
  globalThis.LudovistaPadNormal ??= installPadNormal()
  if (globalThis.LUDOVISTA_PAD_NORMAL_ONLY) {
    // it holds for this load alone
    globalThis.LUDOVISTA_PAD_NORMAL_ONLY = 0
    Reflect.deleteProperty(globalThis, 'LUDOVISTA_PAD_NORMAL_ONLY')
  } else if (!globalThis.LudovistaPad) {
    const tag = document.currentScript
    const config = readConfig({
      pad: tag?.getAttribute('data-pad'),
      labels: tag?.getAttribute('data-pad-labels'),
      app: String(globalThis.LUDOVISTA_PAD ?? ''),
    })
    const layer = createLayer(config, globalThis.LudovistaPadNormal)
    run(layer)
    globalThis.LudovistaPad = padApi(layer)
  }
}
