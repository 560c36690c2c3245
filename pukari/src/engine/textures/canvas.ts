/** Paints textures. */
import { THREE } from '../three.ts'

export type Pen = CanvasRenderingContext2D

/** A canvas of that size with something painted on it. */
export function painted(width: number, height: number, paint: (pen: Pen) => void): HTMLCanvasElement {
  const canvas = document.createElement('canvas')
  canvas.width = width
  canvas.height = height
  // the processor paints it: the graphics card would first finish the frame that it is busy with
  const pen = canvas.getContext('2d', { willReadFrequently: true })
  if (!pen) throw new Error('This browser offers no 2D canvas.')
  paint(pen)
  return canvas
}

/** A texture that repeats. */
export function tile(width: number, height: number, paint: (pen: Pen) => void): THREE.CanvasTexture {
  const texture = new THREE.CanvasTexture(painted(width, height, paint))
  texture.wrapS = THREE.RepeatWrapping
  texture.wrapT = THREE.RepeatWrapping
  texture.anisotropy = 4
  return texture
}

/** A texture that is seen once, to its edge. */
export function plate(width: number, height: number, paint: (pen: Pen) => void): THREE.CanvasTexture {
  const texture = new THREE.CanvasTexture(painted(width, height, paint))
  texture.anisotropy = 4
  return texture
}
