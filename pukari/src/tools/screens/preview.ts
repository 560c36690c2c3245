/** Shows coloured blobs where the game shows figures. */
import { own } from '../../core/lookup.ts'
import { SPECIES } from '../../data/species.ts'
import type { Figure } from '../../engine/characters/figure.ts'
import type { Creature } from '../../engine/creatures/creature.ts'
import type { Preview } from '../../ui/game.ts'

/**
 * Paints a creature or character as overlapping ellipses on one canvas, and makes thumbnails as
 * SVG data URLs from the same species colours. The canvas moves to the container attached last,
 * and showing or clearing a model repaints it from blank. The picture stands still, so the frame
 * methods do nothing.
 */
const hex = (colour: number) => `#${colour.toString(16).padStart(6, '0')}`

export class StandInPreview implements Preview {
  active: HTMLElement | null = null
  model: object | null = null
  spin = true
  readonly thumbs = new Map<string, string>()
  readonly #canvas = document.createElement('canvas')

  /**
   * Attach first, then show: `resize` sets the canvas size, which wipes it even if the size stays
   * the same.
   */
  attach(container: HTMLElement): void {
    this.active = container
    container.append(this.#canvas)
    this.resize()
  }

  detach(): void {
    this.#canvas.remove()
    this.active = null
    this.model = null
  }

  clearModel(): void {
    this.model = null
    this.#draw([])
  }

  /**
   * The result has only `id` and `play`, whatever its type says. An unknown id has no colours and
   * leaves the canvas blank.
   */
  showCreature(id: string): Creature {
    const figure = { id, play() {} } as unknown as Creature
    this.model = figure
    this.#draw(own(SPECIES, id)?.look.colors ?? [])
    return figure
  }

  showCharacter(): Figure {
    const figure = { hold() {}, play() {} } as unknown as Figure
    this.model = { character: figure }
    this.#draw([0x4f6fae, 0xf0c49a, 0xf0c49a])
    return figure
  }

  frame(): void {}

  update(_dt: number): void {}

  resize(): void {
    this.#canvas.width = this.#canvas.height = 300
  }

  thumbnail(id: string): string {
    // Colours that a species lacks fall back to 0, which is black.
    const [main = 0, accent = 0, belly = 0] = own(SPECIES, id)?.look.colors ?? []
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64"><path d="M14 30 16 10l13 12zM50 30 48 10 35 22z" fill="${hex(accent)}"/><ellipse cx="32" cy="39" rx="21" ry="20" fill="${hex(main)}"/><ellipse cx="32" cy="46" rx="12" ry="11" fill="${hex(belly)}"/><g fill="#241a2e"><circle cx="24" cy="35" r="3.6"/><circle cx="40" cy="35" r="3.6"/></g><g fill="#fff"><circle cx="25" cy="34" r="1.3"/><circle cx="41" cy="34" r="1.3"/></g></svg>`
    const url = `data:image/svg+xml,${encodeURIComponent(svg)}`
    this.thumbs.set(id, url)
    return url
  }

  #draw(colours: readonly number[]): void {
    const context = this.#canvas.getContext('2d')!
    context.clearRect(0, 0, 300, 300)
    colours.forEach((colour, i) => {
      context.fillStyle = hex(colour)
      context.beginPath()
      // Each colour sits lower and smaller: radii 82 by 78 at y 190, then 56 by 56 at 204, then 30
      // by 34 at 218. Four colours fit; a fifth would give negative radii, which the canvas
      // rejects with an error. The end angle of 7 exceeds a full turn (about 6.28), so the ellipse
      // closes.
      context.ellipse(150, 190 + 14 * i, 82 - 26 * i, 78 - 22 * i, 0, 0, 7)
      context.fill()
    })
  }
}
