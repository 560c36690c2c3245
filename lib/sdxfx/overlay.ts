/** Shows a better copy of the game's picture over it, for as long as the device keeps up. */
import type { Candidate } from './contexts.ts'
import { createDrawing, type Drawing, drawCopy, isBlank, prepare } from './drawing.ts'
import { Place, set } from './place.ts'

/** For the app that has put the overlay into the page. */
export interface Status {
  /** Off for good, waiting for a picture, running, or aside for a while. */
  state: 'aus' | 'warte' | 'an' | 'pause'
  frames: number
  /** Pauses so far. */
  offs: number
  reason: string
  /** Time of the last frame. */
  _t: number
}

/** Milliseconds. */
const SMOOTH_FRAME = 16.7
const SLOW_FRAME = 22
const SLOW_STRETCH = 1200
const PAUSES = [20_000, 60_000, 180_000]
const LONGEST_STEP = 250
/** A game that asks for no frame for so long has stopped its loop. */
const REST = 300

const FIRST_FRAMES = 6
const MOST_BLANKS = 40
/** Of the window, that the game's picture must cover. */
const SMALLEST_SHARE = 0.4

/** The copy over the game's canvas, and whether it can be afforded. The game's own canvas is never touched. */
export class Overlay {
  readonly #status: Status
  readonly #candidates: WeakRef<Candidate>[]
  #source: Candidate | null = null
  #drawing: Drawing | null = null
  #place: Place | null = null
  #stopped = false
  #shown = false
  #last = 0
  #pace = SMOOTH_FRAME
  #slowSince = 0
  #retryAt = 0
  /** Copies since it was last hidden. */
  #copies = 0
  #blanks = 0
  /** The page's loop has run since somebody looked. */
  #runs = false
  #rest: ReturnType<typeof setTimeout> | undefined

  constructor(status: Status, candidates: WeakRef<Candidate>[]) {
    this.#status = status
    this.#candidates = candidates
  }

  pass(time: number): void {
    if (this.#stopped) return
    this.#runs = true
    this.#status._t = time
    if (!this.#affordable(time) || !this.#findSource()) return
    try {
      this.#draw()
    } catch (error) {
      this.#kill(`Zeichnen: ${messageOf(error)}`)
    }
  }

  #affordable(time: number): boolean {
    const status = this.#status
    const delta = this.#last ? time - this.#last : SMOOTH_FRAME
    this.#last = time
    if (delta > 0 && delta < LONGEST_STEP) this.#pace += 0.08 * (delta - this.#pace)
    if (status.state === 'an') {
      if (this.#pace <= SLOW_FRAME) this.#slowSince = 0
      else if (!this.#slowSince) this.#slowSince = time
      else if (time - this.#slowSince > SLOW_STRETCH) {
        this.#pause(time)
        return false
      }
    }
    if (status.state === 'pause') {
      if (time < this.#retryAt) return false
      status.state = 'warte'
      this.#pace = SMOOTH_FRAME
      this.#slowSince = 0
    }
    return true
  }

  #findSource(): boolean {
    const status = this.#status
    // a canvas that was removed or hidden has no width
    if (!this.#source?.canvas.clientWidth) {
      this.#hide()
      this.#source = this.#pick()
      if (!this.#source) return false
      try {
        this.#drawing ??= this.#build()
        this.#place = new Place(this.#drawing.canvas, this.#source.canvas)
      } catch (error) {
        this.#kill(`Aufbau: ${messageOf(error)}`)
        return false
      }
    }
    if (status.state === 'warte') {
      status.state = 'an'
      this.#blanks = 0
    }
    return true
  }

  /** The largest picture, or of equal ones the newest. */
  #pick(): Candidate | null {
    let best: Candidate | null = null
    let most = SMALLEST_SHARE * Math.max(1, innerWidth * innerHeight)
    for (const candidate of this.#candidates.map(known => known.deref())) {
      if (!candidate?.canvas.isConnected) continue
      const { clientWidth, clientHeight, width } = candidate.canvas
      const area = clientWidth * clientHeight
      if (width <= 64 || area < most) continue
      best = candidate
      most = area
    }
    return best
  }

  #build(): Drawing {
    const drawing = createDrawing()
    const { canvas } = drawing
    // phones take the contexts of pages in the background
    canvas.addEventListener('webglcontextlost', event => {
      event.preventDefault()
      this.#hide()
    })
    canvas.addEventListener('webglcontextrestored', () => {
      if (this.#stopped) return
      try {
        prepare(drawing)
      } catch (error) {
        this.#kill(`Aufbau: ${messageOf(error)}`)
      }
    })
    return drawing
  }

  #draw(): void {
    const [source, drawing, place] = [this.#source!, this.#drawing!, this.#place!]
    if (source.gl.isContextLost() || drawing.gl.isContextLost() || !place.isPlain()) {
      this.#hide()
      return
    }
    if (this.#shown) place.follow()
    // a picture that was shown once can't be read again
    if (!source.changed) return
    source.changed = false
    drawCopy(drawing, source.canvas)
    this.#status.frames++
    if (this.#shown || ++this.#copies < FIRST_FRAMES) return
    if (!isBlank(drawing)) this.#show()
    // a long loading screen draws nothing, which says nothing about the game
    else if (source.drawn && ++this.#blanks >= MOST_BLANKS) {
      this.#kill('Bild leer (Spiel zeichnet außerhalb des Bildtakts)')
    }
  }

  #pause(time: number): void {
    const status = this.#status
    status.offs++
    this.#hide()
    const wait = PAUSES[status.offs - 1]
    if (wait === undefined) {
      this.#kill('zu langsam')
      return
    }
    status.state = 'pause'
    status.reason = 'zu langsam'
    this.#retryAt = time + wait
  }

  #kill(reason: string): void {
    this.#hide()
    this.#stopped = true
    Object.assign(this.#status, { state: 'aus', reason })
    this.#drawing?.canvas.remove()
    this.#drawing = null
    this.#source = null
    this.#place = null
  }

  #show(): void {
    this.#shown = true
    set(this.#drawing!.canvas, 'opacity', '1')
    this.#place!.follow()
    this.#awaitRest()
  }

  #hide(): void {
    this.#copies = 0
    if (!this.#shown) return
    this.#shown = false
    set(this.#drawing!.canvas, 'opacity', '0')
    this.#place!.hide()
  }

  /** A game that stands still may change its page without asking for a frame, and the copy would cover that. */
  #awaitRest(): void {
    this.#runs = false
    clearTimeout(this.#rest)
    this.#rest = setTimeout(() => {
      if (!this.#shown) return
      if (this.#runs) this.#awaitRest()
      else this.#hide()
    }, REST)
  }
}

const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error))
