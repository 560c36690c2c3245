/** Pictures of single particles. */
import { THREE } from '../three.ts'
import { cached } from './cache.ts'
import { type Pen, painted } from './canvas.ts'

/**
 * Paints a white shape on a transparent canvas, then moves its pixels into a data texture, where
 * even fully transparent pixels can be white. The kind picks the painter from `SHAPES` and is part
 * of the cache key, so one texture serves all sprites and points of that kind.
 */
export type ParticleKind = 'soft' | 'star' | 'petal' | 'drop'

/** A white shape on nothing, for sprites and points that bring their own colour. */
export function particleTexture(kind: ParticleKind = 'soft'): THREE.Texture {
  return cached(`particle ${kind}`, () => {
    const canvas = painted(SIZE, SIZE, SHAPES[kind])
    const { data } = canvas.getContext('2d')!.getImageData(0, 0, SIZE, SIZE)
    // a canvas forgets the colour of what is transparent, and black would darken the shape's edges
    for (let i = 0; i < data.length; i += 4) data.fill(255, i, i + 3)
    const texture = new THREE.DataTexture(new Uint8Array(data.buffer), SIZE, SIZE)
    // Canvas rows run from the top down, a data texture's from the bottom up; without the flip a
    // drop would have its bright end on top.
    texture.flipY = true
    texture.magFilter = THREE.LinearFilter
    texture.minFilter = THREE.LinearMipmapLinearFilter
    texture.generateMipmaps = true
    texture.needsUpdate = true
    return texture
  })
}

/** Pixels. */
export const SIZE = 64

export const SHAPES: Readonly<Record<ParticleKind, (pen: Pen) => void>> = {
  soft(pen) {
    const glow = pen.createRadialGradient(32, 32, 0, 32, 32, 32)
    glow.addColorStop(0, 'rgba(255,255,255,1)')
    glow.addColorStop(0.4, 'rgba(255,255,255,0.6)')
    glow.addColorStop(1, 'rgba(255,255,255,0)')
    pen.fillStyle = glow
    pen.fillRect(0, 0, 64, 64)
  },

  star(pen) {
    pen.fillStyle = '#fff'
    for (let i = 0; i < 10; i++) {
      const angle = (i * Math.PI) / 5 - Math.PI / 2
      // Even corners lie 30 pixels out and odd ones 10, which gives five points; the first, at
      // minus 90 degrees, aims straight up.
      const radius = i % 2 ? 10 : 30
      pen.lineTo(32 + Math.cos(angle) * radius, 32 + Math.sin(angle) * radius)
    }
    pen.fill()
  },

  petal(pen) {
    pen.fillStyle = '#fff'
    pen.ellipse(32, 32, 26, 14, 0.6, 0, Math.PI * 2)
    pen.fill()
  },

  drop(pen) {
    const streak = pen.createLinearGradient(0, 0, 0, 64)
    streak.addColorStop(0, 'rgba(255,255,255,0)')
    streak.addColorStop(1, 'rgba(255,255,255,1)')
    pen.fillStyle = streak
    pen.fillRect(29, 0, 6, 64)
  },
}
