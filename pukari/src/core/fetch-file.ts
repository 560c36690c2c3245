/** Fetches a file, however slowly it comes. */

/** Milliseconds without anything new after which nothing more will come. */
const SILENCE = 12_000

/** The line is there, but the server doesn't hand the file out. */
export class Refusal extends Error {}

export async function fetchFile(address: string): Promise<Blob> {
  const giveUp = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const goOn = () => {
    clearTimeout(timer)
    timer = setTimeout(() => giveUp.abort(), SILENCE)
  }
  try {
    goOn()
    const response = await fetch(address, { signal: giveUp.signal })
    if (!response.ok) throw new Refusal(`${response.status} ${address}`)
    const reader = response.body!.getReader()
    const pieces: Uint8Array<ArrayBuffer>[] = []
    for (;;) {
      goOn()
      const { done, value } = await reader.read()
      if (done) return new Blob(pieces)
      pieces.push(value)
    }
  } finally {
    clearTimeout(timer)
  }
}
