/** Colours as 0xRRGGBB, moved about in hue, saturation and lightness. */

/** The hue goes round from 0 to 1; saturation and lightness end there. */
export function shiftColor(color: number, hue: number, saturation: number, lightness: number): number {
  const [h, s, l] = toHsl(color)
  return fromHsl((((h + hue) % 1) + 1) % 1, clamp(s + saturation), clamp(l + lightness))
}

const clamp = (value: number) => Math.min(1, Math.max(0, value))

function toHsl(color: number): [h: number, s: number, l: number] {
  const r = ((color >> 16) & 255) / 255
  const g = ((color >> 8) & 255) / 255
  const b = (color & 255) / 255
  const max = Math.max(r, g, b)
  const range = max - Math.min(r, g, b)
  const l = max - range / 2
  if (range === 0) return [0, 0, l]
  const sixth = max === r ? (g - b) / range + 6 : max === g ? (b - r) / range + 2 : (r - g) / range + 4
  return [(sixth / 6) % 1, range / (1 - Math.abs(2 * l - 1)), l]
}

function fromHsl(h: number, s: number, l: number): number {
  const channel = (offset: number) => {
    const k = (offset + h * 12) % 12
    return Math.round(255 * (l - s * Math.min(l, 1 - l) * Math.max(-1, Math.min(k - 3, 9 - k, 1))))
  }
  return (channel(0) << 16) | (channel(8) << 8) | channel(4)
}
