/** Draws a creature's portrait away from the canvas, so that what is on show there stays undisturbed. */
import { SPECIES, type SpeciesId } from '../../data/species.ts'
import { type Creature, createCreature, displayScale } from '../creatures.ts'
import { freeFigure } from '../dispose.ts'
import { THREE } from '../three.ts'
import { aim, litScene, stageCamera } from './stage.ts'

/** CSS pixels. */
const SIZE = 128
/** Room around the creature, as a share of the picture. */
const MARGIN = 0.05
/** The picture is cut out of a larger one, in which wings and flames find room too. */
const DRAFT = 1.8
/** Below this a pixel belongs to a faint glow around the creature. */
const FAINT = 60
/** Creatures are shown smaller in menus than on the battle stage. */
export const MENU_SCALE = 0.62
/** Radians to its left. */
const TURN = 0.45

export class PortraitPainter {
  readonly #renderer: THREE.WebGLRenderer
  readonly #scene = litScene()
  readonly #camera = stageCamera()
  /** One creature of each plan stays, or its shader would be built anew for every portrait. */
  readonly #kept = new Map<string, Creature>()
  readonly #target: THREE.WebGLRenderTarget
  readonly #pixels: Uint8Array
  readonly #draft: CanvasRenderingContext2D
  readonly #paper: CanvasRenderingContext2D

  constructor(renderer: THREE.WebGLRenderer) {
    const size = Math.round(SIZE * renderer.getPixelRatio())
    const drawn = Math.round(DRAFT * size)
    this.#renderer = renderer
    this.#target = new THREE.WebGLRenderTarget(drawn, drawn, { samples: 4 })
    this.#pixels = new Uint8Array(drawn * drawn * 4)
    this.#draft = paperOf(drawn)
    this.#paper = paperOf(size)
  }

  /** A PNG as a data address. */
  paint(speciesId: string): string {
    const creature = createCreature(speciesId, { outline: true })
    const scale = displayScale(speciesId, 'battle')
    creature.root.scale.setScalar(MENU_SCALE * scale)
    creature.root.rotation.y = TURN
    this.#scene.add(creature.root)
    aim(this.#camera, MENU_SCALE * scale + 0.35, 0.55 * scale)
    // takes its pose at rest
    creature.update(0.01)
    this.#renderer.setRenderTarget(this.#target)
    this.#renderer.clear()
    this.#renderer.render(this.#scene, this.#camera)
    this.#renderer.setRenderTarget(null)
    const { plan } = SPECIES[speciesId as SpeciesId].look
    if (this.#kept.has(plan)) freeFigure(creature)
    else this.#kept.set(plan, creature)
    creature.root.removeFromParent()
    return this.#cutOut()
  }

  /** Large and small creatures fill their pictures alike. */
  #cutOut(): string {
    const { width } = this.#target
    const pixels = this.#pixels
    this.#renderer.readRenderTargetPixels(this.#target, 0, 0, width, width, pixels)
    const draft = this.#draft.createImageData(width, width)
    let [left, right, top, bottom] = [width, 0, width, 0]
    for (let y = 0; y < width; y++) {
      for (let x = 0; x < width; x++) {
        // the first row is the lowest one
        const from = 4 * ((width - 1 - y) * width + x)
        const alpha = pixels[from + 3]!
        if (alpha === 0) continue
        const to = 4 * (y * width + x)
        // soft edges are mixed with the black of the empty picture
        for (let i = 0; i < 3; i++) draft.data[to + i] = (pixels[from + i]! * 255) / alpha
        draft.data[to + 3] = alpha
        if (alpha < FAINT) continue
        left = Math.min(left, x)
        right = Math.max(right, x + 1)
        top = Math.min(top, y)
        bottom = y + 1
      }
    }
    this.#draft.putImageData(draft, 0, 0)

    const { canvas } = this.#paper
    const side = Math.max(right - left, bottom - top, 1) * (1 + 2 * MARGIN)
    const [x, y] = [(left + right - side) / 2, (top + bottom - side) / 2]
    this.#paper.clearRect(0, 0, canvas.width, canvas.width)
    this.#paper.drawImage(this.#draft.canvas, x, y, side, side, 0, 0, canvas.width, canvas.width)
    return canvas.toDataURL()
  }
}

function paperOf(size: number): CanvasRenderingContext2D {
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = size
  return canvas.getContext('2d')!
}
