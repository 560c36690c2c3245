/** The steps of light on drawn surfaces. */
import { THREE } from '../three.ts'
import { cached } from './cache.ts'

type Step = readonly [red: number, green: number, blue: number]

/** Brightness of a surface by how far it faces the light, in hard steps. */
function steps(colours: readonly Step[]): THREE.DataTexture {
  const data = new Uint8Array(colours.flatMap(colour => [...colour, 255]))
  const texture = new THREE.DataTexture(data, colours.length, 1)
  texture.needsUpdate = true
  return texture
}

const grey = (value: number): Step => [value, value, value]

export function toonGradient(): THREE.DataTexture {
  return cached('toon', () => steps([90, 175, 255].map(grey)))
}

/** Four gentler steps, for figures seen from close by. */
export function softToonGradient(): THREE.DataTexture {
  const soft = [[118, 112, 122], [172, 168, 174], [222, 220, 222], grey(255)] as const
  return cached('soft toon', () => steps(soft))
}
