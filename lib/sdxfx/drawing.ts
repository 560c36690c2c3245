/** The copy's own canvas, and the better picture that is drawn there. */
import type { Marked } from './contexts.ts'
import { set } from './place.ts'
import { FRAGMENT, VERTEX } from './shader.ts'

export interface Drawing {
  readonly canvas: HTMLCanvasElement
  readonly gl: WebGLRenderingContext
  texel: WebGLUniformLocation | null
}

export function createDrawing(): Drawing {
  const canvas: Marked = document.createElement('canvas')
  canvas.__sdxFxOv = true
  canvas.setAttribute('aria-hidden', 'true')
  // what the page says about its canvases is not meant for this one
  set(canvas, 'all', 'initial')
  set(canvas, 'display', 'none')
  set(canvas, 'flex', 'none')
  set(canvas, 'align-self', 'start')
  set(canvas, 'justify-self', 'start')
  set(canvas, 'border', '0 solid transparent')
  set(canvas, 'overflow', 'clip')
  set(canvas, 'overflow-clip-margin', 'content-box')
  set(canvas, 'pointer-events', 'none')
  const gl = canvas.getContext('webgl', { antialias: false, depth: false, preserveDrawingBuffer: false })
  if (!gl) throw new Error('WebGL')
  const drawing = { canvas, gl, texel: null }
  prepare(drawing)
  return drawing
}

/** Everything that a context holds; to be called again when it has come back. */
export function prepare(drawing: Drawing): void {
  const { canvas, gl } = drawing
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
  drawing.texel = gl.getUniformLocation(program, 'texel')
  resize(drawing, canvas)
}

function shader(gl: WebGLRenderingContext, type: number, source: string): WebGLShader {
  const made = gl.createShader(type)!
  gl.shaderSource(made, source)
  gl.compileShader(made)
  if (!gl.getShaderParameter(made, gl.COMPILE_STATUS)) throw new Error(gl.getShaderInfoLog(made) ?? '')
  return made
}

function resize({ canvas, gl, texel }: Drawing, { width, height }: HTMLCanvasElement): void {
  Object.assign(canvas, { width, height })
  gl.viewport(0, 0, width, height)
  gl.uniform2f(texel, 1 / width, 1 / height)
}

export function drawCopy(drawing: Drawing, source: HTMLCanvasElement): void {
  const { canvas, gl } = drawing
  if (canvas.width !== source.width || canvas.height !== source.height) resize(drawing, source)
  gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, gl.RGBA, gl.UNSIGNED_BYTE, source)
  gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4)
}

/** Looks at 25 points: a game that draws outside the frame clock leaves nothing to copy. */
export function isBlank({ gl }: Drawing): boolean {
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
