/** The one small renderer that shows figures in menus and draws the portraits of creatures. */
import { own } from '../core/lookup.ts'
import { SPECIES } from '../data/species.ts'
import type { Figure } from './characters/figure.ts'
import { createCharacter, type Look } from './characters.ts'
import { css } from './colour.ts'
import { type Creature, createCreature, displayScale } from './creatures.ts'
import { freeFigure } from './dispose.ts'
import { loadSpeciesModel, modelReady } from './models.ts'
import { MENU_SCALE, PortraitPainter } from './preview/portrait.ts'
import { aim, litScene, softShadow, stageCamera } from './preview/stage.ts'
// builds the adventurers among the people
import './nimbrel.ts'
import { THREE } from './three.ts'

/** CSS pixels: smaller viewports are drawn as if they were that large. */
const LEAST_SIZE = 64

export class Preview {
  readonly canvas = document.createElement('canvas')
  readonly renderer: THREE.WebGLRenderer
  readonly scene = litScene()
  readonly camera = stageCamera()
  /** Finished portraits by species. */
  readonly thumbs = new Map<string, string>()
  /** What it shows. */
  model: Creature | Figure | null = null
  /** The viewport that holds its canvas. */
  active: HTMLElement | null = null
  /** Whether the model sways. */
  spin = true

  readonly #portraits: PortraitPainter
  readonly #shadow = softShadow()
  #seconds = 0

  constructor() {
    this.renderer = new THREE.WebGLRenderer({ canvas: this.canvas, antialias: true, alpha: true })
    this.renderer.outputColorSpace = THREE.LinearSRGBColorSpace
    this.renderer.setPixelRatio(Math.min(2, globalThis.devicePixelRatio || 1))
    this.#portraits = new PortraitPainter(this.renderer)
    this.scene.add(this.#shadow)
  }

  /** Moves the canvas into a viewport, out of any other. */
  attach(container: HTMLElement): void {
    this.active = container
    container.append(this.canvas)
    this.resize()
  }

  detach(): void {
    if (this.canvas.parentElement === this.active) this.canvas.remove()
    this.active = null
    this.clearModel()
  }

  /** The style sheet stretches the canvas to its viewport. */
  resize(): void {
    if (!this.active) return
    const width = Math.max(LEAST_SIZE, this.active.clientWidth)
    const height = Math.max(LEAST_SIZE, this.active.clientHeight)
    this.renderer.setSize(width, height, false)
    this.camera.aspect = width / height
    this.camera.updateProjectionMatrix()
  }

  clearModel(): void {
    if (this.model) freeFigure(this.model)
    this.model = null
  }

  showCreature(id: string, { shiny = false }: { shiny?: boolean } = {}): Creature {
    const scale = displayScale(id, 'battle')
    const creature = this.#show(createCreature(id, { outline: true, shiny }), MENU_SCALE * scale)
    creature.root.scale.setScalar(MENU_SCALE * scale)
    this.frame(1.25 * MENU_SCALE * scale + 0.4, 0.55 * scale)
    return creature
  }

  showCharacter(look: Look): Figure {
    const figure = this.#show(createCharacter(look, { outline: true }), 0.55)
    this.frame(1, 0.85)
    return figure
  }

  /** Steps back until a figure of that height fits; `lookY` is the height that it looks at. */
  frame(height: number, lookY: number): void {
    aim(this.camera, height, lookY)
  }

  update(dt: number): void {
    if (!this.active || !this.model) return
    // its screen was closed without giving it back
    if (!this.canvas.isConnected) {
      this.active = null
      return
    }
    this.#seconds += dt
    if (this.spin) this.model.root.rotation.y = 0.6 * Math.sin(0.6 * this.#seconds) + 0.2
    this.model.update(dt)
    this.renderer.render(this.scene, this.camera)
  }

  /** Address of a species' portrait; a plain placeholder as long as its model is loading. */
  thumbnail(id: string): string {
    const known = this.thumbs.get(id)
    if (known) return known
    if (!modelReady(id)) {
      // whoever asks again later sees how it went
      loadSpeciesModel(id).catch(() => {})
      return placeholder(own(SPECIES, id)?.color)
    }
    const portrait = this.#portraits.paint(id)
    this.thumbs.set(id, portrait)
    return portrait
  }

  #show<T extends Creature | Figure>(figure: T, shadowRadius: number): T {
    this.clearModel()
    this.#shadow.scale.setScalar(shadowRadius)
    this.scene.add(figure.root)
    this.model = figure
    return figure
  }
}

function placeholder(colour = 0x9a8a7a): string {
  const disc = `<circle cx="32" cy="36" r="18" fill="${css(colour)}" opacity="0.55"/>`
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64">${disc}</svg>`
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}
