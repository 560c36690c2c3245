/** Notices every canvas for which the page draws with WebGL, and when it has drawn. */

export interface Candidate {
  readonly canvas: HTMLCanvasElement
  readonly gl: WebGLRenderingContext
  /** The picture may have changed since it was last copied. */
  changed: boolean
  /** Something was drawn at least once, not only a background. */
  drawn: boolean
}

export interface Marked extends HTMLCanvasElement {
  /** The copy's own canvas. */
  __sdxFxOv?: true
}

const TYPES = ['webgl', 'webgl2', 'experimental-webgl', 'experimental-webgl2']
const DRAWS = ['drawArrays', 'drawElements', 'drawArraysInstanced', 'drawElementsInstanced'] as const
const CHANGES = ['clear', 'blitFramebuffer', ...DRAWS] as const

type Drawing = Record<(typeof CHANGES)[number], ((...values: unknown[]) => void) | undefined>

/** In the order in which they came. A game that throws a canvas away gets its memory back. */
export function watchContexts(): WeakRef<Candidate>[] {
  const candidates: WeakRef<Candidate>[] = []
  const known = new WeakSet<HTMLCanvasElement>()
  const { prototype } = HTMLCanvasElement
  const getContext = prototype.getContext as (this: HTMLCanvasElement, ...values: unknown[]) => unknown
  Object.assign(prototype, {
    getContext(this: Marked, type: string, ...rest: unknown[]) {
      const context = getContext.call(this, type, ...rest)
      if (context && TYPES.includes(type) && !this.__sdxFxOv && !known.has(this)) {
        known.add(this)
        const candidate = {
          canvas: this,
          gl: context as WebGLRenderingContext,
          changed: false,
          drawn: false,
        }
        candidates.push(new WeakRef(candidate))
        noticeDrawing(candidate)
      }
      return context
    },
  })
  return candidates
}

/** The context's own functions also keep the record alive for as long as the game has the context. */
function noticeDrawing(candidate: Candidate): void {
  const gl = candidate.gl as unknown as Drawing
  for (const name of CHANGES) {
    const change = gl[name]
    if (!change) continue
    const draws = DRAWS.includes(name as (typeof DRAWS)[number])
    gl[name] = (...values) => {
      candidate.changed = true
      if (draws) candidate.drawn = true
      change.apply(gl, values)
    }
  }
}
