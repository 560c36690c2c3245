/** How a photo can be coloured. The same filter lies over the picture that is seen and in the one that is kept. */
export interface Filter {
  name: string
  /** As in a stylesheet. */
  css: string
  /** The same in numbers: the shares of the old red, green and blue in each of the new ones, and what is added. */
  mix: readonly (readonly [red: number, green: number, blue: number, more: number])[]
}

// biome-ignore format: a table reads best with one filter a line
export const FILTERS: readonly Filter[] = [
  { name: 'Natur', css: 'none', mix: [] },
  { name: 'Warm', css: 'sepia(0.25) saturate(1.25) brightness(1.04)', mix: [[1.04, 0.07, 0.04, 0], [0.05, 1.01, 0.03, 0], [0.02, -0.01, 0.99, 0]] },
  { name: 'Kühl', css: 'hue-rotate(-12deg) saturate(1.1) brightness(1.03)', mix: [[1.14, 0.11, -0.22, 0], [-0.05, 1.02, 0.06, 0], [0.17, -0.22, 1.09, 0]] },
  { name: 'Kräftig', css: 'saturate(1.6) contrast(1.08)', mix: [[1.59, -0.46, -0.05, -10], [-0.14, 1.26, -0.05, -10], [-0.14, -0.46, 1.68, -10]] },
  { name: 'Schwarzweiß', css: 'grayscale(1) contrast(1.15)', mix: [[0.24, 0.82, 0.08, -19], [0.24, 0.82, 0.08, -19], [0.24, 0.82, 0.08, -19]] },
  { name: 'Retro', css: 'sepia(0.6) contrast(0.92) brightness(1.05)', mix: [[0.61, 0.45, 0.11, 11], [0.2, 0.78, 0.1, 11], [0.16, 0.31, 0.46, 11]] },
  { name: 'Traum', css: 'saturate(1.3) brightness(1.1) blur(0.6px)', mix: [[1.36, -0.24, -0.02, 0], [-0.07, 1.19, -0.02, 0], [-0.07, -0.24, 1.41, 0]] },
]

/** For browsers that draw without filters, as on iPhones. */
export function tint(pen: CanvasRenderingContext2D, filter: string): void {
  const mix = FILTERS.find(({ css }) => css === filter)?.mix ?? []
  if (mix.length === 0) return
  const picture = pen.getImageData(0, 0, pen.canvas.width, pen.canvas.height)
  const { data } = picture
  for (let at = 0; at < data.length; at += 4) {
    const [r, g, b] = [data[at]!, data[at + 1]!, data[at + 2]!]
    mix.forEach(([red, green, blue, more], i) => {
      data[at + i] = red * r + green * g + blue * b + more
    })
  }
  pen.putImageData(picture, 0, 0)
}
