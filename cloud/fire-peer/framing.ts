/**
 * How messages travel on a data channel, which refuses long ones: values as JSON text, cut into numbered
 * pieces when it is long; bytes as they are, a long run of them as slices whose number is announced before.
 */
import { randomText } from './random.ts'

/** In UTF-16 code units. */
const pieceSize = 16_000
/** In bytes. */
const sliceSize = 60_000
/** The receiver believes in no larger number of pieces or slices. */
const mostParts = 4095
/** A sender finishes one message before the next, so whatever is older than these will never be complete. */
const mostIncomplete = 8
/** Of messages that aren't complete, in UTF-16 code units or bytes: phones have little memory. */
const mostWaiting = 32_000_000
/** Letters, numbers and commas in front of a piece. */
const longestHead = 40

// JSON text never begins with a control character
const pieceMark = '\u0001'
const slicesMark = '\u0002'

type Bytes = Uint8Array<ArrayBuffer>

/** What to put on the channel, in this order, to send the value. */
export function frame(value: unknown): (string | ArrayBuffer)[] {
  if (value instanceof ArrayBuffer) return slices(new Uint8Array(value))
  if (ArrayBuffer.isView(value)) {
    return slices(new Uint8Array(value.buffer as ArrayBuffer, value.byteOffset, value.byteLength))
  }
  // JSON has no text for an absent value
  return pieces(JSON.stringify(value) ?? 'null')
}

function slices(bytes: Bytes): (string | ArrayBuffer)[] {
  if (bytes.length <= sliceSize) {
    const whole = bytes.length === bytes.buffer.byteLength
    return [whole ? bytes.buffer : bytes.slice().buffer]
  }
  const count = Math.ceil(bytes.length / sliceSize)
  checkSize(bytes.length)
  const cut = Array.from({ length: count }, (_, i) => bytes.slice(i * sliceSize, (i + 1) * sliceSize).buffer)
  return [`${slicesMark}${count}`, ...cut]
}

function pieces(text: string): string[] {
  if (text.length <= pieceSize) return [text]
  checkSize(text.length)
  const cut: string[] = []
  for (let at = 0; at < text.length; at += cut.at(-1)!.length) cut.push(pieceAt(text, at))
  const id = randomText(6)
  return cut.map((piece, i) => `${pieceMark}${id},${i},${cut.length},${piece}`)
}

/** The channel spoils half a character, so one that takes two units is never cut through. */
function pieceAt(text: string, start: number): string {
  const end = start + pieceSize
  const cutsThrough = text.codePointAt(end - 1)! > 0xffff
  return text.slice(start, cutsThrough ? end - 1 : end)
}

function checkSize(size: number): void {
  if (size > mostWaiting) throw new RangeError('The message is too large to be received.')
}

interface Unfinished {
  size: number
  pieces: Map<number, string>
}

/** Takes what arrives on a channel; `deliver` gets each message once it is complete. */
export function createReceiver(deliver: (value: unknown) => void): (data: unknown) => void {
  const incomplete = new Map<string, Unfinished>()
  let waiting = 0
  let announced: { left: number; size: number; slices: ArrayBuffer[] } | null = null

  function takeBytes(bytes: ArrayBuffer): void {
    if (!announced) {
      deliver(bytes)
      return
    }
    announced.left--
    announced.size += bytes.byteLength
    // the rest still has to be told from other messages
    if (announced.size > mostWaiting) announced.slices = []
    else announced.slices.push(bytes)
    if (announced.left > 0) return
    const { size, slices } = announced
    announced = null
    if (size <= mostWaiting) deliver(join(slices))
  }

  function takePiece(text: string): void {
    if (text.length > longestHead + pieceSize) return
    const [head, id, index, count] = /^([^,]*),(\d+),(\d+),/.exec(text) ?? []
    if (head === undefined || !isCount(Number(count)) || Number(index) >= Number(count)) return
    const message = incomplete.get(id!) ?? { size: 0, pieces: new Map<number, string>() }
    incomplete.set(id!, message)
    const { pieces } = message
    if (pieces.has(Number(index))) return
    pieces.set(Number(index), text.slice(head.length))
    message.size += text.length
    waiting += text.length
    if (pieces.size >= Number(count)) {
      drop(id!)
      const inOrder = [...pieces].sort(([a], [b]) => a - b)
      takeJson(inOrder.map(([, piece]) => piece).join(''))
    }
    while (incomplete.size > mostIncomplete || waiting > mostWaiting) drop(incomplete.keys().next().value!)
  }

  function drop(id: string): void {
    waiting -= incomplete.get(id)!.size
    incomplete.delete(id)
  }

  function takeJson(text: string): void {
    let value: unknown
    try {
      value = JSON.parse(text)
    } catch {
      return
    }
    deliver(value)
  }

  return data => {
    if (data instanceof ArrayBuffer) takeBytes(data)
    else if (typeof data !== 'string') return
    else if (data.startsWith(pieceMark)) takePiece(data.slice(1))
    else if (data.startsWith(slicesMark)) {
      const count = Number(data.slice(1))
      announced = isCount(count) ? { left: count, size: 0, slices: [] } : null
    } else takeJson(data)
  }
}

const isCount = (count: number) => Number.isInteger(count) && count >= 1 && count <= mostParts

function join(parts: ArrayBuffer[]): ArrayBuffer {
  const whole = new Uint8Array(parts.reduce((length, part) => length + part.byteLength, 0))
  let at = 0
  for (const part of parts) {
    whole.set(new Uint8Array(part), at)
    at += part.byteLength
  }
  return whole.buffer
}
