/** Tells a player who is already playing that a newer save was loaded. */
const lifetime = 20_000

export function showReloadNotice(takeOver: () => void): void {
  const notice = document.createElement('div')
  notice.style.cssText =
    'position:fixed;bottom:12px;left:50%;translate:-50%;z-index:2147483600;background:#fff'
  const button = (text: string, act: () => void) => {
    const element = document.createElement('button')
    element.textContent = text
    element.onclick = act
    return element
  }
  notice.append(
    '☁️ Neuerer Spielstand aus Google geladen',
    button('Jetzt übernehmen', takeOver),
    button('✕', () => notice.remove()),
  )
  document.body.append(notice)
  setTimeout(() => notice.remove(), lifetime)
}
