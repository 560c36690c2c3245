/** Notices every canvas for which the page draws with WebGL. */

export interface Candidate {
  canvas: HTMLCanvasElement
  /** The page has drawn into it at least once. */
  drawn: boolean
  /** What lies behind the canvas may shine through. */
  seeThrough: boolean
}

export interface Marked extends HTMLCanvasElement {
  /** The copy's own canvas. */
  __sdxFxOv?: true
}

const TYPES = ['webgl', 'webgl2', 'experimental-webgl', 'experimental-webgl2']
const DRAWS = ['drawArrays', 'drawElements', 'drawArraysInstanced', 'drawElementsInstanced'] as const

type Drawing = Record<(typeof DRAWS)[number], ((...values: unknown[]) => void) | undefined>

export function watchContexts(): Candidate[] {
  const candidates: Candidate[] = []
  const { prototype } = HTMLCanvasElement
  const getContext = prototype.getContext as (this: HTMLCanvasElement, ...values: unknown[]) => unknown
  Object.assign(prototype, {
    getContext(this: Marked, type: string, ...rest: unknown[]) {
      const context = getContext.call(this, type, ...rest)
      const known = candidates.some(({ canvas }) => canvas === this)
      if (context && TYPES.includes(type) && !this.__sdxFxOv && !known) {
        const gl = context as WebGLRenderingContext
        const seeThrough = gl.getContextAttributes()?.alpha !== false
        const candidate = { canvas: this, drawn: false, seeThrough }
        candidates.push(candidate)
        noticeDrawing(gl as unknown as Drawing, candidate)
      }
      return context
    },
  })
  return candidates
}

/** The first draw call takes the watchers off again. */
function noticeDrawing(gl: Drawing, candidate: Candidate): void {
  for (const name of DRAWS) {
    const draw = gl[name]
    if (!draw) continue
    gl[name] = (...values) => {
      candidate.drawn = true
      for (const other of DRAWS) Reflect.deleteProperty(gl, other)
      draw.apply(gl, values)
    }
  }
}
