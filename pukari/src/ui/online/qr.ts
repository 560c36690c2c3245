/** Draws QR codes. The writer is only loaded when the first one is shown. */

type QrWriter = (
  size: 0,
  correction: 'M',
) => {
  addData(text: string): void
  make(): void
  createSvgTag(options: { cellSize: number; margin: number; scalable: boolean }): string
}

const CELL = 4
const MARGIN = 2 * CELL

let loading: Promise<QrWriter> | undefined

function loadWriter(): Promise<QrWriter> {
  loading ??= new Promise<QrWriter>((resolve, reject) => {
    const script = document.createElement('script')
    script.src = new URL('../lib/qrcode.js', document.baseURI).href
    script.onload = () => {
      const { qrcode } = globalThis as { qrcode?: QrWriter }
      if (qrcode) resolve(qrcode)
      else reject(new Error('qrcode'))
    }
    script.onerror = () => reject(new Error('qrcode'))
    document.head.append(script)
  }).catch(error => {
    // the next code tries again
    loading = undefined
    throw error
  })
  return loading
}

/** Fills the box, or takes it away when that can't be done. */
export async function drawQr(box: HTMLElement, text: string): Promise<void> {
  try {
    const code = (await loadWriter())(0, 'M')
    code.addData(text)
    code.make()
    box.innerHTML = code.createSvgTag({ cellSize: CELL, margin: MARGIN, scalable: true })
  } catch {
    box.remove()
  }
}
