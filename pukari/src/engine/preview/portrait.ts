/** Draws a creature's portrait away from the canvas, so that what is on show there stays undisturbed. */
import { SPECIES, type SpeciesId } from '../../data/species.ts'
import { type Creature, createCreature } from '../creatures.ts'
import { freeFigure } from '../dispose.ts'
import { THREE } from '../three.ts'
import { outlineOf, roomFor, standBack } from './framing.ts'
import { litScene, stageCamera } from './stage.ts'

/** CSS pixels. */
const SIZE = 128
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
  readonly #paper: CanvasRenderingContext2D

  constructor(renderer: THREE.WebGLRenderer) {
    const size = Math.round(SIZE * renderer.getPixelRatio())
    this.#renderer = renderer
    this.#target = new THREE.WebGLRenderTarget(size, size, { samples: 4 })
    this.#pixels = new Uint8Array(size * size * 4)
    const canvas = document.createElement('canvas')
    canvas.width = canvas.height = size
    this.#paper = canvas.getContext('2d')!
  }

  /** A PNG as a data address. Large and small creatures fill their pictures alike. */
  paint(speciesId: string): string {
    const creature = createCreature(speciesId, { outline: true, portrait: true })
    creature.root.rotation.y = TURN
    this.#scene.add(creature.root)
    // takes its pose at rest
    creature.update(0.01)
    standBack(this.#camera, roomFor(this.#camera, outlineOf(creature)))
    this.#renderer.setRenderTarget(this.#target)
    this.#renderer.clear()
    this.#renderer.render(this.#scene, this.#camera)
    this.#renderer.setRenderTarget(null)
    const { plan } = SPECIES[speciesId as SpeciesId].look
    if (this.#kept.has(plan)) freeFigure(creature)
    else this.#kept.set(plan, creature)
    creature.root.removeFromParent()
    return this.#develop()
  }

  #develop(): string {
    const { width } = this.#target
    const pixels = this.#pixels
    this.#renderer.readRenderTargetPixels(this.#target, 0, 0, width, width, pixels)
    const picture = this.#paper.createImageData(width, width)
    for (let y = 0; y < width; y++) {
      for (let x = 0; x < width; x++) {
        // the first row is the lowest one
        const from = 4 * ((width - 1 - y) * width + x)
        const alpha = pixels[from + 3]!
        if (alpha === 0) continue
        const to = 4 * (y * width + x)
        // soft edges are mixed with the black of the empty picture
        for (let i = 0; i < 3; i++) picture.data[to + i] = (pixels[from + i]! * 255) / alpha
        picture.data[to + 3] = alpha
      }
    }
    this.#paper.putImageData(picture, 0, 0)
    return this.#paper.canvas.toDataURL()
  }
}
