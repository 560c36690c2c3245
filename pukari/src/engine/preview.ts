/** The one small renderer that shows figures in menus and draws the portraits of creatures. */
import { own } from '../core/lookup.ts'
import { SPECIES } from '../data/species.ts'
import type { Figure } from './characters/figure.ts'
import { createCharacter, type Look } from './characters.ts'
import { css } from './colour.ts'
import { type Creature, createCreature, displayScale } from './creatures.ts'
import { freeFigure } from './dispose.ts'
import { modelReady, sendForCreature } from './models.ts'
import { sendForPerson } from './nimbrel.ts'
import { NO_ROOM, outlineOf, type Room, roomFor, roomForBoth, standBack } from './preview/framing.ts'
import { PortraitPainter } from './preview/portrait.ts'
import { aim, litScene, softShadow, stageCamera } from './preview/stage.ts'
import { THREE } from './three.ts'

/** CSS pixels: smaller viewports are drawn as if they were that large. */
const LEAST_SIZE = 64
/** Creatures are shown smaller in menus than on the battle stage. */
const MENU_SCALE = 0.62
/** How a model sways, in radians. */
const SWAY = { middle: 0.2, reach: 0.6 }
/** How often the camera looks at a creature before it is shown, and the seconds between. */
const GLANCES = { count: 8, apart: 0.37 }
/** How far above its shadow a hovering creature is shown, so that both fit closely into the view. */
const HOVER = 0.1
/** Share of the way per second by which the camera comes near again after a leap. */
const RETURN = 4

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
  /** What the shown creature takes at rest, and what the camera gives it now; null for people. */
  #room: { rest: Room; given: Room } | null = null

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
    this.#measure()
  }

  clearModel(): void {
    if (this.model) freeFigure(this.model)
    this.model = null
    this.#room = null
  }

  showCreature(id: string, { shiny = false }: { shiny?: boolean } = {}): Creature {
    const scale = displayScale(id, 'battle')
    sendForCreature(id, 'now')
    const creature = this.#show(createCreature(id, { outline: true, shiny }), MENU_SCALE * scale)
    creature.root.scale.setScalar(MENU_SCALE * scale)
    this.#room = { rest: NO_ROOM, given: NO_ROOM }
    void this.#meet(creature)
    return creature
  }

  /** Looking at it takes seconds of its life: they pass before those who wait for it tell it what to do. */
  async #meet(creature: Creature): Promise<void> {
    await creature.ready
    if (this.model === creature) this.#measure()
  }

  showCharacter(look: Look): Figure {
    sendForPerson(look, 'now')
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
    if (this.spin) this.model.root.rotation.y = SWAY.middle + SWAY.reach * Math.sin(0.6 * this.#seconds)
    this.model.update(dt)
    this.#follow(dt)
    this.renderer.render(this.scene, this.camera)
  }

  /** Address of a species' portrait; a plain placeholder as long as its model is loading. */
  thumbnail(id: string): string {
    const known = this.thumbs.get(id)
    if (known) return known
    if (!modelReady(id)) {
      // whoever asks again later sees how it went
      sendForCreature(id, 'now')
      return placeholder(own(SPECIES, id)?.color)
    }
    const portrait = this.#portraits.paint(id)
    this.thumbs.set(id, portrait)
    return portrait
  }

  /** Looks at a creature from all the sides and in all the poses that it will show at rest. */
  #measure(): void {
    const { camera, model } = this
    // its model is still loading
    if (!this.#room || !model || outlineOf(model).length === 0) return
    const outlines: THREE.Vector3[][] = []
    model.root.rotation.y = 0
    for (let i = 0; i < GLANCES.count; i++) {
      model.update(GLANCES.apart)
      outlines.push(outlineOf(model))
    }
    const points = outlines.flat()
    const lowest = points.reduce((least, { y }) => Math.min(least, y), Infinity)
    const { position, scale } = this.#shadow
    position.y = Math.max(0, lowest - HOVER)
    // its rim is too faint to be missed
    const shadow = new THREE.Vector3(0, position.y, 0.6 * scale.x)
    let rest = roomFor(camera, [shadow])
    for (const side of [-1, -0.5, 0, 0.5, 1]) {
      rest = roomForBoth(rest, roomFor(camera, points, SWAY.middle + side * SWAY.reach))
    }
    this.#room = { rest, given: rest }
  }

  /** Steps back at once when a creature leaps, and comes near again slowly. */
  #follow(dt: number): void {
    if (!this.#room || !this.model) return
    if (this.#room.rest === NO_ROOM) this.#measure()
    const { rest, given } = this.#room
    if (rest === NO_ROOM) return
    const isActing = 'action' in this.model && this.model.action !== null
    const needed = isActing ? roomForBoth(rest, roomFor(this.camera, outlineOf(this.model))) : rest
    const share = Math.min(1, RETURN * dt)
    const nearer = given.map((reach, i) => reach + (needed[i]! - reach) * share) as unknown as Room
    this.#room.given = roomForBoth(needed, nearer)
    standBack(this.camera, this.#room.given)
  }

  #show<T extends Creature | Figure>(figure: T, shadowRadius: number): T {
    this.clearModel()
    this.#shadow.scale.setScalar(shadowRadius)
    this.#shadow.position.y = 0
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
