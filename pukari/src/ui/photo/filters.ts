/** How a photo can be coloured. The same filter lies over the picture that is seen and in the one that is kept. */
export interface Filter {
  name: string
  /** As in a stylesheet. */
  css: string
}

export const FILTERS: readonly Filter[] = [
  { name: 'Natur', css: 'none' },
  { name: 'Warm', css: 'sepia(0.25) saturate(1.25) brightness(1.04)' },
  { name: 'Kühl', css: 'hue-rotate(-12deg) saturate(1.1) brightness(1.03)' },
  { name: 'Kräftig', css: 'saturate(1.6) contrast(1.08)' },
  { name: 'Schwarzweiß', css: 'grayscale(1) contrast(1.15)' },
  { name: 'Retro', css: 'sepia(0.6) contrast(0.92) brightness(1.05)' },
  { name: 'Traum', css: 'saturate(1.3) brightness(1.1) blur(0.6px)' },
]
