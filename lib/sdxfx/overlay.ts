/** A canvas of its own that shows a better copy of the game's picture, for as long as the device keeps up. */
import type { Candidate, Marked } from './contexts.ts'
import { FRAGMENT, VERTEX } from './shader.ts'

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

const FIRST_FRAMES = 6
const MOST_BLANKS = 40
const PLACE_EVERY = 20
/** Of the window, that the game's picture must cover. */
const SMALLEST_SHARE = 0.4

interface Drawing {
  canvas: Marked
  gl: WebGLRenderingContext
  texel: WebGLUniformLocation | null
}

/** The copy over the game's canvas, and whether it can be afforded. */
export class Overlay {
  readonly #status: Status
  readonly #candidates: Candidate[]
  #source: Candidate | null = null
  #drawing: Drawing | null = null
  #stopped = false
  #shown = false
  #last = 0
  #pace = SMOOTH_FRAME
  #slowSince = 0
  #retryAt = 0
  #blanks = 0
  #passes = 0
  #size = ''
  /** The source's own opacity, while the copy stands in for it. */
  #opacity: string | null = null

  constructor(status: Status, candidates: Candidate[]) {
    this.#status = status
    this.#candidates = candidates
  }

  pass(time: number): void {
    if (this.#stopped) return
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
    if (!this.#source?.canvas.isConnected) {
      this.#show(false)
      this.#source = this.#pick()
      if (!this.#source) return false
      try {
        this.#drawing ??= build()
        this.#place(true)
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
    for (let i = this.#candidates.length - 1; i >= 0; i--) {
      const candidate = this.#candidates[i]!
      const { canvas } = candidate
      if (!canvas.isConnected) {
        this.#candidates.splice(i, 1)
        continue
      }
      const area = canvas.clientWidth * canvas.clientHeight
      if (canvas.width <= 64 || area < most || (best && area === most)) continue
      best = candidate
      most = area
    }
    return best
  }

  #draw(): void {
    const { canvas: source, drawn } = this.#source!
    const { canvas, gl } = this.#drawing!
    const size = `${source.clientWidth}x${source.clientHeight}`
    const resized = canvas.width !== source.width || canvas.height !== source.height
    if (resized || ++this.#passes % PLACE_EVERY === 0 || size !== this.#size) this.#place(resized)
    this.#size = size

    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, source)
    gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4)
    this.#status.frames++
    if (this.#shown || this.#status.frames < FIRST_FRAMES) return
    if (!isBlank(gl)) this.#show(true)
    // a long loading screen draws nothing, which says nothing about the game
    else if (drawn && ++this.#blanks >= MOST_BLANKS) {
      this.#kill('Bild leer (Spiel zeichnet außerhalb des Bildtakts)')
    }
  }

  /** Exactly over the source, but below whatever the game lays over it. */
  #place(force: boolean): void {
    const { canvas: source } = this.#source!
    const { canvas, gl, texel } = this.#drawing!
    const parent = source.parentNode!
    const style = getComputedStyle(source)
    const still = style.position === 'static'
    if (still) {
      // as the first of all, it covers none of those that come after the canvas
      if (parent.firstChild !== canvas) parent.insertBefore(canvas, parent.firstChild)
    } else if (source.nextSibling !== canvas) parent.insertBefore(canvas, source.nextSibling)

    const fixed = style.position === 'fixed'
    const box = source.getBoundingClientRect()
    Object.assign(canvas.style, {
      position: fixed ? 'fixed' : 'absolute',
      left: `${fixed ? box.left : source.offsetLeft}px`,
      top: `${fixed ? box.top : source.offsetTop}px`,
      width: `${source.clientWidth}px`,
      height: `${source.clientHeight}px`,
      zIndex: /^-?\d+$/.test(style.zIndex) ? style.zIndex : still ? '0' : 'auto',
      transform: style.transform,
      transformOrigin: style.transformOrigin,
      borderRadius: style.borderRadius,
    })
    if (!force && canvas.width === source.width && canvas.height === source.height) return
    canvas.width = source.width
    canvas.height = source.height
    gl.viewport(0, 0, canvas.width, canvas.height)
    gl.uniform2f(texel, 1 / canvas.width, 1 / canvas.height)
  }

  #pause(time: number): void {
    const status = this.#status
    status.offs++
    this.#show(false)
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
    this.#show(false)
    this.#stopped = true
    Object.assign(this.#status, { state: 'aus', reason })
    this.#drawing?.canvas.remove()
    this.#drawing = null
    this.#source = null
  }

  #show(on: boolean): void {
    this.#shown = on
    if (this.#drawing) this.#drawing.canvas.style.opacity = on ? '1' : '0'
    const source = this.#source
    if (!source?.seeThrough) return
    // two see-through pictures over each other would be denser than one
    if (on && this.#opacity === null) {
      this.#opacity = source.canvas.style.opacity
      source.canvas.style.opacity = '0'
    } else if (!on && this.#opacity !== null) {
      source.canvas.style.opacity = this.#opacity
      this.#opacity = null
    }
  }
}

const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error))

function build(): Drawing {
  const canvas: Marked = document.createElement('canvas')
  canvas.__sdxFxOv = true
  canvas.setAttribute('aria-hidden', 'true')
  canvas.style.pointerEvents = 'none'
  canvas.style.opacity = '0'
  const gl = canvas.getContext('webgl', { antialias: false, depth: false, preserveDrawingBuffer: false })
  if (!gl) throw new Error('WebGL')
  const program = gl.createProgram()
  gl.attachShader(program, shader(gl, gl.VERTEX_SHADER, VERTEX))
  gl.attachShader(program, shader(gl, gl.FRAGMENT_SHADER, FRAGMENT))
  gl.linkProgram(program)
  if (!gl.getProgramParameter(program, gl.LINK_STATUS)) throw new Error(gl.getProgramInfoLog(program) ?? '')
  gl.useProgram(program)

  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 1, -1, -1, 1, 1, 1]), gl.STATIC_DRAW)
  const corner = gl.getAttribLocation(program, 'corner')
  gl.enableVertexAttribArray(corner)
  gl.vertexAttribPointer(corner, 2, gl.FLOAT, false, 0, 0)

  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture())
  for (const [name, value] of [
    [gl.TEXTURE_MIN_FILTER, gl.LINEAR],
    [gl.TEXTURE_MAG_FILTER, gl.LINEAR],
    [gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE],
    [gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE],
  ] as const) {
    gl.texParameteri(gl.TEXTURE_2D, name, value)
  }
  gl.pixelStorei(gl.UNPACK_PREMULTIPLY_ALPHA_WEBGL, true)
  gl.uniform1i(gl.getUniformLocation(program, 'picture'), 0)
  return { canvas, gl, texel: gl.getUniformLocation(program, 'texel') }
}

function shader(gl: WebGLRenderingContext, type: number, source: string): WebGLShader {
  const made = gl.createShader(type)!
  gl.shaderSource(made, source)
  gl.compileShader(made)
  if (!gl.getShaderParameter(made, gl.COMPILE_STATUS)) throw new Error(gl.getShaderInfoLog(made) ?? '')
  return made
}

/** Looks at 25 points: a game that draws outside the frame clock leaves nothing to copy. */
function isBlank(gl: WebGLRenderingContext): boolean {
  const pixel = new Uint8Array(4)
  for (let row = 1; row <= 5; row++) {
    for (let column = 1; column <= 5; column++) {
      const x = Math.trunc((column * gl.drawingBufferWidth) / 6)
      const y = Math.trunc((row * gl.drawingBufferHeight) / 6)
      gl.readPixels(x, y, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel)
      if (pixel[0]! + pixel[1]! + pixel[2]! > 6) return false
    }
  }
  return true
}
