/** The signs on rune stones and their murals, drawn into the middle of a clue of 128 × 128 pixels. */
type Pen = CanvasRenderingContext2D

const MIDDLE = 64
const R = 34

const COLOURS = ['#f0a030', '#3a7fd0', '#4fb86a', '#c58af0'] as const

const DRAW: readonly ((pen: Pen) => void)[] = [sun, wave, leaf, star]

/** `symbol` is the puzzle's number for it. */
export function drawSymbol(pen: Pen, symbol: number): void {
  pen.save()
  pen.fillStyle = COLOURS[symbol]!
  pen.strokeStyle = COLOURS[symbol]!
  pen.lineWidth = 8
  pen.lineCap = 'round'
  pen.lineJoin = 'round'
  DRAW[symbol]!(pen)
  pen.restore()
}

function sun(pen: Pen): void {
  pen.beginPath()
  pen.arc(MIDDLE, MIDDLE, 0.45 * R, 0, 2 * Math.PI)
  pen.fill()
  pen.stroke()
  pen.beginPath()
  for (let k = 0; k < 8; k++) {
    const [cos, sin] = [Math.cos((k * Math.PI) / 4), Math.sin((k * Math.PI) / 4)]
    pen.moveTo(MIDDLE + 0.6 * R * cos, MIDDLE + 0.6 * R * sin)
    pen.lineTo(MIDDLE + R * cos, MIDDLE + R * sin)
  }
  pen.stroke()
}

function wave(pen: Pen): void {
  pen.beginPath()
  for (const y of [56, 74]) {
    pen.moveTo(MIDDLE - R, y)
    for (let s = 0; s <= 8; s++) pen.lineTo(MIDDLE - R + (s * R) / 4, y + 8 * Math.sin(1.6 * s))
  }
  pen.stroke()
}

function leaf(pen: Pen): void {
  pen.beginPath()
  pen.ellipse(MIDDLE, MIDDLE, 0.5 * R, 0.9 * R, 0.6, 0, 2 * Math.PI)
  pen.fill()
  pen.beginPath()
  pen.moveTo(MIDDLE - 0.5 * R, MIDDLE + 0.6 * R)
  pen.lineTo(MIDDLE + 0.45 * R, MIDDLE - 0.6 * R)
  pen.strokeStyle = '#ffffff'
  pen.lineWidth = 4
  pen.stroke()
}

function star(pen: Pen): void {
  pen.beginPath()
  for (let k = 0; k < 10; k++) {
    const r = k % 2 ? 0.42 * R : R
    const angle = (k * Math.PI) / 5
    pen.lineTo(MIDDLE + r * Math.sin(angle), MIDDLE - r * Math.cos(angle))
  }
  pen.closePath()
  pen.fill()
}
