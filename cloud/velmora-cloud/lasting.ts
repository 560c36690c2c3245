/** Some browsers delete what a site keeps after a week without a visit, unless it has asked them not to. */
let asked = false

/** To be called when there is something to lose. */
export function keepStorage(device: Partial<Navigator> | undefined = globalThis.navigator): void {
  // Firefox deletes nothing of its own accord, and would put the question to somebody who has just begun to play
  if (asked || /Firefox\//.test(device?.userAgent ?? '')) return
  asked = true
  device?.storage?.persist?.().catch(() => {})
}
