/** Tells the page, app or desktop program around this page that the account is gone. */

interface Hosts {
  SDXNative?: { accountDeleted?(): void }
  chrome?: { webview?: { postMessage(text: string): void } }
}

export function tellOthers(): void {
  const { SDXNative, chrome } = globalThis as Hosts
  const notices = [
    () => parent.postMessage({ type: 'ludovista:account-deleted' }, '*'),
    () => SDXNative?.accountDeleted?.(),
    () => chrome?.webview?.postMessage('account-deleted'),
  ]
  for (const tell of notices) {
    try {
      tell()
    } catch {
      // the next one may listen
    }
  }
}
