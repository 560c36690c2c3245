/** Whoever taps on while the pages change hasn't seen the next one yet: such taps were meant for the one before. */
import { HASTE, INSISTENCE } from '../../cloud/shared/haste.ts'

export function ignoreEarlyTaps(): void {
  /** From when on taps are meant for this page: at the latest, and unless somebody taps on. */
  let latest = Number.POSITIVE_INFINITY
  let meant = latest
  let early = false

  function appear(): void {
    latest = meant = Number.POSITIVE_INFINITY
    requestAnimationFrame(now => {
      meant = now + HASTE
      latest = now + INSISTENCE
    })
  }

  const press = (event: PointerEvent) => {
    // a busy page hears of taps late, so their own time counts
    const { pointerType, timeStamp } = event
    early = pointerType === 'touch' && timeStamp < meant
    if (!early) return
    meant = Math.min(latest, Math.max(meant, timeStamp + HASTE))
    event.stopImmediatePropagation()
  }
  const click = (event: MouseEvent) => {
    if (!early || !event.isTrusted || event.detail === 0) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  document.addEventListener('pointerdown', press, { capture: true })
  document.addEventListener('click', click, { capture: true })
  appear()
  addEventListener('pageshow', ({ persisted }) => persisted && appear())
}
