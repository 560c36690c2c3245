/** Some browsers delete what a site keeps after a week without a visit, unless it has asked them not to. */
let asked = false

/** To be called when there is something to lose. */
export function keepStorage(): void {
  if (asked) return
  asked = true
  globalThis.navigator?.storage?.persist?.().catch(() => {})
}
