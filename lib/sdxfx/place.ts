/**
 * Lays the copy over the game's picture: above the picture, below whatever else the game shows there, and without
 * moving anything on the page.
 */

/** Games blend, blur and pixelate their picture with these: a copy would stand out. */
const PLAIN = [
  ['visibility', 'visible'],
  ['opacity', '1'],
  ['filter', 'none'],
  ['mix-blend-mode', 'normal'],
  ['clip-path', 'none'],
  ['image-rendering', 'auto'],
] as const

/** Games also shake and turn it. */
const LOOK = [
  'transform',
  'transform-origin',
  'translate',
  'rotate',
  'scale',
  'border-radius',
  'object-fit',
  'object-position',
  'z-index',
  'will-change',
  'isolation',
]

const BOX = [
  'width',
  'height',
  'box-sizing',
  'border-width',
  'padding',
  'order',
  'grid-row-start',
  'grid-row-end',
  'grid-column-start',
  'grid-column-end',
]

/** CSS pixels by which things may move when the browser adds up fractions. */
const ROUNDING = 0.1

export class Place {
  readonly #copy: HTMLCanvasElement
  readonly #source: HTMLCanvasElement
  /** Follows every change by itself. */
  readonly #style: CSSStyleDeclaration
  #look = ''
  #box = ''

  constructor(copy: HTMLCanvasElement, source: HTMLCanvasElement) {
    this.#copy = copy
    this.#source = source
    this.#style = getComputedStyle(source)
  }

  /** Whether the picture is seen just as the game has drawn it. */
  isPlain(): boolean {
    return (
      this.#source.clientWidth > 0 &&
      PLAIN.every(([name, value]) => this.#style.getPropertyValue(name) === value)
    )
  }

  /** To be called every frame in which the copy is shown. Throws where the page has no room for it. */
  follow(): void {
    const [copy, source] = [this.#copy, this.#source]
    const look = this.#read(LOOK)
    if (look !== this.#look) this.#take(LOOK)
    this.#look = look
    const box = this.#read(['display', 'position', ...BOX])
    const { x, y } = this.#distance()
    if (box === this.#box && x === 0 && y === 0 && source.nextSibling === copy) return
    this.#box = box
    this.#lay()
  }

  hide(): void {
    set(this.#copy, 'display', 'none')
    this.#box = ''
  }

  #read(names: readonly string[]): string {
    return names.map(name => this.#style.getPropertyValue(name)).join('|')
  }

  #take(names: readonly string[]): void {
    for (const name of names) set(this.#copy, name, this.#style.getPropertyValue(name))
  }

  /** What the copy is still away from the picture. */
  #distance(): { x: number; y: number } {
    const [copy, source] = [this.#copy, this.#source]
    return { x: source.offsetLeft - copy.offsetLeft, y: source.offsetTop - copy.offsetTop }
  }

  #lay(): void {
    const [copy, source] = [this.#copy, this.#source]
    set(copy, 'display', 'none')
    if (source.nextSibling !== copy) source.after(copy)
    const before = this.#surroundings()
    this.#take(BOX)
    const { position, display } = this.#style
    const move = position === 'static' ? this.#inFlow() : this.#free()
    set(copy, 'position', /static|fixed/.test(position) ? position : 'absolute')
    set(copy, 'display', display.startsWith('inline') ? 'inline' : 'block')
    move(0, 0)
    const way = this.#distance()
    move(way.x, way.y)
    const { x, y } = this.#distance()
    const moved = this.#surroundings().some((value, at) => Math.abs(value - before[at]!) > ROUNDING)
    if (x || y || moved) throw new Error('Die Seite hat keinen Platz dafür')
  }

  #free(): (x: number, y: number) => void {
    set(this.#copy, 'margin', '0')
    return (x, y) => {
      set(this.#copy, 'left', `${x}px`)
      set(this.#copy, 'top', `${y}px`)
    }
  }

  /**
   * What has a position lies above all that has none. Over a picture without one, the copy therefore stands in the
   * page like the picture, and its margins take back the room that it needs.
   */
  #inFlow(): (x: number, y: number) => void {
    const gap = gapIn(this.#source.parentElement)
    const width = this.#outer('width', 'left', 'right') + gap.x
    const height = this.#outer('height', 'top', 'bottom') + gap.y
    return (x, y) => set(this.#copy, 'margin', `${y}px ${-width - x}px ${-height - y}px ${x}px`)
  }

  /** With fractions, which no other way of asking has. */
  #outer(size: string, ...sides: string[]): number {
    const names = sides.flatMap(side => [`padding-${side}`, `border-${side}-width`])
    const around = this.#style.boxSizing === 'border-box' ? [] : names
    return [size, ...around].reduce((sum, name) => sum + pixels(this.#style.getPropertyValue(name)), 0)
  }

  /** Where everything lies that the copy could push aside. */
  #surroundings(): number[] {
    const { parentElement } = this.#source
    return [this.#source, this.#copy.nextElementSibling, parentElement].flatMap(element => {
      if (!element) return []
      const { left, top, width, height } = element.getBoundingClientRect()
      return [left, top, width, height]
    })
  }
}

const pixels = (value: string): number => Number.parseFloat(value) || 0

/** A row of boxes leaves some room before each next one. */
function gapIn(box: Element | null): { x: number; y: number } {
  const style = box && getComputedStyle(box)
  if (!style?.display.endsWith('flex')) return { x: 0, y: 0 }
  return style.flexDirection.startsWith('column')
    ? { x: 0, y: pixels(style.rowGap) }
    : { x: pixels(style.columnGap), y: 0 }
}

/** Stronger than all that the page says about its canvases. */
export function set({ style }: HTMLElement, name: string, value: string): void {
  style.setProperty(name, value, 'important')
}
